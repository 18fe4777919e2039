/** A playing card: (suit - 1) * 13 + rank, suits 1 to 4 (♠ ♣ ♦ ♥), ranks from 1 (two) to 13 (ace). 0 lies face down. */
export type Card = number;

export const suitOf = (card: Card): number => Math.ceil(card / 13);

export const rankOf = (card: Card): number => ((card - 1) % 13) + 1;

export const cardOf = (suit: number, rank: number): Card => (suit - 1) * 13 + rank;

const RANKS = ['2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K', 'A'];
const SUITS = ['♠s', '♣c', '♦d', '♥h'];

/** Ranks by their names: `readRanks('9 J Q K 10 A')`. */
export function readRanks(text: string): number[] {
  return words(text).map((word) => {
    const rank = RANKS.indexOf(word.toUpperCase()) + 1;
    if (rank === 0) throw new Error(`"${word}" is no rank`);
    return rank;
  });
}

/** Cards written with the suit before or behind the rank, as a sign or a letter: "♠10 ♥A", "10s Ah". */
export function readCards(text: string): Card[] {
  return words(text).map((word) => {
    const card = fullPack.find((one) => namesOf(one).includes(word.toLowerCase()));
    if (!card) throw new Error(`"${word}" is no card`);
    return card;
  });
}

export const fullPack: readonly Card[] = Array.from({ length: 52 }, (_none, index) => index + 1);

/** The cards from this rank up to the ace: `packFrom('7')` has 32. */
export function packFrom(lowest: string): readonly Card[] {
  const [rank = 1] = readRanks(lowest);
  return fullPack.filter((card) => rankOf(card) >= rank);
}

/** The 36 cards from six to ace. */
export const shortPack = packFrom('6');

/** The pack without the cards that a position has given out; throws when one is not in it or is given twice. */
export function restOf(pack: readonly Card[], given: readonly Card[]): Card[] {
  const wrong = given.find((card, index) => !pack.includes(card) || given.indexOf(card) !== index);
  if (wrong !== undefined) throw new Error(`${namesOf(wrong)[0]?.toUpperCase()} is given twice or is not in the pack`);
  return without(pack, given);
}

export function without(cards: readonly Card[], gone: readonly Card[]): Card[] {
  return cards.filter((card) => !gone.includes(card));
}

/** A list of cards as a client reads it; those that it may not see lie face down. */
export function showCards(cards: readonly Card[], isSeen: boolean): string {
  return cards.map((card) => (isSeen ? card : 0)).join();
}

function words(text: string): string[] {
  return text.split(/[\s,]+/).filter(Boolean);
}

function namesOf(card: Card): string[] {
  const rank = RANKS[rankOf(card) - 1]?.toLowerCase();
  return [...(SUITS[suitOf(card) - 1] ?? '')].flatMap((suit) => [`${suit}${rank}`, `${rank}${suit}`]);
}
