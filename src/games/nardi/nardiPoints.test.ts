import { expect, test } from 'vitest';
import { BLACK, placeOf, positionOf, stackOf, WHITE } from './nardiPoints';
import { findLacking, readCounts, readOffer, readSteps } from './nardiSteps';

test.each([
  [7, WHITE, WHITE, 7],
  [7, BLACK, WHITE, 7],
  [1, BLACK, BLACK, 13],
  [12, WHITE, BLACK, 24],
  [13, BLACK, BLACK, 1],
  [24, BLACK, BLACK, 12],
  [0, WHITE, WHITE, 0],
  [0, BLACK, BLACK, 0],
  [25, BLACK, BLACK, 25],
  [0, BLACK, WHITE, 26],
  [0, WHITE, BLACK, 26],
  [25, WHITE, BLACK, 27],
])('position %i of colour %i is, with colour %i at the bottom, stack %i', (position, color, bottom, stack) => {
  expect(stackOf(position, color, bottom)).toBe(stack);
  expect(positionOf(stack, bottom)).toBe(stack > 25 ? stack : position);
});

test.each([
  [1, 658, 608, 1],
  [6, 434.5, 608, 1],
  [7, 337.5, 608, 1],
  [12, 114, 608, 1],
  [13, 114, 61, -1],
  [19, 434.5, 61, -1],
  [24, 658, 61, -1],
  [25, 385.5, 528, 1],
  [27, 385.5, 141, -1],
])('stack %i stands at %f, %f', (stack, x, y, way) => {
  const { a, e, f } = new DOMMatrix(placeOf(stack));
  expect([e, f, a]).toEqual([x, y, way]);
});

test('entries of a board that are no position with a count are skipped', () => {
  expect(readCounts('0:2,3,4:1:1,26:5,25:1').join('')).toBe(`2${'0'.repeat(24)}1`);
});

test('an offer gives sources with their targets, those that hit negative', () => {
  expect(readOffer('25,3:1,5:0;6,0;8,')).toEqual([[25, -3, 5], [6, 0], [8]]);
});

test('a listed hit belongs to one step only, and what is no step is skipped', () => {
  expect(readSteps('8,5;7;6,5;30,2', [5])).toEqual([
    { from: 8, to: 5, hit: true },
    { from: 6, to: 5, hit: false },
  ]);
});

test.each([
  ['the dice have just fallen', '8,5;6,5', '8,5,7;6,3,5', '6:2,8:2', 0],
  ['a step is on the board', '8,5;6,5', '8,7;6,5', '5:1,6:2,8:1', 1],
  ['the same step was made with a double, and the point is empty now', '8,5;8,5;6,3;5,2', '6,3;5,2', '5:2,6:2', 2],
  ['nothing was left to offer', '8,5;6,5', '', '5:2,6:1,8:1', 2],
])('when %s, %s goes on from an offer of %s', (_name, steps, offer, counts, want) => {
  expect(findLacking(readSteps(steps, []), readOffer(offer), readCounts(counts))).toBe(want);
});
