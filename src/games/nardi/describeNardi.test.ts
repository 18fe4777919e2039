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

test('who listens hears a turn without a move, a double that is offered, and reads stake and score', () => {
  const { read, heard, report, offer, land } = openNardi({
    board: 'white="8:1" black="1:1" stake="2"',
    first: 'score="1"',
  });
  report('set=""', 2);
  report('set=""');
  offer('upstake="1"');
  land();
  expect(heard()).toEqual(['N2: no move', 'no move', 'Your opponent offers to double the stake']);
  expect(read()).toEqual(['Stake doubled: 2', 'You, white: point 8: 1, score 1', 'N2, black: point 1: 1', 'Your turn']);
});
