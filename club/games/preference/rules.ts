import { type Card, suitOf, without } from '../cards';
import { cardsToFollow, plainOrder, type Ranking, takerOf } from '../tricks';
import {
  allBids,
  contracts,
  HALF_WHIST,
  isMisere,
  levelOf,
  lowestContract,
  type Order,
  PASS,
  takesTalon,
  trumpOf,
  WHIST,
  WITHOUT_THREE,
} from './orders';
import { nextOf, type Outcome, othersOf, SEATS } from './sheet';

export const phases = { over: 0, bid: 1, talon: 2, declare: 3, choice: 4, whist: 5, open: 6, play: 7 } as const;

/** The two answers to "open or closed?", and to "who plays both hands?". */
export const [OPEN, CLOSED] = [1, 2];
export const [MYSELF, PARTNER] = [1, 2];

export const HAND = 10;
const NOBODY = -1;
/** After so many pass rounds in a row the bids begin at seven. */
const LONG_SERIES = 2;
const SEVEN_SPADES = 6;

/** One deal as it stands. Lists are by seat. */
export interface Deal {
  readonly phase: number;
  readonly first: number;
  /** The seat that speaks; in the play the seat whose card is due. */
  readonly turn: number;
  /** Pass rounds directly before this deal. */
  readonly passRounds: number;
  readonly canExit: boolean;
  readonly hands: readonly (readonly Card[])[];
  /** After the exchange: the discard. */
  readonly talon: readonly Card[];
  /** Each seat's last word in the bidding, and as a defender; 0 before it. */
  readonly bids: readonly Order[];
  readonly answers: readonly Order[];
  readonly declarer: number;
  /** The highest bid once the bidding is over, then the contract. */
  readonly order: Order;
  readonly hasExited: boolean;
  /** One defender plays both hands. */
  readonly isOpen: boolean;
  /** In a misere: what the defender who was asked first has said. */
  readonly wish: number;
  /** All cards played so far, in their order. */
  readonly played: readonly Card[];
  readonly tricks: readonly number[];
  readonly taker: number;
}

export type Start = Pick<Deal, 'first' | 'passRounds' | 'canExit' | 'hands' | 'talon'>;

export function beginDeal(start: Start): Deal {
  const none = SEATS.map(() => 0);
  const talk = { bids: none, answers: none, declarer: NOBODY, order: 0, hasExited: false, isOpen: false, wish: 0 };
  return { ...start, ...talk, phase: phases.bid, turn: start.first, played: [], tricks: none, taker: NOBODY };
}

export const handOf = (deal: Deal, seat = deal.turn): readonly Card[] => deal.hands[seat] ?? [];

export const trickOf = ({ played }: Deal): Card[] => played.slice(played.length - (played.length % 3));

export const rankingOf = ({ order }: Deal): Ranking => ({ trump: trumpOf(order), order: plainOrder });

export const isPassRound = ({ bids }: Deal): boolean => bids.every((bid) => bid === PASS);

export const partnerOf = ({ declarer }: Deal, seat: number): number => 3 - declarer - seat;

/** Whether everybody sees this seat's hand. */
export function isShown({ isOpen, declarer, first, played }: Deal, seat: number): boolean {
  return isOpen && seat !== declarer && (first !== declarer || played.length > 0);
}

/** The seat whose player is to act: in open play the whister acts for the partner too. */
export function askedOf(deal: Deal): number {
  const { phase, turn, isOpen, answers } = deal;
  if (phase === phases.over) return NOBODY;
  return phase === phases.play && isOpen && answers[turn] === PASS ? partnerOf(deal, turn) : turn;
}

/** The seat whose card comes next; a misere's defenders may talk between its first two cards. */
export function dueOf({ phase, turn, played, declarer }: Deal): number {
  if (phase === phases.choice && played.length > 0) return nextOf(declarer);
  return phase === phases.play ? turn : NOBODY;
}

/** In a pass round the talon names the suits of the first two tricks: its cards as they lie for this one. */
export function leadingTalon(deal: Deal): Card[] {
  const [one = 0, two = 0] = deal.talon;
  return (isPassRound(deal) && [[one, 0], [two]][Math.floor(deal.played.length / 3)]) || [];
}

export function ledSuitOf(deal: Deal): number {
  return suitOf(leadingTalon(deal)[0] ?? trickOf(deal)[0] ?? 0);
}

/** The lowest bid or contract that the seat in turn may name, and what its earlier bid closes: 1 misere, 2 all else. */
export function limitsOf({ phase, bids, turn, passRounds, order }: Deal): { min: Order; lock: number } {
  if (phase === phases.declare) return { min: lowestContract(order), lock: 1 };
  const highest = highestOf(bids);
  const own = bids[turn] ?? 0;
  const min = highest === 0 && passRounds >= LONG_SERIES ? SEVEN_SPADES : highest + 1;
  return { min, lock: own === 0 ? 0 : isMisere(own) ? 2 : 1 };
}

/** All that may be said or played now; of the cards for the talon two are named. */
export function choicesOf(deal: Deal): readonly number[] {
  const { min, lock } = limitsOf(deal);
  switch (deal.phase) {
    case phases.bid:
      return [...allBids.filter((bid) => bid >= min && lock !== (isMisere(bid) ? 1 : 2)), PASS];
    case phases.talon:
      return handOf(deal);
    case phases.declare:
      return [...contracts.filter((contract) => contract >= min), ...(deal.canExit ? [WITHOUT_THREE] : [])];
    case phases.whist:
      return mayHalfWhist(deal) ? [WHIST, HALF_WHIST, PASS] : [WHIST, PASS];
    case phases.play:
      return cardsToFollow(handOf(deal), trickOf(deal), rankingOf(deal), { led: ledSuitOf(deal) });
    default:
      return deal.phase === phases.over ? [] : [1, 2];
  }
}

/** The deal after a move of the seat that is asked; null for one that is not allowed. */
export function play(deal: Deal, move: readonly number[]): Deal | null {
  const choices = choicesOf(deal);
  const count = deal.phase === phases.talon ? 2 : 1;
  if (move.length !== count || new Set(move).size !== count || !move.every((one) => choices.includes(one))) return null;
  const steps = [bid, () => discard(deal, move), declare, choosePlayer, whist, chooseOpen, playCard];
  return steps[deal.phase - 1]?.(deal, move[0] ?? 0) ?? null;
}

export function outcomeOf(deal: Deal): Outcome {
  const { declarer, order, tricks, answers } = deal;
  if (isPassRound(deal)) return { kind: 'passRound', before: deal.passRounds, tricks };
  if (deal.hasExited) return { kind: 'withoutThree', declarer, order };
  if (deal.played.length === 0) return { kind: 'unplayed', declarer, order, halfWhister: answers.indexOf(HALF_WHIST) };
  return { kind: 'played', declarer, order, tricks, whisters: whistersOf(deal) };
}

function bid(before: Deal, word: Order): Deal {
  const deal = { ...before, bids: put(before.bids, before.turn, word) };
  if (isPassRound(deal)) return beginPlay(deal);
  const order = highestOf(deal.bids);
  const left = [...othersOf(deal.turn), deal.turn].filter((seat) => deal.bids[seat] !== PASS);
  const [turn = 0] = left;
  if (left.length > 1 || order === 0) return { ...deal, turn };
  const won = { ...deal, declarer: turn, turn, order };
  if (!takesTalon(order)) return afterTalon(won);
  return { ...won, phase: phases.talon, hands: put(deal.hands, turn, [...handOf(won), ...deal.talon]) };
}

function discard(deal: Deal, cards: readonly Card[]): Deal {
  return afterTalon({ ...deal, hands: handsWithout(deal, cards), talon: cards });
}

function afterTalon(deal: Deal): Deal {
  if (!isMisere(deal.order)) return { ...deal, phase: phases.declare };
  const open = { ...deal, isOpen: true };
  return deal.first === deal.declarer ? beginPlay(open) : askDefenders(open, phases.choice);
}

function declare(deal: Deal, order: Order): Deal {
  if (order === WITHOUT_THREE) return { ...deal, phase: phases.over, hasExited: true };
  return askDefenders({ ...deal, order }, phases.whist);
}

/** The second answer decides. */
function choosePlayer(deal: Deal, wish: number): Deal {
  const partner = partnerOf(deal, deal.turn);
  if (deal.wish === 0) return { ...deal, wish, turn: partner };
  const player = wish === MYSELF ? deal.turn : partner;
  const answers = put(put(deal.answers, player, WHIST), partnerOf(deal, player), PASS);
  return { ...deal, answers, phase: phases.play, turn: deal.played.length > 0 ? dueOf(deal) : deal.first };
}

function whist(before: Deal, word: Order): Deal {
  const partner = partnerOf(before, before.turn);
  const deal = { ...before, answers: put(before.answers, before.turn, word) };
  if (deal.answers[partner] === 0 || word === HALF_WHIST) return { ...deal, turn: partner };
  const [whister, second] = whistersOf(deal);
  if (whister === undefined) return { ...deal, phase: phases.over };
  if (second !== undefined) return beginPlay(deal);
  return { ...deal, answers: put(deal.answers, partnerOf(deal, whister), PASS), phase: phases.open, turn: whister };
}

function chooseOpen(deal: Deal, way: number): Deal {
  return beginPlay({ ...deal, isOpen: way === OPEN });
}

function playCard(before: Deal, card: Card): Deal {
  const deal = { ...before, hands: handsWithout(before, [card]), played: [...before.played, card] };
  const trick = [...trickOf(before), card];
  if (isMisere(deal.order) && deal.wish === 0) return askDefenders(deal, phases.choice);
  if (trick.length < SEATS.length) return { ...deal, turn: nextOf(deal.turn) };
  const taker = (nextOf(deal.turn) + takerOf(trick, rankingOf(deal), ledSuitOf(before))) % SEATS.length;
  return {
    ...deal,
    taker,
    tricks: deal.tricks.map((count, seat) => count + Number(seat === taker)),
    turn: leadingTalon(deal).length > 0 ? deal.first : taker,
    phase: handOf(deal).length > 0 ? phases.play : phases.over,
  };
}

function mayHalfWhist({ turn, declarer, answers, order }: Deal): boolean {
  const [first, second] = othersOf(declarer);
  return turn === second && answers[first] === PASS && levelOf(order) <= 7;
}

const beginPlay = (deal: Deal): Deal => ({ ...deal, phase: phases.play, turn: deal.first });

const askDefenders = (deal: Deal, phase: number): Deal => ({ ...deal, phase, turn: nextOf(deal.declarer) });

const whistersOf = ({ declarer, answers }: Deal): number[] =>
  othersOf(declarer).filter((seat) => answers[seat] === WHIST);

const highestOf = (bids: readonly Order[]): Order => Math.max(0, ...bids.filter((one) => one !== PASS));

function handsWithout({ hands }: Deal, cards: readonly Card[]): Card[][] {
  return hands.map((hand) => without(hand, cards));
}

function put<T>(list: readonly T[], seat: number, value: T): T[] {
  return list.map((old, index) => (index === seat ? value : old));
}
