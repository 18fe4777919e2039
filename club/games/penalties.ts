import type { Random } from '../Random';
import type { Result } from '../tables/Game';
import { type Card, readCards, restOf, shortPack } from './cards';
import { readBySeat, readScores, readSeat } from './position';

// What Bura and 101 share: both are played with 36 cards, each seat for itself, and their scores are penalties.

/** What a round takes over from the one before. */
export interface Standing {
  readonly first: number;
  readonly scores: readonly number[];
}

export const START_FIELDS = ['hands', 'deck', 'left', 'turn', 'scores'] as const;

type StartFields = Partial<Record<(typeof START_FIELDS)[number], string>>;

export interface Start extends Standing {
  /** The cards that the position names for each seat. */
  readonly hands: readonly Card[][];
  /** The cards that it names for the top of the deck. */
  readonly deck: readonly Card[];
  /** The cards that it names nowhere, shuffled. */
  readonly rest: Card[];
  /** The most cards that the deck shall have. */
  readonly left: number;
}

/** The first dealer is drawn by lot; after that the deal goes round. */
export function nextStanding(last: Standing | undefined, seats: number, random: Random): Standing {
  if (last) return { first: (last.first + 1) % seats, scores: last.scores };
  return { first: random.below(seats), scores: Array(seats).fill(0) };
}

/** `others`: the cards that the game's own fields name. */
export function readStart(fields: StartFields, others: readonly Card[], usual: Standing, random: Random): Start {
  const seats = usual.scores.length;
  const hands = fields.hands ? readBySeat(fields.hands, seats).map(readCards) : usual.scores.map(() => []);
  const deck = readCards(fields.deck ?? '');
  if (!/^\d*$/.test(fields.left ?? '')) throw new Error(`"${fields.left}" is no number of cards`);
  return {
    hands,
    deck,
    rest: random.shuffle(restOf(shortPack, [...hands.flat(), ...deck, ...others])),
    left: Number(fields.left || shortPack.length),
    first: fields.turn ? readSeat(fields.turn, seats) : usual.first,
    scores: fields.scores ? readScores(fields.scores, seats) : usual.scores,
  };
}

/** Who has more than `most` loses, and the others win. Null while nobody has. */
export function resultOf(scores: readonly number[], most: number): Result | null {
  if (scores.every((score) => score <= most)) return null;
  return { outcomes: scores.map((score) => (score > most ? 'lose' : 'win')), points: scores.map((score) => 0 - score) };
}
