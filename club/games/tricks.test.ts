/*
 * Checks who takes a trick, which cards may be played and how cards are read, using card texts
 * instead of numbers. Two rankings serve throughout: one with its own order for trumps and one
 * without trumps.
 */
import { expect, test } from 'vitest';
import { packFrom, readCards, readRanks, restOf, shortPack } from './cards';
import { cardsToFollow, plainOrder, pointsOf, takerOf, tenHighOrder } from './tricks';

const [SPADES, HEARTS] = [1, 4];
/**
 * Among trumps the jack is highest, then the nine, so ♥9 takes ♥A; in the other suits the ten
 * beats the king.
 */
const jackHigh = { trump: HEARTS, order: tenHighOrder, trumpOrder: readRanks('7 8 Q K 10 A 9 J') };
const noTrumps = { trump: 0, order: plainOrder };

test.each([
  ['♠A ♠10 ♥7', jackHigh, 2],
  ['♥A ♥9 ♥10', jackHigh, 1],
  ['♠J ♠9 ♣A', jackHigh, 0],
  ['♠K ♠10 ♠Q', jackHigh, 1],
  ['♠K ♠10 ♥A', noTrumps, 0],
])('who takes %s', (trick, ranking, taker) => {
  expect(takerOf(readCards(trick), ranking)).toBe(taker);
});

// The duty gives way when it can't be met: against ♥9 neither ♥A nor ♥7 is higher, so both may be
// played.
test.each([
  ['', '♥7 ♣A', '♥7 ♣A'],
  ['♠A', '♥7 ♥9 ♣A', '♥7 ♥9'],
  ['♠A ♥10', '♥K ♥9 ♣A', '♥9'],
  ['♠A ♥9', '♥A ♥7 ♣8', '♥A ♥7'],
  ['♥Q', '♥8 ♥K ♠A', '♥K'],
  ['♠K ♥8', '♠7 ♠A ♥J', '♠7 ♠A'],
  ['♠K', '♦7 ♣A', '♦7 ♣A'],
])('on "%s", where trumps must be higher, the hand %s may play %s', (trick, hand, allowed) => {
  const cards = cardsToFollow(readCards(hand), readCards(trick), jackHigh, { mustOvertrump: true });
  expect(cards).toEqual(readCards(allowed));
});

test('without that duty any trump will do', () => {
  expect(cardsToFollow(readCards('♥K ♥9 ♣A'), readCards('♠A ♥10'), jackHigh)).toEqual(readCards('♥K ♥9'));
});

test('a suit set from outside binds the first card and decides the trick', () => {
  expect(cardsToFollow(readCards('♠7 ♣A'), [], noTrumps, { led: SPADES })).toEqual(readCards('♠7'));
  expect(takerOf(readCards('♣A ♠7 ♣K'), noTrumps, SPADES)).toBe(1);
});

test('a pack has 120 points', () => {
  expect([shortPack, packFrom('9')].map(pointsOf)).toEqual([120, 120]);
});

test('cards are read with signs or letters, and a position cannot give one out twice', () => {
  // Each suit fills 13 numbers from the two to the ace, so ♣10 is 13 + 9 = 22.
  expect(readCards('♠2 ♣10, Ad kH')).toEqual([1, 22, 39, 51]);
  expect(() => readCards('♠1')).toThrow('"♠1" is no card');
  expect(() => restOf(shortPack, readCards('6s ♠6'))).toThrow('♠6 is given twice');
  expect(() => restOf(shortPack, readCards('2s'))).toThrow('not in the pack');
});
