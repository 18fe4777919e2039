import { expect, onTestFinished, test, vi } from 'vitest';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVNavigatorGames } from './CVNavigatorGames';

import {
  answer,
  box,
  click,
  club,
  count,
  enterRoom,
  events,
  findTab,
  frames,
  GAME,
  HANDS,
  row,
  rows,
  sent,
  settle,
  signIn,
  TABLES,
  tab,
  useGamesTab,
} from './gamesTab.fixture';

useGamesTab();

test('the first list of games fills the menu and starts the sign-in, once', async () => {
  answer('hlist', HANDS);
  expect(events).toEqual([]);
  await settle();
  club.account.push('/lobby/lupdate', HANDS);
  await settle();
  expect(events).toEqual(['event_init_handlers']);
  const items = [...document.querySelectorAll('[data-pid=games] .eo_cvpanel_el')].map((item) =>
    item.getAttribute('data-sid'),
  );
  expect(items).toEqual(['1', GAME, 'durak_prostoy']);
});

test('the first item of the menu leads from the current game to all games, and each of them back to a room', async () => {
  await enterRoom();
  const names = (): (string | null)[] =>
    [...document.querySelectorAll('.vmcl_game .eo_text')].map((game) => game.textContent);
  click('[data-pid=games] [data-sid="1"]');
  expect([names(), count('goto_lobby')]).toEqual([['Дурак подкидной', 'Простой дурак'], 1]);
  click(`[data-pid=games] [data-sid=${GAME}]`);
  expect(sent('renter')).toBe(`<room id="1" handle="${GAME}"/>`);
  click('[data-pid=games] [data-sid="1"]');
  click('.vmcl_game:last-child');
  expect(club.account.sent.at(-1)?.request.toString()).toBe('<room id="1" handle="durak_prostoy"/>');
  expect(names()).toEqual([]);
});

test.each([
  ['.eo_game.vmcl_tab button', ''],
  ['[data-pid=games] [data-sid="1"]', ''],
  [`[data-pid=games] [data-sid=${GAME}]`, `<room id="1" handle="${GAME}"/>`],
])('back from another tab by %s, the menu marks what is shown', async (button, room) => {
  await enterRoom();
  click('[data-pid=games] [data-sid="1"]');
  click('.eo_chat.vmcl_tab button');
  click(button);
  const marked = document.querySelector('[data-pid=games] .cl_active_t2')?.getAttribute('data-sid');
  expect([marked, sent('renter') ?? '']).toEqual([room ? GAME : '1', room]);
});

test('from another tab the first item of the menu leads back to the room', async () => {
  await enterRoom();
  click('.eo_chat.vmcl_tab button');
  click('[data-pid=games] [data-sid="1"]');
  expect([tab.isShown(), document.querySelector('.vmcl_game')]).toEqual([true, null]);
});

test('a group of games is a list of its own, to which its rooms lead back', async () => {
  const group = `<title id="cards"><handler id="${GAME}"/><handler id="durak_prostoy"/></title>`;
  club.lobby.setHandlers(`<data><handlers><handler id="bkozel"/>${group}</handlers></data>`);
  club.restart();
  findTab();
  answer('hlist', HANDS);
  await settle();
  const games = (): number => document.querySelectorAll('.vmcl_game').length;
  expect([games(), tab.getHandlerCurTitle()]).toEqual([2, 'cards']);
  click('.vmcl_game:last-child');
  expect([sent('renter'), games()]).toEqual(['<room id="1" handle="durak_prostoy"/>', 0]);
  click('.eo_b_games');
  expect(games()).toBe(2);
});

test('a list that is there before the tab starts the sign-in too', async () => {
  answer('hlist', HANDS);
  club.lobby.setNetworkConnect(true);
  findTab();
  const heard = vi.fn();
  tab.addEventListener(CVNavigatorGames.EVENT_INIT_HANDLERS, CTEvent.CBind(null, heard));
  expect(heard).not.toHaveBeenCalled();
  await settle();
  expect(heard).toHaveBeenCalledOnce();
});

test('a room shows its tables and follows their changes; another room’s do not count', async () => {
  await enterRoom();
  expect(rows()).toEqual(['№345', '№346']);
  expect(tab.getLocationUrl()).toBe(`url:${GAME}:1`);
  club.account.push(
    `/${GAME}/1/rupdate`,
    '<table_add><table id="300" vars="2;78;;;;;10;0;0;1;;"/></table_add><table_del><table id="346"/></table_del>',
  );
  club.account.push(`/${GAME}/2/rupdate`, '<table_add><table id="999" vars="2;78"/></table_add>');
  expect(tab.m_rooms.room?.m_tables.size).toBe(2);
  click('.eo_room_2');
  expect([sent('renter'), rows()]).toEqual([`<room id="2" handle="${GAME}"/>`, []]);
  // a change that comes with the answer is part of it, one of the old room is not
  club.account.push(`/${GAME}/1/rupdate`, '<table_add><table id="301" vars="2;78"/></table_add>');
  answer('renter', '<tables><table id="7" vars="2;78;;;;;10;0;0;1;;"/></tables>');
  club.account.push(`/${GAME}/2/rupdate`, '<table_add><table id="8" vars="2;78;;;;;10;0;0;1;;"/></table_add>');
  await frames();
  expect(rows()).toEqual(['№7', '№8']);
  expect(club.shared.getGameData('lobby_game_rooms_id')).toEqual({ [`${GAME}_rid`]: 2 });
});

test('only the newest room counts, and one that can not be entered leaves the one before', async () => {
  await enterRoom();
  click('.eo_room_2');
  tab.setShowListTables(-1, 1);
  answer('renter', '<tables><table id="7" vars="2;78"/></tables>');
  answer('renter', TABLES);
  await frames();
  expect(rows()).toEqual(['№345', '№346']);
  click('.eo_room_2');
  answer('renter', '<error code="101118" id="101118"/>', 101118);
  await frames();
  expect([rows(), box(), tab.m_location.m_room]).toEqual([['№345', '№346'], 'Этого стола уже нет.', 1]);
});

test('what is pressed before the tables of a room have come is meant for that room', async () => {
  await signIn();
  await enterRoom();
  click('[data-pid=games] [data-sid=durak_prostoy]');
  click('.eo_b_auto');
  await settle();
  expect(sent('tfind')).toBe('<find room="1" handle="durak_prostoy" type="0"><convention/></find>');
  answer('tfind', '<error code="5"/>', 5);
  click('.vm_eo_ok_view');
  click('[data-pid=games] [data-sid="1"]');
  expect(sent('goto_lobby')).toBe('<room id="1" handle="durak_prostoy"/>');
});

test('a chosen table tells who is there; a refusal leaves nothing of the table before', async () => {
  await enterRoom();
  const people = (): (string | null)[] =>
    [...document.querySelectorAll('.vmcl_lobby_tab_rooms .eo_list_play .eo_nick')].map((one) => one.textContent);
  click(`${row(1)} .eo_info`);
  const user = '<user uid="77" nick="Anna"/><user uid="78" nick="Oleg"/>';
  answer('tinfo', `<table id="345" places="4"><users>${user}</users><watchers/></table>`);
  expect([people(), tab.m_screen.m_rooms.m_tables.getSelectedId()]).toEqual([['Anna', 'Oleg'], '345']);
  click(`${row(2)} .eo_elm`);
  answer('tinfo', '<error code="5"/>', 5);
  expect([people(), box()]).toEqual([[], 'Игра не загрузилась. Попробуйте ещё раз. 5']);
});

test('several rooms behind one tab open as a list, which shows the current one', async () => {
  await enterRoom();
  click('.eo_room_1');
  const list = [...document.querySelectorAll('.eo_win_list_rooms .eo_text')].map((item) => item.textContent);
  expect(list).toEqual(['Новички 1', 'Новички 2']);
  click('.eo_win_list_rooms button:last-child');
  expect(sent('renter')).toBe(`<room id="5" handle="${GAME}"/>`);
  answer('renter', TABLES);
  document.head.insertAdjacentHTML('beforeend', '<style>.eo_win_list_rooms button { height: 80vh }</style>');
  onTestFinished(() => document.head.lastElementChild?.remove());
  click('.eo_room_1');
  const chosen = club.find('.eo_win_list_rooms .cl_active');
  expect(chosen?.textContent).toBe('Новички 2');
  expect(chosen?.getBoundingClientRect().bottom).toBeLessThanOrEqual(innerHeight);
});
