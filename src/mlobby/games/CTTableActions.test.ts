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
  findTab,
  frames,
  GAME,
  isWaiting,
  open,
  row,
  rows,
  sent,
  settle,
  signIn,
  sitDown,
  TABLES,
  tab,
  useGamesTab,
} from './gamesTab.fixture';

useGamesTab();

function choosePlaces(index: number): void {
  const list = document.querySelector<HTMLSelectElement>('.eo_conv_list .eo_conv_val');
  if (list) list.selectedIndex = index;
  list?.dispatchEvent(new Event('change'));
}

test('a seat is taken by one request, however often the button is pressed', async () => {
  await signIn();
  await enterRoom();
  for (let i = 0; i < 3; i++) click(`${row(1)} .eo_play`);
  expect(isWaiting()).toBe(true);
  await settle();
  expect([count('tjoin'), sent('tjoin')]).toEqual([1, `<table id="345" room="1" handle="${GAME}"/>`]);
  answer('tjoin', `<table id="345" room="1" handle="${GAME}"/>`);
  expect([isWaiting(), tab.isLocationGame(), events.at(-1)]).toEqual([false, true, 'event_ingame']);
  answer('gready', CONTEXT);
  expect(club.find('.vmcl_lobby_tab_game')?.textContent).toContain('The table');
  expect(tab.getLocationUrl()).toBe(`url:${GAME}:1:345:abc1`);
});

test('leaving asks only while a game runs, and brings the room back', async () => {
  await signIn();
  await sitDown();
  const [game] = factory.games;
  game.isFree = false;
  tab.setExitGame();
  tab.setExitGame();
  expect([document.querySelectorAll('.vm_eo_text_view').length, tab.isLocationGame()]).toEqual([1, true]);
  expect(box()).toMatch('засчитают поражение');
  click('.vm_eo_cancel_view');
  await settle();
  expect(tab.isLocationGame()).toBe(true);
  game.warning = 'This hand is lost';
  tab.setExitGame();
  expect(box()).toBe('This hand is lost');
  click('.vm_eo_ok_view');
  await settle();
  expect([sent('tleave'), count('renter')]).toEqual([`<table id="345" room="1" handle="${GAME}"/>`, 1]);
  expect([tab.isLocationGame(), events.at(-1), game.heard.at(-1)]).toEqual([false, 'event_outgame', 'close']);
  answer('renter', TABLES);
  await frames();
  expect(rows()).toEqual(['№345', '№346']);
});

test.each([
  ['tdrop', '', 1],
  ['tupdate', '<pl_del><user uid="5"/></pl_del>', 0],
])('the server ends the stay with %s, and the game still hears of it', async (method, xml, leaves) => {
  await signIn();
  await sitDown();
  factory.games[0].isFree = false;
  club.account.push(`/${GAME}/1/345/${method}`, xml);
  expect(tab.isLocationGame()).toBe(true);
  await settle();
  expect([tab.isLocationGame(), count('tleave'), factory.games[0].heard]).toEqual([
    false,
    leaves,
    [method, 'close', 'close'],
  ]);
});

test.each([
  ['seat', 'tupdate', '<pl_del><user uid="5"/></pl_del>'],
  ['table', 'tdrop', ''],
])(
  'who loses the %s reads what the game says of it, in whatever tab, and cannot press it away unseen',
  async (...lost) => {
    const [, method, xml] = lost;
    await signIn();
    await sitDown();
    club.view.setActiveTab('chat');
    factory.games[0].farewell = 'Out for too long';
    club.account.push(`/${GAME}/1/345/${method}`, xml);
    click('.vm_eo_ok_view');
    await settle();
    expect([tab.isLocationGame(), box()]).toEqual([false, 'Out for too long']);
  },
);

test('who is away when the game needs an answer is off the table, and reads why', async () => {
  await signIn();
  await sitDown();
  factory.games[0].farewell = 'Nobody has answered';
  tab.m_stay.control?.exitIsGame(true);
  await settle();
  expect([sent('tleave'), box()]).toEqual([`<table id="345" room="1" handle="${GAME}"/>`, 'Nobody has answered']);
});

test.each([
  ['reads so', false, false, /место за столом освободилось/],
  ['does not when they had left it', true, false, undefined],
  ['does not when the club has kept it', false, true, undefined],
])('who comes back to a seat that is gone %s', async (_name, hasLeft, isKept, text) => {
  await signIn();
  await sitDown();
  if (hasLeft) tab.setExitGame();
  await settle();
  club.restart();
  open();
  await signIn();
  const seat = Object.assign(new CTLocation(), { m_handler: GAME, m_room: 1, m_table: 345 });
  club.view.onUserLocation(isKept ? { m_loc1: seat, m_loc2: null, m_repl: true } : null);
  if (text) expect(box()).toMatch(text);
  else expect(box()).toBe(text);
});

test('a table that refuses every opening request is left with a word', async () => {
  await signIn();
  await enterRoom();
  click(`${row(1)} .eo_play`);
  await settle();
  answer('tjoin', `<table id="345" room="1" handle="${GAME}"/>`);
  answer('gready', '<error code="9" id="9"/>', 9);
  await settle();
  expect([tab.isLocationGame(), box(), count('tleave')]).toEqual([
    false,
    'Игра не загрузилась. Попробуйте ещё раз. 9',
    1,
  ]);
});

test.each([
  ['a guest has to sign in', async () => undefined, null, 'login'],
  ['a low rating gets a fitting room', () => signIn(-5), 'В этой комнате играют с рейтингом от 0, а у вас -5.', ''],
  ['coins have to suffice', () => signIn(120, 5), 'Для этого стола у вас не хватает монет.', ''],
])('%s', async (_name, prepare, text, login) => {
  const authorize = vi.fn();
  Object.assign(club.view, { beginAuthorization: authorize });
  await prepare();
  await enterRoom();
  click(`${row(1)} .eo_play`);
  await settle();
  expect(count('tjoin')).toBe(0);
  expect(authorize.mock.calls.length > 0 ? 'login' : '').toBe(login);
  if (text) expect(box()).toContain(text);
});

test.each([
  ['the seat follows', '', '', 1, undefined],
  ['a table that is gone says so', '', '<table_del><table id="345"/></table_del>', 0, 'Этого стола уже нет.'],
  ['a kept seat comes first', '<location handle="lobby"/>', '', 0, undefined],
])('a guest who presses play signs in, and %s', async (_name, place, change, joins, text) => {
  await enterRoom();
  click(`${row(1)} .eo_play`);
  club.view.m_win_authorization?.setLP('anna', 'secret');
  club.view.m_win_authorization?.setSave(true);
  click('.vm_eo_ok_view');
  club.account.answer('author', `<ok><user id="5" limit="1" repl="${place ? 1 : 0}"/>${place}</ok>`);
  if (change) club.account.push(`/${GAME}/1/rupdate`, change);
  await settle();
  expect(count('tjoin')).toBe(0);
  answer('prof_get', '<ok><user id="5" nick="Anna"/></ok>');
  await settle();
  expect([count('tjoin'), box()?.slice(0, text?.length)]).toEqual([joins, text]);
});

test('the question whether to remember a newcomer comes before the game that they wanted', async () => {
  await enterRoom();
  click(`${row(1)} .eo_play`);
  club.view.m_win_authorization?.setLP('anna', 'secret');
  click('.vm_eo_ok_view');
  club.account.answer('author', '<ok><user id="5" limit="1"/></ok>');
  answer('prof_get', '<ok><user id="5" nick="Anna"/></ok>');
  await settle();
  expect([count('tjoin'), box()]).toEqual([0, 'Запомнить вас на этом устройстве?']);
  await expect.poll(() => document.querySelector('[aria-disabled]')).toBeNull(); // it has just come by itself
  click('.vm_eo_cancel_view');
  await settle();
  expect([count('tjoin'), box()]).toEqual([1, undefined]);
});

test('a private table asks for its password, and again after a wrong one', async () => {
  await signIn(120, 1000);
  await enterRoom();
  click(`${row(2)} .eo_play`);
  click('.vm_eo_cancel_view');
  expect(count('tjoin')).toBe(0);
  click(`${row(2)} .eo_play`);
  const type = (key: string): void => {
    const input = document.querySelector<HTMLInputElement>('.eo_email_input');
    if (input) input.value = key;
    click('.vm_eo_ok_view');
  };
  type('wrong');
  await settle();
  answer('tjoin', '<error code="101144" id="101144"/>', 101144);
  expect([isWaiting(), box()]).toEqual([false, 'Пароль стола не подошёл']);
  type('abc1 ');
  await settle();
  expect(sent('tjoin')).toBe(`<table id="346" room="1" handle="${GAME}" key="abc1"/>`);
});

test('the window for a password goes with the connection: its table is asked for anew', async () => {
  await signIn(120, 1000);
  await enterRoom();
  click(`${row(2)} .eo_play`);
  const field = (): Element | null => document.querySelector('.eo_email_input');
  expect(field()).not.toBeNull();
  club.restart();
  expect(field()).toBeNull();
});

test.each([
  [101108, 'За этим столом уже нет мест.'],
  [101118, 'Этого стола уже нет.'],
  [5, 'Игра не загрузилась. Попробуйте ещё раз. 5'],
])('refusal %i says why, and nothing keeps waiting', async (error, text) => {
  await signIn();
  await enterRoom();
  click(`${row(1)} .eo_play`);
  await settle();
  answer('tjoin', `<error code="${error}" id="${error}"/>`, error);
  expect([isWaiting(), tab.isLocationGame(), box()]).toEqual([false, false, text]);
});

test('a game that fails to load twice may have gone with an update of the club, so that a reload is offered', async () => {
  factory.loadCode = async () => false;
  await signIn();
  await enterRoom();
  const play = async (): Promise<string | null | undefined> => {
    click(`${row(1)} .eo_play`);
    await settle();
    return box();
  };
  expect(await play()).toBe('Игра не загрузилась. Попробуйте ещё раз.');
  click('.vm_eo_ok_view');
  expect(await play()).toContain('обновите страницу');
  click('.vm_eo_cancel_view');
  expect([box(), club.asked]).toEqual([undefined, []]);
  await play();
  click('.vm_eo_ok_view');
  expect(club.asked).toEqual(['page']);
});

test('a place that comes after the player has given up is given back', async () => {
  await signIn();
  await enterRoom();
  click(`${row(1)} .eo_play`);
  await settle();
  tab.m_entry.cancel();
  answer('tjoin', `<table id="345" room="1" handle="${GAME}"/>`);
  expect([isWaiting(), tab.isLocationGame(), sent('tleave')]).toEqual([
    false,
    false,
    `<table id="345" room="1" handle="${GAME}"/>`,
  ]);
});

test('a table is created with the chosen conditions, and the next one starts from them', async () => {
  await signIn();
  await enterRoom();
  click('.eo_b_create');
  choosePlaces(1);
  click('.vmcl_conv_win .vm_eo_ok_view');
  await settle();
  expect(sent('tcreate')).toContain('<param id="places" value="3"/>');
  expect(sent('tcreate')).not.toContain('id="bet"');
  expect(club.shared.getGameData('name_var_create_game')).toMatchObject({ [GAME]: { places: '3' } });
});

test('conditions and password that were being set when the connection was lost stand in the next window for that game', async () => {
  const key = (): HTMLInputElement | null => document.querySelector('.vmcl_conv_win .eo_conv_key');
  await signIn();
  club.account.user.isCapability = () => true;
  await enterRoom();
  click('.eo_b_create');
  choosePlaces(1);
  click('.vmcl_conv_win .eo_checkbox_input');
  Object.assign(key() ?? {}, { value: 'abc1' });
  club.restart();
  findTab();
  await signIn();
  club.account.user.isCapability = () => true;
  await enterRoom();
  click('.eo_b_create');
  expect(key()?.value).toBe('abc1');
  click('.vmcl_conv_win .vm_eo_ok_view');
  await settle();
  expect(sent('tcreate')).toMatch(/key="abc1".*<param id="places" value="3"\/>/);
});

test.each([
  ['.eo_b_create', 'vm_eo_close_view', 1],
  ['.eo_b_create', 'vm_eo_cancel_view', 0],
  ['.eo_b_auto_ed', 'vm_eo_close_view', 0],
  ['.eo_b_auto_ed', 'vm_eo_cancel_view', 0],
])('half set conditions of %s left by %s: the next window begins with choice %i', async (button, way, choice) => {
  const places = (): number | undefined =>
    document.querySelector<HTMLSelectElement>('.eo_conv_list .eo_conv_val')?.selectedIndex;
  await signIn();
  await enterRoom();
  click(button);
  choosePlaces(1);
  click(`.vmcl_conv_win .${way}`);
  click(button);
  expect(places()).toBe(choice);
});

test('when no table fits, the search makes a new one', async () => {
  await signIn();
  await enterRoom();
  click('.eo_b_auto');
  await settle();
  expect(sent('tfind')).toBe(`<find room="1" handle="${GAME}" type="0"><convention/></find>`);
  answer('tfind', '<error code="101118" id="101118"/>', 101118);
  await settle();
  expect(sent('tcreate')).toContain('<param id="turntime" value="30"/>');
});

test('when no table with players fits, a word says where the search is set', async () => {
  await signIn();
  await enterRoom();
  click('.eo_b_auto_ed');
  const lists = [...document.querySelectorAll('select')];
  const kind = lists.find((list) => list.textContent?.includes('где уже сидят'));
  if (kind) kind.selectedIndex = 1;
  kind?.dispatchEvent(new Event('change'));
  click('.vm_eo_ok_view');
  await settle();
  expect(sent('tfind')).toContain('type="1"');
  answer('tfind', '<error code="101118" id="101118"/>', 101118);
  expect(box()).toContain('рядом с «Быстрая игра»');
});

test('wishes that the coins no longer reach are shown before the next search', async () => {
  await signIn(120, 1000);
  await enterRoom();
  click('.eo_b_auto_ed');
  const from = [...document.querySelectorAll('select')].find((list) => list.textContent?.includes('от 500'));
  if (from) from.selectedIndex = [...from.options].findIndex(({ text }) => text === 'от 500');
  from?.dispatchEvent(new Event('change'));
  click('.vm_eo_ok_view');
  await settle();
  answer('tfind', '<error code="101118" id="101118"/>', 101118);
  await settle();
  answer('tcreate', '<error code="101108" id="101108"/>', 101108);
  club.account.user.m_balanceVirt = 100;
  click('.eo_b_auto');
  expect(document.querySelector('.vmcl_conv_win')?.textContent).toContain('от 500');
});

test.each([
  [50, 'the usual stake', '50'],
  [49, 'the highest one that the coins reach', '10'],
])('with %i coins the search makes a new table with %s', async (coins, _what, price) => {
  await signIn(120, coins);
  await enterRoom();
  click('.eo_b_auto');
  await settle();
  answer('tfind', '<error code="101118" id="101118"/>', 101118);
  await settle();
  expect(sent('tcreate')).toContain(`<param id="chpr" value="${price}"/><param id="chcn" value="1"/>`);
});
