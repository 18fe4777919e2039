import { expect, test } from 'vitest';
import { Random } from './Random';

test('the same seed shuffles alike, another one differently, and no card is lost', () => {
  const cards = Array.from({ length: 36 }, (_none, index) => index);
  const shuffled = new Random(7).shuffle(cards);
  expect(new Random(7).shuffle(cards)).toEqual(shuffled);
  expect(new Random(8).shuffle(cards)).not.toEqual(shuffled);
  expect(shuffled.toSorted((one, other) => one - other)).toEqual(cards);
});
