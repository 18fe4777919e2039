/*
 * Connects the rules of one round to the tables and the wire. A move arrives as a node, is read
 * into a record and handed to the rules, which return a new state or null. The new state replaces
 * the old one, and comparing the two gives the report that clients receive. Seats are described
 * from the same state, with cards and runs hidden according to who is looking. Standings are
 * carried from round to round and change when the last card falls.
 */
import type { Random } from '../../Random';
import { codes, Refusal } from '../../Refusal';
import { between, oneOf } from '../../tables/Conditions';
import type { Answer, Moment, Offer, Report, Result, Round, RoundRules, Setup } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { showCards } from '../cards';
import { CLEARING, dealing, FLIGHT } from '../cardTimes';
import { readPosition } from './position';
import { chooseMove, idleMove } from './robot';
import {
  ALL_CARDS,
  begin,
  choiceOf,
  type Debertz,
  dealFrom,
  FIRST_CARDS,
  isOver,
  isThrownIn,
  type Move,
  pack,
  play,
} from './rules';
import { isFifty, type Run } from './runs';
import { type Standing, settle, winnerOf } from './score';

/** Seconds for which players see the open card turn. */
const OPENING = 1.1;

/**
 * A fineb of 0 switches off both fines, the one for baits and the one for taking no trick.
 */
export const debertz: RoundRules<DebertzRound> = {
  conditions: { places: oneOf([2, 3]), fineb: oneOf([0, 100]), gametime: between(30, 7200, 1800) },
  begin: (setup) => new DebertzRound(setup),
};

/** Turns the records of the rules into what the clients read, and their moves back. */
class DebertzRound implements Round {
  /**
   * Covers the six cards that each seat gets first and the turning of the open card. The three
   * later cards are timed in the report of the named suit.
   */
  readonly dealSeconds: number;
  private readonly m_random: Random;
  private readonly m_fine: number;
  /**
   * Replaced by each move and not changed in place, so play can still compare the state before
   * with the state after.
   */
  private m_game: Debertz;
  /** They change with the round's last card. */
  private m_standings: readonly Standing[];

  constructor({ seats, conditions, random, last, position }: Setup<DebertzRound>) {
    // The lead passes to the next seat after each finished round, unless the position names a
    // turn.
    const first = last ? (last.m_game.first + 1) % seats : random.below(seats);
    const standings = last?.m_standings ?? Array.from({ length: seats }, () => ({ score: 0, baits: 0 }));
    const start = readPosition(position, { first, standings }, random);
    this.m_random = random;
    this.m_fine = Number(conditions.own.fineb);
    this.m_game = begin(start.deal, start.first);
    // Taken from the position, which falls back to the standings of the last round for what it
    // leaves out.
    this.m_standings = start.standings;
    this.dealSeconds = dealing(seats * FIRST_CARDS) + OPENING;
  }

  get isOver(): boolean {
    return isOver(this.m_game);
  }

  /**
   * Null while the highest score is below the goal or shared, even if the round itself is over.
   */
  get result(): Result | null {
    const points = this.m_standings.map(({ score }) => score);
    const winner = winnerOf(points);
    return winner < 0 ? null : { outcomes: points.map((_score, seat) => (seat === winner ? 'win' : 'lose')), points };
  }

  ask(seat: number): Offer | null {
    const choice = choiceOf(this.m_game, seat);
    if (!choice) return null;
    const { action, values } = choice;
    // For the exchange the client learns only whether it holds the seven, as 1 or 0. Otherwise it
    // gets the allowed values as a list, such as "0,2".
    const offered = action === 'replace' ? Number(values.length > 1) : values.join();
    return { own: el('turn', { actions: action, [action]: offered }) };
  }

  play(seat: number, turn: XmlNode): Report | Answer {
    const before = this.m_game;
    const move = readMove(turn);
    const game = play(before, seat, move);
    // all seats are asked for the seven at once, so an answer can come too late
    if (!game && move.action === 'replace' && before.trump > 0 && choiceOf(before, seat)?.action !== 'replace') {
      // This also covers a seat that declines twice. A seat that is still being asked but names a
      // card it may not exchange falls through to the refusal below.
      return { answer: [] };
    }
    if (!game) throw new Refusal(codes.wrongMove, `no move: ${turn}`);
    // Must come before the state is stored: the last pass leads to a new deal, not to a state in
    // which anyone could move.
    if (isThrownIn(game)) return this.dealAnew(seat, move);
    this.m_game = game;
    // Runs once a round, because the rules allow no move after the last card; a second call would
    // write the points twice.
    if (this.isOver) this.m_standings = settle(this.m_standings, game, this.m_fine);
    return { seat, ...reportOf(before, move, game) };
  }

  think(seat: number): XmlNode | null {
    const move = chooseMove(this.m_game, seat);
    return move && writeMove(move);
  }

  skip(seat: number): XmlNode {
    return writeMove(idleMove(this.m_game, seat));
  }

  describe(): XmlNode[] {
    const { phase, trump, open, fresh, trick } = this.m_game;
    // The fresh card is sent as 0 until trumps are named, so that no client can know it early.
    const cards = { card_open: open, card_fres: trump > 0 ? fresh : 0, table_cards: trick.join() };
    return [el('debertz', { state: phase, trump, ...cards })];
  }

  describeSeat(seat: number, viewer: number, moment: Moment): XmlNode[] {
    const { phase, turn, maker, taker, tricks, points } = this.m_game;
    const { score = 0, baits = 0, isFinedForBaits, isFinedForNoTrick } = this.m_standings[seat] ?? {};
    // The score already contains the fines; these marks only say why it fell, and are sent at the
    // end of the round alone.
    const fines = { ...(isFinedForBaits && { fbd: 1 }), ...(isFinedForNoTrick && { flg: 1 }) };
    // During the exchange no seat is shown as having the turn, since all are asked together. The
    // stat is left out until someone has named trumps.
    const game = el('game', {
      turn: Number(seat === turn && phase !== 'replace' && !this.isOver),
      bank: Number(seat === taker),
      score,
      sr: points[seat] ?? 0,
      vsat: tricks[seat] ?? 0,
      bd: baits,
      ...(maker >= 0 && { stat: seat === maker ? 'game' : 'vist' }),
      ...(moment === 'end' && fines),
    });
    return [game, writeCards(this.m_game, seat, seat === viewer)];
  }

  private dealAnew(seat: number, pass: Move): Report {
    const { hands, first } = this.m_game;
    // The first seat stays the same and the standings are not touched, so a round that is thrown
    // in costs nobody anything.
    this.m_game = begin(dealFrom(this.m_random.shuffle(pack), hands.length), first);
    const turn = writeMove(pass, { redeal: 1, card_open: this.m_game.open });
    return { seat, turn, isWhole: true, seconds: this.dealSeconds };
  }
}

function reportOf(before: Debertz, move: Move, game: Debertz): Omit<Report, 'seat'> {
  if (move.action === 'set_card') {
    // A card just played stays in the trick unless it was the last one, so an empty trick means
    // that it was completed and taken.
    const isClosed = game.trick.length === 0;
    const marks = {
      ...(game.isBellaShown && !before.isBellaShown && { bella: 1 }),
      ...(isClosed && { clear_table: 1 }),
    };
    return { turn: writeMove(move, marks), seconds: FLIGHT + (isClosed ? CLEARING : 0) };
  }
  // A pass, or a refusal of the exchange while other seats are still to answer: nothing changes
  // that clients must be shown.
  if (game.phase === before.phase) return { turn: writeMove(move) };
  if (move.action === 'replace') {
    // Two flights for the two cards that change places; a last refusal moves no card and takes no
    // time.
    return { turn: writeMove(move, { newstate: game.phase }), isWhole: true, seconds: move.value > 0 ? 2 * FLIGHT : 0 };
  }
  // Naming trumps brings each seat its last three cards, six in all for two seats, and then the
  // fresh card is shown.
  const seconds = dealing(game.hands.length * (ALL_CARDS - FIRST_CARDS)) + FLIGHT;
  return { turn: writeMove(move, { newstate: game.phase, card_fres: game.fresh }), isWhole: true, seconds };
}

/** In the first trick the others learn with the seat's card that it has runs, but not how high they are. */
function writeCards({ hands, runs, taker, bella, isBellaShown }: Debertz, seat: number, isOwner: boolean): XmlNode {
  const hand = hands[seat] ?? [];
  // Fewer than nine cards means that the seat has played, since runs stay empty until the drawing
  // begins. After the first trick the rules keep only the best seat's runs, so the others have
  // none left to tell.
  const told = isOwner || hand.length < ALL_CARDS ? (runs[seat] ?? []) : [];
  // Until a trick has been taken, others see a 0 for each run: two runs read "0,0".
  const write = (some: Run[]): string => some.map(({ top }) => (isOwner || taker >= 0 ? top : 0)).join();
  // Runs of four or more go to cf and runs of three to ct; an empty list leaves its attribute out.
  const [cf, ct] = [told.filter(isFifty), told.filter((run) => !isFifty(run))].map(write);
  return el('cards', {
    deal: showCards(hand, isOwner),
    ...(cf && { cf }),
    ...(ct && { ct }),
    ...(seat === bella && (isOwner || isBellaShown) && { bella: 1 }),
  });
}

function writeMove({ action, value }: Move, more: Record<string, string | number> = {}): XmlNode {
  // The action also names the attribute that holds its value, as in action "suit" with suit "2";
  // readMove relies on the same form.
  return el('turn', { action, [action]: value, ...more });
}

function readMove(turn: XmlNode): Move {
  const action = turn.get('action');
  // Only the word is checked here. Whether the value is allowed is left to the rules, which know
  // the state.
  if (action === 'suit' || action === 'replace' || action === 'set_card') return { action, value: turn.int(action) };
  throw new Refusal(codes.badRequest, `a turn that says nothing: ${turn}`);
}
