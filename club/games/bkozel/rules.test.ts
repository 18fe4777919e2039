/*
 * Checks the rules of a round and the robot's choices on hands written as short text. One helper
 * turns such text into a game, another runs a string of plays through play and collect and checks
 * at each step whether the cards beat. On them rest tables for single functions, one whole round
 * for four, and the moves of robots and idle players.
 */
import { expect, test } from 'vitest';
import { type Card, readCards } from '../cards';
import { chooseMove, idleMove } from './robot';
import { type Bura, beatsAll, begin, collect, combinationOf, isOver, penaltiesOf, play } from './rules';

const [DIAMOND = 0] = readCards('♦K');

function deal(hands: string, deck = '', trump: Card = DIAMOND): Bura {
  return begin({ hands: hands.split('/').map(readCards), deck: readCards(deck), trump }, 0);
}

/** "0 ♠6* | 1 ♥9": seat and cards of each play; a star says that it beats. Four cards that lead are declared. */
function playAll(game: Bura, plays: string): Bura {
  return plays.split('|').reduce((before, text) => {
    const seat = Number.parseInt(text, 10);
    const cards = readCards(text.trim().slice(1).replace('*', ''));
    const laid = play(before, seat, { cards, combination: cards.length === 4 ? combinationOf(before, seat) : 0 });
    // A refused play gives undefined here, which is neither true nor false, so the test fails and
    // names the play.
    expect(laid?.trick.at(-1)?.isBeating, text).toBe(text.includes('*'));
    return collect(laid ?? before);
  }, game);
}

test.each([
  ['♠8 ♠K', '♠Q ♠9', false],
  ['♠8 ♠K', '♠10 ♦6', true],
  ['♠9 ♦6', '♦7 ♠J', true],
  ['♦7 ♦Q', '♦J ♦A', true],
  ['♠10 ♣10 ♥10 ♦10', '♠A ♦6 ♦7 ♦A', true],
  ['♠10 ♣10 ♥10 ♦10', '♠A ♣A ♥A ♦K', false],
])('with diamonds as trumps %s is beaten by %s: %s', (best, cards, want) => {
  // Cards are matched one to one, in any order. For ♠9 ♦6 against ♦7 ♠J, spending ♦7 on ♠9 leaves
  // ♠J helpless before ♦6, so the search goes back: ♠J beats ♠9 and ♦7 beats ♦6.
  expect(beatsAll(readCards(cards), readCards(best), DIAMOND)).toBe(want);
});

test.each([
  ['♦6 ♦7 ♦J ♦A', 1],
  ['♠6 ♠7 ♠J ♠A', 2],
  ['♠10 ♣10 ♥10 ♦10', 3],
  ['♠A ♣A ♥A ♦A', 4],
  ['♠A ♣A ♥A ♦10', 0],
  ['♦6 ♦7 ♦J', 0],
])('the hand %s is combination %i', (hand, want) => {
  expect(combinationOf(deal(hand), 0)).toBe(want);
});

test.each([
  [
    [60, 60],
    [4, 5],
    [0, 0],
  ],
  [
    [89, 31],
    [4, 5],
    [0, 2],
  ],
  [
    [90, 30],
    [4, 5],
    [0, 4],
  ],
  [
    [120, 0],
    [8, 1],
    [0, 4],
  ],
  [
    [120, 0],
    [9, 0],
    [0, 6],
  ],
  [
    [45, 45, 30],
    [1, 1, 1],
    [0, 0, 4],
  ],
])('points %j with tricks %j write %j', (points, tricks, want) => {
  expect(penaltiesOf({ points, tricks })).toEqual(want);
});

test('a round for four with a molodka out of turn', () => {
  const start = deal(
    '♠6 ♥6 ♥Q ♠9 / ♣A ♦8 ♠Q ♠A / ♦Q ♥9 ♥J ♦7 / ♣J ♦J ♦A ♣10',
    '♠10 ♥A ♠7 ♣7 ♠8 ♣K ♠K ♣6 ♥K ♠J ♦10 ♥10 ♦9 ♥7 ♥8 ♣9 ♣8 ♦6 ♣Q ♦K',
  );
  // Seat 1 takes the third trick and is on turn, but seat 2 holds four hearts and declares them,
  // so the fourth trick goes on from seat 3.
  const game = [
    '0 ♠6* | 1 ♠Q* | 2 ♥9 | 3 ♣J',
    '1 ♠A ♠10* | 2 ♦Q ♦7* | 3 ♦J ♦A* | 0 ♥6 ♣7',
    '3 ♠7* | 0 ♠9* | 1 ♠K* | 2 ♣6',
    '2 ♥J ♥A ♥10 ♥7* | 3 ♣10 ♠8 ♥K ♥8 | 0 ♥Q ♣K ♠J ♣9 | 1 ♣A ♦8 ♦10 ♦9',
    '2 ♣8* | 3 ♦6* | 0 ♣Q | 1 ♦K*',
  ].reduce(playAll, start);
  expect([isOver(game), game.points, game.tricks]).toEqual([true, [0, 16, 67, 37], [0, 3, 1, 1]]);
  // 67 is the highest and writes 0, 37 reaches 31 and writes 2, 16 with tricks writes 4, and no
  // points without a trick write 6.
  expect(penaltiesOf(game)).toEqual([6, 4, 0, 2]);
});

test.each([
  ['two suits', 0, '♠6 ♥6', 0],
  ['a card twice', 0, '♠6 ♠6', 0],
  ['a card of another hand', 0, '♣6', 0],
  ['no card', 0, '', 0],
  ['a lead out of turn', 1, '♣6', 0],
  ['a molodka called a bura', 1, '♣6 ♣7 ♣8 ♣9', 1],
  ['half a molodka', 1, '♣6 ♣7', 2],
])('%s is no move', (_name, seat, cards, combination) => {
  expect(play(deal('♠6 ♠7 ♥6 ♥7 / ♣6 ♣7 ♣8 ♣9'), seat, { cards: readCards(cards), combination })).toBeNull();
});

// The fourth row differs from the fifth only in the card led, and from the sixth only in the deck.
test.each([
  ['leads ace and ten of a plain suit', '♠A ♠10 ♥6 ♦A / ♣6', '', '♦9', '♠A ♠10'],
  ['keeps those of trumps', '♦A ♦10 ♥K ♠J / ♣6', '', '♦9', '♠J'],
  ['beats with the cheapest card', '♠J / ♠A ♠Q ♦6 ♥6', '0 ♠J*', '♦9', '♠Q'],
  ['keeps a trump on a poor trick', '♠J / ♣A ♣Q ♦6 ♥7', '0 ♠J*', '♦9', '♥7'],
  ['spends it on a rich one', '♠10 / ♣A ♣Q ♦6 ♥7', '0 ♠10*', '♦9', '♦6'],
  ['spends it when the deck is empty', '♠J / ♣A ♣Q ♦6 ♥7', '0 ♠J*', '', '♦6'],
])('a robot %s', (_name, hands, plays, deck, want) => {
  const game = plays ? playAll(deal(hands, deck), plays) : deal(hands, deck);
  expect(chooseMove(game, game.turn)?.cards).toEqual(readCards(want));
});

test('for a player whose time is up the cheapest cards go, and nothing is declared', () => {
  const game = deal('♠A ♠6 ♠K ♠7 / ♦6 ♣A ♥J ♣7');
  // These four spades are a molodka, so the 0 shows that an idle player's declaration is given up.
  expect(idleMove(game, 0)).toEqual({ cards: readCards('♠6'), combination: 0 });
  expect(idleMove(playAll(game, '0 ♠6 ♠7*'), 1).cards).toEqual(readCards('♣7 ♥J'));
});
