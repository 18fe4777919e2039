import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTUser } from '../../overall/struct/user/CTUser';

/**
 * Does what somebody wanted who had to sign in first, as soon as their profile is there. When the club leads them back to
 * a seat that it has kept, that comes first and the wish is dropped.
 */
export function afterProfile(user: CTUser, wish: () => void): void {
  const run = (): void => {
    if (user.isLogin && !user.m_freplace) wish();
  };
  const loaded = CTEvent.CBind(null, (event: CTEvent) => {
    user.removeEventListener(CTUser.EVENT_PROFILE_LOAD, loaded);
    if (!event.error) run();
  });
  if (!user.isProfile()) user.addEventListener(CTUser.EVENT_PROFILE_LOAD, loaded);
  else CTBaseConst.addFunRunQueryFreeCursor(run, null); // where the seat is becomes known after the sign-in
}
