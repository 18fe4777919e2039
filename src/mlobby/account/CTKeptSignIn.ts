import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { holdAnswers } from '../../overall/elements/windows/unasked';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { readTab, writeTab } from '../../overall/struct/store/tabStore';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import type { ILobbyPart } from '../ILobbyPart';
import { newBox } from '../lobbyWindows';
import { readRemembered } from './rememberedSignIn';
import type { TLoginData } from './TLoginData';

/** Kept by the tab: the address of a new account, or the mark of a player; nothing: a newcomer. */
const TAB_LOGIN = 'vm_tab_login';
/** Stands for a player who may not wish to be remembered. */
const SOMEBODY = ' ';

/** Nobody is signed in, nor by what the browser remembers. */
const NOBODY: TLoginData = { login: '', pass: '' };

/**
 * What the player is signed in with again: by the next session in this page, and by the next start if they wish it. The
 * lobby owns it.
 */
export class CTKeptSignIn implements ILobbyPart {
  /** Null: what the browser remembers counts. */
  private m_data: TLoginData | null = null;
  /** Whether the next start signs in by itself, until the profile has brought login and password; null: no wish. */
  private m_save: boolean | null = null;

  constructor(private readonly m_view: CVLobby) {}

  get data(): TLoginData | null {
    return this.m_data;
  }

  get save(): boolean | null {
    return this.m_save;
  }

  /** For a session that is lost before it knows its player. */
  keep(login: string, pass: string): void {
    this.m_data = { login, pass };
    writeTab(TAB_LOGIN, SOMEBODY);
  }

  /** Who has registered in this tab and not signed in yet: the way to the mail may cost the page. Empty: nobody. */
  get newLogin(): string {
    return readTab(TAB_LOGIN).trim();
  }

  get isFirstVisit(): boolean {
    return !readTab(TAB_LOGIN) && this.m_view.lobby().getShared().isEmpty();
  }

  noteNewLogin(login: string): void {
    writeTab(TAB_LOGIN, login);
  }

  /** The session ends, and has known its player by these; a session without one leaves what it was to sign in with. */
  take(data: TLoginData | null): void {
    this.m_data = data?.login ? data : (this.m_data ?? readRemembered(this.m_view.lobby().getShared()) ?? data);
  }

  /** The next session signs in neither whom this one did nor whom the browser remembers. A network knows its player. */
  drop(): void {
    if (!CTBaseConst.isSocials()) this.m_data = NOBODY;
  }

  /** Asks whether to sign in by itself the next time. */
  ask(): void {
    const box = {
      text: CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_WINDOW_REMEMBER_USER),
      ok: CELanguageConst.LOBBY_WINDOW_BUTTON_YES,
      cancel: CELanguageConst.LOBBY_WINDOW_BUTTON_NO,
      onOk: () => this.m_view.onUserClickRemember(new CTEvent(CElementsConst.EVENT_OK)),
    };
    const win = newBox(this.m_view, box);
    // who taps OK once more while the club answers would say yes
    holdAnswers(win.getHtmlObject('vm_eo_ok_view') as Element);
    this.m_view.m_windows.openUnasked(win, { name: CVLobbyConst.WIN_QUESTION });
  }

  onAnswer(event: CTEvent): void {
    if (event.type === CElementsConst.EVENT_OK) this.saveLater(true);
  }

  /** Remembers or forgets the sign-in as soon as it is known. */
  saveLater(save: boolean): void {
    this.m_save = save;
    if (this.m_view.lobby().user?.isProfile()) this.saveNow();
  }

  /** Login and password come with the profile; without them the account of before would be remembered. */
  saveNow(): void {
    const { user } = this.m_view.lobby();
    const save = this.m_save;
    const isKnown = CTBaseConst.isSocialsLogin() || (!!user?.login && !!user.password);
    if (save === null || (save && !isKnown)) return;
    this.m_save = null;
    this.m_view.lobby().saveLogin(save);
  }

  endSession(): void {
    this.m_save = null;
  }

  forget(): void {
    this.m_data = CTBaseConst.isSocials() ? null : NOBODY;
    writeTab(TAB_LOGIN, '');
  }
}
