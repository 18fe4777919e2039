import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../base/CTBaseConst';
import { TestLobby } from '../base/TestLobby';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CNHandler } from '../overall/network/CNHandler';
import { CTLobby } from './CTLobby';

const LIST = `<csc><hands><hand name="durak_podkidnoy" id="1"><room id="1" game="11" users="14" play="9" see="2"/>
  <room id="2" rate="100" game="11" users="3" play="2"/></hand></hands></csc>`;
const TOP = `<mpc><ok><topday date="5.3" code="durak" val="7"><usr uid="5" val="9"/></topday><lastday/></ok></mpc>`;

let club: TestLobby;
let lobby: CTLobby;

beforeEach(() => {
  club = TestLobby.opened();
  lobby = club.lobby;
});

afterEach(() => {
  club.destroy();
  CTBaseConst.SOCIAL_CLIENT = '';
  vi.restoreAllMocks();
  vi.useRealTimers();
});

function record(...types: string[]): [string, unknown][] {
  const told: [string, unknown][] = [];
  const note = CTEvent.CBind(null, (event: CTEvent) => told.push([event.type, event.context]));
  for (const type of types) lobby.addEventListener(type, note);
  return told;
}

function signIn(): void {
  club.account.user.doLogin('anna', 'secret', '1');
  club.account.answer('author', '<ok><user id="5" limit="1"/></ok>');
}

test('the list of games fills the titles before the menu shows them', () => {
  club.account.push('/lobby/lupdate', LIST.replace(/<\/?csc>/g, ''));
  club.account.answer('hlist', LIST);
  const title = lobby.titles.find((one) => one.m_name === 'durak_podkidnoy');
  expect(title).toMatchObject({ m_active: true, m_usersc: 17, m_play: 11, m_see: 2 });
  expect(lobby.titles.filter((one) => one.m_active)).toHaveLength(1);
  expect([lobby.getCodeGame('11'), lobby.getCodeGame('12')]).toEqual(['durak_podkidnoy', '']);
  expect([lobby.getRoomRating('durak_podkidnoy', 150), lobby.getRatingRoom('durak_podkidnoy', 2)]).toEqual([2, 100]);
  expect(lobby.getRoomRating('unknown', 150)).toBe(0);
});

test.each([
  ['ldrop', '<session id="7" ip="10.0.0.1"/>', CTLobby.EVENT_LOBBYDROP, { m_id: '7', m_ip: '10.0.0.1' }],
  ['ltimeout', '', CTLobby.EVENT_LOBBYTIMEOUT, null],
])('%s cuts the connection and leaves a way back', (method, xml, type, context) => {
  const told = record(CTLobby.EVENT_LOBBYDROP, CTLobby.EVENT_LOBBYTIMEOUT, CTLobby.EVENT_DISCONNECT);
  club.account.push(`/lobby/${method}`, xml);
  expect(told).toEqual([[type, context]]);
  expect(club.asked).toEqual(['reload', 'clear']);
});

test.each([
  ['200-100', [100, 200], [99, 201]],
  ['0-5,-3', [], [0, 3, 5]],
  ['7-3,12,x', [3, 7, 12], [0, 8]],
])('with robots %s', (setting, robots, others) => {
  vi.spyOn(CTBaseConst, 'getParametrStr').mockReturnValue(setting);
  lobby.setNetworkConnect(true);
  expect(robots.filter((uid) => !lobby.isRobot(uid))).toEqual([]);
  expect(others.filter((uid) => lobby.isRobot(uid))).toEqual([]);
});

test('the sign-in is remembered as it was made, and forgotten also while nobody is signed in', () => {
  const save = vi.spyOn(club.shared, 'setFSave').mockReturnValue(true);
  lobby.saveLogin(true);
  lobby.saveLogin(false);
  expect(save.mock.calls).toEqual([[false]]);
  signIn();
  CTBaseConst.SOCIAL_CLIENT = CTBaseConst.SOCIAL_LOGIN_VK;
  lobby.saveLogin(true);
  expect(save).toHaveBeenLastCalledWith(true, 'v1_soc', '1');
});

test('signing out forgets through which network the player came', () => {
  signIn();
  CTBaseConst.SOCIAL_CLIENT = CTBaseConst.SOCIAL_LOGIN_VK;
  lobby.doLogout();
  expect([CTBaseConst.SOCIAL_CLIENT, lobby.user?.isLogin]).toEqual(['', false]);
  expect(club.asked).toEqual(['reload']);
});

test('the best of the day are asked for once in two minutes, and at once after a complete answer', () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const told = record(CTLobby.EVENT_RECIVER_TOPDAY);
  const asked = () => club.account.sent.filter(({ path }) => path === '/top/topday').map(({ request }) => `${request}`);
  expect(lobby.cacheTopDay('durak')).toBeNull();
  expect(asked()).toEqual([]);
  signIn();
  lobby.cacheTopDay('durak');
  lobby.cacheTopDay('durak');
  expect(asked()).toEqual(['<top game="durak" uid="5" last="1" date=""/>']);
  club.account.answer('topday', '<mpc><error code="1"/></mpc>', 1);
  lobby.cacheTopDay('durak');
  expect(asked()).toEqual([]);
  vi.setSystemTime(Date.now() + 120_000);
  lobby.cacheTopDay('durak');
  club.account.answer('topday', TOP);
  expect(told).toMatchObject([['event_reciver_topday', { m_value: 9, m_gid: 'durak' }]]);
  expect(lobby.cacheTopDay('durak')).toMatchObject({ m_day: '5.3' });
  vi.setSystemTime(Date.now() + 1_200_001);
  lobby.cacheTopDay('durak');
  expect(asked()).toEqual(['<top game="durak" uid="5" last="0" date="5.3"/>']);
});

test('things are described by the file and priced by the server, in one record', async () => {
  const told = record(CTLobby.EVENT_LOADTHINGS);
  const ready = vi.fn();
  signIn();
  lobby.initThingsServer(ready);
  lobby.initThingsServer(ready);
  club.account.answer('list', '<mpc><ok><things><thing id="1" unit_price="50"/></things></ok></mpc>');
  lobby.initThingsXml();
  await vi.waitFor(() => expect(told).toHaveLength(1)); // the file is fetched
  expect(lobby.getThingData('1')).toMatchObject({ m_period_price: 50, m_finit: 3 });
  expect(lobby.getThingData('1')?.m_name?.get('ru')).toBeTruthy();
  expect(ready).toHaveBeenCalledTimes(2);
  lobby.initThingsServer(ready);
  expect(ready).toHaveBeenCalledTimes(3);
});

test('after a refusal the list of things is asked for again', () => {
  const ready = vi.fn();
  signIn();
  lobby.initThingsServer(ready);
  club.account.answer('list', '<mpc><error code="3"/></mpc>', 3);
  expect([ready.mock.calls.length, lobby.isInitThingsServer()]).toEqual([1, false]);
  lobby.initThingsServer(ready);
  expect(club.account.waiting()).toContain('list');
});

test('a list of things that cannot be asked for keeps nobody waiting', () => {
  const ready = vi.fn();
  signIn();
  const send = vi.spyOn(CNHandler.prototype, 'send').mockReturnValue(-1);
  lobby.initThingsServer(ready);
  expect([ready.mock.calls.length, lobby.isInitThingsServer()]).toEqual([1, false]);
  send.mockRestore();
  lobby.initThingsServer(ready);
  expect(club.account.waiting()).toContain('list');
});

test('news without items leave those at hand, items that cannot be read are dropped', () => {
  const told = record(CTLobby.EVENT_LOADNEWS);
  for (const text of [null, '<news/>', 'broken']) lobby.setLoadNewsXml(text);
  expect(told).toEqual([]);
  lobby.setLoadNewsXml('<news><vest id="1"/></news>');
  expect(told).toEqual([['event_loadnews', []]]);
});

test('the title of a hidden tab calls the player until the tab is seen', () => {
  CELanguageConst.updateTitleAndDesc();
  const title = document.title;
  expect(CElementsConst.isActiveFlashWindow()).toBe(true);
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  expect(CElementsConst.isActiveFlashWindow()).toBe(false);
  CElementsConst.sendEventSwithcSatetJS('Your turn');
  expect(document.title).toBe('Your turn');
  document.dispatchEvent(new Event('visibilitychange'));
  expect(document.title).toBe(title);
});
