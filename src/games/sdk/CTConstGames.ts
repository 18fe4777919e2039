/** Names that all games share: methods of the table protocol, events and attention flags. */
export class CTConstGames {
  /** Stand behind the letter of a suit or a rank in the key of its name. */
  static readonly PREFIX_SUIT = '_prefix_suit';
  static readonly PREFIX_RANG = '_prefix_rang';

  /** The pointer leaves or enters a card or tile. Context: its id and its view. */
  static readonly EVENT_MOUSE_OUT = 'event_mouse_out';
  static readonly EVENT_MOUSE_IN = 'event_mouse_in';
  static readonly EVENT_OPEN_CONTACTS = 'event_open_contacts';
  static readonly EVENT_GET_FRIENDS = 'event_get_friends';
  /** The table can't be shown. Context: the code of the error. */
  static readonly EVENT_GAME_ERROR = 'event_game_error';
  /** The player wants the game that is offered. */
  static readonly EVENT_GAME_ACCEPT = 'event_game_accept';

  static readonly METHOD_GAME_READY = 'gready';
  static readonly METHOD_GAME_WATCH = 'gwatch';
  static readonly METHOD_GAME_REPLACE = 'greplace';
  static readonly METHOD_GAME_BEGIN = 'gbegin';
  static readonly METHOD_TABLE_DROP = 'tdrop';
  static readonly METHOD_TABLE_UPDATE = 'tupdate';
  static readonly METHOD_TURN_OFFER = 'tn_offer';
  static readonly METHOD_TURN_MAKE = 'tn_make';
  static readonly METHOD_TABLE_RNOTIFY = 'rnotify';
  static readonly METHOD_GET_NOTIFY = 'getnotify';

  // What may call a player back to an inactive window.
  static readonly SELECT_GAME_OFFER = 1;
  static readonly SELECT_TURN_OFFER = 2;
  static readonly SELECT_TURN_ACTIONS = 4;
  static readonly SELECT_GAME_END = 8;
}
