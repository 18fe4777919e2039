import type { Timers } from '../Timers';
import { el, type XmlNode } from '../wire/XmlNode';
import type { Conditions } from './Conditions';

/**
 * A player's time in seconds. The time of the turn runs first; then that of the whole game, from which one turn may take
 * as much again.
 */
export class Clock {
  private m_turn: number;
  private m_game: number;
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
  }

  get isRunning(): boolean {
    return this.m_since > 0;
  }

  /** No time is left for the whole game. */
  get isEmpty(): boolean {
    return this.left.game <= 0;
  }

  /** Begins a turn. */
  start(): void {
    this.stop();
    this.m_turn = this.m_conditions.turntime;
    this.m_since = Date.now();
    this.m_stopAlarm = this.m_timers.after(this.m_turn + Math.min(this.m_turn, this.m_game), this.m_onTimeUp);
  }

  stop(): void {
    const { turn, game } = this.left;
    this.m_turn = turn;
    this.m_game = game;
    this.m_since = 0;
    this.m_stopAlarm();
  }

  describe(): XmlNode {
    const { turn, game } = this.left;
    const { roundtime } = this.m_conditions;
    return el('timer', { turntime: Math.round(turn), roundtime, gametime: Math.round(game) });
  }

  private get left(): { turn: number; game: number } {
    const passed = this.isRunning ? (Date.now() - this.m_since) / this.m_timers.second : 0;
    const beyond = Math.max(0, passed - this.m_turn);
    return { turn: Math.max(0, this.m_turn - passed), game: Math.max(0, this.m_game - beyond) };
  }
}
