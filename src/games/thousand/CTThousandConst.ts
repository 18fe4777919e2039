/** The phases of a deal, as the server names them. */
export const GAMES_STATE_TORG = 'torg';
export const GAMES_STATE_TALON = 'talon';
export const GAMES_STATE_REDEAL = 'redeal';
export const GAMES_STATE_SETBET = 'setbet';
export const GAMES_STATE_PLAY = 'play';

/** Why a seat can only pass: the highest bid is reached, it has no marriage, its marriages are worth too little. */
export const TORG_REASON_SETMAX = 1;
export const TORG_REASON_MARRIAGE = 2;
export const TORG_REASON_NOSCORE = 3;

/** The bid of a seat that has said nothing; 0 is a pass. */
export const NO_ORDER = -1;
