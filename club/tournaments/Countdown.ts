import type { Timers } from '../Timers';

/** One wait at a time, which knows how long it still lasts. */
export class Countdown {
  /** In ms; 0 while nothing is waited for. */
  private m_end = 0;
  private m_stop: () => void = () => undefined;

  constructor(private readonly m_timers: Timers) {}

  /** Whole seconds of the club. */
  get left(): number {
    return Math.max(0, Math.round((this.m_end - Date.now()) / this.m_timers.second));
  }

  start(seconds: number, onEnd: () => void): void {
    this.stop();
    this.m_end = Date.now() + seconds * this.m_timers.second;
    this.m_stop = this.m_timers.after(seconds, onEnd);
  }

  stop(): void {
    this.m_end = 0;
    this.m_stop();
  }
}
