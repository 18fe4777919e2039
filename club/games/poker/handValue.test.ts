/*
 * Checks the ranking of hands in three ways: a count over all hands of five, chosen cards with the
 * kind and core they should give, and pairs of hands compared by value.
 */
import { expect, test } from 'vitest';
import { readCards } from '../cards';
import { bestHand, bestValue, codeOf, handValue } from './handValue';

test('all hands of five cards fall into the ten kinds in their known numbers, with 7462 different values', () => {
  const counts = Array(10).fill(0);
  const values = new Set<number>();
  const deal = (cards: number[]): void => {
    // Starts above the last card taken, so each five is dealt once, in rising order. All depths
    // share one array, which is why each card is popped again.
    for (let card = (cards.at(-1) ?? 0) + 1; card <= 52; card++) {
      cards.push(card);
      if (cards.length < 5) deal(cards);
      else {
        const value = handValue(cards);
        counts[codeOf(value)]++;
        values.add(value);
      }
      cards.pop();
    }
  };
  deal([]);
  expect(counts).toEqual([1_302_540, 4, 36, 624, 3744, 5108, 10_200, 54_912, 123_552, 1_098_240]);
  expect(values.size).toBe(7462);
});

test.each([
  ['As 2h', '3d 4c 5s Kh Kd', 0, 6, 'As 2h 3d 4c 5s'],
  ['Qs Kh', 'Ad 2c 3s 7h 8d', 0, 0, 'Ad'],
  ['2s 2h', '10d Jd Qd Kd Ad', 0, 1, '10d Jd Qd Kd Ad'],
  ['Ks Kh', 'Kd 4c 4s 4h 9d', 0, 4, 'Ks Kh Kd 4c 4s'],
  ['As Ah', 'Kd Kc Qs Qh Jd', 0, 8, 'As Ah Kd Kc'],
  ['9s 9h', '9d 9c Qs Qh Ad', 0, 3, '9s 9h 9d 9c'],
  ['As 3h 6d 8c', 'Ks Js 7s 4s Qh', 2, 0, 'As'],
  ['As Ks Qs Js', '2s 5s 7d 9c 9h', 2, 9, '9c 9h'],
  ['As Ah Ks Kh', 'Qs Qc Qd Qh 2c', 2, 4, 'As Ah Qs Qc Qd'],
  ['As Ah Ad Kh', '', 2, 9, 'As Ah'],
  ['2s 3s 4s 5s', '', 0, 0, '5s'],
])('%s on the board %j, %i own cards needed: kind %i, made by %s', (own, board, ownCount, code, core) => {
  const best = bestHand(readCards(own), readCards(board), ownCount);
  expect([best.code, best.core]).toEqual([code, readCards(core)]);
  // With 0 own cards needed, bestValue rates all cards at once while bestHand tries each five;
  // this holds the two to the same result.
  expect(bestValue(readCards(own), readCards(board), ownCount)).toBe(best.value);
});

// In the last row the twos are a third pair and don't count: aces and kings with a 3 lose to those
// with a 4.
test.each([
  ['As 2h', '6s 2d', '3d 4c 5s Kh Kd', -1],
  ['As 4s', 'Ah 2h', 'Ad Kc Qd Jc 9d', 0],
  ['As Ks', 'Ah Qh', 'Ad 7c 7d 2c 3d', 1],
  ['2s 2h', '3s 4h', 'Ad Ac Kd Kc 3d', -1],
])('%s against %s on the board %s compares as %i', (one, other, board, sign) => {
  const value = (own: string): number => bestValue(readCards(own), readCards(board));
  expect(Math.sign(value(one) - value(other))).toBe(sign);
});
