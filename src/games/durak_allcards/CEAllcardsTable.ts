import { CEDurakTable } from '../durak/CEDurakTable';

/** Shows the trump before the deal, which begins at the hand that gets it. */
export class CEAllcardsTable extends CEDurakTable {
  override animRoundBegin(): void {
    const places = this.joinedPlaces();
    const { m_trump } = this.logicTable();
    const first = Math.max(
      places.findIndex((view) => view.logicPlace()?.m_cards.includes(m_trump)),
      0,
    );
    const deal = this.createDeal([...places.slice(first), ...places.slice(0, first)]);
    this.resetDeck();
    this.addTrump();
    this.addAnimQueue(deal);
  }
}
