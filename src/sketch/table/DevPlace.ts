import { readCards } from '../../games/cards/readCards';
import { CTPlaceGame } from '../../games/sdk/CTPlaceGame';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import type { DevPlaceView } from './DevPlaceView';

/** What a seat did in the latest message. */
export interface TDevTurn {
  card: number;
  /** The card that it beats. */
  beat: number;
  bet: number;
}

/** A seat with its cards; those of others are 0. */
export class DevPlace extends CTPlaceGame {
  declare m_place_v: DevPlaceView;
  m_cards: number[] = [];
  m_turn: TDevTurn | null = null;
  /** The own card that is on the table already. */
  private m_played = 0;

  override onReceiveRoundBegin(_user: CTNode, place: CTNode): boolean {
    this.m_cards = readCards(place, 'cards');
    return true;
  }

  override onReceiveTurnOffer(_user: CTNode, place: CTNode): boolean {
    const turn = childNode(place, 'turn');
    if (this.isSelfUID() && turn) this.m_place_v.offerCards(readCards(turn, 'cards'));
    return true;
  }

  play(card: number): void {
    this.m_played = card;
    this.sendTurnMake([['card', card]]);
  }

  /** The turn was refused: the card belongs to the hand again. Gives the card. */
  takeBack(): number {
    const card = this.m_played;
    this.m_played = 0;
    this.m_place_v.m_hand.setCards(this.m_cards);
    return card;
  }

  override onReceiveTurnMake(_user: CTNode, place: CTNode): void {
    const turn = childNode(place, 'turn');
    if (!turn) return;
    const card = this.m_played || readInt(turn, 'card');
    this.m_turn = { card, beat: readInt(turn, 'beat'), bet: readInt(turn, 'bet') };
    const i = this.m_cards.indexOf(this.isSelfUID() ? card : 0);
    if (card) this.m_cards.splice(i, 1);
    this.m_played = 0;
  }

  override clearGame(): void {
    this.m_cards = [];
    this.m_place_v.m_hand.clearCards();
  }
}
