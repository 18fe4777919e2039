import { CTBaseConst } from '../../base/CTBaseConst';
import type { CVLobby } from '../CVLobby';
import { notOffered } from '../notOffered';

/** Opens a player's profile; a guest has to sign in first. */
export function onShowUserInfo(view: CVLobby, _uid: number, _tab: string, _thing: number): void {
  const isGuest = !view.lobby().user?.isLogin && !CTBaseConst.isSocials() && !CTBaseConst.isPlatformYandexApp();
  if (isGuest) view.beginAuthorization();
  else notOffered('onShowUserInfo');
}

export function onShowLK(view: CVLobby): void {
  view.onShowUserInfo(view.lobby().user?.id ?? 0);
}

export function onCloseLK(_view: CVLobby): void {
  notOffered('onCloseLK');
}

/** A new picture was uploaded. */
export function onUpdateAvatar(view: CVLobby): void {
  view.onUpdateAvatarUser();
}
