import { CTBaseConst } from '../../base/CTBaseConst';
import type { TListener } from '../events/CTEvent';
import { CTEventor } from '../events/CTEventor';
import { CTGlobalTimer } from '../events/CTGlobalTimer';
import { CTFunStat } from '../object/CTFunStat';
import { CTMessage } from '../object/CTMessage';
import { CTObject } from '../object/CTObject';
import type { CTUserItem } from '../struct/CTUserItem';
import { CElementsHooks } from './CElementsHooks';
import { CTSmailData } from './chat/CTSmailData';
import { maskBannedNames } from './chat/chatCensor';
import { avatarChoices, avatarUrl, isPhoto } from './people/avatarUrl';
import { parseUserRanges, type TUserRange } from './people/userRanges';

/** How much of the client's log goes with a caught message. */
const LOG_CHARS_CENSOR = 2024;
/** The message store is cut to the newest `KEEP_MESSAGES` when it reaches `MAX_MESSAGES`. */
const MAX_MESSAGES = 10000;
const KEEP_MESSAGES = 500;
const DEFAULT_COUNT_AVATARS = 8;
/** Minutes for each `UPDATE_CASH_TIME_...` code. */
const CACHE_MINUTES = [0, 1, 10, 30, 60, 120, 180, 720];

const SOCIAL_NAMES = new Map([
  ['vk', 'Vkontakte'],
  ['ml', 'Mail'],
  ['fb', 'FaceBook'],
  ['ok', 'Odnoklassniki'],
]);

/** The private-messages view keeps records of its own; here they only wait. */
type HeldMessages = object[];

/**
 * The meeting point of all elements: names, hooks into the lobby and the player's account, the shared tick, the
 * guard and store of chat messages, and the addresses of pictures.
 */
export class CElementsConst extends CElementsHooks {
  /** The client's one tick a second. */
  static readonly m_global_timer = new CTGlobalTimer();
  static readonly m_things_eventor = new CTEventor();
  static readonly m_global_events = new CTObject();

  /** Players whose private messages count while a tournament blocks the chat; null: no block. */
  private static m_chat_obj_uids: Set<string> | null = null;
  private static m_bloks_privat_mess: HeldMessages = [];
  private static m_admins_uids: TUserRange[] = [];
  private static m_fun_set_un_block_chat: ((held: HeldMessages) => void) | null = null;
  private static m_fun_is_game_block_chat: ((uid: string) => boolean) | null = null;
  private static m_all_mess: CTMessage[] = [];
  private static m_loc_idm = 0;

  private static m_global_count_avatar = 0;
  private static m_global_smails: CTSmailData[] = [];

  static addEventThings(listener: TListener): void {
    CElementsConst.m_things_eventor.addEventListener(CElementsConst.EVENT_THING, listener);
  }
  static removeEventThings(listener: TListener): void {
    CElementsConst.m_things_eventor.removeEventListener(CElementsConst.EVENT_THING, listener);
  }
  static sendAddNewThing(item: CTUserItem): void {
    CElementsConst.m_things_eventor.eventCast(CElementsConst.EVENT_THING, 0, item);
  }

  /** Seconds as "05:09", with hours when `fh` is set or there are any. */
  static getTimeStr(num: number, fh = false): string {
    const hours = Math.floor(num / 3600);
    const rest = [Math.floor((num % 3600) / 60), Math.floor(num % 60)];
    return joinTime(fh || hours > 0 ? [hours, ...rest] : rest);
  }
  static getLocalTime(fs = false): string {
    const now = new Date();
    const time = [now.getHours(), now.getMinutes()];
    return joinTime(fs ? [...time, now.getSeconds()] : time);
  }
  static getSocilName(code: string): string {
    return SOCIAL_NAMES.get(code) ?? '';
  }

  /** The text with banned names masked; one that the player sends is also reported to support. */
  static checkMessageUser(mess: string, send = true): string {
    const report = CElementsConst.m_fun_send_email_support;
    if (!mess || !report) return mess;
    const masked = maskBannedNames(mess);
    if (send && masked !== mess) report('', mess, LOG_CHARS_CENSOR);
    return masked;
  }

  /** `fun` receives the held messages when a block ends, `admins` lists ids and ranges that always may write. */
  static initFunChatBlock(
    fun: typeof CElementsConst.m_fun_set_un_block_chat,
    admins: string,
    fun_isblock: typeof CElementsConst.m_fun_is_game_block_chat = null,
  ): void {
    CElementsConst.m_fun_set_un_block_chat = fun;
    CElementsConst.m_fun_is_game_block_chat = fun_isblock;
    CElementsConst.m_admins_uids = parseUserRanges(admins);
  }
  static setActiveBlockChat(uids: readonly (string | number)[]): void {
    CElementsConst.m_chat_obj_uids = new Set(uids.map(String));
  }
  static delBlockChat(uid: string | number): void {
    CElementsConst.m_chat_obj_uids?.delete(String(uid));
  }
  static addPrivatMessSteck(mess: object | null): void {
    if (mess) CElementsConst.m_bloks_privat_mess.push(mess);
  }
  static getPrivatMessSteck(): HeldMessages {
    return CElementsConst.m_bloks_privat_mess;
  }
  static setDisableBlockChat(): void {
    CElementsConst.m_chat_obj_uids = null;
    CElementsConst.m_fun_set_un_block_chat?.(CElementsConst.m_bloks_privat_mess);
    CElementsConst.m_bloks_privat_mess = [];
  }
  static isVisibleMessChat(uid: string): boolean {
    const players = CElementsConst.m_chat_obj_uids;
    if (!players || players.has(uid)) return true;
    if (!uid) return false;
    const id = CTFunStat.parseIntDef(uid, 0);
    return CElementsConst.m_admins_uids.some(({ m_min, m_max }) => m_min <= id && id <= m_max);
  }
  static isBlockMessGame(uid: string): boolean {
    return CElementsConst.m_fun_is_game_block_chat?.(uid) ?? false;
  }

  /** Keeps a received message and gives it a number, never used twice. */
  static addGlobalMessage(
    uid: string,
    param: string,
    text: string,
    nick: string,
    color: number,
    status: string,
  ): number {
    const lidm = ++CElementsConst.m_loc_idm;
    const all = CElementsConst.m_all_mess;
    all.push(new CTMessage(lidm, uid, param, text, nick, color, status));
    if (all.length >= MAX_MESSAGES) CElementsConst.m_all_mess = all.slice(-KEEP_MESSAGES);
    return lidm;
  }
  static getAllLidmMessage(uid: string): number[] {
    const id = CTFunStat.parseIntDef(uid, 0);
    return CElementsConst.m_all_mess
      .filter((mess) => CTFunStat.parseIntDef(mess.m_uid, 0) === id)
      .map((mess) => mess.m_lidm);
  }
  /** Offers to report the message with that number. */
  static showWinMessageInfo(lidm: string): void {
    const id = CTFunStat.parseIntDef(lidm, 0);
    const mess = id > 0 && CElementsConst.m_all_mess.find((one) => one.m_lidm === id);
    if (mess) CElementsConst.m_fun_show_message_info?.(mess);
  }

  static decodeURL_COI_1251(str: string): string {
    return CTFunStat.decodeURL_COI_1251(str);
  }
  static decodeChatMessage(message: string): string {
    return CTFunStat.decodeURL_COI_1251(message);
  }
  static encodeChatMessage(message: string): string {
    return CTFunStat.codeURL_COI_1251(message);
  }

  static getCountAvatar(): number {
    if (CElementsConst.m_global_count_avatar <= 0) {
      const count = CTBaseConst.getParametrStr(CElementsConst.MAX_COUNT_AVATARS);
      CElementsConst.m_global_count_avatar = CTFunStat.parseIntDef(count, DEFAULT_COUNT_AVATARS);
    }
    return CElementsConst.m_global_count_avatar;
  }
  /** The picture numbers that the cabinet offers, in order. */
  static getArrAvatars(): number[] {
    return avatarChoices(CElementsConst.getCountAvatar());
  }
  /** Where a player's picture lies. `chahe` false: a photo is fetched anew. */
  static getUrlAvatar(image: number, uid: string | number, chahe = true, time = 0): string {
    const base = CTBaseConst.getParametrStr(CElementsConst.URL_PATH_AVATAR);
    const url = avatarUrl(image, uid, base, CElementsConst.getCountAvatar());
    return chahe || !isPhoto(image) ? url : `${url}?${CElementsConst.getNoChahe(time)}`;
  }
  /** A query text that no cache has seen; with an `UPDATE_CASH_TIME_...` code, not in that period. */
  static getNoChahe(time = 0): string {
    const minutes = CACHE_MINUTES[time];
    if (minutes) return String(Math.floor(Date.now() / (minutes * 60_000)));
    return encodeURIComponent(`${Date.now()}${Math.random() * 1000}`);
  }

  /** Reads the smileys from the pictures of their panel. */
  static initSmails(cont_smails: Element | null): void {
    const pictures = [...(cont_smails?.children ?? [])].filter((el) => el.nodeName.toLowerCase() === 'img');
    CElementsConst.m_global_smails = pictures.map((el) => {
      const src = el.getAttribute('src') ?? '';
      return new CTSmailData(
        el.cloneNode(true) as Element,
        CTBaseConst.isPlatformYandexApp() ? src.replace(/^\//, '') : src,
        el.getAttribute('data-sm-code') ?? '',
        el.getAttribute('data-un-code') ?? '',
      );
    });
  }
  static getSmails(): readonly CTSmailData[] {
    return CElementsConst.m_global_smails;
  }
  static getSmile(code: string, uncode = true): CTSmailData | null {
    const smails = CElementsConst.m_global_smails;
    return smails.find((smail) => (uncode ? smail.m_un_code : smail.m_sm_code) === code) ?? null;
  }

  /** The characters of a text that `symbols` allows. */
  static delSymbols(str: string | null, symbols: string): string {
    return [...(str ?? '')].filter((char) => symbols.includes(char)).join('');
  }
}

function joinTime(fields: number[]): string {
  return fields.map((field) => String(field).padStart(2, '0')).join(':');
}
