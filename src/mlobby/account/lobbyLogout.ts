import { CTAndroidAPI } from '../../android/CTAndroidAPI';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTTimerEvent } from '../../overall/events/CTTimerEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { showWait } from '../lobbyErrors';
import { closeWindows, showBox } from '../lobbyWindows';
import { forgetKeptSignIn } from './lobbyLogin';
import { showSignedOut } from './lobbyUser';

export function onClickLogOut(view: CVLobby): void {
  if (!view.lobby().user?.isLogin) return;
  showBox(view, {
    name: CELanguageConst.LOBBY_NAME_WINDOW_WARNING,
    text: CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_SYSTEM_EXIT_WARNING),
    cancel: CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL,
    onOk: view.setClickLogOutUser,
  });
}

export function setClickLogOutUser(view: CVLobby): void {
  showSignedOut(view);
  view.m_state = CVLobbyConst.STATE_LV_EXIT;
  forgetKeptSignIn(view); // the connection may be lost before the pause is over
  if (isWebSite()) view.lobby().getShared().forgetPass();
  view.m_return.forget();
  view.lobby().doLogout();
  view.layerModal().clearDialogs();
  showWait(view);
  view.m_timer_exit.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(view, view.sendLogOutUser));
  view.m_timer_exit.start();
}

/** There whoever uses the device next could play as this player; an application or a network knows its own. */
function isWebSite(): boolean {
  return !CTBaseConst.isSocials() && !CTBaseConst.isPlatformAndroidApp() && !CTBaseConst.isPlatformYandexApp();
}

/** A new session begins in the page, in which nobody is signed in. */
export function sendLogOutUser(view: CVLobby): void {
  view.dispatchEvent(new CTEvent(CVLobbyConst.EVENT_CLICK_ALLRECONNECT));
  view.layerModal().clearDialogs();
  if (CTBaseConst.isPlatformAndroidApp()) CTAndroidAPI.calcExitApp();
  else showBox(view, { text: CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_SYSTEM_EXIT_GOODLICKE) });
}

/** The session ends: nothing of the player stays on the screen. */
export function leaveAccount(view: CVLobby): void {
  showSignedOut(view);
  view.m_timer_exit.reset();
  view.m_user_tools?.stopTimer();
  closeWindows(view);
  view.m_win_refund = null;
  view.m_win_refund_coins = null;
  view.m_win_authorization = null;
  view.m_win_registr = null;
  view.m_win_restore_key = null;
  view.m_win_message = null;
  view.m_fun_end_authoriz = null;
  view.m_login_waiting = null;
  view.m_login_sent = null;
}
