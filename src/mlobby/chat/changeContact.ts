import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CVLobby } from '../CVLobby';
import { showBox } from '../lobbyWindows';

/**
 * Puts a player on the friends list, or with `friend` false on the black list; with `add` false takes the player off it.
 * A guest has to sign in first. What costs a friend asks first: one who is away can't be found again.
 */
export function changeContact(view: CVLobby, uid: string, friend: boolean, add: boolean): void {
  const user = view.lobby().user;
  const change = (): void => (add ? user?.doAddContact(uid, friend) : user?.doDelContact(uid, friend));
  if (!user?.isLogin) view.beginAuthorization();
  else if (user.isFriend(uid) && !(friend && add)) {
    const { LOBBY_WINDOW_BUTTON_YES: ok, LOBBY_WINDOW_BUTTON_NO: cancel } = CELanguageConst;
    const name = add ? CELanguageConst.COMMENT_LOBBY_ADD_BLACK : CELanguageConst.COMMENT_LOBBY_DEL_FRIEND;
    showBox(view, { name, text: user.m_contacts?.get(uid)?.m_nick ?? '', ok, cancel, onOk: change });
  } else change();
}
