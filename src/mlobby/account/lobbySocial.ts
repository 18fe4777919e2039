import { CTBaseConst } from '../../base/CTBaseConst';
import { CEWinAuthorization } from '../../overall/elements/account/CEWinAuthorization';
import { CTDemand } from '../../overall/object/CTDemand';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { CTSiteSignIn } from '../social/site/CTSiteSignIn';
import type { ISiteNetwork } from '../social/site/ISiteNetwork';
import { stayGuest } from '../social/stayGuest';

/** By the kind of sign-in. The code for a network is fetched when somebody signs in through it. */
const NETWORKS: ReadonlyMap<string, CTDemand<ISiteNetwork>> = new Map<string, CTDemand<ISiteNetwork>>([
  [CTBaseConst.SOCIAL_LOGIN_VK, new CTDemand(() => import('../social/site/vkLogin'))],
  [CTBaseConst.SOCIAL_LOGIN_ML, new CTDemand(() => import('../social/site/mailLogin'))],
  [CTBaseConst.SOCIAL_LOGIN_FB, new CTDemand(() => import('../social/site/facebookLogin'))],
  [CTBaseConst.SOCIAL_CLIENT_YA, new CTDemand(() => import('../social/site/yandexLogin'))],
]);

/** With `auto` the network is only asked for a login that it has. */
export function socialUsersLogin(view: CVLobby, type: string, auto: boolean): void {
  if (type === CVLobbyConst.FASTREG_CONVERT) {
    if (view.lobby().user?.isLogin) view.startFRegConvert();
    return;
  }
  if (view.m_st_social_login || view.lobby().user?.isLogin) return;
  if (type === CEWinAuthorization.FASTREG_USER) {
    view.onShowRegistrationEx(true);
    return;
  }
  const network = NETWORKS.get(type);
  // a request that is out would be answered in the name of the wrong network
  if (!network || view.lobby().user?.m_fsigning_in) return;
  view.m_st_social_login = new CTSiteSignIn(view, type, auto);
  view.m_st_social_login.start(network);
}

/** Gives the sign-in through a network up; the player goes on as a guest. */
export function cancelSocialUsersLogin(view: CVLobby): void {
  view.m_st_social_login?.destroy();
  if (!view.m_win_authorization?.parent) view.m_fun_end_authoriz = null; // the window has gone for this sign-in
  if (CTBaseConst.isSocialsLogin()) CTBaseConst.SOCIAL_CLIENT = '';
  stayGuest(view);
}
