import type { Random } from '../../Random';
import { readCards } from '../cards';
import { readStart, START_FIELDS, type Standing } from '../penalties';
import { readFields } from '../position';
import { type Bura, begin, HAND } from './rules';

/**
 * "hands: As Ah Ad Ac / 6s; deck: 7h 8h; trump: Kd; left: 4; turn: 2; scores: 10 / 4". Every field may be missing.
 * Hands and deck are filled up by chance; `left` cuts the deck short, for a round that ends early.
 */
export function readPosition(text: string, usual: Standing, random: Random): Standing & { game: Bura } {
  const fields = readFields(text, [...START_FIELDS, 'trump']);
  const named = readCards(fields.trump ?? '').slice(0, 1);
  const { rest, left, first, scores, ...given } = readStart(fields, named, usual, random);
  if (given.hands.some((hand) => hand.length > HAND)) throw new Error(`a hand has at most ${HAND} cards`);
  const hands = given.hands.map((hand) => [...hand, ...rest.splice(0, HAND - hand.length)]);
  if (hands.some((hand) => hand.length < HAND)) throw new Error('too few cards are left for the hands');
  if (left % hands.length > 0) throw new Error(`${hands.length} seats cannot share ${left} cards`);
  const whole = [...given.deck, ...rest, ...named];
  const trump = whole.at(-1) ?? 0;
  const deck = left > 0 ? [...whole.slice(0, -1).slice(0, left - 1), trump] : [];
  return { game: begin({ hands, deck, trump }, first), first, scores };
}
