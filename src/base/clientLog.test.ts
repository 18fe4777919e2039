import { afterEach, beforeEach, expect, test, vi } from 'vitest';

let log: typeof import('./clientLog');
let count = 0;

beforeEach(async () => {
  vi.spyOn(console, 'log').mockReturnValue();
  log = await import(/* @vite-ignore */ `./clientLog.ts?fresh=${count++}`);
});

afterEach(() => {
  vi.restoreAllMocks();
});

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
  expect(log.isDebug()).toBe(false);
  expect(debug.destroy).toHaveBeenCalledOnce();
  expect(log.getConsole()).toBe(release);
  expect(entriesOf().match(/n\d+/g)).toEqual(Array.from({ length: 100 }, (_, i) => `n${i + 50}`));

  const write = log.logDEB('later');
  expect(entriesOf()).not.toContain('later');
  write();
  expect(entriesOf()).toMatch(/later\n\n$/);
});

test('release mode prepares a long entry only when the log is read', () => {
  log.setRelease();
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

function consoleDouble() {
  return { create: vi.fn(() => true), destroy: vi.fn(), log: vi.fn(), loginoutpack: vi.fn(), add: vi.fn() };
}
