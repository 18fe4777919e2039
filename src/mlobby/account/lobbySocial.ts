import { CTBaseConst } from '../../base/CTBaseConst';
import { CEWinAuthorization } from '../../overall/elements/account/CEWinAuthorization';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { notOffered } from '../notOffered';
import { unlistenAnswer } from './lobbyAutoLogin';

export function socialUsersLogin(view: CVLobby, type: string, _auto: boolean): void {
  if (type === CVLobbyConst.FASTREG_CONVERT) {
    if (view.lobby().user?.isLogin) view.startFRegConvert();
    return;
  }
  if (view.m_st_social_login || view.lobby().user?.isLogin) return;
  if (type === CEWinAuthorization.FASTREG_USER) {
    view.onShowRegistrationEx(true);
    return;
  }
  notOffered(`sign-in through "${type}"`);
  view.cancelSocialUsersLogin();
}

/** Gives the sign-in through a network up; the player goes on as a guest. */
export function cancelSocialUsersLogin(view: CVLobby): void {
  unlistenAnswer(view);
  if (CTBaseConst.isSocialsLogin()) CTBaseConst.SOCIAL_CLIENT = '';
  view.m_st_social_login = '';
  view.m_user_tools?.unLock();
  view.m_navigator_game?.loadFirstRoom();
}
