import { CELanguageConst } from '../overall/language/CELanguageConst';
import type { CTNode } from '../overall/object/CTNode';
import { readText } from '../overall/struct/requestNode';
import { onceProfile } from './account/afterProfile';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { CTSentLines } from './chat/CTSentLines';
import { DEMANDED_TABS } from './demandedTabs';
import type { ILobbyPart } from './ILobbyPart';
import { CTOwnSeat } from './stay/CTOwnSeat';

/**
 * Where a player was when the connection was lost: the tab, the game in the rooms, lines on their way to the chat. Of a
 * seat that is gone they read, and of a purchase that the club has not confirmed. The lobby owns it.
 */
export class CTLobbyReturn implements ILobbyPart {
  readonly m_lines = new CTSentLines();
  readonly m_seat: CTOwnSeat;
  private m_tab = '';
  private m_game = '';
  /** The session has ended, and nobody has signed in since. */
  private m_is_over = false;

  constructor(private readonly m_view: CVLobby) {
    this.m_seat = new CTOwnSeat(m_view);
  }

  startSession(): void {
    this.m_is_over = false;
  }

  /** What the session before has left, and nobody has found yet, stays. */
  endSession(): void {
    this.m_is_over = true;
    const { m_cur_navigator, m_navigator_game } = this.m_view;
    const tab = m_cur_navigator?.getPid() ?? '';
    const game = m_navigator_game?.getHandlerLocation() ?? '';
    if (tab === CVLobbyConst.PID_TAB_CHAT || DEMANDED_TABS.has(tab)) this.m_tab = tab;
    if (this.m_view.lobby().handlers.has(game)) this.m_game = game;
    this.m_lines.close();
    this.m_seat.endSession();
  }

  forget(): void {
    this.m_lines.clear();
    this.m_seat.forget();
    this.m_tab = '';
    this.m_game = '';
  }

  /** A purchase ends without an answer. If the session does so too, the player reads of it when they are back. */
  leavePurchase(): void {
    if (this.m_is_over) this.m_view.m_money_news.add(CELanguageConst.getLanguageStr('CASH_ERROR_NO_ANSWER'));
  }

  /** The game whose rooms the player looked at, or to which a link has led them; empty: none. */
  getGame(): string {
    return this.m_game || this.m_view.lobby().getUrlParam('game');
  }

  /** Shows the tab again once the profile tells what the player may see there. False when it was that of the games. */
  showTab(): boolean {
    if (!this.m_tab) return false;
    const show = (): void => {
      const { m_cur_navigator, m_navigator_game } = this.m_view;
      const tab = this.m_tab;
      this.m_tab = '';
      const isElsewhere = m_cur_navigator !== m_navigator_game || this.m_view.lobby().isLocationGame();
      if (tab && !isElsewhere) this.m_view.setActiveTab(tab);
    };
    const { user } = this.m_view.lobby();
    if (user?.isLogin) onceProfile(user, show);
    else show();
    return true;
  }

  /** A game waits for the player, and comes first. */
  dropTab(): void {
    this.m_tab = '';
  }

  /** Their lines that may never have reached that room. */
  takeLines(room: string, history: readonly CTNode[]): string[] {
    const { uid } = this.m_view.lobby();
    const own = history.filter((line) => line.getAttr('uid') === uid).map((line) => readText(line, 'text'));
    return this.m_view.m_parts.isOwner(uid) ? this.m_lines.takeLost(room, own) : [];
  }
}
