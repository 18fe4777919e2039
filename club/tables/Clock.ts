import type { Timers } from '../Timers';
import { el, type XmlNode } from '../wire/XmlNode';
import type { Conditions } from './Conditions';

/** A player's time: for the turn, and for all turns of the game together. In seconds. */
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
    return this.m_game - this.passed <= 0;
  }

  /** Begins a turn. */
  start(): void {
    this.stop();
    this.m_turn = this.m_conditions.turntime;
    this.m_since = Date.now();
    this.m_stopAlarm = this.m_timers.after(Math.min(this.m_turn, Math.max(0, this.m_game)), this.m_onTimeUp);
  }

  stop(): void {
    const { passed } = this;
    this.m_turn -= passed;
    this.m_game -= passed;
    this.m_since = 0;
    this.m_stopAlarm();
  }

  describe(): XmlNode {
    const { passed } = this;
    const left = (time: number): number => Math.max(0, Math.round(time - passed));
    const { roundtime } = this.m_conditions;
    return el('timer', { turntime: left(this.m_turn), roundtime, gametime: left(this.m_game) });
  }

  private get passed(): number {
    return this.isRunning ? (Date.now() - this.m_since) / this.m_timers.second : 0;
  }
}
