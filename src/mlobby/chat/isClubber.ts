import type { CTUser } from '../../overall/struct/user/CTUser';

/** Days and coins that stand for a paid status. */
const DAYS = 3;
const COINS = 2000;

/** The club room is for signed-in players who have paid, are rich or have been here for some days. */
export function isClubber(user: CTUser | null): boolean {
  if (!user?.isLogin) return false;
  return user.isClubUp() || user.getBalanceFun() >= COINS || user.m_curday >= DAYS;
}
