import { CTBaseConst } from '../base/CTBaseConst';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CTEvent } from '../overall/events/CTEvent';
import { CNConst } from '../overall/network/CNConst';
import type { CTNews } from '../overall/struct/CTNews';
import type { CTSession } from '../overall/struct/CTSession';
import { CVObject } from '../visuals/CVObject';
import { CTLobbyConst } from './CTLobbyConst';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { CVNavigatorChat } from './chat/CVNavigatorChat';
import { CVNavigatorGames } from './games/CVNavigatorGames';
import type { CVNavigatorNews } from './news/CVNavigatorNews';
import { hasUnseenNews } from './news/seenNews';
import type { TLobbyTab } from './TLobbyTab';

const WIN_CONVENTION = 'vm_window_convention_';

/** The session is open: makes the tabs and shows the games. Runs again after every restart of the session. */
export function showView(view: CVLobby): void {
  const session = view.lobby().session;
  if (!session) return;
  view.m_count_coonect = 0;
  CVObject.removeChildLUL(view.m_wait_dialog);
  installHooks(view);
  if (view.m_state === CVLobbyConst.STATE_LV_INIT) {
    view.m_tabs_window = view.document().getElementById(CVLobbyConst.VM_lobby_tabs_container);
  }
  CVObject.removeAllChildren(view.m_tabs_window);
  openGames(view, session);
  openChat(view, session);
  view.m_inbox.open(session);
  view.m_return.open();
  const lobby = view.lobby();
  lobby.addEventListener(CTLobbyConst.EVENT_LOADNEWS, CTEvent.CBind(view, view.onLoadNews));
  lobby.addEventListener(CElementsConst.EVENT_UPDATE_NS_USER_CACH, CTEvent.CBind(view, view.onUpdateCash));
  const broadcast = session.handler('/broadcast/');
  broadcast?.addEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, CTEvent.CBind(view, view.onReceiveBroadcast));
  view.m_broadcast = broadcast;
  showGames(view);
  view.onResizeMenu();
  view.onLoadToolsView();
  if (!view.m_logindata) view.openWinNewVersion();
}

function installHooks(view: CVLobby): void {
  CElementsConst.initFunComment(view.addObjectStatus, view.delObjectStatus);
  CElementsConst.initFunCacheUsers(view.addFunUpdateCash, view.delFunUpdateCash);
  CElementsConst.initFunSendEmailSupport(view.sendMessageSupport);
  const admins = CTBaseConst.getParametrStr('ADMINS_UID_LIST');
  CElementsConst.initFunChatBlock(view.onShowPrivatMessBlock, admins, view.isBlockGamePrivatMess);
  CElementsConst.initFunSocialUserLogin(view.socialUsersLogin);
  CElementsConst.initFunWindowScrin(view.setWindowScrin);
  CElementsConst.initFunWinChatTypeWork(view.onClickSettings);
}

function openGames(view: CVLobby, session: CTSession): void {
  const games = new CVNavigatorGames();
  const onInit = CTBaseConst.isPlatformAndroidApp() ? view.onInitHandlersMobil : view.onInitHandlers;
  view.m_navigator_game = games;
  games.addEventListeners(
    CVNavigatorGames.EVENT_INGAME,
    CTEvent.CBind(view, view.onInGameNavigator0),
    CVNavigatorGames.EVENT_OUTGAME,
    CTEvent.CBind(view, view.onOutGameNavigator0),
    CVNavigatorGames.EVENT_END_GAME,
    CTEvent.CBind(view, view.onEndGameNavigator0),
    CVNavigatorGames.EVENT_INIT_HANDLERS,
    CTEvent.CBind(view, onInit),
    CElementsConst.EVENT_SELECTS_TAB,
    CTEvent.CBind(view, view.onSelectGameTab),
  );
  const panel = (pid: string) => view.m_navigator_panel?.getPanel(pid) ?? null;
  const { titles, handlersUpdater } = view.lobby();
  const groups = [panel(CVLobbyConst.PID_TAB_GAMES), panel(CVLobbyConst.PID_TAB_GAME)] as const;
  games.init(view.newTabDiv(), ...groups, view, session, titles, handlersUpdater, null);
}

function openChat(view: CVLobby, session: CTSession): void {
  const chat = new CVNavigatorChat();
  view.m_navigator_chat = chat;
  chat.addEventListeners(
    CElementsConst.EVENT_SELECTS_TAB,
    CTEvent.CBind(view, view.onSelectChatTab),
    CVNavigatorChat.EVENT_EXIT_CHAT,
    CTEvent.CBind(view, view.onExitChat),
  );
  chat.init(view.newTabDiv(), view, session);
}

function showGames(view: CVLobby): void {
  const games = view.m_navigator_game;
  if (!games) return;
  view.m_cur_navigator = games;
  CVObject.appendChildLUL(view.m_tabs_window, games.display());
  games.onActiveWindow();
  view.m_navigator_tabs?.setActiveTabs(CVLobbyConst.PID_TAB_GAMES);
  if (CTBaseConst.isReSizeRem()) games.updateMobileVertical(CTBaseConst.MOBILE_VERTICAL);
}

/** The box that a tab's content stands in. */
export function newTabDiv(page: Document): HTMLElement {
  const box = page.createElement('div');
  box.className = 'vm_cl_tab_content';
  return box;
}

/** The tabs that are there for the whole session. */
export function getTabs(view: CVLobby): TLobbyTab[] {
  const tabs = [view.m_navigator_game, view.m_navigator_chat, ...view.m_demanded_tabs];
  return [...new Set(tabs)].filter((tab) => tab !== null);
}

export function getNavigator(view: CVLobby, pid: string): TLobbyTab | null {
  return [...getTabs(view), ...view.m_navigators].find((tab) => tab.getPid() === pid) ?? null;
}

export function destroyNavigators(view: CVLobby): void {
  const windows = view.m_navigators;
  const tabs = getTabs(view);
  view.m_screens.clear();
  view.m_tab_waiters.clear();
  view.m_turnirs.clear();
  view.m_demanded_tabs = [];
  view.m_navigators = [];
  view.m_cur_navigator = null;
  view.m_navigator_game = null;
  view.m_navigator_chat = null;
  for (const tab of [...windows, ...tabs.reverse()]) {
    tab.listenersClear(); // the lobby shows no other tab in place of one that goes
    tab.removeParentChild();
    tab.destroy();
  }
}

export function isLocationGame(view: CVLobby): boolean {
  return view.m_navigator_game?.isLocationGame() ?? false;
}

export function onHandlersUpdate(view: CVLobby): void {
  view.m_navigator_game?.onLobbyUpdate();
}

export function onLoadNews(view: CVLobby, { context: news }: CTEvent<CTNews[]>): void {
  const tab = getNavigator(view, CVLobbyConst.PID_TAB_NEWS) as CVNavigatorNews | null;
  view.m_news = news;
  if (tab) tab.setNews(news);
  else if (hasUnseenNews(view.lobby().getShared(), news)) view.onSelectNews();
}

export function onInGameNavigator0(view: CVLobby): void {
  view.m_user_tools?.setInGame();
}

export function onOutGameNavigator0(view: CVLobby): void {
  view.m_user_tools?.setOutGame();
  view.lobby().user?.setBalanceRefund();
}

export function onEndGameNavigator0(view: CVLobby): void {
  view.lobby().user?.setBalanceRefund();
}

/** The window of table conditions, where a game has one of its own that one. */
export function getConventionWin(view: CVLobby, game: string): HTMLElement | null {
  return (game && view.load(WIN_CONVENTION + game)) || view.load(`${WIN_CONVENTION}base`);
}
