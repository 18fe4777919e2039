import { afterEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../overall/events/CTEvent';
import { addFunRunQueryFreeCursor } from './deferredCalls';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('deferred calls run together and in order; what they queue runs in the next round', () => {
  vi.useFakeTimers();
  const ran: string[] = [];
  const run = (name: string) => void ran.push(name);
  expect(addFunRunQueryFreeCursor(null, '')).toBe(false);
  addFunRunQueryFreeCursor(() => addFunRunQueryFreeCursor(run, 'inner'), '');
  vi.advanceTimersByTime(5);
  expect(addFunRunQueryFreeCursor(run, 'second')).toBe(true);
  vi.advanceTimersByTime(14);
  expect(ran).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(ran).toEqual(['second']);
  vi.advanceTimersByTime(20);
  expect(ran).toEqual(['second', 'inner']);
});

test('in release mode a deferred call that fails does not take the others along', () => {
  vi.useFakeTimers();
  const ran = vi.fn();
  CTEvent.FSET_TRY_CATCH = true;
  vi.spyOn(console, 'error').mockReturnValue();
  addFunRunQueryFreeCursor(() => {
    throw new Error('no table');
  }, null);
  addFunRunQueryFreeCursor(ran, ['a', 'list']);
  vi.advanceTimersByTime(20);
  CTEvent.FSET_TRY_CATCH = false;
  expect(ran).toHaveBeenCalledWith(['a', 'list']);
});
