import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../overall/events/CTEvent';
import { CBase } from './CBase';
import type { TResourceListener } from './TResource';

const files: string[] = [];
const CONTAINER = 'vm_svg_dynamic_load_containers';

beforeEach(() => {
  document.body.innerHTML = `<div id="${CONTAINER}"></div>`;
});
afterEach(() => {
  vi.restoreAllMocks();
  for (const file of files.splice(0)) URL.revokeObjectURL(file);
});

function fileAt(text: string): string {
  const file = URL.createObjectURL(new Blob([text]));
  files.push(file);
  return file;
}

function open() {
  const core = new CBase();
  core.windowSet(document.body);
  const heard: string[] = [];
  const hear =
    (name: string): TResourceListener =>
    (event) => {
      if (event.type === core.EVENT_RESOURCE_LOAD) heard.push(`${name} ${event.error} ${event.context.data}`);
    };
  return { core, heard, hear };
}

test('files come one by one in the order of the requests, each fetched once', async () => {
  const { core, heard, hear } = open();
  const send = vi.spyOn(XMLHttpRequest.prototype, 'send');
  const [a, b] = ['A', 'B'].map((text) => core.resourceCreate(fileAt(text)));
  expect([a, b, core.resourceCreate(files[0])]).toEqual([1, 2, 1]);
  core.resourceLoad(a, hear('first'));
  core.resourceLoad(b, hear('other'));
  core.resourceLoad(a, hear('second'));
  expect(send).toHaveBeenCalledTimes(1);
  await expect.poll(() => heard).toEqual(['first 0 A', 'second 0 A', 'other 0 B']);
  expect(send).toHaveBeenCalledTimes(2);
  expect(core.resourceLoad(a, hear('late'))).toBe(true);
  expect(heard.length).toBe(3);
  await expect.poll(() => heard[3]).toBe('late 0 A');
  expect([core.resourceGet(b), core.resourceGet(9), core.resourceLoad(9)]).toEqual(['B', null, false]);
  expect(send).toHaveBeenCalledTimes(2);
});

test('a failed file does not hold up the next, and is fetched again when asked for', async () => {
  const { core, heard, hear } = open();
  const none = core.resourceCreate('blob:none');
  const send = vi.spyOn(XMLHttpRequest.prototype, 'send');
  core.resourceLoad(none, hear('none'));
  core.resourceLoad(core.resourceCreate(''), hear('empty'));
  core.resourceLoad(core.resourceCreate(fileAt('A')), hear('a'));
  await expect.poll(() => heard).toEqual(['none 2 null', 'empty 2 null', 'a 0 A']);
  core.resourceLoad(none, hear('again'));
  await expect.poll(() => heard[3]).toBe('again 2 null');
  expect(send).toHaveBeenCalledTimes(3);
});

function openLib(text: string) {
  const all = open();
  const path = fileAt(text);
  const loads: number[] = [];
  const record = CTEvent.CBind(null, (event: CTEvent) => loads.push(event.error));
  return { ...all, path, loads, record };
}

test('an SVG library lies on the page while it has users', async () => {
  const { core, path, loads, record } = openLib(
    '<svg xmlns="http://www.w3.org/2000/svg" id="lib"><symbol id="s"/></svg>',
  );
  const other = CTEvent.CBind({}, record.callback);
  const [room, table] = [{}, {}];
  const isOnPage = () => document.querySelector(`#${CONTAINER} > svg#lib symbol`) !== null;
  expect([core.loadSvgLib('', record), core.addUseLib(path, room)]).toEqual([false, false]);
  core.loadSvgLib(path, record);
  core.loadSvgLib(path, other);
  await expect.poll(() => loads).toEqual([0, 0]);
  core.loadSvgLib(path, record);
  expect([loads.length, core.isResource(path), isOnPage()]).toEqual([3, false, false]);
  expect([core.addUseLib(path, room), core.addUseLib(path, room), core.addUseLib(path, table)]).not.toContain(false);
  core.delUseLib(path, room);
  core.delUseLib(path, room);
  expect(isOnPage()).toBe(true);
  core.delUseLib(path, table);
  expect(isOnPage()).toBe(false);
});

test.each([
  ['', 2],
  ['<svg', 3],
])('a library with the text %j is an error, and the next attempt fetches it anew', async (text, error) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { core, path, loads, record } = openLib(text);
  const send = vi.spyOn(XMLHttpRequest.prototype, 'send');
  core.loadSvgLib(path, record);
  await expect.poll(() => loads).toEqual([error]);
  expect(core.addUseLib(path, {})).toBe(false);
  core.loadSvgLib(path, record);
  await expect.poll(() => loads).toEqual([error, error]);
  expect(send).toHaveBeenCalledTimes(2);
});

test('a library without an id has no place on the page', async () => {
  const { core, path, loads, record } = openLib('<svg xmlns="http://www.w3.org/2000/svg"/>');
  core.loadSvgLib(path, record);
  await expect.poll(() => loads).toEqual([0]);
  expect(core.addUseLib(path, {})).toBe(false);
});

test('the store tells parameters of the page address from others', () => {
  const core = new CBase();
  core.paramSet('debug', '');
  core.paramSetUrl('refcode', 'a');
  const target = new Map([['refcode', 'old']]);
  expect(core.getLoaderParams(null)).toBe(0);
  expect(core.getLoaderParams(target)).toBe(1);
  expect([...target]).toEqual([['refcode', 'a']]);
  expect([core.paramGet('debug'), core.paramPresent('debug')]).toEqual(['', true]);
  expect([core.paramGet('none'), core.paramPresent('none')]).toEqual([null, false]);
});
