import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestLobby } from '../../../base/TestLobby';
import { TestGame } from '../../../mlobby/games/TestGame';
import { CVLayer } from '../../../visuals/CVLayer';
import { CElementsConst } from '../../elements/CElementsConst';
import { CTEvent } from '../../events/CTEvent';
import type { CTUserInfo } from '../CTUserInfo';
import { CTControlGame, type TGameUserAdd, type TGameUsers } from './CTControlGame';

const PATH = '/durak_podkidnoy/1/7/';
const CONTEXT = `<table id="7" places="4"><users><user uid="5" nick="Anna"/><user uid="6" nick="Max"/></users>
  <watchers><user uid="8" nick="Eva"/></watchers></table>`;

let club: TestLobby;
let game: TestGame;
let host: CTControlGame;
const heard: string[] = [];

const names = (users: CTUserInfo[]): string => users.map((user) => user.m_nick).join('+');
const push = (method: string, xml = ''): void => club.account.push(PATH + method, xml);
const answer = (method: string, xml = '', error = 0): void => club.account.answer(method, `<msc>${xml}</msc>`, error);

beforeEach(() => {
  club = TestLobby.opened();
  club.account.user.doLogin('anna', 'secret', '1');
  club.account.answer('author', '<ok><user id="5" limit="1"/></ok>');
  game = new TestGame('durak_podkidnoy');
  game.init(document.createElement('p'), new Map());
  const tableIO = club.account.user.session.handler(PATH);
  if (!tableIO) throw new Error('no handler');
  host = new CTControlGame('durak_podkidnoy', 1, tableIO, game, club.lobby);
  heard.length = 0;
  const texts: Record<string, (context: never) => string> = {
    event_update_list_users: ({ m_pl, m_vi }: TGameUsers) => `${names(m_pl)} | ${names(m_vi)}`,
    event_update_list_add: ({ m_pl, m_obj }: TGameUserAdd) => `${m_pl ? 'player' : 'watcher'} ${m_obj.m_nick}`,
    event_update_list_del: (user: CTUserInfo) => `no ${user.m_nick}`,
  };
  for (const type of Object.values(CTControlGame).filter(
    (value) => typeof value === 'string' && value.startsWith('event'),
  )) {
    const note = (event: CTEvent<never>) => heard.push(texts[type]?.(event.context) ?? type);
    host.addEventListener(type, CTEvent.CBind(null, note));
  }
  host.addEventListener(
    CElementsConst.EVENT_EXIT,
    CTEvent.CBind(null, () => heard.push('exit')),
  );
  host.addEventListener(
    'event_game_error',
    CTEvent.CBind(null, (event: CTEvent) => heard.push(`lost ${event.context}`)),
  );
});

afterEach(() => {
  host.destroy();
  club.destroy();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

function run(replace = false): void {
  host.run(new CVLayer(document.createElement('div')), false, replace);
}

test('the host knows who is at the table, one entry for each', () => {
  run();
  answer('gready', CONTEXT);
  push('tupdate', '<wr_add><user uid="9" nick="Leo"/></wr_add><wr_del><user uid="8"/></wr_del>');
  // a spectator takes a seat: the new entry may come before the old one goes
  push('tupdate', '<pl_add><user uid="9" nick="Leo"/><place id="3"/></pl_add><wr_del><user uid="9"/></wr_del>');
  push('tupdate', '<pl_set><user uid="6" nick="Maxim"/></pl_set><pl_del><user uid="77"/></pl_del><noise/>');
  expect(heard).toEqual([
    'Anna+Max | Eva',
    'event_update_convention',
    'watcher Leo',
    'no Eva',
    'no Leo',
    'player Leo',
    'no Max',
    'player Maxim',
  ]);
  expect([host.isPlayer(9), host.isPlayer('8')]).toEqual([true, false]);
});

test('whoever moves between seat and spectators by an own request is listed there', () => {
  run();
  answer('gready', CONTEXT);
  host.sendToServer('pr_to_wr');
  answer('pr_to_wr', '<user uid="5" nick="Anna"/>');
  expect([host.isPlayer(5), heard.slice(-2)]).toEqual([false, ['no Anna', 'watcher Anna']]);
});

test('a removed player leaves freely, and nothing else of that message counts', () => {
  run();
  answer('gready', CONTEXT);
  game.isFree = false;
  expect(host.isExit()).toBe(false);
  push('tupdate', '<pl_del><user uid="5"/></pl_del><pl_del><user uid="6"/></pl_del>');
  expect([host.isExit(), heard.at(-1), game.heard]).toEqual([true, 'event_player_del', ['tupdate']]);
});

test('the server opens and closes the list of the other tables', () => {
  run();
  push('gbegin');
  push('rnotify');
  host.sendNotify();
  answer('getnotify', '<tables/>');
  host.sendNotify();
  answer('getnotify', '<error code="1"/>', 1);
  expect(heard).toEqual(['event_lock_tables', 'event_unlock_tables', 'event_msg_data_tables', 'event_lock_tables']);
  expect(game.heard).toEqual(['gbegin', 'rnotify']);
});

test.each([
  [false, ['gready']],
  [true, ['greplace', 'gready']],
])('a table is lost when all its opening requests are refused (comes back: %s)', (replace, methods) => {
  run(replace);
  for (const method of methods) {
    expect(heard).toEqual([]);
    answer(method, '<error code="9"/>', 9);
  }
  expect(heard).toEqual(['lost 9']);
});

test('a table that keeps silent is lost too, one that has answered is not', () => {
  vi.useFakeTimers();
  run();
  vi.advanceTimersByTime(15_000);
  expect(heard).toEqual(['lost 7']);
  answer('gready', CONTEXT);
  vi.advanceTimersByTime(60_000);
  expect(heard.filter((text) => text.startsWith('lost'))).toHaveLength(1);
});

test.each([
  [1, ['event_game_events', 'event_unvisible_tables'], 'Вас зовут играть'],
  [2 + 4, ['event_game_events'], 'Ваш ход'],
  [4, ['event_game_events'], 'За столом ждут вашего ответа'],
  [8, [], undefined],
])('attention flags %i', (flags, events, title) => {
  const blink = vi.spyOn(CElementsConst, 'sendEventSwithcSatetJS').mockReturnValue();
  vi.spyOn(CElementsConst, 'isActiveFlashWindow').mockReturnValue(false);
  host.sendGameEvents(flags);
  expect([heard, blink.mock.calls[0]?.[0]]).toEqual([events, title]);
});

test('a new player may sit down in a room that asks for no rating', () => {
  expect([host.isRatingRoom(), heard]).toEqual([true, []]);
});

test('what a game stores lies under its name', () => {
  host.saveSharedGame({ sort: 1 });
  expect([host.getSharedGame(), club.shared.getGameData('durak_podkidnoy')]).toEqual([{ sort: 1 }, { sort: 1 }]);
});

test('nothing outlives the stay', () => {
  const removed = vi.spyOn(window, 'removeEventListener');
  run();
  host.exit();
  host.destroy();
  push('gbegin');
  expect([heard, game.heard, host.getConvention()]).toEqual([[], ['close', 'close'], null]);
  expect(removed).toHaveBeenCalledWith('resize', expect.anything());
});
