import {
  type Cell,
  type Color,
  cellOf,
  DIAGONAL,
  type Direction,
  linesOf,
  other,
  rowOf,
  STRAIGHT,
  WHITE,
} from '../board/cells';
import { BISHOP, colorOf, KING, KNIGHT, PAWN, QUEEN, ROOK, readPieces } from './pieces';

/** From, and 64 times to. */
export type QuickMove = number;

const LEAPS = [-2, -1, 1, 2].flatMap((rows) => [-1, 1].map((side): Direction => [rows, side * (3 - Math.abs(rows))]));
const ROUND = [...STRAIGHT, ...DIAGONAL];
/** By kind and cell. */
const LINES = [[], [], linesOf(LEAPS, 1), linesOf(DIAGONAL), linesOf(STRAIGHT), linesOf(ROUND), linesOf(ROUND, 1)];
/** The cells that a pawn attacks, by colour and cell. */
const BITES = [[], DIAGONAL.slice(0, 2), DIAGONAL.slice(2)].map((ways) =>
  linesOf(ways, 1).map((lines) => lines.flat()),
);
const ATTACKERS = [KNIGHT, BISHOP, ROOK, KING];

/**
 * The board on which the robot tries moves, a hundred times as fast as `chess.js` does. It knows no castling and only
 * promotes to a queen, which is enough for looking ahead.
 */
export class QuickBoard {
  readonly cells: number[];
  turn: Color;
  /** Where the kings stand, by colour. */
  readonly kings: Cell[];
  /** The cell that a pawn has just passed, or -1. */
  private m_passed: Cell;

  constructor(fen: string) {
    const [, side, , passed] = fen.split(' ');
    this.cells = readPieces(fen);
    this.turn = colorOf(side === 'w' ? 'w' : 'b');
    this.kings = [-1, this.cells.indexOf(10 + KING), this.cells.indexOf(20 + KING)];
    this.m_passed = passed === '-' ? -1 : cellOf(passed);
  }

  /** Moves that may leave the own king in check. Without `isQuiet` only captures and promotions. */
  moves(isQuiet: boolean): QuickMove[] {
    const moves: QuickMove[] = [];
    for (let from = 0; from < 64; from++) {
      const kind = this.cells[from] - 10 * this.turn;
      if (kind === PAWN) this.addPawn(moves, from, isQuiet);
      else if (kind > PAWN && kind <= KING) this.addPiece(moves, from, kind, isQuiet);
    }
    return moves;
  }

  private addPiece(moves: QuickMove[], from: Cell, kind: number, isQuiet: boolean): void {
    for (const line of LINES[kind][from]) {
      for (const to of line) {
        if (this.cells[to] ? this.isPrey(to) : isQuiet) moves.push(from + 64 * to);
        if (this.cells[to]) break;
      }
    }
  }

  private addPawn(moves: QuickMove[], from: Cell, isQuiet: boolean): void {
    for (const to of BITES[this.turn][from]) if (this.isPrey(to) || to === this.m_passed) moves.push(from + 64 * to);
    const [step, first] = this.turn === WHITE ? [-8, 6] : [8, 1];
    if (this.cells[from + step]) return;
    if (isQuiet || rowOf(from) === 7 - first) moves.push(from + 64 * (from + step));
    if (isQuiet && rowOf(from) === first && !this.cells[from + 2 * step]) moves.push(from + 64 * (from + 2 * step));
  }

  private isPrey(cell: Cell): boolean {
    return this.cells[cell] > 0 && this.cells[cell] > 20 === (this.turn === WHITE);
  }

  isChecked(color: Color): boolean {
    const [king, enemy] = [this.kings[color], 10 * other(color)];
    for (const cell of BITES[color][king]) if (this.cells[cell] === enemy + PAWN) return true;
    for (const kind of ATTACKERS) {
      for (const line of LINES[kind][king]) {
        const met = this.firstOn(line) - enemy;
        if (met === kind || (met === QUEEN && (kind === BISHOP || kind === ROOK))) return true;
      }
    }
    return false;
  }

  private firstOn(line: readonly Cell[]): number {
    for (const cell of line) if (this.cells[cell]) return this.cells[cell];
    return 0;
  }

  /** What `look` finds after a move, which is then taken back; null when the move leaves the own king in check. */
  try(move: QuickMove, look: () => number): number | null {
    const { cells, turn, m_passed: passed } = this;
    const [from, to, king] = [move & 63, move >> 6, this.kings[turn]];
    const piece = cells[from];
    const isPawn = piece % 10 === PAWN;
    const preyAt = isPawn && to === passed ? 8 * rowOf(from) + (to & 7) : to;
    const prey = cells[preyAt];
    cells[from] = cells[preyAt] = 0;
    cells[to] = isPawn && (to < 8 || to > 55) ? 10 * turn + QUEEN : piece;
    if (from === king) this.kings[turn] = to;
    this.m_passed = isPawn && Math.abs(to - from) === 16 ? (from + to) / 2 : -1;
    this.turn = other(turn);
    const found = this.isChecked(turn) ? null : look();
    cells[to] = 0;
    cells[preyAt] = prey;
    cells[from] = piece;
    this.kings[turn] = king;
    this.m_passed = passed;
    this.turn = turn;
    return found;
  }
}
