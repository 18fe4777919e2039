import type { CTBaseGame, TGamePost } from '../../../games/sdk/CTBaseGame';
import { CTConstGames } from '../../../games/sdk/CTConstGames';
import type { CTLobby } from '../../../mlobby/CTLobby';
import type { CTConventionData } from '../../convention/CTConventionData';
import { CElementsConst } from '../../elements/CElementsConst';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import type { CNCommandPack } from '../../network/CNCommandPack';
import { CNConst } from '../../network/CNConst';
import { CNErrors } from '../../network/CNErrors';
import type { CNHandler } from '../../network/CNHandler';
import type { CTNode } from '../../object/CTNode';
import { CTObject } from '../../object/CTObject';
import { parseIntDef } from '../../object/parseIntDef';
import type { CTUserInfo } from '../CTUserInfo';
import { childNode, readInt } from '../requestNode';
import { storeGameUser } from '../storeGameUser';
import type { CTLoadGame } from './CTLoadGame';

/** What a host needs of the lobby's controller. */
export type TGameLobby = Pick<CTLobby, 'cacheGames' | 'cacheUsers' | 'user' | 'getRatingRoom' | 'getShared'> & {
  readonly view: Pick<CTLobby['view'], 'beginAuthorization' | 'load'>;
};

/** Takes the game's window; a layer of the lobby. */
export interface TGameLayer {
  addChild(child: Element): unknown;
  removeChildLUL(child: Element): unknown;
}

/** Context of `EVENT_UPDATE_LIST_USERS`. */
export interface TGameUsers {
  /** Players. */
  m_pl: CTUserInfo[];
  /** Spectators. */
  m_vi: CTUserInfo[];
}

/** Context of `EVENT_UPDATE_LIST_ADD`. */
export interface TGameUserAdd {
  /** A player; else a spectator. */
  m_pl: boolean;
  m_obj: CTUserInfo;
}

/** Context of `EVENT_RATING_ROOM_ERR`. */
export interface TRatingRefusal {
  m_handler: string;
  m_room: number;
  /** What the room asks for. */
  m_rate: number;
  /** What the player has. */
  m_rating: number;
}

/** Requests that open a table. */
const OPENING: readonly string[] = [
  CTConstGames.METHOD_GAME_READY,
  CTConstGames.METHOD_GAME_WATCH,
  CTConstGames.METHOD_GAME_REPLACE,
];
/** Calls for attention with the text for the title of a window that is not active; the first that is set counts. */
const ATTENTION: readonly (readonly [number, string])[] = [
  [CTConstGames.SELECT_GAME_OFFER, CELanguageConst.GAMES_MSG_TITLE_GAME_OFFER],
  [CTConstGames.SELECT_TURN_OFFER, CELanguageConst.GAMES_MSG_TITLE_TURN_OFFER],
  [CTConstGames.SELECT_TURN_ACTIONS, CELanguageConst.GAMES_MSG_TITLE_TURN_ACTIONS],
];
/** Milliseconds after which a table that does not answer counts as refused. */
const TIME_OPEN = 15_000;

/**
 * The host of a game for one stay at a table: stands between the game's module, the server and the lobby, and knows who
 * is there. Its owner listens to it and leaves the table later than the event that asks for it, because the module
 * still gets the message.
 */
export class CTControlGame extends CTObject {
  /** Context: `TGameUsers`. */
  static readonly EVENT_UPDATE_LIST_USERS = 'event_update_list_users';
  /** Context: `TGameUserAdd`. */
  static readonly EVENT_UPDATE_LIST_ADD = 'event_update_list_add';
  /** Context: the user's record. */
  static readonly EVENT_UPDATE_LIST_DEL = 'event_update_list_del';
  static readonly EVENT_UPDATE_CONVENTION = 'event_update_convention';
  /** The server has taken the own player off the table. */
  static readonly EVENT_PLAYER_DEL = 'event_player_del';
  /** The game calls for the player. */
  static readonly EVENT_GAME_EVENTS = 'event_game_events';
  static readonly EVENT_GAME_END = 'event_game_end';
  /** The other tables of the room may not, or may, be seen. */
  static readonly EVENT_LOCK_TABLES = 'event_lock_tables';
  static readonly EVENT_UNLOCK_TABLES = 'event_unlock_tables';
  /** The window with the other tables is in the way. */
  static readonly EVENT_UNVISIBLE_TABLES = 'event_unvisible_tables';
  /** Context: the answer with the room's tables. */
  static readonly EVENT_MSG_DATA_TABLES = 'event_msg_data_tables';
  /** Context: `TRatingRefusal`. */
  static readonly EVENT_RATING_ROOM_ERR = 'event_rating_room_err';

  private readonly m_players = new Map<string, CTUserInfo>();
  private readonly m_watchers = new Map<string, CTUserInfo>();
  private m_layer: TGameLayer | null = null;
  /** The loader whose drawings this table uses. */
  private m_loader: CTLoadGame | null = null;
  /** The table is closed. */
  private m_dropped = false;
  /** The own player is off the table. */
  private m_removed = false;
  /** Opening requests that may still succeed; 0: the table has answered. */
  private m_opening = 0;
  private m_timer: ReturnType<typeof setTimeout> | undefined;
  private readonly m_on_resize = (): void => this.onResize();

  constructor(
    readonly m_handler: string,
    /** Or the tournament's id. */
    readonly m_room: number,
    private readonly m_tableIO: CNHandler,
    private m_game: CTBaseGame | null,
    private readonly m_lobby: TGameLobby,
    readonly m_currency = 'fun',
  ) {
    super();
  }

  /** `node`: the answer that brought the player here; `data`: what a tournament tells of itself. */
  run(
    layer: TGameLayer,
    watch = true,
    replace = false,
    node: CTNode | null = null,
    turnir = false,
    data: unknown = null,
  ): void {
    const game = this.m_game;
    if (!game) return;
    this.listenTo(this.m_tableIO, CNConst.HANDLER_EVENT_RECEIVE_ANSWER, this.onAnswerServer);
    this.listenTo(this.m_tableIO, CNConst.HANDLER_EVENT_CMD_RECEIVE, this.onReceiveServer);
    this.m_loader = this.m_lobby.cacheGames.getGame(game.getName());
    this.m_loader?.addUse();
    this.m_layer = layer;
    layer.addChild(game.getWindow());
    this.m_opening = replace ? 2 : 1;
    this.m_timer = setTimeout(() => this.failOpening(CNErrors.ERROR_UNKNOWN_PACK), TIME_OPEN);
    game.run(this, watch, replace, node, turnir, data);
    window.addEventListener(CTEvent.EVENT_RESIZE, this.m_on_resize);
  }

  /** Ends the game's part in the table; the server is not told. */
  exit(): void {
    clearTimeout(this.m_timer);
    window.removeEventListener(CTEvent.EVENT_RESIZE, this.m_on_resize);
    if (this.m_game) this.m_layer?.removeChildLUL(this.m_game.getWindow());
    this.m_layer = null;
    this.m_players.clear();
    this.m_watchers.clear();
    this.m_game?.CloseGame();
    this.m_loader?.delUse();
    this.m_loader = null;
  }

  override onDestroy(): void {
    this.m_tableIO.destroy();
    this.exit();
    this.m_game = null;
    super.onDestroy();
  }

  /** The player may leave without being asked. */
  isExit(): boolean {
    return this.m_dropped || this.m_removed || (this.m_game?.isExit() ?? true);
  }

  /** What leaving costs now; empty: the host has words for it. */
  getExitWarning(): string {
    return this.m_game?.getExitWarning() ?? '';
  }

  /** What the player reads once the server has taken their seat; empty: nothing. */
  getFarewell(): string {
    return this.m_game?.getFarewell() ?? '';
  }

  isPlayer(uid: string | number): boolean {
    return this.m_players.has(String(uid));
  }

  getConvention(): CTConventionData | null {
    return this.m_game?.getConvention() ?? null;
  }

  updateLanguage(): void {
    this.m_game?.updateLanguage();
  }

  onResize(): void {
    this.m_game?.onResize();
  }

  /** Asks for the other tables of the room. */
  sendNotify(): number {
    return this.sendToServer(CTConstGames.METHOD_GET_NOTIFY);
  }

  // ---------- services for the game ----------

  /** Gives the request's id, or -1 when nothing was sent. */
  sendToServer(method: string, node: CTNode | null = null): number {
    const id = this.m_tableIO.sockSend(method, node);
    if (id < 0 && OPENING.includes(method)) this.refuseOpening(CNErrors.ERROR_UNKNOWN_PACK);
    return id;
  }

  /** 0 for a guest. */
  getUID(): number {
    return Math.max(this.m_lobby.user?.id ?? 0, 0);
  }

  isLogin(): boolean {
    return this.getUID() > 0;
  }

  sendBeginAuthor(): void {
    if (!this.isLogin()) this.m_lobby.view.beginAuthorization();
  }

  isRatingRoom(): boolean {
    const rating = this.m_lobby.user?.getUserGRating(this.m_handler) ?? 0;
    const rate = this.m_lobby.getRatingRoom(this.m_handler, this.m_room);
    if (rating >= rate) return true;
    const refusal: TRatingRefusal = { m_handler: this.m_handler, m_room: this.m_room, m_rate: rate, m_rating: rating };
    this.eventCast(CTControlGame.EVENT_RATING_ROOM_ERR, 0, refusal);
    return false;
  }

  /** The player's coins are enough for a game with this stake. */
  canPay(bet: number): boolean {
    const { user } = this.m_lobby;
    return !user?.isBalanceFun() || user.getBalanceFun() >= bet;
  }

  getNameGame(): string {
    return CELanguageConst.getLanguageStr(this.m_handler + CELanguageConst.PREFIX_GAMES_NAME);
  }

  getHtmlTemlate(id: string): HTMLElement | null {
    return this.m_lobby.view.load(id);
  }

  /** The own picture may have just changed, so it passes the browser's cache. */
  getUrlAvatar(icon: string | number, uid: number): string {
    return CElementsConst.getUrlAvatar(parseIntDef(String(icon)), uid, uid !== this.getUID());
  }

  getSharedGame(): unknown {
    return this.m_lobby.getShared().getGameData(this.m_handler);
  }

  saveSharedGame(data: unknown): void {
    this.m_lobby.getShared().saveGameData(this.m_handler, data);
  }

  exitIsGame(isLate = false): void {
    this.eventCast(CElementsConst.EVENT_EXIT, 0, isLate);
  }

  sendEndGame(): void {
    this.eventCast(CTControlGame.EVENT_GAME_END);
  }

  /** `SELECT_…` of `CTConstGames`. */
  sendGameEvents(flags: number): void {
    const call = ATTENTION.find(([flag]) => flags & flag);
    if (call) this.eventCast(CTControlGame.EVENT_GAME_EVENTS, 0, call[0]);
    if (call && !CElementsConst.isActiveFlashWindow()) {
      CElementsConst.sendEventSwithcSatetJS(CELanguageConst.getLanguageStr(call[1]));
    }
    if (flags & CTConstGames.SELECT_GAME_OFFER) this.eventCast(CTControlGame.EVENT_UNVISIBLE_TABLES);
  }

  sendGameEventsStr(type: string, data: unknown = null, error = 0): void {
    if (type) this.eventCast(type, error, data);
  }

  /** Results are not published anywhere. */
  getIsPostGame(): TGamePost | null {
    return null;
  }

  // ---------- what the server says ----------

  private onAnswerServer(event: CTEvent<CNCommandPack>): void {
    const { method, response } = event.context;
    const isOpening = OPENING.includes(method);
    if (isOpening && event.error) this.refuseOpening(event.error);
    else if (isOpening) this.readContext(response);
    else if (method === CTConstGames.METHOD_GET_NOTIFY) this.castTables(event.error, response);
    else if (!event.error) this.moveSelf(method, response);
    this.m_game?.onAnswerServer(event);
    if (isOpening && !event.error && this.getConvention()) this.eventCast(CTControlGame.EVENT_UPDATE_CONVENTION);
  }

  private castTables(error: number, answer: CTNode | null): void {
    if (error) this.eventCast(CTControlGame.EVENT_LOCK_TABLES);
    else this.eventCast(CTControlGame.EVENT_MSG_DATA_TABLES, 0, answer);
  }

  private onReceiveServer(event: CTEvent<CNCommandPack>): void {
    const { method, response } = event.context;
    if (method === CTConstGames.METHOD_TABLE_UPDATE) this.readUpdate(response);
    else if (method === CTConstGames.METHOD_TABLE_RNOTIFY) this.eventCast(CTControlGame.EVENT_UNLOCK_TABLES);
    else if (method === CTConstGames.METHOD_GAME_BEGIN) this.eventCast(CTControlGame.EVENT_LOCK_TABLES);
    else if (method === CTConstGames.METHOD_TABLE_DROP) {
      this.m_dropped = true;
      this.eventCast(CElementsConst.EVENT_EXIT, 0, true);
    }
    this.m_game?.onReceiveServer(event);
  }

  /** The table is lost when none of the requests that open it can succeed any more. */
  private refuseOpening(error: number): void {
    if (this.m_opening === 1) this.failOpening(error);
    else if (this.m_opening > 0) this.m_opening--;
  }

  private failOpening(error: number): void {
    clearTimeout(this.m_timer);
    if (this.m_opening === 0) return;
    this.m_opening = 0;
    this.eventCast(CTConstGames.EVENT_GAME_ERROR, error, error);
  }

  private readContext(answer: CTNode | null): void {
    clearTimeout(this.m_timer);
    this.m_opening = 0;
    if (!answer) return;
    this.readUsers(this.m_players, answer.getNodes('table.users.user'));
    this.readUsers(this.m_watchers, answer.getNodes('table.watchers.user'));
    const users: TGameUsers = { m_pl: [...this.m_players.values()], m_vi: [...this.m_watchers.values()] };
    this.eventCast(CTControlGame.EVENT_UPDATE_LIST_USERS, 0, users);
  }

  private readUsers(list: Map<string, CTUserInfo>, nodes: CTNode[] | null): void {
    list.clear();
    for (const node of nodes ?? []) {
      const user = storeGameUser(this.m_lobby.cacheUsers, node);
      list.set(user.m_id, user);
    }
  }

  /** "pl_" and "wr_" stand for players and watchers, then "add", "set" or "del". */
  private readUpdate(update: CTNode | null): void {
    for (const action of update?.getChildren() ?? []) {
      const [, list, kind] = /^(pl|wr)_(add|set|del)$/.exec(action.getName() ?? '') ?? [];
      const node = list ? childNode(action, 'user') : null;
      if (!node) continue;
      if (kind !== 'del') this.setUser(node, list === 'pl');
      else if (list === 'pl' && readInt(node, 'uid') === this.getUID()) {
        this.m_removed = true;
        this.eventCast(CTControlGame.EVENT_PLAYER_DEL);
        return;
      } else this.delUser(node.getAttr('uid'), list === 'pl' ? this.m_players : this.m_watchers);
    }
  }

  /** The own player changes between the seats and the spectators by a request, whose answer brings the record. */
  private moveSelf(method: string, answer: CTNode | null): void {
    const node = answer && childNode(answer, 'user');
    if (node && (method === 'wr_to_pr' || method === 'pr_to_wr')) this.setUser(node, method === 'wr_to_pr');
  }

  private setUser(node: CTNode, player: boolean): void {
    const user = storeGameUser(this.m_lobby.cacheUsers, node);
    for (const list of [this.m_players, this.m_watchers]) this.delUser(user.m_id, list);
    (player ? this.m_players : this.m_watchers).set(user.m_id, user);
    const added: TGameUserAdd = { m_pl: player, m_obj: user };
    this.eventCast(CTControlGame.EVENT_UPDATE_LIST_ADD, 0, added);
  }

  private delUser(uid: string, list: Map<string, CTUserInfo>): void {
    const user = list.get(uid);
    if (!user) return;
    list.delete(uid);
    this.eventCast(CTControlGame.EVENT_UPDATE_LIST_DEL, 0, user);
  }
}
