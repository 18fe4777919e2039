/*
 * Checks which cards may be played, what tricks and runs are worth, how a round is written to the
 * scores, and what a robot or a timed-out player does. States are built by hand instead of being
 * played up to, so a case can start in the middle of a trick. Cards are written as text and
 * compared as the ids that readCards gives. Nothing here goes through the wire.
 */
import { expect, test } from 'vitest';
import { readCards } from '../cards';
import { takerOf } from '../tricks';
import { chooseMove, idleMove } from './robot';
import { begin, choiceOf, type Debertz, rankingOf, worthOf } from './rules';
import { pointsOfRuns, runsOf, seatOfBestRun } from './runs';
import { settle, winnerOf } from './score';

const HEARTS = 4;

/** Seat 0 is to move with this hand. */
function holding(hand: string, more: Partial<Debertz>): Debertz {
  // The open ten of hearts makes hearts the one suit of the first asking. The three empty lists
  // matter too, because the number of seats is taken from them.
  const game = begin({ dealt: [[], [], []], open: readCards('♥10')[0] ?? 0, fresh: 0 }, 0);
  return { ...game, hands: [readCards(hand), [], []], ...more };
}

/**
 * Seat 1 is the maker unless told otherwise, so that seat 0 does not lead as the one who named
 * trumps.
 */
const following = (trick: string, hand: string, maker = 1): Debertz =>
  holding(hand, { phase: 'drawing', trump: HEARTS, trick: readCards(trick), maker });

// With ♥10 on the table the hand must beat it: ♥9 ranks above the ten among trumps and ♥K does
// not. When no trump is high enough, any trump will do. A hand that can follow plain suit does so
// even after a trump has fallen.
test.each([
  ['♠A', '♥7 ♥9 ♣A', '♥7 ♥9'],
  ['♠A ♥10', '♥K ♥9 ♣A', '♥9'],
  ['♠A ♥9', '♥A ♥7 ♣8', '♥A ♥7'],
  ['♥Q', '♥8 ♥K ♠A', '♥K'],
  ['♥J', '♥8 ♥K ♠A', '♥8 ♥K'],
  ['♠K ♥8', '♠A ♥J', '♠A'],
])('on %s, with hearts as trumps, the hand %s may play %s', (trick, hand, want) => {
  expect(choiceOf(following(trick, hand), 0)?.values).toEqual(readCards(want));
});

// The nine and jack count 14 and 20 as trumps only: 11 + 14 + 10 = 35 in hearts, but 2 + 0 + 11 =
// 13 with a plain jack and nine.
test.each([
  ['♠A ♠10 ♥7', 2, 21],
  ['♥A ♥9 ♥10', 1, 35],
  ['♠J ♠9 ♣A', 0, 13],
])('of %s card %i takes %i points', (text, taker, points) => {
  const trick = readCards(text);
  expect(takerOf(trick, rankingOf(HEARTS))).toBe(taker);
  expect(trick.reduce((sum, card) => sum + worthOf(card, HEARTS), 0)).toBe(points);
});

// Length decides first, then the top card, then trumps, then nearness to the first seat. The
// winning seat counts all its runs, so two threes give 40.
test.each([
  ['♠9 ♠10 ♠J', '♣7 ♣8 ♣9 ♣10', 0, 1, 50],
  ['♠Q ♠K ♠A', '♥J ♥Q ♥K', 0, 0, 20],
  ['♠J ♠Q ♠K', '♥J ♥Q ♥K', 0, 1, 20],
  ['♠J ♠Q ♠K', '♣J ♣Q ♣K', 0, 0, 20],
  ['♠J ♠Q ♠K', '♣J ♣Q ♣K', 1, 1, 20],
  ['♠8 ♠9 ♠10 ♠J ♠Q', '♣10 ♣J ♣Q ♣K', 0, 0, 50],
  ['♠9 ♠10 ♠J ♦7 ♦8 ♦9', '♣8 ♣9 ♣10', 0, 0, 40],
  ['♠K ♠A ♣7', '♥7 ♥8 ♥10', 0, -1, 0],
])('%s against %s, seat %i first: seat %i counts %i', (one, other, first, seat, points) => {
  const runs = [one, other].map((hand) => runsOf(readCards(hand)));
  const best = seatOfBestRun(runs, HEARTS, first);
  expect([best, pointsOfRuns(runs[best] ?? [])]).toEqual([seat, points]);
});

// A tie is already a bait. The maker's points are shared among the best of the others and rounded
// down: 55 between two is 27 each, hence 60 + 27 = 87.
test.each([
  [[97, 33], 0, [97, 33], 0],
  [[70, 70], 0, [0, 140], 1],
  [[79, 78, 0], 1, [157, 0, 0], 1],
  [[60, 60, 40], 0, [0, 120, 40], 1],
  [[55, 60, 60], 0, [0, 87, 87], 1],
  [[85, 90, 40], 1, [85, 90, 40], 0],
])('points %j, named by seat %i, write %j', (points, maker, written, baits) => {
  const before = points.map(() => ({ score: 0, baits: 0 }));
  const after = settle(before, { points, tricks: points, maker }, 0);
  expect([after.map(({ score }) => score), after[maker]?.baits]).toEqual([written, baits]);
});

// The round adds one bait before the fine is looked up, so 2 becomes 3 and costs 100. With 5
// before and no trick both fines fall: 30 - 200 = -170. Seat 1 gets 100 + 20 each time.
test.each([
  [1, 3, 30],
  [2, 3, -70],
  [3, 3, 30],
  [1, 0, -70],
  [5, 0, -170],
])('a bait after %i others, with %i tricks, leaves %i of 30', (baits, tricks, want) => {
  const before = [30, 0].map((score) => ({ score, baits }));
  const after = settle(before, { points: [20, 100], tricks: [tricks, 6], maker: 0 }, 100);
  expect(after.map(({ score }) => score)).toEqual([want, 120]);
});

test.each([
  [[500, 20], -1],
  [[501, 560, 0], 1],
  [[510, 510, 0], -1],
])('with the scores %j the winner is %i', (scores, want) => {
  expect(winnerOf(scores)).toBe(want);
});

// The first hand is worth 24 + 4 + 11 = 39 in hearts, one short of the 40 needed. In the second
// asking 36 is enough, so the same 39 in spades is named.
test.each([
  ['♥J ♥7 ♠A ♣7', 0, 0],
  ['♥J ♥9 ♣7', 0, HEARTS],
  ['♠J ♠7 ♣A', 0, 0],
  ['♠J ♠7 ♣A', 3, 1],
])('with %s after %i passes a robot names %i', (hand, passes, value) => {
  expect(chooseMove(holding(hand, { passes }), 0)).toEqual({ action: 'suit', value });
});

test.each([
  ['', '♥J ♠A ♣7', 0, '♥J', '♣7'],
  ['', '♥J ♠A ♣7', 1, '♠A', '♣7'],
  ['', '♥7 ♠10 ♣K', 1, '♣K', '♣K'],
  ['♠Q', '♠K ♠A ♠7', 1, '♠A', '♠7'],
  ['♠Q', '♥J ♥8 ♣7', 1, '♥8', '♥8'],
  ['♠A', '♠10 ♠J', 1, '♠J', '♠J'],
])('on "%s" with %s, named by seat %i, a robot plays %s and the clock %s', (trick, hand, maker, robot, clock) => {
  const game = following(trick, hand, maker);
  expect([chooseMove(game, 0)?.value, idleMove(game, 0).value]).toEqual(readCards(`${robot} ${clock}`));
});
