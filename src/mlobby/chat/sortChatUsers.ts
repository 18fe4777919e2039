import type { CEUserElement } from '../../overall/elements/people/CEUserElement';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';

/** The signed-in player first, then by status and nick. 1: the row goes before the other one. */
export function sortChatUsers(row: CEUserElement, other: CEUserElement): number {
  const [user, next] = [row.getData(), other.getData()];
  if (row.isSelf() || other.isSelf()) return row.isSelf() ? 1 : -1;
  if (!(user instanceof CTUserInfo && next instanceof CTUserInfo)) return -1;
  const rank = user.getCurRangStatus() - next.getCurRangStatus();
  if (rank !== 0) return rank > 0 ? 1 : -1;
  return user.m_nick <= next.m_nick ? 1 : -1;
}
