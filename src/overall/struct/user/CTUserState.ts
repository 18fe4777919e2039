import type { CTContact } from '../CTContact';
import { CTPayInfo } from '../CTPayInfo';
import type { CTUserItem } from '../CTUserItem';
import { CTUserSelfInfo } from '../CTUserSelfInfo';
import { CTUserEvents } from './CTUserEvents';

/** When the server gives free coins; times in seconds of its own clock. */
export interface TRefund {
  m_now: number;
  /** When the coins are due. */
  m_time: number;
  m_period: number;
  m_cash: number;
}

/** The account of the signed-in user as far as it is known, without any way to the server. */
export class CTUserState extends CTUserEvents {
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
  m_stat_ref = CTUserEvents.STATE_REFUND_NONE as number;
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

  getLimit(): boolean {
    return this.m_flimit;
  }

  setLimit(limit: boolean): void {
    this.m_flimit = limit;
  }

  /** The profile has come. */
  isProfile(): boolean {
    return this.m_nick !== '';
  }

  isBalanceFun(): boolean {
    return this.m_balanceVirt >= 0;
  }

  override getBalanceFun(): number {
    return this.m_balanceVirt;
  }

  /** A copy of the record, for a form to edit. */
  getUserInfo(): CTUserSelfInfo {
    return this.clone();
  }

  /** Takes an edited copy; `doProfileSave` sends it. */
  setUserInfo(info: CTUserSelfInfo): void {
    info.setInfo(this.m_newData);
  }

  getUserGRating(game: string): number {
    return this.m_rating_game?.get(`f_${game}`) ?? 0;
  }

  isFriend(uid: string): boolean {
    return this.m_contacts?.get(uid)?.m_friend === true;
  }

  isBlack(uid: string): boolean {
    return this.m_contacts?.get(uid)?.m_friend === false;
  }

  isContact(uid: string): boolean {
    return this.m_contacts?.has(uid) ?? false;
  }

  /** How many entries the friends list or the black list has. */
  getCountList(friend: boolean): number {
    return [...(this.m_contacts?.values() ?? [])].filter((contact) => contact.m_friend === friend).length;
  }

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

  isBilet(id: string): boolean {
    return this.m_bilets?.has(id) ?? false;
  }

  isVKSetingsAll(bits: number): boolean {
    return (this.m_api_settings & bits) === bits;
  }

  isVKSetingsFriend(): boolean {
    return this.isVKSetingsAll(CTUserEvents.USER_ACCEPT_SETINGS_FRIENDS);
  }

  isVKSetingsStena(): boolean {
    return this.isVKSetingsAll(CTUserEvents.USER_ACCEPT_SETINGS_STENA);
  }
}
