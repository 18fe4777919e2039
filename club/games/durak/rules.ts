import type { Random } from '../../Random';
import { type Card, rankOf, shortPack, suitOf } from '../cards';

// The rules of durak, all five variants, as functions of plain records. Seats count from 0.

export interface Variant {
  /** Most attack cards in a trick, beside what the defender can hold against. */
  readonly most: number;
  /** Everybody but the defender may add; otherwise only the leader, before the defence begins. */
  readonly isOpen: boolean;
  readonly canTransfer: boolean;
  /** The whole pack is dealt at once. */
  readonly dealsAll: boolean;
}

const podkidnoy: Variant = { most: 6, isOpen: true, canTransfer: false, dealsAll: false };

export const variants = {
  podkidnoy,
  perevodnoy: { ...podkidnoy, canTransfer: true },
  dozavala: { ...podkidnoy, most: 36 },
  allcards: { ...podkidnoy, dealsAll: true },
  prostoy: { ...podkidnoy, isOpen: false },
} as const satisfies Record<string, Variant>;

/** An attack card with the card that beats it. */
export interface Pair {
  readonly attack: Card;
  readonly beaten: Card | null;
}

/** A game between two moves. */
export interface Durak {
  readonly variant: Variant;
  /** Opposite seats play together. */
  readonly isTeam: boolean;
  readonly trump: Card;
  /** The top card first, the trump last. */
  readonly deck: readonly Card[];
  readonly hands: readonly (readonly Card[])[];
  readonly discard: readonly Card[];
  /** The trick. */
  readonly pairs: readonly Pair[];
  readonly attacker: number;
  readonly defender: number;
  /** How many attack cards the trick can hold. */
  readonly room: number;
  readonly isTaking: boolean;
  /** Seats that have nothing to add to the ranks on the table. */
  readonly done: readonly number[];
}

export type Move =
  | { readonly kind: 'lead' | 'add' | 'transfer'; readonly card: Card }
  | { readonly kind: 'beat'; readonly card: Card; readonly attack: Card }
  | { readonly kind: 'take' | 'end' };

/** What a seat may do now: cards by kind of move. */
export interface Choice {
  readonly lead?: readonly Card[];
  /** Own cards that beat each open attack card. With it the seat may also take. */
  readonly beat?: readonly { readonly attack: Card; readonly by: readonly Card[] }[];
  readonly transfer?: readonly Card[];
  /** With it the seat may also end adding. */
  readonly add?: readonly Card[];
  /** The game waits for this seat. */
  readonly isAwaited: boolean;
}

const HAND = 6;

export function deal(variant: Variant, seats: number, isTeam: boolean, random: Random): Durak {
  const pack = random.shuffle(shortPack);
  const trump = variant.dealsAll ? random.pick(pack) : (pack.at(-1) as Card);
  const size = variant.dealsAll ? pack.length / seats : HAND;
  const hands = Array.from({ length: seats }, () => pack.splice(0, size));
  const lowest = hands.map((hand) => Math.min(99, ...hand.filter((card) => suitOf(card) === suitOf(trump))));
  const first = lowest.indexOf(Math.min(...lowest));
  const trick = { pairs: [], attacker: 0, defender: 0, room: 0, isTaking: false, done: [] };
  return openTrick({ variant, isTeam, trump, deck: pack, hands, discard: [], ...trick }, first);
}

export function beats(game: Durak, card: Card, attack: Card): boolean {
  if (suitOf(card) === suitOf(attack)) return card > attack;
  return suitOf(card) === suitOf(game.trump);
}

export function choiceOf(game: Durak, seat: number): Choice | null {
  if (game.pairs.length === 0) return seat === game.attacker && !isOver(game) ? leadChoice(game) : null;
  return seat === game.defender ? defenceChoice(game) : addChoice(game, seat);
}

function leadChoice({ hands, attacker }: Durak): Choice {
  return { lead: hands[attacker], isAwaited: true };
}

function defenceChoice(game: Durak): Choice | null {
  const open = game.pairs.filter((pair) => pair.beaten === null);
  if (game.isTaking || open.length === 0 || isLeading(game)) return null;
  const hand = game.hands[game.defender] ?? [];
  const beat = open.map(({ attack }) => ({ attack, by: hand.filter((card) => beats(game, card, attack)) }));
  const transfer = transferCards(game);
  return { beat, ...(transfer.length > 0 && { transfer }), isAwaited: true };
}

/** Before anything is beaten, the attack can go on to a player who holds enough cards. */
function transferCards({ variant, pairs, hands, defender, ...game }: Durak): readonly Card[] {
  const next = nextRival({ hands, ...game }, defender);
  const room = Math.min(variant.most, hands[next]?.length ?? 0);
  const [first] = pairs;
  if (next === defender) return []; // the attackers have played their last cards
  if (!variant.canTransfer || !first || pairs.some((pair) => pair.beaten) || pairs.length >= room) return [];
  return (hands[defender] ?? []).filter((card) => rankOf(card) === rankOf(first.attack));
}

function addChoice(game: Durak, seat: number): Choice | null {
  if (!mayAdd(game, seat) || game.done.includes(seat)) return null;
  const add = addCards(game, seat);
  const isAwaited = isSettled(game) || isLeading(game);
  const hasLastWord = seat === game.attacker && isAwaited && !game.isTaking && game.variant.isOpen;
  return add.length > 0 || hasLastWord ? { add, isAwaited } : null;
}

/** Whether the seat can have a say in what is added to this trick at all. */
function mayAdd(game: Durak, seat: number): boolean {
  if (game.pairs.length >= game.room || (game.hands[seat]?.length ?? 0) === 0) return false;
  return game.variant.isOpen ? isRival(game, seat, game.defender) : seat === game.attacker && isLeading(game);
}

function addCards({ pairs, hands }: Durak, seat: number): readonly Card[] {
  return (hands[seat] ?? []).filter((card) => pairs.some((pair) => hasRank(pair, rankOf(card))));
}

const hasRank = ({ attack, beaten }: Pair, rank: number): boolean =>
  rankOf(attack) === rank || (beaten !== null && rankOf(beaten) === rank);

/** Where nothing is added later, the leader can first lay down more cards of the rank. */
function isLeading(game: Durak): boolean {
  const { variant, attacker, done, pairs, room } = game;
  if (variant.isOpen || done.includes(attacker) || pairs.length >= room) return false;
  return !game.isTaking && pairs.every((pair) => !pair.beaten) && addCards(game, attacker).length > 0;
}

/** The defender has nothing left to do. */
function isSettled({ isTaking, pairs }: Durak): boolean {
  return isTaking || pairs.every((pair) => pair.beaten !== null);
}

/** The game after a move, or null when the seat may not make it. */
export function play(game: Durak, seat: number, move: Move): Durak | null {
  const choice = choiceOf(game, seat);
  switch (move.kind) {
    case 'lead':
      return choice?.lead?.includes(move.card) ? layDown(game, seat, move.card) : null;
    case 'add':
      return choice?.add?.includes(move.card) ? layDown(game, seat, move.card) : null;
    case 'transfer':
      return choice?.transfer?.includes(move.card) ? transfer(game, move.card) : null;
    case 'beat':
      return choice?.beat?.some(({ attack, by }) => attack === move.attack && by.includes(move.card))
        ? beat(game, move.card, move.attack)
        : null;
    case 'take':
      return choice?.beat ? { ...game, isTaking: true, done: [] } : null;
    case 'end':
      return canEnd(game, seat) ? { ...game, done: [...game.done, seat] } : null;
  }
}

/** Also when nothing could be added any more: the press can be older than what it meets here. */
function canEnd(game: Durak, seat: number): boolean {
  return game.pairs.length > 0 && isRival(game, seat, game.defender) && !game.done.includes(seat);
}

function layDown(game: Durak, seat: number, card: Card): Durak {
  return { ...game, hands: without(game, seat, card), pairs: [...game.pairs, { attack: card, beaten: null }] };
}

function transfer(game: Durak, card: Card): Durak {
  const attacker = game.defender;
  const defender = nextRival(game, attacker);
  const room = Math.min(game.variant.most, game.hands[defender]?.length ?? 0);
  return { ...layDown(game, attacker, card), attacker, defender, room, done: [] };
}

/** A new rank on the table gives everybody another chance to add. */
function beat(game: Durak, card: Card, attack: Card): Durak {
  const isNewRank = !game.pairs.some((pair) => hasRank(pair, rankOf(card)));
  const pairs = game.pairs.map((pair) => (pair.attack === attack ? { attack, beaten: card } : pair));
  return { ...game, hands: without(game, game.defender, card), pairs, done: isNewRank ? [] : game.done };
}

function without({ hands }: Durak, seat: number, card: Card): readonly (readonly Card[])[] {
  return hands.map((hand, index) => (index === seat ? hand.filter((one) => one !== card) : hand));
}

/** Nobody has anything to do with the trick any more. */
export function isTrickOver(game: Durak): boolean {
  if (game.pairs.length === 0 || !isSettled(game)) return false;
  return game.hands.every((_hand, seat) => choiceOf(game, seat) === null);
}

/** Clears the table, fills the hands up and opens the next trick. */
export function endTrick(game: Durak): Durak {
  const cards = game.pairs.flatMap(({ attack, beaten }) => (beaten === null ? [attack] : [attack, beaten]));
  const discard = game.isTaking ? game.discard : [...game.discard, ...cards];
  const taken = game.hands.map((hand, seat) => (game.isTaking && seat === game.defender ? [...hand, ...cards] : hand));
  const refilled = refill({ ...game, discard, hands: taken });
  const canAttack = !game.isTaking && (refilled.hands[game.defender]?.length ?? 0) > 0;
  return openTrick(refilled, canAttack ? game.defender : nextSeat(refilled, game.defender));
}

/** The attacker draws first, the defender last. */
function refill(game: Durak): Durak {
  const deck = [...game.deck];
  const hands = game.hands.map((hand) => [...hand]);
  const round = game.hands.map((_hand, index) => (game.attacker + index) % game.hands.length);
  for (const seat of [...round.filter((one) => one !== game.defender), game.defender]) {
    const hand = hands[seat] ?? [];
    hand.push(...deck.splice(0, Math.max(0, HAND - hand.length)));
  }
  return { ...game, deck, hands };
}

export function openTrick(game: Durak, attacker: number): Durak {
  const defender = nextRival(game, attacker);
  const room = Math.min(game.variant.most, game.hands[defender]?.length ?? 0);
  return { ...game, pairs: [], attacker, defender, room, isTaking: false, done: [] };
}

type Sides = Pick<Durak, 'hands' | 'isTeam'>;

function isRival({ isTeam }: Sides, one: number, other: number): boolean {
  return isTeam ? one % 2 !== other % 2 : one !== other;
}

/** The next seat that still has cards. */
function nextSeat({ hands }: Sides, from: number): number {
  const round = hands.map((_hand, index) => (from + 1 + index) % hands.length);
  return round.find((seat) => (hands[seat]?.length ?? 0) > 0) ?? from;
}

function nextRival(sides: Sides, from: number): number {
  const hands = sides.hands.map((hand, seat) => (isRival(sides, seat, from) ? hand : []));
  return nextSeat({ ...sides, hands }, from);
}

/** Seats that have lost: those left with cards, and their partners. Nobody has when all are out. */
export function losers({ hands, isTeam }: Sides): number[] {
  const holders = hands.flatMap((hand, seat) => (hand.length > 0 ? [seat] : []));
  return hands.flatMap((_hand, seat) =>
    holders.some((holder) => (isTeam ? holder % 2 === seat % 2 : holder === seat)) ? [seat] : [],
  );
}

export function isOver(game: Durak): boolean {
  if (game.pairs.length > 0 || game.deck.length > 0) return false;
  return losers(game).length <= (game.isTeam ? game.hands.length / 2 : 1);
}
