import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { TestLobby } from '../../base/TestLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTLocation } from '../../overall/struct/CTLocation';
import { CTCacheGames } from '../../overall/struct/games/CTCacheGames';
import { CVNavigatorGames } from './CVNavigatorGames';
import { GAME_FILES, serveGames, TestGameFactory } from './TestGame';

const GAME = 'durak_podkidnoy';
const HANDS = `<ok><hands>
  <hand name="${GAME}" id="1"><room id="1" rate="0" kind="1" game="7" users="14" play="9" see="2"/>
    <room id="2" rate="100" kind="1" game="7" users="3" play="2" see="0"/><room id="5" rate="300" kind="1" game="7"/></hand>
  <hand name="durak_prostoy" id="2"><room id="1" rate="0" kind="1" game="8" users="5"/></hand></hands></ok>`;
const USERS =
  '<users><user uid="77" nick="%c0%ed%ed%e0" icon="3" status="club" rating="120" rg="2"/><user uid="78" nick="Oleg"/></users>';
const TABLES = `<tables><table id="345" vars="4;77:2,78;;;;;10;0;0;1;30;600"/><table id="346" vars="2;;;;;;500;1;0;1;30;600"/></tables>${USERS}`;
const CONTEXT = `<game state="wait"><convention><param id="places" value="2"/></convention></game>
  <table id="345" places="4" bet="10" private="1" key="abc1" info="team=0"><users>
  <user uid="5" nick="Anna"/><user uid="77" nick="%c0%ed%ed%e0"/></users><watchers><user uid="78" nick="Oleg"/></watchers></table>`;

let club: TestLobby;
let factory: TestGameFactory;
let tab: CVNavigatorGames;
let events: string[];

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = new TestLobby();
  factory = new TestGameFactory();
  serveGames(club.lobby.core, GAME_FILES);
  Object.assign(club.lobby, { cacheGames: new CTCacheGames(club.lobby, async () => factory) });
  club.load();
  open();
});

afterEach(() => {
  club.destroy();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

function open(): void {
  club.connect();
  tab = club.view.m_navigator_game as CVNavigatorGames;
  events = [];
  for (const type of ['event_ingame', 'event_outgame', 'event_end_game', 'event_init_handlers']) {
    tab.addEventListener(
      type,
      CTEvent.CBind(null, () => events.push(type)),
    );
  }
}

/** Lets timers, deferred calls and the loader run. */
const settle = async (): Promise<void> => {
  for (let i = 0; i < 6; i++) await new Promise((done) => setTimeout(done, 10));
};
const frames = (): Promise<unknown> => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
const answer = (method: string, xml = '', error = 0): void => club.account.answer(method, `<msc>${xml}</msc>`, error);
const sent = (method: string): string | undefined =>
  club.account.sent.find(({ path }) => path.endsWith(`/${method}`))?.request.toString();
const count = (method: string): number => club.account.waiting().filter((one) => one === method).length;
const click = (selector: string): void => {
  const element = club.find(selector);
  if (!element) throw new Error(`No ${selector}`);
  element.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
};
const rows = (): (string | null | undefined)[] =>
  [...document.querySelectorAll('.eo_tab_rows .vmcl_tr .eo_num')].map((cell) => cell.textContent);
const row = (id: number): string => `.vmcl_tr:nth-child(${id})`;
const box = (): string | null | undefined => club.find('.vm_eo_text_view')?.textContent;
const isWaiting = (): boolean => club.find('.vm_cl_tab_content .vmcl_wait') !== null;

async function signIn(rating = 120, coins = 100): Promise<void> {
  club.account.user.doLogin('anna', 'secret', '1');
  club.account.answer('author', '<ok><user id="5" limit="1"/></ok>');
  club.account.user.m_rating_game = new Map([[`f_${GAME}`, rating]]);
  club.account.user.m_balanceVirt = coins;
  await settle();
}

async function enterRoom(): Promise<void> {
  if (sent('hlist')) answer('hlist', HANDS);
  await settle();
  tab.loadFirstRoom();
  answer('renter', TABLES);
  await frames();
}

/** As a player who has taken a seat at table 345. */
async function sitDown(): Promise<void> {
  await enterRoom();
  click(`${row(1)} .eo_play`);
  await settle();
  answer('tjoin', `<table id="345" room="1" handle="${GAME}"/>`);
  answer('gready', CONTEXT);
}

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

test('a group of games is a list of its own, to which its rooms lead back', async () => {
  const group = `<title id="cards"><handler id="${GAME}"/><handler id="durak_prostoy"/></title>`;
  club.lobby.setHandlers(`<data><handlers><handler id="bkozel"/>${group}</handlers></data>`);
  club.restart();
  tab = club.view.m_navigator_game as CVNavigatorGames;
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
  tab = club.view.m_navigator_game as CVNavigatorGames;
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
  tab.setShowListTables(4);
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

test('several rooms behind one tab open as a list', async () => {
  await enterRoom();
  click('.eo_room_1');
  const list = [...document.querySelectorAll('.eo_win_list_rooms .eo_text')].map((item) => item.textContent);
  expect(list).toEqual(['Новички 1', 'Новички 2']);
  click('.eo_win_list_rooms button:last-child');
  expect(sent('renter')).toBe(`<room id="5" handle="${GAME}"/>`);
});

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
  click('.vm_eo_cancel_view');
  await settle();
  expect(tab.isLocationGame()).toBe(true);
  tab.setExitGame();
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
  type('abc1');
  await settle();
  expect(sent('tjoin')).toBe(`<table id="346" room="1" handle="${GAME}" key="abc1"/>`);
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
  const list = document.querySelector<HTMLSelectElement>('.eo_conv_list .eo_conv_val');
  if (list) list.selectedIndex = 1;
  list?.dispatchEvent(new Event('change'));
  click('.vmcl_conv_win .vm_eo_ok_view');
  await settle();
  expect(sent('tcreate')).toContain('<param id="places" value="3"/>');
  expect(sent('tcreate')).not.toContain('id="bet"');
  expect(club.shared.getGameData('name_var_create_game')).toMatchObject({ [GAME]: { places: '3' } });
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

test('the table has a chat of its own', async () => {
  await signIn();
  await sitDown();
  const room = `${GAME}345`;
  const line = (text: string, id = room): string =>
    `<message roomid="${id}" uid="77" nick="Max" status="club" text="${text}"/>`;
  const lines = (): (string | null)[] =>
    [...document.querySelectorAll('.vmcl_chat_text')].map((one) => one.textContent?.trim() ?? '');
  club.account.answer('subscribe', `<msc><users/><history>${line('one')}</history></msc>`);
  club.account.push('/chat/message', line('two'));
  club.account.push('/chat/message', line('elsewhere', 'common'));
  expect(lines()).toEqual(['one', 'two']);
  const input = document.querySelector('.vmcl_lobby_tab_game .eo_input_text');
  if (input) input.textContent = 'hi';
  click('.vmcl_lobby_tab_game .eo_chat_send');
  expect(sent('message')).toBe(`<message roomid="${room}" param="..." text="%68%69"/>`);
  tab.setExitGame();
  await settle();
  expect(sent('unsubscribe')).toBe(`<room id="${room}"/>`);
});

test('the other tables of the room can be seen from a table, and one of them taken instead', async () => {
  await signIn();
  await sitDown();
  const open = (): void => {
    expect(club.find('.vmcl_lobby_tab_game .eo_b_windiw_tables')?.style.display).not.toBe('none');
    click('.vmcl_lobby_tab_game .eo_b_windiw_tables');
    answer('getnotify', TABLES);
  };
  open();
  club.account.push(`/${GAME}/1/345/gbegin`, '');
  expect(club.find('.vmcl_win .eo_tables_list')).toBeNull();
  club.account.push(`/${GAME}/1/345/rnotify`, '');
  open();
  club.account.push(`/${GAME}/1/rupdate`, '<table_add><table id="400" vars="2;78;;;;;10;0;0;1;;"/></table_add>');
  await frames();
  const names = [...document.querySelectorAll('.vmcl_win .vmcl_tr .eo_num')].map((cell) => cell.textContent);
  expect(names.sort()).toEqual(['№345', '№346', '№400']);
  [...document.querySelectorAll<HTMLElement>('.vmcl_win .vmcl_tr')]
    .find((one) => one.textContent?.includes('№400'))
    ?.querySelector('.eo_play')
    ?.dispatchEvent(new MouseEvent('click', { bubbles: true }));
  await settle();
  expect([sent('tleave'), sent('tjoin')]).toEqual([
    `<table id="345" room="1" handle="${GAME}"/>`,
    `<table id="400" room="1" handle="${GAME}"/>`,
  ]);
  expect(club.find('.vmcl_win .eo_tables_list')).toBeNull();
  // the seat is taken: the player is at no table now, and sees the room
  answer('tjoin', '<error code="101108"/>', 101108);
  expect([box(), sent('renter')]).toEqual(['За этим столом уже нет мест.', `<room id="1" handle="${GAME}"/>`]);
});

test('players of a card game for more than two must not write to each other', async () => {
  await signIn();
  await sitDown();
  factory.games[0].isFree = false;
  expect(['77', '78', '99'].map((uid) => tab.isBlockGamePrivatMess(uid))).toEqual([true, false, false]);
  factory.games[0].isFree = true;
  expect(tab.isBlockGamePrivatMess('77')).toBe(false);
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

test('a table chat that is refused says so and asks again; a refused line is told', async () => {
  await signIn();
  await sitDown();
  const text = (): string | undefined => club.find('.vmcl_lobby_tab_game .eo_chat_text')?.textContent;
  vi.useFakeTimers();
  answer('subscribe', '<error code="5"/>', 5);
  expect(text()).toContain('не отвечает');
  vi.advanceTimersByTime(5000);
  answer('subscribe', '<users/><history/>');
  expect(text()).toBe('');
  club.find('.vmcl_lobby_tab_game .eo_input_text')?.append('привет');
  vi.spyOn(CTBaseConst, 'sendChatMess').mockReturnValue(true);
  click('.vmcl_lobby_tab_game .eo_chat_send');
  answer('message', '<error code="5"/>', 5);
  expect(text()).toContain('не принял ваше сообщение: «привет»');
});
