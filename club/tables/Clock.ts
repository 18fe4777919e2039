import type { Timers } from '../Timers';
import { el, type XmlNode } from '../wire/XmlNode';
import type { Conditions } from './Conditions';

/**
 * A player's time in seconds. The time of the turn runs first; then that of the whole game, from which one turn may take
 * as much again. Where a turn has no time of its own, it has all the time of the game, and the next one has it anew.
 */
export class Clock {
  private m_turn: number;
  private m_game: number;
  /** What this turn may still take from the time of the game. */
  private m_extra = 0;
  /** When the clock was started, in ms; 0 while it stands. */
  private m_since = 0;
  private m_stopAlarm: () => void = () => undefined;

  constructor(
    private readonly m_conditions: Conditions,
    private readonly m_timers: Timers,
    private readonly m_onTimeUp: () => void,
  ) {
    this.m_turn = m_conditions.turntime;
    this.m_game = m_conditions.gametime;
    this.renew();
  }

  get isRunning(): boolean {
    return this.m_since > 0;
  }

  /** The game has a time of its own, and none of it is left. */
  get isEmpty(): boolean {
    return !this.isSingle && this.m_conditions.gametime > 0 && this.left(this.passed).game <= 0;
  }

  private get isSingle(): boolean {
    return this.m_conditions.turntime === 0;
  }

  /** Begins a turn. */
  start(): void {
    this.stop();
    this.renew();
    this.resume();
  }

  /** Goes on with the turn. */
  resume(): void {
    this.stop();
    this.m_since = Date.now();
    this.m_stopAlarm = this.m_timers.after(this.m_turn + this.m_extra, () => {
      this.spend(Number.POSITIVE_INFINITY);
      this.m_onTimeUp();
    });
  }

  stop(): void {
    this.spend(this.passed);
  }

  /** Between two turns the only clock shows what the next one will have. */
  describe(): XmlNode {
    const { turn, game } = this.left(this.passed);
    const { roundtime, gametime } = this.m_conditions;
    const isFull = this.isSingle && !this.isRunning;
    return el('timer', { turntime: Math.round(turn), roundtime, gametime: isFull ? gametime : Math.round(game) });
  }

  private renew(): void {
    this.m_turn = this.m_conditions.turntime;
    if (this.isSingle) this.m_game = this.m_conditions.gametime;
    this.m_extra = this.isSingle ? this.m_game : Math.min(this.m_turn, this.m_game);
  }

  private spend(seconds: number): void {
    ({ turn: this.m_turn, game: this.m_game, extra: this.m_extra } = this.left(seconds));
    this.m_since = 0;
    this.m_stopAlarm();
  }

  private get passed(): number {
    return this.isRunning ? (Date.now() - this.m_since) / this.m_timers.second : 0;
  }

  private left(passed: number): { turn: number; game: number; extra: number } {
    const beyond = Math.min(this.m_extra, Math.max(0, passed - this.m_turn));
    return { turn: Math.max(0, this.m_turn - passed), game: this.m_game - beyond, extra: this.m_extra - beyond };
  }
}
