/*
 * Checks the log in its two modes, debug and release, and the queue of deferred calls. A log call
 * returns a function: debug mode records at once, whereas release mode records when that function
 * is called. Every test gets a fresh copy of the class, because the entries and the mode are
 * static.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../overall/events/CTEvent';
import type { CTBaseLog as TLog } from './CTBaseLog';

let log: typeof TLog;
let count = 0;

beforeEach(async () => {
  vi.spyOn(console, 'log').mockReturnValue();
  log = (await import(/* @vite-ignore */ `./CTBaseLog.ts?fresh=${count++}`)).CTBaseLog;
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Cuts off the user agent and its line break, with which the log begins, so that the patterns can
 * be anchored at the first entry.
 */
const entriesOf = () => log.readLog().slice(navigator.userAgent.length + 1);

test('a fresh log holds the user agent only', () => {
  expect(log.readLog()).toBe(`${navigator.userAgent}\n`);
});

test('debug mode records at once, start-up entries come first', () => {
  const view = consoleDouble();
  log.installConsole(view, consoleDouble());
  log.logDEB('first');
  log.logDEB('second', 'data');
  log.logDebInfoAll('start', 'page');
  expect(entriesOf()).toMatch(/^\(\d+\) start\npage\n\n\(\d+\) first\n\n\(\d+\) second\ndata\n\n$/);
  expect(view.loginoutpack).toHaveBeenCalledTimes(3);
});

test('release mode keeps the newest 100 entries and records only what is called', () => {
  const [debug, release] = [consoleDouble(), consoleDouble()];
  log.installConsole(debug, release);
  for (let i = 0; i < 150; i++) log.logDEB(`n${i}.`);
  log.setRelease();
  expect(log.DEBUG).toBe(false);
  expect(debug.destroy).toHaveBeenCalledOnce();
  expect(log.getConsole()).toBe(release);
  // Of the entries n0 to n149 the newest 100 remain, which are n50 to n149.
  expect(entriesOf().match(/n\d+/g)).toEqual(Array.from({ length: 100 }, (_, i) => `n${i + 50}`));

  const write = log.logDEB('later');
  expect(entriesOf()).not.toContain('later');
  write();
  expect(entriesOf()).toMatch(/later\n\n$/);
});

test('release mode prepares a long entry only when the log is read', () => {
  log.setRelease();
  // The data is given as a function, so its text is built only on reading, and the password is
  // still masked then.
  const data = vi.fn(() => '<user password="qwe"/>');
  log.logDEB('pack', data)();
  expect(data).not.toHaveBeenCalled();
  expect(entriesOf()).toMatch(/^\(\d+\) pack\n<user password="\*\*\*"\/>\n\n$/);
});

test('no entry carries a secret, however it was written', () => {
  log.logDEB('http://h/?sign=abc', '<user password="qwe"/>')();
  log.logDebInfoAll('', 'access_token = tok\n')();
  expect(log.readLog()).not.toMatch(/abc|qwe|tok\n/);
});

test('uncaught page errors and rejections reach the log in release mode', () => {
  // The listeners are captured instead of registered. The destructuring below relies on the error
  // listener being added first and the rejection listener second.
  const listen = vi.spyOn(window, 'addEventListener').mockReturnValue();
  log.createCosole(null);
  log.setRelease();
  const [onError, onRejection] = listen.mock.calls.map((call) => call[1] as EventListener);
  onError(new ErrorEvent('error', { message: 'broken', filename: 'a.js', lineno: 3, colno: 7 }));
  expect(entriesOf()).toMatch(/onErrorWindow start\n\n.*broken\na\.js {2}LINE: 3 {3}COLUMN: 7\n\n.*onErrorWindow end/);
  const promise = Promise.resolve();
  onRejection(new PromiseRejectionEvent('unhandledrejection', { promise, reason: new Error('refused') }));
  expect(entriesOf()).toContain('Error: refused');
});

test('deferred calls run together and in order; what they queue runs in the next round', () => {
  vi.useFakeTimers();
  const ran: string[] = [];
  const run = (name: string) => void ran.push(name);
  expect(log.addFunRunQueryFreeCursor(null, '')).toBe(false);
  log.addFunRunQueryFreeCursor(() => log.addFunRunQueryFreeCursor(run, 'inner'), '');
  vi.advanceTimersByTime(5);
  expect(log.addFunRunQueryFreeCursor(run, 'second')).toBe(true);
  // This reaches 19 ms after the first call was queued. The second call, queued at 5 ms, joins the
  // same round and runs at 20 ms; a timer of its own would have fired at 25 ms.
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
  // The flag is static on a class shared by the tests, so it is lowered again before the
  // expectation, which could throw and leave it raised.
  CTEvent.FSET_TRY_CATCH = true;
  vi.spyOn(console, 'error').mockReturnValue();
  log.addFunRunQueryFreeCursor(() => {
    throw new Error('no table');
  }, null);
  log.addFunRunQueryFreeCursor(ran, ['a', 'list']);
  vi.advanceTimersByTime(20);
  CTEvent.FSET_TRY_CATCH = false;
  expect(ran).toHaveBeenCalledWith(['a', 'list']);
});

/**
 * A function declaration is hoisted, so the tests above can use it. Each call makes new mocks,
 * which lets a test tell the debug console from the release console.
 */
function consoleDouble() {
  return { create: vi.fn(() => true), destroy: vi.fn(), log: vi.fn(), loginoutpack: vi.fn(), add: vi.fn() };
}
