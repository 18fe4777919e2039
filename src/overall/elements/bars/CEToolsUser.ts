import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CElementsConst } from '../CElementsConst';
import { formatBalance } from '../formatBalance';
import type { CEDialogs } from '../windows/CEDialogs';
import { CEMenuDock } from './CEMenuDock';
import type { CEPanelButton } from './CEPanelButton';
import { CTPanelEventData } from './CTPanelEventData';
import { CVNavigatorBase } from './CVNavigatorBase';
import { CVPanelNavigator } from './CVPanelNavigator';
import { CVPanelNavigatorDop } from './CVPanelNavigatorDop';

const PID_MENU = CVNavigatorBase.PID_B_MENU;
const PID_GAMES = 'games';
const PID_GAME = 'game';

/**
 * The lobby's bars and menus as one control: the top bar, the side menu and the player's menu. It turns every click of
 * the three into one event for the lobby, and shows the player's data in all of them.
 */
export class CEToolsUser extends CVObject {
  static readonly EVENT_LOGIN = 'event_login';
  static readonly EVENT_LOGOUT = 'event_logout';
  /** Stands for the item in a tab request that came from the top bar. */
  static readonly SID_TAB_FROM_BUTTON = 'sid_tab_from_button';

  private readonly m_nav_panel_dop: CVPanelNavigatorDop;
  private readonly m_dock: CEMenuDock;
  /** A sign-in is under way: no other one may begin. */
  private m_lock_login = false;

  /** Clicks on the top bar that ask for something else than a tab. */
  private readonly m_actions = new Map<string, () => void>([
    [PID_MENU, () => this.m_dock.newSetMenu()],
    [CVNavigatorBase.PID_B_LOGIN, () => this.askLogin()],
    [CVNavigatorBase.PID_B_SCREEN, () => this.eventCast(CElementsConst.EVENT_CLICK_SCRIN, 0, true)],
    [CVNavigatorBase.PID_B_OFFSCREEN, () => this.eventCast(CElementsConst.EVENT_CLICK_SCRIN, 0, false)],
    [CVNavigatorBase.PID_B_SETTINGS, () => this.eventCast(CElementsConst.EVENT_CLICK_SETTINGS)],
    [CVNavigatorBase.PID_B_COINS, () => this.eventCast(CElementsConst.EVENT_CLICK_BALANCE)],
    [CVNavigatorBase.PID_B_DOP_MENU, () => this.openPanelDop()],
    [CVNavigatorBase.PID_B_AVATAR, () => this.openPanelDop()],
  ]);

  /** The items of the player's menu; the parts of its header only close it. */
  private readonly m_dop_actions = new Map<string, () => void>([
    [CVPanelNavigatorDop.SID_CREATE, () => this.eventCast(CElementsConst.EVENT_LOGIN_CREATE)],
    ['login', () => this.askLogin()],
    ['profile', () => this.eventCast(CElementsConst.EVENT_CLICK_INFO)],
    ['config', () => this.eventCast(CElementsConst.EVENT_CLICK_SETTINGS)],
    ['support', () => this.eventCast(CElementsConst.EVENT_CLICK_SUPPORT)],
    ['exit', () => this.eventCast(CEToolsUser.EVENT_LOGOUT)],
    ['frndlist', () => this.eventCast(CElementsConst.EVENT_SHOW_FRIENDS_LIST)],
    ['socialfrnds', () => this.eventCast(CElementsConst.EVENT_SHOW_SOCIAL_FRNDS)],
    ['blcklist', () => this.eventCast(CElementsConst.EVENT_SHOW_BLACK_LIST)],
    ['privatemes', () => this.eventCast(CElementsConst.EVENT_SEND_PRIVAT_MESSAGE)],
  ]);

  constructor(
    private readonly m_navigator_panel: CVPanelNavigator,
    private readonly m_panel_dop: Element,
    private readonly m_navigator_tabs: CVNavigatorBase,
    layer_menu: Element,
    private readonly m_layerModal: CEDialogs,
  ) {
    super();
    this.create(m_panel_dop);
    const menu = m_navigator_panel.display();
    const panel = this.getHtmlObject('eo_panel');
    if (!menu || !panel) throw new Error('The lobby page lacks its menus');
    m_navigator_panel.getPanel(PID_MENU)?.initPanel();
    this.m_nav_panel_dop = new CVPanelNavigatorDop(panel);
    this.m_nav_panel_dop.setModeSocial(CTBaseConst.isSocials());
    this.m_nav_panel_dop.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickPanelDop));
    this.listenTo(m_navigator_panel, CTEvent.EVENT_CLICK, this.onSetNewTab);
    this.listenTo(m_navigator_tabs, CTEvent.EVENT_CLICK, this.onSetTabFromButton);
    this.listenTo(m_navigator_tabs, CTEvent.EVENT_CLOSE, this.dispatchEvent);
    this.m_dock = new CEMenuDock(menu, layer_menu);
    this.m_dock.addEventListener(CTEvent.EVENT_RESIZE, CTEvent.CBind(this, this.dispatchEvent));
  }

  override onDestroy(): void {
    this.closePanelDop();
    this.m_dock.destroy();
    this.m_nav_panel_dop.destroy();
    super.onDestroy();
  }

  /** Marks the tab that the lobby now shows. */
  setSelect(pid: string, sid: string, f_from_button = false): void {
    if (CTBaseConst.isSingleGame() && pid === PID_GAMES) {
      this.m_navigator_panel.setSelect(PID_GAME, CVPanelNavigator.DEF_SID_ONLY);
    } else this.m_navigator_panel.setSelect(pid, sid);
    this.m_navigator_tabs.setActiveTabs(pid, f_from_button);
    this.closeAbsMenu();
  }

  closeTab(pid: string): void {
    this.m_navigator_tabs.closeTab(pid);
  }

  openTab(pid: string, add_new = false): CEPanelButton | null {
    return this.m_navigator_tabs.openTab(pid, add_new);
  }

  addMarker(pid: string, add_new = false): void {
    this.m_navigator_tabs.addMarker(pid, add_new);
  }

  getTabElement(pid: string): Element | null {
    return this.m_navigator_tabs.getTabElement(pid);
  }

  getOldPid(): string {
    return this.m_navigator_tabs.getOldPid();
  }

  /** Puts away the side menu where it covers the lobby. */
  closeAbsMenu(): void {
    this.m_dock.closeAbsMenu();
  }

  /** The side menu gives its room to the tab that is shown. */
  setABS(): void {
    this.m_dock.setABS(true);
  }

  unSetABS(): void {
    this.m_dock.setABS(false);
  }

  setInGame(): void {
    this.m_dock.setInGame(true);
  }

  setOutGame(): void {
    this.m_dock.setInGame(false);
  }

  setUser(): void {
    this.setUserMode(true);
  }

  setOutUser(): void {
    this.setUserMode(false);
  }

  /** A number of coins, or a text that stands for it. */
  setBalance(value: unknown): void {
    const text = formatBalance(value);
    this.m_navigator_tabs.setBalance(text);
    this.m_nav_panel_dop.setBalance(text);
  }

  setRating(value: number): void {
    const text = String(Math.trunc(value));
    this.m_navigator_tabs.setRating(text);
    this.m_nav_panel_dop.setRating(text);
  }

  /** `name`: markup with the nick in it escaped. */
  setAvatar(url: string, status: string, name: string, uid: string, things: string): void {
    this.m_navigator_tabs.setAvatar(url, name, uid, things);
    this.m_nav_panel_dop.setAvatar(url, name, uid, things);
    this.setStatus(CTUserInfo.getHtmlNickBase(CELanguageConst.getStatusName(status), status));
  }

  /** Markup of the client's own. */
  setStatus(html: string): void {
    this.m_nav_panel_dop.setStatus(html);
  }

  /** Counts down to free coins; `period` in seconds. */
  startTimer(period: number, cash = 0): void {
    this.m_navigator_tabs.startTimer(period, cash);
  }

  stopTimer(): void {
    this.m_navigator_tabs.stopTimer();
  }

  lock(): void {
    this.m_lock_login = true;
  }

  unLock(): void {
    this.m_lock_login = false;
  }

  isLoginLocked(): boolean {
    return this.m_lock_login;
  }

  updateLanguage(): void {
    this.m_navigator_tabs.updateLanguage();
    this.m_navigator_panel.updateLanguage();
    this.m_nav_panel_dop.updateLanguage();
    // without a name all that stands in the menu would be read aloud when it opens
    this.m_panel_dop.setAttribute('aria-label', CELanguageConst.getLanguageStr('prf_navigator_bavatar'));
  }

  onChangeChatRun(): void {
    // nothing here depends on the chat
  }

  private setUserMode(login: boolean): void {
    this.m_navigator_tabs.setUserMode(login);
    this.m_nav_panel_dop.setUserMode(login);
  }

  private askLogin(): void {
    if (!this.m_lock_login) this.eventCast(CEToolsUser.EVENT_LOGIN);
  }

  private onSetTabFromButton(event: CTEvent<string>): void {
    const action = this.m_actions.get(event.context);
    if (action) action();
    else this.askTab(new CTPanelEventData(CEToolsUser.SID_TAB_FROM_BUTTON, 0, event.context));
  }

  private onSetNewTab(event: CTEvent<CTPanelEventData>): void {
    this.askTab(event.context);
  }

  private askTab(request: CTPanelEventData): void {
    if (request.m_pid === PID_MENU) {
      this.m_dock.newSetMenu();
      return;
    }
    const isGame = CTBaseConst.isSingleGame() && request.m_pid === PID_GAME;
    const tab = isGame ? new CTPanelEventData(CEToolsUser.SID_TAB_FROM_BUTTON, request.m_id, PID_GAMES) : request;
    this.eventCast(CTEvent.EVENT_CLICK, 0, tab);
  }

  private openPanelDop(): void {
    this.listenElement(this.m_panel_dop, CTEvent.MOUSE_CLICK, this.onClickBackdrop);
    this.listenElement(this.m_panel_dop, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    this.m_layerModal.addChild(this.m_panel_dop);
  }

  private closePanelDop(): void {
    this.unlistenElement(this.m_panel_dop, CTEvent.MOUSE_CLICK, this.onClickBackdrop);
    this.unlistenElement(this.m_panel_dop, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    this.removeParentChild();
  }

  private onClickBackdrop(event: MouseEvent): void {
    if (event.target === this.m_panel_dop) this.closePanelDop();
  }

  private onKeyDown(event: KeyboardEvent): void {
    if (event.key !== 'Escape') return;
    event.preventDefault();
    this.closePanelDop();
  }

  /** The menu goes first: a profile opens as a tab only where no other window lies. */
  private onClickPanelDop(event: CTEvent<string>): void {
    this.closePanelDop();
    this.m_dop_actions.get(event.context)?.();
  }
}
