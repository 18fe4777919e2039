import { CNConst } from '../../overall/network/CNConst';
import { requestNode } from '../../overall/struct/requestNode';
import type { IStayHost } from './IStayHost';
import type { TTableEntry } from './TTableEntry';

/** Gives a place back to the server. */
export function tellLeave(host: IStayHost, entry: TTableEntry, id: number): void {
  const table = { id, [entry.m_turnir ? 'tur' : 'room']: entry.m_room, handle: entry.m_handler };
  host.m_requests.tell(CNConst.METHOD_TABLE_LEAVE, requestNode('table', table));
}
