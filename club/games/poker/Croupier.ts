import type { Random } from '../../Random';
import { codes, Refusal } from '../../Refusal';
import { Clock } from '../../tables/Clock';
import type { Table } from '../../tables/Table';
import type { XmlNode } from '../../wire/XmlNode';
import type { Announcer, Values } from './Announcer';
import type { Hand, Move } from './Hand';
import { obey, think } from './robot';
import type { Sitter } from './Sitter';
import { sum } from './variants';

// Seconds for which players see it: cards or chips in the air, each further card, and the last move of a round.
const FLIGHT = 0.7;
const NEXT_CARD = 0.07;
const LAST_MOVE = 0.6;

export interface Evening {
  readonly table: Table;
  readonly announcer: Announcer;
  readonly random: Random;
  /** By seat: what a position has told the robots. */
  readonly orders: readonly string[];
  onFold(sitter: Sitter): void;
  /** The pots are paid, and nobody has been told yet. */
  onFinish(): void;
}

/** Leads one hand at a table: asks seat after seat, watches the clock, lets robots think and tells everybody. */
export class Croupier {
  readonly clock: Clock;
  /** Whose turn has been offered. */
  private m_asked: Sitter | null = null;
  private m_stopWaiting: () => void = () => undefined;

  constructor(
    readonly hand: Hand,
    private readonly m_sitters: readonly Sitter[],
    private readonly m_at: Evening,
  ) {
    this.clock = new Clock(m_at.table.conditions, m_at.table.host.timers, () => this.moveForAbsent());
  }

  begin(): void {
    const { variant } = this.hand.deal;
    this.tellRound(this.m_sitters.length * variant.own[0], variant.hasAnte);
  }

  stop(): void {
    this.m_stopWaiting();
    this.clock.stop();
    this.m_asked = null;
  }

  /** A player's own turn, which also makes good for one that was missed. Throws a `Refusal` if it is not offered. */
  play(sitter: Sitter, turn: XmlNode): void {
    const positions = turn.get('cards').split(',').map(Number);
    this.move(sitter, { action: turn.get('action'), coins: Number(turn.get('coins')), positions });
    sitter.hasMissed = false;
  }

  /** The open offer, for a viewer who has just come. */
  writeOffer(viewer: number): XmlNode[] | null {
    if (!this.m_asked) return null;
    const { actions, call, amounts } = this.hand.choices;
    const turn: Values = { actions: actions.join(), ...(this.hand.state === 'shop' && { call }) };
    if (amounts.length > 0) turn[actions.includes('bet') ? 'bet' : 'raise'] = amounts.join();
    return this.m_at.announcer.writeTurn(this.m_asked, viewer, this.clock.describe(), turn);
  }

  /** A player is about to leave. A round that is over is settled first: it may be theirs. */
  giveUp(sitter: Sitter): void {
    if (!this.hand.turn && this.hand.state !== 'finish') this.advance();
    if (!sitter.player || !sitter.hasCards || this.hand.state === 'finish') return;
    this.hand.drop(sitter.player);
    sitter.follow();
    this.m_at.announcer.reportMove(sitter, { action: 'fold', drawn: [] });
  }

  /** A player has left; the hand goes on, unless it still waits for the same turn. */
  goOn(): void {
    if (this.hand.state === 'finish') return;
    if (!this.hand.turn) this.advance();
    else if (this.m_asked && this.m_asked.player !== this.hand.turn) this.ask();
  }

  private wait(seconds: number, step: () => void): void {
    this.m_stopWaiting();
    this.m_stopWaiting = this.m_at.table.host.timers.after(seconds, step);
  }

  private tellRound(cards: number, hasChips: boolean): void {
    for (const sitter of this.m_sitters) sitter.follow();
    this.m_at.announcer.tellState();
    this.wait(flightOf(cards) + (hasChips ? FLIGHT : 0), () => this.ask());
  }

  private ask(): void {
    this.stop();
    const sitter = this.m_sitters.find(({ player }) => player === this.hand.turn);
    if (!this.hand.turn || !sitter) {
      this.wait(LAST_MOVE, () => this.advance());
      return;
    }
    this.m_asked = sitter;
    this.clock.start();
    this.m_at.table.tell('tn_offer', (viewer) => this.writeOffer(viewer) ?? []);
    if (sitter.isRobot) this.wait(1 + this.m_at.random.below(21) / 10, () => this.moveForRobot(sitter));
  }

  private moveForRobot(sitter: Sitter): void {
    const { orders, random } = this.m_at;
    if (sitter.player)
      this.move(sitter, obey(this.hand, orders[sitter.place]) ?? think(this.hand, sitter.player, random));
  }

  private moveForAbsent(): void {
    if (!this.m_asked) return;
    this.m_asked.hasMissed = !this.m_asked.isRobot;
    this.move(this.m_asked, this.hand.idleMove);
  }

  private move(sitter: Sitter, move: Move): void {
    if (!sitter.player) throw new Refusal(codes.wrongMove, 'is not in this hand');
    const made = this.hand.play(sitter.player, move);
    this.stop();
    sitter.follow();
    this.m_at.announcer.reportMove(sitter, made);
    if (made.action === 'fold') this.m_at.onFold(sitter);
    if (made.drawn.length > 0) this.wait(flightOf(made.drawn.length), () => this.ask());
    else this.ask();
  }

  private advance(): void {
    const countCards = (): number => this.hand.board.length + sum(this.hand.players.map(({ cards }) => cards.length));
    const before = countCards();
    this.stop();
    this.hand.advance();
    if (this.hand.state !== 'finish') {
      this.tellRound(countCards() - before, true);
      return;
    }
    for (const sitter of this.m_sitters) sitter.follow();
    this.m_at.onFinish();
  }
}

const flightOf = (cards: number): number => (cards > 0 ? FLIGHT + cards * NEXT_CARD : 0);
