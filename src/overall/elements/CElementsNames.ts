/** Template ids, event names, setting keys and marks that screens share. `CElementsConst` offers them all. */
export class CElementsNames {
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
}
