import type { Random } from '../../Random';
import { readCards } from '../cards';
import { readStart, START_FIELDS, type Standing } from '../penalties';
import { readFields } from '../position';
import { begin, HAND, type Stoodno } from './rules';

/**
 * "hands: Qs 7h / 6c; pile: 9h; deck: Ad Kd; left: 2; turn: 2; scores: 91 / 40". Every field may be missing. An empty
 * hand is dealt by chance, and so is the deck below the given cards; what is more than `left` lies under the pile.
 */
export function readPosition(text: string, usual: Standing, random: Random): Standing & { game: Stoodno } {
  const fields = readFields(text, [...START_FIELDS, 'pile']);
  const named = readCards(fields.pile ?? '');
  const { rest, left, first, scores, ...given } = readStart(fields, named, usual, random);
  const hands = given.hands.map((hand) => (hand.length > 0 ? hand : rest.splice(0, HAND)));
  const top = named.length > 0 ? named : rest.splice(0, 1);
  if ([...hands, top].some((cards) => cards.length === 0)) throw new Error('too few cards are left for hands and pile');
  const deck = [...given.deck, ...rest];
  return {
    game: begin({ hands, deck: deck.slice(0, left), pile: [...deck.slice(left), ...top] }, first),
    first,
    scores,
  };
}
