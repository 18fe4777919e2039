import { CTEvent } from '../events/CTEvent';
import { CTTimer } from '../events/CTTimer';
import { CTTimerEvent } from '../events/CTTimerEvent';
import { CachUser } from './CachUser';
import type { CTUserInfo } from './CTUserInfo';
import type { CTUserItem } from './CTUserItem';

const MINUTE = 60_000;

/** How long each group of fields counts as fresh, in milliseconds. */
const LIFETIMES = {
  nick: Number.POSITIVE_INFINITY,
  status: Number.POSITIVE_INFINITY,
  online: 10 * MINUTE,
  avatar: Number.POSITIVE_INFINITY,
  things5: Number.POSITIVE_INFINITY,
  chat: Number.POSITIVE_INFINITY,
  info_game: Number.POSITIVE_INFINITY,
  info: 15 * MINUTE,
  personal: 15 * MINUTE,
  stat: 15 * MINUTE,
  stat_tur: 15 * MINUTE,
  things: 15 * MINUTE,
  rating: 15 * MINUTE,
};

type Group = keyof typeof LIFETIMES;

/** Groups whose data is large, with the field that the hourly purge empties. */
const HEAVY = {
  stat: 'm_gamestat',
  stat_tur: 'm_gamestat_tur',
  things: 'm_itemsAll',
  rating: 'm_rating_game',
} as const;

/** Called with the user's id and the `FLAG_UPDATE_` bits of what changed. */
export type TUserUpdate = (uid: string, flags: number) => void;

/**
 * What the client has learnt about other players, so that screens ask here before they ask the server. The lobby owns
 * the one cache. Every `add…` gives the player's record, every `is…` gives it while that group of fields is fresh.
 */
export class CTCacheUsers {
  static readonly FLAG_UPDATE_NICK = 1;
  static readonly FLAG_UPDATE_STATUS = 2;

  private readonly m_users = new Map<string, CachUser>();
  private readonly m_timer = new CTTimer(60 * MINUTE);
  private readonly m_lifetimes: Readonly<Record<Group, number>>;
  private m_fun_update: TUserUpdate | null = null;

  constructor(update: TUserUpdate | null = null, lifetimes: Partial<Record<Group, number>> = {}) {
    this.m_lifetimes = { ...LIFETIMES, ...lifetimes };
    this.init(update);
  }

  init(update: TUserUpdate | null = null): void {
    this.m_fun_update = update;
    this.m_users.clear();
    this.m_timer.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerDel));
    this.m_timer.start();
  }

  /** Ends the cache until the next `init`. */
  clear(): void {
    this.m_timer.removeEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerDel));
    this.m_timer.stop();
    this.m_users.clear();
  }

  isNick(uid: string): CTUserInfo | null {
    return this.getFresh(uid, 'nick');
  }

  isStatus(uid: string): CTUserInfo | null {
    return this.getFresh(uid, 'status');
  }

  isOnline(uid: string): CTUserInfo | null {
    return this.getFresh(uid, 'online');
  }

  isAvatar(uid: string): CTUserInfo | null {
    return this.getFresh(uid, 'avatar');
  }

  isThings5(uid: string): CTUserInfo | null {
    return this.getFresh(uid, 'things5');
  }

  isChat(uid: string): CTUserInfo | null {
    return this.getFresh(uid, 'chat');
  }

  isInfoGame(uid: string): CTUserInfo | null {
    return this.getFresh(uid, 'info_game');
  }

  isInfo(uid: string): CTUserInfo | null {
    return this.getFresh(uid, 'info');
  }

  isPersonal(uid: string): CTUserInfo | null {
    return this.getFresh(uid, 'personal');
  }

  isStatGame(uid: string): CTUserInfo | null {
    return this.getFresh(uid, 'stat');
  }

  isStatGameTur(uid: string): CTUserInfo | null {
    return this.getFresh(uid, 'stat_tur');
  }

  isRatingGame(uid: string): CTUserInfo | null {
    return this.getFresh(uid, 'rating');
  }

  isItemsUser(uid: string): CTUserInfo | null {
    return this.getFresh(uid, 'things');
  }

  addNick(uid: string, nick: string): CTUserInfo | null {
    return this.store(uid, { m_nick: nick }, 'nick');
  }

  addStatus(uid: string, status: string): CTUserInfo | null {
    return this.store(uid, { m_status: status }, 'status');
  }

  addOnline(uid: string, online: boolean): CTUserInfo | null {
    return this.store(uid, { m_online: online }, 'online');
  }

  addAvatar(uid: string, avatar: number): CTUserInfo | null {
    return this.store(uid, { m_avatar: avatar }, 'avatar');
  }

  addThings5(uid: string, things: string): CTUserInfo | null {
    return this.store(uid, { m_things: things }, 'things5');
  }

  /** What a chat tells of a player; without `vuid` the social id stays. */
  addChat(
    uid: string,
    nick: string,
    status: string,
    color: number,
    ids = '',
    online = false,
    vuid: string | null = null,
  ): CTUserInfo | null {
    const fields: Partial<CTUserInfo> = { m_nick: nick, m_status: status, m_color: color, m_ids: ids };
    if (vuid !== null) fields.m_vuid = vuid;
    return this.store(uid, { ...fields, m_online: online }, 'chat', 'nick', 'status', 'online');
  }

  /** What room and table lists tell of a player; what they leave out stays. `online` above 0: connected. */
  addInfoGame(
    uid: string,
    vuid: string,
    nick: string,
    status: string,
    color: number,
    things: string,
    ids = '',
    avatar: number | null = null,
    rating: number | null = null,
    grating: number | null = null,
    online: number | null = null,
  ): CTUserInfo | null {
    const fields: Partial<CTUserInfo> = {
      m_vuid: vuid,
      m_nick: nick,
      m_status: status,
      m_color: color,
      m_things: things,
    };
    const groups: Group[] = ['info_game', 'chat', 'things5', 'nick', 'status'];
    if (ids) fields.m_ids = ids;
    if (avatar !== null) fields.m_avatar = avatar;
    if (avatar !== null) groups.push('avatar');
    if (rating !== null) fields.m_rating = rating;
    if (grating !== null && grating >= 0) fields.m_grating = grating;
    if (online !== null) fields.m_online = online > 0;
    if (online !== null) groups.push('online');
    return this.store(uid, fields, ...groups);
  }

  /** The profile card. */
  addInfo(
    uid: string,
    vuid: string,
    nick: string,
    status: string,
    avatar: number,
    rating: number,
    gender: number,
    regdate = '',
    cphoto = 0,
    cthings = 0,
    language = '',
    furl = false,
    lurl: string | null = null,
  ): CTUserInfo | null {
    const fields: Partial<CTUserInfo> = {
      m_vuid: vuid,
      m_nick: nick,
      m_status: status,
      m_avatar: avatar,
      m_rating: rating,
      m_gender: gender,
      m_regdate: regdate,
      m_count_photo: cphoto,
      m_count_things: cthings,
      m_language: language,
      m_furl: furl,
    };
    if (lurl) fields.m_lurl = lurl;
    return this.store(uid, fields, 'info', 'avatar', 'nick', 'status');
  }

  /** The personal card. */
  addPersonal(
    uid: string,
    name: string,
    birthday: string,
    country: string,
    language: string,
    gender: number,
    city: string,
    hobby: string,
    credo: string,
    meet: string,
  ): CTUserInfo | null {
    const fields: Partial<CTUserInfo> = {
      m_name: name,
      m_birthday: birthday,
      m_country: country,
      m_language: language,
      m_gender: gender,
      m_city: city,
      m_hobby: hobby,
      m_credo: credo,
      m_meet: meet,
    };
    return this.store(uid, fields, 'personal');
  }

  addStatGame(uid: string, stat: string | null): CTUserInfo | null {
    return this.store(uid, { m_gamestat: stat }, 'stat');
  }

  addStatGameTur(uid: string, stat: string | null): CTUserInfo | null {
    return this.store(uid, { m_gamestat_tur: stat }, 'stat_tur');
  }

  addRatingGame(uid: string, rating: Map<string, number> | null): CTUserInfo | null {
    return this.store(uid, { m_rating_game: rating }, 'rating');
  }

  addItemsUser(uid: string, items: CTUserItem[] | null): CTUserInfo | null {
    return this.store(uid, { m_itemsAll: items }, 'things');
  }

  private getFresh(uid: string, group: Group): CTUserInfo | null {
    const user = this.m_users.get(uid);
    const age = user ? this.getAge(user, group) : null;
    return user && age !== null && age <= this.m_lifetimes[group] ? user.m_data : null;
  }

  /** Milliseconds since the group was stored; null: never. */
  private getAge(user: CachUser, group: Group): number | null {
    const time = user[`m_time_${group}`];
    return time > 0 ? CTTimer.getTimer() - time : null;
  }

  private store(uid: string, fields: Partial<CTUserInfo>, ...groups: Group[]): CTUserInfo | null {
    if (!uid) return null;
    const user = this.m_users.get(uid) ?? new CachUser();
    this.m_users.set(uid, user);
    const { m_nick, m_status } = user.m_data;
    Object.assign(user.m_data, fields, { m_id: uid });
    const now = CTTimer.getTimer();
    for (const group of groups) user[`m_time_${group}`] = now;
    const nickFlag = user.m_data.m_nick === m_nick ? 0 : CTCacheUsers.FLAG_UPDATE_NICK;
    const flags = nickFlag | (user.m_data.m_status === m_status ? 0 : CTCacheUsers.FLAG_UPDATE_STATUS);
    if (flags) this.m_fun_update?.(uid, flags);
    return user.m_data;
  }

  /** Once an hour old heavy data goes, and with it the players of whom nothing fresh is left. */
  private onTimerDel(): void {
    for (const [uid, user] of this.m_users) {
      if (!this.purge(user)) this.m_users.delete(uid);
    }
  }

  private purge(user: CachUser): boolean {
    let keep = false;
    for (const group of Object.keys(LIFETIMES) as Group[]) {
      const age = this.getAge(user, group);
      if (age === null) continue;
      const left = this.m_lifetimes[group] - age;
      const heavy = group in HEAVY;
      if (left > 0 || (heavy && left === 0)) keep = true;
      else if (heavy) user.m_data[HEAVY[group as keyof typeof HEAVY]] = null;
    }
    return keep;
  }
}
