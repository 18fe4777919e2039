import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { TestLobby } from '../../base/TestLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTUser } from '../../overall/struct/user/CTUser';
import { CVLobby } from '../CVLobby';
import type { CVNavigatorGames } from '../games/CVNavigatorGames';
import type { TLoginData } from './TLoginData';

const OK = '<ok><user id="5" limit="1"/></ok>';

let club: TestLobby;
let view: CVLobby;
let room: ReturnType<typeof vi.fn>;

beforeEach(() => {
  club = TestLobby.opened();
  view = club.view;
  room = vi.fn();
  Object.assign(view.m_navigator_game as CVNavigatorGames, { loadFirstRoom: room });
});
afterEach(() => {
  club.destroy();
  vi.restoreAllMocks();
});

const begin = (): void => view.onInitHandlers(new CTEvent('', 0, view.m_navigator_game));
const sent = (): string[] =>
  club.account.sent.filter(({ path }) => path.endsWith('author')).map(({ request }) => login(request));
const login = (request: { getAttr(name: string): string }): string =>
  decodeURIComponent(`${request.getAttr('login')} ${request.getAttr('password')}`);
const isWindow = (): boolean => view.m_win_authorization !== null;
const isWaiting = (): boolean =>
  [CTUser.EVENT_LOGIN, CTUser.EVENT_REGISTR].some((type) => club.account.user.dispatcher.isListType(type));

interface TStore {
  isEmpty?: boolean;
  fsave?: boolean;
  login?: string;
  pass?: string;
}

function remember({ isEmpty = false, fsave = false, login: name = '', pass = '' }: TStore): void {
  vi.spyOn(club.shared, 'isEmpty').mockReturnValue(isEmpty);
  vi.spyOn(club.shared, 'fsave', 'get').mockReturnValue(fsave);
  vi.spyOn(club.shared, 'getLogin').mockReturnValue(name);
  vi.spyOn(club.shared, 'getPass').mockReturnValue(pass);
}

test.each<[string, TStore, string, string[], boolean]>([
  ['a first visit', { isEmpty: true }, '', [], false],
  ['a first visit that asks for the window', { isEmpty: true }, '1', [], true],
  ['a visit without a remembered sign-in', {}, '', [], true],
  ['a remembered sign-in', { fsave: true, login: 'anna', pass: 'secret' }, '', ['anna secret'], false],
  ['one whose password is gone', { fsave: true, login: 'anna' }, '', [], true],
  ['one through a network without a button here', { fsave: true, login: 'o1_soc', pass: '1' }, '', ['o1_soc 1'], false],
])('%s', (_name, store, faut, requests, window) => {
  remember(store);
  vi.spyOn(club.lobby, 'getUrlParam').mockImplementation((name) => (name === 'faut' ? faut : ''));
  begin();
  expect([sent(), isWindow(), view.m_state]).toEqual([requests, window, CVLobby.STATE_LV_RUN]);
  expect([room.mock.calls.length, isWaiting()]).toEqual(requests.length ? [0, true] : [1, false]);
});

test('who was signed in before the browser dropped the page gets the sign-in window in place of the greeting', () => {
  remember({ isEmpty: true });
  view.m_kept.keep('anna', 'secret');
  view.m_kept.drop();
  vi.spyOn(view, 'm_logindata', 'get').mockReturnValue(null);
  begin();
  expect(document.querySelector<HTMLInputElement>('.vm_eo_login')?.value).toBe('');
  expect(JSON.stringify({ ...sessionStorage })).not.toMatch(/anna|secret/);
});

test.each(['onInitHandlers', 'onInitHandlersMobil'] as const)(
  '%s follows a link to a game before it signs in',
  (init) => {
    remember({ fsave: true, login: 'anna', pass: 'secret' });
    vi.spyOn(club.lobby, 'getUrlParam').mockImplementation((name) => (name === 'game' ? 'nardid' : ''));
    view[init](new CTEvent('', 0, view.m_navigator_game));
    expect([room.mock.calls, sent()]).toEqual([[['nardid', false]], ['anna secret']]);
  },
);

test.each<[string, TStore]>([
  ['the greeting of a first visit', { isEmpty: true }],
  ['the sign-in of a later one', {}],
  ['that for a login without its password', { fsave: true, login: 'anna' }],
])('%s does not open over a sign-in that is being filled in', (_name, store) => {
  remember(store);
  view.beginAuthorization();
  const win = view.m_win_authorization;
  begin();
  expect([view.m_win_authorization === win, view.m_windows.size]).toEqual([true, 1]);
});

test.each<[string, TLoginData, string[], boolean]>([
  ['a lost connection', { login: 'anna', pass: 'secret' }, ['anna secret'], true],
  ['a sign-out', { login: '', pass: '' }, [], false],
])('after %s nothing that was remembered counts', (_name, data, requests, isLocked) => {
  remember({ fsave: true, login: 'boris', pass: 'other' });
  view.m_kept.keep(data.login, data.pass);
  begin();
  expect([sent(), isWindow(), isWaiting()]).toEqual([requests, false, isLocked]);
});

test.each([
  ['anna', 'secret', { login: 'anna', pass: 'secret' }],
  ['v1_soc', '1', { login: 'v1', pass: '1', social_login: '1' }],
])('a session that is lost before it knows the remembered %s tries the same again', (login, pass, data) => {
  remember({ fsave: true, login, pass });
  begin();
  view.clearView({ login: '', pass: '' });
  expect(view.m_logindata).toEqual(data);
});

test('after a sign-out the next start asks for the password, with the login filled in', () => {
  remember({ fsave: true, login: 'anna', pass: '' });
  begin();
  expect([sent(), (club.find('.vm_eo_login') as HTMLInputElement).value]).toEqual([[], 'anna']);
  expect(document.activeElement).toBe(club.find('.vm_eo_password'));
});

test('after a sign-out the next visit to Yandex Games is that of a guest', () => {
  CTBaseConst.setPlatform('yandex');
  const social = vi.fn();
  Object.assign(view, { socialUsersLogin: social });
  remember({ fsave: true, login: '', pass: '' });
  begin();
  CTBaseConst.setPlatform('');
  expect([room.mock.calls.length, social.mock.calls]).toEqual([1, []]);
});

test.each([
  ['web', 1],
  ['android', 0],
  ['yandex', 1],
])('a sign-out on "%s" forgets the password %i times', (platform, times) => {
  const forget = vi.spyOn(club.shared, 'forgetPass');
  vi.useFakeTimers();
  CTBaseConst.setPlatform(platform);
  view.setClickLogOutUser();
  vi.useRealTimers();
  CTBaseConst.setPlatform('');
  expect(forget).toHaveBeenCalledTimes(times);
});

test.each([
  [1002, ''],
  [1001, 'anna'],
])('a repeated sign-in that fails with %i leaves %j for the next restart', (error, kept) => {
  view.m_kept.keep('anna', 'secret');
  begin();
  club.account.answer('author', '', error);
  view.clearView({ login: '', pass: '' });
  expect(view.m_logindata?.login).toBe(kept);
});

test.each([
  [1002, []],
  [1001, ['anna secret']],
])('after a repeated sign-in that fails with %i the player is offered to send %j', (error, again) => {
  CTEvent.initMOUSE_CLICK(false);
  view.m_kept.keep('anna', 'secret');
  begin();
  club.account.answer('author', '', error);
  expect(view.layerModal().getLengthChildren()).toBe(again.length);
  club.find('#VM_layer_modal .vm_eo_ok_view')?.click();
  expect(sent()).toEqual(again);
});

test.each([
  ['is back without a press', '', ['anna secret']],
  ['stays a guest after Cancel', '.vm_eo_cancel_view', []],
])('a player whom the club could not sign in again %s', (_name, pressed, again) => {
  CTEvent.initMOUSE_CLICK(false);
  vi.useFakeTimers();
  view.m_kept.keep('anna', 'secret');
  begin();
  club.account.answer('author', '', 1001);
  if (pressed) club.find(`#VM_layer_modal ${pressed}`)?.click();
  vi.advanceTimersByTime(30_000);
  vi.useRealTimers();
  expect(sent()).toEqual(again);
});

test('a connection that is lost while signing out signs nobody in', () => {
  view.m_kept.keep('anna', 'secret');
  begin();
  club.account.answer('author', OK);
  vi.useFakeTimers();
  view.setClickLogOutUser();
  club.lobby.networkError();
  view.clearView({ login: '', pass: '' });
  vi.useRealTimers();
  expect(view.m_logindata?.login).toBe('');
});

test('a remembered network login starts that network', () => {
  const social = vi.fn();
  Object.assign(view, { socialUsersLogin: social });
  remember({ fsave: true, login: 'v1_soc', pass: '1' });
  begin();
  expect(view.startAutoLogin()).toBe(true);
  expect([social.mock.calls, sent()]).toEqual([
    [
      ['v1', true],
      ['v1', false],
    ],
    [],
  ]);
});

test.each([
  ['a place to return to', OK.replace('<user', '<location handle="lobby"/><user repl="1"'), 0, 0],
  ['no place', OK, 0, 1],
  ['a refusal', '', 1002, 1],
  ['the news that the account is blocked', '', 1003, 0],
])('the answer with %s', (_name, answer, error, rooms) => {
  remember({ fsave: true, login: 'anna', pass: 'secret' });
  begin();
  club.account.answer('author', answer, error);
  expect([room.mock.calls.length, isWaiting(), view.layerCommon().style.filter !== '']).toEqual([
    rooms,
    false,
    error === 1003,
  ]);
});

test('no room is shown after a sign-in that was undone', () => {
  remember({ fsave: true, login: 'anna', pass: 'secret' });
  begin();
  Object.assign(view, { showUser: () => false });
  club.account.answer('author', OK);
  expect(room).not.toHaveBeenCalled();
});

test('a sign-in through a network that is given up leaves the guest in a room', () => {
  CTBaseConst.SOCIAL_CLIENT = 'v1';
  remember({ fsave: true, login: 'v1_soc', pass: '1' });
  begin();
  expect(club.view.m_st_social_login?.isAutomatic).toBe(true);
  club.view.cancelSocialUsersLogin();
  expect([isWaiting(), room.mock.calls.length, CTBaseConst.SOCIAL_CLIENT]).toEqual([false, 1, '']);
});

test('in the application the remembered sign-in comes after the device’s own', () => {
  const device = vi.fn(() => true);
  Object.assign(view, { readCurSign: () => 'key', authorizationMobil: device });
  remember({ fsave: true, login: 'anna', pass: 'secret' });
  const start = () => view.onInitHandlersMobil(new CTEvent('', 0, view.m_navigator_game));
  start();
  expect([device.mock.calls, sent()]).toEqual([[['key', false]], []]);
  Object.assign(view, { readCurSign: () => '' });
  start();
  expect([sent(), room.mock.calls]).toEqual([['anna secret'], []]);
});
