import { CTEventor } from '../../overall/events/CTEventor';

/**
 * The values of a table's state word, for `CTTableGame` and the modules behind it. The word holds five fields: the game,
 * its round, its turns, the open offer and the question whether to join a new game. Each field but the turns has one
 * value at a time; turns are independent bits.
 */
export class CTTableConst extends CTEventor {
  static readonly STATE_MASK_BASE = 0x000f;
  static readonly STATE_NONE = 0;
  static readonly STATE_INIT = 1;
  /** No game runs; the table waits for players. */
  static readonly STATE_JOIN = 2;
  /** The own request for a seat is on its way. */
  static readonly STATE_SEND_JOIN = 3;
  /** A game is offered. */
  static readonly STATE_GAME_BEGIN = 4;
  static readonly STATE_GAME_RUN = 5;
  static readonly STATE_GAME_END = 6;

  static readonly STATE_MASK_ROUND = 0x00f0;
  /** The first round of a game is offered. */
  static readonly STATE_ROUND_BEGIN = 1 << 4;
  static readonly STATE_ROUND_RUN = 2 << 4;
  static readonly STATE_ROUND_END = 3 << 4;

  static readonly STATE_MASK_TURN = 0x0f00;
  static readonly STATE_TURN_OFFER = 1 << 8;
  static readonly STATE_OPPONENT_TURN_OFFER = 2 << 8;
  static readonly STATE_TURN_MAKE = 4 << 8;
  static readonly STATE_OPPONENT_TURN_MAKE = 8 << 8;

  static readonly STATE_MASK_OFFER = 0x7000;
  static readonly STATE_OFFER = 1 << 12;
  static readonly STATE_ACCEPT = 2 << 12;
  static readonly STATE_DECLINE = 3 << 12;

  /** The own player is asked whether to join the game that another one has accepted. */
  static readonly STATE_IN_QUESTION = 1 << 15;
}
