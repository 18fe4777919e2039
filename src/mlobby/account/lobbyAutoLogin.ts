import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTUser } from '../../overall/struct/user/CTUser';
import type { TLoginPlace } from '../../overall/struct/user/CTUserConst';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { showFailure } from '../lobbyWindows';
import { afterSignIn } from './afterSignIn';
import { readSocialCode } from './rememberedSignIn';
import { isRefusal, showBlocked } from './signInErrors';

/** Seconds after which a player whose sign-in the club could not answer is signed in again by themselves. */
const RETRY = 25;

/** The first list of games is there: signs the player in, or shows the first room to a guest. */
export function onInitHandlers(view: CVLobby, event: CTEvent): void {
  begin(view);
  if (CTBaseConst.isSocials()) enterFromNetwork(view, event);
  else if (view.m_logindata) signInAgain(view);
  else if (isFirstStart(view, event) && view.lobby().getShared().fsave) signInRemembered(view);
  else welcome(view, view.openHelloHelpNavigator);
}

/** The same in the Android application. */
export function onInitHandlersMobil(view: CVLobby, event: CTEvent): void {
  begin(view);
  const data = view.m_logindata;
  if (data?.login && data.pass) signInAgain(view);
  else if (!isFirstStart(view, event) || !signInDevice(view)) welcome(view, view.openHelpNavigator);
}

function begin(view: CVLobby): void {
  view.m_user_tools?.unLock();
  view.m_connection.run();
  const game = view.m_return.getGame();
  // before any sign-in: the club brings back only who has not chosen a room yet
  if (game && !view.m_logindata && !CTBaseConst.isSocials()) view.m_navigator_game?.loadFirstRoom(game, false);
}

function isFirstStart(view: CVLobby, event: CTEvent): boolean {
  const isCurrent = event.context === view.m_navigator_game;
  return view.m_state === CVLobbyConst.STATE_LV_RUN && isCurrent && !view.lobby().user?.isLogin;
}

/** The session was restarted inside the page: the same player goes on. */
function signInAgain(view: CVLobby): void {
  const { login = '', pass = '', social_login } = view.m_logindata ?? {};
  if (social_login === '1') view.socialUsersLogin(login, true);
  else if (!sendLogin(view, login, pass)) showFirstRoom(view);
}

/** Remember-me may be on without a password, as after a sign-out: then the player has to give it again. */
function signInRemembered(view: CVLobby): void {
  const shared = view.lobby().getShared();
  const code = readSocialCode(shared);
  if (code) view.socialUsersLogin(code, code !== CTBaseConst.SOCIAL_CLIENT_YA);
  else if (!sendLogin(view, shared.getLogin(), shared.getPass())) {
    showFirstRoom(view);
    // Yandex Games would sign the player in without a question
    if (!CTBaseConst.isPlatformYandexApp() && !isSigningIn(view)) view.beginAuthorization(null, shared.getLogin());
  }
}

function signInDevice(view: CVLobby): boolean {
  const sign = view.readCurSign();
  if (sign) return view.authorizationMobil(sign, false);
  return view.lobby().getShared().fsave && view.startAutoLogin();
}

/** Signs in with what this browser remembers; false when nothing was sent. */
export function startAutoLogin(view: CVLobby): boolean {
  const shared = view.lobby().getShared();
  const code = readSocialCode(shared);
  if (!code) return sendLogin(view, shared.getLogin(), shared.getPass());
  view.socialUsersLogin(code, false);
  return true;
}

function sendLogin(view: CVLobby, login: string, pass: string): boolean {
  const user = view.lobby().user;
  if (!user || !login || !pass) return false;
  if (afterSignIn(user, () => sendLogin(view, login, pass) || showFirstRoom(view))) return true;
  listenAnswer(view);
  const sent = user.doLogin(login, pass, view.m_loc_str);
  if (sent) view.m_user_tools?.lock();
  else unlistenAnswer(view);
  return sent;
}

/** Inside a network's frame the network knows the player. */
function enterFromNetwork(view: CVLobby, event: CTEvent): void {
  const shared = view.lobby().getShared();
  if (!shared.fsave) shared.setFSave(true);
  if (view.m_logindata || isFirstStart(view, event)) {
    listenAnswer(view);
    if (view.setRegLogin()) view.m_user_tools?.lock();
    else {
      unlistenAnswer(view);
      showFirstRoom(view);
    }
    return;
  }
  showFirstRoom(view);
  if (shared.isEmpty()) view.openHelloHelpNavigator();
}

/**
 * A guest sees a room, and over it what they were filling in when the connection was lost, the guide at the first visit or
 * the sign-in window.
 */
function welcome(view: CVLobby, guide: () => void): void {
  const lobby = view.lobby();
  view.m_navigator_game?.loadFirstRoom();
  if (view.m_forms.reopen() || isSigningIn(view)) return;
  if (view.m_kept.isFirstVisit && lobby.getUrlParam('faut') !== '1') guide();
  else view.beginAuthorization(null, view.m_kept.newLogin);
}

/** Over a slow line somebody is faster than the list of games: nothing opens over what they fill in. */
const isSigningIn = (view: CVLobby): boolean => !!(view.m_win_authorization ?? view.m_win_registr);

/** After a lost connection: that of the game from before, and over it the tab that was open. */
function showFirstRoom(view: CVLobby): void {
  view.m_navigator_game?.loadFirstRoom(view.m_return.getGame());
  view.m_return.showTab();
  view.m_forms.reopen();
}

export function listenAnswer(view: CVLobby): void {
  const answer = CTEvent.CBind(view, view.onAutoAuthorization);
  view.lobby().user?.addEventListener(CTUser.EVENT_LOGIN, answer);
  view.lobby().user?.addEventListener(CTUser.EVENT_REGISTR, answer);
}

/** Also when the sign-in is given up: else the next one would be answered twice. */
export function unlistenAnswer(view: CVLobby): void {
  const answer = CTEvent.CBind(view, view.onAutoAuthorization);
  view.lobby().user?.removeEventListener(CTUser.EVENT_LOGIN, answer);
  view.lobby().user?.removeEventListener(CTUser.EVENT_REGISTR, answer);
}

/** The answer to every sign-in that began without the window. */
export function onAutoAuthorization(view: CVLobby, event: CTEvent<TLoginPlace | null>): void {
  view.m_user_tools?.unLock();
  unlistenAnswer(view);
  if (event.error !== 0) {
    onRefused(view, event.error);
    return;
  }
  const isNew = event.type === CTUser.EVENT_REGISTR;
  if (isNew) view.m_social.setNew(true);
  if (!view.m_sign_in.admit()) return;
  if (isNew || !view.onUserLocation(event.context)) showFirstRoom(view);
  const user = view.lobby().user;
  if (CTBaseConst.isSocials() && !isNew && user?.isProfile()) user.doUpdateData();
}

/**
 * A remembered sign-in that is refused stays remembered: the club may take it the next time. That of the session before
 * counts again only if the club could not be asked.
 */
function onRefused(view: CVLobby, error: number): void {
  if (isRefusal(error)) view.m_kept.drop();
  if (error === CTUser.ERROR_AUTHORIZATION_BLOCK) showBlocked(view);
  else if (!CTBaseConst.isSocials() && CTBaseConst.isSocialsLogin()) {
    view.showAuthorizationError(error);
    view.cancelSocialUsersLogin();
  } else {
    showFirstRoom(view);
    if (!CTBaseConst.isSocials() && view.m_logindata?.pass) offerAgain(view);
  }
}

/** The player was signed in a moment ago, perhaps in a game whose clock runs on. */
function offerAgain(view: CVLobby): void {
  showFailure(view, CELanguageConst.LOBBY_ERROR_AUTHORIZATION_NO_ANSWER, () => signInAgain(view), RETRY);
}
