/*
 * Wraps `setInterval` in an eventor: each interval raises the count and is sent to the listeners.
 * The interval id doubles as the running state, with 0 for a timer that stands still. `stop` keeps
 * the count and `reset` clears it, so a stopped timer goes on counting where it was.
 */
import { CTEventor } from './CTEventor';
import { CTTimerEvent } from './CTTimerEvent';

/** Sends "timer" at every tick, and "timerComplete" when the repeat count is reached. */
export class CTTimer extends CTEventor {
  /** Milliseconds between two ticks. */
  private m_delay: number;
  private m_currentCount = 0;
  /** 0 = endless. */
  private m_repeatCount: number;
  private m_id: ReturnType<typeof setInterval> | 0 = 0;
  /**
   * Set by `reset` and cleared at the start of each tick, so after the "timer" dispatch it tells
   * whether a listener has reset the timer meanwhile.
   */
  private m_freset = false;

  constructor(delay = 1000, repeatCount = 0) {
    super();
    this.m_delay = delay;
    this.m_repeatCount = repeatCount;
  }

  /** Milliseconds since 1970. */
  static getTimer(): number {
    return Date.now();
  }

  isCTTimer(): boolean {
    return true;
  }

  get running(): boolean {
    return this.m_id !== 0;
  }

  get currentCount(): number {
    return this.m_currentCount;
  }

  get delay(): number {
    return this.m_delay;
  }

  /** On a running timer a new full period begins. */
  set delay(delay: number) {
    if (delay < 0) return;
    const running = this.running;
    this.stop();
    this.m_delay = delay;
    if (running) this.start();
  }

  get repeatCount(): number {
    return this.m_repeatCount;
  }

  set repeatCount(count: number) {
    if (count >= 0) this.m_repeatCount = count;
  }

  start(): void {
    // A second start must not make another interval, as the id of the first would be lost and
    // could no longer be cleared.
    if (!this.running) this.m_id = setInterval(() => this.onTick(), this.m_delay);
  }

  stop(): void {
    if (this.running) clearInterval(this.m_id);
    this.m_id = 0;
  }

  /** Also ends a "timer" dispatch in progress. */
  reset(): void {
    this.stop();
    this.m_currentCount = 0;
    this.m_freset = true;
    this.breakCurrentEvent();
  }

  private onTick(): void {
    this.m_freset = false;
    this.m_currentCount++;
    const complete = this.m_repeatCount > 0 && this.m_currentCount >= this.m_repeatCount;
    // Stops before the dispatch, so that a listener can start the timer again. Stopping afterwards
    // would end that new run.
    if (complete) this.stop();
    this.dispatchEvent(new CTTimerEvent(CTTimerEvent.TIMER));
    // With a repeat count of 1, a listener that calls `reset` and `start` at the first tick gets a
    // new run and no completion.
    if (complete && !this.m_freset) this.dispatchEvent(new CTTimerEvent(CTTimerEvent.TIMER_COMPLETE));
  }
}
