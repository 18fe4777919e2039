import { expect, test } from 'vitest';
import { planDraw, withoutCards } from './planDraw';

test.each([
  [2, 5, 8, [2, 0, 0, 3]],
  [7, 5, 8, [5, 7, 2, 5]],
  [3, 3, 6, [3, 5, 0, 5]],
  [2, 0, 4, [0, 3, 2, 1]],
  [2, 0, 1, [2, 0, 0, 0]],
  [1, 1, 1, [1, 0, 0, 0]],
])(
  '%i cards from a deck of %i beside a pile of %i: first, reshuffled, second and left are %j',
  (n, deck, pile, want) => {
    const plan = planDraw(Array(n).fill(0), deck, pile);
    expect([plan.first.length, plan.reshuffled, plan.second.length, plan.deck]).toEqual(want);
  },
);

test('each drawn card takes one card from the hand, hidden ones too', () => {
  expect([withoutCards([5, 6, 7], [6, 9]), withoutCards([0, 0, 0], [0])]).toEqual([
    [5, 7],
    [0, 0],
  ]);
});
