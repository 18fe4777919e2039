/*
 * Drives the timers with a fake clock, so ticks come exactly when the tests move time on. The
 * first tests follow a single `CTTimer` through completion, restart and a change of delay. The
 * last one counts pending timers to show when the shared tick is really running.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTEvent } from './CTEvent';
import type { CTEventor } from './CTEventor';
import { CTGlobalTimer } from './CTGlobalTimer';
import { CTTimer } from './CTTimer';
import { CTTimerEvent } from './CTTimerEvent';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

/**
 * Returns the record because removing the listener later needs the same callback.
 */
function listen(on: CTEventor, type: string, method: () => unknown) {
  const record = CTEvent.CBind(null, method);
  on.addEventListener(type, record);
  return record;
}

test('a timer with a repeat count ticks, completes and stands still', () => {
  const timer = new CTTimer(400, 2);
  const log: unknown[] = [];
  for (const type of [CTTimerEvent.TIMER, CTTimerEvent.TIMER_COMPLETE])
    listen(timer, type, () => log.push(type, timer.running));
  timer.start();
  vi.advanceTimersByTime(2000);
  // The last tick stops the timer before it tells the listeners, so `running` is already false in
  // the second "timer".
  expect(log).toEqual(['timer', true, 'timer', false, 'timerComplete', false]);
  // `start` keeps the count at 2. The next tick makes it 3, which is past the repeat count, so the
  // timer stops again after that one tick.
  timer.start();
  vi.advanceTimersByTime(2000);
  expect(timer.currentCount).toBe(3);
});

// The only tick has already stopped the timer when the listener resets and starts it. The reset
// marks the completion as cancelled, so the count is 0, the timer runs, and "timerComplete" comes
// only after the next period.
test('a restart from the last tick takes the completion back', () => {
  const timer = new CTTimer(400, 1);
  const complete = vi.fn();
  const restart = listen(timer, CTTimerEvent.TIMER, () => {
    timer.reset();
    timer.start();
  });
  listen(timer, CTTimerEvent.TIMER_COMPLETE, complete);
  timer.start();
  vi.advanceTimersByTime(400);
  expect([complete.mock.calls.length, timer.running, timer.currentCount]).toEqual([0, true, 0]);
  timer.removeEventListener(CTTimerEvent.TIMER, restart);
  vi.advanceTimersByTime(400);
  expect(complete).toHaveBeenCalledOnce();
});

test('a new delay begins a new period, a second start does not', () => {
  const timer = new CTTimer(1000);
  timer.start();
  vi.advanceTimersByTime(900);
  timer.start();
  vi.advanceTimersByTime(100);
  expect(timer.currentCount).toBe(1);
  vi.advanceTimersByTime(900);
  // At 1900 ms the next tick was due at 2000. The new delay restarts the period, so it comes at
  // 2400 instead. The negative value after it is ignored and does not restart anything.
  timer.delay = 500;
  timer.delay = -1;
  vi.advanceTimersByTime(499);
  expect(timer.currentCount).toBe(1);
  vi.advanceTimersByTime(1);
  expect(timer.currentCount).toBe(2);
});

test('the shared tick runs only while somebody listens', () => {
  const clock = new CTGlobalTimer();
  const tick = vi.fn();
  const other = listen(clock, 'other', tick);
  const record = listen(clock, CTTimerEvent.TIMER, tick);
  vi.advanceTimersByTime(2000);
  expect(tick).toHaveBeenCalledTimes(2);
  // The listener of 'other' hears no tick but counts as a listener. Removing it leaves the timer
  // running for the other record.
  clock.removeEventListener('other', other);
  expect(vi.getTimerCount()).toBe(1);
  clock.removeEventListener(CTTimerEvent.TIMER, record);
  expect(vi.getTimerCount()).toBe(0);
  vi.advanceTimersByTime(700);
  clock.addEventListener(CTTimerEvent.TIMER, record);
  // The 700 ms without listeners don't count: the new second begins when the listener is added.
  vi.advanceTimersByTime(999);
  expect(tick).toHaveBeenCalledTimes(2);
  vi.advanceTimersByTime(1);
  expect(tick).toHaveBeenCalledTimes(3);
  clock.clearAll();
  expect(vi.getTimerCount()).toBe(0);
});
