import { CTAnimationCardsDeal, type IDealt } from '../sdk/anim/CTAnimationCardsDeal';
import type { TAnimCall } from '../sdk/anim/CTAnimElement';
import type { CETableGame } from '../sdk/CETableGame';
import type { CECardsDeck } from './CECardsDeck';

export interface TDeal {
  /** The hands keep the cards that they hold. */
  readonly add?: boolean;
  /** Milliseconds of one flight, and from one start to the next. */
  readonly flight?: number;
  readonly delay?: number;
  /** The cards of a hand in one turn. */
  readonly count?: number;
  /** Played with every card. */
  readonly sound?: string;
  readonly onEnd?: TAnimCall;
}

/** Once round the table, beginning at this index; at the first one when the index is below 0. */
export function roundFrom<T>(seats: readonly T[], first: number): T[] {
  const start = Math.max(first, 0);
  return [...seats.slice(start), ...seats.slice(0, start)];
}

/** The deck is full and has no card under it. */
export function resetDeck(deck: CECardsDeck, count: number): void {
  deck.delTrump();
  deck.setCount(count);
}

/** Queues a deal to these hands in their order. Seats that get nothing may stand in the list as null. */
export function dealCards(
  table: CETableGame,
  deck: CECardsDeck,
  hands: readonly (IDealt | null)[],
  { add = false, flight, delay, count, sound, onEnd }: TDeal = {},
): void {
  const dealt = hands.flatMap((hand) => (hand ? [{ m_hand: hand.m_hand, m_cards: [...hand.m_cards] }] : []));
  const onCard = sound ? () => table.startSoundStr(sound) : null;
  const deal = new CTAnimationCardsDeal();
  deal.initDeal(table.getLayerAnim(), dealt, deck, add, flight, delay, count, onCard, null, null, onEnd);
  table.addAnimQueue(deal);
}

/** Queues the turn of the card that goes under the deck. */
export function turnTrump(table: CETableGame, deck: CECardsDeck, card: number): void {
  const turn = deck.getAnimTrump(card);
  if (turn) table.addAnimQueue(turn);
}
