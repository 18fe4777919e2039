// Seconds for which players see cards move in the games of tricks and in 101.

/** A card on its way to the table. */
export const FLIGHT = 0.5;

/** A finished trick that lies still and then leaves the table. */
export const CLEARING = 0.9;

export const dealing = (cards: number): number => 0.4 + cards * 0.15;
