import { expect, test } from 'vitest';
import { layOut } from './bracket';

test.each([
  [2, 2, [1]],
  [4, 2, [2, 1]],
  [3, 2, [100, 1]],
  [12, 2, [100, 4, 2, 1]],
  [500, 2, [100, 128, 64, 32, 16, 8, 4, 2, 1]],
  [8, 4, [2, 1]],
  [9, 3, [3, 1]],
])('%i players at tables for %i go through the steps %j', (players, seats, steps) => {
  expect(layOut(players, seats).map(({ step }) => step)).toEqual(steps);
});

test.each([
  [8, 4, '4,4 2'],
  [5, 2, '2,2,1 2,2 2'],
  [19, 4, '4,4,4,4,3 3,2 2'],
])('a table has as many seats as players come to it: %i at tables for %i', (players, seats, want) => {
  const stages = layOut(players, seats).map((stage) => stage.seats.join());
  expect(stages.join(' ')).toBe(want);
});
