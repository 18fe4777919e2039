/** The 64 cells count row by row as white sees them: a8 is 0, h1 is 63. */
export type Cell = number;
export type Color = 1 | 2;
/** A step over the board: rows down and columns to the right. */
export type Direction = readonly [rows: number, columns: number];

export const WHITE = 1;
export const BLACK = 2;
export const CELLS: readonly Cell[] = Array.from({ length: 64 }, (_, cell) => cell);
export const STRAIGHT: readonly Direction[] = [
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
];
export const DIAGONAL: readonly Direction[] = [
  [-1, -1],
  [-1, 1],
  [1, -1],
  [1, 1],
];

export const other = (color: Color): Color => (color === WHITE ? BLACK : WHITE);
export const rowOf = (cell: Cell): number => cell >> 3;
export const columnOf = (cell: Cell): number => cell & 7;
export const cellOf = (name: string): Cell => 8 * (8 - Number(name[1])) + name.charCodeAt(0) - 97;

/** Steps along rows and columns from one cell to the other. */
export const distance = (a: Cell, b: Cell): number =>
  Math.abs(rowOf(a) - rowOf(b)) + Math.abs(columnOf(a) - columnOf(b));

/** For every cell the lines that lead from it to the edge, the nearest cell first. */
export function linesOf(directions: readonly Direction[], length = 7): readonly (readonly Cell[])[][] {
  return CELLS.map((cell) => directions.map((way) => line(cell, way).slice(0, length)).filter(({ length }) => length));
}

function line(from: Cell, [rows, columns]: Direction): Cell[] {
  const [row, column] = [rowOf(from) + rows, columnOf(from) + columns];
  if (row < 0 || row > 7 || column < 0 || column > 7) return [];
  return [8 * row + column, ...line(8 * row + column, [rows, columns])];
}
