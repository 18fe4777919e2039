import { afterEach, expect, test } from 'vitest';
import { closeTable } from '../sdk/table.fixture';
import { openNardi } from './nardi.fixture';

afterEach(closeTable);

test('the board is read point by point, and a turn is heard with its dice, its steps and its hits', () => {
  const { read, heard, report, land } = openNardi({ board: 'white="3:1,8:1" black="25:1,1:1,0:2"' });
  report('brick="21"', 2);
  report('set="25,1;1,3" del="3"', 2);
  land();
  expect(heard()).toEqual(['N2: Dice: 2:1', 'N2: bar – 1, 1 – 3 (hits)']);
  expect(read()).toEqual(['You, white: bar: 1, point 8: 1', 'N2, black: point 3: 1, point 1: 1, off: 2']);
});
