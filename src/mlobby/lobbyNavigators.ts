import { CTBaseConst } from '../base/CTBaseConst';
import { CElementsConst } from '../overall/elements/CElementsConst';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';

const WIN_CONVENTION = 'vm_window_convention_';

/** The session is open: makes the tabs and shows the games. Runs again after every restart of the session. */
export function showView(view: CVLobby): void {
  const session = view.lobby().session;
  if (!session) return;
  view.m_connection.open();
  installHooks(view);
  view.m_cache_listeners.open(); // the tabs are among them
  view.m_tabs.open(session);
  view.m_inbox.open(session);
  view.m_club_news.open(session);
  showGames(view);
  view.onResizeMenu();
  view.onLoadToolsView();
  if (!view.m_logindata) view.openWinNewVersion();
}

function installHooks(view: CVLobby): void {
  CElementsConst.initFunComment(view.addObjectStatus, view.delObjectStatus);
  CElementsConst.initFunSendEmailSupport(view.sendMessageSupport);
  const admins = CTBaseConst.getParametrStr('ADMINS_UID_LIST');
  CElementsConst.initFunChatBlock(view.onShowPrivatMessBlock, admins, view.isBlockGamePrivatMess);
  CElementsConst.initFunSocialUserLogin(view.socialUsersLogin);
  CElementsConst.initFunWindowScrin(view.setWindowScrin);
  CElementsConst.initFunWinChatTypeWork(view.onClickSettings);
}

function showGames(view: CVLobby): void {
  const games = view.m_navigator_game;
  if (!games) return;
  view.m_tabs.show(games);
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

export function isLocationGame(view: CVLobby): boolean {
  return view.m_navigator_game?.isLocationGame() ?? false;
}

export function onHandlersUpdate(view: CVLobby): void {
  view.m_navigator_game?.onLobbyUpdate();
}

export function onInGameNavigator0(view: CVLobby): void {
  view.m_user_tools?.setInGame();
}

export function onOutGameNavigator0(view: CVLobby): void {
  view.m_user_tools?.setOutGame();
  onEndGameNavigator0(view);
}

/** The offer of free coins may have waited for this, and is only for who still has too few. */
export function onEndGameNavigator0(view: CVLobby): void {
  if (!view.lobby().user?.setBalanceRefund()) view.onRefundClose();
}

/** The window of table conditions, where a game has one of its own that one. */
export function getConventionWin(view: CVLobby, game: string): HTMLElement | null {
  return (game && view.load(WIN_CONVENTION + game)) || view.load(`${WIN_CONVENTION}base`);
}
