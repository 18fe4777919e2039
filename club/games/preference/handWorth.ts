import { type Card, rankOf, readRanks, suitOf } from '../cards';

export const SUITS = [1, 2, 3, 4];

const [SEVEN = 0, QUEEN = 0, KING = 0, ACE = 0] = readRanks('7 Q K A');

/** From the lowest up. */
function ranksIn(hand: readonly Card[], suit: number): number[] {
  const cards = hand.filter((card) => suitOf(card) === suit);
  return cards.map(rankOf).sort((a, b) => a - b);
}

function sideTricks(ranks: readonly number[]): number {
  const [ace, king, queen] = [ACE, KING, QUEEN].map((rank) => ranks.includes(rank));
  const ofKing = king && ranks.length > 1 ? (ace ? 1 : 0.5) : 0;
  const ofQueen = queen && ranks.length > 2 ? (ace || king ? 0.5 : 0.25) : 0;
  return Number(ace) + ofKing + ofQueen + Math.max(0, ranks.length - 4);
}

function trumpTricks(ranks: readonly number[]): number {
  const lacks = (rank: number): number => Number(!ranks.includes(rank));
  return ranks.length < 4 ? sideTricks(ranks) : ranks.length - lacks(ACE) - lacks(KING) - lacks(QUEEN) / 2;
}

/** The tricks that a hand may hope for; with `trump` 0 every suit counts as a side suit. */
export function expectedTricks(hand: readonly Card[], trump = 0): number {
  return SUITS.reduce((sum, suit) => sum + (suit === trump ? trumpTricks : sideTricks)(ranksIn(hand, suit)), 0);
}

/** Of two suits that promise the same, the longer one. */
export function bestTrump(hand: readonly Card[]): number {
  return bestOf(SUITS, (suit) => expectedTricks(hand, suit) + ranksIn(hand, suit).length / 100);
}

/** By how many ranks a card is too high for a misere: the lowest of a suit may be 7, 9, jack and king. */
export function dangerOf(card: Card, hand: readonly Card[]): number {
  return Math.max(0, rankOf(card) - SEVEN - 2 * ranksIn(hand, suitOf(card)).indexOf(rankOf(card)));
}

/** The first of those that are worth most; the list is not empty. */
export function bestOf<T>(items: readonly T[], worth: (item: T) => number): T {
  const worths = items.map(worth);
  return items[worths.indexOf(Math.max(...worths))] as T;
}
