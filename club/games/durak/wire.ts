/*
 * Runs durak as rounds at a table and translates between the records of the rules and XML turns.
 * Each exported constant binds one variant to a begin function, which creates a DurakRound holding
 * the current game. There ask writes what a seat may do, play reads a turn back into a move and
 * follow clears a finished trick. Robot moves are written in the same form that play reads. The
 * records are not changed in place: after the constructor, play and follow replace m_game with a
 * new one.
 */
import { codes, Refusal } from '../../Refusal';
import { oneOf, pairsNeedFour } from '../../tables/Conditions';
import type { Answer, Moment, Offer, Report, Result, Round, RoundRules, Setup } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { type Card, rankOf } from '../cards';
import { readPosition } from './position';
import { chooseMove } from './robot';
import {
  type Choice,
  choiceOf,
  type Durak,
  deal,
  endTrick,
  isOver,
  isTrickOver,
  losers,
  type Move,
  play,
  type Variant,
  variants,
} from './rules';

// Seconds for which players see a card fly, a trick leave the table, and cards being dealt.
const FLIGHT = 0.3;
const CLEARING = 1;
/**
 * Twelve cards take 0.7 + 12 * 0.07 = 1.54 seconds; no cards take none, not even the fixed part.
 */
const dealing = (cards: number): number => (cards > 0 ? 0.7 + cards * 0.07 : 0);
const TRUMP_SHOWN = 1.1;

function durak(variant: Variant): RoundRules {
  return {
    conditions: { places: oneOf([2, 3, 4]), team: oneOf([0, 1], 0, [0]) },
    complete: pairsNeedFour,
    begin: (setup) => new DurakRound(variant, setup),
  };
}

export const durak_podkidnoy = durak(variants.podkidnoy);
export const durak_perevodnoy = durak(variants.perevodnoy);
export const durak_dozavala = durak(variants.dozavala);
export const durak_allcards = durak(variants.allcards);
export const durak_prostoy = durak(variants.prostoy);

/** Turns the records of the rules into what the clients read, and their moves back. */
class DurakRound implements Round {
  readonly dealSeconds: number;
  private m_game: Durak;
  /**
   * Seat of the last accepted move; follow reports the clearing of the trick under it.
   */
  private m_last = 0;

  constructor(variant: Variant, { seats, conditions, random, position }: Setup) {
    const dealt = deal(variant, seats, conditions.own.team === '1', random);
    // The deal is needed even with a position, which takes variant, teams and number of seats from
    // it and replaces the cards.
    this.m_game = position ? readPosition(dealt, position) : dealt;
    this.dealSeconds = dealing(this.m_game.hands.flat().length) + TRUMP_SHOWN;
  }

  get isOver(): boolean {
    return isOver(this.m_game);
  }

  get result(): Result {
    const lost = losers(this.m_game);
    const { hands } = this.m_game;
    // An empty list of losers means that all hands ran out, which is a draw for everybody.
    return {
      outcomes: hands.map((_hand, seat) => (lost.length === 0 ? 'draw' : lost.includes(seat) ? 'lose' : 'win')),
    };
  }

  /**
   * A seat that may act while the game does not wait for it gets an optional offer, such as adding
   * cards while the defender still has to beat.
   */
  ask(seat: number): Offer | null {
    const choice = choiceOf(this.m_game, seat);
    if (!choice) return null;
    const own = el('turn', { ...writeLead(this.m_game, choice), ...writeChoice(choice) });
    return { own, isOptional: !choice.isAwaited };
  }

  play(seat: number, turn: XmlNode): Report | Answer {
    const move = readMove(turn);
    // The rules return null for a move the seat may not make, and then the game stays as it was.
    const game = play(this.m_game, seat, move);
    if (game) {
      this.m_game = game;
      this.m_last = seat;
      // After an added card the same seat may have more to add; its offer ends only when the rules
      // leave it no choice.
      const endsOffer = move.kind === 'add' && !choiceOf(game, seat);
      return { seat, turn: el('turn', withoutPlace(turn)), seconds: 'card' in move ? FLIGHT : 0, endsOffer };
    }
    // A card added too late, say when the trick is already full, gets a plain answer instead of a
    // refusal. With an empty table it is refused like other wrong moves.
    if (turn.int('add') > 0 && this.m_game.pairs.length > 0) return { answer: el('turn', { noadd: 1 }) };
    throw new Refusal(codes.wrongMove, `no move: ${turn}`);
  }

  follow(): Report | null {
    if (!isTrickOver(this.m_game)) return null;
    // isTaking and the deck size must be read before endTrick, which resets the one and draws from
    // the other.
    const commit = this.m_game.isTaking ? 2 : 1;
    const before = this.m_game.deck.length;
    this.m_game = endTrick(this.m_game);
    const { deck, discard } = this.m_game;
    const turn = el('turn', { commit, deckcount: deck.length, beatcount: discard.length });
    // Three cards drawn take 1 + 0.7 + 0.21 = 1.91 seconds; with nothing drawn only the clearing
    // counts.
    return { seat: this.m_last, turn, isWhole: true, seconds: CLEARING + dealing(before - deck.length) };
  }

  /** That it adds nothing, a robot says only when the others wait for that. */
  think(seat: number): XmlNode | null {
    const move = chooseMove(this.m_game, seat);
    return !move || (move.kind === 'end' && !this.isAwaited(seat)) ? null : writeMove(move);
  }

  /**
   * Gives a move without changing the game. A lead cannot be passed over, so the robot picks the
   * card; a defender takes, and others stop adding.
   */
  skip(seat: number): XmlNode {
    const choice = choiceOf(this.m_game, seat);
    if (choice?.lead) return writeMove(chooseMove(this.m_game, seat) ?? { kind: 'end' });
    return writeMove({ kind: choice?.beat ? 'take' : 'end' });
  }

  /** Near the end, with more cards than somebody else. */
  likesDraw(seat: number): boolean {
    const { deck, hands } = this.m_game;
    const own = hands[seat]?.length ?? 0;
    // The lead must be at least two cards: 5 against 3 passes, as 3 < 4, but 4 against 3 does not.
    return deck.length === 0 && hands.some((hand) => hand.length < own - 1);
  }

  isIn(seat: number): boolean {
    const { deck, hands } = this.m_game;
    // An empty hand can be refilled while the deck lasts, so a seat drops out only after the deck
    // is gone.
    return deck.length > 0 || (hands[seat]?.length ?? 0) > 0;
  }

  describe(_viewer: number, moment: Moment): XmlNode[] {
    if (moment === 'end') return [];
    const { trump, deck, discard, pairs } = this.m_game;
    // A beaten pair is written as attack:beaten and an open card alone, as in "20:24,23".
    const cards = pairs.map(({ attack, beaten }) => (beaten === null ? attack : `${attack}:${beaten}`)).join();
    const counts = { trump, deckcount: deck.length, beatcount: discard.length };
    return [el('players', {}, el('board', { ...counts, ...(cards && { cards }) }))];
  }

  describeSeat(seat: number, viewer: number, moment: Moment): XmlNode[] {
    const { hands, attacker, defender, isTaking, isTeam, pairs } = this.m_game;
    const hand = hands[seat] ?? [];
    // The length check matters because every is true for an empty table.
    const isBeaten = pairs.length > 0 && pairs.every((pair) => pair.beaten !== null);
    // With an empty table at these moments no seat shows a running timer, not even the leader that
    // is awaited.
    const isDealing = pairs.length === 0 && (moment === 'begin' || moment === 'report');
    const role = {
      attack: Number(seat === attacker),
      defence: Number(seat === defender),
      beatok: Number(seat === defender && isBeaten),
      take: Number(seat === defender && isTaking),
      timer: this.isAwaited(seat) && !isDealing ? 'yes' : 'no',
      ...(isTeam && { team: seat % 2 }),
    };
    // Another player's hand goes out as zeros, so three cards read "0,0,0" and tell the viewer
    // only their number.
    const deal = (seat === viewer ? hand : hand.map(() => 0)).join();
    return [el('game', role), el('cards', deal ? { deal } : {})];
  }

  private isAwaited(seat: number): boolean {
    return choiceOf(this.m_game, seat)?.isAwaited ?? false;
  }
}

function withoutPlace({ attributes: { place: _place, ...rest } }: XmlNode): XmlNode['attributes'] {
  return rest;
}

/** Cards of one rank stand together: they can be led one after another. */
function writeLead({ hands, attacker, room }: Durak, { lead }: Choice): Record<string, string | number> {
  if (!lead) return {};
  const ranks = [...new Set(lead.map(rankOf))];
  const groups = ranks.map((rank) => lead.filter((card) => rankOf(card) === rank).join());
  // Commas join cards of one rank and semicolons part the ranks. With room for 6 and 4 cards in
  // hand, maxset is 4.
  return { set: groups.join(';'), maxset: Math.min(room, hands[attacker]?.length ?? 0) };
}

function writeChoice({ beat, transfer, add }: Choice): Record<string, string | number> {
  // Attack cards that nothing in the hand beats are left out. If that empties the list, the beat
  // attribute is still written, since the seat can take.
  const covers = beat?.filter(({ by }) => by.length > 0).map(({ attack, by }) => `${attack}:${by.join()}`);
  return {
    ...(covers && { beat: covers.join(';') }),
    ...(transfer && { move: transfer.join(), maxmov: 1 }),
    ...(add && { add: add.join() || '0' }),
  };
}

/**
 * The counterpart of readMove: a card number plays that card, while beat 0 means take and add 0
 * means end.
 */
function writeMove(move: Move): XmlNode {
  switch (move.kind) {
    case 'lead':
      return el('turn', { set: move.card });
    case 'beat':
      return el('turn', { beat: move.card, beatcard: move.attack });
    case 'transfer':
      return el('turn', { move: move.card });
    case 'take':
      return el('turn', { beat: 0 });
    default:
      return el('turn', { add: move.kind === 'add' ? move.card : 0 });
  }
}

function readMove(turn: XmlNode): Move {
  const card = (name: string): Card => turn.int(name);
  if (turn.has('set')) return { kind: 'lead', card: card('set') };
  if (turn.has('move')) return { kind: 'transfer', card: card('move') };
  if (turn.has('add')) return card('add') > 0 ? { kind: 'add', card: card('add') } : { kind: 'end' };
  if (card('beat') > 0) return { kind: 'beat', card: card('beat'), attack: card('beatcard') };
  // Taking needs exactly "0", so other values that are not above zero do not pass for it.
  if (turn.get('beat') === '0') return { kind: 'take' };
  throw new Refusal(codes.badRequest, `a turn that says nothing: ${turn}`);
}
