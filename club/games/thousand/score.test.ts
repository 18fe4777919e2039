/*
 * Runs settle over one deal per row and compares the new standings of all seats, written as one
 * short string. The helpers build the standings before the deal and its outcome, so that a row
 * holds only what matters to it. As write leaves out waited, sitting on the barrel shows only
 * through the fall that it leads to.
 */
import { expect, test } from 'vitest';
import { fresh, type Outcome, type Settled, type Standing, settle } from './score';

const at = (score: number, more: Partial<Standing> = {}): Standing => ({ ...fresh, score, ...more });
const on = (barrels = 1, waited = 0): Standing => at(880, { barrels, waited });

/** Seats count from 1; a seat without points has taken no trick. */
function deal(seat: number, bet: number, points: number[], more: Partial<Outcome> = {}): Outcome {
  const orders = points.map((_points, i) => (i === seat - 1 ? bet : 0));
  // settle only asks whether a seat's tricks are zero, so the points can serve for them. The
  // spread comes last and lets a row replace any field.
  return { ending: 'played', declarer: seat - 1, orders, points, tricks: points, isGolden: false, ...more };
}

function write({ score, sticks, barrels, isFined, isDumped, isPushed }: Settled): string {
  const marks = [isFined && 'fined', isDumped && 'dumped', isPushed && 'pushed'];
  // Empty strings and absent marks drop out, but a score of 0 stays, being the text '0' by then.
  return [String(score), '|'.repeat(sticks), 'O'.repeat(barrels), ...marks].filter(Boolean).join(' ');
}

const NONE = [0, 0, 0];

// Defenders' points are rounded to 5: in '555', 37 gives 35 and 520 + 35 = 555 dumps the seat,
// while 23 gives 25. In 'a climb to a taken barrel', 820 + 120 is capped at 880, both seats fall
// to 760, and the newcomer gets no O because a pushed climb is not counted.
test.each<[string, (number | Standing)[], Outcome, string]>([
  ['a golden deal', NONE, deal(2, 120, [17, 143, 20], { isGolden: true }), '30, 240, 40'],
  ['a seat without a trick', [240, 40, 40], deal(1, 110, [113, 7, 0]), '350, 45, 40 |'],
  [
    'the third stick',
    [350, at(45, { sticks: 1 }), at(40, { sticks: 2 })],
    deal(1, 120, [120, 0, 0]),
    '470, 45 ||, -80 fined',
  ],
  ['a lost bet', [300, 200, 100], deal(3, 120, [28, 33, 99]), '330, 235, -20'],
  ['a bet lost by one point', [300, 200, 100], deal(3, 120, [8, 33, 119]), '310, 235, -20'],
  ['writing off', [300, 200, 100], deal(3, 120, NONE, { ending: 'written' }), '360, 260, -20'],
  ['a redeal', [on(1, 2), 200, 100], deal(3, 120, NONE, { ending: 'redealt' }), '880 O, 200, 100'],
  ['555', [520, 300, 435], deal(3, 120, [37, 23, 160]), '0 dumped, 325, 0 dumped'],
  ['a climb', [790, 300, 800], deal(1, 100, [104, 1, 15]), '880 O, 300, 815'],
  ["a defender's climb", [870, 0, 0], deal(2, 100, [25, 93, 2]), '880 O, -100, 0'],
  ['the second deal on the barrel', [on(1, 1), 300, 500], deal(2, 100, [40, 60, 20]), '880 O, 200, 520'],
  ['the third deal on the barrel', [on(1, 2), 300, 500], deal(2, 100, [0, 105, 15]), '760 O, 400, 515'],
  ['a bet lost on the barrel', [on(2), 300, 500], deal(1, 130, [95, 5, 20]), '750 OO, 305, 520'],
  ['a fall from the third barrel', [on(3), 300, 500], deal(1, 130, [95, 5, 20]), '0, 305, 520'],
  ['a climb to a taken barrel', [on(), 820, 500], deal(2, 120, [10, 130, 20]), '760 O pushed, 760 pushed, 520'],
  ['a climb to a barrel just left', [on(1, 2), 820, 500], deal(2, 120, [10, 130, 20]), '760 O, 880 O, 520'],
  ['two climbs', [870, 820, 500], deal(2, 120, [10, 130, 20]), '760 pushed, 760 pushed, 520'],
  ['a bet won on the barrel', [on(), 300, 500], deal(1, 120, [121, 0, 39]), '1000 O, 300 |, 540'],
])('%s is scored', (_name, before, outcome, want) => {
  const standings = before.map((one) => (typeof one === 'number' ? at(one) : one));
  expect(settle(standings, outcome).map(write).join(', ')).toBe(want);
});
