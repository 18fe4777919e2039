import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../language/CELanguageConst';
import { CTFunStat } from '../object/CTFunStat';
import type { CTNode } from '../object/CTNode';
import { isolateNick } from '../object/isolateNick';
import type { CTUserItem } from './CTUserItem';
import * as socialId from './socialId';
import * as userStatus from './userStatus';

/**
 * What the client knows of one user, with the vocabulary of statuses, tariffs and social ids that all screens share.
 * A record is born as `reset` leaves it, so a subclass that adds fields calls its `reset` at the end of its constructor.
 */
export class CTUserInfo {
  static readonly STATUS_ORDINARY = 'ordinary';
  static readonly STATUS_CLUB = 'club';
  static readonly STATUS_VIP = 'vip';
  static readonly STATUS_GOLD = 'gold';
  static readonly STATUS_BLOCKED = 'blocked';
  static readonly STATUS_SERVER_IDS = userStatus.STATUS_SERVER_IDS;
  static readonly STATUS_SORT_RANG = userStatus.STATUS_SORT_RANG;

  static readonly MASK_STATUS_ORDINARY = 1;
  static readonly MASK_STATUS_CLUB = 2;
  static readonly MASK_STATUS_VIP = 4;
  static readonly MASK_STATUS_GOLD = 8;
  static readonly MASK_STATUS_ANY = 0xff;

  static readonly TYPE_PAY_TARIF_COINS = 'f';
  static readonly TYPE_PAY_TARIF_STAT_CL = 'w';
  static readonly TYPE_PAY_TARIF_STAT_VIP = 'g';

  // What a social network lets the application do.
  static readonly USER_ACCEPT_SETINGS_NONE = 0;
  static readonly USER_ACCEPT_SETINGS_SEND_POST = 1;
  static readonly USER_ACCEPT_SETINGS_FRIENDS = 2;
  static readonly USER_ACCEPT_SETINGS_PHOTOS = 4;
  static readonly USER_ACCEPT_SETINGS_AUDIO = 8;
  static readonly USER_ACCEPT_SETINGS_VIDIO = 16;
  static readonly USER_ACCEPT_SETINGS_OFFER = 32;
  static readonly USER_ACCEPT_SETINGS_QUEST = 64;
  static readonly USER_ACCEPT_SETINGS_WIKI = 128;
  static readonly USER_ACCEPT_SETINGS_URLMENU = 256;
  static readonly USER_ACCEPT_SETINGS_URLFIRST = 512;
  static readonly USER_ACCEPT_SETINGS_STATUS = 1024;
  static readonly USER_ACCEPT_SETINGS_NOTES = 2048;
  static readonly USER_ACCEPT_SETINGS_EXPS = 4096;
  static readonly USER_ACCEPT_SETINGS_STENA = 8192;
  static readonly USER_ACCEPT_SETINGS_REKLAMA = 32768;
  static readonly USER_ACCEPT_SETINGS_DOCS = 131072;
  static readonly USER_ACCEPT_SETINGS_GROUPS = 262144;

  static readonly getStatusByName = userStatus.getStatusByName;
  static readonly getStatusMask = userStatus.getStatusMask;
  static readonly getPayTypeOfStatus = userStatus.getPayTypeOfStatus;
  static readonly getStatusPayType = userStatus.getStatusPayType;
  static readonly getIdStatus = userStatus.getIdStatus;
  static readonly getRangStatus = userStatus.getRangStatus;
  static readonly getColorNick = userStatus.getColorNick;
  static readonly getColorText = userStatus.getColorText;
  static readonly getMaxRowFriends = userStatus.getMaxRowFriends;
  static readonly getMaxRowBlack = userStatus.getMaxRowBlack;
  static readonly getClassNameStatus = userStatus.getClassNameStatus;
  static readonly getAppVUIDSocial = socialId.getAppVUIDSocial;
  static readonly getVUIDSocial = socialId.getVUIDSocial;
  static readonly delGSisVUIDSocial = socialId.delGSisVUIDSocial;
  static readonly getVUIDCode = socialId.getVUIDCode;
  static readonly getUrlLKSocial = socialId.getUrlLKSocial;

  /** The user id as the server writes it; empty: no user. */
  m_id!: string;
  /** Social id; empty for an account of the site. */
  m_vuid!: string;
  /** The user hides the link to the social network's profile. */
  m_furl!: boolean;
  /** Address of the user's page in the social network, as the network gave it. */
  m_lurl!: string;
  m_nick!: string;
  /** Nick colour, 0xRRGGBB. */
  m_color!: number;
  m_status!: string;
  /** Id of the user's entry in a list or chat. */
  m_ids!: string;
  /** Number of the avatar picture; -1: none. */
  m_avatar!: number;
  m_rating!: number;
  /** Grade in the game at hand, 1 to 6; -1: none. */
  m_grating!: number;
  /** Ids of the things beside the avatar, separated by commas. */
  m_things!: string;
  m_online!: boolean;
  m_limit!: number;
  m_name!: string;
  /** YYYY-MM-DD. */
  m_birthday!: string;
  m_country!: string;
  m_language!: string;
  /** 0 not given, 1 male, 2 female. */
  m_gender!: number;
  m_city!: string;
  m_hobby!: string;
  m_credo!: string;
  m_meet!: string;
  /** YYYY-MM-DD HH:MM:SS. */
  m_regdate!: string;
  m_count_photo!: number;
  m_count_things!: number;
  m_email!: string;
  m_phone!: string;
  /** XML text of the game statistics. */
  m_gamestat!: string | null;
  /** XML text of the tournament statistics. */
  m_gamestat_tur!: string | null;
  m_itemsAll!: CTUserItem[] | null;
  /** Ratings by "f_" (and for the own account "r_") with the short code of the game. */
  m_rating_game!: Map<string, number> | null;
  /** A second rating figure, which belongs to the list that shows it: neither reset nor copied. */
  m_rating_real = 0;

  constructor() {
    this.reset();
  }

  isBlocked(status: string): boolean {
    return status === CTUserInfo.STATUS_BLOCKED;
  }

  getCurRangStatus(): number {
    return CTUserInfo.getRangStatus(this.m_status);
  }

  isClubUp(): boolean {
    return this.getCurRangStatus() >= CTUserInfo.getRangStatus(CTUserInfo.STATUS_CLUB);
  }

  getHtmlNick(): string {
    return CTUserInfo.getHtmlNickBase(this.m_nick, this.m_status);
  }

  reset(): void {
    this.m_id = '';
    this.m_vuid = '';
    this.m_furl = false;
    this.m_lurl = '';
    this.m_nick = '';
    this.m_color = 0;
    this.m_status = '';
    this.m_ids = '';
    this.m_avatar = -1;
    this.m_rating = 0;
    this.m_grating = -1;
    this.m_things = '';
    this.m_online = false;
    this.m_limit = 0;
    this.m_name = '';
    this.m_birthday = '';
    this.m_country = '';
    this.m_language = '';
    this.m_gender = 0;
    this.m_city = '';
    this.m_hobby = '';
    this.m_credo = '';
    this.m_meet = '';
    this.m_regdate = '';
    this.m_count_photo = 0;
    this.m_count_things = 0;
    this.m_email = '';
    this.m_phone = '';
    this.m_gamestat = '';
    this.m_gamestat_tur = '';
    this.m_itemsAll = null;
    this.m_rating_game = null;
  }

  clone(): CTUserInfo {
    const copy = new CTUserInfo();
    this.setInfo(copy);
    return copy;
  }

  /** Copies this record into `target`; whether the user is online and since when registered stays the target's own. */
  setInfo(target: CTUserInfo): void {
    target.m_id = this.m_id;
    target.m_vuid = this.m_vuid;
    target.m_furl = this.m_furl;
    target.m_lurl = this.m_lurl;
    target.m_nick = this.m_nick;
    target.m_color = this.m_color;
    target.m_status = this.m_status;
    target.m_ids = this.m_ids;
    target.m_avatar = this.m_avatar;
    target.m_rating = this.m_rating;
    target.m_grating = this.m_grating;
    target.m_things = this.m_things;
    target.m_limit = this.m_limit;
    target.m_name = this.m_name;
    target.m_birthday = this.m_birthday;
    target.m_country = this.m_country;
    target.m_language = this.m_language;
    target.m_gender = this.m_gender;
    target.m_city = this.m_city;
    target.m_hobby = this.m_hobby;
    target.m_credo = this.m_credo;
    target.m_meet = this.m_meet;
    target.m_count_photo = this.m_count_photo;
    target.m_count_things = this.m_count_things;
    target.m_email = this.m_email;
    target.m_phone = this.m_phone;
    target.m_gamestat = this.m_gamestat;
    target.m_gamestat_tur = this.m_gamestat_tur;
    target.m_itemsAll = this.m_itemsAll && [...this.m_itemsAll];
    target.m_rating_game = this.m_rating_game && new Map(this.m_rating_game);
  }

  static convertHtmlText(text: string): string {
    return CTBaseConst.convertHtmlText(text);
  }

  /** Markup of a nick in the colour of its status. */
  static getHtmlNickBase(nick: string, status: string): string {
    return `<font class="${CTUserInfo.getClassNameStatus(status)}">${CTUserInfo.convertHtmlText(isolateNick(nick))}</font>`;
  }

  /** Markup that explains what each status gives. */
  static getHtmlInfoStatus(): string {
    return [CTUserInfo.STATUS_ORDINARY, CTUserInfo.STATUS_CLUB, CTUserInfo.STATUS_VIP]
      .map((status) => {
        const text = CELanguageConst.getLanguageStr(`${status.toUpperCase()}_TEXT_INFO_STATUS`);
        return `<b>${CELanguageConst.getStatusName(status)}</b>:<br><p align="justify">${text}</p><br>`;
      })
      .join('');
  }

  /** The rights that the Mail.ru frame lists by name, as access bits. */
  static converStrToBitSettingsML(list: string): number {
    const bits = new Map([
      ['messages', CTUserInfo.USER_ACCEPT_SETINGS_SEND_POST],
      ['photos', CTUserInfo.USER_ACCEPT_SETINGS_PHOTOS],
      ['events', CTUserInfo.USER_ACCEPT_SETINGS_STATUS],
      ['guestbook', CTUserInfo.USER_ACCEPT_SETINGS_NOTES],
      ['stream', CTUserInfo.USER_ACCEPT_SETINGS_STENA],
    ]);
    return list.split(',').reduce((mask, name) => mask | (bits.get(name) ?? 0), 0);
  }

  /** Reads a user of a room, table or tournament list or of a presence push. */
  static parseUserDesc(node: CTNode): CTUserInfo {
    const user = new CTUserInfo();
    user.m_id = node.getAttr('uid');
    user.m_ids = node.getAttr('id');
    user.m_nick = CTFunStat.decodeURL_COI_1251(node.getAttr('nick'));
    user.m_color = CTFunStat.parseIntDef(node.getAttr('color'), 0, 16);
    user.m_avatar = CTFunStat.parseIntDef(node.getAttr('icon'));
    user.m_status = node.getAttr('status');
    user.m_rating = CTFunStat.parseIntDef(node.getAttr('rating'));
    user.m_rating_real = CTFunStat.parseIntDef(node.getAttr('ratingr'));
    if (node.isAttr('rg')) user.m_grating = CTFunStat.parseIntDef(node.getAttr('rg'));
    user.m_things = node.getAttr('things');
    user.m_vuid = node.getAttr('vid');
    return user;
  }

  /** Reads a user of a chat; null when the element does not describe one. */
  static parseUserChat(node: CTNode): CTUserInfo | null {
    const data = node.getAttr('vdat');
    if (!node.isAttr('uid') || data === '') return null;
    const user = new CTUserInfo();
    user.m_id = node.getAttr('uid');
    user.m_nick = CTFunStat.decodeURL_COI_1251(node.getAttr('nick'));
    user.m_ids = node.getAttr('id');
    const [status, color, avatar, things, vuid] = data.split(';') as (string | undefined)[];
    user.m_status = status ?? '';
    if (color !== undefined) user.m_color = CTFunStat.parseIntDef(color, 0, 16);
    if (avatar !== undefined) user.m_avatar = CTFunStat.parseIntDef(avatar);
    user.m_things = things ?? '';
    user.m_vuid = vuid ?? '';
    return user;
  }
}
