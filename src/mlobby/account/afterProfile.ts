import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTUser } from '../../overall/struct/user/CTUser';
import type { CVLobby } from '../CVLobby';

/** Runs a little after the profile of the player who signs in is there, or has failed to come. */
export function onceProfile(user: CTUser, then: (error: number) => void): void {
  const run = (error: number): void => {
    CTBaseConst.addFunRunQueryFreeCursor(() => user.isLogin && then(error), null);
  };
  const loaded = CTEvent.CBind(null, ({ error }: CTEvent) => {
    user.removeEventListener(CTUser.EVENT_PROFILE_LOAD, loaded);
    run(error);
  });
  if (user.isProfile()) run(0);
  else user.addEventListener(CTUser.EVENT_PROFILE_LOAD, loaded);
}

/**
 * Does what somebody wanted who had to sign in first. When the club leads them back to a seat that it has kept, that
 * comes first and the wish is dropped.
 */
export function afterProfile(view: CVLobby, wish: () => void): void {
  const { user } = view.lobby();
  if (!user) return;
  onceProfile(user, (error) => {
    if (!error && !user.m_freplace) afterQuestion(view, wish);
  });
}

/** A browser may still ask whether to remember the player, and a game would begin beneath that. */
function afterQuestion(view: CVLobby, wish: () => void): void {
  const { user } = view.lobby();
  const question = view.m_cur_dialog;
  // the box also goes with its session
  const run = (): unknown => user === view.lobby().user && user?.isLogin && wish();
  const later = CTEvent.CBind(null, () => CTBaseConst.addFunRunQueryFreeCursor(run, null));
  if (question?.parent) question.addEventListener(CTEvent.EVENT_DESTROY, later);
  else wish();
}
