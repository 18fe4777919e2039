import { afterEach, expect, test } from 'vitest';
import { closeTable } from '../sdk/table.fixture';
import { CVShahmatiGame } from '../shahmati/CVShahmatiGame';
import { CVShashkiGame } from '../shashki/CVShashkiGame';
import { loadBoard } from './board.fixture';

const openChess = await loadBoard('shahmati', () => new CVShahmatiGame());
const openDraughts = await loadBoard('shashki', () => new CVShashkiGame());

afterEach(closeTable);

test('the pieces are read kind by kind with their cells', () => {
  const { read } = openChess('<board set="4,26;9,11;28,11;29,21;60,16;63,14"/>');
  expect(read()).toEqual(['You, white: king: e1; rook: h1; 2 pawns: b7, e5', 'N2, black: king: e8; pawn: f5']);
});

test.each([
  ['a plain move', 'id="1,26,4" end="3,0,0"', 'king e8 – d8'],
  ['a capture', 'id="2,21,29" end="36,0,0"', 'pawn f5 – e4, captured: pawn e4'],
  ['a castling', 'id="1,26,4" end="6,0,0" castle="7,5"', 'king e8 – g8, rook h8 – f8'],
  ['a pawn taken in passing', 'id="3,21,33" end="42,0,0,34"', 'pawn b4 – c3, captured: pawn c4'],
  ['a promotion', 'id="4,21,48" end="56,0,0" change="25"', 'pawn a2 – a1: queen'],
])('%s is heard once', (_name, turn, words) => {
  const { heard, report } = openChess('<board set="4,26;7,24;29,21;33,21;34,11;36,11;48,21;60,16"/>');
  report(2, turn);
  expect(heard()).toEqual([`N2: ${words}`]);
});

test('draughts are read by their colours, and one that takes several is heard with all of them', () => {
  const { heard, read, report } = openDraughts(
    '<board><chip color="2" set="17"/><chip color="1" set="26,44,62"/></board>',
  );
  expect(read()).toEqual(['You, white: 3 pieces: c5, e3, g1', 'N2, black: piece: b6']);
  report(2, 'set="17,35,53" beat="26,44"');
  expect(heard()).toEqual(['N2: piece b6 – f2, captured: piece c5, piece e3']);
});
