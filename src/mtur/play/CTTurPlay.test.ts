import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { TestLobby } from '../../base/TestLobby';
import { CTConstGames } from '../../games/sdk/CTConstGames';
import { CVLobbyConst } from '../../mlobby/CVLobbyConst';
import { GAME_FILES, serveGames, TestGame, TestGameFactory } from '../../mlobby/games/TestGame';
import { onLanguageUpdate } from '../../mlobby/lobbyNotes';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CTLocationTurnir } from '../../overall/struct/CTLocationTurnir';
import { CTCacheGames } from '../../overall/struct/games/CTCacheGames';
import type { CVNavigatorTurnir } from '../view/CVNavigatorTurnir';
import { TestTurnir, table, user, xml } from '../view/TestTurnir';

const HAND = 'durak_podkidnoyturs';
const PATH = `/${HAND}/12/`;
const ROOM = `${HAND}tur12`;
/** The own player is 5. */
const PLAYERS = [user(5), user(41), user(42), user(43)];
const TABLES = xml('tables', { step: 2, next: 1 }, table(301, '5,41', 1, 2) + table(302, '42,43', 2, 2));

let club: TestLobby;
let page: TestTurnir;
let factory: TestGameFactory;
let files: Record<string, string | null>;
let view: CVNavigatorTurnir;
let location: CTLocationTurnir;
let modal: HTMLElement;

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  page = new TestTurnir(club);
  factory = new TestGameFactory();
  files = { ...GAME_FILES };
  serveGames(club.lobby.core, files);
  Object.assign(club.lobby, { cacheGames: new CTCacheGames(club.lobby, async () => factory) });
  ({ view, location } = page);
  modal = page.list.layerModal().getLayer();
});

afterEach(() => {
  CELanguageConst.setCurLanguage('ru');
  page.destroy();
  vi.restoreAllMocks();
});

const enter = (): void => page.enter({}, PLAYERS, TABLES);
const find = (selector: string): HTMLElement => page.find(selector);
const sent = (method: string): string[] =>
  club.account.sent.filter(({ path }) => path.endsWith(`/${method}`)).map(({ path, request }) => `${path} ${request}`);
const shown = (): string => (find('.vmcl_lobby_tab_game') ? 'game' : find('.eo_tur_center') ? 'page' : 'nothing');
const press = (button: 'ok' | 'cancel'): void => modal.querySelector<HTMLElement>(`.vm_eo_${button}_view`)?.click();
const readCall = (): string => club.find('.vmcl_call')?.textContent ?? '';
const hasBox = (): boolean => !!modal.querySelector('.vm_eo_ok_view');
const call = (id: number): void => club.account.push(`${PATH}pljoin`, `<table id="${id}"/>`);

async function sit(id = 301): Promise<TestGame> {
  call(id);
  await expect.poll(() => location.m_table_id).toBe(id);
  club.account.answer('gready', `<ok><table id="${id}"><users><user uid="5" nick="anna"/></users></table></ok>`);
  return factory.games.at(-1) as TestGame;
}

async function askToWatch(id: number): Promise<void> {
  view.m_play.watch(String(id));
  await expect.poll(() => sent('tjoin')).toEqual([`/turnirs/tjoin <table id="${id}" tur="12" handle="${HAND}"/>`]);
}

function type(chat: 'turnir' | 'game', text: string): void {
  find(`.eo_chat_${chat} .eo_input_text`).textContent = text;
  find(`.eo_chat_${chat} .eo_chat_send`).click();
}

const said = (room: string, uid: number, text: string): string =>
  `<message roomid="${room}" uid="${uid}" nick="n${uid}" text="${text}" param="url:chess:1;"/>`;
const lines = (chat: 'turnir' | 'game'): string[] =>
  [...find(`.eo_chat_${chat} .eo_chat_text`).children].map((line) => line.textContent ?? '');

test('a seated player is called, plays beside the panel, and comes back to the page after a question', async () => {
  enter();
  const game = await sit();
  expect(readCall()).toBe(CELanguageConst.getLanguageStr('TUR_NOTICE_GAME_BEGINS'));
  expect([shown(), modal.childElementCount, game.isTurnir()]).toEqual(['game', 0, true]);
  expect(find('.vmcl_lobby_tab_game > .eo_tur_right .eo_list_play').textContent).toContain('anna');
  game.isFree = false;
  game.exitIsGame();
  press('cancel');
  game.exitIsGame();
  expect(shown()).toBe('game');
  press('ok');
  await expect.poll(() => sent('tleave')).toEqual([`/turnirs/tleave <table id="301" tur="12" handle="${HAND}"/>`]);
  expect([shown(), location.m_table_id, !!find('.vmcl_turnir > .eo_tur_right')]).toEqual(['page', 0, true]);
  club.account.answer('tleave', `<ok><tables step="1" next="0">${table(303, '', 1, 1)}</tables></ok>`);
  expect([...(view.m_tur?.m_tables?.keys() ?? [])]).toEqual(['303']);
});

test.each([
  ['is led to the table', false, [[CVLobbyConst.PID_TAB_TURNIRS]]],
  ['and plays in a room stays there', true, []],
])('whoever presses "Play" in another tab %s', async (_name, isPlaying, want) => {
  enter();
  const game = await sit();
  const open = vi.spyOn(club.view, 'setActiveTab').mockImplementation(() => undefined);
  const games = vi.spyOn(club.view, 'm_navigator_game', 'get');
  games.mockReturnValue({ m_stay: { isPlaying: () => isPlaying } } as never);
  game.sendGameEventsStr(CTConstGames.EVENT_GAME_ACCEPT);
  games.mockRestore();
  expect(open.mock.calls).toEqual(want);
});

test('who waits in another tab is called to the next match after the last one, in the present language', async () => {
  enter();
  await sit(303);
  club.account.push(`${PATH}plwait`, '<wait time="30"/>');
  view.m_play.dropTable();
  expect(readCall()).toBe('Скоро ваша игра в турнире. Против вас: p41');
  CELanguageConst.setCurLanguage('en');
  onLanguageUpdate(club.view);
  expect(readCall()).toBe('Your next tournament game is about to start. Against: p41');
});

test.each([
  ['the player is out', () => page.push('plfinish', user(5, { finish: 3 }))],
  ['the player waits for opponents', () => page.push('waitgame', '<wait plrs="42,43"/>')],
  ['the player may yet go on', () => page.push('waitdop')],
  ['the tournament is over', () => view.endTurnir()],
  ['the tournament is cancelled', () => view.closeTurnir()],
  ['the table is closed', () => view.m_play.dropTable()],
  ['the tournament is left', () => view.setOutTurnir()],
])('the call to an own turn ends when %s', async (_name, end) => {
  enter();
  const game = await sit();
  game.sendGameEvents(CTConstGames.SELECT_TURN_ACTIONS);
  game.sendGameEvents(CTConstGames.SELECT_TURN_OFFER);
  expect(readCall()).toBe('Ваш ход в турнире');
  end();
  expect(readCall()).toBe('');
});

test('a call ends watching without a word, and of two calls during one load the newer counts', async () => {
  enter();
  await askToWatch(302);
  club.account.answer('tjoin', '<ok><table id="302"/></ok>');
  expect([sent('gwatch').length, location.m_table_id]).toEqual([1, 302]);
  call(301);
  await sit(303);
  expect([sent('tleave'), sent('gready'), factory.games.length]).toEqual([[], [], 2]);
  expect(factory.games[0].heard).toContain('close');
});

test('a tournament that is left during a load takes the loader along, and its late answer opens nothing', async () => {
  enter();
  await askToWatch(302);
  expect(modal.childElementCount).toBe(1);
  view.setOutTurnir();
  club.account.answer('tjoin', '<ok><table id="302"/></ok>');
  expect([modal.childElementCount, sent('gwatch'), sent('tleave'), location.m_table_id]).toEqual([0, [], [], 0]);
});

test.each([
  ['the table is closed', '/turnirs/tdrop', ''],
  ['the player is taken off it', `${PATH}301/tupdate`, '<pl_del><user uid="5"/></pl_del>'],
])('when %s, the page comes back with what was kept for it', async (_name, path, message) => {
  enter();
  await sit();
  club.account.push(`${PATH}waitgame`, '<wait plrs="42,43"/>');
  expect(hasBox()).toBe(false);
  club.account.push(path, message);
  await expect.poll(shown).toBe('page');
  expect([hasBox(), sent('tleave')]).toEqual([true, []]);
  expect(sent('unsubscribe')).toEqual([`/chat/unsubscribe <room id="${HAND}301"/>`]);
});

test("another player's prize waits until the own table is left, and lies beneath the own result", async () => {
  page.enter({ wins: '1:coins:300;2:coins:200;3:coins:100' }, PLAYERS, TABLES);
  call(301);
  page.push('plfinish', user(42, { finish: 3 }));
  await expect.poll(() => location.m_table_id).toBe(301);
  page.push('plfinish', user(41, { finish: 2 }));
  page.push('plfinish', user(5, { finish: 1 }));
  expect(hasBox()).toBe(false);
  view.m_play.dropTable();
  expect(page.windows()).toEqual(['3 место', '2 место', 'Ваш приз'].map((text) => expect.stringContaining(text)));
});

test("a watcher hears of another player's prize at once, and a call to the own table takes that window away", async () => {
  enter();
  await askToWatch(302);
  club.account.answer('tjoin', '<ok><table id="302"/></ok>');
  page.push('plfinish', user(42, { finish: 2 }));
  expect(hasBox()).toBe(true);
  await sit();
  expect(modal.childElementCount).toBe(0);
});

test('free coins are offered after a table only to who plays no further', async () => {
  const offer = vi.spyOn(club.account.user, 'setBalanceRefund');
  enter();
  await sit();
  view.m_play.dropTable();
  expect(offer).not.toHaveBeenCalled();
  await sit(303);
  page.push('plfinish', user(5, { finish: 4 }));
  view.m_play.dropTable();
  expect(offer).toHaveBeenCalledOnce();
});

test('a table that cannot be watched is told with its code', async () => {
  enter();
  await askToWatch(302);
  club.account.answer('tjoin', '<error code="101118"/>', 101118);
  expect(modal.textContent).toContain('101118');
  press('ok');
  expect([shown(), modal.childElementCount]).toEqual(['page', 0]);
});

test('a failed way back to the seat shows the page, and OK tries again', async () => {
  files['.html'] = null;
  enter();
  view.m_play.restore(301);
  expect([shown(), location.m_table_id]).toEqual(['nothing', 301]);
  await expect.poll(hasBox).toBe(true);
  expect([shown(), location.m_table_id]).toEqual(['page', 0]);
  expect(modal.textContent).toContain('Игра не загрузилась');
  press('ok');
  await expect.poll(() => modal.textContent).toContain('обновите страницу');
  press('ok');
  expect(club.asked).toEqual(['page']);
  Object.assign(files, GAME_FILES);
  view.m_play.watch(301);
  await expect.poll(shown).toBe('game');
  expect([sent('greplace').length, location.m_table_id, modal.childElementCount]).toEqual([1, 301, 0]);
});

test('a seat whose table has refused is not given up: after Cancel the table in the list leads back to it', async () => {
  enter();
  call(301);
  await expect.poll(shown).toBe('game');
  club.account.answer('gready', '<error code="9"/>', 9);
  await expect.poll(hasBox).toBe(true);
  press('cancel');
  view.m_play.watch('301');
  await expect.poll(shown).toBe('game');
  expect([sent('gready').length, sent('tjoin'), sent('tleave')]).toEqual([1, [], []]);
});

test('the game hears of the panel’s width, of the tab being shown, and of the language', async () => {
  enter();
  await sit();
  const [resize, language] = [vi.spyOn(TestGame.prototype, 'onResize'), vi.spyOn(TestGame.prototype, 'updateLanguage')];
  find('.eo_close').click();
  view.onActiveWindow();
  view.updateLanguage();
  expect([resize.mock.calls.length, language.mock.calls.length]).toEqual([2, 1]);
});

test('who is in the tournament’s chat and does not play is a watcher', () => {
  const guest = (name: string, uid: number): string => `<${name} roomid="${ROOM}" uid="${uid}" nick="n" vdat=";0;1"/>`;
  const watchers = (): number[] => [41, 70, 71].filter((uid) => view.m_watchers.has(String(uid)));
  enter();
  const room = `<users>${guest('user', 41)}${guest('user', 70)}</users><history>${said(ROOM, 70, 'old')}</history>`;
  club.account.answer('subscribe', `<ok>${room}</ok>`);
  expect([watchers(), lines('turnir')]).toEqual([[70], []]);
  club.account.push('/chat/message', guest('enter', 71));
  club.account.push('/chat/message', guest('leave', 70));
  expect(watchers()).toEqual([71]);
});

test('each chat sends to its own room and shows its own lines; a ban covers them in both', async () => {
  enter();
  club.account.answer('subscribe', '<ok/>');
  await sit();
  club.account.answer('subscribe', `<ok><history>${said(`${HAND}301`, 41, 'hi')}</history></ok>`);
  club.account.push('/chat/message', said(ROOM, 41, 'luck'));
  club.account.push('/chat/message', said('common', 41, 'other'));
  expect([lines('turnir'), lines('game')]).toEqual([['n41: luck'], ['n41: hi']]);
  type('game', 'hi');
  type('turnir', '{cur_url}');
  expect(sent('message')).toEqual([
    `/chat/message <message roomid="${HAND}301" text="%68%69"/>`,
    expect.stringContaining(`roomid="${ROOM}" param="${club.view.getLocationUrl()}" text=`),
  ]);
  expect([view.m_game_tools.getTextSend(), view.m_game_tools.getTextTurSend()]).toEqual(['', '']);
  club.account.push('/chat/usrban', '<user uid="41"/>');
  expect([lines('turnir'), lines('game')]).toEqual([['n41:****'], ['n41:**']]);
});

test('players who are kept to themselves see only each other’s lines; a chat that is switched off sends nothing', () => {
  vi.spyOn(CTBaseConst, 'isDisableChat').mockReturnValue(true);
  const settings = vi.spyOn(CElementsConst, 'viewWinChatTypeWork').mockReturnValue();
  enter();
  CElementsConst.setActiveBlockChat(['5', '41']);
  for (const uid of [41, 70]) club.account.push('/chat/message', said(ROOM, uid, 'hint'));
  type('turnir', 'hello');
  expect([lines('turnir'), sent('message'), settings.mock.calls.length]).toEqual([['n41: hint'], [], 1]);
  expect(view.m_game_tools.getTextTurSend()).toBe('hello');
});

test('a link in the tournament’s chat leads to its place', () => {
  const go = vi.spyOn(club.view, 'gotoLocationUrl').mockReturnValue(true);
  enter();
  club.account.push('/chat/message', said(ROOM, 41, '{cur_url}'));
  find('.eo_chat_turnir .vmcl_chat_text > *').click();
  expect(go.mock.calls).toEqual([['url:chess:1']]);
});

test('the panel follows the chosen table until the player asks for the game’s chat, which only a table has', async () => {
  const tools = view.m_game_tools;
  const tabAfter = (step: () => void): string => {
    step();
    return tools.m_cur_tab;
  };
  const choose = (): void => tools.setEls([], []);
  enter();
  expect([() => tools.setTab('game_chat'), choose, () => tools.clearList()].map(tabAfter)).toEqual([
    'turnir_chat',
    'turnir_info',
    'turnir_chat',
  ]);
  expect(find('.eo_game_chat').style.display).toBe('none');
  await sit();
  expect(tools.m_cur_tab).toBe('game_chat');
  find('.eo_game_chat').click();
  expect([() => view.m_play.dropTable(), choose].map(tabAfter)).toEqual(['turnir_chat', 'turnir_chat']);
});

test('addressing a player opens the folded panel at its chat, and does nothing on the information', () => {
  const tools = view.m_game_tools;
  enter();
  find('.eo_close').click();
  tools.setTab('turnir_info');
  tools.onSetMessageToPlayer('Bob');
  expect([tools.m_state, tools.getTextTurSend()]).toEqual([1, '']);
  tools.setTab('turnir_chat');
  tools.onSetMessageToPlayer('Bob');
  expect(tools.getTextTurSend()).toContain('Bob:');
  expect(document.activeElement).toBe(find('.eo_chat_turnir .eo_input_text'));
});
