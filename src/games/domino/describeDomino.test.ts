/*
 * Checks the words that stand for a domino table: the lines read on demand and the messages heard
 * as play goes on. Messages are checked after `land`, once the moves have been shown.
 */
import { afterEach, expect, test } from 'vitest';
import { closeTable } from '../sdk/table.fixture';
import { board, openDomino, running, seat } from './domino.fixture';

afterEach(closeTable);

// The first branch is read backwards, so the row runs from its free 5 through 3:3 to the new 1.
// Laying 13 moves a tile from hand to board, so the bazaar stays at 28 - 3 - 3 = 22.
test('the ends have the names of the places for a tile, the tiles lie as in the chain, and a laid tile is heard with its end', () => {
  const { read, heard, cmd, land } = openDomino(running(board('33', '3,3,5', '3', '3', '3'), '11,12', '0,0'), 'osel');
  cmd('tn_make', seat(2, '0', 'end2="13"'));
  land();
  expect(heard()).toEqual(['N2: 1:3, second end']);
  expect(read()).toEqual([
    'Ends: first 5, second 1, third 3, fourth 3',
    'On the table: 5:3, 3:3, 3:1',
    'Your tiles: 1:1, 1:2',
    'N2: 1 tile',
    '22 tiles in the bazaar',
  ]);
});

test('the end of a round is heard with the tiles that are left and the scores', () => {
  const { heard, cmd, land } = openDomino(running(board('34', '3', '4'), '13', '0'));
  cmd('rd_end', seat(1, '') + seat(2, '56').replace('score="0"', 'score="11"'));
  land();
  expect(heard()).toEqual(['The round is over. You: 0 tiles. N2: 5:6, score 11']);
});

// A turn node without an end attribute is a pass.
test('a pass is heard with its player, the own one as well', () => {
  const { heard, cmd, land } = openDomino(running(board('34', '3', '4'), '11,12', '0,0'));
  for (const id of [1, 2]) cmd('tn_make', seat(id, '', ''));
  land();
  expect(heard()).toEqual(['You: Pass', 'N2: Pass']);
});
