import { type Card, suitOf } from '../cards';
import { countOf, fittingCards, isQueen, type Move, SKIP, type Stoodno, stopsNext } from './rules';

/** A seat with so few cards is about to go out. */
const FEW = 2;
/** More than any card counts. */
const URGENT = 100;

/** The move of the seat on turn: what counts most goes first, and queens go last. */
export function chooseMove(game: Stoodno): Move {
  const { hands, turn } = game;
  const isNextClose = (hands[(turn + 1) % hands.length]?.length ?? 0) <= FEW;
  const urgeOf = (card: Card) => (isQueen(card) ? -1 : countOf([card]) + (isNextClose && stopsNext(card) ? URGENT : 0));
  const [card] = fittingCards(game).sort((a, b) => urgeOf(b) - urgeOf(a));
  if (card === undefined) return SKIP;
  return { card, suit: isQueen(card) ? longestSuit(hands[turn] ?? [], card) : 0 };
}

/** The queen's own suit when nothing else is left. */
function longestSuit(hand: readonly Card[], queen: Card): number {
  const suits = hand.filter((card) => card !== queen).map(suitOf);
  const lengthOf = (suit: number): number => suits.filter((one) => one === suit).length;
  return suits.reduce((best, suit) => (lengthOf(suit) > lengthOf(best) ? suit : best), suitOf(queen));
}
