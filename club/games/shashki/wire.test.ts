/*
 * Checks Russian and giveaway draughts through the turns that a table receives, and the move
 * generator directly by counting lines. `open` builds a round from lists of white and black cells,
 * where K marks a king. A turn is the whole way of a piece as cell numbers, from a8 = 0 to h1 =
 * 63, so c3 to a5 to c7 is "42,24,10". The rest compares reports, ends and the robot's choices.
 */
import { expect, test } from 'vitest';
import { Random } from '../../Random';
import { Refusal } from '../../Refusal';
import type { Round } from '../../tables/Game';
import { beginRound, ownOffer } from '../../tables/rounds.fixture';
import { el, type XmlNode } from '../../wire/XmlNode';
import { askedSeat, endOf, make, robotMove } from '../board/board.fixture';
import { type Color, other, WHITE } from '../board/cells';
import type { Chips } from '../board/chips';
import { after, movesOf, START } from './rules';
import { poddavki, shashki } from './wire';

/** The first seat is white and to move. */
const open = (white: string, black: string, rules = shashki): Round =>
  beginRound(rules, { position: `white: ${white}; black: ${black}; turn: 1` });
const move = (round: Round, set: string): string => make(round, el('turn', { set }));

// Each step reads as the cells before the last, the cells taken and the possible last cells. From
// c3 one may take two pieces or one, but must finish the way chosen. A man that reaches d8 goes on
// as a king in the same move. A king on a1 that takes d4 may stop only on e5 if it can take f4
// from there. In the round trip from b4 the starting cell counts as free.
test.each([
  ['c3', 'b4 b6', ['42,24|33,17|10']],
  ['c3', 'b4 d4 f6', ['42,28|35,21|14', '42|33|24']],
  ['f6', 'e7 b6', ['21,3|12,17|24']],
  ['Ka1', 'd4', ['56|35|28,21,14,7']],
  ['Ka1', 'd4 f4', ['56,28|35,37|46,55']],
  ['Kd6', 'e7 b4', ['19|12|5', '19|33|40']],
  ['b4', 'c3 c5 e3 e5', ['33,19,37,51|26,28,44,42|33', '33,51,37,19|42,44,28,26|33']],
  ['Ka1', 'c3 d4', ['56||49']],
  ['a3', 'b4 c5', []],
])('%s against %s is offered %j', (white, black, steps) => {
  const offer = ownOffer(open(white, black), 0).map((step) =>
    ['begin', 'del', 'end'].map((name) => step.get(name)).join('|'),
  );
  // The order in which steps are offered does not matter, so both sides are compared sorted.
  expect(offer.sort()).toEqual(steps);
});

test('the first position has the known numbers of lines', () => {
  const count = (chips: Chips, turn: Color, depth: number): number =>
    depth
      ? movesOf(chips, turn).reduce((sum, one) => sum + count(after(chips, turn, one), other(turn), depth - 1), 0)
      : 1;
  expect([1, 2, 3, 4, 5, 6].map((depth) => count(START, WHITE, depth))).toEqual([7, 49, 302, 1469, 7482, 37986]);
});

// The man crowned on d8 ends on a5 and is still a king, colour 4. In the second row the man
// returns to cell 33, which must hold it afterwards although a move clears its first cell.
test.each([
  ['f6', 'e7 b6 h8', '21,3,24', '12,17', '<chip color="2" set="7"/><chip color="4" set="24"/>'],
  ['b4', 'c3 c5 e3 e5', '33,19,37,51,33', '26,28,44,42', '<chip color="1" set="33"/>'],
])('%s against %s goes %s', (white, black, set, beat, chips) => {
  const round = open(white, black);
  expect(move(round, set)).toBe(`<turn set="${set}" beat="${beat}"/>`);
  expect(String(round.describe(-1, 'context'))).toBe(`<board>${chips}</board>`);
});

// "42,24" is only the first jump of a capture that has to go on to cell 10, and "42,35" is a plain
// step while a capture is due.
test.each(['42,24', '42,35', ''])('with a capture of two at hand, "%s" is refused', (set) => {
  expect(() => move(open('c3', 'b4 b6'), set)).toThrow(Refusal);
});

// The man on a3 can neither step to b4 nor jump over it, since c5 is taken. A giveaway win gets no
// reason.
test('who cannot move loses draughts and wins giveaway draughts', () => {
  expect([shashki, poddavki].map((rules) => endOf(open('a3', 'b4 c5', rules)))).toEqual([
    'lose,win blocked',
    'win,lose',
  ]);
});

// Rings of two cells bring the position back every four half-moves, so it stands for the third
// time after eight. Rings of three and four cells need twelve moves of each side, or 24
// half-moves, to come round, so the limit of 30 is reached before any third time.
test.each([
  ['the third time of a position', [58, 40], [1, 8], 8, 'repetition'],
  ['fifteen moves of each side with kings only', [58, 40, 49], [1, 8, 62, 55], 30, 'quiet'],
])('%s is a draw', (_what, white, black, halfMoves, reason) => {
  const round = open('Kc1', 'Kb8');
  let made = 0;
  for (; !round.isOver; made++) {
    // Even half-moves are white's, and `made >> 1` counts the moves that the same side has made
    // before.
    const [ring, i] = [made % 2 ? black : white, made >> 1];
    move(round, `${ring[i % ring.length]},${ring[(i + 1) % ring.length]}`);
  }
  expect([made, endOf(round)]).toEqual([halfMoves, `draw,draw ${reason}`]);
});

test.each([
  ['takes two and not one', shashki, '42,28,14'],
  ['gives away by taking one and not two', poddavki, '42,24'],
])('the robot %s', (_what, rules, set) => {
  expect(robotMove(open('c3 g1', 'b4 d4 f6 b8', rules)).get('set')).toBe(set);
});

test.each([
  ['draughts', shashki],
  ['giveaway draughts', poddavki],
])('at %s the robot beats chance', (_name, rules) => {
  const round = beginRound(rules);
  const random = new Random(3);
  // `end` may list several cells; `int` takes one number from it, which completes the way after
  // `begin`.
  const byChance = (step: XmlNode): XmlNode => el('turn', { set: `${step.get('begin')},${step.int('end')}` });
  while (!round.isOver) make(round, askedSeat(round) ? byChance(random.pick(ownOffer(round, 1))) : robotMove(round));
  expect(endOf(round)).toMatch(/^win,lose/);
});

// In turn: two pieces on one cell, a side without pieces, a cell off the board and an unknown
// colour.
test.each(['white: c3; black: c3', 'white: c3', 'white: z9; black: b4', 'side: red'])(
  '"%s" is no position',
  (position) => {
    expect(() => beginRound(shashki, { position })).toThrow();
  },
);
