import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt, readText } from '../../overall/struct/requestNode';
import type { CTPlaceGame } from './CTPlaceGame';
import { CTTableConst } from './CTTableConst';
import type { CTTableGame } from './CTTableGame';

/*
 * Who sits where at a table. The own seat is always drawn in front: the seats' views are rotated, the seats keep their
 * numbers.
 */

/** The position `delta` steps on from `pos` on a ring. */
export function circleLen(pos: number, len: number, delta = 1): number {
  const next = pos + (delta % len);
  if (next >= len) return next - len;
  return next < 0 ? next + len : next;
}

/** Goes through the seats that the nodes of players name. A visit that gives false skips the player's other seats. */
export function eachPlace(
  table: CTTableGame,
  users: readonly CTNode[] | null,
  visit: (user: CTNode, place: CTNode, seat: CTPlaceGame) => unknown,
): void {
  for (const user of users ?? []) {
    for (const place of user.getNodes('place') ?? []) {
      const seat = table.getPlace(readInt(place, 'id') - 1);
      if (seat && visit(user, place, seat) === false) break;
    }
  }
}

export function isSitLocked(table: CTTableGame): boolean {
  return table.isGameRun() || table.m_base.isTurnir();
}

export function findRotation(table: CTTableGame, users: CTNode): number {
  table.m_watcher = true;
  const self = table.m_base.getUID();
  if (self <= 0) return -1;
  for (const user of users.getNodes('user') ?? []) {
    if (readInt(user, 'uid') !== self) continue;
    table.m_watcher = false;
    const places = user.getNodes('place');
    if (places?.length === 1) return readInt(places[0], 'id') - 1;
  }
  return -1;
}

export function rotationPlaces(table: CTTableGame, index: number): boolean {
  const first = table.getPlace(index);
  if (!first || first.getPlaceV().getPos() === 0) return false;
  for (const [i, seat] of table.m_places.entries()) {
    const view = table.m_table_v.getPlaceV(circleLen(i, table.m_places.length, -index));
    seat.setPlaceV(view);
    view.setPlace(seat);
  }
  return true;
}

export function userJoinToPlace(user: CTNode, seat: CTPlaceGame): void {
  seat.m_nick = readText(user, 'nick');
  seat.m_icon = user.getAttr('icon');
  seat.m_status = user.getAttr('status');
  seat.m_things = user.getAttr('things');
  seat.userJoin(readInt(user, 'uid'));
}

/** A player takes the seats that stand beside their node. */
export function addPlaces(table: CTTableGame, data: CTNode): void {
  const user = childNode(data, 'user');
  const uid = user ? readInt(user, 'uid') : 0;
  if (!user || uid <= 0) return;
  const places = data.getNodes('place') ?? [];
  const self = uid === table.m_base.getUID() && places.length === 1 ? readInt(places[0], 'id') - 1 : -1;
  for (const place of places) {
    const seat = table.getPlace(readInt(place, 'id') - 1);
    if (!seat || seat.m_uid === uid) continue;
    table.userJoinToPlace(user, seat);
    if (self !== 0) table.updatePlace(seat.getId());
  }
  if (self <= 0) return;
  table.rotationPlaces(self);
  table.updatePlacesV();
}

export function delPlaces(table: CTTableGame, user: CTNode): void {
  const uid = readInt(user, 'uid');
  for (const seat of table.m_places) {
    if (seat.isFree() || seat.m_uid !== uid) continue;
    table.userLeavePlace(user, seat);
    table.updatePlace(seat.getId());
  }
}

/** Watchers see free seats too. */
export function updatePlace(table: CTTableGame, index: number): void {
  const seat = table.getPlace(index);
  if (!seat) return;
  const view = seat.getPlaceV();
  view.updatePlace();
  view.showPlace(table.m_watcher || !seat.isFree());
  if (!table.m_watcher && isSitLocked(table)) view.enabledSit(false);
}

/** Players come and go. */
export function receiveUpdate(table: CTTableGame, data: CTNode): void {
  for (const action of data.getChildren() ?? []) {
    const user = childNode(action, 'user');
    if (!user) continue;
    // The own seat comes with the answer to the request for it.
    const isSelf = readInt(user, 'uid') === table.m_base.getUID();
    if (action.isName('pl_add') && !isSelf) table.addPlaces(action);
    if (!action.isName('pl_del')) continue;
    table.delPlaces(user);
    if (!table.isGameRun() && !isSelf) table.addState(CTTableConst.STATE_JOIN);
  }
}
