/** A bid, a contract or an answer. Bids rank by their numbers. */
export type Order = number;

export const MISERE = 16;
const MISERE_NO_TALON = 22;
const TEN_NO_TALON = 29;
export const PASS = 100;
export const WHIST = 101;
export const HALF_WHIST = 102;
export const WITHOUT_THREE = 200;

/** The bids of spades from six to ten; clubs, diamonds, hearts and no trump follow each of them. */
const SPADES = [1, 6, 11, 17, 24];

export const allBids: readonly Order[] = Array.from({ length: TEN_NO_TALON }, (_none, index) => index + 1);

/** What can be declared, from the lowest up. */
export const contracts: readonly Order[] = SPADES.flatMap((spades) => [0, 1, 2, 3, 4].map((suit) => spades + suit));

export const isMisere = (order: Order): boolean => order === MISERE || order === MISERE_NO_TALON;

export const takesTalon = (bid: Order): boolean => bid === MISERE || contracts.includes(bid);

/** The tricks that a bid promises, 6 to 10. */
export const levelOf = (order: Order): number => 5 + SPADES.filter((spades) => spades <= order).length;

/** 0 where there are no trumps. */
export const trumpOf = (order: Order): number => (contracts.indexOf(order) + 1) % 5;

/** What a contract and each of its tricks are worth. */
export const worthOf = (order: Order): number => 2 * (levelOf(order) - 5);

/** The lowest contract that may be declared after this bid. */
export function lowestContract(bid: Order): Order {
  return takesTalon(bid) ? bid : (SPADES[levelOf(bid) - 6] ?? bid);
}
