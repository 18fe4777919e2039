import { CTEvent } from '../overall/events/CTEvent';

interface TDeferredCall {
  fn: (param: unknown) => void;
  param: unknown;
}

let queued: TDeferredCall[] = [];

/** Calls `fn` a little later, after all calls queued before it. In release mode one that throws holds up no other. */
export function addFunRunQueryFreeCursor<T>(fn: ((param: T) => void) | null | undefined, param: T): boolean {
  if (!fn) return false;
  queued.push({ fn: fn as (param: unknown) => void, param });
  if (queued.length === 1) setTimeout(onFreeCursorRunQuery, 20);
  return true;
}

export function onFreeCursorRunQuery(): void {
  const calls = queued;
  queued = []; // what these calls queue waits for the next round
  for (const { fn, param } of calls) CTEvent.CBind_apply(CTEvent.CBind(null, fn, [param]));
}
