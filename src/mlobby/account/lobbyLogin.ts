import { CTBaseConst } from '../../base/CTBaseConst';
import { CEWinAuthorization, type TSignIn } from '../../overall/elements/account/CEWinAuthorization';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CTEvent, type TListener } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { isolateNick } from '../../overall/object/isolateNick';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTUser } from '../../overall/struct/user/CTUser';
import type { TLoginPlace } from '../../overall/struct/user/CTUserConst';
import type { CVLobby } from '../CVLobby';
import { closeWindow, openWindow, showBox } from '../lobbyWindows';
import { afterSignIn } from './afterSignIn';
import { saveChoice } from './lobbyUser';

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
  win.initAuth(CTBaseConst.isPlatformAndroidApp() && view.readCurSign() !== '');
  labelAuthorization(win);
  if (login) win.setLP(login);
  win.setSave(view.lobby().getShared().fsave);
  win.addEventListeners(...windowListeners(view));
  view.m_win_authorization = win;
  openWindow(view, win);
  if (login) win.focusPassword();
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
  view.m_login_waiting = null;
  view.m_win_authorization = closeWindow(view.m_win_authorization);
}

export function onWinAuthorization(view: CVLobby, event: CTEvent): void {
  if (event.type === CElementsConst.EVENT_OK) {
    signIn(view, event.context as TSignIn);
    return;
  }
  const wish = view.m_fun_end_authoriz;
  closeAuthorization(view);
  if (event.type === CElementsConst.EVENT_LOGIN_CREATE) {
    view.m_fun_end_authoriz = wish; // a new account serves it as well
    view.onShowRegistration();
  } else if (event.type === CElementsConst.EVENT_LOGIN_FORGOT) view.onShowForgotPass();
}

function signIn(view: CVLobby, typed: TSignIn): void {
  const user = view.lobby().user;
  const win = view.m_win_authorization;
  if (!user || !win) return;
  const sendLater = () => view.m_login_waiting === typed && signIn(view, typed);
  view.m_login_waiting = afterSignIn(user, sendLater) ? typed : null;
  if (view.m_login_waiting || sendLogin(view, user, typed)) win.lock();
  else win.unLock();
}

function sendLogin(view: CVLobby, user: CTUser, { m_login, m_pass }: TSignIn): boolean {
  const answer = CTEvent.CBind(view, view.onSetWinAuthorization);
  view.m_login_sent = { m_login, m_pass, m_save: view.m_win_authorization?.getSave() ?? false };
  user.addEventListener(CTUser.EVENT_LOGIN, answer);
  user.doLogin(m_login, m_pass, view.m_loc_str);
  if (user.m_fsigning_in) view.m_user_tools?.lock();
  else user.removeEventListener(CTUser.EVENT_LOGIN, answer);
  return user.m_fsigning_in;
}

/** The answer to a sign-in through the window, which the player may have closed meanwhile. */
export function onSetWinAuthorization(view: CVLobby, event: CTEvent<TLoginPlace | null>): void {
  const { m_win_authorization: win, m_login_sent: sent } = view;
  view.m_login_sent = null;
  view.m_user_tools?.unLock();
  view.lobby().user?.removeEventListener(CTUser.EVENT_LOGIN, CTEvent.CBind(view, view.onSetWinAuthorization));
  win?.unLock();
  if (event.error !== 0) {
    view.showAuthorizationError(event.error);
    if (isRefusal(event.error)) win?.setLP(null, '');
    return;
  }
  forgetKeptSignIn(view);
  if (!admitUser(view)) return;
  const { m_login: login = '', m_pass: pass = '', m_save: save = false } = sent ?? {};
  view.m_logindata = { login, pass }; // until the profile has come nobody else knows it
  view.onUserLocation(event.context);
  // a browser that remembers nothing yet has not been asked
  if (!save && view.lobby().getShared().isEmpty()) view.userRemember();
  else rememberLater(view, save);
}

/** The club itself has said no; any other error means that it could not be asked. */
export function isRefusal(error: number): boolean {
  return error === CTUser.ERROR_AUTHORIZATION || error === CTUser.ERROR_AUTHORIZATION_BLOCK;
}

/** The next restart of the session signs in neither whom the last one did nor whom the browser remembers. */
export function forgetKeptSignIn(view: CVLobby): void {
  if (!CTBaseConst.isSocials()) view.m_logindata = { login: '', pass: '' };
}

/**
 * A sign-in has succeeded, by whatever way: the window closes, and what the player opened it for is done, unless that
 * was meant for another account. False when the sign-in was undone.
 */
export function admitUser(view: CVLobby): boolean {
  const user = view.lobby().user;
  const { m_fun_end_authoriz: fun, m_login_waiting: typed } = view;
  const save = view.m_win_authorization?.getSave();
  closeAuthorization(view);
  if (!user || !view.showUser()) return false;
  if (typed && typed.m_login !== user.m_login_last_auth.toLowerCase()) {
    tellWhoIsIn(view, user);
    return true;
  }
  if (typed && save) rememberLater(view, true);
  fun?.();
  return true;
}

/** The nick comes with the profile. */
function tellWhoIsIn(view: CVLobby, user: CTUser): void {
  const tell = (): void => {
    user.removeEventListener(CTUser.EVENT_PROFILE_LOAD, loaded);
    const name = user.m_nick || user.m_login_last_auth;
    const text = CELanguageConst.getLanguageStr(CELanguageConst.AUTHORIZATION_ALREADY);
    showBox(view, { text: text.replace('{nick}', () => isolateNick(name)) });
  };
  const loaded = CTEvent.CBind(view, tell);
  if (user.isProfile()) tell();
  else user.addEventListener(CTUser.EVENT_PROFILE_LOAD, loaded);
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
  const { LOBBY_ERROR_AUTHORIZATION, LOBBY_ERROR_AUTHORIZATION_NO_ANSWER } = CELanguageConst;
  const text = CELanguageConst.getLanguageStr(
    isRefusal(error) ? LOBBY_ERROR_AUTHORIZATION : LOBBY_ERROR_AUTHORIZATION_NO_ANSWER,
  );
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
  openWindow(view, win);
  view.layerCommon().style.filter = 'blur(10px)';
}
