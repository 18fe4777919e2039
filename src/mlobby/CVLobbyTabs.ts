import { CTBaseConst } from '../base/CTBaseConst';
import { CTEvent } from '../overall/events/CTEvent';
import type { CTSession } from '../overall/struct/CTSession';
import type { CVNavigator } from '../visuals/CVNavigator';
import { CVObject } from '../visuals/CVObject';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { CVNavigatorWinTab } from './CVNavigatorWinTab';
import type { CVNavigatorChat } from './chat/CVNavigatorChat';
import { DEMANDED_TABS, type TTabCode } from './demandedTabs';
import type { CVNavigatorGames } from './games/CVNavigatorGames';
import type { ILobbyPart } from './ILobbyPart';
import { initGames, newChat, newGames } from './sessionTabs';
import type { TLobbyTab } from './TLobbyTab';

type TUseTab = (tab: TLobbyTab) => void;

/** The tabs of a session, one of them on the page. The lobby owns it; `lobbyTabs.ts` tells what a click on them does. */
export class CVLobbyTabs implements ILobbyPart {
  /** The place on the page. */
  private m_box: HTMLElement | null = null;
  private m_current: TLobbyTab | null = null;
  private m_games: CVNavigatorGames | null = null;
  private m_chat: CVNavigatorChat | null = null;
  /** Those whose code came at their first opening, and who waits for those under way, by panel id. */
  private m_demanded: TLobbyTab[] = [];
  private readonly m_waiters = new Map<string, TUseTab[]>();
  /** Those that were opened for one window each, in that order. */
  private m_windows: TLobbyTab[] = [];
  /** Panel id of the tab that was asked for last. */
  private m_wanted = '';

  constructor(private readonly m_view: CVLobby) {}

  get box(): HTMLElement | null {
    return this.m_box;
  }

  get current(): TLobbyTab | null {
    return this.m_current;
  }

  get games(): CVNavigatorGames | null {
    return this.m_games;
  }

  get chat(): CVNavigatorChat | null {
    return this.m_chat;
  }

  get windows(): readonly TLobbyTab[] {
    return this.m_windows;
  }

  /** Makes the tabs that are seen at start. */
  open(session: CTSession): void {
    this.m_box ??= this.m_view.document().getElementById(CVLobbyConst.VM_lobby_tabs_container);
    CVObject.removeAllChildren(this.m_box);
    this.m_games = newGames(this.m_view);
    initGames(this.m_view, this.m_games, session);
    this.m_chat = newChat(this.m_view);
    this.m_chat.init(this.m_view.newTabDiv(), this.m_view, session);
  }

  /** Those that are there for the whole session. */
  getFixed(): TLobbyTab[] {
    return [this.m_games, this.m_chat, ...this.m_demanded].filter((tab) => tab !== null);
  }

  get(pid: string): TLobbyTab | null {
    return [...this.getFixed(), ...this.m_windows].find((tab) => tab.getPid() === pid) ?? null;
  }

  /** Hands over a tab without showing it; one that is not made yet is fetched and made first. */
  need(pid: string, then: TUseTab, onFail?: () => void): void {
    const tab = this.get(pid);
    const demand = DEMANDED_TABS.get(pid);
    if (tab) then(tab);
    else if (demand) {
      const waiters = [...(this.m_waiters.get(pid) ?? []), then];
      this.m_waiters.set(pid, waiters);
      const onLoad = (code: TTabCode): void => {
        this.m_waiters.delete(pid);
        const made = this.get(pid) ?? this.make(pid, code);
        if (made) for (const waiter of waiters) waiter(made);
      };
      this.m_view.openScreen(demand, onLoad, () => {
        this.m_waiters.delete(pid);
        onFail?.();
      });
    }
  }

  /** Its code is under way. */
  isAwaited(pid: string): boolean {
    return this.m_waiters.has(pid);
  }

  /** To be shown: a tab that comes late does not take the player from the one they have chosen since. */
  want(pid: string, then: TUseTab): void {
    this.m_wanted = pid;
    this.m_view.needTab(pid, (tab) => this.m_wanted === pid && then(tab));
  }

  /** Puts a tab in the place of the one on the page; false when it is there already. */
  show(tab: TLobbyTab): boolean {
    if (tab === this.m_current) return false;
    this.m_current?.removeParentChild();
    this.m_current = tab;
    CVObject.appendChildLUL(this.m_box, tab.display());
    return true;
  }

  addWindow(tab: TLobbyTab): void {
    this.m_windows.push(tab);
  }

  /** False for a tab that is there for the whole session. */
  dropWindow(tab: CVNavigator): boolean {
    const others = this.m_windows.filter((one) => one !== tab);
    const isWindow = others.length < this.m_windows.length;
    this.m_windows = others;
    return isWindow;
  }

  updateLanguage(): void {
    for (const tab of [...this.getFixed(), ...this.m_windows]) tab.updateLanguage();
  }

  endSession(): void {
    const tabs = [...this.m_windows, ...this.getFixed().reverse()];
    CVObject.removeAllChildren(this.m_box);
    this.m_waiters.clear();
    this.m_wanted = '';
    this.m_demanded = [];
    this.m_windows = [];
    this.m_current = null;
    this.m_games = null;
    this.m_chat = null;
    for (const tab of tabs) {
      tab.listenersClear(); // the lobby shows no other tab in place of one that goes
      tab.removeParentChild();
      tab.destroy();
    }
  }

  private make(pid: string, code: TTabCode): TLobbyTab | null {
    const tab = code.createTab(this.m_view, pid);
    if (!tab) return null;
    this.m_demanded.push(tab);
    const heard =
      tab instanceof CVNavigatorWinTab ? [CTEvent.EVENT_SCREEN, CTEvent.EVENT_DESTROY, CTEvent.EVENT_ACTION] : [];
    for (const type of heard) tab.addEventListener(type, CTEvent.CBind(this.m_view, this.m_view.onNavigatorWin));
    if (CTBaseConst.isReSizeRem()) tab.updateMobileVertical?.(CTBaseConst.MOBILE_VERTICAL);
    return tab;
  }
}
