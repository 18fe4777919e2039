import { CElementsConst } from '../../elements/CElementsConst';
import type { CTNode } from '../../object/CTNode';
import { childNode } from '../requestNode';
import type { CTUser } from './CTUser';

/** Takes the tournament tickets of a sign-in answer, and lets every screen ask for them. */
export function readTickets(user: CTUser, data: CTNode): void {
  const tickets = new Map<string, number>();
  for (const ticket of data.getNodes('bilets.bl') ?? []) {
    const id = ticket.getAttr('id');
    tickets.set(id, (tickets.get(id) ?? 0) + 1);
  }
  user.m_bilets = tickets;
  CElementsConst.initFunIsBilet((id) => user.isBilet(id));
  if (tickets.size > 0) user.dispatchEvent(CElementsConst.EVENT_BILETS_CHANGE);
}

/** The server gave or took one ticket. Only the first and the last of an id change what the player may enter. */
export function changeTicket(user: CTUser, push: CTNode, add: boolean): void {
  const ticket = childNode(push, 'bilet');
  if (!user.m_bilets || !ticket) return;
  const id = ticket.getAttr('id');
  const before = user.m_bilets.get(id) ?? 0;
  const count = Math.max(before + (add ? 1 : -1), 0);
  if (count > 0) user.m_bilets.set(id, count);
  else user.m_bilets.delete(id);
  if (before > 0 !== count > 0) user.dispatchEvent(CElementsConst.EVENT_BILETS_CHANGE);
}
