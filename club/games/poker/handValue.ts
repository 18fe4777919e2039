import { type Card, rankOf, suitOf } from '../cards';

/** Kinds of hands, the lowest first. */
const [HIGH, PAIR, TWO_PAIRS, THREE, STRAIGHT, FLUSH, FULL_HOUSE, FOUR, STRAIGHT_FLUSH] = Array(9).keys();
const ACE = 13;
/** A value holds its kind above five ranks of four bits each. */
const KIND_SHIFT = 20;

/** The best five of some cards. `code` is the client's number of the hand, `core` the cards that make it. */
export interface Best {
  readonly value: number;
  readonly code: number;
  readonly five: readonly Card[];
  readonly core: readonly Card[];
}

const highest = (ranks: number): number => 31 - Math.clz32(ranks);
const without = (ranks: number, rank: number): number => ranks & ~(1 << rank);

/** The highest ranks of a set, which has one bit for each rank. */
function top(ranks: number, count: number): number[] {
  const found = [];
  for (let rest = ranks; rest && found.length < count; rest = without(rest, highest(rest))) found.push(highest(rest));
  return found;
}

/** The rank at the top of the best five in a row, 0 without one. The ace also lies below the two. */
function straightIn(ranks: number): number {
  const all = ranks | (ranks >> ACE);
  const rows = all & (all << 1) & (all << 2) & (all << 3) & (all << 4);
  return rows ? highest(rows) : 0;
}

function pack(kind: number, ...ranks: number[]): number {
  return ranks.reduce((value, rank, place) => value | (rank << (16 - 4 * place)), kind << KIND_SHIFT);
}

/** A number for up to seven cards: the better hand has the higher one. */
export function handValue(cards: readonly Card[]): number {
  const suits = [0, 0, 0, 0, 0];
  const counts = [0, 0, 0, 0, 0];
  let [ones, twos, threes, fours, flush] = [0, 0, 0, 0, 0];
  for (const card of cards) {
    const bit = 1 << rankOf(card);
    const suit = suitOf(card);
    fours |= threes & bit;
    threes |= twos & bit;
    twos |= ones & bit;
    ones |= bit;
    suits[suit] |= bit;
    if (++counts[suit] >= 5) flush = suits[suit];
  }
  if (flush) return straightIn(flush) ? pack(STRAIGHT_FLUSH, straightIn(flush)) : pack(FLUSH, ...top(flush, 5));
  if (fours) return pack(FOUR, highest(fours), ...top(ones & ~fours, 1));
  const [three, pair] = [highest(threes), highest(twos)];
  if (threes && without(twos, three)) return pack(FULL_HOUSE, three, highest(without(twos, three)));
  if (straightIn(ones)) return pack(STRAIGHT, straightIn(ones));
  if (threes) return pack(THREE, three, ...top(ones & ~threes, 2));
  if (!twos) return pack(HIGH, ...top(ones, 5));
  if (!without(twos, pair)) return pack(PAIR, pair, ...top(ones & ~twos, 3));
  const second = highest(without(twos, pair));
  return pack(TWO_PAIRS, pair, second, ...top(without(without(ones, pair), second), 1));
}

/** 1 for a royal flush down to 9 for a pair; 0 for a high card. */
export function codeOf(value: number): number {
  if (value === pack(STRAIGHT_FLUSH, ACE)) return 1;
  return (10 - (value >> KIND_SHIFT)) % 10;
}

export const isStraightOrBetter = (value: number): boolean => value >> KIND_SHIFT >= STRAIGHT;

/** All ways to take so many of the cards; of fewer cards, all of them. */
function choices(cards: readonly Card[], count: number): Card[][] {
  if (count === 0) return [[]];
  if (cards.length <= count) return [[...cards]];
  const [first, ...rest] = cards;
  return [...choices(rest, count - 1).map((others) => [first, ...others]), ...choices(rest, count)];
}

/** `ownCount`: so many own cards must be used, and the board gives the rest. 0 allows any mix. */
function fives(own: readonly Card[], board: readonly Card[], ownCount: number): Card[][] {
  if (!ownCount) return choices([...own, ...board], 5);
  const fromBoard = choices(board, 5 - ownCount);
  return choices(own, ownCount).flatMap((some) => fromBoard.map((others) => [...some, ...others]));
}

export function bestValue(own: readonly Card[], board: readonly Card[], ownCount = 0): number {
  return ownCount ? Math.max(...fives(own, board, ownCount).map(handValue)) : handValue([...own, ...board]);
}

export function bestHand(own: readonly Card[], board: readonly Card[], ownCount = 0): Best {
  const five = fives(own, board, ownCount).reduce((best, next) => (handValue(next) > handValue(best) ? next : best));
  const value = handValue(five);
  return { value, code: codeOf(value), five, core: coreOf(five, value) };
}

/** The cards that have another of their rank. */
export function pairedCards(cards: readonly Card[]): Card[] {
  return cards.filter((card) => cards.some((other) => other !== card && rankOf(other) === rankOf(card)));
}

function coreOf(five: readonly Card[], value: number): readonly Card[] {
  const kind = value >> KIND_SHIFT;
  if (kind === HIGH) return five.filter((card) => rankOf(card) === Math.max(...five.map(rankOf)));
  return isStraightOrBetter(value) && kind !== FOUR ? five : pairedCards(five);
}
