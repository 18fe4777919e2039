import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { readLobbyPage } from '../../../base/readLobbyPage';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTSoundConst } from '../../sound/CTSoundConst';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CVToolsListUsers } from '../people/CVToolsListUsers';
import { CEGameTools } from './CEGameTools';
import { ToolsLobby } from './toolsLobby.fixture';

const page = await fetch('/sketch/lobby.html');
readLobbyPage(await page.text());

let tools: CVToolsListUsers;
let lobby: ToolsLobby;
/** Whether the page has room for the open panel. */
let isWide: boolean;
let told: [string, unknown][];

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  vi.spyOn(CELanguageConst, 'getLanguageStr').mockImplementation((key) => key);
  lobby = new ToolsLobby();
  isWide = true;
});

afterEach(() => {
  tools.destroy();
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

function open<T extends CVToolsListUsers>(panel: T, view: ToolsLobby | null = lobby): T {
  const root = CTBaseConst.getHtmlsIdLobby('VM_lobby_game_tools_right') as HTMLElement;
  document.body.replaceChildren(root);
  tools = panel;
  panel.createTools(root, view, () => isWide);
  told = [];
  const note = CTEvent.CBind(null, (event: CTEvent) => told.push([event.type, event.context]));
  for (const name of ['info', 'add_friend', 'del_friend', 'add_black', 'del_black', 'nick', 'show_tables']) {
    panel.addEventListener(`event_click_${name}`, note);
  }
  for (const type of ['event_send_privat_message', 'event_send_message', 'resize']) panel.addEventListener(type, note);
  return panel;
}

const find = (part: string): HTMLElement => document.querySelector(`.eo_${part}`) as HTMLElement;
const user = (m_id: string): CTUserInfo => Object.assign(new CTUserInfo(), { m_id, m_nick: `n${m_id}`, m_avatar: 1 });
const shown = (...parts: string[]): string[] => parts.filter((part) => !find(part).style.display);
const blocks = (): string[] => shown('list_users', 'convention', 'chat_game', 'top_one_day');

test('an emptied panel shows the best of the day to a player, and where to look to a guest', () => {
  const panel = open(new CVToolsListUsers());
  panel.clearList();
  expect(blocks()).toEqual(['top_one_day']);
  lobby.user.isLogin = false;
  panel.clearList();
  expect([blocks(), find('list_conv').textContent]).toEqual([
    ['list_users', 'convention'],
    'LOBBY_LIST_CONVENTION_EMPTY',
  ]);
  expect(shown('game_chat', 'b_windiw_div', 'header_play', 'header_view', 'header_conv')).toEqual([]);
});

test('a table brings its people and conditions, unless the player has chosen a tab', () => {
  const panel = open(new CVToolsListUsers());
  panel.clearList(false);
  panel.setEls([user('5'), user('6')], [], '5');
  panel.setConvention('Stake <b>10</b>');
  expect(blocks()).toEqual(['list_users', 'convention']);
  expect(shown('header_play', 'header_view', 'header_conv')).toEqual(['header_play', 'header_conv']);
  find('top_day').click();
  panel.setEls([], [user('7')]);
  expect([blocks(), shown('header_play', 'header_view')]).toEqual([['top_one_day'], ['header_play', 'header_view']]);
  panel.setTabInfo();
  expect(blocks()).toEqual(['list_users', 'convention']);
});

test('a press in a row tells whom it is about', () => {
  const panel = open(new CVToolsListUsers());
  const anna = user('5');
  panel.setEls([anna], []);
  for (const part of ['contact', 'black', 'image_view']) find(part).click();
  expect(told).toMatchObject([
    ['event_click_add_friend', { m_id: '5' }],
    ['event_click_add_black', { m_id: '5' }],
    ['event_click_nick', 'n5'],
  ]);
});

test('the panel folds where it has no room, and opens over the page', () => {
  const panel = open(new CVToolsListUsers());
  const root = panel.display() as HTMLElement;
  const state = (): unknown[] => [panel.m_state, root.classList.contains('cl_minimal'), told.splice(0).length];
  expect(state()).toEqual([CVToolsListUsers.STATE_NORMAL, false, 0]);
  isWide = false;
  window.dispatchEvent(new Event('resize'));
  expect([state(), shown('open', 'close', 'tabs')]).toEqual([[CVToolsListUsers.STATE_MIN, true, 1], ['open']]);
  find('open').click();
  expect(state()).toEqual([CVToolsListUsers.STATE_MAX, true, 0]);
  expect(find('tools_layer_top_div').contains(find('tools_div'))).toBe(true);
  find('tabs').click();
  expect(panel.m_state).toBe(CVToolsListUsers.STATE_MAX);
  find('tools_layer_top').click();
  expect([state(), find('tools_div').parentNode]).toEqual([[CVToolsListUsers.STATE_MIN, true, 0], root]);
  panel.setTabInfo();
  isWide = true;
  panel.onResize();
  expect(state()).toEqual([CVToolsListUsers.STATE_NORMAL, false, 0]);
});

test('what the player has folded stays folded until it is opened again', () => {
  const panel = open(new CVToolsListUsers());
  find('close').click();
  panel.onResize();
  expect([panel.m_state, told.length]).toEqual([CVToolsListUsers.STATE_MIN, 1]);
  find('open').click();
  isWide = false;
  panel.onResize();
  expect([panel.m_state, told.length]).toEqual([CVToolsListUsers.STATE_MIN, 3]);
});

test('the button of the folded panel is marked while there is something new to read', () => {
  const panel = open(new CEGameTools());
  const hear = (): boolean => {
    panel.addText(0, 'n5', 'hi', 'ordinary', 0);
    return find('open').classList.contains('cl_unread');
  };
  expect(hear()).toBe(false);
  find('close').click();
  expect(hear()).toBe(true);
  find('open').click();
  expect(hear()).toBe(false);
});

test('beside a game the chat keeps the people in view, and no tab changes by itself', () => {
  const panel = open(new CEGameTools());
  panel.visibleChat(true);
  panel.clearGame();
  panel.setEls([user('5')], []);
  expect(blocks()).toEqual(['list_users', 'chat_game']);
  panel.visibleChat(false);
  expect(blocks()).toEqual(['list_users', 'convention']);
  find('game_chat').click();
  expect(blocks()).toEqual(['list_users', 'chat_game']);
});

test('lines of players keep their colours by status, those of the club have none', () => {
  const panel = open(new CEGameTools());
  panel.addText(1, 'Anna', 'hi', 'ordinary', 0xff);
  panel.addText(2, 'Boris', 'hi', 'vip', 0xff);
  panel.addText(3, '', 'Tea time', '', 0xff);
  const colors = [...document.querySelectorAll<HTMLElement>('.vmcl_chat_text')].map((text) => text.style.color);
  expect(colors).toEqual(['rgb(255, 255, 255)', 'rgb(0, 0, 255)', '']);
  panel.blockUserMess([2]);
  expect(find('chat_text').textContent).toBe('Anna: hiBoris:**Tea time');
  panel.clearGame();
  expect(find('chat_text').textContent).toBe('');
});

test('only a chat that is in view is heard, and many lines at once only once', () => {
  const play = vi.spyOn(CTSoundConst, 'playSoundType').mockReturnValue();
  const time = vi.spyOn(performance, 'now').mockReturnValue(1e9);
  const panel = open(new CEGameTools());
  panel.visibleChat(false);
  panel.addText(1, 'Anna', 'hi', '', 0);
  expect(play).not.toHaveBeenCalled();
  panel.visibleChat(true);
  for (let line = 0; line < 5; line++) panel.addText(1, 'Anna', 'hi', '', 0);
  expect(play.mock.calls).toEqual([[CTSoundConst.SOUND_TYPE_MESSAGE]]);
  time.mockReturnValue(1e9 + 300);
  panel.addText(1, 'Anna', 'hi', '', 0);
  expect(play).toHaveBeenCalledTimes(2);
});

test('in the chat a press on a player addresses the text, elsewhere the owner hears of it', () => {
  const panel = open(new CEGameTools());
  panel.setEls([user('5')], []);
  panel.visibleChat(true);
  find('image_view').click();
  expect([panel.getTextSend(), told]).toEqual(['LOBBY_CHAT_ADD_TEXT n5: ', []]);
  panel.visibleChat(false);
  find('image_view').click();
  find('input_text').append('hi');
  find('chat_send').click();
  find('b_windiw_tables').click();
  expect(told.map(([type]) => type)).toEqual(['event_click_nick', 'event_send_message', 'event_click_show_tables']);
  panel.clearTextSend();
  expect(panel.getTextSend()).toBe('');
});

test('people come and go one by one', () => {
  const panel = open(new CEGameTools());
  panel.clearGame();
  panel.addEl(user('5'), true);
  panel.addEl(user('6'), false);
  expect([find('list_play').textContent?.trim(), shown('header_view')]).toEqual(['n5', ['header_view']]);
  panel.delEl('5');
  panel.delEl('6');
  expect([find('list_play').children.length, find('list_view').children.length]).toEqual([0, 0]);
  expect(shown('header_view')).toEqual([]);
});

test('the way to the other tables can be taken away', () => {
  const panel = open(new CEGameTools());
  panel.setLockTablse(true);
  expect(shown('b_windiw_tables')).toEqual([]);
  panel.setLockTablse(false);
  expect(shown('b_windiw_tables')).toEqual(['b_windiw_tables']);
});

test('a destroyed panel hears nothing of the page and the lobby', () => {
  const panel = open(new CEGameTools());
  panel.destroy();
  isWide = false;
  window.dispatchEvent(new Event('resize'));
  expect([panel.m_state, lobby.isListType('event_reciver_topday')]).toEqual([CVToolsListUsers.STATE_NORMAL, false]);
});
