import { CTBaseConst } from '../../../base/CTBaseConst';
import { CElementsConst } from '../../elements/CElementsConst';
import type { TListener } from '../../events/CTEvent';
import { CNConst } from '../../network/CNConst';
import type { CNHandler } from '../../network/CNHandler';
import type { CNCallback } from '../../network/callAnswer';
import { CTObject } from '../../object/CTObject';
import { maskSecrets } from '../../object/maskSecrets';
import type { CTCacheUsers } from '../CTCacheUsers';
import type { CTContact } from '../CTContact';
import { CTPayInfo } from '../CTPayInfo';
import type { CTSOCUser } from '../CTSOCUser';
import type { CTUserItem } from '../CTUserItem';
import { CTUserSelfInfo } from '../CTUserSelfInfo';
import { CTUserBalance } from './CTUserBalance';
import { CTUserConst } from './CTUserConst';
import { CTUserContacts } from './CTUserContacts';
import { CTUserFriends } from './CTUserFriends';
import { CTUserGames } from './CTUserGames';
import { CTUserItems } from './CTUserItems';
import { CTUserLogin } from './CTUserLogin';
import { CTUserPayments } from './CTUserPayments';
import { CTUserProfile } from './CTUserProfile';
import { CTUserRefund, type TRefund } from './CTUserRefund';
import { CTUserRequests } from './CTUserRequests';
import { CTUserRouter } from './CTUserRouter';
import type { CTUserLobby, CTUserSession } from './CTUserSession';
import { CTUserSocial } from './CTUserSocial';
import { CTUserUpdate } from './CTUserUpdate';
import { addProfileProperties, type TProfileProperties } from './profileProperties';
import type { TFrameIdentity, TSiteIdentity } from './socialRequests';

/**
 * The player who uses the client: their account and every service for it. The session facade makes it when the session
 * opens; a sign-in fills it and a sign-out empties it. A `do…` only sends a request, and the outcome comes as one of
 * the events. The areas of the account are modules of their own; this class passes them the calls of the screens, and
 * its router what the server sends. What only passes a call on, or tells one thing, is an arrow field: that takes one
 * line where a method takes three.
 */
export class CTUser extends CTUserConst implements TProfileProperties {
  /** The edit that the next save of the profile sends. */
  readonly m_newData = new CTUserSelfInfo();
  /** -1: not known yet. */
  m_balanceReal = -1;
  /** The coins of the games; -1: not known yet. */
  m_balanceVirt = -1;
  m_balanceVirt_loc = 0;
  /** Friends and black list by user id; null until they have come. */
  m_contacts: Map<string, CTContact> | null = null;
  /** The server tells who of the contacts is online. */
  m_fopenn_contacts = false;
  /** The first friends answer since the sign-in has come. */
  m_first_load_profil = false;
  /** The first things answer since the sign-in has come. */
  m_first_load_items = false;
  /** This sign-in returned the player to a place that the server kept. */
  m_freplace = false;
  /** What the account may do, with a value each. */
  m_capabilitys: Map<string, string> | null = null;
  /** Tournament tickets: how many of each id. */
  m_bilets: Map<string, number> | null = null;
  /** The profile is to follow the data of the social network. */
  m_first_update_data = false;
  /** `USER_ACCEPT_SETINGS_` bits. */
  m_api_settings = 0;
  readonly m_lastPayC = new CTPayInfo();
  readonly m_lastPayW = new CTPayInfo();
  readonly m_lastPayG = new CTPayInfo();
  /** Bought coins are to be announced. */
  m_fnewPayC = false;
  /** The kind of status payment that is to be announced; 0: none. */
  m_fnewPayS = 0;
  /** The last answer of each kind: 1 at once, 2 after a countdown. */
  readonly m_refunds_types: (TRefund | null)[] = [null, null, null];
  m_stat_ref = CTUser.STATE_REFUND_NONE as number;
  /** Seconds left of the countdown to free coins. */
  m_timer_ref = 0;
  /** Days since registration, with a fraction. */
  m_curday = 0;
  m_flimit = false;
  /** A sign-in is unanswered; no other one goes out meanwhile. */
  m_fsigning_in = false;
  /** Who last tried to sign in. */
  m_login_last_auth = '';
  /** Vouches for the request that fetches the photo from the social network. */
  m_pkey = '';

  readonly m_lobbyIO: CNHandler;
  readonly m_userIO: CNHandler;
  readonly m_casherRealIO: CNHandler;
  readonly m_casherVirtIO: CNHandler;
  /** Only receives. */
  readonly m_gamerIO: CNHandler;
  /** Only receives. */
  readonly m_lobbyTurIO: CNHandler;
  readonly m_contactsIO: CNHandler;
  readonly m_requests = new CTUserRequests();
  readonly m_friends = new CTUserFriends(this);

  private m_dispatcher: CTObject | null = new CTObject();
  private readonly m_sign_in = new CTUserLogin(this);
  private readonly m_update = new CTUserUpdate(this);
  private readonly m_social = new CTUserSocial(this, this.m_sign_in, this.m_update);
  private readonly m_profile = new CTUserProfile(this);
  private readonly m_items = new CTUserItems(this);
  private readonly m_balances = new CTUserBalance(this);
  private readonly m_refund = new CTUserRefund(this);
  private readonly m_payments = new CTUserPayments(this);
  private readonly m_lists = new CTUserContacts(this);
  private readonly m_router = new CTUserRouter(this, [
    this.m_sign_in,
    this.m_profile,
    this.m_items,
    this.m_balances,
    this.m_refund,
    this.m_payments,
    this.m_lists,
    this.m_friends,
    new CTUserGames(this),
  ]);

  constructor(
    readonly m_p_cache_usr: CTCacheUsers,
    private readonly m_session: CTUserSession,
  ) {
    super();
    this.m_lobbyIO = this.m_router.open('/lobby/');
    this.m_userIO = this.m_router.open('/user/');
    this.m_casherRealIO = this.m_router.open('/banker/');
    this.m_casherVirtIO = this.m_router.open('/bankerfun/');
    this.m_gamerIO = this.m_router.open('/gamer/');
    this.m_lobbyTurIO = this.m_router.open('/turnirs/');
    this.m_contactsIO = this.m_router.open('/chat/');
    this.reset();
    this.addCommands();
  }

  /** Forgets the account. What the server said of free coins, and a countdown to them, stay. */
  override reset(): void {
    super.reset();
    this.m_balanceReal = -1;
    this.m_balanceVirt = -1;
    this.m_balanceVirt_loc = 0;
    this.m_contacts = null;
    this.m_fopenn_contacts = false;
    this.m_first_load_profil = false;
    this.m_first_load_items = false;
    this.m_freplace = false;
    this.m_capabilitys = null;
    this.m_bilets = null;
    this.m_first_update_data = false;
    this.m_api_settings = 0;
    this.m_fnewPayC = false;
    this.m_fnewPayS = 0;
    this.m_curday = 0;
    this.m_flimit = false;
    this.m_login_last_auth = '';
    // The base constructors come here before this object has its parts.
    for (const part of [this.m_lastPayC, this.m_lastPayW, this.m_lastPayG]) part?.clear();
    for (const part of [this.m_singlePayC, this.m_singlePayW, this.m_singlePayG]) part?.clear();
    this.m_newData?.reset();
    this.m_requests?.cancel();
    this.m_payments?.stopOffers();
    this.m_friends?.reset();
  }

  destroy(): void {
    this.trace('destroy user...');
    this.reset();
    CElementsConst.initFunIsBilet(null);
    CElementsConst.initFunFriendsBlack(null, null);
    CElementsConst.initFunFriendsSoc(null, null);
    this.m_router.destroy();
    this.m_refund.stopTimer();
    this.m_social.cancel();
    this.m_dispatcher = CTObject.destroyCVObject(this.m_dispatcher);
    this.trace('destroy user ok');
  }

  get session(): CTUserSession {
    return this.m_session;
  }

  get lobby(): CTUserLobby {
    return this.m_session.lobby;
  }

  get dispatcher(): CTObject {
    this.m_dispatcher ??= new CTObject();
    return this.m_dispatcher;
  }

  readonly addEventListener = (type: string, record: TListener): void => this.dispatcher.addEventListener(type, record);
  readonly removeEventListener = (type: string, record: TListener): void =>
    this.m_dispatcher?.removeEventListener(type, record);

  /** Without a context the listeners get a record that holds the user. */
  dispatchEvent(type: string, error = 0, context: unknown = null): void {
    this.dispatcher.eventCast(type, error, context ?? { user: this });
  }

  /** Writes a line to the debug console. */
  trace(...values: unknown[]): void {
    if (CTBaseConst.DEBUG) CTBaseConst.getConsole().log(maskSecrets(values.join(' ')));
  }

  /** Called when the account's language may have changed. */
  updateLanguage(): void {
    // The screens follow the events of the profile.
  }

  get isLogin(): boolean {
    return this.m_uid > 0;
  }

  get id(): number {
    return this.m_uid;
  }

  get project(): number {
    return this.m_project;
  }

  get status(): string {
    return this.m_status;
  }

  readonly getLimit = (): boolean => this.m_flimit;

  setLimit(limit: boolean): void {
    this.m_flimit = limit;
  }

  /** The profile has come. */
  readonly isProfile = (): boolean => this.m_nick !== '';
  readonly isBalanceFun = (): boolean => this.m_balanceVirt >= 0;

  override getBalanceFun(): number {
    return this.m_balanceVirt;
  }

  /** A copy of the record, for a form to edit. */
  readonly getUserInfo = (): CTUserSelfInfo => this.clone();
  /** Takes an edited copy; `doProfileSave` sends it. */
  readonly setUserInfo = (info: CTUserSelfInfo): void => info.setInfo(this.m_newData);
  readonly getUserGRating = (game: string): number => this.m_rating_game?.get(`f_${game}`) ?? 0;
  readonly isFriend = (uid: string): boolean => this.m_contacts?.get(uid)?.m_friend === true;
  readonly isBlack = (uid: string): boolean => this.m_contacts?.get(uid)?.m_friend === false;
  readonly isContact = (uid: string): boolean => this.m_contacts?.has(uid) ?? false;
  /** How many entries the friends list or the black list has. */
  readonly getCountList = (friend: boolean): number =>
    [...(this.m_contacts?.values() ?? [])].filter((contact) => contact.m_friend === friend).length;

  /** The own things, newest first; the signs beside the avatar follow them. */
  setItems(items: CTUserItem[]): void {
    this.m_itemsAll = items;
    this.m_things = [...new Set(items.map((item) => item.m_id))].join(',');
  }

  override isCapability(code: string): boolean {
    return this.m_capabilitys?.has(code) ?? false;
  }

  override getCapability(code: string): string {
    return this.m_capabilitys?.get(code) ?? '';
  }

  readonly isBilet = (id: string): boolean => this.m_bilets?.has(id) ?? false;
  readonly isVKSetingsAll = (bits: number): boolean => (this.m_api_settings & bits) === bits;
  readonly isVKSetingsFriend = (): boolean => this.isVKSetingsAll(CTUser.USER_ACCEPT_SETINGS_FRIENDS);
  readonly isVKSetingsStena = (): boolean => this.isVKSetingsAll(CTUser.USER_ACCEPT_SETINGS_STENA);

  // The profile as a form uses it: reading gives what the account holds, writing changes only the edit that
  // `doProfileSave` sends.
  declare login: string;
  declare password: string;
  declare name: string;
  declare nick: string;
  declare gender: number;
  declare birthday: string;
  declare color: number;
  declare avatar: number;
  declare email: string;
  declare phone: string;
  declare language: string;
  declare country: string;
  declare city: string;
  declare hobby: string;
  declare credo: string;
  declare meet: string;
  static {
    addProfileProperties(CTUser.prototype);
  }

  /** `loctopday` is the stamp by which the club knows this browser. */
  readonly doLogin = (login: string, password: string, loctopday: string): boolean =>
    this.m_sign_in.doLogin(login, password, loctopday);
  /** Signs in by the key that the device got when it was registered. */
  readonly doLoginMobil = (sign: string): boolean => this.m_sign_in.doLoginMobil(sign);

  /** Registers the device; the answer, with its sign key, goes to the callback. */
  doRegistrationAndroid(
    nick: string,
    gender: string,
    code: string,
    hash: string,
    friend = '',
    callback: CNCallback | null = null,
  ): boolean {
    return this.m_sign_in.doRegistrationAndroid(nick, gender, code, hash, friend, callback);
  }

  /** Signs in, or registers, through a network's button on the site or as a Yandex player; false: nothing was sent. */
  readonly doRegLogin = (identity: TSiteIdentity): boolean => this.m_social.doRegLogin(identity);
  /** The same inside a network's frame. */
  readonly doRegLoginSocial = (identity: TFrameIdentity): boolean => this.m_social.doRegLoginSocial(identity);
  /** Brings the profile in line with what the network around the client has told. */
  readonly doUpdateData = (): void => this.m_update.doUpdateData();

  /** These three collect the friends in the network around the client. */
  readonly doGetFriendsVK = (): void => this.m_friends.doGetFriends('vk');
  readonly doGetFriendsML = (): void => this.m_friends.doGetFriends('ml');
  readonly doGetFriendsOK = (): void => this.m_friends.doGetFriends('ok');
  /** Refreshes a network friend from the cache of other players. */
  readonly updateUserFriends = (uid: string): void => this.m_friends.updateUserFriends(uid);
  /** The network friends who play here have come. */
  readonly isLoadFriendsList = (): boolean => this.m_friends.m_fload_friends_app;
  readonly getFriendsList = (): ReadonlyMap<string, CTSOCUser> | null => this.m_friends.m_soc_friends_app;
  /** Network friends with a photo who do not play here. */
  readonly getFriendVisible = (): readonly CTSOCUser[] | null => this.m_friends.m_list_visible_frnds;

  readonly doLogout = (): void => this.m_sign_in.doLogout();
  readonly doProfileLoad = (): boolean => this.m_profile.doProfileLoad();
  /** Saves the edit that was made by `setUserInfo` or by writing the profile's properties. */
  readonly doProfileSave = (): boolean => this.m_profile.doProfileSave();
  /** Asks for one part of the profile. */
  readonly askProfile = (method: string): boolean => this.m_profile.ask(method);
  readonly doStatGame = (): void => this.m_profile.doStatGame(CNConst.METHOD_USER_STATGAME);
  readonly doStatGameTur = (): void => this.m_profile.doStatGame(CNConst.METHOD_USER_STATGAME_TUR);
  readonly doSendTelefon = (telefon: string, turid = 0): void => this.m_profile.doSendTelefon(telefon, turid);
  readonly setUpdateNewLoadAvatar = (): void => this.m_profile.setUpdateNewLoadAvatar();
  readonly onNewLoadAvatar = (): void => this.dispatchEvent(CTUser.EVENT_UPDATE_AVATAR);

  readonly doBalanceVirtGet = (): boolean => this.m_balances.doBalanceGet(true);
  readonly doBalanceRealGet = (): boolean => this.m_balances.doBalanceGet(false);
  /** Looks whether the player is due free coins; true while they need them or wait for them. */
  readonly setBalanceRefund = (): boolean => this.m_refund.setBalanceRefund();
  readonly doBalanceRefundInfo = (): boolean => this.m_refund.doBalanceRefundInfo();
  /** Takes the free coins. */
  readonly doBalanceRefund = (): boolean => this.m_refund.doBalanceRefund();
  readonly forgetRefundRequests = (): void => this.m_refund.forgetRequests();
  /** Asks for the last payment of a tariff letter. */
  readonly doGetSinglePay = (type: string): void => this.m_payments.doGetSinglePay(type);

  readonly doOpenContacts = (): boolean => this.m_lists.ask(CNConst.METHOD_CHAT_CONTACTS_OPEN);
  readonly doGetContacts = (): boolean => this.m_lists.ask(CNConst.METHOD_CHAT_CONTACTS_LIST);
  readonly doCloseContacts = (): boolean => this.m_lists.ask(CNConst.METHOD_CHAT_CONTACTS_CLOSE);
  /** Puts a player on the friends list, or with `friend` false on the black list. */
  readonly doAddContact = (uid: string, friend: boolean): void => this.m_lists.doAddContact(uid, friend);
  readonly doDelContact = (uid: string, friend: boolean): void => this.m_lists.doDelContact(uid, friend);

  private addCommands(): void {
    const console = CTBaseConst.getConsole();
    if (!CTBaseConst.isSocials()) console.add('ul', this.doLogin, this);
    console.add('upl', this.doProfileLoad, this);
    console.add('ups', this.doProfileSave, this);
    console.add('ubrg', this.doBalanceRealGet, this);
    console.add('ubvg', this.doBalanceVirtGet, this);
    console.add('uo', this.doLogout, this);
  }
}
