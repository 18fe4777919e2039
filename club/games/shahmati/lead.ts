import { BLACK, CELLS, type Cell, columnOf, distance, other, rowOf, WHITE } from '../board/cells';
import { BISHOP, KING, KNIGHT, PAWN, QUEEN, ROOK } from './pieces';
import type { QuickBoard } from './QuickBoard';

/** By kind. */
export const WORTH = [0, 100, 320, 330, 500, 900, 0];
/** With no more than this against it, a king comes out. */
const FEW = 1300;

/** 0 in the middle of the board, 6 in a corner. */
const outward = (cell: Cell): number => Math.abs(rowOf(cell) - 3.5) + Math.abs(columnOf(cell) - 3.5) - 1;

/** What a white piece gains by standing on a cell. */
function placing(kind: number, cell: Cell): number {
  const [come, file] = [7 - rowOf(cell), columnOf(cell)];
  if (kind === PAWN)
    return [0, 0, 2, 5, 14, 35, 70, 0][come] + Math.min(come - 1, 2) * [0, 0, 3, 12, 12, 0, 0, 0][file];
  if (kind === KNIGHT || kind === BISHOP) return (3 - outward(cell)) * (kind === KNIGHT ? 8 : 4) - (come ? 0 : 12);
  if (kind === ROOK) return (come === 6 ? 15 : 0) + [0, 0, 2, 5, 5, 2, 0, 0][file];
  return kind === QUEEN ? 3 - outward(cell) : 0;
}

/** By piece code and cell. */
const VALUES = Array.from({ length: 27 }, (_, code) =>
  CELLS.map((cell) => (WORTH[code % 10] ?? 0) + placing(code % 10, code < 20 ? cell : cell ^ 56)),
);

/** A white king hides behind its pawns while there is much against it. */
function kingPlacing(cell: Cell, against: number): number {
  if (against <= FEW) return 6 * (3 - outward(cell));
  return [20, 30, 20, 0, 0, 0, 35, 20][columnOf(cell)] - 25 * (7 - rowOf(cell));
}

/** How much better the side to move stands, in hundredths of a pawn. */
export function lead({ cells, kings, turn }: QuickBoard): number {
  const [sums, officers] = [
    [0, 0, 0],
    [0, 0, 0],
  ];
  for (let cell = 0; cell < 64; cell++) {
    const code = cells[cell];
    if (!code || code % 10 === KING) continue;
    const color = code < 20 ? WHITE : BLACK;
    sums[color] += VALUES[code][cell];
    if (code % 10 !== PAWN) officers[color] += WORTH[code % 10];
  }
  const enemy = other(turn);
  const ahead = sums[turn] - sums[enemy];
  // A bare king is driven to the edge, with the other king's help.
  if (!sums[enemy] && officers[turn]) return ahead + 20 * outward(kings[enemy]) - 8 * distance(kings[1], kings[2]);
  if (!sums[turn] && officers[enemy]) return ahead - 20 * outward(kings[turn]) + 8 * distance(kings[1], kings[2]);
  const safer = kingPlacing(kings[WHITE], officers[BLACK]) - kingPlacing(kings[BLACK] ^ 56, officers[WHITE]);
  return ahead + (turn === WHITE ? safer : -safer);
}
