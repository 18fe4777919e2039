import { afterEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../events/CTEvent';
import { CNHttpFileLoader } from './CNHttpFileLoader';

afterEach(() => {
  vi.restoreAllMocks();
});

function fileAt(text: string): string {
  return URL.createObjectURL(new Blob([text]));
}

function open(print = false) {
  const loader = new CNHttpFileLoader(print);
  const ends: [number, number][] = [];
  loader.addEventListener(
    CNHttpFileLoader.EVENT_DATA,
    CTEvent.CBind(null, (event: CTEvent<number>) => ends.push([event.error, event.context])),
  );
  return { loader, ends };
}

test('files are loaded one after the other', async () => {
  const { loader, ends } = open();
  expect(loader.load(fileAt('one'), null, null, null, 5)).toBe(true);
  expect(loader.load(fileAt('two'))).toBe(false);
  expect([loader.available, loader.read()]).toEqual([false, null]);
  await expect.poll(() => ends).toEqual([[0, 5]]);
  expect(loader.read()).toBe('one');
  loader.load(fileAt('two'));
  await expect.poll(() => loader.read()).toBe('two');
});

test('texts are read as UTF-8, whatever the server says', async () => {
  const { loader } = open();
  loader.load(URL.createObjectURL(new Blob(['Правила клуба'], { type: 'text/plain; charset=windows-1251' })));
  await expect.poll(() => loader.read()).toBe('Правила клуба');
});

test('a missing file and an empty or malformed address are failures without text', async () => {
  const { loader, ends } = open();
  expect(loader.load('', null, null, null, 1)).toBe(false);
  expect(loader.load('http://club:99999/', null, null, null, 3)).toBe(false);
  loader.load('blob:gone', null, null, null, 2);
  await expect
    .poll(() => ends)
    .toEqual([
      [CNHttpFileLoader.ERROR_DATA_URL, 1],
      [CNHttpFileLoader.ERROR_DATA_IOERROR, 3],
      [CNHttpFileLoader.ERROR_DATA_IOERROR, 2],
    ]);
  expect(loader.read()).toBe(null);
});

test.each(['clear', 'dispose'] as const)('%s ends a request without an event', async (end) => {
  const { loader, ends } = open();
  loader.load(fileAt('one'));
  loader[end]();
  await new Promise((done) => setTimeout(done, 50));
  expect(ends).toEqual([]);
  expect(loader.isListType(CNHttpFileLoader.EVENT_DATA)).toBe(end === 'clear');
});

test('the log shows what was sent and received, but no secret', async () => {
  const { loader } = open(true);
  const from = CTBaseConst.readLog().length;
  loader.load(fileAt('<a key="hush"/>'), null, [{ key: 'x-note', value: 'n' }]);
  await expect.poll(() => loader.read()).toBe('<a key="hush"/>');
  const log = CTBaseConst.readLog().slice(from);
  expect(log).toMatch(/>>> HTTP_Load File url = blob:.*\nx-note:n/);
  expect(log).toContain('<<< HTTP_RECEIVE <a key="');
  expect(log).not.toContain('hush');
});

test.each([
  [200, 0, 'text'],
  [202, 0, 'text'],
  [404, CNHttpFileLoader.ERROR_DATA_IOERROR, null],
  [204, CNHttpFileLoader.ERROR_DATA_IOERROR, null],
])('an answer with status %i ends with error %i', async (status, error, text) => {
  const { loader, ends } = open();
  vi.spyOn(XMLHttpRequest.prototype, 'status', 'get').mockReturnValue(status);
  loader.load(fileAt('text'));
  await expect.poll(() => ends).toEqual([[error, -1]]);
  expect(loader.read()).toBe(text);
});

test.each([
  [null, 20000],
  [9999, 20000],
  [10000, 10000],
  [200000, 200000],
  [200001, 20000],
])('a time-out of %j ms waits %i ms', (delay, want) => {
  const { loader } = open();
  const timeout = vi.spyOn(XMLHttpRequest.prototype, 'timeout', 'set');
  loader.load(fileAt('text'), null, null, delay);
  loader.dispose();
  expect(timeout).toHaveBeenLastCalledWith(want);
});
