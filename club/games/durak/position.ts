import { readCards, restOf, shortPack } from '../cards';
import { readBySeat, readFields, readSeat } from '../position';
import { type Durak, openTrick } from './rules';

/**
 * The dealt game with what the text gives: "hands: 6s 7s / Ah Kh; deck: 8d 9c; turn: 2". The deck is drawn from the left
 * and ends with the trump; without a deck `trump` names a card of that suit. All other cards are out of play.
 */
export function readPosition(dealt: Durak, text: string): Durak {
  const fields = readFields(text, ['hands', 'deck', 'trump', 'turn']);
  const seats = dealt.hands.length;
  if (fields.hands === undefined) throw new Error('a position needs "hands"');
  const hands = readBySeat(fields.hands, seats).map(readCards);
  const deck = readCards(fields.deck ?? '');
  const trump = deck.at(-1) ?? readCards(fields.trump ?? '')[0];
  if (!trump) throw new Error('a position needs "deck" or "trump"');
  const discard = restOf(shortPack, [...hands.flat(), ...deck]);
  const game = openTrick({ ...dealt, hands, deck, trump, discard }, readSeat(fields.turn ?? '1', seats));
  if (hands.some((hand) => hand.length === 0)) throw new Error('every seat needs a card');
  return game;
}
