import { CEPokersPlace } from '../pokers/CEPokersPlace';
import { CEStudTable } from './CEStudTable';

export class CEStudPlace extends CEPokersPlace {
  declare readonly m_table_v: CEStudTable;

  override animCall(): void {
    super.animCall();
    if (this.m_table_v.m_beting) this.showCaption(CEStudTable.LABEL_BUTTON_BETTING);
    this.m_table_v.m_beting = false;
  }
}
