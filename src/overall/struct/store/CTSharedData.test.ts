import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTSharedData } from './CTSharedData';

const device = new Map<string, string>();
const application = {
  localStorage_readItem: (name: string) => device.get(name) ?? '',
  localStorage_saveItem: (name: string, text: string) => Boolean(device.set(name, text)),
  readRegSign: () => '',
  saveRegSign: vi.fn(() => true),
};

beforeEach(async () => {
  localStorage.clear();
  device.clear();
  application.saveRegSign.mockClear();
  Object.assign(globalThis, { AndroidAPP: application });
  const store = await open();
  store.setFSave(false); // the password of the test before
});

afterEach(() => {
  vi.restoreAllMocks();
  CTBaseConst.SOCIALS = false;
  CTBaseConst.setPlatform('');
  Object.assign(CTSharedData, { NAME_PROFILE: 'profile', NAME_DATAGAME: 'datagame', NAME_DATAMORE: 'datamore' });
});

/** The store as a page has it after its start. */
async function open(): Promise<CTSharedData> {
  const store = new CTSharedData();
  await store.initShare();
  return store;
}

/** Starts pages until one has what was written last: the writes of a secret take a moment. */
async function reopen(isWritten: (store: CTSharedData) => boolean): Promise<CTSharedData> {
  return vi.waitFor(async () => {
    const store = await open();
    if (!isWritten(store)) throw new Error('not written');
    return store;
  });
}

const profile = () => JSON.parse(localStorage.getItem('profile') ?? '{}');

test('the first visit remembers nothing', async () => {
  localStorage.clear();
  const store = await open();
  expect(store.isEmpty()).toBe(true);
  expect([store.fsave, store.getLogin(), store.getPass(), store.getGameData('lobby_game')]).toEqual([
    false,
    '',
    '',
    null,
  ]);
  expect(store.setFSave(true)).toBe(false);
  expect(localStorage.length).toBe(0);
});

test('a remembered sign-in is there after a reload, and its password is in no readable place', async () => {
  const store = await open();
  expect(store.setFSave(true, 'anna', 'secret-words')).toBe(true);
  const later = await reopen((page) => page.getPass() !== '');
  expect([later.isEmpty(), later.fsave, later.getLogin(), later.getPass()]).toEqual([
    false,
    true,
    'anna',
    'secret-words',
  ]);
  expect(JSON.stringify({ ...localStorage })).not.toContain('secret-words');
  expect(later.setFSave(true)).toBe(true);
  expect(later.getPass()).toBe('secret-words');
  later.setFSave(false);
  await reopen((page) => page.getPass() === '' && page.getLogin() === '');
});

test('after a sign-out the login and remember-me are left, the password is not', async () => {
  const store = await open();
  store.setFSave(true, 'anna', 'secret-words');
  await reopen((page) => page.getPass() !== '');
  store.forgetPass();
  const later = await reopen((page) => page.getPass() === '');
  expect([store.getPass(), later.fsave, later.getLogin()]).toEqual(['', true, 'anna']);
});

test('a phone that has closed the page’s database meanwhile forgets the password all the same', async () => {
  const opened = vi.spyOn(indexedDB, 'open');
  const store = await open();
  store.setFSave(true, 'anna', 'secret-words');
  await reopen((page) => page.getPass() !== '');
  for (const { value } of opened.mock.results) value.result.close();
  store.forgetPass();
  await reopen((page) => page.getPass() === '');
});

test('a sign-out leaves nothing of a network’s sign-in, and no record where there was none', async () => {
  localStorage.clear();
  const store = await open();
  store.forgetPass();
  expect(localStorage.length).toBe(0);
  store.setFSave(true, 'v1_soc', '1');
  store.forgetPass();
  expect([store.fsave, store.getLogin(), store.getPass()]).toEqual([true, '', '']);
});

test('a password kept for another login counts as none', async () => {
  const store = await open();
  store.setFSave(true, 'anna', 'secret-words');
  expect(store.setFSave(true, 'boris')).toBe(false);
  await reopen((page) => page.getPass() !== '');
  localStorage.setItem('profile', JSON.stringify({ ...profile(), m_login: 'ann' }));
  const later = await open();
  expect([later.getLogin(), later.getPass()]).toEqual(['ann', '']);
});

test('the mark of a social sign-in stays in the record', async () => {
  (await open()).setFSave(true, 'v1_soc', '1');
  expect(profile().m_pass).toBe('1');
  expect((await open()).getPass()).toBe('1');
});

test('a password that an older version left in the clear moves to the protected storage', async () => {
  localStorage.setItem('profile', '{"m_fsaved":true,"m_login":"anna","m_pass":"old-secret","m_more":7}');
  expect((await open()).getPass()).toBe('old-secret');
  expect(profile()).toMatchObject({ m_pass: '', m_login: 'anna', m_more: 7 });
  expect((await open()).getPass()).toBe('old-secret');
});

test('without a protected storage no password is remembered', async () => {
  vi.spyOn(indexedDB, 'open').mockImplementation(() => {
    throw new Error('refused');
  });
  localStorage.setItem('profile', '{"m_fsaved":true,"m_login":"anna","m_pass":"old-secret"}');
  const store = await open();
  expect([store.getLogin(), store.getPass(), profile().m_pass]).toEqual(['anna', '', '']);
  expect(store.setFSave(true, 'anna', 'secret')).toBe(true);
  expect(store.getPass()).toBe('');
});

test('a social network has records of its own and remembers no login', async () => {
  localStorage.setItem('profile_soc', '{"m_fsaved_soc":true,"m_login":"x"}');
  localStorage.setItem('datagame', '{"a":1}');
  CTBaseConst.SOCIALS = true;
  const store = await open();
  expect([store.fsave, store.getLogin(), store.getGameData('a')]).toEqual([true, '', null]);
  store.saveGameData('b', 2);
  expect(localStorage.getItem('datagame_soc')).toBe('{"b":2}');
});

test('an unreadable record counts as none and is replaced', async () => {
  localStorage.setItem('datagame', '{broken');
  const store = await open();
  expect(store.getGameData('a')).toBeNull();
  expect(store.saveGameData('a', 1)).toBe(true);
  expect(localStorage.getItem('datagame')).toBe('{"a":1}');
});

test('a browser that refuses to store is told, and the page keeps its values', async () => {
  const store = await open();
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('full');
  });
  expect(store.saveGameData('a', 1)).toBe(false);
  expect(store.getGameData('a')).toBe(1);
});

test('two pages keep each other’s settings', async () => {
  localStorage.setItem('datagame', '{"lobby_game":{"sound":true,"theme":0},"user_block":{"1":10,"2":20},"flag":1}');
  const [one, two] = [await open(), await open()];
  const settings = one.getGameData('lobby_game') as Record<string, unknown>;
  settings.theme = 3;
  one.saveGameData('chess', { board: 2 });
  two.saveGameData('user_block', { ...(two.getGameData('user_block') as object), 3: 30 });
  expect(JSON.parse(localStorage.getItem('datagame') ?? '')).toEqual({
    lobby_game: { sound: true, theme: 3 },
    user_block: { 1: 10, 2: 20, 3: 30 },
    flag: 1,
    chess: { board: 2 },
  });
  expect(two.getGameData('chess')).toBeNull();
  two.saveGameData('flag', 2);
  one.saveGameData('flag', 1);
  one.saveGameData('user_block', {});
  expect(JSON.parse(localStorage.getItem('datagame') ?? '')).toMatchObject({ flag: 1, user_block: {} });
  expect(localStorage.getItem('datagame')).toContain('"user_block":{}');
});

test('in the Android application the sign key is remembered without a login, and an absent one drops it', async () => {
  CTBaseConst.setPlatform(CTBaseConst.PLATFORM_ANDROID_APP);
  const store = await open();
  expect(store.setFSave(true, '', '', 'device-sign')).toBe(true);
  expect(store.setFSave(true)).toBe(true);
  const later = await reopen((page) => page.getSign() !== '');
  expect(later.getSign()).toBe('device-sign');
  expect(device.get('profile')).not.toContain('device-sign');
  later.setFSave(true, '', '', null);
  await reopen((page) => page.getSign() === '');
});

test('a failed write of the Android application is a failure', async () => {
  CTBaseConst.setPlatform(CTBaseConst.PLATFORM_ANDROID_APP);
  const store = await open();
  vi.spyOn(application, 'localStorage_saveItem').mockReturnValue(false);
  expect(store.saveGameData('a', 1)).toBe(false);
});

test.each([
  ['takes', true, ''],
  ['refuses', false, 'device-sign'],
])('an old sign key without a protected storage: the application %s it', async (_, taken, left) => {
  CTBaseConst.setPlatform(CTBaseConst.PLATFORM_ANDROID_APP);
  device.set('profile', '{"m_fsaved":true,"m_sign":"device-sign"}');
  vi.spyOn(indexedDB, 'open').mockImplementation(() => {
    throw new Error('refused');
  });
  application.saveRegSign.mockReturnValue(taken);
  const store = await open();
  expect(application.saveRegSign).toHaveBeenCalledWith('device-sign');
  expect(JSON.parse(device.get('profile') ?? '').m_sign).toBe(left);
  expect(store.getSign()).toBe(left);
});
