import { CTBaseConst } from '../../../base/CTBaseConst';
import { CElementsConst } from '../../elements/CElementsConst';
import { CTEvent, type TListener } from '../../events/CTEvent';
import type { CNCommandPack } from '../../network/CNCommandPack';
import { CNConst } from '../../network/CNConst';
import type { CNHandler } from '../../network/CNHandler';
import type { CNCallback } from '../../network/callAnswer';
import { CTNode } from '../../object/CTNode';
import { CTObject } from '../../object/CTObject';
import { maskSecrets } from '../../object/maskSecrets';
import type { CTCacheUsers } from '../CTCacheUsers';
import type { CTSOCUser } from '../CTSOCUser';
import type { TRoute } from './CTUserArea';
import { CTUserBalance } from './CTUserBalance';
import { CTUserContacts } from './CTUserContacts';
import { CTUserForm } from './CTUserForm';
import { CTUserFriends } from './CTUserFriends';
import { CTUserGames } from './CTUserGames';
import { CTUserItems } from './CTUserItems';
import { CTUserLogin } from './CTUserLogin';
import { CTUserPayments } from './CTUserPayments';
import { CTUserProfile } from './CTUserProfile';
import { CTUserRefund } from './CTUserRefund';
import { CTUserRequests } from './CTUserRequests';
import type { CTUserLobby, CTUserSession } from './CTUserSession';
import { CTUserSocial } from './CTUserSocial';
import { CTUserUpdate } from './CTUserUpdate';
import type { TFrameIdentity, TSiteIdentity } from './socialRequests';

/** Everything else concerns an account, so it is dropped when it arrives after the sign-out. */
const WITHOUT_ACCOUNT = ['author', 'logout'];

/**
 * The player who uses the client: their account and every service for it. The session facade makes it when the session
 * opens; a sign-in fills it and a sign-out empties it. A `do…` only sends a request, and the outcome comes as one of
 * the events. The areas of the account are modules of their own; this class passes them the calls of the screens and
 * what the server sends.
 */
export class CTUser extends CTUserForm {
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
  private readonly m_areas = [
    this.m_sign_in,
    this.m_profile,
    this.m_items,
    this.m_balances,
    this.m_refund,
    this.m_payments,
    this.m_lists,
    this.m_friends,
    new CTUserGames(this),
  ];
  private readonly m_answers: ReadonlyMap<string, TRoute> = new Map(this.m_areas.flatMap((area) => [...area.answers]));
  private readonly m_commands: ReadonlyMap<string, TRoute> = new Map(
    this.m_areas.flatMap((area) => [...area.commands]),
  );

  constructor(
    readonly m_p_cache_usr: CTCacheUsers,
    private readonly m_session: CTUserSession,
  ) {
    super();
    this.m_lobbyIO = this.open('/lobby/');
    this.m_userIO = this.open('/user/');
    this.m_casherRealIO = this.open('/banker/');
    this.m_casherVirtIO = this.open('/bankerfun/');
    this.m_gamerIO = this.open('/gamer/');
    this.m_lobbyTurIO = this.open('/turnirs/');
    this.m_contactsIO = this.open('/chat/');
    this.reset();
    this.addCommands();
  }

  override reset(): void {
    super.reset();
    // the areas are not there yet while the base is constructed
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
    for (const handler of this.getHandlers()) handler.destroy();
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

  addEventListener(type: string, record: TListener): void {
    this.dispatcher.addEventListener(type, record);
  }

  removeEventListener(type: string, record: TListener): void {
    this.m_dispatcher?.removeEventListener(type, record);
  }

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

  /** `loctopday` is the stamp by which the club knows this browser. */
  doLogin(login: string, password: string, loctopday: string): boolean {
    return this.m_sign_in.doLogin(login, password, loctopday);
  }

  /** Signs in by the key that the device got when it was registered. */
  doLoginMobil(sign: string): boolean {
    return this.m_sign_in.doLoginMobil(sign);
  }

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
  doRegLogin(identity: TSiteIdentity): boolean {
    return this.m_social.doRegLogin(identity);
  }

  /** The same inside a network's frame. */
  doRegLoginSocial(identity: TFrameIdentity): boolean {
    return this.m_social.doRegLoginSocial(identity);
  }

  /** Brings the profile in line with what the network around the client has told. */
  doUpdateData(): void {
    this.m_update.doUpdateData();
  }

  /** These three collect the friends in the network around the client. */
  doGetFriendsVK(): void {
    this.m_friends.doGetFriends('vk');
  }

  doGetFriendsML(): void {
    this.m_friends.doGetFriends('ml');
  }

  doGetFriendsOK(): void {
    this.m_friends.doGetFriends('ok');
  }

  /** Refreshes a network friend from the cache of other players. */
  updateUserFriends(uid: string): void {
    this.m_friends.updateUserFriends(uid);
  }

  /** The network friends who play here have come. */
  isLoadFriendsList(): boolean {
    return this.m_friends.m_fload_friends_app;
  }

  getFriendsList(): ReadonlyMap<string, CTSOCUser> | null {
    return this.m_friends.m_soc_friends_app;
  }

  /** Network friends with a photo who do not play here. */
  getFriendVisible(): readonly CTSOCUser[] | null {
    return this.m_friends.m_list_visible_frnds;
  }

  doLogout(): void {
    this.m_sign_in.doLogout();
  }

  doProfileLoad(): boolean {
    return this.m_profile.doProfileLoad();
  }

  /** Saves the edit that was made by `setUserInfo` or by writing the profile's properties. */
  doProfileSave(): boolean {
    return this.m_profile.doProfileSave();
  }

  /** Asks for one part of the profile. */
  askProfile(method: string): boolean {
    return this.m_profile.ask(method);
  }

  doStatGame(): void {
    this.m_profile.doStatGame(CNConst.METHOD_USER_STATGAME);
  }

  doStatGameTur(): void {
    this.m_profile.doStatGame(CNConst.METHOD_USER_STATGAME_TUR);
  }

  doSendTelefon(telefon: string, turid = 0): void {
    this.m_profile.doSendTelefon(telefon, turid);
  }

  setUpdateNewLoadAvatar(): void {
    this.m_profile.setUpdateNewLoadAvatar();
  }

  onNewLoadAvatar(): void {
    this.dispatchEvent(CTUser.EVENT_UPDATE_AVATAR);
  }

  doBalanceVirtGet(): boolean {
    return this.m_balances.doBalanceGet(true);
  }

  doBalanceRealGet(): boolean {
    return this.m_balances.doBalanceGet(false);
  }

  /** Looks whether the player is due free coins; true while they need them or wait for them. */
  setBalanceRefund(): boolean {
    return this.m_refund.setBalanceRefund();
  }

  doBalanceRefundInfo(): boolean {
    return this.m_refund.doBalanceRefundInfo();
  }

  /** Takes the free coins. */
  doBalanceRefund(): boolean {
    return this.m_refund.doBalanceRefund();
  }

  forgetRefundRequests(): void {
    this.m_refund.forgetRequests();
  }

  /** Asks for the last payment of a tariff letter. */
  doGetSinglePay(type: string): void {
    this.m_payments.doGetSinglePay(type);
  }

  doOpenContacts(): boolean {
    return this.m_lists.ask(CNConst.METHOD_CHAT_CONTACTS_OPEN);
  }

  doGetContacts(): boolean {
    return this.m_lists.ask(CNConst.METHOD_CHAT_CONTACTS_LIST);
  }

  doCloseContacts(): boolean {
    return this.m_lists.ask(CNConst.METHOD_CHAT_CONTACTS_CLOSE);
  }

  /** Puts a player on the friends list, or with `friend` false on the black list. */
  doAddContact(uid: string, friend: boolean): void {
    this.m_lists.doAddContact(uid, friend);
  }

  doDelContact(uid: string, friend: boolean): void {
    this.m_lists.doDelContact(uid, friend);
  }

  private open(path: string): CNHandler {
    const handler = this.m_session.handler(path);
    if (!handler) throw new Error(`CTUser: no service ${path}`);
    handler.addEventListener(CNConst.HANDLER_EVENT_RECEIVE_ANSWER, CTEvent.CBind(this, this.onHttpReceive, path));
    handler.addEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, CTEvent.CBind(this, this.onCmdReceive, path));
    return handler;
  }

  private getHandlers(): CNHandler[] {
    const { m_lobbyIO, m_userIO, m_casherRealIO, m_casherVirtIO, m_gamerIO, m_lobbyTurIO, m_contactsIO } = this;
    return [m_lobbyIO, m_userIO, m_casherRealIO, m_casherVirtIO, m_gamerIO, m_lobbyTurIO, m_contactsIO];
  }

  private onHttpReceive(event: CTEvent<CNCommandPack>, path: string): void {
    this.receive(this.m_answers, event, path);
  }

  private onCmdReceive(event: CTEvent<CNCommandPack>, path: string): void {
    this.receive(this.m_commands, event, path);
  }

  private receive(routes: ReadonlyMap<string, TRoute>, event: CTEvent<CNCommandPack>, path: string): void {
    const pack = event.context;
    const route = routes.get(path + pack.method) ?? routes.get(pack.method);
    if (this.isLogin || WITHOUT_ACCOUNT.includes(pack.method)) route?.(new CTNode(pack.response), event.error, pack);
    this.trace('in:', pack);
  }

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
