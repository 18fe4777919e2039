/*
 * Pins the scoring rules to worked numbers. One test carries a single sheet through a run of
 * deals, so a wrong entry in one deal also upsets the rows after it. The others start from an
 * empty or prepared sheet and look at just the mounts, the bullets or the final payout.
 */
import { expect, test } from 'vitest';
import { emptySheet, type Outcome, type Sheet, scoresOf, settle, writeDeal } from './sheet';

// Seats count from 0.
const played = (order: number, declarer: number, whisters: number[], ...tricks: number[]): Outcome => ({
  kind: 'played',
  order,
  declarer,
  whisters,
  tricks,
});
/**
 * `before` counts the pass rounds already played and sets the price of a trick: with 1 before, a
 * trick costs 2, so 3, 3 and 4 tricks add 6, 6 and 8 to the mounts.
 */
const passRound = (before: number, ...tricks: number[]): Outcome => ({ kind: 'passRound', before, tricks });

/**
 * The four numbers come out in the key order of `emptySheet`, which the spread copies keep;
 * reordering its fields would break the expected strings.
 */
function show(sheet: Sheet): string {
  return sheet.map((column, seat) => `${Object.values(column).join(' ')}: ${scoresOf(sheet)[seat]}`).join(' | ');
}

/**
 * Each string is the sheet after all deals up to that row, so rows can't be moved or dropped
 * alone. In the first, rounding down gives 5, -3 and -3, and the missing 1 goes to seat 0, hence
 * 6.
 */
const GAME: [Outcome, string][] = [
  [played(1, 0, [1, 2], 6, 2, 2), '2 0 0 0: 6 | 0 0 0 4: -3 | 0 0 4 0: -3'],
  [played(8, 1, [2], 0, 9, 1), '2 0 0 0: 6 | 4 0 0 4: 33 | 0 4 4 4: -39'],
  [played(14, 2, [0], 2, 1, 7), '2 0 0 24: 50 | 4 0 6 4: 59 | 0 10 4 4: -109'],
  [played(5, 2, [0, 1], 2, 0, 8), '2 0 0 28: 60 | 4 4 6 4: 26 | 2 10 4 4: -86'],
  [{ kind: 'unplayed', order: 7, declarer: 0, halfWhister: 2 }, '6 0 0 28: 83 | 4 4 6 4: 13 | 2 10 8 4: -96'],
  [{ kind: 'withoutThree', order: 6, declarer: 1 }, '6 0 0 28: 123 | 4 16 6 4: -67 | 2 10 8 4: -56'],
  [passRound(0, 5, 5, 0), '6 5 0 28: 103 | 4 21 6 4: -87 | 3 10 8 4: -16'],
  [passRound(1, 3, 3, 4), '6 11 0 28: 110 | 4 27 6 4: -81 | 3 18 8 4: -29'],
  [{ kind: 'unplayed', order: 12, declarer: 1, halfWhister: -1 }, '6 11 0 28: 90 | 10 27 6 4: -41 | 3 18 8 4: -49'],
  [played(16, 0, [1], 2, 5, 3), '6 31 0 28: -44 | 10 27 6 4: 26 | 3 18 8 4: 18'],
  [played(19, 2, [0, 1], 2, 1, 7), '6 31 0 60: 42 | 10 27 30 4: 103 | 3 34 8 4: -145'],
  [played(22, 2, [0], 6, 4, 0), '9 31 0 60: 8 | 10 27 30 4: 70 | 10 34 38 4: -78'],
  [played(15, 0, [1, 2], 10, 0, 0), '10 26 0 60: 68 | 10 27 30 4: 70 | 10 40 38 4: -138'],
];

test('a game of thirteen deals is written to the point: bullet, mount, whists left and right, score', () => {
  let sheet = emptySheet;
  for (const [outcome, want] of GAME) {
    sheet = writeDeal(sheet, outcome, 10);
    expect(show(sheet)).toBe(want);
  }
});

test.each([
  ['six, one trick missing', played(1, 0, [1, 2], 7, 0, 3), [0, 2, 0]],
  ['six, the partner has taken all four', played(1, 0, [1, 2], 6, 0, 4), [0, 0, 0]],
  ['seven', played(6, 0, [1, 2], 9, 0, 1), [0, 4, 0]],
  ['eight, where only the second owes', played(11, 1, [2, 0], 0, 10, 0), [6, 0, 0]],
  ['a fifth pass round', passRound(4, 7, 3, 0), [21, 9, 0]],
])('the mounts after %s', (_name, outcome, want) => {
  // On an empty sheet the earned points fit the bullet, so nothing comes off a mount and the
  // penalties stand alone.
  expect(writeDeal(emptySheet, outcome, 10).map(({ mount }) => mount)).toEqual(want);
});

test('what does not fit goes to the fuller bullet first, and of two equal ones to the next seat', () => {
  const fill = (...bullets: number[]) => {
    const sheet = emptySheet.map((column, seat) => ({ ...column, bullet: bullets[seat] ?? 0 }));
    return writeDeal(sheet, played(1, 0, [], 6, 2, 2), 10).map(({ bullet }) => bullet);
  };
  // Seat 0 is full and has 2 points to place. Seat 2 at 9 takes one and seat 1 the other; at 3 and
  // 3, seat 1 takes both.
  expect([fill(10, 3, 9), fill(10, 3, 3)]).toEqual([
    [10, 4, 10],
    [10, 5, 3],
  ]);
});

test.each([
  [[64, -38, -26], [1640, 620, 740], 'win,lose,lose'],
  [[68, 70, -138], [1492, 1508, 0], 'win,win,lose'],
  [[0, 0, 0], [1000, 1000, 1000], 'draw,draw,draw'],
])('the scores %j pay %j', (scores, cash, outcomes) => {
  // The bet is 10 * 100 = 1000. A score of -138 is capped at that loss; the winners' shares round
  // down to 492 and 507, and the odd 1 goes to the best score, making 1508.
  const result = settle(scores, { chpr: 10, chcn: 100 });
  expect([result.cash, result.outcomes.join()]).toEqual([cash, outcomes]);
});
