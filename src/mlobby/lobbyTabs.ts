import { CTBaseConst } from '../base/CTBaseConst';
import { CEToolsUser } from '../overall/elements/bars/CEToolsUser';
import { CTPanelEventData } from '../overall/elements/bars/CTPanelEventData';
import { CVNavigatorBase } from '../overall/elements/bars/CVNavigatorBase';
import { CVPanelNavigator } from '../overall/elements/bars/CVPanelNavigator';
import type { CEDialogWinOk } from '../overall/elements/windows/CEDialogWinOk';
import { CTEvent } from '../overall/events/CTEvent';
import { CTSoundConst } from '../overall/sound/CTSoundConst';
import { CVNavigator } from '../visuals/CVNavigator';
import { listenAnswer, unlistenAnswer } from './account/lobbyAutoLogin';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { CVNavigatorWinTab } from './CVNavigatorWinTab';
import { CVNavigatorChat } from './chat/CVNavigatorChat';
import { markTable } from './stay/markTable';
import type { TLobbyTab } from './TLobbyTab';

/** Menu items that stand for "whatever the tab shows": its only item, and a click on the top bar. */
const SID_ONLY = CVPanelNavigator.DEF_SID_ONLY;
const SID_FROM_BUTTON = CEToolsUser.SID_TAB_FROM_BUTTON;

const { PID_TAB_GAMES, PID_TAB_CASH } = CVLobbyConst;

/** Clicks that open something else than a tab. */
const ACTIONS = new Map<string, (view: CVLobby) => void>([
  [
    CVLobbyConst.PID_TAB_LICENSE,
    (view) => {
      view.onShowLicense();
      view.m_user_tools?.closeAbsMenu();
    },
  ],
  [
    CVLobbyConst.PID_TAB_MESS_THINGS,
    (view) => {
      view.m_user_tools?.closeTab(CVLobbyConst.PID_TAB_MESS_THINGS);
      view.showSendThingsViewInfo();
    },
  ],
  [CVNavigatorBase.PID_B_PAY_WIN, floatCash],
  [CVNavigatorBase.PID_B_HELP_ACT, (view) => view.openHelpNavigator()],
]);

/** A click on a menu item or a button of the top bar. */
export function onSetNewTab(view: CVLobby, event: CTEvent<CTPanelEventData>): void {
  const { m_pid, m_sid, m_id } = event.context;
  const action = ACTIONS.get(m_pid);
  if (action) action(view);
  else openTab(view, m_pid, m_sid, m_id);
}

/** The window of the cash tab floats over the tab that is shown; a limited account has no other tab. */
function floatCash(view: CVLobby): void {
  if (!view.lobby().user?.isLogin || !view.lobby().getLimit()) setActiveTab(view, PID_TAB_CASH);
  else view.needTab(PID_TAB_CASH, (tab) => tab instanceof CVNavigatorWinTab && tab.setScreen(false));
}

/** Opens a tab as a click on its menu item would. */
export function setActiveTab(view: CVLobby, pid: string): void {
  view.onSetNewTab(new CTEvent(CTEvent.EVENT_CLICK, 0, new CTPanelEventData('', 0, pid)));
}

function openTab(view: CVLobby, pid: string, sid: string, id: number): void {
  if (pid === PID_TAB_CASH && !view.lobby().user?.isLogin) {
    if (!CTBaseConst.isSocials()) view.beginAuthorization(view.setActiveTabCash);
    return;
  }
  if (pid !== PID_TAB_CASH && !view.lobby().getLimit()) return;
  view.m_tabs.want(pid, (tab) => selectTab(view, tab, sid, id));
}

function selectTab(view: CVLobby, tab: TLobbyTab, sid: string, id: number): void {
  if (tab instanceof CVNavigatorWinTab && tab.isFloating()) {
    // the tab beneath stays on the page, and so keeps what is scrolled or moving in it
    view.m_user_tools?.closeAbsMenu();
    tab.onActiveWindow();
    return;
  }
  const pid = tab.getPid();
  const games = pid === PID_TAB_GAMES ? view.m_navigator_game : null;
  const current = games?.getHandlerCurTitle() ?? SID_ONLY;
  const asked = ['', SID_ONLY, SID_FROM_BUTTON].includes(sid) ? current : sid;
  const item = games && asked !== current && !canLeaveTitle(view, id) ? current : asked;
  if (!tab.display()) return;
  view.m_user_tools?.setSelect(pid, item, sid === SID_FROM_BUTTON);
  if (games) view.m_user_tools?.unSetABS();
  else view.m_user_tools?.setABS();
  showTab(view, tab);
  if (item !== current) games?.setShowListTables(id);
}

function showTab(view: CVLobby, tab: TLobbyTab): void {
  if (!view.m_tabs.show(tab)) return;
  CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_TABS);
  markTable(view);
  view.m_focus.keepInTab(getShownButton(view)); // first, so that the tab's wait box has a place to give the focus back to
  tab.onActiveWindow();
}

/** The keyboard goes on at the button of the tab that is shown. */
function keepFocus(view: CVLobby): void {
  view.m_focus.keep(getShownButton(view));
}

export function getShownButton(view: CVLobby): Element | null | undefined {
  return view.m_user_tools?.getTabElement(view.m_cur_navigator?.getPid() ?? '');
}

/** Another game can be shown unless a window or a table holds the player; a table is left after a question. */
function canLeaveTitle(view: CVLobby, index: number): boolean {
  if (view.isLocationGame()) view.m_navigator_game?.leaveForTitle(index);
  else return !view.m_navigator_game?.isLockModal();
  return false;
}

/** The close control of a tab's button. */
export function onCloseTab(view: CVLobby, event: CTEvent<string>): void {
  const pid = event.context;
  if (pid === PID_TAB_GAMES || (pid === PID_TAB_CASH && !view.lobby().getLimit())) return;
  if (pid === CVLobbyConst.PID_TAB_MESS_THINGS) {
    view.m_user_tools?.closeTab(pid);
    view.clearSendThingsViewInfo();
    return;
  }
  const tab = view.getNavigator(pid);
  leaveTab(view, pid);
  if (!tab || !view.m_tabs.dropWindow(tab)) return;
  tab.removeEventListener(CTEvent.EVENT_DESTROY, CTEvent.CBind(view, view.onNavigatorWin));
  tab.destroy();
}

/** Removes the button; when the tab is shown, the one before it returns. */
function leaveTab(view: CVLobby, pid: string): void {
  view.m_user_tools?.closeTab(pid);
  if (view.m_cur_navigator?.getPid() === pid) showOldTab(view);
  keepFocus(view);
}

function showOldTab(view: CVLobby): void {
  const old = view.m_user_tools?.getOldPid() ?? '';
  setActiveTab(view, view.getNavigator(old) ? old : PID_TAB_GAMES);
}

/** Puts a window into a tab of its own; false when there is such a tab, which is then shown. */
export function setNewNavigatorWin(view: CVLobby, pid: string, win: CEDialogWinOk, screen = true): boolean {
  if (view.getNavigator(pid)) {
    setActiveTab(view, pid);
    return false;
  }
  const tab = new CVNavigatorWinTab(pid);
  tab.init(view.newTabDiv(), view, win, screen);
  const listener = CTEvent.CBind(view, view.onNavigatorWin);
  tab.addEventListeners(CTEvent.EVENT_DESTROY, listener, CTEvent.EVENT_SCREEN, listener);
  view.m_tabs.addWindow(tab);
  if (screen) setActiveTab(view, pid);
  return true;
}

/** A tab around a window tells what became of the window. */
export function onNavigatorWin(view: CVLobby, event: CTEvent): void {
  const tab = event.target;
  if (!(tab instanceof CVNavigator)) return;
  const pid = tab.getPid();
  if (event.type === CTEvent.EVENT_ACTION) {
    view.m_user_tools?.addMarker(pid, view.getNavigator(pid) !== null);
  } else if (event.type === CTEvent.EVENT_DESTROY) {
    view.m_tabs.dropWindow(tab);
    leaveTab(view, pid);
  } else if (event.context === CVNavigatorWinTab.MIN) {
    if (view.getNavigator(pid)) view.m_user_tools?.openTab(pid, true);
    if (view.m_cur_navigator === tab) showOldTab(view);
  } else if (event.context) setActiveTab(view, pid);
  else leaveTab(view, pid);
}

/** Marks a tab that is not shown. */
export function onSelectTab(view: CVLobby, pid: string, add_new = false): boolean {
  if (view.m_cur_navigator?.getPid() === pid) return false;
  view.m_user_tools?.addMarker(pid, add_new);
  return true;
}

export function onSelectChatTab(view: CVLobby, event: CTEvent<number>): void {
  if (event.context === CVNavigatorChat.SELECT_SEND_SYSTEM && view.isLocationGame()) return;
  onSelectTab(view, CVLobbyConst.PID_TAB_CHAT);
}

export function onExitChat(view: CVLobby): void {
  if (view.lobby().getLimit()) view.setActiveGame();
}

/** The login command: the sign-in window, or inside a network's frame a new try, unless one is under way. */
export function onLoginTab(view: CVLobby): void {
  if (view.lobby().user?.isLogin) return;
  if (!CTBaseConst.isSocials()) {
    view.beginAuthorization();
    return;
  }
  if (view.m_user_tools?.isLoginLocked()) return;
  listenAnswer(view);
  if (view.setRegLogin(true)) view.m_user_tools?.lock();
  else unlistenAnswer(view);
}
