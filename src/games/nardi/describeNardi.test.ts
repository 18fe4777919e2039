import { afterEach, expect, test } from 'vitest';
import { closeTable } from '../sdk/table.fixture';
import { openNardi } from './nardi.fixture';
import { BLACK, WHITE } from './nardiPoints';

afterEach(closeTable);

test('the board is read point by point, and a turn is heard with its dice, its steps and its hits', () => {
  const { read, heard, report, land } = openNardi({ board: 'white="3:1,8:1" black="25:1,1:1,0:2"' });
  report('brick="21"', 2);
  report('set="25,1;1,3" del="3"', 2);
  land();
  expect(heard()).toEqual(['N2: Dice: 2:1', 'N2: bar – 1, 1 – 3 (hits)']);
  expect(read()).toEqual(['You, white, home 1–6: bar: 1, point 8: 1', 'N2, black: point 3: 1, point 1: 1, off: 2']);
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
  expect(heard()).toEqual(['N2: no move', 'no move', 'Your opponent doubles the round’s value']);
  expect(read()).toEqual([
    'The round’s value: 2',
    'You, white, home 1–6: point 8: 1, score 1',
    'N2, black: point 1: 1',
    'Your turn',
  ]);
});

test('the end of a round in a match is heard with the scores, which stay to be read', () => {
  const { read, heard, cmd, land } = openNardi({ board: 'white="1:1" black="1:1"', first: 'score="2"' });
  cmd('rd_end');
  land();
  expect(heard()).toEqual(['The round is over. You: score 2. N2: score 0']);
  expect(read()).toEqual(['You: score 2']);
});

test.each([
  [WHITE, false, 'You, white, home 1–6'],
  [WHITE, true, 'You, white, home 1–6'],
  [BLACK, false, 'You, black, home 19–24'],
  [BLACK, true, 'You, black, home 13–18'],
])('who plays colour %i, long game %j, reads where the checkers go', (color, isLong, side) => {
  const { read } = openNardi({ color, isLong, board: 'white="8:1" black="7:1"' });
  expect(read()[0]).toBe(`${side}: point ${color === WHITE ? 8 : 7}: 1`);
});
