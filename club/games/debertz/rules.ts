import { type Card, cardOf, packFrom, rankOf, readRanks, suitOf } from '../cards';
import { cardsToFollow, pointsOf, type Ranking, takerOf, tenHighOrder } from '../tricks';
import { pointsOfRuns, type Run, runsOf, seatOfBestRun } from './runs';

export const pack = packFrom('7');
export const [SEVEN = 0, NINE = 0, TEN = 0, JACK = 0, QUEEN = 0, KING = 0, ACE = 0] = readRanks('7 9 10 J Q K A');
/** Cards of a seat before trumps are named, and after it. */
export const FIRST_CARDS = 6;
export const ALL_CARDS = 9;

const TRUMP_ORDER = readRanks('7 8 Q K 10 A 9 J');
const BELLA = 20;
const LAST_TRICK = 10;

export interface Deal {
  /** By seat: all its cards, in the order in which it gets them. */
  readonly dealt: readonly (readonly Card[])[];
  readonly open: Card;
  /** Shown once trumps are named; it is out of play. */
  readonly fresh: Card;
}

/** One round. Lists are by seat, and a seat of -1 is nobody. */
export interface Debertz extends Deal {
  readonly phase: 'trump' | 'replace' | 'drawing';
  /** The seat after the dealer. */
  readonly first: number;
  readonly turn: number;
  readonly hands: readonly (readonly Card[])[];
  readonly passes: number;
  readonly trump: number;
  /** Who has named trumps. */
  readonly maker: number;
  /** The seats that have said no to the exchange. */
  readonly declined: readonly number[];
  /** After the first trick only those that count. */
  readonly runs: readonly (readonly Run[])[];
  /** Who holds king and queen of trumps, and whether one of them has been played. */
  readonly bella: number;
  readonly isBellaShown: boolean;
  readonly trick: readonly Card[];
  /** Who has taken the last trick. */
  readonly taker: number;
  readonly tricks: readonly number[];
  readonly points: readonly number[];
}

export interface Move {
  readonly action: 'suit' | 'replace' | 'set_card';
  /** The suit or the card; 0 passes or declines. */
  readonly value: number;
}

/** Fills up what is given with these cards, which are shuffled. */
export function dealFrom(cards: readonly Card[], seats: number, given: Partial<Deal> = {}): Deal {
  const deck = [...cards];
  const dealt = Array.from({ length: seats }, (_none, seat) => {
    const own = given.dealt?.[seat] ?? [];
    return [...own, ...deck.splice(0, ALL_CARDS - own.length)];
  });
  return { dealt, open: given.open ?? deck[0] ?? 0, fresh: given.fresh ?? deck[1] ?? 0 };
}

export function begin(deal: Deal, first: number): Debertz {
  const zeros = deal.dealt.map(() => 0);
  return {
    ...deal,
    phase: 'trump',
    first,
    turn: first,
    hands: deal.dealt.map((cards) => cards.slice(0, FIRST_CARDS)),
    passes: 0,
    trump: 0,
    maker: -1,
    declined: [],
    runs: zeros.map(() => []),
    bella: -1,
    isBellaShown: false,
    trick: [],
    taker: -1,
    tricks: zeros,
    points: zeros,
  };
}

export const rankingOf = (trump: number): Ranking => ({ trump, order: tenHighOrder, trumpOrder: TRUMP_ORDER });

export function worthOf(card: Card, trump: number): number {
  if (card === cardOf(trump, JACK)) return 20;
  return card === cardOf(trump, NINE) ? 14 : pointsOf([card]);
}

export const isOver = ({ hands }: Debertz): boolean => hands.every((hand) => hand.length === 0);

export const isSecondAsking = ({ passes, hands }: Debertz): boolean => passes >= hands.length;

/** All have passed twice: the cards are dealt anew. */
export const isThrownIn = ({ passes, hands }: Debertz): boolean => passes === 2 * hands.length;

/** What the seat is asked, and the answers that it may give. Null when it is not asked. */
export function choiceOf(game: Debertz, seat: number): { action: Move['action']; values: number[] } | null {
  const hand = game.hands[seat] ?? [];
  if (game.phase === 'replace') {
    const seven = hand.filter((card) => card === cardOf(game.trump, SEVEN));
    return game.declined.includes(seat) ? null : { action: 'replace', values: [0, ...seven] };
  }
  if (seat !== game.turn || isOver(game)) return null;
  if (game.phase === 'drawing') {
    const values = cardsToFollow(hand, game.trick, rankingOf(game.trump), { mustOvertrump: true });
    return { action: 'set_card', values };
  }
  const suits = [1, 2, 3, 4].filter((suit) => (suit === suitOf(game.open)) !== isSecondAsking(game));
  return { action: 'suit', values: [0, ...suits] };
}

/** The round after this move, or null when it is not allowed. */
export function play(game: Debertz, seat: number, { action, value }: Move): Debertz | null {
  const choice = choiceOf(game, seat);
  if (choice?.action !== action || !choice.values.includes(value)) return null;
  if (action === 'set_card') return playCard(game, seat, value);
  if (action === 'replace') return exchange(game, seat, value);
  return value > 0 ? nameTrump(game, seat, value) : { ...game, passes: game.passes + 1, turn: after(game, seat) };
}

const after = ({ hands }: Debertz, seat: number, steps = 1): number => (seat + steps) % hands.length;

const addAt = (numbers: readonly number[], seat: number, more: number): number[] =>
  numbers.map((number, one) => (one === seat ? number + more : number));

function nameTrump(game: Debertz, maker: number, trump: number): Debertz {
  const named: Debertz = { ...game, phase: 'replace', hands: game.dealt, trump, maker, turn: game.first };
  return trump === suitOf(game.open) && rankOf(game.open) !== SEVEN ? named : beginDrawing(named);
}

function exchange(game: Debertz, seat: number, seven: Card): Debertz {
  if (seven > 0) {
    const hands = game.hands.map((hand) => hand.map((card) => (card === seven ? game.open : card)));
    return beginDrawing({ ...game, hands, open: seven });
  }
  const declined = [...game.declined, seat];
  const isSettled = game.hands[seat]?.includes(cardOf(game.trump, SEVEN)) || declined.length === game.hands.length;
  return isSettled ? beginDrawing(game) : { ...game, declined };
}

const bellaCards = (trump: number): Card[] => [cardOf(trump, KING), cardOf(trump, QUEEN)];

function beginDrawing(game: Debertz): Debertz {
  const bella = game.hands.findIndex((hand) => bellaCards(game.trump).every((card) => hand.includes(card)));
  return { ...game, phase: 'drawing', runs: game.hands.map(runsOf), bella };
}

function playCard(game: Debertz, seat: number, card: Card): Debertz {
  const isBella = seat === game.bella && !game.isBellaShown && bellaCards(game.trump).includes(card);
  const played: Debertz = {
    ...game,
    hands: game.hands.map((hand) => hand.filter((other) => other !== card)),
    trick: [...game.trick, card],
    turn: after(game, seat),
    isBellaShown: game.isBellaShown || isBella,
    points: addAt(game.points, seat, isBella ? BELLA : 0),
  };
  if (played.trick.length < game.hands.length) return played;
  return endTrick(game.taker < 0 ? countRuns(played) : played);
}

function countRuns(game: Debertz): Debertz {
  const best = seatOfBestRun(game.runs, game.trump, game.first);
  const runs = game.runs.map((own, seat) => (seat === best ? own : []));
  return { ...game, runs, points: addAt(game.points, best, pointsOfRuns(runs.flat())) };
}

/** The turn has gone round, back to the seat that led. */
function endTrick(game: Debertz): Debertz {
  const taker = after(game, game.turn, takerOf(game.trick, rankingOf(game.trump)));
  const taken = game.trick.reduce((sum, card) => sum + worthOf(card, game.trump), isOver(game) ? LAST_TRICK : 0);
  const [tricks, points] = [addAt(game.tricks, taker, 1), addAt(game.points, taker, taken)];
  return { ...game, trick: [], turn: taker, taker, tricks, points };
}
