/** The states of a tournament, as the server numbers them. */
export const TURNIR_STATUS_NONE = 0;
/** Announced; nobody can enter yet. */
export const TURNIR_STATUS_SLEEP = 1;
/** Open; the start is counted down. */
export const TURNIR_STATUS_START = 2;
/** Open; players are missing. */
export const TURNIR_STATUS_WAITPL = 3;
/** Bets on the players are taken. */
export const TURNIR_STATUS_TOTE = 4;
export const TURNIR_STATUS_RUN = 5;
export const TURNIR_STATUS_END = 6;
export const TURNIR_STATUS_CLOSE = 7;
export const TURNIR_STATUS_ERROR = 8;

/** The places that lists and sheets show. */
export const PRIZE_PLACES = [1, 2, 3] as const;
