import type { CTTimer } from './CTTimer';

/**
 * Whole seconds since a countdown began, for a timer that ticks once a second. Browsers slow timers down in hidden
 * tabs, so the clock counts too. `start` is the reading of `performance.now()` at the beginning.
 */
export function secondsGone(timer: CTTimer, start: number): number {
  return Math.max(timer.currentCount, Math.floor((performance.now() - start) / 1000));
}
