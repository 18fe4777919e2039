import { CTEvent } from './CTEvent';

/** The event of the timers. */
export class CTTimerEvent<C = unknown> extends CTEvent<C> {
  /** One tick. */
  static readonly TIMER = 'timer';
  /** The timer has reached its repeat count. */
  static readonly TIMER_COMPLETE = 'timerComplete';

  isCTTimerEvent(): boolean {
    return true;
  }
}
