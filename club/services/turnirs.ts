import type { Session } from '../Session';
import { becomePlayer, becomeWatcher, bet, comeBack, enter, leave } from '../tournaments/entries';
import { describeConditions, describeOne, getReady, leaveTable, watchTable } from '../tournaments/tableRequests';
import { writeList } from '../tournaments/writeTournament';
import type { XmlNode } from '../wire/XmlNode';
import { byHttp, bySocket, type Service } from './Service';

export const turnirs: Service = new Map([
  ['in_turs', bySocket(list)],
  ['lturs', bySocket(list)],
  ['history', byHttp(({ club }) => [writeList(club.tournaments.history)])],
  ['chempions', byHttp(({ club }) => club.tournaments.championships.map((one) => one.describe()))],
  ['getconv', bySocket(describeConditions)],
  ['in_turnir', bySocket(enter)],
  ['inf_tur', bySocket(comeBack)],
  ['out_turnir', bySocket(leave)],
  ['wt_to_pl', bySocket(becomePlayer)],
  ['pl_to_wt', bySocket(becomeWatcher)],
  ['tote_st', bySocket((session, request) => bet(session, request, false))],
  ['tote_clst', bySocket((session, request) => bet(session, request, true))],
  ['tinfo', bySocket(describeOne)],
  ['tjoin', bySocket(watchTable)],
  ['tleave', bySocket(leaveTable)],
  ['nextsp', bySocket(getReady)],
]);

/** Later changes follow. */
function list(session: Session): XmlNode[] {
  const { tournaments } = session.club;
  tournaments.addReader(session);
  return [writeList(tournaments.present)];
}
