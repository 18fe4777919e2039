import type { CBase } from '../base/CBase';
import { CTBaseConst } from '../base/CTBaseConst';
import type { CTControlBase } from '../base/CTControlBase';
import type { IConsole } from '../base/IConsole';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { parseUserRanges, type TUserRange } from '../overall/elements/people/userRanges';
import { CTEvent } from '../overall/events/CTEvent';
import type { CNetwork } from '../overall/network/CNetwork';
import type { CNHandler } from '../overall/network/CNHandler';
import type { CNBody } from '../overall/network/CNHttpRequester';
import type { CNCallback } from '../overall/network/callAnswer';
import { CTNode } from '../overall/object/CTNode';
import type { CNMLQuery } from '../overall/social/CNMLQuery';
import type { CNOKQuery } from '../overall/social/CNOKQuery';
import type { CNVKQuery } from '../overall/social/CNVKQuery';
import { CTCacheUsers } from '../overall/struct/CTCacheUsers';
import { CTNews } from '../overall/struct/CTNews';
import type { CTSession } from '../overall/struct/CTSession';
import { CTThing } from '../overall/struct/CTThing';
import type { CTTopDayDataAll } from '../overall/struct/CTTopDayDataAll';
import { CTCacheGames } from '../overall/struct/games/CTCacheGames';
import type { CTHandlerData } from '../overall/struct/games/CTHandlerData';
import type { CTTitle } from '../overall/struct/navigator/CTTitle';
import { CTUpdater } from '../overall/struct/navigator/CTUpdater';
import { CTUpdaterHandlers } from '../overall/struct/navigator/CTUpdaterHandlers';
import type { CTSharedData } from '../overall/struct/store/CTSharedData';
import { readFields } from '../overall/struct/store/gameFields';
import type { CTUser } from '../overall/struct/user/CTUser';
import { CTLobbyConst } from './CTLobbyConst';
import { CTLobbyTopDay } from './CTLobbyTopDay';
import { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { callByTitle } from './callByTitle';
import { countTitle } from './games/countTitle';
import { readHandlers, type THandlersFile } from './games/readHandlers';
import { CTLobbyThings } from './money/CTLobbyThings';

/** Codes of `fatalError` when the server ends the session. */
const ERROR_DROP = 10;
const ERROR_TIMEOUT = 11;

/**
 * The logic half of the lobby, made once by the application controller: what the lobby knows apart from any screen, and
 * how the connection fares. The view shows it.
 */
export class CTLobby extends CTLobbyConst {
  private readonly m_view: CVLobby;
  private readonly m_cache_users = new CTCacheUsers((uid) => this.onUpdateCash(uid));
  readonly cacheGames = new CTCacheGames(this);
  private readonly m_things = new CTLobbyThings(this);
  readonly m_top_day = new CTLobbyTopDay(this);
  private m_file: THandlersFile = { titles: [], handlers: new Map(), sorts: new Map(), filtrs: new Map() };
  /** "g_" and the server's number of a game → name of its handler. */
  private m_id_game_n = new Map<string, string>();
  private m_updater_handlers: CTUpdaterHandlers | null = null;
  private m_lobbyIO: CNHandler | null = null;
  private m_robots_arr: TUserRange[] = [];
  private m_active_flash = true;

  constructor(
    private readonly m_core: CBase,
    private readonly m_control: CTControlBase,
  ) {
    super();
    this.m_view = new CVLobby(this);
    CElementsConst.initCacheUsers(this.m_cache_users);
    CElementsConst.initBaseFunsLoader(callByTitle, () => this.isWindowActive() && !document.hidden);
  }

  get view(): CVLobby {
    return this.m_view;
  }

  get core(): CBase {
    return this.m_core;
  }

  get network(): CNetwork | null {
    return this.m_control.network();
  }

  get session(): CTSession | null {
    return this.m_control.session();
  }

  get user(): CTUser | null {
    return this.m_control.user();
  }

  /** Who is signed in; empty: a guest. */
  get uid(): string {
    return this.user?.isLogin ? this.user.m_id : '';
  }

  get console(): IConsole {
    return this.m_view.console();
  }

  get vkquery(): CNVKQuery | null {
    return this.m_control.vkquery();
  }

  get mlquery(): CNMLQuery | null {
    return this.m_control.mlquery();
  }

  get okquery(): CNOKQuery | null {
    return this.m_control.okquery();
  }

  /** The three queries above are there once this has settled. */
  prepareSocial(): Promise<void> {
    return this.m_control.prepareSocial();
  }

  get cacheUsers(): CTCacheUsers {
    return this.m_cache_users;
  }

  get handlersUpdater(): CTUpdaterHandlers | null {
    return this.m_updater_handlers;
  }

  /** The entries of the games menu in the order of the file. */
  get titles(): readonly CTTitle[] {
    return this.m_file.titles;
  }

  /** The game handlers by name. */
  get handlers(): ReadonlyMap<string, CTHandlerData> {
    return this.m_file.handlers;
  }

  getShared(): CTSharedData {
    return this.m_control.getShared();
  }

  /** The title ids in one of the file's orders. */
  getSorts(id: string): readonly string[] | null {
    return this.m_file.sorts.get(id) ?? null;
  }

  getFiltr(id: string): readonly string[] | null {
    return this.m_file.filtrs.get(id) ?? null;
  }

  /** The handler of a game that the server names by number; empty: unknown. */
  getCodeGame(id: string): string {
    return this.m_id_game_n.get(`g_${id}`) ?? '';
  }

  /** The rating that a room asks for. */
  getRatingRoom(handler: string, room: number): number {
    return this.handlers.get(handler)?.getRateRoom(room) ?? 0;
  }

  /** The room that suits a rating, or 0. */
  getRoomRating(handler: string, rating: number): number {
    return this.handlers.get(handler)?.getRoomOfRate(rating) ?? 0;
  }

  /** False: the account may only use the cash desk. */
  getLimit(): boolean {
    return !this.user?.isLogin || this.user.getLimit();
  }

  /** The player is at a table, of a room or of a tournament. */
  isLocationGame(): boolean {
    return this.m_view.isLocationGame() || this.m_view.m_turnirs.isLocationTurnirTable();
  }

  isRobot(uid: number): boolean {
    return this.m_robots_arr.some(({ m_min, m_max }) => m_min <= uid && uid <= m_max);
  }

  isWindowActive(): boolean {
    return this.m_active_flash;
  }

  onSetActivate(): void {
    this.m_active_flash = true;
  }

  onSetDeActivate(): void {
    this.m_active_flash = false;
  }

  /** A parameter of the page's address. */
  getUrlParam(name: string): string {
    const params = new Map<string, string>();
    this.m_core.getLoaderParams(params);
    return params.get(name) ?? '';
  }

  showWindowRefundPay(mask = 0xff, seconds = 0): void {
    this.m_view.showWindowRefundPay(mask, seconds);
  }

  viewCreate(root: Element): void {
    this.m_view.create(root);
  }

  onProgressText(text: string): void {
    this.m_view.onProgressText(text);
  }

  onProgressReDraw(loaded: number, total: number): void {
    this.m_view.onProgressReDraw(loaded, total);
  }

  setLoadView(): void {
    this.m_core.addUseLib(CTLobby.PATH_SKETCH_LOBBY, this.m_view);
    this.m_view.onLoadView();
  }

  lobbyLoad(): void {
    this.m_view.onLoadLobby();
  }

  /** Reads the games from the text of "config/handlers.xml"; false when it does not hold what it should. */
  setHandlers(text: string): boolean {
    const rooms = readFields(this.getShared(), CVLobbyConst.NAME_LOBBY_ROOMS_ID);
    const getSavedRoom = (name: string): unknown => rooms[`${name}_rid`];
    try {
      this.m_file = readHandlers(text, getSavedRoom);
      return true;
    } catch (error) {
      if (!(error instanceof SyntaxError)) throw error;
      CTBaseConst.logDEB(error.message)();
      return false;
    }
  }

  /** Reads the news; a file without any leaves those at hand. */
  setLoadNewsXml(text: string | null): void {
    const items = text ? new CTNode(text).getNodes('vest') : null;
    if (!items) return;
    const news: CTNews[] = [];
    for (const item of items) {
      const entry = new CTNews();
      if (entry.parsingVest(item)) news.push(entry);
    }
    this.eventCast(CTLobby.EVENT_LOADNEWS, 0, news);
  }

  initThingsXml(onFail?: () => void): void {
    this.m_things.initXml(onFail);
  }

  /** Calls back once the server's list of things has come. */
  initThingsServer(callback: (() => void) | null = null): void {
    this.m_things.initServer(callback);
  }

  isInitThingsXml(): boolean {
    return this.m_things.isInit(CTThing.TYPE_INIT_XML);
  }

  isInitThingsServer(): boolean {
    return this.m_things.isInit(CTThing.TYPE_INIT_SERVER);
  }

  getThingsData(): ReadonlyMap<string, CTThing> | null {
    return this.m_things.getThings();
  }

  getThingData(id: string): CTThing | null {
    return this.m_things.getThings()?.get(id) ?? null;
  }

  /** The best players of a game when they are known; else `EVENT_RECIVER_TOPDAY` brings them. */
  cacheTopDay(game: string): CTTopDayDataAll | null {
    return this.m_top_day.get(game);
  }

  sendTopDay(game: string): void {
    this.m_top_day.send(game);
  }

  /** Follows the list of games on the session that is about to open. */
  networkConnect(): void {
    this.leaveUpdater();
    this.m_id_game_n = new Map();
    const handler = this.session?.m_lobbyIO;
    if (!handler) return;
    this.m_updater_handlers = new CTUpdaterHandlers(handler, this.handlers, this.m_id_game_n);
    this.m_updater_handlers.addEventListeners(
      CTUpdater.EVENT_CHANGE_IN,
      CTEvent.CBind(this, this.onHandlersInit),
      CTUpdater.EVENT_CHANGE_UPDATE,
      CTEvent.CBind(this, this.onHandlersUpdate),
      CTUpdaterHandlers.EVENT_LOBBY_DROP,
      CTEvent.CBind(this, this.lobbyError),
      CTUpdaterHandlers.EVENT_LOBBY_TIMEOUT,
      CTEvent.CBind(this, this.lobbyError),
    );
  }

  /** The session has opened, or could not. */
  setNetworkConnect(ok: boolean): void {
    if (!ok) {
      this.eventCast(CTLobby.EVENT_NOCONNECT);
      return;
    }
    this.m_lobbyIO = this.session?.m_lobbyIO ?? null;
    this.m_top_day.open();
    this.m_view.showView();
    if (this.m_robots_arr.length > 0) return;
    const robots = parseUserRanges(CTBaseConst.getParametrStr('ROBOTS_UID_LIST'));
    this.m_robots_arr = robots.filter(({ m_min }) => m_min > 0);
  }

  networkError(): void {
    this.eventCast(CTLobby.EVENT_DISCONNECT);
  }

  /** The server ends this session; it must not be taken for a lost one. */
  lobbyError(event: CTEvent): void {
    const drop = event.type === CTUpdaterHandlers.EVENT_LOBBY_DROP;
    this.m_control.addEventReload();
    this.network?.clear();
    this.fatalError(drop ? ERROR_DROP : ERROR_TIMEOUT, JSON.stringify(event.context));
    this.eventCast(drop ? CTLobby.EVENT_LOBBYDROP : CTLobby.EVENT_LOBBYTIMEOUT, 0, event.context);
  }

  /** Reloads the page, also while the session is sound. */
  allReloadClient(): void {
    this.m_control.allReloadClient();
  }

  allReloadLocal(): void {
    this.leaveUpdater();
    this.m_things.forgetRequest();
  }

  fatalError(error: number, add = ''): void {
    CTBaseConst.logDEB(`CTLobby fatalError ERROR = ${error}`, `    add = ${add}`)();
    this.dispatchEvent(new CTEvent(CTLobby.EVENT_FATALERROR));
  }

  onHandlersInit(): void {
    for (const title of this.titles) countTitle(title);
  }

  onHandlersUpdate(): void {
    this.onHandlersInit();
    this.m_view.onHandlersUpdate();
  }

  /** Signs the player out; the view then restarts the session. */
  doLogout(): void {
    this.user?.doLogout();
    // else a later sign-in by password would pass for one through that network
    if (CTBaseConst.isSocialsLogin()) CTBaseConst.SOCIAL_CLIENT = '';
    this.m_control.addEventReload();
  }

  /** Remembers the sign-in for the next start, or forgets it. */
  saveLogin(fsave: boolean): void {
    const user = this.user;
    if (!user) return;
    if (user.isLogin && CTBaseConst.isSocialsLogin()) {
      this.getShared().setFSave(fsave, `${CTBaseConst.SOCIAL_CLIENT}_soc`, '1');
    } else if (user.isLogin) this.getShared().setFSave(fsave, user.login, user.password);
    else if (!fsave) this.getShared().setFSave(false);
  }

  /** Posts a form to one of the club's scripts, or with no form gets an answer. */
  urlSend(url: string, request: CNBody = null, callback: CNCallback<string> | null = null): number {
    return this.m_lobbyIO?.urlSend(url, request, callback) ?? -1;
  }

  /** Has the club's script send a mail to support. */
  mailSend(
    to: string,
    from: string,
    body: string,
    name = '',
    subj = '',
    descr = '',
    cc = '',
    callback: CNCallback<string> | null = null,
  ): void {
    const form = new URLSearchParams({ email_to: to, email_from: from });
    if (cc) form.set('email_cc', cc);
    for (const [field, value] of Object.entries({ name, subj, descr, body, charset: 'utf-8' })) form.set(field, value);
    const script = CTBaseConst.getParametrStr(CTLobby.URL_SCRIPT_SENDMAIL) || '/tools/sendemail.php';
    this.network?.sendHTTPCritical(`${script}?${CElementsConst.getNoChahe()}`, form, callback, 'send_error_message');
  }

  private leaveUpdater(): void {
    this.m_updater_handlers?.clear();
    this.m_updater_handlers = null;
  }

  private onUpdateCash(uid: string): void {
    if (CTBaseConst.isSocials()) this.user?.updateUserFriends(uid);
    this.dispatchEvent(new CTEvent(CElementsConst.EVENT_UPDATE_NS_USER_CACH, 0, uid));
  }
}
