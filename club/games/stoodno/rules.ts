import type { Random } from '../../Random';
import { type Card, rankOf, readCards, readRanks, suitOf, without } from '../cards';

export const HAND = 5;
/** Exactly so many points are struck out; more lose the game. */
export const LIMIT = 101;

const [SIX, SEVEN, QUEEN, ACE] = readRanks('6 7 Q A');
const [SPADE_QUEEN, SPADE_KING] = readCards('♠Q ♠K');
const COUNTS = new Map(readRanks('6 7 8 9 10 J Q K A').map((rank, i) => [rank, [6, 7, 8, 0, 10, 2, 3, 4, 11][i]]));

/** One round of 101. */
export interface Stoodno {
  readonly hands: readonly (readonly Card[])[];
  /** Drawn from the front. */
  readonly deck: readonly Card[];
  /** The top card is the last. */
  readonly pile: readonly Card[];
  /** The suit that was named with the queen on top, else 0. */
  readonly named: number;
  readonly turn: number;
  /** The cards that the seat on turn must draw in place of its turn. */
  readonly owed: number;
  /** The seat on turn had nothing that fits, and has drawn its card. */
  readonly hasDrawn: boolean;
}

/** Card 0 skips the turn. The suit counts only with a queen. */
export interface Move {
  readonly card: Card;
  readonly suit: number;
}

export interface Draw {
  readonly game: Stoodno;
  readonly seat: number;
  readonly cards: readonly Card[];
}

export const SKIP: Move = { card: 0, suit: 0 };

export function begin(deal: Pick<Stoodno, 'hands' | 'deck' | 'pile'>, first: number): Stoodno {
  return { ...deal, named: 0, turn: first, owed: 0, hasDrawn: false };
}

export const isQueen = (card: Card): boolean => rankOf(card) === QUEEN;

export const countOf = (cards: readonly Card[]): number =>
  cards.reduce((sum, card) => sum + (COUNTS.get(rankOf(card)) ?? 0), 0);

/** What a seat takes off its score when it goes out with this card. */
export const bonusOf = (card: Card): number => (card === SPADE_QUEEN ? 40 : isQueen(card) ? 20 : 0);

/** The next seat misses its turn. */
export const stopsNext = (card: Card): boolean => drawsOf(card) > 0 || rankOf(card) === ACE;

/** The effect of the last card still holds. */
export const isOver = ({ hands, owed }: Stoodno): boolean => owed === 0 && hands.some((hand) => hand.length === 0);

export function fittingCards({ hands, pile, named, turn }: Stoodno): Card[] {
  const top = pile.at(-1) ?? 0;
  const fits = (card: Card) => isQueen(card) || suitOf(card) === (named || suitOf(top)) || rankOf(card) === rankOf(top);
  return (hands[turn] ?? []).filter(fits);
}

/** The seat that is to choose now; -1 while a draw is due, and at the end. */
export function seatToMove(game: Stoodno): number {
  return isOver(game) || dueOf(game) > 0 ? -1 : game.turn;
}

/** The game after the move, or null when it is not allowed. */
export function play(game: Stoodno, seat: number, { card, suit }: Move): Stoodno | null {
  if (seat !== seatToMove(game)) return null;
  if (card === SKIP.card) return game.hasDrawn ? passOn(game) : null;
  if (!fittingCards(game).includes(card) || (isQueen(card) && ![1, 2, 3, 4].includes(suit))) return null;
  const hands = game.hands.map((hand) => without(hand, [card]));
  const next = passOn({ ...game, hands, pile: [...game.pile, card], named: isQueen(card) ? suit : 0 });
  return rankOf(card) === ACE ? passOn(next) : { ...next, owed: drawsOf(card) };
}

/** Makes the draw that is due; null when none is. The pile becomes the deck as soon as that is empty. */
export function draw(game: Stoodno, random: Random): Draw | null {
  const due = dueOf(game);
  if (due === 0) return null;
  const isShort = game.deck.length <= due;
  const stock = isShort ? [...game.deck, ...random.shuffle(game.pile.slice(0, -1))] : game.deck;
  const cards = stock.slice(0, due);
  const drawn = {
    ...game,
    hands: game.hands.map((hand, seat) => (seat === game.turn ? [...hand, ...cards] : hand)),
    deck: stock.slice(due),
    pile: isShort ? game.pile.slice(-1) : game.pile,
  };
  return { game: game.owed > 0 ? passOn(drawn) : { ...drawn, hasDrawn: true }, seat: game.turn, cards };
}

/** The scores after the round, before those of exactly `LIMIT` are struck out. */
export function addHands(scores: readonly number[], { hands, pile }: Pick<Stoodno, 'hands' | 'pile'>): number[] {
  return hands.map(
    (hand, seat) => (scores[seat] ?? 0) + (hand.length > 0 ? countOf(hand) : -bonusOf(pile.at(-1) ?? 0)),
  );
}

function drawsOf(card: Card): number {
  if (card === SPADE_KING) return 4;
  return rankOf(card) === SEVEN ? 2 : Number(rankOf(card) === SIX);
}

function dueOf(game: Stoodno): number {
  return game.owed || Number(!isOver(game) && !game.hasDrawn && fittingCards(game).length === 0);
}

function passOn(game: Stoodno): Stoodno {
  return { ...game, turn: (game.turn + 1) % game.hands.length, owed: 0, hasDrawn: false };
}
