export const MAX_COUNT_DECK = 36;

/** Milliseconds of a card that leaves the deck, and from one such card to the next. */
export const DEAL = { flight: 400, delay: 150 };

/** Milliseconds of a card on its way to the pile. */
export const FLIGHT = 300;
