import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { readLobbyPage } from '../../../base/readLobbyPage';
import { CTEvent } from '../../events/CTEvent';
import { setTimeZone } from '../../object/timeZone.fixture';
import { CTTopDayData } from '../../struct/CTTopDayData';
import type { CTTopDayDataAll } from '../../struct/CTTopDayDataAll';
import { CElementsConst } from '../CElementsConst';
import { ToolsLobby } from '../tables/toolsLobby.fixture';
import { CVNavigatorTopDay } from './CVNavigatorTopDay';

const page = await fetch('/sketch/lobby.html');
readLobbyPage(await page.text());

let lobby: ToolsLobby;
let top: CVNavigatorTopDay;
let display: HTMLElement;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  CTEvent.initMOUSE_CLICK(false);
  display = CTBaseConst.getHtmlsIdLobby('VM_lobby_game_tools_right')?.querySelector('.eo_top_one_day') as HTMLElement;
  document.body.replaceChildren(display);
  lobby = new ToolsLobby();
  top = new CVNavigatorTopDay(display, lobby);
});

afterEach(() => {
  top.destroy();
  vi.useRealTimers();
});

const entry = (m_uid: string, m_value: number, m_nick = `n${m_uid}`): CTTopDayData =>
  Object.assign(new CTTopDayData(), { m_uid, m_value, m_nick });
const record = (fields: Partial<CTTopDayDataAll> = {}): CTTopDayDataAll => {
  const m_top = [entry('7', 9), entry('8', 9, '<i>Ann</i>'), entry('9', 9)];
  return { m_top, m_last: [entry('7', 5)], m_value: 4, m_day: '2024-03-06', m_profit: 0, m_gid: 'durak', ...fields };
};
const read = (part: string): string => display.querySelector(`.eo_${part}`)?.textContent?.trim() ?? '';
const rows = (list: string): string[] =>
  [...display.querySelectorAll(`.eo_list_top_${list} > *`)].map((row) => row.textContent ?? '');

test('shows the best of today and yesterday by their places in the list', () => {
  expect(read('header_top_today')).toBe('()');
  lobby.tell(record());
  expect(rows('today')).toEqual(['1n79', '2<i>Ann</i>9', '3n99']);
  expect(rows('yesterday')).toEqual(['1n75']);
  expect([read('header_top_today'), read('header_top_yesterday')]).toEqual(['(2024-03-06)', '(2024-03-05)']);
});

test.each([
  ['2024-03-01', '2024-02-29'],
  ['2024-01-01', '2023-12-31'],
  ['today', ''],
])('before %s comes %s', (m_day, last) => {
  lobby.tell(record({ m_day }));
  expect(read('header_top_yesterday')).toBe(`(${last})`);
});

test('yesterday may be a day of 23 hours', async () => {
  await setTimeZone('Europe/Berlin');
  expect(+new Date(2024, 3, 1) - +new Date(2024, 2, 31)).toBe(23 * 3_600_000);
  lobby.tell(record({ m_day: '2024-04-01' }));
  expect(read('header_top_yesterday')).toBe('(2024-03-31)');
});

test.each([
  [-5, '100'],
  [2039, '101'],
  [2040, '102'],
  [1_000_001, '50000'],
])('a profit of %i fills the bank with %s', (m_profit, bank) => {
  lobby.tell(record({ m_profit }));
  expect([read('top_bank_v'), read('top_value_v')]).toEqual([bank, '4']);
});

test('a shorter list keeps the elements of its first rows', () => {
  lobby.tell(record());
  const first = display.querySelector('.eo_list_top_today > *');
  lobby.tell(record({ m_top: [entry('5', 1)] }));
  expect([rows('today'), display.querySelector('.eo_list_top_today > *') === first]).toEqual([['1n51'], true]);
});

test('the record of another game is left alone, until the player goes there', () => {
  lobby.record = record({ m_gid: 'chess' });
  lobby.tell(lobby.record);
  expect(rows('today')).toEqual([]);
  lobby.game = 'chess';
  top.setNewHandler();
  expect(rows('today')).toHaveLength(3);
});

test('after ten minutes it looks for a newer record', () => {
  lobby.record = record();
  top.setVisibleTab();
  lobby.record = null;
  vi.advanceTimersByTime(599_999);
  expect(rows('today')).toHaveLength(3);
  vi.advanceTimersByTime(1);
  expect([rows('today'), read('top_bank_v')]).toEqual([[], '']);
});

test('a guest is asked to sign in', () => {
  lobby.user.isLogin = false;
  top.setVisibleTab();
  const shown = [...display.children].filter((part) => part.checkVisibility());
  expect(shown.map((part) => part.classList[0])).toEqual(['eo_top_empty']);
});

test('a press on a player opens the profile', () => {
  const open = vi.fn();
  CElementsConst.initFunShowUserInfo(open);
  lobby.tell(record());
  display.querySelector<HTMLElement>('.eo_list_top_today > *')?.click();
  expect(open).toHaveBeenCalledWith(7);
  CElementsConst.initFunShowUserInfo(null);
});

test('without a lobby it stays empty, and destroyed it leaves nothing running', () => {
  const empty = new CVNavigatorTopDay(display, null);
  empty.setNewHandler();
  empty.destroy();
  lobby.tell(record());
  top.destroy();
  expect([lobby.isListType('event_reciver_topday'), vi.getTimerCount()]).toEqual([false, 0]);
});
