import type { CVLobby } from '../CVLobby';

/**
 * Puts a player on the friends list, or with `friend` false on the black list; with `add` false takes the player off it.
 * A guest has to sign in first.
 */
export function changeContact(view: CVLobby, uid: string, friend: boolean, add: boolean): void {
  const user = view.lobby().user;
  if (!user?.isLogin) view.beginAuthorization();
  else if (add) user.doAddContact(uid, friend);
  else user.doDelContact(uid, friend);
}
