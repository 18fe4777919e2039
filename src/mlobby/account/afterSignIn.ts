import { CTEvent } from '../../overall/events/CTEvent';
import { CTUser } from '../../overall/struct/user/CTUser';

/**
 * One sign-in at a time: while one is unanswered, `next` waits for its answer, and runs after whoever sent it has heard
 * that. False when none is under way.
 */
export function afterSignIn(user: CTUser, next: () => void): boolean {
  if (!user.m_fsigning_in) return false;
  const types = [CTUser.EVENT_LOGIN, CTUser.EVENT_REGISTR];
  const answered = CTEvent.CBind(null, () => {
    for (const type of types) user.removeEventListener(type, answered);
    next();
  });
  for (const type of types) user.addEventListener(type, answered);
  return true;
}
