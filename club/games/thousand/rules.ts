import { type Card, cardOf, packFrom, rankOf, readRanks, suitOf, without } from '../cards';
import { cardsToFollow, pointsOf, type Ranking, takerOf, tenHighOrder } from '../tricks';

export type Phase = 'torg' | 'talon' | 'setbet' | 'redeal' | 'play';

export interface Deal {
  readonly hands: readonly (readonly Card[])[];
  readonly talon: readonly Card[];
  /** Only with two seats; it goes with the last trick. */
  readonly talon2: readonly Card[];
}

export interface Terms {
  readonly dealer: number;
  readonly isGolden: boolean;
  /** By seat: sits on the barrel. */
  readonly barrels: readonly boolean[];
}

/** One deal. Lists of numbers are by seat; a seat that is not known yet is -1. */
export interface Thousand extends Deal, Terms {
  readonly phase: Phase;
  readonly ending: 'played' | 'written' | 'redealt' | null;
  readonly turn: number;
  /** The last bid: 0 has passed, -1 has said nothing. */
  readonly orders: readonly number[];
  readonly declarer: number;
  /** The seat that was dealt all four nines. */
  readonly nines: number;
  readonly trump: number;
  readonly trick: readonly Card[];
  /** All cards of finished tricks. */
  readonly gone: readonly Card[];
  /** Who took the last trick. */
  readonly taker: number;
  readonly tricks: readonly number[];
  readonly points: readonly number[];
}

/** A bet of 0 passes, or writes the deal off. */
export type Move =
  | { readonly phase: 'torg' | 'setbet'; readonly bet: number }
  | { readonly phase: 'talon'; readonly cards: readonly Card[] }
  | { readonly phase: 'redeal'; readonly isWanted: boolean }
  | { readonly phase: 'play'; readonly card: Card };

export const pack = packFrom('9');
export const [NINE, QUEEN, KING, TEN, ACE] = readRanks('9 Q K 10 A') as [number, number, number, number, number];
export const STEP = 5;
export const HIGHEST_BID = 300;
/** What all cards are worth together: the limit without a marriage, and the least that the barrel must play. */
const PLAIN_BID = 120;
export const ACE_MARRIAGE = 200;
const OPENING_BID = 100;
const SUITS = [1, 2, 3, 4];

export const handSize = (seats: number): number => (seats === 2 ? 10 : 7);

export const talonSize = (seats: number): number => (seats === 2 ? 2 : 3);

export const rankingOf = ({ trump }: Thousand): Ranking => ({ trump, order: tenHighOrder });

export const handOf = (game: Thousand, seat = game.turn): readonly Card[] => game.hands[seat] ?? [];

const holdsAll = (hand: readonly Card[], rank: number): boolean => SUITS.every((s) => hand.includes(cardOf(s, rank)));

/** What the card's marriage in this hand is worth; 0 when it is part of none. */
export function marriageOf(card: Card, hand: readonly Card[]): number {
  if (rankOf(card) === ACE) return holdsAll(hand, ACE) ? ACE_MARRIAGE : 0;
  const pair = [QUEEN, KING].map((rank) => cardOf(suitOf(card), rank));
  return pair.includes(card) && pair.every((one) => hand.includes(one)) ? 20 + 20 * suitOf(card) : 0;
}

/** All marriages of a hand together. */
export function marriagesIn(hand: readonly Card[]): number {
  const heads = [cardOf(1, ACE), ...SUITS.map((suit) => cardOf(suit, KING))];
  return heads.reduce((sum, card) => sum + marriageOf(card, hand), 0);
}

/** The points that the seat to move declares with this card. */
export function declaredBy(game: Thousand, card: Card): number {
  const mayDeclare = game.trick.length === 0 && (rankOf(card) === ACE || Boolean(game.tricks[game.turn]));
  return mayDeclare ? marriageOf(card, handOf(game)) : 0;
}

/** The lowest and the highest bet of the seat to move; the first may lie above the second. */
export function betsOf(game: Thousand): { min: number; max: number } {
  const bid = Math.max(...game.orders);
  const limit = Math.min(PLAIN_BID + marriagesIn(handOf(game)), HIGHEST_BID);
  if (game.phase === 'setbet') return { min: bid, max: Math.max(limit, bid) };
  return { min: Math.max(bid + STEP, game.barrels[game.turn] ? PLAIN_BID : 0), max: limit };
}

export const mayWriteOff = (game: Thousand): boolean => !game.barrels[game.turn];

export const playableCards = (game: Thousand): Card[] => cardsToFollow(handOf(game), game.trick, rankingOf(game));

export function begin(deal: Deal, terms: Terms): Thousand {
  const first = (terms.dealer + 1) % deal.hands.length;
  const opening = terms.isGolden || terms.barrels[first] ? PLAIN_BID : OPENING_BID;
  const nothing = deal.hands.map(() => 0);
  const game: Thousand = {
    ...deal,
    ...terms,
    phase: 'torg',
    ending: null,
    turn: (first + 1) % deal.hands.length,
    orders: deal.hands.map((_hand, seat) => (seat === first ? opening : -1)),
    declarer: -1,
    nines: deal.hands.findIndex((hand) => holdsAll(hand, NINE)),
    trump: 0,
    trick: [],
    gone: [],
    taker: -1,
    tricks: nothing,
    points: nothing,
  };
  return terms.isGolden ? takeTalon(game, first) : game;
}

/** The deal after the move; null when the seat may not make it. */
export function play(game: Thousand, seat: number, move: Move): Thousand | null {
  if (game.ending || seat !== game.turn || move.phase !== game.phase) return null;
  if (move.phase === 'talon') return passCards(game, move.cards);
  if (move.phase === 'play') return playCard(game, move.card);
  if (move.phase === 'redeal') return move.isWanted ? { ...game, ending: 'redealt' } : beginTricks(game);
  const { min, max } = betsOf(game);
  if (move.bet !== 0 && (move.bet < min || move.bet > max || move.bet % STEP !== 0)) return null;
  return move.phase === 'torg' ? bid(game, move.bet) : setBet(game, move.bet);
}

/** The seat that sits so many places behind the one to move. */
const seatAfter = ({ turn, hands }: Thousand, places: number): number => (turn + places) % hands.length;

const put = <T>(list: readonly T[], seat: number, value: T): T[] => list.map((old, i) => (i === seat ? value : old));

const add = (list: readonly number[], seat: number, more: number): number[] =>
  put(list, seat, (list[seat] ?? 0) + more);

function bid(before: Thousand, bet: number): Thousand {
  const game = { ...before, orders: put(before.orders, before.turn, bet) };
  const bidders = game.hands.map((_hand, i) => seatAfter(game, i + 1)).filter((seat) => game.orders[seat] !== 0);
  const [next = 0] = bidders;
  return bidders.length > 1 ? { ...game, turn: next } : takeTalon(game, next);
}

function takeTalon(game: Thousand, declarer: number): Thousand {
  const hands = put(game.hands, declarer, [...handOf(game, declarer), ...game.talon]);
  return { ...game, phase: 'talon', hands, declarer, turn: declarer };
}

function passCards(game: Thousand, cards: readonly Card[]): Thousand | null {
  const kept = without(handOf(game), cards);
  const count = game.hands.length - 1;
  if (cards.length !== count || kept.length !== handOf(game).length - count) return null;
  const hands = game.hands.map((hand, seat) =>
    seat === game.turn ? kept : [...hand, ...cards.filter((_card, i) => seatAfter(game, i + 1) === seat)],
  );
  return game.isGolden ? askNines({ ...game, hands }) : { ...game, hands, phase: 'setbet' };
}

function setBet(game: Thousand, bet: number): Thousand | null {
  if (bet > 0) return askNines({ ...game, orders: put(game.orders, game.turn, bet) });
  return mayWriteOff(game) ? { ...game, ending: 'written' } : null;
}

function askNines(game: Thousand): Thousand {
  const isAsked = game.nines >= 0 && game.nines !== game.declarer;
  return isAsked ? { ...game, phase: 'redeal', turn: game.nines } : beginTricks(game);
}

const beginTricks = (game: Thousand): Thousand => ({ ...game, phase: 'play', turn: game.declarer });

function playCard(before: Thousand, card: Card): Thousand | null {
  if (!playableCards(before).includes(card)) return null;
  const declared = declaredBy(before, card);
  const kept = without(handOf(before), [card]);
  const named = declared === ACE_MARRIAGE ? 0 : suitOf(card);
  const game = {
    ...before,
    hands: put(before.hands, before.turn, kept),
    points: add(before.points, before.turn, declared),
    trump: declared > 0 ? named : before.trump,
    trick: [...before.trick, card],
    turn: seatAfter(before, 1),
  };
  return game.trick.length < game.hands.length ? game : takeTrick(game);
}

/** The turn has come round to the seat that led. */
function takeTrick(game: Thousand): Thousand {
  const taker = seatAfter(game, takerOf(game.trick, rankingOf(game)));
  const isLast = handOf(game).length === 0;
  const cards = isLast ? [...game.trick, ...game.talon2] : game.trick;
  return {
    ...game,
    ending: isLast ? 'played' : null,
    turn: taker,
    taker,
    trick: [],
    gone: [...game.gone, ...cards],
    tricks: add(game.tricks, taker, 1),
    points: add(game.points, taker, pointsOf(cards)),
  };
}
