import type { CTNode } from '../../object/CTNode';
import type { CTHandlerData } from '../games/CTHandlerData';
import { CTRoomData } from '../games/CTRoomData';
import { readInt } from '../requestNode';

/** Reads the server's list of games into the games that the client knows; others are not played here. */
export function readHands(
  hands: CTNode,
  handlers: ReadonlyMap<string, CTHandlerData>,
  games: Map<string, string>,
): void {
  for (const hand of hands.getNodes('hand') ?? []) {
    const handler = handlers.get(hand.getAttr('name'));
    if (!handler) continue;
    handler.m_id = readInt(hand, 'id');
    let changed = handler.m_ratestruct.length === 0;
    for (const node of hand.getNodes('room') ?? []) {
      if (readRoom(handler, node)) changed = true;
      games.set(`g_${readInt(node, 'game')}`, handler.m_name);
    }
    if (changed) handler.generateStructRate();
  }
}

/** True when the groups of rooms by rating change with it. */
function readRoom(handler: CTHandlerData, node: CTNode): boolean {
  const id = readInt(node, 'id');
  const known = handler.findRoom(id);
  const room = known ?? new CTRoomData();
  const rate = readInt(node, 'rate');
  const changed = !known || room.m_rate !== rate;
  if (!known) handler.m_rooms.push(room);
  room.m_id = id;
  room.m_handle = handler;
  room.m_currency = 'fun';
  room.m_rate = rate;
  room.m_kind = readInt(node, 'kind');
  room.m_gameID = readInt(node, 'game');
  room.m_userCount = readInt(node, 'users');
  room.m_playCount = readInt(node, 'play');
  room.m_see = readInt(node, 'see');
  return changed;
}
