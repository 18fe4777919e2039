import { CTAndroidAPI } from '../../android/CTAndroidAPI';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTTimer } from '../../overall/events/CTTimer';
import { CTTimerEvent } from '../../overall/events/CTTimerEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import type { ILobbyPart } from '../ILobbyPart';
import { showBox } from '../lobbyWindows';
import type { CTTableStay } from '../stay/CTTableStay';

/** Milliseconds in which a sign-out reaches the club before the session ends. */
const PAUSE = 1500;

/** The way out: the question, the pause, and a new session in which nobody is signed in. The lobby owns it. */
export class CTSignOut implements ILobbyPart {
  private readonly m_pause = new CTTimer(PAUSE, 1);
  private m_is_out = false;
  /** On the web site: there the browser's pages of one player hear that they have signed out in another one. */
  private m_channel: BroadcastChannel | null = null;
  /** Where the player is at a table: in a room, in a tournament, or both. */
  readonly m_stays = new Set<CTTableStay>();

  constructor(private readonly m_view: CVLobby) {}

  /** The player has left, whatever has become of the connection since. */
  get isOut(): boolean {
    return this.m_is_out;
  }

  ask(): void {
    if (!this.m_view.lobby().user?.isLogin) return;
    const question = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_SYSTEM_EXIT_WARNING);
    const warning = this.getWarning();
    const unread = this.m_view.m_inbox.countUnread() > 0 && CELanguageConst.getLanguageStr('PRIVATE_EXIT_UNREAD');
    showBox(this.m_view, {
      name: CELanguageConst.LOBBY_NAME_WINDOW_WARNING,
      text: [question, warning, unread].filter(Boolean).join(' '),
      cancel: CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL,
      // a game may have begun meanwhile
      onOk: () => (warning || !this.getWarning() ? this.m_view.setClickLogOutUser() : this.ask()),
    });
  }

  begin(): void {
    const { m_bars, m_connection } = this.m_view;
    this.m_is_out = true;
    this.m_channel?.postMessage(null);
    m_bars.showSignedOut();
    m_connection.exit();
    // whoever uses the device next could play as this player; the application knows its own
    if (!CTBaseConst.isPlatformAndroidApp()) this.m_view.lobby().getShared().forgetPass();
    this.m_view.lobby().doLogout();
    this.m_view.layerModal().clearDialogs();
    m_connection.showWait();
    this.m_pause.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this.m_view, this.m_view.sendLogOutUser));
    this.m_pause.start();
  }

  /** A new session begins in the page. */
  send(): void {
    this.m_view.dispatchEvent(new CTEvent(CVLobbyConst.EVENT_CLICK_ALLRECONNECT));
    this.m_view.layerModal().clearDialogs();
    if (CTBaseConst.isPlatformAndroidApp()) CTAndroidAPI.calcExitApp();
    else showBox(this.m_view, { text: CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_SYSTEM_EXIT_GOODLICKE) });
  }

  /** The way back into a page that the club has dropped for another one. Who has signed out there has to sign in. */
  comeBack(): void {
    const isOut = this.m_is_out;
    this.m_view.onUserClickAllReconnect();
    if (isOut) this.m_view.beginAuthorization();
  }

  startSession(uid: string): void {
    this.m_channel?.close();
    if (!isWebSite()) return;
    window.onbeforeunload = () => this.getWarning();
    try {
      this.m_channel = new BroadcastChannel(`sign_out_${uid}`);
      this.m_channel.onmessage = () => {
        this.m_is_out = true;
      };
    } catch (error) {
      // Firefox has none when cookies are forbidden
      CTBaseConst.logDEB('CTSignOut', `no channel to other pages: ${(error as Error).name}`)();
    }
  }

  endSession(): void {
    this.m_pause.reset();
  }

  forget(): void {
    this.m_is_out = false;
    window.onbeforeunload = null;
    this.m_channel?.close();
    this.m_channel = null;
  }

  /** What it costs to go in the middle of a game; null: nothing. A lost session has taken the game with it. */
  private getWarning(): string | null {
    if (this.m_view.m_state === CVLobbyConst.STATE_LV_ERROR) return null;
    return [...this.m_stays].find((stay) => stay.isPlaying())?.getWarning() ?? null;
  }
}

function isWebSite(): boolean {
  return !CTBaseConst.isSocials() && !CTBaseConst.isPlatformAndroidApp() && !CTBaseConst.isPlatformYandexApp();
}
