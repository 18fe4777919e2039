/** A playing card: (suit - 1) * 13 + rank, suits 1 to 4, ranks from 1 (two) to 13 (ace). 0 is a card face down. */
export type Card = number;

export const suitOf = (card: Card): number => Math.ceil(card / 13);

export const rankOf = (card: Card): number => ((card - 1) % 13) + 1;

const SIX = 5;

/** The 36 cards from six to ace. */
export const shortPack: readonly Card[] = Array.from({ length: 52 }, (_none, index) => index + 1).filter(
  (card) => rankOf(card) >= SIX,
);
