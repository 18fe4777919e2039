import type { CTPlaceGame } from './CTPlaceGame';

/** A turn that the server has not answered yet, with all that is needed to take it back. */
export class CTSentTurn {
  private readonly m_offer: number;
  private readonly m_clocks: boolean;

  /** Made before the seat's clocks stop. */
  constructor(readonly m_place: CTPlaceGame) {
    this.m_offer = m_place.getOfferId();
    this.m_clocks = m_place.getPlaceV().isTimer();
  }

  /** Gives the turn back to its player. False when a newer offer, a reported turn or the end of the round came first. */
  giveBack(): boolean {
    const view = this.m_place.getPlaceV();
    if (this.m_place.getOfferId() !== this.m_offer) {
      if (this.m_place.getTable().isGameRun()) view.sayLateTurn();
      return false;
    }
    this.m_place.reopenOffer();
    if (this.m_clocks) view.startTimer();
    view.showSwim(view.getTableV().getCore().getLanguageStr('GAMES_TURN_REFUSED'), true);
    return true;
  }
}
