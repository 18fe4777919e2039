import { CEDurakTable } from '../durak/CEDurakTable';

/** Shows the trump before the deal, which begins at the hand that gets it. */
export class CEAllcardsTable extends CEDurakTable {
  override animRoundBegin(): void {
    const { m_trump } = this.logicTable();
    this.resetDeck();
    this.addTrump();
    this.addDeal((place) => place.m_cards.includes(m_trump));
  }
}
