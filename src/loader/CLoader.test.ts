import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page as browserPage } from 'vitest/browser';
import russian from '../../index.html?raw';
import english from '../../index_en.html?raw';
import { CBase } from '../base/CBase';
import { CTBaseConst } from '../base/CTBaseConst';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CLoader } from './CLoader';
import { isSmallScreen } from './fitScreen';

const address = window.location.href;
const server = new Map<string, string>();
const asked: string[] = [];
const page = globalThis as { VMConfigureStart?: object; vmvar_global_set_social_mail?: number };

/** Answers from `server` by the file's name. */
class RequestDouble extends EventTarget {
  responseType = '';
  responseText = '';
  timeout = 0;
  status = 0;
  readonly overrideMimeType = vi.fn();
  readonly setRequestHeader = vi.fn();
  readonly abort = vi.fn();
  private m_url = '';

  open(_method: string, url: string): void {
    this.m_url = url;
  }

  send(): void {
    asked.push(this.m_url);
    const text = server.get(this.m_url.replace(/\?.*/, '').replace(/.*\//, ''));
    this.status = text === undefined ? 404 : 200;
    this.responseText = text ?? '';
    queueMicrotask(() => this.dispatchEvent(new ProgressEvent('load')));
  }
}

function controlDouble() {
  const core = new CBase();
  const calls = { viewCreate: vi.fn(), onProgressText: vi.fn(), onProgressReDraw: vi.fn() };
  return { core: () => core, ...calls, runCTLobby: vi.fn(), viewGlobalError: vi.fn() };
}

async function start(query = '', files: Record<string, string> = { 'CLoader.ini': '', 'versions.ini': '' }) {
  history.replaceState(null, '', `${address.replace(/\?.*/, '')}${query}`);
  server.clear();
  asked.length = 0;
  for (const [name, text] of Object.entries(files)) server.set(name, text);
  const control = controlDouble();
  new CLoader(control).start();
  await vi.waitFor(() =>
    expect(control.runCTLobby.mock.calls.length + control.viewGlobalError.mock.calls.length).toBe(1),
  );
  const core = control.core();
  return { control, param: (name: string) => core.paramGet(name) };
}

beforeEach(() => {
  vi.stubGlobal('XMLHttpRequest', RequestDouble);
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  document.body.id = 'rootdiv_id';
  document.body.innerHTML = '<div id="VM_root_layer"></div>';
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  history.replaceState(null, '', address);
  delete page.VMConfigureStart;
  delete page.vmvar_global_set_social_mail;
  Object.assign(CTBaseConst, {
    MOBILE: false,
    SMOBILE: false,
    MOBILE_VERTICAL: false,
    SOCIALS: false,
    SOCIAL_CLIENT: '',
  });
  CTBaseConst.setPlatform('');
  CTBaseConst.setSizeRemAuto(0);
  document.documentElement.removeAttribute('style');
  document.body.removeAttribute('style');
});

test('configuration and versions are read one after the other, then the controller takes over', async () => {
  const { control } = await start('?version=7', { 'CLoader.ini': '', 'versions7.ini': 'a.html=3' });
  expect(asked.map((url) => url.replace(/.*\/(\w+\/\w+\.ini)\?.*/, '$1'))).toEqual([
    'config/CLoader.ini',
    'versions/versions7.ini',
  ]);
  expect(asked[0]).toMatch(/\?nc=\d{12,14}\d*\.\d+$/);
  expect(control.onProgressReDraw.mock.calls).toEqual([[1], [2]]);
  expect(CTBaseConst.pathGet('a.html', false)).toBe('a.html?ver=3');
});

test.each([
  [{}, CLoader.ERROR_CONFIG_LOAD, 1],
  [{ 'CLoader.ini': '' }, CLoader.ERROR_VERSIONS_LOAD, 2],
])('with only the files %j start-up ends', async (files, text, requests) => {
  const { control } = await start('', files);
  expect(console.error).toHaveBeenCalledWith(text);
  expect(asked.length).toBe(requests);
  expect(control.onProgressReDraw).toHaveBeenLastCalledWith(requests);
  expect(control.runCTLobby).not.toHaveBeenCalled();
});

test('a file that is dropped on the page is not opened', async () => {
  await start();
  const dataTransfer = new DataTransfer();
  dataTransfer.items.add(new File([''], 'me.jpg'));
  const drag = new DragEvent('dragover', { dataTransfer, bubbles: true, cancelable: true });
  expect(document.body.dispatchEvent(drag)).toBe(false);
});

test('a page without its root element cannot start', async () => {
  document.body.id = '';
  await start();
  expect(console.error).toHaveBeenCalledWith('Error root div id: rootdiv_id');
  expect(asked).toEqual([]);
});

test('the address counts more than the page around the client, and that more than the file', async () => {
  page.VMConfigureStart = { a: 'page', b: 'page' };
  const { param } = await start('?a=query', { 'CLoader.ini': 'a=file\nb=file\nc=file\nc=again', 'versions.ini': '' });
  expect(['a', 'b', 'c', 'd'].map(param)).toEqual(['query', 'page', 'file', null]);
});

test.each([
  ['?language=en', 'ru-RU', 'en'],
  ['?language=de', 'en-US', 'ru'],
  ['', 'en-US', 'en'],
  ['', 'de-DE', 'ru'],
])('%j in a browser of %s selects the language %s', async (query, browser, want) => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue(browser);
  await start(query);
  expect(CELanguageConst.getCurLanguage()).toBe(want);
});

test.each([
  ['?socialgame=fb', undefined, ['fb', 5, true]],
  ['?socialgame=fb&socgame=fb', undefined, ['fb', 5, true]],
  ['?socialgame=vk', 1, ['ml', 4, true]],
  ['?socialgame=toString', undefined, ['', 1, false]],
  ['', undefined, ['', 1, false]],
])('%j with the Mail.ru mark %j runs inside %j', async (query, mark, want) => {
  if (mark) page.vmvar_global_set_social_mail = mark;
  await start(query);
  expect([CTBaseConst.SOCIAL_CLIENT, CTBaseConst.ID_PROJECT, CTBaseConst.SOCIALS]).toEqual(want);
});

test.each([
  [799, 599, true],
  [599, 799, true],
  [800, 599, false],
  [1024, 499, true],
  [1024, 768, false],
])('a phone screen of %i by %i is small: %s', (width, height, want) => {
  expect(isSmallScreen(width, height)).toBe(want);
});

test('a small phone gets its own font size, and the page is fixed to its screen', async () => {
  vi.spyOn(window.screen, 'width', 'get').mockReturnValue(360);
  vi.spyOn(window.screen, 'height', 'get').mockReturnValue(640);
  await start('?smobile=1');
  const root = document.getElementById('VM_root_layer');
  expect(root?.className).toBe('vmcl_var_set_to_mobile vmcl_small_screen');
  expect(document.documentElement.style.fontSize).toBe('10px');
  expect([CTBaseConst.getSizeRemCur(), CTBaseConst.MOBILE_VERTICAL]).toEqual([10, true]);
  expect(document.body.style.position).toBe('fixed');
});

test("a desktop's page looks like a phone's for as long as it is narrow", async () => {
  const isLikeAPhone = () => document.querySelector('.vmcl_var_set_to_mobile') !== null;
  await browserPage.viewport(390, 800);
  await start();
  expect(isLikeAPhone()).toBe(true);
  for (const [width, want] of [
    [1280, false],
    [490, true],
  ] as const) {
    await browserPage.viewport(width, 800);
    await expect.poll(isLikeAPhone).toBe(want);
  }
});

test.each([
  ['', 'contain'],
  ['?socialgame=vk', 'auto'],
])('the page of a tablet that counts as a desktop answers a pull, with %j: %s', async (query, want) => {
  await start(query);
  expect(getComputedStyle(document.documentElement).overscrollBehaviorY).toBe(want);
});

test('on a tablet that is narrower than the desktop layout nothing is cut off', async () => {
  vi.spyOn(window.screen, 'width', 'get').mockReturnValue(768);
  vi.spyOn(window.screen, 'height', 'get').mockReturnValue(1024);
  await start('?smobile=1');
  expect(window.innerWidth).toBeLessThan(800);
  expect(document.getElementById('VM_root_layer')?.scrollWidth).toBeLessThanOrEqual(window.innerWidth);
});

test('inside the Android application the device is read before the start goes on', async () => {
  const device = { getAndroidId: () => 'id', getSerialNumber: () => 's', getManufacturer: () => 'm' };
  vi.stubGlobal('AndroidAPP', { ...device, getLanguage: () => 'EN-us' });
  const { control } = await start('?platform=android&baseconnect=https://evil.example/');
  expect(control.runCTLobby).toHaveBeenCalledOnce();
  expect([CTBaseConst.ID_PROJECT, CELanguageConst.getCurLanguage()]).toEqual([12, 'en']);
  expect(CTBaseConst.getConnectUrl()).toBe('');
});

test('a page that the browser has loaded unseen goes on when it is first shown', async () => {
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  const starting = start();
  await vi.waitFor(() => expect(asked).toHaveLength(1));
  await new Promise((done) => setTimeout(done));
  expect(asked).toHaveLength(1);
  hidden.mockRestore();
  document.dispatchEvent(new Event('visibilitychange'));
  expect((await starting).control.runCTLobby).toHaveBeenCalledOnce();
});

test('the Android platform without its application cannot start', async () => {
  const { control } = await start('?platform=android');
  expect(control.viewGlobalError).toHaveBeenCalledOnce();
  expect(console.error).toHaveBeenLastCalledWith(CLoader.ERROR_CONFIG_LOAD);
});

test('secrets of the launch stay out of the log', async () => {
  await start('?access_token=tok123&viewer=5');
  expect(CTBaseConst.readLog()).toContain('viewer = 5');
  expect(CTBaseConst.readLog()).not.toContain('tok123');
});

test('without debug the client runs in release mode', async () => {
  await start('?debug=0');
  expect([CTBaseConst.DEBUG, CTEvent.FSET_TRY_CATCH]).toEqual([false, true]);
});

test('both start pages differ in their texts only', () => {
  const bare = (page: string) => page.replace(/>[^<]+</g, '><').replace(/ (lang|content)="[^"]*"/g, '');
  expect(bare(english)).toBe(bare(russian));
});
