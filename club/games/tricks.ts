import { type Card, rankOf, readRanks, suitOf } from './cards';

/** How the cards of a trick compare. */
export interface Ranking {
  /** The suit of trumps; 0 when there is none. */
  readonly trump: number;
  /** Ranks from the lowest to the highest. */
  readonly order: readonly number[];
  /** The same for trumps, where they differ. */
  readonly trumpOrder?: readonly number[];
}

export const plainOrder = readRanks('2 3 4 5 6 7 8 9 10 J Q K A');

export const tenHighOrder = readRanks('6 7 8 9 J Q K 10 A');

const POINTS = new Map(readRanks('J Q K 10 A').map((rank, index) => [rank, [2, 3, 4, 10, 11][index]]));

/** The usual points of cards, 30 to a suit. */
export function pointsOf(cards: readonly Card[]): number {
  return cards.reduce((sum, card) => sum + (POINTS.get(rankOf(card)) ?? 0), 0);
}

/** The card's place within its suit: more is higher. */
export function heightOf(card: Card, { trump, order, trumpOrder = order }: Ranking): number {
  return (suitOf(card) === trump ? trumpOrder : order).indexOf(rankOf(card));
}

/** A higher card of the same suit, or a trump on another suit. */
export function beats(card: Card, other: Card, ranking: Ranking): boolean {
  if (suitOf(card) !== suitOf(other)) return suitOf(card) === ranking.trump;
  return heightOf(card, ranking) > heightOf(other, ranking);
}

/**
 * Which card takes the trick, counted in the order of play; -1 when none does. `led` is for a suit that something else
 * than the first card has set.
 */
export function takerOf(trick: readonly Card[], ranking: Ranking, led = suitOf(trick[0] ?? 0)): number {
  const able = trick.filter((card) => suitOf(card) === led || suitOf(card) === ranking.trump);
  return able.length > 0 ? trick.indexOf(able.reduce((best, card) => (beats(card, best, ranking) ? card : best))) : -1;
}

export interface Duty {
  /** A trump must be higher than those on the table, when the hand has such a one. */
  readonly mustOvertrump?: boolean;
  /** As in `takerOf`; it binds the first card too. */
  readonly led?: number;
}

/** The cards of the hand that may be played: of the suit led, else trumps, else all. */
export function cardsToFollow(
  hand: readonly Card[],
  trick: readonly Card[],
  ranking: Ranking,
  duty: Duty = {},
): Card[] {
  const { mustOvertrump = false, led = suitOf(trick[0] ?? 0) } = duty;
  const suit = led && [led, ranking.trump].find((one) => hand.some((card) => suitOf(card) === one));
  if (!suit) return [...hand];
  const cards = hand.filter((card) => suitOf(card) === suit);
  if (!mustOvertrump || suit !== ranking.trump) return cards;
  const higher = cards.filter((card) => trick.every((other) => beats(card, other, ranking)));
  return higher.length > 0 ? higher : cards;
}
