import { CTBaseConst } from '../../base/CTBaseConst';
import { CTConventionData } from '../../overall/convention/CTConventionData';
import type { CVPanel } from '../../overall/elements/bars/CVPanel';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CVToolsListUsers } from '../../overall/elements/people/CVToolsListUsers';
import { CTEvent } from '../../overall/events/CTEvent';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { CTLocation } from '../../overall/struct/CTLocation';
import { CTRequests } from '../../overall/struct/CTRequests';
import type { CTSession } from '../../overall/struct/CTSession';
import type { CTTitle } from '../../overall/struct/navigator/CTTitle';
import type { CTUpdaterHandlers } from '../../overall/struct/navigator/CTUpdaterHandlers';
import type { CTUser } from '../../overall/struct/user/CTUser';
import { CTUserConst } from '../../overall/struct/user/CTUserConst';
import type { CVNavigator as CVTab } from '../../visuals/CVNavigator';
import { CVNavigator } from '../../visuals/CVNavigator';
import type { CTLobby } from '../CTLobby';
import type { CVLobby } from '../CVLobby';
import { CTTableEntries } from '../stay/CTTableEntries';
import { CTTableStay } from '../stay/CTTableStay';
import { CTGamesList } from './CTGamesList';
import { CTGamesMenu } from './CTGamesMenu';
import { CTGamesPeople } from './CTGamesPeople';
import { CTGamesRooms } from './CTGamesRooms';
import { CTGamesTravel } from './CTGamesTravel';
import { CTRoomStay } from './CTRoomStay';
import { CTTableActions } from './CTTableActions';
import { CTTableRefusals } from './CTTableRefusals';
import { CVGamesScreen } from './CVGamesScreen';

/** Games of several players who must not tell each other their cards. */
const SECRET_GAMES = [
  'thousand',
  'durak_podkidnoy',
  'durak_perevodnoy',
  'durak_dozavala',
  'domino_kozel',
  'domino_osel',
  'preference',
];

/**
 * The games tab: from the menu of games over the rooms and their tables into a game and back. Each step of that road is
 * a module of its own; they find each other, and what they share, here.
 */
export class CVNavigatorGames extends CVNavigator {
  /** The first list of games is in; context: the tab. */
  static readonly EVENT_INIT_HANDLERS = 'event_init_handlers';
  /** A game runs at a table, to play or to watch. */
  static readonly EVENT_INGAME = 'event_ingame';
  static readonly EVENT_OUTGAME = 'event_outgame';
  static readonly EVENT_END_GAME = 'event_end_game';

  /** Where the player is. */
  readonly m_location = Object.assign(new CTLocation(), { m_handler: CTLocation.GLOBAL_LOCATION });
  m_view!: CVLobby;
  m_session!: CTSession;
  m_requests!: CTRequests;
  m_people!: CTGamesPeople;
  m_screen!: CVGamesScreen;
  m_menu!: CTGamesMenu;
  m_rooms!: CTGamesRooms;
  m_entry!: CTTableEntries;
  m_stay!: CTTableStay;
  m_actions!: CTTableActions;
  m_refusals!: CTTableRefusals;
  m_travel!: CTGamesTravel;
  private m_host!: CTRoomStay;
  private m_list: CTGamesList | null = null;
  private m_user: CTUser | null = null;
  /** The tab has come to the fore with the click that is being handled. */
  private m_just_opened = false;

  constructor() {
    super('games');
  }

  /** `games` is the side menu's group; a build for one game has another one, which the lobby fills. */
  init(
    window: HTMLElement,
    games: CVPanel | null,
    _game: CVPanel | null,
    view: CVLobby,
    session: CTSession,
    titles: readonly CTTitle[],
    updater: CTUpdaterHandlers | null,
    _socials: CVTab | null,
  ): void {
    const lobbyIO = session.handler('/lobby/');
    if (!lobbyIO || !this.create(window)) return;
    this.m_view = view;
    this.m_session = session;
    this.m_requests = new CTRequests(lobbyIO);
    this.m_people = new CTGamesPeople(view);
    this.m_screen = new CVGamesScreen(window, view);
    this.m_menu = new CTGamesMenu(this, titles, CTBaseConst.isSingleGame() ? null : games);
    this.m_rooms = new CTGamesRooms(this);
    this.m_refusals = new CTTableRefusals(this);
    this.createStay();
    this.m_actions = new CTTableActions(this);
    this.m_travel = new CTGamesTravel(this);
    this.m_people.listen(this.m_screen.m_tools);
    this.listenTo(this.m_screen.m_games, CElementsConst.EVENT_ITEM_CHANGE, this.onChooseGame);
    CElementsConst.addFunCacheUsers(CTEvent.CBind(this, this.onUserCache));
    this.m_user = session.user;
    this.m_user?.addEventListener(CTUserConst.EVENT_FB_LIST_UPDATE, CTEvent.CBind(this, this.onFriends));
    this.m_list = updater && new CTGamesList(this, updater);
  }

  override onDestroy(): void {
    this.m_stay?.drop();
    CElementsConst.delFunCacheUsers(CTEvent.CBind(this, this.onUserCache));
    this.m_user?.removeEventListener(CTUserConst.EVENT_FB_LIST_UPDATE, CTEvent.CBind(this, this.onFriends));
    const areas = [this.m_actions, this.m_stay, this.m_entry, this.m_host, this.m_rooms, this.m_menu, this.m_list];
    for (const area of [...areas, this.m_requests, this.m_screen]) area?.destroy();
    super.onDestroy();
  }

  get lobby(): CTLobby {
    return this.m_view.lobby();
  }

  updateLanguage(): void {
    this.m_menu.updateLanguage();
    this.m_screen.m_rooms.updateLanguage();
    this.m_rooms.updateLanguage();
    for (const panel of this.getPanels()) panel.updateLanguage();
    this.m_host.updateLanguage();
    this.m_actions.updateLanguage();
  }

  /** Shows a room of the game, or of the first one; with `init` only when no game is chosen yet. */
  loadFirstRoom(handler = '', init = true): void {
    if (!this.isLocationGame() && !this.m_entry.isLoad()) this.m_menu.loadFirstRoom(handler, init);
  }

  getHandlerCurTitle(): string {
    return this.m_menu.getCurrent();
  }

  isLockModal(): boolean {
    return this.m_screen.isLock();
  }

  isLocationGame(): boolean {
    return this.m_location.m_table > 0;
  }

  /** Shows a title of the menu; -1: the current one, in its usual room. */
  setShowListTables(index = -1, room = -1): void {
    if (!this.isLocationGame() && !this.m_entry.isLoad()) this.m_menu.showIndex(index, room);
  }

  setExitGame(): void {
    this.m_stay.askLeave();
  }

  /** Asks whether to leave the table for a title of the menu, and goes there. */
  leaveForTitle(index: number): void {
    this.m_travel.leaveFor(() => this.setShowListTables(index));
  }

  onLobbyUpdate(): void {
    this.m_menu.update();
    this.m_screen.m_rooms.updateRooms();
  }

  onAuthorization(): void {
    if (CTBaseConst.isSocials()) return;
    this.onRatingUpdate();
    this.m_screen.m_tools.updateSelfId(this.m_people.getSelfId());
    this.m_screen.m_tools.setNewHandler();
  }

  updateProfile(): void {
    this.showUser(this.m_people.getSelfId());
    this.onRatingUpdate();
  }

  onRatingUpdate(): void {
    this.showRating(this.m_location.m_handler);
  }

  updateMobileVertical(vertical: boolean): void {
    this.m_display?.classList.toggle('cl_vertical', vertical);
  }

  override onSetResize(): void {
    for (const panel of this.getPanels()) panel.onResize();
    this.m_stay.control?.onResize();
  }

  override onActiveWindow(): void {
    this.m_just_opened = true;
    CTBaseConst.addFunRunQueryFreeCursor(() => {
      this.m_just_opened = false;
    }, null);
    this.m_menu?.markShown();
    this.m_screen?.m_game_tools.onActiveWindow();
  }

  isBlockGamePrivatMess(uid: string): boolean {
    const control = this.m_stay.control;
    const convention = this.isLocationGame() ? control?.getConvention() : null;
    const places = parseIntDef(convention?.m_object.get(CTConventionData.NAME_PLACES));
    const isSecret = places > 2 && SECRET_GAMES.includes(this.m_location.m_handler);
    return isSecret && this.m_stay.isPlaying() && (control?.isPlayer(uid) ?? false);
  }

  /** A link to where the player is; at a private table it holds the password. */
  getLocationUrl(): string {
    const { m_handler, m_room, m_table } = this.m_location;
    const place = `url:${m_handler}:${m_room > 0 ? m_room : ''}`;
    if (m_table <= 0) return place;
    const values = this.m_stay.control?.getConvention()?.m_object;
    const isPrivate = parseIntDef(values?.get(CTConventionData.NAME_PRIVATE)) > 0;
    return `${place}:${m_table}${isPrivate ? `:${values?.get(CTConventionData.NAME_KEY) ?? ''}` : ''}`;
  }

  getHandlerLocation(): string {
    return this.m_location.m_handler;
  }

  /** Whether the player has to be brought there: not there yet, or in the middle of a game there. */
  isReplaceLocation(location: CTLocation): boolean {
    const { m_handler, m_room, m_table } = this.m_location;
    const isThere = location.m_handler === m_handler && location.m_room === m_room && location.m_table === m_table;
    return !isThere || (this.m_stay.control?.isPlayer(this.m_people.getSelfId()) ?? false);
  }

  /** Brings the player to where the server holds their place. */
  setLocation(location: CTLocation): void {
    this.m_travel.move(location, false);
  }

  setGoToLocation(
    uid: string,
    handler: string,
    room: string,
    table: string,
    key = '',
    any = false,
    ask = false,
    onArrive?: () => void,
  ): void {
    if (this.m_list?.isIn()) this.m_travel.go({ uid, handler, room, table, key, any, onArrive }, ask);
  }

  noReplChatOpen(): void {
    if (this.isLocationGame()) this.m_host.openChat();
  }

  // ---------- for the modules of the tab ----------

  /** The tab is on the page. */
  isShown(): boolean {
    return this.m_display?.isConnected ?? false;
  }

  isJustOpened(): boolean {
    return this.m_just_opened;
  }

  /** Nothing holds the player where they are. */
  isFree(): boolean {
    return this.isShown() && !this.isLocationGame() && !this.m_entry.isLoad() && !this.isLockModal();
  }

  /** The own rating in a game; groups and guests have none. */
  showRating(handler: string): void {
    const { user } = this.m_people;
    const isKnown = this.m_people.isLogin() && this.lobby.handlers.has(handler);
    this.m_screen.m_rooms.setRating(isKnown && user ? user.getUserGRating(handler) : null);
  }

  castEndGame(): void {
    this.eventCast(CVNavigatorGames.EVENT_END_GAME);
  }

  castInitHandlers(): void {
    this.eventCast(CVNavigatorGames.EVENT_INIT_HANDLERS, 0, this);
  }

  private createStay(): void {
    this.m_host = new CTRoomStay(this);
    this.m_stay = new CTTableStay(this.m_host);
    this.m_entry = new CTTableEntries(this.m_host, this.m_stay);
    const cast = (type: string) => CTEvent.CBind(this, () => this.eventCast(type));
    this.m_stay.addEventListener(CTTableStay.EVENT_ENTER, cast(CVNavigatorGames.EVENT_INGAME));
    this.m_stay.addEventListener(CTTableStay.EVENT_LEAVE, cast(CVNavigatorGames.EVENT_OUTGAME));
    this.m_stay.addEventListener(
      CTTableStay.EVENT_LEAVE,
      CTEvent.CBind(this, () => this.m_view.m_return.m_seat.note(false)),
    );
  }

  private onChooseGame(event: CTEvent<string>): void {
    this.m_menu.onChooseGame(event.context);
  }

  private onUserCache(event: CTEvent<string>): void {
    this.showUser(event.context);
  }

  private showUser(uid: string): void {
    const user = this.m_people.cache.isInfoGame(uid) ?? this.m_people.cache.isNick(uid);
    if (user) for (const panel of this.getPanels()) panel.updateUser(user, this.m_people.getSelfId());
  }

  private onFriends(): void {
    this.m_rooms.updateFriends();
    this.m_host.tables?.updateTables();
    for (const panel of this.getPanels()) panel.updateFBList();
  }

  /** Everything that lists players. */
  private getPanels(): CVToolsListUsers[] {
    const { m_tools, m_game_tools } = this.m_screen;
    const window = this.m_host.tables?.m_tools;
    return window ? [m_tools, m_game_tools, window] : [m_tools, m_game_tools];
  }
}
