/** The codes of preference, as the server and the game's classes name them. */
export class CTPreferenceConst {
  // The states of a deal; 0 between two deals.
  static readonly GAME_STAT_HAGGLE = 1;
  /** The declarer takes the talon and discards. */
  static readonly GAME_STAT_PULLING = 2;
  static readonly GAME_STAT_ORDER = 3;
  /** The defenders of a misere settle who plays their hands. */
  static readonly GAME_STAT_SELECT = 4;
  static readonly GAME_STAT_WHIST = 5;
  /** Open or closed play. */
  static readonly GAME_STAT_OP_CL = 6;
  static readonly GAME_STAT_PLAY = 7;
  static readonly GAME_STAT_MY_GAME = 8;

  // Bids in their ranking, NO_PRI without the talon; then the answers.
  static readonly GAME_ORDER_6_PIK = 1;
  static readonly GAME_ORDER_6_TREF = 2;
  static readonly GAME_ORDER_6_BUBEN = 3;
  static readonly GAME_ORDER_6_CHERV = 4;
  static readonly GAME_ORDER_6 = 5;
  static readonly GAME_ORDER_7_PIK = 6;
  static readonly GAME_ORDER_7_TREF = 7;
  static readonly GAME_ORDER_7_BUBEN = 8;
  static readonly GAME_ORDER_7_CHERV = 9;
  static readonly GAME_ORDER_7 = 10;
  static readonly GAME_ORDER_8_PIK = 11;
  static readonly GAME_ORDER_8_TREF = 12;
  static readonly GAME_ORDER_8_BUBEN = 13;
  static readonly GAME_ORDER_8_CHERV = 14;
  static readonly GAME_ORDER_8 = 15;
  static readonly GAME_ORDER_MIZER = 16;
  static readonly GAME_ORDER_9_PIK = 17;
  static readonly GAME_ORDER_9_TREF = 18;
  static readonly GAME_ORDER_9_BUBEN = 19;
  static readonly GAME_ORDER_9_CHERV = 20;
  static readonly GAME_ORDER_9 = 21;
  static readonly GAME_ORDER_MIZER_NO_PRI = 22;
  static readonly GAME_ORDER_9_NO_PRI = 23;
  static readonly GAME_ORDER_10_PIK = 24;
  static readonly GAME_ORDER_10_TREF = 25;
  static readonly GAME_ORDER_10_BUBEN = 26;
  static readonly GAME_ORDER_10_CHERV = 27;
  static readonly GAME_ORDER_10 = 28;
  static readonly GAME_ORDER_10_NO_PRI = 29;
  static readonly GAME_ORDER_PASS = 100;
  static readonly GAME_ORDER_VIST = 101;
  static readonly GAME_ORDER_HALF_VIST = 102;
  /** The declarer gives up three tricks short, without playing. */
  static readonly GAME_NO_3_CARDS_PASS = 200;

  // The role of a seat.
  static readonly GAME_TYPE_PLAY_NONE = 0;
  static readonly GAME_TYPE_PLAY_PASS = 1;
  static readonly GAME_TYPE_PLAY_VIST = 2;
  static readonly GAME_TYPE_PLAY_ORDER = 3;

  // Kinds of play.
  static readonly GAME_PLAY_OPEN = 1;
  static readonly GAME_PLAY_CLOSE = 2;
  static readonly GAME_PLAY_PASS = 3;
  static readonly GAME_PLAY_MIZER = 4;

  // Claims that an offer may list, and the answers to them; no control makes one.
  static readonly GAME_BUTTON_MY_GAME = 1;
  static readonly GAME_BUTTON_TAKE_7 = 2;
  static readonly GAME_BUTTON_TAKE_8 = 3;
  static readonly GAME_BUTTON_TAKE_9 = 4;
  static readonly GAME_BUTTON_TAKE_10 = 5;
  static readonly GAME_BUTTON_NO_1 = 6;
  static readonly GAME_BUTTON_NO_2 = 7;
  static readonly GAME_NO_ANSVER = 0;
  static readonly GAME_ANSVER_OK = 1;
  static readonly GAME_ANSVER_NO = 2;
}
