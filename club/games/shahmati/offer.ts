import { Chess, type Move } from 'chess.js';
import { el, type XmlNode } from '../../wire/XmlNode';
import { type Cell, cellOf, columnOf, rowOf } from '../board/cells';
import { codeOf } from './pieces';

/** The moves of each piece, in the order of the offer: the running number of a piece is its index and one. */
export function byPiece(moves: readonly Move[]): Move[][] {
  const cells = [...new Set(moves.map(({ from }) => from))];
  return cells.map((cell) => moves.filter(({ from }) => from === cell));
}

export const changeOf = ({ color, promotion }: Move): number => (promotion ? codeOf(color, promotion) : 0);

/** From and to of the rook in a castling; empty for any other move. */
export function rookWay(move: Move): Cell[] {
  const king = cellOf(move.to);
  if (move.isKingsideCastle()) return [king + 1, king - 1];
  return move.isQueensideCastle() ? [king - 2, king + 1] : [];
}

/** 1 check, 2 mate, 3 stalemate, else 0. */
function resultOf({ san, after }: Move): number {
  if (san.endsWith('#')) return 2;
  if (san.endsWith('+')) return 1;
  return new Chess(after).isStalemate() ? 3 : 0;
}

function writeId(number: number, { color, piece, from }: Move): string {
  return [number, codeOf(color, piece), cellOf(from)].join();
}

function writeEnd(move: Move, result: number): string {
  const to = cellOf(move.to);
  const passing = move.isEnPassant() ? [8 * rowOf(cellOf(move.from)) + columnOf(to)] : [];
  return [to, 0, result, ...passing].join();
}

/** The four promotions to a cell are one target. Castlings are none: the client would leave the rook behind. */
export function writePiece(moves: readonly Move[], index: number): XmlNode {
  const plain = moves.filter((move) => rookWay(move).length === 0 && (move.promotion ?? 'q') === 'q');
  const end = plain.map((move) => writeEnd(move, move.promotion ? 0 : resultOf(move))).join(';');
  const castlings = moves
    .filter((move) => rookWay(move).length > 0)
    .map((move) => [
      move.isKingsideCastle() ? 'right' : 'left',
      [cellOf(move.to), ...rookWay(move), resultOf(move)].join(),
    ]);
  const change = moves[0].promotion ? { change: writeChanges(moves) } : {};
  return el('turn', { id: writeId(index + 1, moves[0]), end, ...change, ...Object.fromEntries(castlings) });
}

/** One result holds for all targets of the pawn; where they differ, none is promised. */
function writeChanges(moves: readonly Move[]): string {
  const changes = ['q', 'r', 'b', 'n'].map((piece) => {
    const same = moves.filter(({ promotion }) => promotion === piece);
    const results = new Set(same.map(resultOf));
    return [changeOf(same[0]), results.size > 1 ? 0 : [...results][0]].join();
  });
  return changes.join(';');
}

export function writeReport(move: Move, number: number): XmlNode {
  const [change, castle] = [changeOf(move), rookWay(move).join()];
  const ends = { id: writeId(number, move), end: writeEnd(move, resultOf(move)) };
  return el('turn', { ...ends, ...(change > 0 && { change }), ...(castle && { castle }) });
}
