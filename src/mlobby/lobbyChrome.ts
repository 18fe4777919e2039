import { CTBaseConst } from '../base/CTBaseConst';
import { CEToolsUser } from '../overall/elements/bars/CEToolsUser';
import { CVNavigatorBase } from '../overall/elements/bars/CVNavigatorBase';
import { CVPanelNavigator } from '../overall/elements/bars/CVPanelNavigator';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CTEvent, type TListener } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CNConst } from '../overall/network/CNConst';
import { CVObject } from '../visuals/CVObject';
import { readRemembered } from './account/lobbyAutoLogin';
import { leaveAccount } from './account/lobbyLogout';
import type { TLoginData } from './account/TLoginData';
import { CTLobbyConst } from './CTLobbyConst';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { isUpright } from './isUpright';
import { showWait } from './lobbyErrors';
import { destroyHelp, onEscape } from './lobbyHelp';
import { destroyNavigators, getTabs } from './lobbyNavigators';
import { canShowTab } from './lobbyWindows';

/** Groups of the side menu beside the games, in the order in which they start. */
const PANELS = [
  CVLobbyConst.PID_TAB_CHAT,
  CVLobbyConst.PID_TAB_TURNIRS,
  CVLobbyConst.PID_TAB_NEWS,
  CVLobbyConst.PID_TAB_CHEMPIONS,
  CVLobbyConst.PID_TAB_TOPS,
  CVLobbyConst.PID_TAB_CASH,
  CVLobbyConst.PID_TAB_LICENSE,
  CVLobbyConst.PID_TAB_HELP,
];
const SUPPORT_KEYS = ['E', 'e', 'У', 'у'];

/** The start-up is over: builds the bars and menus and waits for the session. */
export function onLoadLobby(view: CVLobby): void {
  view.delProgress();
  const common = view.layerCommon();
  CVObject.setVisible(common, true);
  CVObject.setVisibleD(common, true);
  CELanguageConst.labelParts(common);
  createBars(view);
  view.m_user_tools?.addEventListeners(...toolListeners(view));
  view.lobby().addEventListeners(...lobbyListeners(view));
  for (const type of [CVLobbyConst.EVENT_FULLSCREENCHANGE, CVLobbyConst.EVENT_FULLSCREENERROR]) {
    view.document().addEventListener(type, view.onFullScreen);
  }
  view.setUdateSettings();
  if (CTBaseConst.isReSizeRem()) {
    view.onResizeWindow();
    window.addEventListener(CTEvent.EVENT_RESIZE, view.onResizeWindow);
  }
  showWait(view);
}

function createBars(view: CVLobby): void {
  const page = view.document();
  const menu = page.getElementById('vm_panel_navigator');
  const bar = page.getElementById(CVLobbyConst.VM_panel_controls);
  const layer = page.getElementById('VM_layer_menu');
  const dropDown = view.load('vm_panel_navigator_dop');
  if (!menu || !bar || !layer || !dropDown) throw new Error('The lobby page lacks its menus');
  const panel = new CVPanelNavigator(menu);
  const games = panel.getPanel(CVLobbyConst.PID_TAB_GAMES);
  if (CTBaseConst.isSingleGame()) {
    panel.getPanel(CVLobbyConst.PID_TAB_GAME)?.initPanel();
    games?.removeParentChild();
  } else {
    games?.clearPanel();
    games?.initSetUnSet(true);
  }
  for (const pid of PANELS) panel.getPanel(pid)?.initPanel();
  view.m_navigator_panel = panel;
  view.m_navigator_tabs = new CVNavigatorBase(bar);
  view.m_user_tools = new CEToolsUser(panel, dropDown, view.m_navigator_tabs, layer, view.layerModal());
  view.m_user_tools.updateLanguage();
}

function toolListeners(view: CVLobby): (string | TListener)[] {
  const listeners: [string, (event: CTEvent<never>) => void][] = [
    [CEToolsUser.EVENT_LOGIN, view.onLoginTab],
    [CElementsConst.EVENT_LOGIN_CREATE, CTBaseConst.isSocials() ? view.onLoginTab : view.onShowRegistration],
    [CTEvent.EVENT_CLICK, view.onSetNewTab],
    [CTEvent.EVENT_CLOSE, view.onCloseTab],
    [CElementsConst.EVENT_CLICK_INFO, view.onShowLK],
    [CElementsConst.EVENT_CLICK_BALANCE, view.onShowBalancePay],
    [CElementsConst.EVENT_CLICK_SUPPORT, view.onSendSupport],
    [CEToolsUser.EVENT_LOGOUT, view.onClickLogOut],
    [CTEvent.EVENT_RESIZE, view.onResizeMenu],
    [CElementsConst.EVENT_SHOW_FRIENDS_LIST, view.onOpenFrndList],
    [CElementsConst.EVENT_SHOW_SOCIAL_FRNDS, view.onOpenSocialFrnds],
    [CElementsConst.EVENT_SHOW_BLACK_LIST, view.onOpenBlckList],
    [CElementsConst.EVENT_CLICK_SCRIN, view.onClickScrin],
    [CElementsConst.EVENT_SEND_PRIVAT_MESSAGE, view.onShowPravatMess],
    [CElementsConst.EVENT_CLICK_SETTINGS, view.onClickSettings],
  ];
  return listeners.flatMap(([type, method]) => [type, CTEvent.CBind(view, method)]);
}

function lobbyListeners(view: CVLobby): (string | TListener)[] {
  const error = CTEvent.CBind(view, view.onVisibleLobbyError);
  const { EVENT_NOCONNECT, EVENT_DISCONNECT, EVENT_LOBBYDROP, EVENT_LOBBYTIMEOUT } = CTLobbyConst;
  const noConnect = CTEvent.CBind(view, view.onVisibleNoConnect);
  return [EVENT_NOCONNECT, noConnect, EVENT_DISCONNECT, error, EVENT_LOBBYDROP, error, EVENT_LOBBYTIMEOUT, error];
}

/**
 * Takes everything of the session away. The data signs the player in again once the next one is open; a session that was
 * lost before it knew its player has none, and then what it was to sign in with still counts.
 */
export function clearView(view: CVLobby, data: TLoginData | null): void {
  view.m_return.keep();
  CVObject.removeAllChildren(view.m_tabs_window);
  const isExit = view.m_state === CVLobbyConst.STATE_LV_EXIT;
  const signedOut = CTBaseConst.isSocials() ? null : { login: '', pass: '' };
  const known = data?.login ? data : (view.m_logindata ?? readRemembered(view) ?? data);
  view.m_logindata = isExit ? signedOut : known;
  view.m_state = CVLobbyConst.STATE_LV_RECONNECT;
  leaveSession(view);
  destroyNavigators(view);
  view.m_inbox.close();
  if (isExit) view.m_inbox.forget();
  view.m_navigator_panel?.getPanel(CVLobbyConst.PID_TAB_GAMES)?.clearPanel();
  view.m_navigator_tabs?.closeTabs();
  leaveAccount(view);
  view.m_save_login_user = null;
  CElementsConst.initFunComment(null, null);
  view.destroyObjectsStatus();
  CElementsConst.initFunCacheUsers(null, null);
  view.m_arr_fun_update.length = 0;
  destroyHelp(view);
}

function leaveSession(view: CVLobby): void {
  const lobby = view.lobby();
  lobby.removeEventListener(CTLobbyConst.EVENT_LOADNEWS, CTEvent.CBind(view, view.onLoadNews));
  lobby.removeEventListener(CElementsConst.EVENT_UPDATE_NS_USER_CACH, CTEvent.CBind(view, view.onUpdateCash));
  const broadcast = CTEvent.CBind(view, view.onReceiveBroadcast);
  view.m_broadcast?.removeEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, broadcast);
  view.m_broadcast = CVObject.destroyCVObject(view.m_broadcast);
}

/** The device is turned; the size of the window says nothing while its keyboard is open. */
export function onResizeWindow(view: CVLobby): void {
  const vertical = isUpright();
  CTBaseConst.MOBILE_VERTICAL = vertical;
  view.m_navigator_tabs?.updateMobileVertical(vertical);
  for (const tab of getTabs(view)) tab.updateMobileVertical?.(vertical);
}

export function onResizeMenu(view: CVLobby): void {
  view.m_navigator_game?.onSetResize();
}

export function onKeyDownStage(view: CVLobby, event: KeyboardEvent): void {
  const { key, shiftKey, ctrlKey } = event;
  if (ctrlKey && shiftKey && SUPPORT_KEYS.includes(key)) {
    CTBaseConst.logDEB(` key:${key} shif = ${shiftKey} ctrl = ${ctrlKey}`)();
    view.onSendSupport();
  } else if (key === 'F1' && view.m_navigator_game) {
    if (canShowTab(view)) view.setActiveHelp();
    event.stopPropagation();
    event.preventDefault();
  } else if (key === 'Escape') onEscape(view, event);
}

/** The page keeps its one lobby; a test ends it. */
export function destroyLobby(view: CVLobby): void {
  const page = view.document();
  for (const type of [CVLobbyConst.EVENT_FULLSCREENCHANGE, CVLobbyConst.EVENT_FULLSCREENERROR]) {
    page.removeEventListener(type, view.onFullScreen);
  }
  CElementsConst.m_global_events.listenersClear();
  clearView(view, null);
  view.m_return.forget();
  view.m_inbox.forget();
  view.lobby().removeEventListeners(...lobbyListeners(view));
  view.lobby().removeEventListener(CTLobbyConst.EVENT_LOADTHINGS, CTEvent.CBind(view, view.onLoadThings));
  CELanguageConst.removeEventListener(
    CELanguageConst.EVENT_LANGUAGE_UPDATE,
    CTEvent.CBind(view, view.onLanguageUpdate),
  );
  page.removeEventListener(CTEvent.EVENT_KEYDOWN, view.onKeyDownStage);
  window.removeEventListener(CTEvent.EVENT_RESIZE, view.onResizeWindow);
  view.delProgress();
  view.m_timer_rect.stop();
  view.m_notes.destroy();
  view.m_focus.destroy();
  view.m_user_tools = CVObject.destroyCVObject(view.m_user_tools);
  view.m_navigator_panel = CVObject.destroyCVObject(view.m_navigator_panel);
  view.m_navigator_tabs = CVObject.destroyCVObject(view.m_navigator_tabs);
}
