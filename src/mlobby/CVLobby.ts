import { CTBaseConst } from '../base/CTBaseConst';
import type { IConsole } from '../base/IConsole';
import type { CESaveRestoreSign } from '../overall/elements/account/CESaveRestoreSign';
import type { CEWinAuthorization } from '../overall/elements/account/CEWinAuthorization';
import type { CEWinRegistration } from '../overall/elements/account/CEWinRegistration';
import type { CTPanelEventData } from '../overall/elements/bars/CTPanelEventData';
import type { CEWinRefund } from '../overall/elements/refund/CEWinRefund';
import type { CEDialogs } from '../overall/elements/windows/CEDialogs';
import type { CEDialogWinBase } from '../overall/elements/windows/CEDialogWinBase';
import type { CTEvent, TListener } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import type { TextTable } from '../overall/language/TextTable';
import type { CNCommandPack } from '../overall/network/CNCommandPack';
import type { CTMessage } from '../overall/object/CTMessage';
import type { CTNews } from '../overall/struct/CTNews';
import type { CTThing } from '../overall/struct/CTThing';
import type { CTUserItem } from '../overall/struct/CTUserItem';
import type { TItemChange, TLoginPlace, TNewPay, TToteResult } from '../overall/struct/user/CTUserConst';
import { CTBrowserAccounts } from './account/CTBrowserAccounts';
import { CTKeptSignIn } from './account/CTKeptSignIn';
import { CTSignOut } from './account/CTSignOut';
import { CTSocialSignIn } from './account/CTSocialSignIn';
import { CVSignIn } from './account/CVSignIn';
import * as autoLogin from './account/lobbyAutoLogin';
import * as cabinet from './account/lobbyCabinet';
import * as registration from './account/lobbyRegistration';
import * as settings from './account/lobbySettings';
import * as sign from './account/lobbySign';
import * as support from './account/lobbySupport';
import * as user from './account/lobbyUser';
import { showAuthorizationError } from './account/signInErrors';
import type { TLoginData } from './account/TLoginData';
import { CTCacheListeners } from './CTCacheListeners';
import type { CTLobby } from './CTLobby';
import { CTLobbyParts } from './CTLobbyParts';
import { CTLobbyReturn } from './CTLobbyReturn';
import { CTLobbyTurnirs } from './CTLobbyTurnirs';
import { CTTypedForms } from './CTTypedForms';
import { CVHoverNotes } from './CVHoverNotes';
import { CVLobbyBars } from './CVLobbyBars';
import { CVLobbyConnection } from './CVLobbyConnection';
import { CVLobbyConst } from './CVLobbyConst';
import { CVLobbyFocus } from './CVLobbyFocus';
import { CVLobbyTabs } from './CVLobbyTabs';
import { CVLobbyWindows } from './CVLobbyWindows';
import { CVScreenLoader } from './CVScreenLoader';
import { CVStartProgress } from './CVStartProgress';
import { CVCabinets } from './cabinet/CVCabinets';
import * as messages from './chat/lobbyMessages';
import * as greetings from './help/greetings';
import * as chrome from './lobbyChrome';
import * as help from './lobbyHelp';
import * as links from './lobbyLinks';
import * as load from './lobbyLoad';
import * as navigators from './lobbyNavigators';
import * as notes from './lobbyNotes';
import * as screen from './lobbyScreen';
import * as tabs from './lobbyTabs';
import { CTPrivateInbox } from './messages/CTPrivateInbox';
import { CTMoneyNews } from './money/CTMoneyNews';
import * as payments from './money/lobbyPayments';
import * as refund from './money/lobbyRefund';
import * as things from './money/lobbyThings';
import { CTLobbyNews } from './news/CTLobbyNews';
import * as frame from './social/lobbyFrame';
import type { TLobbyTab } from './TLobbyTab';

/**
 * The one screen of the lobby: its bars, tabs, windows and boxes. The controller makes it. Each of its parts keeps its own
 * state; what the lobby can do lies in the part or module that each operation names.
 */
export class CVLobby extends CVLobbyConst {
  /** Brings the code of what is not seen at start. */
  readonly m_screens = new CVScreenLoader(this);
  readonly m_windows = new CVLobbyWindows(this);
  readonly m_cabinets = new CVCabinets(this);
  readonly m_start = new CVStartProgress(this);
  readonly m_connection = new CVLobbyConnection(this);
  readonly m_bars = new CVLobbyBars(this);
  readonly m_tabs = new CVLobbyTabs(this);
  readonly m_turnirs = new CTLobbyTurnirs(this);
  readonly m_inbox = new CTPrivateInbox(this);
  readonly m_club_news = new CTLobbyNews(this);
  readonly m_cache_listeners = new CTCacheListeners(this);
  readonly m_return = new CTLobbyReturn(this);
  readonly m_forms = new CTTypedForms(this);
  readonly m_money_news = new CTMoneyNews(this);
  readonly m_accounts = new CTBrowserAccounts(this);
  readonly m_kept = new CTKeptSignIn(this);
  readonly m_sign_in = new CVSignIn(this);
  readonly m_social = new CTSocialSignIn(this);
  readonly m_sign_out = new CTSignOut(this);
  /** Explains elements under the pointer, and tells news beside them. */
  readonly m_notes = new CVHoverNotes(() => this.layerSwimMess().getLayer());
  readonly m_focus = new CVLobbyFocus(() => tabs.getShownButton(this));
  readonly m_parts: CTLobbyParts;

  constructor(
    readonly m_lobby: CTLobby,
    data: TLoginData | null = null,
  ) {
    super();
    this.m_parts = new CTLobbyParts(this);
    if (data) this.m_kept.take(data);
  }

  // What the parts hold, for everybody to read.
  get m_state() {
    return this.m_connection.state;
  }
  get m_count_coonect() {
    return this.m_connection.failures;
  }
  get m_wait_dialog() {
    return this.m_connection.wait;
  }
  get m_progress() {
    return this.m_start.bar;
  }
  get m_navigator_panel() {
    return this.m_bars.panel;
  }
  get m_navigator_tabs() {
    return this.m_bars.tabs;
  }
  get m_user_tools() {
    return this.m_bars.tools;
  }
  get m_tabs_window() {
    return this.m_tabs.box;
  }
  get m_cur_navigator() {
    return this.m_tabs.current;
  }
  get m_navigator_game() {
    return this.m_tabs.games;
  }
  get m_navigator_chat() {
    return this.m_tabs.chat;
  }
  get m_navigators() {
    return this.m_tabs.windows;
  }
  get m_arr_fun_update() {
    return this.m_cache_listeners.list;
  }
  get m_loc_str() {
    return this.m_accounts.stamp;
  }
  get m_timer_rect() {
    return this.m_accounts.timer;
  }
  get m_logindata() {
    return this.m_kept.data;
  }
  get m_save_login_user() {
    return this.m_kept.save;
  }
  get m_fun_end_authoriz() {
    return this.m_sign_in.wish;
  }
  get m_reg_social() {
    return this.m_social.isNew;
  }
  get m_st_social_login() {
    return this.m_social.current;
  }
  get m_cur_dialog() {
    return this.m_windows.find<CEDialogWinBase>(CVLobby.WIN_QUESTION);
  }
  get m_win_authorization() {
    return this.m_windows.find<CEWinAuthorization>(CVLobby.WIN_AUTHORIZATION);
  }
  get m_win_registr() {
    return this.m_windows.find<CEWinRegistration>(CVLobby.WIN_REGISTRATION);
  }
  get m_win_restore_key() {
    return this.m_windows.find<CESaveRestoreSign>(CVLobby.WIN_RESTORE_KEY);
  }
  get m_win_refund() {
    return this.m_windows.find<CEWinRefund>(CVLobby.WIN_REFUND);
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
    if (!super.create(root)) return false;
    CTBaseConst.createCosole(this.layerConsole());
    this.m_start.begin();
    return true;
  }

  override onDestroy(): void {
    chrome.destroyLobby(this);
    super.onDestroy();
  }

  readonly onProgressText = (text: string) => this.m_start.bar?.htmlText(text);
  readonly onProgressReDraw = (loaded: number, total: number) => this.m_start.bar?.reDraw(loaded, total);
  readonly delProgress = () => this.m_start.destroy();
  readonly onLoadView = () => load.onLoadView(this);

  readonly onLoadLobby = () => chrome.onLoadLobby(this);
  readonly clearView = (data: TLoginData | null) => chrome.clearView(this, data);
  readonly onResizeWindow = () => chrome.onResizeWindow(this);
  readonly onResizeMenu = () => chrome.onResizeMenu(this);
  readonly onKeyDownStage = (event: KeyboardEvent) => chrome.onKeyDownStage(this, event);

  readonly onVisibleNoConnect = () => this.m_connection.showNoConnect();
  readonly onUserClickConnect = () => this.m_connection.recover(CVLobby.EVENT_CLICK_RECONNECT);
  readonly onVisibleLobbyError = (event: CTEvent) => this.m_connection.showError(event);
  readonly onUserClickAllReconnect = () => this.m_connection.recover(CVLobby.EVENT_CLICK_ALLRECONNECT);
  readonly onUserClickReload = () => this.m_connection.recover(CVLobby.EVENT_CLICK_ALLRELOAD);

  /** Opens a screen whose code comes on demand: `openScreen(SETTINGS, ({ CEWinSettings }) => …)`. */
  readonly openScreen: CVScreenLoader['open'] = (demand, open, onFail) => this.m_screens.open(demand, open, onFail);
  readonly needTab = (pid: string, then: (tab: TLobbyTab) => void, onFail?: () => void): void =>
    this.m_tabs.need(pid, then, onFail);
  readonly setActiveTab = (pid: string) => tabs.setActiveTab(this, pid);

  readonly showView = () => navigators.showView(this);
  readonly newTabDiv = (doc: Document = document) => navigators.newTabDiv(doc);
  /** The tabs that are there for the whole session. */
  readonly getTabs = () => this.m_tabs.getFixed();
  readonly getNavigator = (pid: string) => this.m_tabs.get(pid);
  readonly isLocationGame = () => navigators.isLocationGame(this);
  readonly onHandlersUpdate = () => navigators.onHandlersUpdate(this);
  readonly onLoadNews = (event: CTEvent<CTNews[]>) => this.m_club_news.onLoad(event.context);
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
  readonly onNoAnswer = (event: CTEvent) => user.onNoAnswer(this, event);
  readonly updateVisualLimit = () => user.updateVisualLimit(this);

  readonly setNewInfo = () => this.m_accounts.makeStamp();
  readonly isAnyUserLogin = () => this.m_accounts.countOthers();
  readonly updateRectUserLogin = () => this.m_accounts.note();
  readonly sendUsersLogin = () => this.m_accounts.clear();

  readonly onShowUserInfo = (uid: number, tab = '', thing = 0) => cabinet.onShowUserInfo(this, uid, tab, thing);
  /** A tab's own way to a profile: sound, sign-in for a guest, one window on that layer. It ends with the session. */
  readonly showProfile = (uid: string, layer: CEDialogs): void => this.m_cabinets.show(uid, layer);
  readonly closeProfile = (layer: CEDialogs): void => this.m_cabinets.close(layer);
  readonly onShowLK = () => cabinet.onShowLK(this);
  readonly startFRegConvert = () => cabinet.startFRegConvert(this);
  readonly onCloseLK = () => cabinet.onCloseLK(this);
  readonly onUpdateAvatar = () => cabinet.onUpdateAvatar(this);

  readonly onClickLogOut = () => this.m_sign_out.ask();
  readonly setClickLogOutUser = () => this.m_sign_out.begin();
  readonly sendLogOutUser = () => this.m_sign_out.send();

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
  readonly onSelectTurnirs = (event: CTEvent<string | (() => string) | null>) => screen.onSelectTurnirs(this, event);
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
  readonly addFunUpdateCash = (listener: TListener) => this.m_cache_listeners.add(listener);
  readonly delFunUpdateCash = (listener: TListener) => this.m_cache_listeners.delete(listener);
  readonly onUpdateCash = (event: CTEvent<string>) => this.m_cache_listeners.tell(event);

  readonly onInitHandlers = (event: CTEvent) => autoLogin.onInitHandlers(this, event);
  readonly onInitHandlersMobil = (event: CTEvent) => autoLogin.onInitHandlersMobil(this, event);
  readonly startAutoLogin = () => autoLogin.startAutoLogin(this);
  readonly onAutoAuthorization = (event: CTEvent<TLoginPlace | null>) => autoLogin.onAutoAuthorization(this, event);

  /** `fun` runs after the player has signed in. */
  readonly beginAuthorization = (fun: (() => void) | null = null, name = '') => this.m_sign_in.open(fun, name);
  readonly onWinAuthorization = (event: CTEvent) => this.m_sign_in.onWindow(event);
  readonly onSetWinAuthorization = (event: CTEvent<TLoginPlace | null>) => this.m_sign_in.onAnswer(event);
  readonly userRemember = () => this.m_kept.ask();
  readonly onUserClickRemember = (event: CTEvent) => this.m_kept.onAnswer(event);
  readonly showAuthorizationError = (error: number) => showAuthorizationError(this, error);

  readonly onShowForgotPass = () => registration.onShowForgotPass(this);
  readonly onShowRegistration = () => registration.onShowRegistration(this);
  readonly onShowRegistrationEx = (fast: boolean) => registration.onShowRegistrationEx(this, fast);
  readonly onShowLicense = () => registration.onShowLicense(this);

  readonly readCurSign = () => sign.readCurSign(this);
  readonly authorizationMobil = (key: string, reg = false, onUnknown?: () => void) =>
    sign.authorizationMobil(this, key, reg, onUnknown);
  readonly deleteAhorizationMobil = () => sign.deleteAhorizationMobil(this);

  readonly setRegLogin = (isPressed = false) => frame.setRegLogin(this, isPressed);
  readonly socialUsersLogin = (type: string, auto = false) => this.m_social.start(type, auto);
  readonly cancelSocialUsersLogin = () => this.m_social.cancel();

  readonly onClickSettings = () => settings.onClickSettings(this);
  readonly setUdateSettings = () => settings.setUdateSettings(this);
}
