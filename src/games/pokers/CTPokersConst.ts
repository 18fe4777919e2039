/** The states of a poker table, as the server names them. */
export const TABLE = { NOGAME: 'nogame', BEGIN: 'begin', SHOP: 'shop', REPLACE: 'replace', FINISH: 'finish' } as const;

/** The states of a seat. One that waits for the next hand has the empty text. */
export const SEAT = { GAME: 'game', ALLIN: 'allin', FOLD: 'fold', OUTGAME: 'outgame' } as const;

/** What a seat can be offered. */
export const ACTION = {
  FOLD: 'fold',
  CHECK: 'check',
  BET: 'bet',
  ALLIN: 'all_in',
  CALL: 'call',
  RAISE: 'raise',
  /** Sit out, and come back. */
  IN_WAIT: 'in_wait',
  OUT_WAIT: 'out_wait',
  ADD_COINS: 'add_coins',
  RESET_COINS: 'reset_coins',
  GAME_NEW: 'game_new',
  CONTINUE: 'continue',
  REPLACE_CARD: 'replace_card',
  NO_REPLACE_C: 'noreplace_card',
} as const;

/** How dark the cards are that play no part in the hand on show. */
export const BLACK_ALFA = 0.6;
