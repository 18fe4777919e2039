import { expect, onTestFinished, test, vi } from 'vitest';
import { Timers } from '../Timers';
import { Vote } from './Vote';

test('silence is a refusal, but not while the vote is held, and then the whole time begins anew', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const ends: (readonly number[])[] = [];
  const vote = new Vote(new Timers(1000, (fault) => expect.fail(String(fault))), [1, 2], 20, (against) =>
    ends.push(against),
  );
  vi.advanceTimersByTime(14_000);
  vote.hold();
  vi.advanceTimersByTime(60_000);
  vote.renew();
  vote.answer(1, true);
  vi.advanceTimersByTime(19_000);
  expect(ends).toEqual([]);
  vi.advanceTimersByTime(1000);
  expect(ends).toEqual([[2]]);
});
