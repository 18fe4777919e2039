import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { writeCount } from '../sdk/tableLines';
import { cellName } from './boardGrid';

/** What tells of a piece's code how it is read aloud. */
export interface IPieceNames {
  /** 1 white, 2 black. */
  getColor(code: number): number;
  /** The key of its name, which has a form for each count. */
  getNameKey(code: number): string;
}

/** The pieces of a colour kind by kind, the strongest first: "king: e1, 2 rooks: a1, h1". */
export function describePieces(board: readonly number[], color: number, names: IPieceNames): string {
  const codes = [...new Set(board)].filter((code) => code > 0 && names.getColor(code) === color);
  const kinds = codes
    .sort((a, b) => b - a)
    .map((code) => {
      const cells = board.flatMap((piece, cell) => (piece === code ? cellName(cell) : []));
      return `${writeCount(names.getNameKey(code), cells.length)}: ${cells.join(', ')}`;
    });
  return kinds.join('; ');
}

/** A cell for who may press it: "pawn e2" with an own piece, "d5, captures: pawn" with one of the other colour. */
export function namePiece(board: readonly number[], cell: number, color: number, names: IPieceNames): string {
  const code = board[cell];
  if (code <= 0) return cellName(cell);
  const piece = writeCount(names.getNameKey(code), 1);
  if (names.getColor(code) === color) return `${piece} ${cellName(cell)}`;
  return `${cellName(cell)}, ${CELanguageConst.getLanguageStr('GAMES_WORDS_CAPTURES').replace('{value}', () => piece)}`;
}

/** What a move has changed: who went where, the strongest first, what they have become, and what was taken. */
export function describeMove(before: readonly number[], after: readonly number[], names: IPieceNames): string {
  const nameOf = (code: number): string => writeCount(names.getNameKey(code), 1);
  const changed = [...before.keys()].filter((cell) => before[cell] !== after[cell]);
  const left = changed.filter((cell) => before[cell] > 0);
  const ways = changed
    .filter((cell) => after[cell] > 0)
    .sort((a, b) => after[b] - after[a])
    .map((to) => {
      const isMover = (cell: number): boolean => names.getColor(before[cell]) === names.getColor(after[to]);
      const from = left.find((cell) => before[cell] === after[to]) ?? left.find(isMover) ?? to;
      left.splice(left.indexOf(from), 1);
      const change = before[from] === after[to] ? '' : `: ${nameOf(after[to])}`;
      return `${nameOf(before[from])} ${cellName(from)} – ${cellName(to)}${change}`;
    });
  const taken = left.map((cell) => `${nameOf(before[cell])} ${cellName(cell)}`);
  const loss = CELanguageConst.getLanguageStr('GAMES_WORDS_CAPTURED').replace('{value}', () => taken.join(', '));
  return [...ways, ...(taken.length > 0 ? [loss] : [])].join(', ');
}
