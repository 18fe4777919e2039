import { afterEach, expect, test, vi } from 'vitest';
import { CAPIMailConnection } from './CAPIMailConnection';

function stubMail() {
  const listeners = new Map<number, () => void>();
  const loads: (() => void)[] = [];
  let last = 0;
  const app = { init: vi.fn(), events: {}, payments: { showDialog: vi.fn() } };
  const events = {
    listen: (_event: unknown, listener: () => void) => listeners.set(++last, listener) && last,
    remove: (id: number) => listeners.delete(id),
  };
  vi.stubGlobal('mailru', {
    app,
    events,
    loader: { require: (_name: string, onLoad: () => void) => loads.push(onLoad) },
  });
  const callAll = (all: Iterable<() => void>) => {
    for (const one of [...all]) one();
  };
  return { app, load: () => callAll(loads), report: () => callAll(listeners.values()) };
}

afterEach(() => {
  Object.assign(CAPIMailConnection, { s_isInit: false, m_mailru: null, m_key: '' });
  vi.unstubAllGlobals();
});

test('who waits for the interface goes on once it has started, with the key of the first start', () => {
  const { app, load } = stubMail();
  const next = vi.fn();
  expect(CAPIMailConnection.initMail('key')).toBe(false);
  CAPIMailConnection.whenReady(next);
  expect(next).not.toHaveBeenCalled();
  load();
  expect([next.mock.calls.length, app.init.mock.calls]).toEqual([1, [['key']]]);
});

test('a payment dialog calls back once, also after one that never reported', () => {
  const { load, report } = stubMail();
  const [first, second] = [vi.fn(), vi.fn()];
  expect(CAPIMailConnection.showDialog(first, {})).toBe(false);
  CAPIMailConnection.initMail('key');
  load();
  for (const callback of [first, second]) CAPIMailConnection.showDialog(callback, {});
  report();
  report();
  expect([first.mock.calls.length, second.mock.calls.length]).toEqual([0, 1]);
});
