import { expect, test, vi } from 'vitest';
import { CTLocation } from '../../overall/struct/CTLocation';

import {
  answer,
  box,
  CONTEXT,
  click,
  club,
  count,
  enterRoom,
  events,
  factory,
  GAME,
  HANDS,
  isWaiting,
  sent,
  settle,
  signIn,
  sitDown,
  tab,
  useGamesTab,
} from './gamesTab.fixture';

useGamesTab();

test('the player follows somebody to a table, and watches there', async () => {
  await signIn();
  await enterRoom();
  tab.setGoToLocation('78', '', '', '');
  tab.setGoToLocation('78', '', '', '');
  expect([count('ugoto'), isWaiting()]).toEqual([1, true]);
  answer('ugoto', `<location handle="${GAME}" room="2" table="51"/>`);
  await settle();
  expect([sent('gwatch'), tab.getLocationUrl()]).toEqual(['', `url:${GAME}:2:51`]);
});

test.each([
  [101140, 'Этого игрока сейчас нет в клубе.'],
  [101141, 'К этому игроку сейчас нельзя перейти.'],
  [7, 'Error location 7'],
])('a way that leads nowhere (%i) is told', async (error, text) => {
  await enterRoom();
  tab.setGoToLocation('78', '', '', '');
  answer('ugoto', `<error code="${error}"/>`, error);
  expect([isWaiting(), box()]).toEqual([false, text]);
});

test('a game that runs is left for another place only after a question', async () => {
  await signIn();
  await sitDown();
  factory.games[0].isFree = false;
  tab.setGoToLocation('78', '', '', '');
  expect(count('ugoto')).toBe(0);
  click('.vm_eo_ok_view');
  expect(sent('ugoto')).toContain('any="1"');
  answer('ugoto', '<location handle="durak_prostoy" room="1"/>');
  await settle();
  expect([count('tleave'), sent('renter'), events.at(-1)]).toEqual([
    0,
    '<room id="1" handle="durak_prostoy"/>',
    'event_outgame',
  ]);
});

test('the player comes back to a seat, and a failure never gives it up', async () => {
  answer('hlist', HANDS);
  await signIn();
  const place = Object.assign(new CTLocation(), { m_handler: GAME, m_room: 1, m_table: 345 });
  expect(tab.isReplaceLocation(place)).toBe(true);
  tab.setLocation(place);
  await settle();
  expect(club.account.waiting().filter((method) => method.startsWith('g'))).toEqual(['greplace', 'gready']);
  answer('greplace', '<error code="9"/>', 9);
  answer('gready', '<error code="9"/>', 9);
  await settle();
  expect([count('tleave'), tab.isLocationGame()]).toEqual([0, false]);
  click('.vm_eo_ok_view');
  await settle();
  answer('greplace', CONTEXT);
  expect([tab.isLocationGame(), tab.isReplaceLocation(place)]).toEqual([true, true]);
});

test('nothing of the tab outlives it', async () => {
  await signIn();
  await sitDown();
  const hears = (): boolean =>
    club.account.user.dispatcher.getListArray('event_fb_list_update').some((one) => one.thisArg === tab);
  expect(hears()).toBe(true);
  club.view.clearView(null);
  expect([tab.isDestroy(), factory.games[0].heard.at(-1), hears()]).toEqual([true, 'close', false]);
  expect(club.find('.vmcl_lobby_tab_game')).toBeNull();
});

const LOSS = 'вам засчитают поражение';
const lobbyBox = (): string | undefined => club.find('#VM_layer_modal .vm_eo_text_view')?.textContent;

test.each([
  ['a link', () => club.view.gotoLocationUrl('url:durak_prostoy:1:9'), 'Перейти сюда: Простой дурак'],
  ['a friend', () => club.view.gotoUserLocationSocFriend('78'), 'Перейти к этому игроку?'],
])('%s in another tab asks there, once, and tells that the game would be lost', async (_name, go, question) => {
  await signIn();
  await sitDown();
  factory.games[0].isFree = false;
  click('.eo_chat.vmcl_tab button');
  go();
  expect([lobbyBox(), count('ugoto')]).toEqual([expect.stringMatching(`^${question.replace('?', '')}.*${LOSS}`), 0]);
  click('#VM_layer_modal .vm_eo_ok_view');
  expect([sent('ugoto'), lobbyBox()]).toEqual([expect.stringContaining('any="1"'), undefined]);
});

test('who was not warned gives up no game that has begun during the question', async () => {
  await signIn();
  await sitDown();
  club.view.gotoUserLocationSocFriend('78', '', '', '', '', false, true);
  expect(lobbyBox()).not.toContain(LOSS);
  click('.vm_eo_ok_view');
  expect(sent('ugoto')).toContain('any="0"');
  answer('ugoto', '<error code="101143"/>', 101143);
  expect(lobbyBox()).toContain(LOSS);
});

test.each([true, false])('another game of the menu is gone to after one question (free: %s)', async (isFree) => {
  await signIn();
  await sitDown();
  factory.games[0].isFree = isFree;
  click('[data-pid=games] [data-sid=durak_prostoy]');
  expect(lobbyBox()?.includes(LOSS)).toBe(!isFree);
  click('.vm_eo_ok_view');
  await expect.poll(() => sent('renter')).toBe('<room id="1" handle="durak_prostoy"/>');
  expect([count('tleave'), count('renter'), box()]).toEqual([1, 1, undefined]);
});

test('after a failed way back and Cancel, a refused room offers the seat again', async () => {
  answer('hlist', HANDS);
  await signIn();
  tab.setLocation(Object.assign(new CTLocation(), { m_handler: GAME, m_room: 1, m_table: 345 }));
  await expect.poll(() => count('greplace')).toBe(1);
  for (const method of ['greplace', 'gready']) answer(method, '<error code="9"/>', 9);
  await expect.poll(box).toBeDefined();
  click('.vm_eo_cancel_view');
  club.account.sent.length = 0;
  click('.vmcl_game:last-child');
  answer('renter', '<error code="101143"/>', 101143);
  expect(box()).toContain('Вернуться за стол?');
  click('.vm_eo_ok_view');
  await expect.poll(() => tab.getLocationUrl()).toBe(`url:${GAME}:1:345`);
});

test.each([
  ['refused', () => answer('hlist', '<error code="5"/>', 5)],
  ['unanswered', () => vi.advanceTimersByTime(15_000)],
])('a list of games that is %s is told and asked for again', async (_name, fail) => {
  vi.useFakeTimers();
  club.restart();
  fail();
  club.account.sent.length = 0;
  expect(box()).toContain('список игр');
  vi.advanceTimersByTime(10_000);
  expect([count('hlist'), isWaiting()]).toEqual([1, true]);
  answer('hlist', HANDS);
  expect([box(), isWaiting(), document.querySelectorAll('.vmcl_game').length]).toEqual([undefined, false, 2]);
});
