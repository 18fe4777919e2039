/*
 * Drives CTUpdaterHandlers through a TestHandler in place of the server: `answer` replies to a
 * request, `push` delivers a command. What arrives passes through readHands into the known games,
 * and the tests look at their rooms, the map of game codes and the recorded events. Several cases
 * turn on when the updater first counts as in, which differs for a full list, a partial update and
 * a refusal.
 */
import { expect, test } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { CTHandlerData } from '../games/CTHandlerData';
import { TestHandler } from '../TestHandler';
import { CTUpdaterHandlers } from './CTUpdaterHandlers';

const DURAK = 'durak_podkidnoy';
const LIST = `<msc id="3"><ok><hands><hand name="${DURAK}" id="1">
  <room id="1" rate="0" kind="1" game="11" users="14" play="9" see="2"/>
  <room id="2" rate="100" kind="1" game="11" users="3" play="2" see="0"/></hand>
  <hand name="unknown" id="9"><room id="1" game="90"/></hand></hands></ok></msc>`;
const UPDATE = `<csc><hands><hand name="${DURAK}" id="1"><room id="2" rate="50" game="11" users="5"/></hand></hands></csc>`;

function openUpdater(owns = false) {
  const handler = new TestHandler();
  const game = new CTHandlerData(DURAK);
  const codes = new Map<string, string>();
  const updater = new CTUpdaterHandlers(handler, new Map([[DURAK, game]]), codes, owns);
  const told: [string, unknown][] = [];
  const note = CTEvent.CBind(null, (event: CTEvent) => told.push([event.type, event.context]));
  // event_list_fail is not recorded, so a refused list leaves `told` empty.
  for (const type of ['event_change_in', 'event_change_update', 'event_lobby_drop', 'event_lobby_timeout']) {
    updater.addEventListener(type, note);
  }
  return { handler, game, codes, updater, told };
}

test('the list is asked for once and fills the known games', () => {
  const { handler, game, codes, updater, told } = openUpdater();
  updater.setIn();
  updater.setIn();
  expect(handler.sent).toEqual([{ id: 1, method: 'hlist', request: '<room currency="all" type="all"/>' }]);
  handler.answer('hlist', LIST);
  expect(told).toEqual([['event_change_in', null]]);
  expect(updater.isIn()).toBe(true);
  expect(game.m_rooms.map((room) => [room.m_id, room.m_userCount, room.m_currency])).toEqual([
    [1, 14, 'fun'],
    [2, 3, 'fun'],
  ]);
  // Both rooms play game 11 and share one key; the unknown hand is skipped before its game 90
  // could be stored.
  expect([...codes]).toEqual([['g_11', DURAK]]);
});

test('an update changes the counts, and a new rate the groups of rooms', () => {
  const { handler, game, told } = openUpdater();
  // The only known game has rooms after this push, so the update opens the lobby although setIn
  // was never called.
  handler.push('lupdate', LIST);
  // Room 2 drops from rate 100 to 50, which makes readHands call generateStructRate again.
  handler.push('lupdate', UPDATE);
  expect(told.map(([type]) => type)).toEqual(['event_change_in', 'event_change_update']);
  expect(game.m_rooms[1].m_userCount).toBe(5);
  expect(game.getRateRoom(2)).toBe(50);
});

test.each([
  ['is not taken for the list', LIST, 0],
  ['has to do when the list is refused', '<msc><error code="5"/></msc>', 5],
])('an update that names one game of several %s', (_name, answer, error) => {
  const handler = new TestHandler();
  const games = [DURAK, 'durak_prostoy'].map((name): [string, CTHandlerData] => [name, new CTHandlerData(name)]);
  const updater = new CTUpdaterHandlers(handler, new Map(games), new Map());
  // durak_prostoy still has no rooms, so this update alone does not open the lobby.
  handler.push('lupdate', UPDATE);
  expect(updater.isIn()).toBe(false);
  updater.setIn();
  // LIST names no durak_prostoy either, but an answer to the request counts as complete. With
  // error 5, the rooms from UPDATE are enough.
  handler.answer('hlist', answer, error);
  expect(updater.isIn()).toBe(true);
});

test('after a refusal the list can be asked for again', () => {
  const { handler, updater, told } = openUpdater();
  updater.setIn();
  handler.answer('hlist', '<msc><error code="5"/></msc>', 5);
  // The refusal has reset m_asked, so this call gets past the guard in setIn.
  updater.setIn();
  expect(handler.sent).toHaveLength(1);
  expect(told).toEqual([]);
});

test.each([
  ['ldrop', '<csc><session id="7" ip="10.0.0.1"/></csc>', 'event_lobby_drop', { m_id: '7', m_ip: '10.0.0.1' }],
  ['ldrop', '<csc/>', 'event_lobby_drop', { m_id: '', m_ip: '' }],
  ['ltimeout', '<csc/>', 'event_lobby_timeout', null],
])('%s %s ends the lobby', (method, xml, type, context) => {
  const { handler, told } = openUpdater();
  // onCommand passes everything but lupdate to readEnd, which fills in empty strings when there is
  // no session element.
  handler.push(method, xml);
  expect(told).toEqual([[type, context]]);
});

test.each([false, true])('once cleared it hears nothing; the handler ends with it when owned: %s', (owns) => {
  const { handler, updater, told } = openUpdater(owns);
  updater.clear();
  expect(handler.isDestroy()).toBe(owns);
  handler.push('lupdate', LIST);
  expect(told).toEqual([]);
});
