import { CEPokersPlace } from '../pokers/CEPokersPlace';
import { TABLE } from '../pokers/CTPokersConst';
import type { CEPokersTurTable } from './CEPokersTurTable';

/** A seat on the screen of a game of many hands. A free one can be taken between games only. */
export class CEPokersTurPlace extends CEPokersPlace {
  declare readonly m_table_v: CEPokersTurTable;

  override updatePlace(): void {
    super.updatePlace();
    this.m_table_v.m_table.m_fgame = false;
  }

  override enabledSit(enabled: boolean): void {
    this.enabledSit_super(enabled || (!this.isJoin() && this.m_table_v.m_table.getGameState() === TABLE.NOGAME));
  }
}
