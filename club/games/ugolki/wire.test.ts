import { expect, test } from 'vitest';
import { Refusal } from '../../Refusal';
import type { Round } from '../../tables/Game';
import { beginRound, ownOffer, playOut } from '../../tables/rounds.fixture';
import { el } from '../../wire/XmlNode';
import { endOf, make, robotMove } from '../board/board.fixture';
import { cellOf, WHITE } from '../board/cells';
import { facing } from '../board/chips';
import { HOUSES, movesOf } from './rules';
import { ugolki } from './wire';

/** The first seat is white and to move. */
const open = (white: string, black: string, made = 0, conditions = {}): Round =>
  beginRound(ugolki, { conditions, position: `white: ${white}; black: ${black}; made: ${made}; turn: 1` });
const move = (round: Round, text: string): string =>
  make(round, el('turn', { begin: cellOf(text), end: cellOf(text.slice(2)) }));

test.each([
  ['b3 b4 a3 b2', 'b6 c3', 41, 'M9,d,r'],
  ['b1 b2 c3', 'a4 c4 c6 d5', 57, 'bd,q,s'],
  ['b2', 'b3 c4 d3 c2 e6', 49, 'UW,i,l,r'],
  ['a1', 'a2 a3', 56, 'r'],
])('%s against %s: the piece on %i has the routes %s', (white, black, begin, routes) => {
  const step = ownOffer(open(white, black), 0).find((one) => one.int('begin') === begin);
  expect(step?.get('end').split(',').sort().join()).toBe(routes);
});

test('the three houses begin with 12, 14 and 14 moves', () => {
  expect(Object.values(HOUSES).map((house) => movesOf(facing(house), WHITE).length)).toEqual([12, 14, 14]);
});

test('a move may stop on its route, which the report names; a step and a jump are no move', () => {
  const position = ['b3 b4', 'b6 d3'] as const;
  expect(move(open(...position), 'b3b5')).toBe('<turn set="41,25"/>');
  expect(move(open(...position), 'b3b7')).toBe('<turn set="41,25,9"/>');
  for (const text of ['b3e3', 'b3b3', 'd3d2']) expect(() => move(open(...position), text)).toThrow(Refusal);
});

test.each([
  [0, {}, 'house="40" half="60" ends="80"'],
  [39, {}, 'house="1" half="21" ends="41"'],
  [40, {}, 'house="-1" half="20" ends="40"'],
  [1, { house: 0, half: 0, ends: 100 }, 'ends="99"'],
])('after %i moves everybody is told what is left', (made, conditions, left) => {
  const offer = open('d4', 'e5', made, conditions).ask(0);
  for (const nodes of [offer?.own, offer?.others]) expect(String(nodes)).toContain(`<countstep ${left}/>`);
});

test.each([
  ['white is in, black is not', 'e8', 'e1', 5, 'e8f8 e1d1', 'win,lose'],
  ['black comes in right after white', 'e8', 'd1', 5, 'e8f8 d1c1', 'draw,draw both_draw'],
  ['black is in first', 'd8', 'd1', 5, 'd8e8 d1c1', 'lose,win'],
  ['black stays at home', 'c3', 'h8', 39, 'c3c4 h8h7', 'win,lose house'],
  ['both stay at home', 'a1', 'h8', 39, 'a1a2 h8h7', 'draw,draw house_draw'],
  ['both leave home in time', 'c3', 'f6', 39, 'c3c4 f6f5', ''],
  ['the limit of the house is past', 'c4', 'f5', 40, 'c4c3 f5f6', ''],
  ['both stay on their halves', 'd3', 'e6', 59, 'd3d4 e6e5', 'draw,draw half_draw'],
  ['white stays on its half', 'd3', 'e5', 59, 'd3d4 e5e4', 'lose,win half'],
  ['white has more in at the end', 'h8 d5', 'e4 e3', 79, 'd5d6 e3e2', 'win,lose ends'],
  ['both have equally many in at the end', 'h8 d5', 'a1 e3', 79, 'd5d6 e3e2', 'draw,draw ends_draw'],
])('%s', (_what, white, black, made, moves, end) => {
  const round = open(white, black, made);
  expect(moves.split(' ').map((text) => move(round, text) && endOf(round))).toEqual(['', end]);
});

test('a side that cannot move is passed over with an empty turn', () => {
  const round = open('a1', 'a2 a3 b1 c1 h5');
  expect(String(round.follow?.()?.turn)).toBe('<turn/>');
  expect([round.follow?.(), round.ask(0), ownOffer(round, 1).length]).toEqual([null, null, 6]);
});

test('the robot leaves its house when it must, though another move would gain more', () => {
  expect(robotMove(open('c3 d5 d6 e7 g7', 'e1', 39)).int('begin')).toBe(cellOf('c3'));
});

test.each([1, 2, 3])('robots bring house %i across before any limit', (config) => {
  const round = beginRound(ugolki, { conditions: { config } });
  playOut(round, 2);
  const sets = round.describe(-1, 'end')[0].children.map((chip) => chip.get('set'));
  const full = [HOUSES[config].map((cell) => 63 - cell).reverse(), HOUSES[config]].map(String);
  expect(sets.some((set, i) => set === full[i])).toBe(true);
});
