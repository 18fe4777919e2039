import type { CTLocation } from '../CTLocation';
import type { CTLocationTurnir } from '../CTLocationTurnir';
import type { CTPayInfo } from '../CTPayInfo';
import type { CTUserItem } from '../CTUserItem';
import { CTUserSelfInfo } from '../CTUserSelfInfo';

/** Context of a successful `EVENT_LOGIN`: where the server still holds the player. */
export interface TLoginPlace {
  m_loc1: CTLocation;
  m_loc2: CTLocationTurnir | null;
  /** The server kept the player's place: the lobby returns there. */
  m_repl: boolean;
}

/** Context of `EVENT_NEW_PAY_SET`. */
export interface TNewPay {
  m_pay: CTPayInfo;
  /** Tariff letter. */
  m_type: string;
  /** One of the `TYPE_PAY_STATUS_` kinds; 0: no status of the own account. */
  m_tpay: number;
  /** Nick of the player for whom the payment was made. */
  m_to_user?: string;
}

/** Context of `EVENT_ITEMS_CHANGE`. */
export interface TItemChange {
  /** 0 a thing just received, 2 a gift and 3 a top-of-the-day prize that waited for the player. */
  m_type: 0 | 2 | 3;
  m_obj: CTUserItem;
}

/** Context of the events that begin a countdown to free coins. */
export interface TRefundTimer {
  /** Seconds left. */
  m_time: number;
  /** Coins. */
  m_val: number;
}

/** Context of `EVENT_TOTE_RESULT`. */
export interface TToteResult {
  /** Tournament id. */
  m_tur: string;
  m_bet: number;
  m_win: number;
  m_all: number;
}

/**
 * The events, error codes and other constants of `CTUser`, for the areas beside it and for its listeners. Where an
 * event names no other context, it is a record whose one field `user` holds the user.
 */
export class CTUserConst extends CTUserSelfInfo {
  /** Context `TLoginPlace`, null when the server names no place or the sign-in failed. */
  static readonly EVENT_LOGIN = 'event_usrLogin';
  static readonly EVENT_LOGOUT = 'event_usrLogout';
  /** A sign-in through a social network made a new account. */
  static readonly EVENT_REGISTR = 'event_usrRegistration';
  /** The club has left the profile or a change of the contacts unanswered, or refused the change with this error. */
  static readonly EVENT_NO_ANSWER = 'event_no_answer';
  static readonly EVENT_PROFILE_LOAD = 'event_usrProfLoad';
  static readonly EVENT_PROFILE_SAVE = 'event_usrProfSave';
  static readonly EVENT_GAME_STAT_GET = 'event_game_stat_get';
  static readonly EVENT_GAME_STAT_TUR_GET = 'event_game_stat_tur_get';
  static readonly EVENT_UPDATE_AVATAR = 'event_update_avatar';
  static readonly EVENT_BALANCE_REAL_GET = 'event_usrBalanceRealGet';
  static readonly EVENT_BALANCE_VIRT_GET = 'event_usrBalanceVirtGet';
  static readonly EVENT_DEPOSIT_CHECK = 'event_usrDepositCheck';
  static readonly EVENT_RATING_UPDATE = 'event_rating_update';
  /** Context `TNewPay`. */
  static readonly EVENT_NEW_PAY_SET = 'event_new_pay_set';
  /** Context: the tariff letter. */
  static readonly EVENT_SINGLE_PAY_UPDATE = 'event_single_pay_update';
  /** Sent only when the question for free coins failed. */
  static readonly EVENT_BALANCE_REFUND_INFO = 'event_usrBalanceRefundInfo';
  /** The countdown to free coins ended early: the player has enough again. */
  static readonly EVENT_STOP_BALANCE_REFUND = 'event_stop_balance_refund';
  /** Context `TRefundTimer` with the coins to come. */
  static readonly EVENT_START_TIMER_REFUND = 'event_start_timer_refund';
  /** The countdown to free coins has run out. */
  static readonly EVENT_STOP_TIMER_REFUND = 'event_stop_timer_refund';
  /** Context: the free coins just received; the user record on an error. */
  static readonly EVENT_BALANCE_REFUND = 'event_balance_refund';
  /** A countdown begins right after free coins came. Context `TRefundTimer` with these coins. */
  static readonly EVENT_BALANCE_REFUND_CONTINUE = 'event_balance_refund_continue';
  /** Context `TItemChange`. */
  static readonly EVENT_ITEMS_CHANGE = 'event_items_change';
  /** Context `TToteResult`. */
  static readonly EVENT_TOTE_RESULT = 'event_tote_result';
  static readonly EVENT_FB_LIST_UPDATE = 'event_fb_list_update';
  static readonly EVENT_FB_STATUS_UPDATE = 'event_fb_status_update';
  static readonly EVENT_FB_MAX_FRIENDS = 'event_fb_max_friends';
  static readonly EVENT_FB_MAX_BLACK = 'event_fb_max_black';
  /** Context: the changed friends in the social network by social id. */
  static readonly EVENT_FRIENDS_LIST_UPDATE = 'event_friends_list_update';
  /** Context: the list of other friends in the social network. */
  static readonly EVENT_FRIENDS_VISIBLE_UPDATE = 'event_friends_visible_update';

  /** Wrong login or password, or a sign key that the server does not know. */
  static readonly ERROR_AUTHORIZATION = 1002;
  static readonly ERROR_AUTHORIZATION_BLOCK = 1003;
  static readonly ERROR_REGISTRATION_PARAM = 7;
  static readonly ERROR_REGISTRATION_SESSION = 2001;
  /** The picture code is wrong. */
  static readonly ERROR_REGISTRATION_CODE = 2002;
  /** The login is taken, the device is registered already, or in a profile the nick is taken. */
  static readonly ERROR_REGISTRATION_UNIQUE = 2003;
  static readonly ERROR_REGISTRATION_UNIQUE_NICK = 2004;
  /** Nobody has that address, login or id, or the player is not in the club. */
  static readonly ERROR_UNKNOWN_USER = 101140;

  static readonly STATE_MAX_FRIENDS_ORD = 10;
  static readonly STATE_MAX_BLACK_ORD = 5;
  /** Seconds for which a one-time offer stays open. */
  static readonly MAX_TIME_SINGLE_PAY = 14400;

  static readonly STATE_REFUND_NONE = 0;
  /** The server was asked when free coins are due. */
  static readonly STATE_REFUND_INFO = 1;
  /** The server was asked for free coins. */
  static readonly STATE_REFUND_REFUND = 2;
  /** Counting down to the next free coins. */
  static readonly STATE_REFUND_TIMER = 3;

  static readonly TYPE_PAY_STATUS_NEW = 1;
  static readonly TYPE_PAY_STATUS_NEXT = 2;
  static readonly TYPE_PAY_STATUS_BLOCK = 3;
  static readonly TYPE_PAY_STATUS_OLD = 4;
  static readonly TYPE_ACTION_DEPOSIT_PAY_C = 5;
  static readonly TYPE_ACTION_DEPOSIT_PAY_S = 6;

  static readonly TYPE_BALANCE_VIRT = 'fun';
  static readonly TYPE_BALANCE_REAL = 'real';
  /** Names the setting with the address that fetches a player's photo from the social network. */
  static readonly URL_LOAD_AVATAR_VK = 'URL_LOAD_AVATAR_VK';
}
