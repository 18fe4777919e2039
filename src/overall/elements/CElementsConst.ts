import { CTBaseConst } from '../../base/CTBaseConst';
import type { TListener } from '../events/CTEvent';
import { CTEventor } from '../events/CTEventor';
import { CTGlobalTimer } from '../events/CTGlobalTimer';
import { CTFunStat } from '../object/CTFunStat';
import { CTObject } from '../object/CTObject';
import type { CTUserItem } from '../struct/CTUserItem';
import * as account from './accountHooks';
import * as block from './chat/chatBlock';
import * as store from './chat/messageStore';
import * as smileys from './chat/smileys';
import * as lobby from './lobbyServices';
import { avatarChoices, avatarUrl, isPhoto } from './people/avatarUrl';
import * as support from './supportReports';

const DEFAULT_COUNT_AVATARS = 8;
/** Minutes for each `UPDATE_CASH_TIME_...` code. */
const CACHE_MINUTES = [0, 1, 10, 30, 60, 120, 180, 720];

const SOCIAL_NAMES = new Map([
  ['vk', 'Vkontakte'],
  ['ml', 'Mail'],
  ['fb', 'FaceBook'],
  ['ok', 'Odnoklassniki'],
]);

/**
 * The meeting point of all elements: the names that screens share, the shared tick, and the addresses of pictures. It
 * also offers the modules beside it: the hooks into the lobby and the player's account, and what all chats share.
 */
export class CElementsConst {
  /** The message box that almost every screen opens. */
  static readonly VM_DIALOG_WIN_BASE = 'vm_dialog_win_base';
  /** A table's box with a player's avatar. */
  static readonly VM_LIB_DIALOG_AVATAR = 'vm_lib_dialog_avatar';
  /** A table's box that waits for the other players. */
  static readonly VM_LIB_DIALOG_WAIT = 'vm_lib_dialog_wait';
  /** A table's result and score window. */
  static readonly VM_LIB_WIN_GAME_RESULT = 'vm_lib_win_game_result';
  static readonly VM_WAIT_LOADER_1 = 'vm_wait_loader_1';
  static readonly VM_DIALOG_WIN_RECONNECT = 'vm_dialog_win_reconnect';
  static readonly VM_DIALOG_WIN_AUTHORIZATION = 'vm_dialog_win_authorization';
  static readonly VM_PROGRESS_BAR_BASE = 'vm_progress_bar_base';

  /** A window is confirmed (no context), or a player picks a card, tile, bet or bid (context: what was picked). */
  static readonly EVENT_OK = 'event_ok';
  /** A window is cancelled or closed. */
  static readonly EVENT_CANCLE = 'event_cancle';
  /** An editor's value changed. Context: whether it differs from what is stored, or the new convention. */
  static readonly EVENT_CHANGE = 'event_change';
  /** A table is left. Context: 1 when the tournament itself is left. */
  static readonly EVENT_EXIT = 'event_exit';
  /** A list's choice changed. Context: the title's id or the chosen button; none from the list of tables. */
  static readonly EVENT_ITEM_CHANGE = 'event_item_change';
  /** Context: the room's id. */
  static readonly EVENT_ITEM_CHANGE_ROOM = 'event_item_change_room';
  static readonly EVENT_TABLE_CREATE = 'event_table_create';
  /** Context: the table's id after a double click, else none. */
  static readonly EVENT_TABLE_PLAY = 'event_table_play';
  /** Context: the table's id. */
  static readonly EVENT_TABLE_VIEW = 'event_table_view';
  /** Context: the table's id. */
  static readonly EVENT_TABLE_INFO = 'event_table_info';
  /** Find a seat: context 0 at once, 1 after the search settings. */
  static readonly EVENT_TABLE_AUTOIN = 'event_table_autoin';
  static readonly EVENT_CLICK_SHOW_TABLES = 'event_click_show_tables';
  static readonly EVENT_CLICK_SHOW_CONV = 'event_click_show_con';
  static readonly EVENT_SET_REPLACE = 'event_set_replace';
  /** Context: the user id; none for the own profile. */
  static readonly EVENT_CLICK_INFO = 'event_click_info';
  /** Context: the nick. */
  static readonly EVENT_CLICK_NICK = 'event_click_nick';
  /** Context of this and the next three: the user's record. */
  static readonly EVENT_CLICK_ADD_FRIEND = 'event_click_add_friend';
  static readonly EVENT_CLICK_DEL_FRIEND = 'event_click_del_friend';
  static readonly EVENT_CLICK_ADD_BLACK = 'event_click_add_black';
  static readonly EVENT_CLICK_DEL_BLACK = 'event_click_del_black';
  /** Context: the user's record or the current tab of the private messages; none from the menu. */
  static readonly EVENT_SEND_PRIVAT_MESSAGE = 'event_send_privat_message';
  /** Context: the text, or which input of the tournament tools asks. */
  static readonly EVENT_SEND_MESSAGE = 'event_send_message';
  /** A tab wants its mark. Context: what arrived. */
  static readonly EVENT_SELECTS_TAB = 'event_selects_tab';
  static readonly EVENT_CLICK_SUPPORT = 'event_click_support';
  static readonly EVENT_CLICK_SETTINGS = 'event_click_settings';
  /** Context: true to enter full screen, false to leave it. */
  static readonly EVENT_CLICK_SCRIN = 'event_click_scrin';
  static readonly EVENT_CLICK_BALANCE = 'event_click_balance';
  static readonly EVENT_SHOW_FRIENDS_LIST = 'event_show_friends_list';
  static readonly EVENT_SHOW_BLACK_LIST = 'event_show_black_list';
  static readonly EVENT_SHOW_SOCIAL_FRNDS = 'event_show_social_frnds';
  /** Context: the location link. */
  static readonly EVENT_CLICK_PLAGIN = 'event_click_plagin';
  static readonly EVENT_LOGIN_CREATE = 'event_login_create';
  static readonly EVENT_LOGIN_FORGOT = 'event_login_forgot';
  static readonly EVENT_SHOW_LICENSE = 'event_show_license';
  /** Context: the chosen file. */
  static readonly EVENT_LOAD_AVATAR = 'event_load_avatar';
  static readonly EVENT_LOAD_IMAGE = 'event_load_image';
  static readonly EVENT_BILETS_CHANGE = 'event_bilets_change';
  /** Context: the settings. */
  static readonly EVENT_CHANGE_SETINGS_SOC = 'event_change_setings_soc';
  /** A user's cached data changed. Context: the user id. */
  static readonly EVENT_UPDATE_NS_USER_CACH = 'event_update_ns_user_cach';
  /** The best players of a game have come. Context: the `CTTopDayDataAll`. */
  static readonly EVENT_RECIVER_TOPDAY = 'event_reciver_topday';
  /** The own account received a thing. Context: the `CTUserItem`. */
  static readonly EVENT_THING = 'event_thing';

  /** Keys of server-configured parameters. */
  static readonly URL_PATH_AVATAR = 'URL_PATH_AVATAR';
  static readonly MAX_COUNT_AVATARS = 'MAX_COUNT_AVATARS';
  static readonly URL_WEBSITE_GAME = 'URL_WEBSITE_GAME';
  static readonly CONST_ADMIN_NICK = 'CONST_ADMIN_NICK';

  /** Stands in a chat text for the place where its sender is. */
  static readonly CHAT_URL_CONST = '{cur_url}';
  /** A hover comment with this key shows the friends from the social network. */
  static readonly COMMAND_SHOW_SOCIAL_FRIENDS = 'command_show_social_friends';
  /** Shown when a picture does not load. */
  static readonly AVATAR_NONE_SRC_URL = 'img/svg/avatars/none.svg';

  /** How long a cached answer may serve, for `getNoChahe`. */
  static readonly UPDATE_CASH_TIME_1MIN = 1;
  static readonly UPDATE_CASH_TIME_10MIN = 2;
  static readonly UPDATE_CASH_TIME_30MIN = 3;
  static readonly UPDATE_CASH_TIME_60MIN = 4;
  static readonly UPDATE_CASH_TIME_120MIN = 5;
  static readonly UPDATE_CASH_TIME_180MIN = 6;
  static readonly UPDATE_CASH_TIME_12H = 7;

  /** The client's one tick a second. */
  static readonly m_global_timer = new CTGlobalTimer();
  static readonly m_things_eventor = new CTEventor();
  static readonly m_global_events = new CTObject();

  static readonly initCacheUsers = lobby.initCacheUsers;
  static readonly getCacheUsers = lobby.getCacheUsers;
  static readonly initBaseFunsLoader = lobby.initBaseFunsLoader;
  static readonly sendEventSwithcSatetJS = lobby.sendEventSwithcSatetJS;
  static readonly isActiveFlashWindow = lobby.isActiveFlashWindow;
  static readonly initFunComment = lobby.initFunComment;
  static readonly addObjectComment = lobby.addObjectComment;
  static readonly delObjectComment = lobby.delObjectComment;
  static readonly initFunCacheUsers = lobby.initFunCacheUsers;
  static readonly addFunCacheUsers = lobby.addFunCacheUsers;
  static readonly delFunCacheUsers = lobby.delFunCacheUsers;
  static readonly initFunSocialUserLogin = lobby.initFunSocialUserLogin;
  static readonly funSocialUserLogin = lobby.funSocialUserLogin;
  static readonly initFunWindowScrin = lobby.initFunWindowScrin;
  static readonly setWindowScrin = lobby.setWindowScrin;
  static readonly initFunWinChatTypeWork = lobby.initFunWinChatTypeWork;
  static readonly viewWinChatTypeWork = lobby.viewWinChatTypeWork;
  static readonly initFunShowUserInfo = lobby.initFunShowUserInfo;
  static readonly showWinUserInfo = lobby.showWinUserInfo;
  static readonly initFunOpenPrivateChat = lobby.initFunOpenPrivateChat;
  static readonly funOpenPrivateChat = lobby.funOpenPrivateChat;
  static readonly initFunAddFriendSocial = lobby.initFunAddFriendSocial;
  static readonly funAddFriendSocial = lobby.funAddFriendSocial;
  static readonly initFunGoToLocationFriendSocial = lobby.initFunGoToLocationFriendSocial;
  static readonly funGoToLocationFriendSocial = lobby.funGoToLocationFriendSocial;
  static readonly initFunThingSmall = lobby.initFunThingSmall;
  static readonly getThingSmallUrl = lobby.getThingSmallUrl;
  static readonly getThingData = lobby.getThingData;
  static readonly getThingUrl = lobby.getThingUrl;

  static readonly initFunIsBilet = account.initFunIsBilet;
  static readonly isBilet = account.isBilet;
  static readonly initFunFriendsBlack = account.initFunFriendsBlack;
  static readonly isFriend = account.isFriend;
  static readonly isBlack = account.isBlack;
  static readonly initFunFriendsSoc = account.initFunFriendsSoc;
  static readonly isFriendsSoc = account.isFriendsSoc;
  static readonly getFriendsSoc = account.getFriendsSoc;

  static readonly initFunSendEmailSupport = support.initFunSendEmailSupport;
  static readonly sendErrorRepportToSupport = support.sendErrorRepportToSupport;
  static readonly checkMessageUser = support.checkMessageUser;

  static readonly initFunChatBlock = block.initFunChatBlock;
  static readonly setActiveBlockChat = block.setActiveBlockChat;
  static readonly delBlockChat = block.delBlockChat;
  static readonly addPrivatMessSteck = block.addPrivatMessSteck;
  static readonly getPrivatMessSteck = block.getPrivatMessSteck;
  static readonly setDisableBlockChat = block.setDisableBlockChat;
  static readonly isVisibleMessChat = block.isVisibleMessChat;
  static readonly isBlockMessGame = block.isBlockMessGame;

  static readonly initFunShowMessageInfo = store.initFunShowMessageInfo;
  static readonly addGlobalMessage = store.addGlobalMessage;
  static readonly getAllLidmMessage = store.getAllLidmMessage;
  static readonly showWinMessageInfo = store.showWinMessageInfo;

  static readonly initSmails = smileys.initSmails;
  static readonly getSmails = smileys.getSmails;
  static readonly getSmile = smileys.getSmile;

  private static m_global_count_avatar = 0;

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
    return chahe || !base || !isPhoto(image) ? url : `${url}?${CElementsConst.getNoChahe(time)}`;
  }

  /** A query text that no cache has seen; with an `UPDATE_CASH_TIME_...` code, not in that period. */
  static getNoChahe(time = 0): string {
    const minutes = CACHE_MINUTES[time];
    if (minutes) return String(Math.floor(Date.now() / (minutes * 60_000)));
    return encodeURIComponent(`${Date.now()}${Math.random() * 1000}`);
  }

  /** The characters of a text that `symbols` allows. */
  static delSymbols(str: string | null, symbols: string): string {
    return [...(str ?? '')].filter((char) => symbols.includes(char)).join('');
  }
}

function joinTime(fields: number[]): string {
  return fields.map((field) => String(field).padStart(2, '0')).join(':');
}
