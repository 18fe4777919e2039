import { CEPokersTable } from '../pokers/CEPokersTable';
import { TABLE } from '../pokers/CTPokersConst';

/** In stud the first call of a hand is the forced bet that opens it, and is named so. */
export class CEStudTable extends CEPokersTable {
  static readonly LABEL_BUTTON_BETTING = 'LABEL_BUTTON_BETTING';

  protected override readonly m_layouts = [2, 4, 6];
  /** A hand has begun, and nobody has called yet. */
  m_beting = false;

  override animRoundBegin(old_dealer: number, dealer: number): void {
    this.m_beting = true;
    super.animRoundBegin(old_dealer, dealer);
  }

  override updateButtons(): void {
    super.updateButtons();
    const isFirstRound = this.m_table.getGameState() === TABLE.SHOP && this.m_table.getRound() === 1;
    if (isFirstRound && this.m_beting) this.m_actions.nameCall(CEStudTable.LABEL_BUTTON_BETTING);
  }
}
