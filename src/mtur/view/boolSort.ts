import { sortChatUsers } from '../../mlobby/chat/sortChatUsers';
import type { TListedUser } from '../../overall/elements/people/CEUserRow';
import type { CTTurnirPlayer } from './CTTurnirPlayer';

/**
 * The order of a tournament's players: who still plays, who has left, then the finished by their places; among equals
 * as in a chat. 1: the first goes before the other one.
 */
export function boolSort(one: TListedUser, other: TListedUser): number {
  const [a, b] = [one.user, other.user] as CTTurnirPlayer[];
  const byPlace = Math.max(b.m_finish, 0) - Math.max(a.m_finish, 0);
  return Math.sign(byPlace || Number(b.m_out) - Number(a.m_out)) || sortChatUsers(one, other);
}
