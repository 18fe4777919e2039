import { CTBaseConst } from '../base/CTBaseConst';
import type { IConsole } from '../base/IConsole';
import type { CESaveRestoreSign } from '../overall/elements/account/CESaveRestoreSign';
import type { CEWinAuthorization, TSignIn } from '../overall/elements/account/CEWinAuthorization';
import type { CEWinRegistration } from '../overall/elements/account/CEWinRegistration';
import type { CEWinSendMessage } from '../overall/elements/account/CEWinSendMessage';
import type { CEToolsUser } from '../overall/elements/bars/CEToolsUser';
import type { CTPanelEventData } from '../overall/elements/bars/CTPanelEventData';
import type { CVNavigatorBase } from '../overall/elements/bars/CVNavigatorBase';
import type { CVPanelNavigator } from '../overall/elements/bars/CVPanelNavigator';
import type { CESimpleProgress } from '../overall/elements/controls/CESimpleProgress';
import type { CEWinRefund } from '../overall/elements/refund/CEWinRefund';
import type { CEWinRefundCoins } from '../overall/elements/refund/CEWinRefundCoins';
import type { CEDialogs } from '../overall/elements/windows/CEDialogs';
import type { CEDialogWinBase } from '../overall/elements/windows/CEDialogWinBase';
import type { CTEvent, TListener } from '../overall/events/CTEvent';
import { CTTimer } from '../overall/events/CTTimer';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import type { TextTable } from '../overall/language/TextTable';
import type { CNCommandPack } from '../overall/network/CNCommandPack';
import type { CNHandler } from '../overall/network/CNHandler';
import type { CTMessage } from '../overall/object/CTMessage';
import type { CTNews } from '../overall/struct/CTNews';
import type { CTThing } from '../overall/struct/CTThing';
import type { CTUserItem } from '../overall/struct/CTUserItem';
import type { TItemChange, TLoginPlace, TNewPay, TToteResult } from '../overall/struct/user/CTUserConst';
import type { CVObject } from '../visuals/CVObject';
import * as accounts from './account/lobbyAccounts';
import * as autoLogin from './account/lobbyAutoLogin';
import * as cabinet from './account/lobbyCabinet';
import * as login from './account/lobbyLogin';
import * as logout from './account/lobbyLogout';
import * as registration from './account/lobbyRegistration';
import * as settings from './account/lobbySettings';
import * as sign from './account/lobbySign';
import * as social from './account/lobbySocial';
import * as support from './account/lobbySupport';
import * as user from './account/lobbyUser';
import type { TLoginData } from './account/TLoginData';
import type { CTLobby } from './CTLobby';
import { CTLobbyReturn } from './CTLobbyReturn';
import { CTLobbyTurnirs } from './CTLobbyTurnirs';
import { CVHoverNotes } from './CVHoverNotes';
import { CVLobbyConst } from './CVLobbyConst';
import { CVLobbyFocus } from './CVLobbyFocus';
import { CVScreenLoader } from './CVScreenLoader';
import { CVCabinets } from './cabinet/CVCabinets';
import type { CVNavigatorChat } from './chat/CVNavigatorChat';
import * as messages from './chat/lobbyMessages';
import { needTab } from './demandedTabs';
import type { CVNavigatorGames } from './games/CVNavigatorGames';
import type { CVNavigatorHelp } from './help/CVNavigatorHelp';
import * as greetings from './help/greetings';
import * as chrome from './lobbyChrome';
import * as errors from './lobbyErrors';
import * as help from './lobbyHelp';
import * as links from './lobbyLinks';
import * as load from './lobbyLoad';
import * as navigators from './lobbyNavigators';
import * as notes from './lobbyNotes';
import * as screen from './lobbyScreen';
import * as tabs from './lobbyTabs';
import { CTPrivateInbox } from './messages/CTPrivateInbox';
import * as payments from './money/lobbyPayments';
import * as refund from './money/lobbyRefund';
import * as things from './money/lobbyThings';
import * as frame from './social/lobbyFrame';
import type { CTSiteSignIn } from './social/site/CTSiteSignIn';
import type { TLobbyTab } from './TLobbyTab';

/**
 * The one screen of the lobby: its bars, tabs, windows and boxes. The controller makes it. What it can do lies in the
 * module that each operation names; they share the fields.
 */
export class CVLobby extends CVLobbyConst {
  m_state: number = CVLobby.STATE_LV_NONE;
  m_progress: CESimpleProgress | null = null;
  m_wait_dialog: HTMLElement | null = null;
  /** The box that offers a way back to the server. */
  m_cur_dialog: CEDialogWinBase | null = null;
  /** How many attempts to open the session have failed in a row. */
  m_count_coonect = 0;

  m_navigator_panel: CVPanelNavigator | null = null;
  m_navigator_tabs: CVNavigatorBase | null = null;
  m_user_tools: CEToolsUser | null = null;
  m_tabs_window: HTMLElement | null = null;
  m_cur_navigator: TLobbyTab | null = null;
  m_navigator_game: CVNavigatorGames | null = null;
  m_navigator_chat: CVNavigatorChat | null = null;
  /** The guide, once it has been started. */
  m_navigator_help: CVNavigatorHelp | null = null;
  m_win_hello: CEDialogWinBase | null = null;
  m_win_new_version: CEDialogWinBase | null = null;
  /** The club's news, kept for their tab. */
  m_news: CTNews[] | null = null;
  /** Tabs that were opened for one window each, in that order. */
  m_navigators: TLobbyTab[] = [];
  /** Tabs whose code came at their first opening, and who waits for those under way, by panel id. */
  m_demanded_tabs: TLobbyTab[] = [];
  readonly m_tab_waiters = new Map<string, ((tab: TLobbyTab) => void)[]>();
  /** Panel id of the tab that was asked for last. */
  m_wanted_pid = '';
  readonly m_screens: CVScreenLoader = new CVScreenLoader(this);
  readonly m_focus: CVLobbyFocus = new CVLobbyFocus(() => tabs.getShownButton(this));
  readonly m_cabinets: CVCabinets = new CVCabinets(this);
  readonly m_inbox: CTPrivateInbox = new CTPrivateInbox(this);
  readonly m_turnirs: CTLobbyTurnirs = new CTLobbyTurnirs(this);
  readonly m_return: CTLobbyReturn = new CTLobbyReturn(this);
  /** Brings the club's announcements. */
  m_broadcast: CNHandler | null = null;

  /** The stamp by which the club knows this browser. */
  m_loc_str = '1';
  /** The sign-in that is under way has made a new account. */
  m_reg_social = false;
  /** Whether to remember the sign-in, kept until the profile has brought login and password; null: no wish. */
  m_save_login_user: boolean | null = null;
  /** The social sign-in that is under way. */
  m_st_social_login: CTSiteSignIn | null = null;
  readonly m_arr_fun_update: TListener[] = [];
  /** Explains elements under the pointer, and tells news beside them. */
  readonly m_notes = new CVHoverNotes(() => this.layerSwimMess().getLayer());
  /** Stamps the own account as in use, every five minutes. */
  readonly m_timer_rect = new CTTimer(5 * 60 * 1000);
  /** The pause in which a sign-out reaches the club before the session ends. */
  readonly m_timer_exit = new CTTimer(1500, 1);
  /** Windows and boxes of this session. */
  readonly m_windows = new Set<CVObject>();
  /** The countdown to free coins. */
  m_win_refund: CEWinRefund | null = null;
  m_win_refund_coins: CEWinRefundCoins | null = null;
  m_win_authorization: CEWinAuthorization | null = null;
  /** What went out from the window, which may be closed before the answer, and its remember box. */
  m_login_sent: (TSignIn & { readonly m_save: boolean }) | null = null;
  /** What the player sent from the window while another sign-in was unanswered. */
  m_login_waiting: TSignIn | null = null;
  /** Runs once after the next sign-in through the window. */
  m_fun_end_authoriz: (() => void) | null = null;
  m_win_registr: CEWinRegistration | null = null;
  m_win_restore_key: CESaveRestoreSign | null = null;
  m_win_message: CEWinSendMessage | null = null;

  constructor(
    readonly m_lobby: CTLobby,
    public m_logindata: TLoginData | null = null,
  ) {
    super();
  }

  lobby(): CTLobby {
    return this.m_lobby;
  }

  console(): IConsole {
    return CTBaseConst.getConsole();
  }

  /** A copy of a template. */
  load(id: string): HTMLElement | null {
    return CTBaseConst.getTemplateHTMLs(id);
  }

  override create(root: Element | null): boolean {
    return super.create(root) && load.create(this);
  }

  override onDestroy(): void {
    chrome.destroyLobby(this);
    super.onDestroy();
  }

  readonly onProgressText = (text: string) => load.onProgressText(this, text);
  readonly onProgressReDraw = (loaded: number, total: number) => load.onProgressReDraw(this, loaded, total);
  readonly delProgress = () => load.delProgress(this);
  readonly onLoadView = () => load.onLoadView(this);

  readonly onLoadLobby = () => chrome.onLoadLobby(this);
  readonly clearView = (data: TLoginData | null) => chrome.clearView(this, data);
  readonly onResizeWindow = () => chrome.onResizeWindow(this);
  readonly onResizeMenu = () => chrome.onResizeMenu(this);
  readonly onKeyDownStage = (event: KeyboardEvent) => chrome.onKeyDownStage(this, event);

  readonly onVisibleNoConnect = () => errors.onVisibleNoConnect(this);
  readonly onUserClickConnect = () => errors.onUserClickConnect(this);
  readonly onVisibleLobbyError = (event: CTEvent) => errors.onVisibleLobbyError(this, event);
  readonly onUserClickAllReconnect = () => errors.onUserClickAllReconnect(this);
  readonly onUserClickReload = () => errors.onUserClickReload(this);

  /** Opens a screen whose code comes on demand: `openScreen(SETTINGS, ({ CEWinSettings }) => …)`. */
  readonly openScreen: CVScreenLoader['open'] = (demand, open, onFail) => this.m_screens.open(demand, open, onFail);
  readonly needTab = (pid: string, then: (tab: TLobbyTab) => void, onFail?: () => void): void =>
    needTab(this, pid, then, onFail);
  readonly setActiveTab = (pid: string) => tabs.setActiveTab(this, pid);

  readonly showView = () => navigators.showView(this);
  readonly newTabDiv = (doc: Document = document) => navigators.newTabDiv(doc);
  /** The tabs that are there for the whole session. */
  readonly getTabs = () => navigators.getTabs(this);
  readonly getNavigator = (pid: string) => navigators.getNavigator(this, pid);
  readonly isLocationGame = () => navigators.isLocationGame(this);
  readonly onHandlersUpdate = () => navigators.onHandlersUpdate(this);
  readonly onLoadNews = (event: CTEvent<CTNews[]>) => navigators.onLoadNews(this, event);
  readonly onInGameNavigator0 = () => navigators.onInGameNavigator0(this);
  readonly onOutGameNavigator0 = () => navigators.onOutGameNavigator0(this);
  readonly onEndGameNavigator0 = () => navigators.onEndGameNavigator0(this);
  readonly getConventionWin = (game = '') => navigators.getConventionWin(this, game);
  /** The tournaments call it; nothing follows from it. */
  readonly getUserTelefonToTurnir = (_turid: number, _value = 0): void => undefined;

  readonly onSetNewTab = (event: CTEvent<CTPanelEventData>) => tabs.onSetNewTab(this, event);
  readonly onCloseTab = (event: CTEvent<string>) => tabs.onCloseTab(this, event);
  readonly onLoginTab = () => tabs.onLoginTab(this);
  readonly setActiveGame = () => tabs.setActiveTab(this, CVLobby.PID_TAB_GAMES);
  readonly setActiveCash = (_cur = '') => tabs.setActiveTab(this, CVLobby.PID_TAB_CASH);
  readonly setActiveTabCash = () => tabs.setActiveTab(this, CVLobby.PID_TAB_CASH);
  readonly setNewNavigatorWin = tabs.setNewNavigatorWin.bind(null, this);
  readonly onNavigatorWin = (event: CTEvent) => tabs.onNavigatorWin(this, event);
  readonly onSelectTab = (pid: string, add_new = false) => tabs.onSelectTab(this, pid, add_new);
  readonly onSelectGameTab = () => tabs.onSelectTab(this, CVLobby.PID_TAB_GAMES);
  readonly onSelectChatTab = (event: CTEvent<number>) => tabs.onSelectChatTab(this, event);
  readonly onSelectNews = () => tabs.onSelectTab(this, CVLobby.PID_TAB_NEWS, true);
  readonly onExitChat = () => tabs.onExitChat(this);

  readonly onShowPravatMess = () => tabs.setActiveTab(this, CVLobby.PID_TAB_PRIVATE_MES);
  readonly onClickPravatMess = (uid: string, nick: string) => messages.onClickPravatMess(this, uid, nick);
  readonly onShowPrivatMessBlock = (stack: object[]) => messages.onShowPrivatMessBlock(this, stack);
  readonly isBlockGamePrivatMess = (uid: string) => messages.isBlockGamePrivatMess(this, uid);

  readonly showUser = () => user.showUser(this);
  readonly onUserLocation = (context: TLoginPlace | null) => user.onUserLocation(this, context);
  readonly onUpdateProfile = () => user.onUpdateProfile(this);
  /** With `cached`, an uploaded picture may come from the browser's cache. */
  readonly onUpdateAvatarUser = (cached?: boolean | CTEvent) => user.onUpdateAvatarUser(this, cached === true);
  readonly onGetBalanceVirt = () => user.onGetBalanceVirt(this);
  readonly onRatingUpdate = () => user.onRatingUpdate(this);
  readonly onMaxFBList = (event: CTEvent) => user.onMaxFBList(this, event);
  readonly onNoAnswer = () => user.onNoAnswer(this);
  readonly updateVisualLimit = () => user.updateVisualLimit(this);

  readonly setNewInfo = () => accounts.setNewInfo(this);
  readonly isAnyUserLogin = () => accounts.isAnyUserLogin(this);
  readonly updateRectUserLogin = () => accounts.updateRectUserLogin(this);
  readonly sendUsersLogin = () => accounts.sendUsersLogin(this);

  readonly onShowUserInfo = (uid: number, tab = '', thing = 0) => cabinet.onShowUserInfo(this, uid, tab, thing);
  /** A tab's own way to a profile: sound, sign-in for a guest, one window on that layer. It ends with the session. */
  readonly showProfile = (uid: string, layer: CEDialogs): void => this.m_cabinets.show(uid, layer);
  readonly closeProfile = (layer: CEDialogs): void => this.m_cabinets.close(layer);
  readonly onShowLK = () => cabinet.onShowLK(this);
  readonly startFRegConvert = () => cabinet.startFRegConvert(this);
  readonly onCloseLK = () => cabinet.onCloseLK(this);
  readonly onUpdateAvatar = () => cabinet.onUpdateAvatar(this);

  readonly onClickLogOut = () => logout.onClickLogOut(this);
  readonly setClickLogOutUser = () => logout.setClickLogOutUser(this);
  readonly sendLogOutUser = () => logout.sendLogOutUser(this);

  readonly onSendSupport = () => support.onSendSupport(this);
  readonly sendMessageSupport = (
    _label: string,
    text: string,
    log = -1,
    show = false,
    type: string = CELanguageConst.MESSAGE_TYPE_OFFER,
  ) => support.sendMessageSupport(this, text, log, show, type);
  readonly onShowWinMessageInfo = (message: CTMessage) => support.onShowWinMessageInfo(this, message);

  readonly onLanguageUpdate = () => notes.onLanguageUpdate(this);
  readonly addObjectStatus = (element: Element | null, key: string, table: TextTable | null = null) =>
    this.m_notes.addObjectStatus(element, key, table);
  readonly delObjectStatus = (element: Element | null) => this.m_notes.delObjectStatus(element);
  readonly destroyObjectsStatus = () => this.m_notes.destroyObjectsStatus();
  readonly showSwimComment = notes.showSwimComment.bind(null, this);

  readonly getLocationUrl = () => links.getLocationUrl(this);
  readonly getHandlerLocation = () => links.getHandlerLocation(this);
  readonly getBlockParam = (text: string, name: string) => links.getBlockParam(text, name);
  readonly getLocationText = (link: string) => links.getLocationText(link);
  readonly gotoLocationUrl = (link: string, onGo?: () => void) => links.gotoLocationUrl(this, link, onGo);
  readonly setGotoLocationUrl = (link: string) => links.setGotoLocationUrl(this, link);
  readonly gotoUserLocationSocFriend = links.gotoUserLocationSocFriend.bind(null, this);

  readonly onShowError = (text: string, title = '') => screen.onShowError(this, text, title);
  readonly viewStatusInfo = () => screen.viewStatusInfo(this);
  readonly onResultTote = (event: CTEvent<TToteResult | null>) => screen.onResultTote(this, event);
  readonly onSelectTurnirs = (event: CTEvent<string | null>) => screen.onSelectTurnirs(this, event);
  readonly onClickScrin = (event: CTEvent<boolean | null>) => screen.setWindowScrin(this, event.context);
  readonly onFullScreen = () => screen.onFullScreen(this);
  readonly setWindowScrin = (full = false) => screen.setWindowScrin(this, full);
  readonly setNewColor = (theme: number) => screen.setNewColor(theme);
  readonly onLoadToolsView = () => screen.onLoadToolsView(this);

  readonly openHelloHelpNavigator = () => greetings.openHelloHelpNavigator(this);
  readonly openHelpNavigator = () => help.openHelpNavigator(this);
  readonly setActiveHelp = () => tabs.setActiveTab(this, CVLobby.PID_TAB_HELP);
  /** False when the guide is not open. */
  readonly closeHelp = () => help.closeHelp(this);
  readonly openWinNewVersion = () => greetings.openWinNewVersion(this);
  readonly onClickOldVer = () => greetings.onClickOldVer(this);

  readonly onShowNewPay = (event: CTEvent<TNewPay | null>) => payments.onShowNewPay(this, event);
  readonly onReceiveBroadcast = (event: CTEvent<CNCommandPack>) => payments.onReceiveBroadcast(this, event);
  readonly onShowBalancePay = (_event: CTEvent | null = null, nick_to = '', uid_to = 0) =>
    payments.onShowBalancePay(this, nick_to, uid_to);

  readonly onBalanceRefund = (event: CTEvent) => refund.onBalanceRefund(this, event);
  readonly showWindowRefundPay = (mask = 0xff, _seconds = 0) => refund.showWindowRefundPay(this, mask);
  readonly onClickRefundPay = (event: CTEvent<number>) => refund.onClickRefundPay(this, event);
  readonly onRefundClose = () => refund.onRefundClose(this);

  readonly onLoadThings = (event: CTEvent) => things.onLoadThings(this, event);
  readonly getThingSmallUrl = (id: string) => things.getThingSmallUrl(this, id);
  readonly getThingData = (id: string): CTThing | null => this.m_lobby.getThingData(id);
  readonly showWindowThingsMarket = things.showWindowThingsMarket.bind(null, this);
  readonly onSendThingsViewInfo = (event: CTEvent<TItemChange | null>) => things.onSendThingsViewInfo(this, event);
  readonly showSendThingsViewInfo = () => things.showSendThingsViewInfo(this);
  readonly clearSendThingsViewInfo = (): void => undefined;
  readonly onGoToItemsUser = (item: CTUserItem) => things.onGoToItemsUser(this, item);
  readonly showFriends = () => things.showFriends(this);
  readonly showSocialFriends = () => things.showSocialFriends(this);
  readonly onOpenFrndList = () => tabs.setActiveTab(this, CVLobby.PID_TAB_FRENDS);
  readonly onOpenBlckList = () => tabs.setActiveTab(this, CVLobby.PID_TAB_BLACKS);
  readonly onOpenSocialFrnds = () => things.showSocialFriends(this);
  readonly showAddSocialFriends = (vuid = '') => frame.showAddSocialFriends(this, vuid);
  readonly addFunUpdateCash = (listener: TListener) => things.addFunUpdateCash(this, listener);
  readonly delFunUpdateCash = (listener: TListener) => things.delFunUpdateCash(this, listener);
  readonly onUpdateCash = (event: CTEvent<string>) => things.onUpdateCash(this, event);

  readonly onInitHandlers = (event: CTEvent) => autoLogin.onInitHandlers(this, event);
  readonly onInitHandlersMobil = (event: CTEvent) => autoLogin.onInitHandlersMobil(this, event);
  readonly startAutoLogin = () => autoLogin.startAutoLogin(this);
  readonly onAutoAuthorization = (event: CTEvent<TLoginPlace | null>) => autoLogin.onAutoAuthorization(this, event);

  /** `fun` runs after the player has signed in. */
  readonly beginAuthorization = (fun: (() => void) | null = null, name = '') =>
    login.beginAuthorization(this, fun, name);
  readonly onWinAuthorization = (event: CTEvent) => login.onWinAuthorization(this, event);
  readonly onSetWinAuthorization = (event: CTEvent<TLoginPlace | null>) => login.onSetWinAuthorization(this, event);
  readonly userRemember = () => login.userRemember(this);
  readonly onUserClickRemember = (event: CTEvent) => login.onUserClickRemember(this, event);
  readonly showAuthorizationError = (error: number) => login.showAuthorizationError(this, error);

  readonly onShowForgotPass = () => registration.onShowForgotPass(this);
  readonly onShowRegistration = () => registration.onShowRegistration(this);
  readonly onShowRegistrationEx = (fast: boolean) => registration.onShowRegistrationEx(this, fast);
  readonly onShowLicense = () => registration.onShowLicense(this);

  readonly readCurSign = () => sign.readCurSign(this);
  readonly authorizationMobil = (key: string, reg = false, onUnknown?: () => void) =>
    sign.authorizationMobil(this, key, reg, onUnknown);
  readonly deleteAhorizationMobil = () => sign.deleteAhorizationMobil(this);

  readonly setRegLogin = (isPressed = false) => frame.setRegLogin(this, isPressed);
  readonly socialUsersLogin = (type: string, auto = false) => social.socialUsersLogin(this, type, auto);
  readonly cancelSocialUsersLogin = () => social.cancelSocialUsersLogin(this);

  readonly onClickSettings = () => settings.onClickSettings(this);
  readonly setUdateSettings = () => settings.setUdateSettings(this);
}
