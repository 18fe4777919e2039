import type { TListedUser } from '../../overall/elements/people/CEUserRow';

/** The signed-in player first, then by status and nick. 1: the first goes before the other one. */
export function sortChatUsers(one: TListedUser, other: TListedUser): number {
  if (one.self || other.self) return one.self ? 1 : -1;
  const rank = one.user.getCurRangStatus() - other.user.getCurRangStatus();
  if (rank !== 0) return rank > 0 ? 1 : -1;
  return one.user.m_nick <= other.user.m_nick ? 1 : -1;
}
