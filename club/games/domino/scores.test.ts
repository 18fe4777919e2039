/*
 * Checks who writes what after a round and who opens the next one, both from the same finished
 * game built by `ended`.
 */
import { expect, test } from 'vitest';
import type { Line } from './line';
import { type Domino, variants } from './rules';
import { nextLeader, scoresOf } from './scores';

/**
 * Its only end is locked, so no tile fits and each round built on it counts as over, even when all
 * hands hold tiles.
 */
const CLOSED: Line = { centre: '66', branches: [{ halves: [6], isLocked: true }] };

/** A round that is over: somebody is out, or else it is blocked. */
function ended(variant: keyof typeof variants, scores: number[], left: string, isTeam = false): Domino {
  const hands = left.split('/').map((hand) => hand.split(' ').filter(Boolean));
  const rest = { bazaar: [], line: CLOSED, turn: 0, drawn: [], opening: null };
  return { variant: variants[variant], isTeam, hands, scores, ...rest };
}

// In the first row seat 1 is out and opens next. Seat 0 writes 11 + 3 = 14, while seat 2 has no
// points yet and only 3 to add, less than 13, so it stays at 0.
test.each([
  ['a first entry below 13 is not written', ended('kozel', [0, 40, 0], '56 03 / / 12'), [14, 40, 0], 1],
  ['a donkey writes every point', ended('osel', [0, 40, 0], '56 03 / / 12'), [14, 40, 3], 1],
  ['the empty tile alone counts 10', ended('kozel', [20, 40, 95], '00 / / 06'), [30, 40, 101], 1],
  ['the lightest blocked hand writes nothing', ended('kozel', [0, 90], '00 01 / 66 02'), [0, 104], 0],
  ['nor does an equally light one', ended('kozel', [30, 30, 30], '56 04 / 45 / 36'), [45, 30, 30], 1],
  [
    'the partner of who is out does not count',
    ended('kozel', [50, 60, 50, 60], '/ 34 / 55 46 / 35', true),
    [50, 75, 50, 75],
    0,
  ],
  ['blocked pairs add both hands', ended('kozel', [50, 60, 50, 60], '55 / 34 / 13 / 25', true), [50, 60, 50, 60], 2],
  [
    'the better pair opens, not the best seat',
    ended('kozel', [50, 60, 50, 60], '01 / 34 / 66 / 13', true),
    [63, 60, 63, 60],
    3,
  ],
])('%s', (_name, game, scores, leader) => {
  expect([scoresOf(game), nextLeader(game)]).toEqual([scores, leader]);
});
