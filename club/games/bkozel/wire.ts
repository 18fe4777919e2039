/*
 * Puts a round on the wire: it offers turns to the seats, reads their XML into moves and tells
 * each viewer the outcome, with hidden cards as 0. The rules decide what is allowed and return new
 * records, so the round itself keeps just the current game, the scores and the seat that has lost
 * its lead. An accepted play passes through play and collect, and the report is drawn from the
 * games before and after collecting.
 */
import { codes, Refusal } from '../../Refusal';
import { between, oneOf } from '../../tables/Conditions';
import type { Answer, Offer, Report, Result, Round, RoundRules, Setup } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { showCards, without } from '../cards';
import { CLEARING, dealing, FLIGHT } from '../cardTimes';
import { nextStanding, resultOf, type Standing } from '../penalties';
import { readPosition } from './position';
import { chooseMove, idleMove } from './robot';
import {
  type Bura,
  collect,
  combinationOf,
  groupBySuit,
  HAND,
  isOver,
  MOST_PENALTIES,
  type Move,
  penaltiesOf,
  play,
} from './rules';

/** Seconds for which a robot on lead lets the others declare. */
const DECLARING = 4;

export const bkozel: RoundRules<BuraRound> = {
  conditions: { places: oneOf([2, 3, 4]), gametime: between(30, 7200, 1800) },
  begin: (setup) => new BuraRound(setup),
};

/** Turns the records of the rules into what the clients read, and their moves back. */
class BuraRound implements Round {
  readonly dealSeconds: number;
  private m_game: Bura;
  /** The scores change with the round's last play. */
  private m_standing: Standing;
  /** The seat whose lead a declaration has taken away in this trick, or -1. */
  private m_overtaken = -1;

  constructor({ seats, random, last, position }: Setup<BuraRound>) {
    // The standing carries over from the last round, and a position may set other scores.
    const { game, ...standing } = readPosition(position, nextStanding(last?.m_standing, seats, random), random);
    this.m_game = game;
    this.m_standing = standing;
    this.dealSeconds = dealing(seats * HAND);
  }

  get isOver(): boolean {
    return isOver(this.m_game);
  }

  get result(): Result | null {
    return resultOf(this.m_standing.scores, MOST_PENALTIES);
  }

  ask(seat: number): Offer | null {
    const game = this.m_game;
    const hand = game.hands[seat] ?? [];
    const tcomb = combinationOf(game, seat);
    const declared = tcomb > 0 ? { tcomb, comb: hand.join() } : undefined;
    // A seat out of turn is asked only while it could declare, which combinationOf allows before a
    // lead and not after it.
    if (seat !== game.turn || this.isOver) {
      return declared ? { own: el('turn', declared), others: el('turn', { que: 1 }), isOptional: true } : null;
    }
    const [lead] = game.trick;
    if (lead) return { own: el('turn', { ctadd: lead.cards.length }) };
    // The first cards on the table end every other seat's right to declare, so a robot on lead has
    // to wait while someone could.
    const isContested = game.hands.some((_hand, other) => other !== seat && combinationOf(game, other) > 0);
    // Semicolons part the suits and commas the cards, as in 5,6;52;31, since a plain lead must be
    // of one suit.
    const set = groupBySuit(hand).join(';');
    return { own: el('turn', { ...declared, set }), robotSeconds: isContested ? DECLARING : 0 };
  }

  play(seat: number, turn: XmlNode, isForced: boolean): Report | Answer {
    const before = this.m_game;
    const move = { cards: turn.get('set').split(',').map(Number), combination: turn.int('tcomb') };
    const laid = play(before, seat, move);
    if (!laid && this.isLate(seat, move)) return { answer: [] };
    if (!laid) throw new Refusal(codes.wrongMove, `no move: ${turn}`);
    // This needs the turn from before the play. When seat 0 is on turn and seat 1 declares, it
    // holds 0 until the next lead sets it anew.
    if (before.trick.length === 0) this.m_overtaken = seat === before.turn ? -1 : before.turn;
    this.m_game = collect(laid);
    // Scores are added once a round, because empty hands allow no further play.
    if (this.isOver) this.writeScores();
    return reportOf(seat, move, isForced, laid, this.m_game);
  }

  think(seat: number): XmlNode | null {
    const move = chooseMove(this.m_game, seat);
    return move && writeMove(move);
  }

  skip(seat: number): XmlNode {
    return writeMove(idleMove(this.m_game, seat));
  }

  describe(): XmlNode[] {
    const { trick, trump, deck } = this.m_game;
    const cards = trick.map((one) => showCards(one.cards, one.isBeating)).join(';');
    const tcomb = trick[0]?.combination ?? 0;
    return [el('players', {}, el('board', { cards, trump, decknum: deck.length, ...(tcomb > 0 && { tcomb }) }))];
  }

  describeSeat(seat: number, viewer: number): XmlNode[] {
    const { hands, taker, tricks, points } = this.m_game;
    const score = this.m_standing.scores[seat] ?? 0;
    return [
      el('game', { bank: Number(seat === taker), vsat: tricks[seat] ?? 0, sround: points[seat] ?? 0, score }),
      el('cards', { deal: showCards(hands[seat] ?? [], seat === viewer) }),
    ];
  }

  /** Several seats may be asked for the lead at once, and another one was quicker. */
  private isLate(seat: number, { combination }: Move): boolean {
    // Any declaration is late once cards are on the table, but a plain play is late only from the
    // seat that a declaration has overtaken. Other moves that the rules reject are refused.
    return this.m_game.trick.length > 0 && (combination > 0 || seat === this.m_overtaken);
  }

  private writeScores(): void {
    const { first, scores } = this.m_standing;
    this.m_standing = { first, scores: penaltiesOf(this.m_game).map((more, seat) => (scores[seat] ?? 0) + more) };
  }
}

/** `laid` is the game with the play on the table, `game` the same after a full trick has been collected. */
function reportOf(seat: number, { cards, combination }: Move, isForced: boolean, laid: Bura, game: Bura): Report {
  const isBeating = laid.trick.at(-1)?.isBeating ?? false;
  // Unless the trick is full, collect returns the very object it was given, so comparing identity
  // is enough.
  const isFull = game !== laid;
  const drawn = game.hands.map((hand, one) => without(hand, laid.hands[one] ?? []));
  const count = drawn.flat().length;
  // The viewer -1 is given seat 0's draw face down. Its length is right for everyone because all
  // seats draw equally many cards.
  const turn = (viewer: number): XmlNode =>
    el('turn', {
      ...(combination > 0 && { tcomb: combination }),
      // a client that has not sent the cards itself must learn which have left its hand
      set: showCards(cards, isBeating || (isForced && viewer === seat)),
      ...(isBeating && { beat: 1 }),
      ...(isFull && { cl: 1 }),
      ...(count > 0 && { deal: showCards(drawn[Math.max(viewer, 0)] ?? [], viewer >= 0) }),
    });
  // When two players draw two cards each after a full trick, this gives 0.5 + 0.9 + 0.4 + 4 * 0.15
  // = 2.4 seconds.
  return { seat, turn, isWhole: isFull, seconds: FLIGHT + (isFull ? CLEARING : 0) + (count > 0 ? dealing(count) : 0) };
}

function writeMove({ cards, combination }: Move): XmlNode {
  return el('turn', { ...(combination > 0 && { tcomb: combination }), set: cards.join() });
}
