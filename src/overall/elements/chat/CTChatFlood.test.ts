import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTChatFlood } from './CTChatFlood';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

/** Sends at these seconds and gives those at which a message was refused. */
function refusedAt(seconds: number[]): number[] {
  const flood = new CTChatFlood();
  const begin = Date.now();
  return seconds.filter((second) => {
    vi.advanceTimersByTime(begin + second * 1000 - Date.now());
    return !flood.sendChatMess();
  });
}

const every = (step: number, count: number) => Array.from({ length: count }, (_, i) => i * step);

test.each([
  ['the fifth message within 11 seconds locks for 20', [0, 1, 2, 3, 4, 10, 23.9, 25], [4, 10, 23.9]],
  ['a run of messages every 12 seconds ends with the 22nd', every(12, 22), [252]],
  ['messages every 16 seconds always pass', every(16, 40), []],
  [
    'the third lock in a row lasts 40 seconds',
    [0, 1, 2, 3, 4, 25, 26, 27, 28, 29, 50, 51, 52, 53, 54, 75, 93.9, 95],
    [4, 29, 54, 75, 93.9],
  ],
  [
    'a pause of 50 seconds takes the earlier locks back',
    [0, 1, 2, 3, 4, 25, 26, 27, 28, 29, 76, 77, 78, 79, 80, 101],
    [4, 29, 80],
  ],
])('%s', (_, seconds, refused) => {
  expect(refusedAt(seconds)).toEqual(refused);
});

test("setting the computer's clock back locks nobody", () => {
  const flood = new CTChatFlood();
  const sent = every(16, 10).map(() => {
    vi.advanceTimersByTime(16_000);
    vi.setSystemTime(Date.now() - 3_600_000);
    return flood.sendChatMess();
  });
  expect(sent).not.toContain(false);
});

test('tells how long the lock still lasts, also the third one', () => {
  const flood = new CTChatFlood();
  const left: number[] = [];
  for (let lock = 0; lock < 3; lock++) {
    while (flood.sendChatMess()) vi.advanceTimersByTime(1);
    vi.advanceTimersByTime(5000);
    left.push(flood.getLockSeconds());
    vi.advanceTimersByTime(left[lock] * 1000);
  }
  expect([left, flood.getLockSeconds()]).toEqual([[15, 15, 35], 0]);
});
