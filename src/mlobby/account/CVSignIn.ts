import { CTBaseConst } from '../../base/CTBaseConst';
import { CEWinAuthorization, type TSignIn } from '../../overall/elements/account/CEWinAuthorization';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { readTyped, type TTypedFields, typeFields } from '../../overall/elements/windows/typedFields';
import { CTEvent, type TListener } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { isolateNick } from '../../overall/object/isolateNick';
import { CTUser } from '../../overall/struct/user/CTUser';
import type { TLoginPlace } from '../../overall/struct/user/CTUserConst';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import type { ILobbyPart } from '../ILobbyPart';
import { showBox } from '../lobbyWindows';
import { afterSignIn } from './afterSignIn';
import { isRefusal } from './signInErrors';

type TWish = () => void;

/**
 * The sign-in through its window: what was sent from there, what waits, and what the player wants to do afterwards. The
 * lobby owns it.
 */
export class CVSignIn implements ILobbyPart {
  /** Runs once after the next sign-in. */
  private m_wish: TWish | null = null;
  /** What went out from the window, which may be closed before the answer, and its remember box. */
  private m_sent: (TSignIn & { readonly m_save: boolean }) | null = null;
  /** What the player sent from the window while another sign-in was unanswered. */
  private m_waiting: TSignIn | null = null;

  constructor(private readonly m_view: CVLobby) {}

  get wish(): TWish | null {
    return this.m_wish;
  }

  /** Opens the window; the wish is done after a sign-in through it. */
  open(wish: TWish | null, login: string): void {
    if (CTBaseConst.isPlatformYandexApp()) {
      this.m_view.socialUsersLogin(CTBaseConst.SOCIAL_CLIENT_YA);
      return;
    }
    if (CTBaseConst.isSocials()) return;
    this.close();
    this.m_wish = wish;
    const win = new CEWinAuthorization(this.m_view.load(CEWinAuthorization.DEF_ID_WINDOW_AUTHOR));
    win.initAuth(CTBaseConst.isPlatformAndroidApp() && this.m_view.readCurSign() !== '');
    label(win);
    win.setSave(this.m_view.lobby().getShared().fsave);
    this.fillIn(win, login);
    win.addEventListeners(...this.windowListeners());
    this.m_view.m_windows.open(win, { name: CVLobbyConst.WIN_AUTHORIZATION, relabel: () => label(win) });
  }

  onWindow(event: CTEvent): void {
    if (event.type === CElementsConst.EVENT_OK) {
      this.send(event.context as TSignIn);
      return;
    }
    const wish = this.m_wish;
    this.close();
    if (event.type === CElementsConst.EVENT_LOGIN_CREATE) {
      this.m_wish = wish; // a new account serves it as well
      this.m_view.onShowRegistration();
    } else if (event.type === CElementsConst.EVENT_LOGIN_FORGOT) this.m_view.onShowForgotPass();
  }

  /** The answer to a sign-in through the window, which the player may have closed meanwhile. */
  onAnswer(event: CTEvent<TLoginPlace | null>): void {
    const { m_sent: sent, m_view: view } = this;
    const win = view.m_win_authorization;
    this.m_sent = null;
    view.m_user_tools?.unLock();
    view.lobby().user?.removeEventListener(CTUser.EVENT_LOGIN, CTEvent.CBind(view, view.onSetWinAuthorization));
    win?.unLock();
    if (event.error !== 0) {
      view.showAuthorizationError(event.error);
      if (isRefusal(event.error)) win?.setLP(null, '');
      return;
    }
    view.m_kept.drop();
    if (!this.admit()) return;
    const { m_login: login = '', m_pass: pass = '', m_save: save = false } = sent ?? {};
    view.m_kept.keep(login, pass); // until the profile has come nobody else knows it
    view.onUserLocation(event.context);
    if (save) this.remember(login);
    // a browser that remembers nothing yet has not been asked
    else if (view.lobby().getShared().isEmpty()) view.userRemember();
    else view.m_kept.saveLater(false);
  }

  /**
   * A sign-in has succeeded, by whatever way: the window closes, and what the player opened it for is done, unless that
   * was meant for another account. False when the sign-in was undone.
   */
  admit(): boolean {
    const { user } = this.m_view.lobby();
    const { m_wish: wish, m_waiting: typed } = this;
    const save = this.m_view.m_win_authorization?.getSave();
    this.close();
    if (!user || !this.m_view.showUser()) return false;
    if (typed && typed.m_login !== user.m_login_last_auth.toLowerCase()) {
      tellWhoIsIn(this.m_view, user);
      return true;
    }
    const login = typed?.m_login ?? (CTBaseConst.isSocialsLogin() && `${CTBaseConst.SOCIAL_CLIENT}_soc`);
    // in Yandex Games there is no window, and nobody else to remember
    if (CTBaseConst.isPlatformYandexApp()) this.m_view.m_kept.saveLater(true);
    else if (save && login) this.remember(login);
    wish?.();
    return true;
  }

  /** Nobody signs in for it any more. */
  dropWish(): void {
    this.m_wish = null;
  }

  endSession(): void {
    this.m_wish = null;
    this.m_waiting = null;
    this.m_sent = null;
  }

  /** The box was ticked; a tick that somebody else has left is no answer. */
  private remember(login: string): void {
    const shared = this.m_view.lobby().getShared();
    if (shared.fsave && shared.getLogin().toLowerCase() !== login) this.m_view.userRemember();
    else this.m_view.m_kept.saveLater(true);
  }

  /** An answer that is still on its way finds no window then. */
  private close(): void {
    this.m_wish = null;
    this.m_waiting = null;
    this.m_view.m_windows.close(CVLobbyConst.WIN_AUTHORIZATION);
  }

  /** After a lost connection with what was typed before it, unless another account is meant. */
  private fillIn(win: CEWinAuthorization, login: string): void {
    const { m_forms } = this.m_view;
    const id = CVLobbyConst.WIN_AUTHORIZATION;
    const typed = m_forms.take<TTypedFields>(id);
    if (login) win.setLP(login);
    else if (typed) typeFields(win.display(), typed);
    m_forms.watch(win, {
      id,
      getTyped: () => (this.m_view.lobby().user?.isLogin ? null : readTyped(win.display())),
      reopen: () => this.open(null, ''),
    });
  }

  private windowListeners(): (string | TListener)[] {
    const { EVENT_OK, EVENT_CANCLE, EVENT_LOGIN_CREATE, EVENT_LOGIN_FORGOT } = CElementsConst;
    const types = [EVENT_OK, EVENT_CANCLE, EVENT_LOGIN_CREATE, EVENT_LOGIN_FORGOT];
    return types.flatMap((type) => [type, CTEvent.CBind(this.m_view, this.m_view.onWinAuthorization)]);
  }

  private send(typed: TSignIn): void {
    const { user } = this.m_view.lobby();
    const win = this.m_view.m_win_authorization;
    if (!user || !win) return;
    const sendLater = () => this.m_waiting === typed && this.send(typed);
    this.m_waiting = afterSignIn(user, sendLater) ? typed : null;
    if (this.m_waiting || this.sendLogin(user, typed, win.getSave())) win.lock();
    else win.unLock();
  }

  private sendLogin(user: CTUser, { m_login, m_pass }: TSignIn, m_save: boolean): boolean {
    const answer = CTEvent.CBind(this.m_view, this.m_view.onSetWinAuthorization);
    this.m_sent = { m_login, m_pass, m_save };
    user.addEventListener(CTUser.EVENT_LOGIN, answer);
    user.doLogin(m_login, m_pass, this.m_view.m_loc_str);
    if (user.m_fsigning_in) this.m_view.m_user_tools?.lock();
    else user.removeEventListener(CTUser.EVENT_LOGIN, answer);
    return user.m_fsigning_in;
  }
}

function label(win: CEWinAuthorization): void {
  const { AUTHORIZATION_FORGOT, AUTHORIZATION_CREATE_NEW, REGISTRATION_LOGIN, REGISTRATION_PASSWORD } = CELanguageConst;
  const keys = [AUTHORIZATION_FORGOT, AUTHORIZATION_CREATE_NEW, REGISTRATION_LOGIN, REGISTRATION_PASSWORD] as const;
  const [forgot, create, login, password] = keys.map((key) => CELanguageConst.getLanguageStr(key));
  win.updateLanguageAut(forgot, create, login, password);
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
