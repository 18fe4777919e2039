/*
 * Passes the ticks of one private `CTTimer` on to its own listeners. The first listener starts
 * that timer and the departure of the last one stops it, whatever event type they listen to.
 * Starting resets first, so the first tick comes a full second after that listener was added.
 */
import { CTEvent, type TListener } from './CTEvent';
import { CTEventor } from './CTEventor';
import { CTTimer } from './CTTimer';
import { CTTimerEvent } from './CTTimerEvent';
import { isListened } from './isListened';

/** The one-second tick that all share. It runs only while somebody listens. */
export class CTGlobalTimer extends CTEventor {
  private readonly m_timer = new CTTimer(1000, 0);

  isCTGlobalTimer(): boolean {
    return true;
  }

  override addEventListener(type: string, record: TListener, useCapture = false): void {
    super.addEventListener(type, record, useCapture);
    // A running timer is left alone, so later listeners join the current second instead of
    // starting a new one.
    if (this.m_timer.running || !isListened(this)) return;
    this.m_timer.reset();
    this.m_timer.start();
    this.m_timer.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimer));
  }

  override removeEventListener(type: string, record: TListener, useCapture = false): void {
    super.removeEventListener(type, record, useCapture);
    if (!isListened(this)) this.stopTimer();
  }

  clearAll(): void {
    this.listenersClear();
    this.stopTimer();
  }

  private stopTimer(): void {
    this.m_timer.stop();
    // A newly bound record is enough here, since listeners are compared by object and method.
    this.m_timer.removeEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimer));
  }

  private onTimer(): void {
    this.dispatchEvent(new CTEvent(CTTimerEvent.TIMER));
  }
}
