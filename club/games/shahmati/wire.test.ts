/*
 * Plays chess rounds through the same XML turns that a table receives and checks what comes back.
 * A FEN goes in through `open`, `pieceOn` picks one piece from the offer to the asked seat, and
 * `move` turns text such as "e2e4" into a turn. The tests then compare the offer, the report, the
 * end of the round or the robot's choice. Cells are numbered by rows from a8 = 0 to h1 = 63, so e2
 * is 6 * 8 + 4 = 52.
 */
import { Chess } from 'chess.js';
import { expect, test } from 'vitest';
import { Refusal } from '../../Refusal';
import type { Round } from '../../tables/Game';
import { beginRound, ownOffer } from '../../tables/rounds.fixture';
import { el } from '../../wire/XmlNode';
import { askedSeat, endOf, make, robotMove } from '../board/board.fixture';
import { cellOf } from '../board/cells';
import { QuickBoard } from './QuickBoard';
import { shahmati } from './wire';

const START = new Chess().fen();
const CASTLINGS = 'r3k2r/8/8/8/8/8/8/R3K2R w KQkq - 0 1';
const PASSING = 'rnbqkbnr/ppp1p1pp/8/3pPp2/8/8/PPPP1PPP/RNBQKBNR w KQkq f6 0 3';
const PROMOTION = '7k/5P2/6K1/8/8/8/8/8 w - - 0 1';

/** The first seat is to move. */
const open = (fen: string): Round => beginRound(shahmati, { position: `fen: ${fen}; turn: 1` });
/**
 * An offered id is number, piece code and cell, such as "5,11,52". The comma in the pattern
 * matters: without it a search for cell 2 would also find cell 52.
 */
const pieceOn = (round: Round, name: string) =>
  ownOffer(round, askedSeat(round)).find((turn) => turn.get('id').endsWith(`,${cellOf(name)}`));

/** A move such as "e2e4". */
function move(round: Round, text: string, change = 0): string {
  // With no such piece the id becomes 0, which stands for no group of moves, so the turn is
  // refused.
  const id = pieceOn(round, text.slice(0, 2))?.int('id') ?? 0;
  // A `change` of 0 spreads nothing, so the attribute is left out of ordinary moves.
  return make(round, el('turn', { id, begin: cellOf(text), end: cellOf(text.slice(2)), ...(change && { change }) }));
}

// The third number of an `end` tells what the move does to the other king: 2 is mate and 3 is
// stalemate. A fourth is the cell of a pawn taken in passing: e5 to f6 (21) takes the pawn on f5,
// 3 * 8 + 5 = 29. Castling lists the king's new cell, then the rook's old and new ones; the final
// 1 is the check that the rook gives from f1.
test.each([
  [START, 'e2', { id: '5,11,52', end: '44,0,0;36,0,0' }],
  [CASTLINGS, 'e1', { left: '58,56,59,0', right: '62,63,61,0', end: expect.not.stringMatching(/58|62/) }],
  [CASTLINGS.replace(' w ', ' b '), 'e8', { left: '2,0,3,0', right: '6,7,5,0' }],
  ['5k2/8/8/8/8/8/8/4K2R w K - 0 1', 'e1', { right: '62,63,61,1' }],
  [PASSING, 'e5', { end: '20,0,0;21,0,0,29' }],
  [PROMOTION, 'f7', { end: '5,0,0', change: '15,2;14,2;13,0;12,0' }],
  ['3r1k2/2P5/8/8/8/8/8/4K3 w - - 0 1', 'c7', { end: '2,0,0;3,0,0', change: '15,0;14,0;13,0;12,0' }],
  ['5k2/5P2/4K3/8/8/8/8/8 w - - 0 1', 'e6', { end: expect.stringContaining('21,0,3') }],
])('in %s the piece on %s is offered %j', (fen, cell, offer) => {
  expect(pieceOn(open(fen), cell)?.attributes).toMatchObject(offer);
});

// The last two rows start at 99 quiet half-moves. The rook's step to a2 makes the hundredth and
// draws, while its move to a8 is just as quiet but mates, and mate has to win.
test.each([
  [CASTLINGS, 'e1c1', 0, '<turn id="2,16,60" end="58,0,0" castle="56,59"/>', ''],
  [PASSING, 'e5f6', 0, '<turn id="1,11,28" end="21,0,0,29"/>', ''],
  [PROMOTION, 'f7f8', 14, '<turn id="1,11,13" end="5,0,2" change="14"/>', 'win,lose mate'],
  [PROMOTION, 'f7f8', 12, '<turn id="1,11,13" end="5,0,0" change="12"/>', 'draw,draw material'],
  ['5k2/5P2/4K3/8/8/8/8/8 w - - 0 1', 'e6f6', 0, '<turn id="1,16,20" end="21,0,3"/>', 'draw,draw stalemate'],
  ['7k/8/6K1/8/8/8/8/R7 w - - 99 80', 'a1a2', 0, '<turn id="2,14,56" end="48,0,0"/>', 'draw,draw quiet'],
  ['7k/8/6K1/8/8/8/8/R7 w - - 99 80', 'a1a8', 0, '<turn id="2,14,56" end="0,0,2"/>', 'win,lose mate'],
])('in %s the move %s is reported, and ends the game or not', (fen, text, change, report, end) => {
  const round = open(fen);
  expect([move(round, text, change), endOf(round)]).toEqual([report, end]);
});

// Both knights are home again after four half-moves and after eight. With the start that makes
// three times, so the first seven moves must leave the end empty.
test('the first position counts among the three that make a draw', () => {
  const round = open(START);
  const ends = 'g1f3 g8f6 f3g1 f6g8 g1f3 g8f6 f3g1 f6g8'.split(' ').map((text) => move(round, text) && endOf(round));
  expect(ends).toEqual([...Array(7).fill(''), 'draw,draw repetition']);
});

// The king may not go to g7, next to the black king on h8. A pawn that reaches f8 without `change`
// matches none of the four promotions. The board at the end shows that a refused turn moves
// nothing.
test('a move out of turn, against the rules or without its new piece is refused', () => {
  const round = open(PROMOTION);
  expect(() => round.play(1, el('turn', { id: 1, begin: 13, end: 5, change: 15 }), false)).toThrow(Refusal);
  expect(() => move(round, 'g6g7')).toThrow(Refusal);
  expect(() => move(round, 'f7f8')).toThrow(Refusal);
  expect(String(round.describe(-1, 'context'))).toBe('<board set="7,26;13,11;22,16"/>');
});

// In the second position white is to move while its rook on h1 already attacks the king on h8.
test.each(['nonsense', '7k/8/6K1/8/8/8/8/7R w - - 0 1'])('%s is no position', (fen) => {
  expect(() => open(fen)).toThrow();
});

test('colours go by lot, and the last position is left standing', () => {
  expect(new Set([1, 2, 3, 7, 8, 9].map((seed) => askedSeat(beginRound(shahmati, { seed })))).size).toBe(2);
  const mate = open(PROMOTION).play(0, el('turn', { id: 1, begin: 13, end: 5, change: 15 }), false);
  expect('seconds' in mate && mate.seconds).toBeGreaterThan(2);
});

// Guards the robot's own move generator, which works apart from `chess.js`: a wrong rule for
// castling, passing or check would shift these totals.
test.each([
  [START, 8902],
  ['8/2p5/3p4/KP5r/1R3p1k/8/4P1P1/8 w - - 0 1', 2812],
])('the robot’s board finds every line of three half-moves in %s', (fen, lines) => {
  const board = new QuickBoard(fen);
  // `try` gives null for a move that may not be made, and such a move adds 0 to the sum.
  const count = (depth: number): number =>
    depth ? board.moves(true).reduce((sum, one) => sum + (board.try(one, () => count(depth - 1)) ?? 0), 0) : 1;
  expect(count(3)).toBe(lines);
});

// An empty last column leaves the target open: the knight on e4 is attacked by the pawn on d5, and
// it is enough that it moves.
test.each([
  ['takes a queen that hangs', 'rnb1kbnr/pppp1ppp/8/4p3/4P2q/5N2/PPPP1PPP/RNBQKB1R w KQkq - 0 3', 'f3', 'h4'],
  ['saves its knight', '4k3/pp6/8/3p4/4N3/8/PP6/4K3 w - - 0 1', 'e4', ''],
  ['mates in two', '3r2k1/5ppp/8/8/8/8/4RPPP/4R1K1 w - - 0 1', 'e2', 'e8'],
])('the robot %s', (_what, fen, from, to) => {
  expect(robotMove(open(fen), 3).attributes).toMatchObject({ begin: cellOf(from), ...(to && { end: cellOf(to) }) });
});

// The robot plays both seats. A draw by repetition or by a hundred quiet half-moves would end the
// loop too, but with another result, so this also proves that the robot makes progress.
test.each(['Q', 'R'])('the robot mates a bare king with %s', { timeout: 30_000 }, (piece) => {
  const round = open(`8/8/8/4k3/8/8/8/K${piece}6 w - - 0 1`);
  while (!round.isOver) make(round, robotMove(round, 3));
  expect(endOf(round)).toBe('win,lose mate');
});

test('a robot takes a draw only when it stands worse', () => {
  const round = open('8/8/8/4k3/8/8/8/KR6 w - - 0 1');
  expect([round.likesDraw?.(0), round.likesDraw?.(1), open(START).likesDraw?.(1)]).toEqual([false, true, false]);
});
