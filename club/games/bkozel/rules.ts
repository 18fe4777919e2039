import { type Card, rankOf, readRanks, suitOf, without } from '../cards';
import { beats, pointsOf, tenHighOrder } from '../tricks';

export const HAND = 4;
/** One more penalty point loses the game. */
export const MOST_PENALTIES = 11;
/** Who has so many points gets off lightly. */
const ENOUGH = 31;

export const combinations = { none: 0, bura: 1, molodka: 2, fourEnds: 3, moscow: 4 } as const;

const [TEN, ACE] = readRanks('10 A');

export interface Play extends Move {
  readonly seat: number;
  /** Otherwise it lies face down. */
  readonly isBeating: boolean;
}

/** One round of Bura. All lists but `deck` and `trick` are by seat. */
export interface Bura {
  readonly hands: readonly (readonly Card[])[];
  /** Drawn from the front. */
  readonly deck: readonly Card[];
  /** The pack's last card. */
  readonly trump: Card;
  readonly trick: readonly Play[];
  readonly turn: number;
  /** Of the last finished trick; -1 before the first. */
  readonly taker: number;
  readonly tricks: readonly number[];
  readonly points: readonly number[];
}

export interface Move {
  readonly cards: readonly Card[];
  /** The combination that is declared with them, or 0. */
  readonly combination: number;
}

export function begin(deal: Pick<Bura, 'hands' | 'deck' | 'trump'>, first: number): Bura {
  const none = deal.hands.map(() => 0);
  return { ...deal, trick: [], turn: first, taker: -1, tricks: none, points: none };
}

export const isOver = ({ hands }: Bura): boolean => hands.every((hand) => hand.length === 0);

/** What the seat may declare now: only before a lead, but also out of turn. */
export function combinationOf({ hands, trump, trick }: Bura, seat: number): number {
  const hand = hands[seat] ?? [];
  if (hand.length < HAND || trick.length > 0) return combinations.none;
  if (hand.every((card) => suitOf(card) === suitOf(trump))) return combinations.bura;
  if (groupBySuit(hand).length === 1) return combinations.molodka;
  if (hand.every((card) => rankOf(card) === TEN)) return combinations.fourEnds;
  return hand.every((card) => rankOf(card) === ACE) ? combinations.moscow : combinations.none;
}

export function groupBySuit(cards: readonly Card[]): Card[][] {
  return [...new Set(cards.map(suitOf))].map((suit) => cards.filter((card) => suitOf(card) === suit));
}

/** Whether each card can be given one of `best` that it beats. */
export function beatsAll(cards: readonly Card[], best: readonly Card[], trump: Card): boolean {
  const [target, ...others] = best;
  if (target === undefined) return true;
  const ranking = { trump: suitOf(trump), order: tenHighOrder };
  return cards.some((card) => beats(card, target, ranking) && beatsAll(without(cards, [card]), others, trump));
}

export function bestOf(trick: readonly Play[]): Play | undefined {
  return trick.filter(({ isBeating }) => isBeating).at(-1);
}

/** The game with the play on the table, or null when it is not allowed. A full trick is left for `collect`. */
export function play(game: Bura, seat: number, move: Move): Bura | null {
  if (!isAllowed(game, seat, move)) return null;
  const { cards } = move;
  const isBeating = beatsAll(cards, bestOf(game.trick)?.cards ?? [], game.trump);
  return {
    ...game,
    hands: game.hands.map((hand) => without(hand, cards)),
    trick: [...game.trick, { ...move, seat, isBeating }],
    turn: (seat + 1) % game.hands.length,
  };
}

/** Gives a full trick to its taker, and all draw. Any other game stays as it is. */
export function collect(game: Bura): Bura {
  const { hands, deck, trick } = game;
  const seats = hands.length;
  if (trick.length < seats) return game;
  const taker = bestOf(trick)?.seat ?? 0;
  const each = Math.min(HAND - (hands[0]?.length ?? 0), Math.floor(deck.length / seats));
  const drawn = deck.slice(0, each * seats);
  const add = (list: readonly number[], more: number) => list.map((own, seat) => own + (seat === taker ? more : 0));
  return {
    ...game,
    hands: hands.map((hand, seat) => [...hand, ...drawn.filter((_card, i) => (taker + i) % seats === seat)]),
    deck: deck.slice(drawn.length),
    trick: [],
    turn: taker,
    taker,
    tricks: add(game.tricks, 1),
    points: add(game.points, pointsOf(trick.flatMap(({ cards }) => cards))),
  };
}

/** What each seat writes at the round's end. */
export function penaltiesOf({ points, tricks }: Pick<Bura, 'points' | 'tricks'>): number[] {
  return points.map((own, seat) => {
    if (own === Math.max(...points)) return 0;
    if (own >= ENOUGH) return 2;
    return tricks[seat] ? 4 : 6;
  });
}

function isAllowed(game: Bura, seat: number, { cards, combination }: Move): boolean {
  const hand = game.hands[seat] ?? [];
  if (cards.length === 0 || hand.filter((card) => cards.includes(card)).length !== cards.length) return false;
  if (combination !== 0) return combination === combinationOf(game, seat) && cards.length === HAND;
  const [lead] = game.trick;
  return seat === game.turn && (lead ? cards.length === lead.cards.length : groupBySuit(cards).length === 1);
}
