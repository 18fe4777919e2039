/*
 * Puts the rules of a deal behind the calls of a table. The deal is never changed in place: `play`
 * swaps it for the one that the rules return. `ask` writes the offer for the seat that must act,
 * while `think` and `skip` only write a move, which takes effect when it is passed to `play`. The
 * old sheet is kept through the deal, and the new one is derived from it once the deal is over.
 */
import { codes, Refusal } from '../../Refusal';
import type { Conditions } from '../../tables/Conditions';
import type { Ending, Moment, Offer, Report, Result, Round, Setup } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { PASS, takesTalon } from './orders';
import { readPosition, type Standing } from './position';
import { chooseMove } from './robot';
import { askedOf, beginDeal, CLOSED, type Deal, isPassRound, outcomeOf, PARTNER, phases, play } from './rules';
import { emptySheet, nextOf, SEATS, type Sheet, scoresOf, settle, writeDeal } from './sheet';
import { secondsOf, writeBoard, writeHand, writeOffer, writeReport, writeRole } from './writeNodes';

/** What the club says for a player whose time is up; in the other phases it moves as a robot. */
const SILENCE: Record<number, number> = {
  [phases.bid]: PASS,
  [phases.whist]: PASS,
  [phases.open]: CLOSED,
  [phases.choice]: PARTNER,
};

/** One deal of preference at a table, with the sheet that it changes. */
export class PreferenceRound implements Round {
  readonly dealSeconds = 7.3;
  private readonly m_conditions: Conditions;
  /** Of a full bullet. */
  private readonly m_size: number;
  /**
   * Stays as it was: `sheet` adds the deal to it at each call, so storing the sum here would count
   * the deal twice.
   */
  private readonly m_before: Sheet;
  private m_deal: Deal;

  constructor({ conditions, random, last, position }: Setup<PreferenceRound>) {
    this.m_conditions = conditions;
    this.m_size = Number(conditions.own.maxbullet);
    // Without a round before, the first seat is drawn and the sheet is empty. A given position
    // overrides either.
    const usual = last?.next ?? { first: random.below(SEATS.length), passRounds: 0, sheet: emptySheet };
    const { sheet, ...start } = readPosition(position, usual, this.m_size, random);
    this.m_before = sheet;
    this.m_deal = beginDeal({ ...start, canExit: conditions.own.exitnot3 === '1' });
  }

  get deal(): Deal {
    return this.m_deal;
  }

  get isOver(): boolean {
    return this.m_deal.phase === phases.over;
  }

  /** With this deal, once it is over. */
  get sheet(): Sheet {
    return this.isOver ? writeDeal(this.m_before, outcomeOf(this.m_deal), this.m_size) : this.m_before;
  }

  /**
   * Null until all bullets are full, so one full bullet does not end the game.
   */
  get result(): Result | null {
    return this.sheet.every(({ bullet }) => bullet >= this.m_size) ? this.settle() : null;
  }

  breakOff({ reason }: Ending, usual: Result): Result {
    return reason === 'finish' ? this.settle() : usual;
  }

  ask(seat: number): Offer | null {
    return seat === askedOf(this.m_deal) ? writeOffer(this.m_deal) : null;
  }

  play(seat: number, turn: XmlNode): Report {
    // Kept because the report and the seconds compare the deal before the move with the one after.
    const before = this.m_deal;
    const move = turn.get('set').split(',').map(Number);
    // An answer from another seat or for an earlier phase does not reach the rules. After a
    // refusal the deal is unchanged.
    const deal = seat === askedOf(before) && turn.int('gamestate') === before.phase ? play(before, move) : null;
    if (!deal) throw new Refusal(codes.wrongMove, `no move: ${turn}`);
    this.m_deal = deal;
    return { seat, turn: writeReport(before, move, deal), seconds: secondsOf(before, deal) };
  }

  think(): XmlNode {
    return this.writeMove(chooseMove(this.m_deal));
  }

  skip(): XmlNode {
    const { phase, order } = this.m_deal;
    // A bid of 7 is declared as 7. A bid of 23 is no contract and has no entry in `SILENCE`, so
    // the robot declares.
    const word = phase === phases.declare && takesTalon(order) ? order : SILENCE[phase];
    return word ? this.writeMove([word]) : this.think();
  }

  /** A robot that is behind gladly takes its stake back. */
  likesDraw(seat: number): boolean {
    return (scoresOf(this.sheet)[seat] ?? 0) < 0;
  }

  describe(_viewer: number, moment: Moment): XmlNode[] {
    return moment === 'end' ? [] : [writeBoard(this.m_deal)];
  }

  /** The new sheet comes with the end of the round, not with its last card. */
  describeSeat(seat: number, viewer: number, moment: Moment): XmlNode[] {
    // The last card's report still shows the old score and the hand; later moments show the new
    // score without a hand.
    const isCleared = this.isOver && moment !== 'report';
    const sheet = isCleared ? this.sheet : this.m_before;
    const game = el('game', { ...writeRole(this.m_deal, seat), score: scoresOf(sheet)[seat] ?? 0, ...sheet[seat] });
    return isCleared ? [game] : [game, writeHand(this.m_deal, seat, viewer)];
  }

  private get next(): Standing {
    const { first, passRounds } = this.m_deal;
    // A played deal sets the series of pass rounds back to 0.
    return { first: nextOf(first), passRounds: isPassRound(this.m_deal) ? passRounds + 1 : 0, sheet: this.sheet };
  }

  private settle(): Result {
    return settle(scoresOf(this.sheet), this.m_conditions);
  }

  private writeMove(move: readonly number[]): XmlNode {
    // Carries the current phase, which `play` compares, so the move holds only until the deal goes
    // on.
    return el('turn', { gamestate: this.m_deal.phase, set: move.join() });
  }
}
