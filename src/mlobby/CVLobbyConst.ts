import { CVFrame } from '../visuals/CVFrame';

/** The names of the lobby's view, for the modules behind it. */
export class CVLobbyConst extends CVFrame {
  /** The player, or a countdown, asks for another attempt to open the session. */
  static readonly EVENT_CLICK_RECONNECT = 'event_click_reconnect';
  /** ... for a new session inside the page. */
  static readonly EVENT_CLICK_ALLRECONNECT = 'event_click_all_reconnect';
  /** ... for a reload of the page. */
  static readonly EVENT_CLICK_ALLRELOAD = 'event_click_all_reload';
  /** Another account was used in this browser a moment ago. */
  static readonly EVENT_DUBLICATE_CLIENT15 = 'event_dublicate_client15';
  static readonly EVENT_FULLSCREENCHANGE = 'fullscreenchange';
  static readonly EVENT_FULLSCREENERROR = 'fullscreenerror';

  static readonly VM_panel_controls = 'VM_panel_controls';
  static readonly VM_base_container = 'VM_base_container';
  static readonly VM_lobby_tabs_container = 'VM_lobby_tabs_container';

  static readonly STATE_LV_NONE = 0;
  /** The frame is there, the first list of games is not. */
  static readonly STATE_LV_INIT = 1;
  static readonly STATE_LV_RUN = 2;
  /** An error box is open. */
  static readonly STATE_LV_ERROR = 3;
  /** Cleared for a new session inside the page. */
  static readonly STATE_LV_RECONNECT = 4;
  /** The player signs out. */
  static readonly STATE_LV_EXIT = 5;

  /** Records of the local store: settings, rooms by game, account stamps and what else is known of this browser. */
  static readonly NAME_LOBBY = 'lobby_game';
  static readonly NAME_LOBBY_ROOMS_ID = 'lobby_game_rooms_id';
  static readonly NAME_USER_BLOCK = 'user_block';
  static readonly NAME_USER_INFO = 'user_info';
  static readonly LANGUAGE_CODE_BLOCK_ACCAUNTS = 'LANGUAGE_CODE_BLOCK_ACCAUNTS';

  /** Settings of the club: who gets suggestions, and who every other letter. */
  static readonly EMAIL_SEND_OFFER_MES = 'EMAIL_SEND_OFFER_MES';
  static readonly EMAIL_SEND_ERROR_MES = 'EMAIL_SEND_ERROR_MES';

  static readonly PID_TAB_GAMES = 'games';
  /** The menu group of a build for one game. */
  static readonly PID_TAB_GAME = 'game';
  static readonly PID_TAB_CHAT = 'chat';
  static readonly PID_TAB_TURNIRS = 'turnirs';
  static readonly PID_TAB_TOPS = 'tops';
  static readonly PID_TAB_CHEMPIONS = 'chempions';
  static readonly PID_TAB_NEWS = 'news';
  static readonly PID_TAB_CASH = 'cash';
  static readonly PID_TAB_PRIVATE_MES = 'privmes';
  static readonly PID_TAB_FRENDS = 'frends';
  static readonly PID_TAB_BLACKS = 'blacks';
  static readonly PID_TAB_SFRENDS = 'sfrends';
  static readonly PID_TAB_HELP = 'help';
  static readonly PID_TAB_LK_USER = 'lkuser';

  /** Windows that are found again by these names. The question is the one that the lobby asks just now. */
  static readonly WIN_QUESTION = 'question';
  static readonly WIN_AUTHORIZATION = 'authorization';
  static readonly WIN_REGISTRATION = 'registration';
  static readonly WIN_RESTORE_KEY = 'restore_key';
  static readonly WIN_LETTER = 'letter';
  static readonly WIN_REFUND = 'refund';
  /** Tells why the player has lost the seat. */
  static readonly WIN_SEAT_LOST = 'seat_lost';

  /** The kind of `socialUsersLogin` that makes a fast account a full one. */
  static readonly FASTREG_CONVERT = 'fastregconvert';
  static readonly PID_TAB_SEND_SP = 'sendsp';
  static readonly PID_TAB_LICENSE = 'license';
  /** Marks things that came while the player sat at a table. */
  static readonly PID_TAB_MESS_THINGS = 'messthings';
}
