import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTDemand } from '../../overall/object/CTDemand';
import type { CVLobby } from '../CVLobby';
import { stayGuest } from './stayGuest';

// The lobby's part inside the frame of a social network. The code for it is fetched nowhere else.

const SIGN_IN = new CTDemand(() => import('./CVFrameSignIn'));
const INVITATION = new CTDemand(() => import('./inviteFriends'));

/**
 * Asks the network around the client who plays, and signs them in; false outside of a network. `isPressed`: by the
 * login command, which is told of every failure.
 */
export function setRegLogin(view: CVLobby, isPressed: boolean): boolean {
  const user = view.lobby().user;
  if (!CTBaseConst.isSocialsIN() || !user) return false;
  void SIGN_IN.load().then((code) => {
    if (view.lobby().user !== user) return;
    if (code) new code.CVFrameSignIn(view, user, isPressed).start();
    else stayGuest(view, CELanguageConst.LOBBY_ERROR_AUTHORIZATION_NO_ANSWER);
  });
  return true;
}

/** Opens the network's box for invitations; OK can be told whom to invite. */
export function showAddSocialFriends(view: CVLobby, vuid: string): void {
  if (CTBaseConst.isSocialsIN()) view.openScreen(INVITATION, ({ inviteFriends }) => inviteFriends(view, vuid));
}
