/*
 * Follows one room from the answer that lists its tables through a later change to its end.
 * openRoom feeds ANSWER to readTables at once, so each test starts with tables 345 and 340 in the
 * room and one event already recorded.
 */
import { expect, test } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { CTNode } from '../../object/CTNode';
import { CTCacheUsers } from '../CTCacheUsers';
import { CTRoomData } from '../games/CTRoomData';
import { TestHandler } from '../TestHandler';
import { CTUpdaterRoom } from './CTUpdaterRoom';

const ANSWER =
  new CTNode(`<msc id="4"><tables><table id="345" vars="4;77:2,78;;;;;10;0;0;1;30;600"/><table id="340" vars="2"/>
  </tables><users><user uid="77" nick="%c0%ed%ed%e0" icon="3" status="club" rating="120" rg="2"/></users></msc>`);
/**
 * The set names newcomer 81 after the table he sits at, and the deletion includes table 999, which
 * the room never had.
 */
const CHANGE = `<csc><table_set><table id="345" vars="4;77:2,78,81;;;90;"/><user uid="81" nick="Max"/></table_set>
  <table_add><table id="350" vars="2"/></table_add><table_del><table id="340"/><table id="999"/></table_del></csc>`;

function openRoom() {
  const handler = new TestHandler(`/durak_podkidnoy/1/`);
  const room = new CTRoomData();
  const cache = new CTCacheUsers();
  const updater = new CTUpdaterRoom(handler, room, cache);
  const told: unknown[] = [];
  // Table events carry an id as context and are noted by it; change events have none and are noted
  // by type.
  const note = CTEvent.CBind(null, (event: CTEvent) => told.push(event.context ?? event.type));
  const { EVENT_TABLE_SET, EVENT_TABLE_DEL, EVENT_CHANGE_IN, EVENT_CHANGE_UPDATE } = CTUpdaterRoom;
  for (const type of [EVENT_TABLE_SET, EVENT_TABLE_DEL, EVENT_CHANGE_IN, EVENT_CHANGE_UPDATE]) {
    updater.addEventListener(type, note);
  }
  updater.readTables(ANSWER);
  return { handler, room, cache, updater, told };
}

test('the answer to entering a room brings its tables and their players', () => {
  const { room, cache, told } = openRoom();
  expect([...room.m_tables.keys()]).toEqual(['345', '340']);
  expect(cache.isNick('77')?.m_nick).toBe('Анна');
  expect(told).toEqual(['event_change_in']);
});

test('changes reach the tables they name, and newcomers are known by then', () => {
  const { handler, room, cache, told } = openRoom();
  handler.push('rupdate', CHANGE);
  // A Map keeps a key's place when its value is set again, so 345 stays first and 350 is appended.
  expect([...room.m_tables.keys()]).toEqual(['345', '350']);
  expect(room.m_tables.get('345')?.m_players).toEqual(['77', '78', '81']);
  expect(cache.isNick('81')?.m_nick).toBe('Max');
  // slice(1) skips the event from openRoom. 999 brings no event, and the general change comes
  // last.
  expect(told.slice(1)).toEqual(['345', '350', '340', 'event_change_update']);
});

test('the handler of the room ends with it', () => {
  const { handler, updater } = openRoom();
  updater.clear();
  expect(handler.isDestroy()).toBe(true);
});
