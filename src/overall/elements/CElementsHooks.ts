import type { TListener } from '../events/CTEvent';
import type { TextTable } from '../language/TextTable';
import { CTFunStat } from '../object/CTFunStat';
import type { CTMessage } from '../object/CTMessage';
import type { CTCacheUsers } from '../struct/CTCacheUsers';
import type { CTThing } from '../struct/CTThing';
import { CElementsNames } from './CElementsNames';

type UserTest = (uid: string) => boolean;

/**
 * Services of the lobby and of the signed-in player, for elements that must not depend on either.
 * Their owners install them; until then every call gives a neutral result.
 */
export class CElementsHooks extends CElementsNames {
  private static m_users_cache: CTCacheUsers | null = null;
  private static m_fun_set_js_fun: ((name: string, ...args: string[]) => string) | null = null;
  private static m_fun_is_active_win: (() => boolean) | null = null;
  private static m_fun_add_cooment: ((obj: Element, str_id: string, lang: TextTable | null) => void) | null = null;
  private static m_fun_del_cooment: ((obj: Element) => void) | null = null;
  private static m_fun_add_cache_u: ((fun: TListener) => void) | null = null;
  private static m_fun_del_cache_u: ((fun: TListener) => void) | null = null;
  protected static m_fun_send_email_support: ((subject: string, mess: string, log?: number) => void) | null = null;
  private static m_fun_social_user_login: ((type: string) => void) | null = null;
  private static m_fun_set_win_scrin: ((val: boolean) => void) | null = null;
  private static m_fun_win_chat_type_work: (() => void) | null = null;
  private static m_fun_show_user_info: ((uid: number) => void) | null = null;
  protected static m_fun_show_message_info: ((mess: CTMessage) => void) | null = null;
  private static m_fun_open_private_chat: ((uid: string, nick: string) => void) | null = null;
  private static m_fun_add_friend_social: ((vuid: string) => void) | null = null;
  private static m_fun_goto_user_frnd: typeof CElementsHooks.funGoToLocationFriendSocial | null = null;
  private static m_fun_get_thing_small: ((id: string) => string | null) | null = null;
  private static m_fun_get_thing_data: ((id: string) => CTThing | null) | null = null;
  private static m_fun_is_bilet: ((bilet: string) => boolean) | null = null;
  private static m_fun_is_friend: UserTest | null = null;
  private static m_fun_is_black: UserTest | null = null;
  private static m_fun_is_soc_friend: ((vuid: string, uid: string) => boolean) | null = null;
  private static m_fun_get_soc_friend: ((vuid: string, uid: string) => object | null) | null = null;

  /** The lobby's cache of other players. */
  static initCacheUsers(cache: CTCacheUsers | null): void {
    CElementsHooks.m_users_cache = cache;
  }
  static getCacheUsers(): CTCacheUsers | null {
    return CElementsHooks.m_users_cache;
  }

  static initBaseFunsLoader(
    funJS: typeof CElementsHooks.m_fun_set_js_fun,
    funIsActive: typeof CElementsHooks.m_fun_is_active_win,
  ): void {
    CElementsHooks.m_fun_set_js_fun = funJS;
    CElementsHooks.m_fun_is_active_win = funIsActive;
  }
  /** Asks the page to call the player back to an inactive window. */
  static sendEventSwithcSatetJS(state: string, alert = ''): void {
    CElementsHooks.m_fun_set_js_fun?.('activeTitleBlink', state, alert);
  }
  static isActiveFlashWindow(): boolean {
    return CElementsHooks.m_fun_is_active_win?.() ?? true;
  }

  static initFunComment(
    add: typeof CElementsHooks.m_fun_add_cooment,
    del: typeof CElementsHooks.m_fun_del_cooment,
  ): void {
    CElementsHooks.m_fun_add_cooment = add;
    CElementsHooks.m_fun_del_cooment = del;
  }
  /** Gives an element a hover comment by text key, from a text table of its own or the common one. */
  static addObjectComment(obj: Element, str_id: string, lang: TextTable | null = null): void {
    CElementsHooks.m_fun_add_cooment?.(obj, str_id, lang);
  }
  static delObjectComment(obj: Element): void {
    CElementsHooks.m_fun_del_cooment?.(obj);
  }

  static initFunCacheUsers(
    add: typeof CElementsHooks.m_fun_add_cache_u,
    del: typeof CElementsHooks.m_fun_del_cache_u,
  ): void {
    CElementsHooks.m_fun_add_cache_u = add;
    CElementsHooks.m_fun_del_cache_u = del;
  }
  /** The listener hears `EVENT_UPDATE_NS_USER_CACH` for every changed player. */
  static addFunCacheUsers(fun: TListener): void {
    CElementsHooks.m_fun_add_cache_u?.(fun);
  }
  static delFunCacheUsers(fun: TListener): void {
    CElementsHooks.m_fun_del_cache_u?.(fun);
  }

  static initFunSendEmailSupport(fun: typeof CElementsHooks.m_fun_send_email_support): void {
    CElementsHooks.m_fun_send_email_support = fun;
  }
  /** Mails an error report with the whole log, without a window. */
  static sendErrorRepportToSupport(mess: string): void {
    CElementsHooks.m_fun_send_email_support?.('', mess);
  }

  static initFunSocialUserLogin(fun: typeof CElementsHooks.m_fun_social_user_login): void {
    CElementsHooks.m_fun_social_user_login = fun;
  }
  /** The type is a network's sign-in code, "FASTREG_USER" or "fastregconvert". */
  static funSocialUserLogin(type: string): void {
    CElementsHooks.m_fun_social_user_login?.(type);
  }

  static initFunWindowScrin(fun: typeof CElementsHooks.m_fun_set_win_scrin): void {
    CElementsHooks.m_fun_set_win_scrin = fun;
  }
  /** Enters (true) or leaves (false) the page's full screen. */
  static setWindowScrin(val = false): void {
    CElementsHooks.m_fun_set_win_scrin?.(val);
  }

  static initFunWinChatTypeWork(fun: typeof CElementsHooks.m_fun_win_chat_type_work): void {
    CElementsHooks.m_fun_win_chat_type_work = fun;
  }
  /** Opens the settings, where the player can switch the chat on again. */
  static viewWinChatTypeWork(): void {
    CElementsHooks.m_fun_win_chat_type_work?.();
  }

  static initFunShowUserInfo(fun: typeof CElementsHooks.m_fun_show_user_info): void {
    CElementsHooks.m_fun_show_user_info = fun;
  }
  static showWinUserInfo(uid: string): void {
    const id = CTFunStat.parseIntDef(uid, 0);
    if (id > 0) CElementsHooks.m_fun_show_user_info?.(id);
  }

  static initFunShowMessageInfo(fun: typeof CElementsHooks.m_fun_show_message_info): void {
    CElementsHooks.m_fun_show_message_info = fun;
  }

  static initFunOpenPrivateChat(fun: typeof CElementsHooks.m_fun_open_private_chat): void {
    CElementsHooks.m_fun_open_private_chat = fun;
  }
  static funOpenPrivateChat(uid: string, nick: string): void {
    CElementsHooks.m_fun_open_private_chat?.(uid, nick);
  }

  static initFunAddFriendSocial(fun: typeof CElementsHooks.m_fun_add_friend_social): void {
    CElementsHooks.m_fun_add_friend_social = fun;
  }
  static funAddFriendSocial(vuid = ''): void {
    CElementsHooks.m_fun_add_friend_social?.(vuid);
  }

  static initFunGoToLocationFriendSocial(fun: typeof CElementsHooks.m_fun_goto_user_frnd): void {
    CElementsHooks.m_fun_goto_user_frnd = fun;
  }
  /** Takes the player to where another player is. `dialog`: leave a running game without asking first. */
  static funGoToLocationFriendSocial(
    guid = '',
    hand = '',
    room = '',
    table = '',
    key = '',
    any = false,
    dialog = false,
  ): void {
    CElementsHooks.m_fun_goto_user_frnd?.(guid, hand, room, table, key, any, dialog);
  }

  /** Only the first and the third are ever called; the others keep their places. */
  static initFunThingSmall(
    fun_small: typeof CElementsHooks.m_fun_get_thing_small,
    _fun_obj: null,
    fun_data: typeof CElementsHooks.m_fun_get_thing_data,
    _fun_inits: null = null,
  ): void {
    CElementsHooks.m_fun_get_thing_small = fun_small;
    CElementsHooks.m_fun_get_thing_data = fun_data;
  }
  static getThingSmallUrl(id: string): string {
    const file = CElementsHooks.m_fun_get_thing_small?.(id);
    return file ? `img/svg/things15x15/${file}` : '';
  }
  static getThingData(id: string): CTThing | null {
    return CElementsHooks.m_fun_get_thing_data?.(id) ?? null;
  }
  static getThingUrl(id: string): string {
    const thing = CElementsHooks.getThingData(id);
    return thing ? `img/svg/things/${thing.m_src}.svg` : '';
  }

  static initFunIsBilet(fun: typeof CElementsHooks.m_fun_is_bilet): void {
    CElementsHooks.m_fun_is_bilet = fun;
  }
  /** Whether the signed-in player holds that tournament ticket. */
  static isBilet(bilet: string): boolean {
    return CElementsHooks.m_fun_is_bilet?.(bilet) ?? false;
  }

  static initFunFriendsBlack(isFriends: UserTest | null, isBlack: UserTest | null): void {
    CElementsHooks.m_fun_is_friend = isFriends;
    CElementsHooks.m_fun_is_black = isBlack;
  }
  static isFriend(uid: string): boolean {
    return CElementsHooks.m_fun_is_friend?.(uid) ?? false;
  }
  static isBlack(uid: string): boolean {
    return CElementsHooks.m_fun_is_black?.(uid) ?? false;
  }

  static initFunFriendsSoc(
    isFriendsSoc: typeof CElementsHooks.m_fun_is_soc_friend,
    getFriendsSoc: typeof CElementsHooks.m_fun_get_soc_friend,
  ): void {
    CElementsHooks.m_fun_is_soc_friend = isFriendsSoc;
    CElementsHooks.m_fun_get_soc_friend = getFriendsSoc;
  }
  static isFriendsSoc(vuid: string, uid = ''): boolean {
    return CElementsHooks.m_fun_is_soc_friend?.(vuid, uid) ?? false;
  }
  static getFriendsSoc(vuid: string, uid = ''): object | null {
    return CElementsHooks.m_fun_get_soc_friend?.(vuid, uid) ?? null;
  }
}
