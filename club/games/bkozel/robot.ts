import { type Card, suitOf } from '../cards';
import { heightOf, pointsOf, tenHighOrder } from '../tricks';
import { type Bura, beatsAll, bestOf, combinationOf, groupBySuit, type Move } from './rules';

/** The points that a trick must hold for each trump that is spent on it. */
const TRUMP_WORTH = 7;
/** More than any four plain cards cost together. */
const TRUMP_COST = 100;
const ACE_AND_TEN = 21;

/** A robot's move; null when the seat has none. */
export function chooseMove(game: Bura, seat: number): Move | null {
  const hand = game.hands[seat] ?? [];
  const combination = combinationOf(game, seat);
  if (combination > 0) return { cards: hand, combination };
  if (seat !== game.turn) return null;
  const cards = game.trick.length === 0 ? findAceAndTen(game, hand) : findBeating(game, hand);
  return cards ? { cards, combination } : idleMove(game, seat);
}

/** The cheapest cards, as many as are asked for. */
export function idleMove(game: Bura, seat: number): Move {
  const cards = [...(game.hands[seat] ?? [])].sort((a, b) => costOf(game, [a]) - costOf(game, [b]));
  return { cards: cards.slice(0, game.trick[0]?.cards.length ?? 1), combination: 0 };
}

function findAceAndTen(game: Bura, hand: readonly Card[]): Card[] | undefined {
  const pairs = groupBySuit(hand).flatMap((suit) => choose(suit, 2));
  return pairs.find((pair) => pointsOf(pair) === ACE_AND_TEN && countTrumps(game, pair) === 0);
}

function findBeating(game: Bura, hand: readonly Card[]): Card[] | undefined {
  const best = bestOf(game.trick)?.cards ?? [];
  const [cards] = choose(hand, best.length)
    .filter((some) => beatsAll(some, best, game.trump))
    .sort((a, b) => costOf(game, a) - costOf(game, b));
  const prize = pointsOf(game.trick.flatMap((play) => play.cards));
  return cards && (game.deck.length === 0 || prize >= TRUMP_WORTH * countTrumps(game, cards)) ? cards : undefined;
}

function countTrumps({ trump }: Bura, cards: readonly Card[]): number {
  return cards.filter((card) => suitOf(card) === suitOf(trump)).length;
}

function costOf(game: Bura, cards: readonly Card[]): number {
  const heights = cards.reduce((sum, card) => sum + heightOf(card, { trump: 0, order: tenHighOrder }), 0);
  return heights + TRUMP_COST * countTrumps(game, cards);
}

/** Every way to take so many of the cards. */
function choose(cards: readonly Card[], count: number): Card[][] {
  if (count === 0) return [[]];
  return cards.flatMap((card, i) => choose(cards.slice(i + 1), count - 1).map((others) => [card, ...others]));
}
