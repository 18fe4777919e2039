import { CTBaseConst } from '../../base/CTBaseConst';
import { CEWinAuthorization, type TSignIn } from '../../overall/elements/account/CEWinAuthorization';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CTEvent, type TListener } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTUser } from '../../overall/struct/user/CTUser';
import type { TLoginPlace } from '../../overall/struct/user/CTUserEvents';
import type { CVLobby } from '../CVLobby';
import { closeWindow, openWindow, showBox } from '../lobbyWindows';
import { saveChoice } from './lobbyUser';
import { hideAbsentReport, hideAbsentSignIn } from './offeredAccount';

/** Opens the sign-in window; `fun` runs after a sign-in through it. */
export function beginAuthorization(view: CVLobby, fun: (() => void) | null, login: string): void {
  if (CTBaseConst.isPlatformYandexApp()) {
    view.socialUsersLogin(CTBaseConst.SOCIAL_CLIENT_YA);
    return;
  }
  if (CTBaseConst.isSocials()) return;
  closeAuthorization(view);
  view.m_fun_end_authoriz = fun;
  const win = new CEWinAuthorization(view.load(CEWinAuthorization.DEF_ID_WINDOW_AUTHOR));
  win.initAuth();
  hideAbsentSignIn(win);
  labelAuthorization(win);
  if (login) win.setLP(login);
  win.setSave(view.lobby().getShared().fsave);
  win.addEventListeners(...windowListeners(view));
  view.m_win_authorization = win;
  openWindow(view, win);
}

export function labelAuthorization(win: CEWinAuthorization): void {
  const { AUTHORIZATION_FORGOT, AUTHORIZATION_CREATE_NEW, REGISTRATION_LOGIN, REGISTRATION_PASSWORD } = CELanguageConst;
  const keys = [AUTHORIZATION_FORGOT, AUTHORIZATION_CREATE_NEW, REGISTRATION_LOGIN, REGISTRATION_PASSWORD] as const;
  const [forgot, create, login, password] = keys.map((key) => CELanguageConst.getLanguageStr(key));
  win.updateLanguageAut(forgot, create, login, password);
}

function windowListeners(view: CVLobby): (string | TListener)[] {
  const { EVENT_OK, EVENT_CANCLE, EVENT_LOGIN_CREATE, EVENT_LOGIN_FORGOT } = CElementsConst;
  const types = [EVENT_OK, EVENT_CANCLE, EVENT_LOGIN_CREATE, EVENT_LOGIN_FORGOT];
  return types.flatMap((type) => [type, CTEvent.CBind(view, view.onWinAuthorization)]);
}

/** An answer that is still on its way finds no window then. */
function closeAuthorization(view: CVLobby): void {
  view.m_fun_end_authoriz = null;
  view.m_win_authorization = closeWindow(view.m_win_authorization);
}

export function onWinAuthorization(view: CVLobby, event: CTEvent): void {
  if (event.type === CElementsConst.EVENT_OK) {
    signIn(view, event.context as TSignIn);
    return;
  }
  closeAuthorization(view);
  if (event.type === CElementsConst.EVENT_LOGIN_CREATE) view.onShowRegistration();
  else if (event.type === CElementsConst.EVENT_LOGIN_FORGOT) view.onShowForgotPass();
}

function signIn(view: CVLobby, { m_login, m_pass }: TSignIn): void {
  const user = view.lobby().user;
  const win = view.m_win_authorization;
  if (!user || !win) return;
  const answer = CTEvent.CBind(view, view.onSetWinAuthorization);
  user.addEventListener(CTUser.EVENT_LOGIN, answer);
  if (!user.doLogin(m_login, m_pass, view.m_loc_str)) {
    user.removeEventListener(CTUser.EVENT_LOGIN, answer);
    return;
  }
  view.m_save_pressed = win.getSave();
  view.m_user_tools?.lock();
  win.lock();
}

/** The answer to a sign-in through the window, which the player may have closed meanwhile. */
export function onSetWinAuthorization(view: CVLobby, event: CTEvent<TLoginPlace | null>): void {
  const win = view.m_win_authorization;
  const fun = view.m_fun_end_authoriz;
  view.m_user_tools?.unLock();
  view.lobby().user?.removeEventListener(CTUser.EVENT_LOGIN, CTEvent.CBind(view, view.onSetWinAuthorization));
  win?.unLock();
  if (event.error !== 0) {
    view.showAuthorizationError(event.error);
    win?.setLP(null, '');
    return;
  }
  closeAuthorization(view);
  if (!view.showUser()) return;
  fun?.();
  view.onUserLocation(event.context);
  const save = view.m_save_pressed;
  // a browser that remembers nothing yet has not been asked
  if (!save && view.lobby().getShared().isEmpty()) view.userRemember();
  else rememberLater(view, save);
}

/** Remembers or forgets the sign-in once the profile has brought login and password. */
function rememberLater(view: CVLobby, save: boolean): void {
  view.m_save_login_user = save;
  if (view.lobby().user?.isProfile()) saveChoice(view);
}

/** Asks whether to sign in by itself the next time. */
export function userRemember(view: CVLobby): void {
  closeWindow(view.m_cur_dialog);
  view.m_cur_dialog = showBox(view, {
    text: CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_WINDOW_REMEMBER_USER),
    ok: CELanguageConst.LOBBY_WINDOW_BUTTON_YES,
    cancel: CELanguageConst.LOBBY_WINDOW_BUTTON_NO,
    onOk: () => view.onUserClickRemember(new CTEvent(CElementsConst.EVENT_OK)),
    onCancel: () => view.onUserClickRemember(new CTEvent(CElementsConst.EVENT_CANCLE)),
  });
}

export function onUserClickRemember(view: CVLobby, event: CTEvent): void {
  view.m_cur_dialog = null;
  if (event.type === CElementsConst.EVENT_OK) rememberLater(view, true);
}

export function showAuthorizationError(view: CVLobby, error: number): void {
  if (error === 0) return;
  CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
  if (error === CTUser.ERROR_AUTHORIZATION_BLOCK) {
    showBlocked(view);
    return;
  }
  const text = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_ERROR_AUTHORIZATION);
  showBox(view, { name: CELanguageConst.LOBBY_NAME_WINDOW_ERROR, text });
}

/** A blocked account can only write to the club. */
export function showBlocked(view: CVLobby): void {
  const [name, text, report] = [
    CELanguageConst.LOBBY_NAME_WINDOW_ERROR,
    CELanguageConst.LOBBY_ERROR_AUTHORIZATION_BLOCK,
    CELanguageConst.LOBBY_MESSAGE_REPORT,
  ].map((key) => CELanguageConst.getLanguageStr(key));
  const win = new CEDialogWinBase(view.load(CElementsConst.VM_DIALOG_WIN_BASE));
  win.initBase(name, text, true, report, '', 0, 0, false, CTEvent.CBind(view, view.onSendSupport));
  hideAbsentReport(win);
  openWindow(view, win);
  view.layerCommon().style.filter = 'blur(10px)';
}
