import { CTConventionData } from '../../overall/convention/CTConventionData';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { MAX_PLACES } from '../../overall/struct/games/CTTableData';
import { childNode, readInt } from '../../overall/struct/requestNode';
import type { CETableGame } from './CETableGame';
import { EVENT_PLACE_JOIN } from './CETableNames';
import type { CTPlaceGame } from './CTPlaceGame';
import { CTTableConst } from './CTTableConst';
import type { CTTableGame } from './CTTableGame';
import { findContext } from './findContext';
import { eachPlace, isSitLocked } from './tableSeats';

/* The whole state of a table, as the server tells it: in the first answer, and after taking or leaving a seat. */

const PARAMS = [
  CTConventionData.NAME_PLACES,
  CTConventionData.NAME_BET,
  CTConventionData.NAME_CHCN,
  CTConventionData.NAME_CHPR,
  CTConventionData.NAME_GTM,
  CTConventionData.NAME_RTM,
  CTConventionData.NAME_TTM,
  CTConventionData.NAME_HASKEY,
  CTConventionData.NAME_KEY,
];

/** Convention, view and seats from the first answer. False when that answer lacks a part. */
export function buildTable(table: CTTableGame, answer: CTNode, sketch: Element): boolean {
  const context = findContext(answer, (searched) => table.m_base.fatalError(searched.toString()));
  if (!context) return false;
  table.parseAtrTable(context.table);
  table.parseOptions(context.params);
  table.parseConvention(context.convention);
  createSeats(table, sketch);
  const self = table.findRotation(context.users);
  eachPlace(table, context.users.getNodes('user'), (user, _place, seat) => table.userJoinToPlace(user, seat));
  if (self > 0) table.rotationPlaces(self);
  table.parsingContext(answer);
  table.m_table_v.updateSysButtons();
  return true;
}

function createSeats(table: CTTableGame, sketch: Element): void {
  const count = CTFunStat.parseIntDef(table.m_convention.m_object.get(CTConventionData.NAME_PLACES));
  table.m_table_v = table.m_base.newTableE() as CETableGame;
  table.m_table_v.addEventListener(EVENT_PLACE_JOIN, CTEvent.CBind(table, table.onPlaceJoin));
  table.m_places = Array.from(
    { length: Math.min(count, MAX_PLACES) },
    (_, i) => table.m_base.newPlaceT(i, table) as CTPlaceGame,
  );
  table.m_table_v.init(table, sketch, table.m_places, table.m_convention);
}

export function parseOptions(into: CTConventionData, params: CTNode): void {
  for (const name of PARAMS) if (params.isAttr(name)) into.setParam(name, params.getAttr(name));
}

export function parseConvention(into: CTConventionData, convention: CTNode): void {
  for (const param of convention.getNodes('param') ?? []) {
    const id = param.getAttr('id');
    if (id) into.setParam(id, param.getAttr('value'));
  }
}

/** Of several words the last one that is known counts. */
export function parseServerState(table: CTTableGame, text: string): void {
  for (const word of text.split(';')) {
    if (word === 'none') table.setState(CTTableConst.STATE_NONE);
    if (word === 'ur_wait' || word === 'wait') table.setState(CTTableConst.STATE_JOIN);
    if (word !== 'rd_run' && word !== 'run') continue;
    table.setState(CTTableConst.STATE_GAME_RUN);
    table.addState(CTTableConst.STATE_ROUND_RUN);
  }
}

/** Does nothing when a part is missing. */
export function parsingContext(table: CTTableGame, answer: CTNode): void {
  const game = childNode(answer, 'game');
  const users = childNode(answer, 'table.users');
  if (!game || !users) return;
  table.parseGame(game);
  if (isSitLocked(table)) for (const seat of table.m_places) seat.getPlaceV().enabledSit(false);
  table.parseUsers(users);
  table.updatePlacesV();
  table.onCommitGame(game);
}

export function parseUser(table: CTTableGame, user: CTNode): void {
  const uid = readInt(user, 'uid');
  eachPlace(table, [user], (_user, place, seat) => {
    if (seat.m_uid !== uid) return;
    seat.timerSet(place);
    seat.endOffer();
    seat.receiveContext(user, place);
  });
}
