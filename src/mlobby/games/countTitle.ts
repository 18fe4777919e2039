import type { CTTitle } from '../../overall/struct/navigator/CTTitle';

/** Adds up who is in the rooms of a title's games. */
export function countTitle(title: CTTitle): void {
  const rooms = title.getHandlers().flatMap((handler) => handler.m_rooms);
  title.m_active = rooms.length > 0;
  title.m_usersc = rooms.reduce((sum, room) => sum + room.m_userCount, 0);
  title.m_see = rooms.reduce((sum, room) => sum + room.m_see, 0);
  title.m_play = rooms.reduce((sum, room) => sum + room.m_playCount, 0);
}
