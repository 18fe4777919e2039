import { CNConst } from '../../overall/network/CNConst';
import type { TOutcome } from '../../overall/struct/CTRequests';
import { requestNode } from '../../overall/struct/requestNode';
import type { IStayHost } from './IStayHost';
import type { TTableEntry } from './TTableEntry';

/** Gives a place back to the server. */
export function tellLeave(host: IStayHost, entry: TTableEntry, id: number): void {
  const table = { id, [entry.m_turnir ? 'tur' : 'room']: entry.m_room, handle: entry.m_handler };
  const onEnd: TOutcome = (error, answer) => {
    if (!error && answer) host.onLeft?.(answer, entry);
  };
  const method = CNConst.METHOD_TABLE_LEAVE;
  host.m_requests.send(method, requestNode('table', table), onEnd, { topic: method });
}
