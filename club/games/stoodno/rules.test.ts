/*
 * Tests the rules and the robot on small positions written as text. `deal` sets up hands, pile and
 * deck with seat 0 to move; `move` plays one such text and makes the draws it leads to. A whole
 * round is therefore a list of texts reduced over its start.
 */
import { expect, test } from 'vitest';
import { Random } from '../../Random';
import { readCards } from '../cards';
import { chooseMove } from './robot';
import { addHands, begin, draw, fittingCards, isOver, play, SKIP, type Stoodno } from './rules';

function deal(hands: string, pile: string, deck = ''): Stoodno {
  return begin({ hands: hands.split('/').map(readCards), pile: readCards(pile), deck: readCards(deck) }, 0);
}

/** "0 ♥Q 1": seat, card and named suit; a seat alone skips. All draws that follow are made. */
function move(game: Stoodno, text: string): Stoodno {
  const [seat, name = '', suit = 0] = text.split(' ');
  let next = play(game, Number(seat), { card: readCards(name)[0] ?? 0, suit: Number(suit) });
  if (!next) throw new Error(`no move: ${text}`);
  // One draw can lead to another: a seat that drew what it owed loses its turn, and the next may
  // hold nothing that fits.
  for (let made = draw(next, new Random(1)); made; made = draw(next, new Random(1))) next = made.game;
  return next;
}

test.each([
  ['♠9', 0, '♠K ♥9 ♦Q ♣8', '♠K ♥9 ♦Q'],
  ['♦Q', 4, '♦7 ♥6 ♠Q ♣9', '♥6 ♠Q'],
  ['♦Q', 0, '♦7 ♥6 ♣9', '♦7'],
  ['♠K', 0, '♣K ♥8', '♣K'],
  ['♦7', 0, '♥8 ♠J', ''],
])('on %s with suit %i named, of %s these fit: %s', (top, named, hand, want) => {
  expect(fittingCards({ ...deal(hand, top), named })).toEqual(readCards(want));
});

test('a round for three that ends with the queen of spades', () => {
  const start = deal(
    '♦7 ♥Q ♠Q ♠7 ♦A / ♠K ♣10 ♥A ♣9 ♥7 / ♥8 ♠J ♣J ♣6 ♣K',
    '♣7',
    '♦6 ♣8 ♣A ♥K ♥J ♦9 ♠8 ♥10 ♠10 ♥9 ♣Q ♦Q ♠A ♥6 ♦K ♦8 ♦J ♦10 ♠6 ♠9',
  );
  const game = ['0 ♦7', '2', '0 ♦A', '2 ♣A', '1 ♥A', '0 ♥Q 1', '1 ♠K', '0 ♠7', '2 ♠8', '0 ♠Q 1'].reduce(move, start);
  // Seat 0 gets 61 - 40 for its last card, seat 1 50 + 51 and seat 2 99 + 28. The 101 stays, since
  // `addHands` strikes nothing out.
  expect([isOver(game), addHands([61, 50, 99], game)]).toEqual([true, [21, 101, 127]]);
});

test('the next seat still draws for the last card', () => {
  // Two cards are still owed when the hand is empty, so ♠9 (0) and ♥10 (10) join the ♣A (11)
  // before the count.
  const game = move(deal('♦7 / ♣A', '♦8', '♠9 ♥10 ♥6'), '0 ♦7');
  expect([isOver(game), addHands([0, 0], game)]).toEqual([true, [0, 21]]);
});

// Wanted are seat 1's hand, the deck and the pile after ♠K makes it draw four. A deck of exactly
// four also takes in the pile below the top: 4 + 3 - 4 leaves 3.
test.each([
  ['more than the deck has', '♠6 ♠7 ♠8 ♠9 ♠10', '♥6 ♥7', [5, 3, 1]],
  ['the last card', '♠6 ♠7 ♠8', '♥6 ♥7 ♥8 ♥9', [5, 3, 1]],
  ['more than there is', '♠6', '♥6', [3, 0, 1]],
  ['less than the deck has', '♠6 ♠7', '♥6 ♥7 ♥8 ♥9 ♥10', [5, 1, 3]],
])('a draw of %s', (_name, pile, deck, want) => {
  const game = move(deal('♠K ♠A / ♣A', pile, deck), '0 ♠K');
  expect([game.hands[1]?.length, game.deck.length, game.pile.length]).toEqual(want);
  expect([game.pile.at(-1), game.turn]).toEqual([...readCards('♠K'), 0]);
});

// In turn: a skip before drawing, a card that does not fit, a queen without a suit, a suit out of
// range, and a seat out of turn.
test.each(['0', '0 ♣8', '0 ♥Q', '0 ♥Q 5', '1 ♠8'])('"%s" is no move', (text) => {
  expect(() => move(deal('♠6 ♣8 ♥Q / ♠8', '♠9'), text)).toThrow('no move');
});

test.each([
  ['lays what counts most', '♠6 ♠10 ♥Q / ♣6 ♣7 ♣8', '♠10', 0],
  ['stops a seat that is about to go out', '♠6 ♠10 ♥Q / ♣6 ♣7', '♠6', 0],
  ['keeps its queen', '♥9 ♠Q / ♣6', '♥9', 0],
  ['names its longest suit', '♥Q ♥6 ♦6 ♦7 / ♣6', '♥Q', 3],
])('a robot %s', (_name, hands, card, suit) => {
  expect(chooseMove(deal(hands, '♠9'))).toEqual({ card: readCards(card)[0], suit });
});

test('a robot with nothing that fits skips', () => {
  expect(chooseMove(deal('♥6 / ♣6', '♠9'))).toBe(SKIP);
});
