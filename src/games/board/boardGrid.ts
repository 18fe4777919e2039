import { Point } from '../../overall/object/Point';

/** Cells count row by row from the upper left as white sees the board. A position is where a cell is drawn. */
export const SIDE = 8;
export const CELL_COUNT = SIDE * SIDE;
export const CELL_SIZE = 72.8;
/** The corner of the first position in the board's units, and where the board lies in the table's. */
const BEGIN = new Point(42, 40);
const T_SDW = new Point(110, 0);

/** What tells the parts of a board where a cell is drawn now. */
export interface IBoardGrid {
  getLInd(cell: number): number;
  getCoordXY(cell: number): Point;
}

/** A grid whose cells can be pressed. */
export interface IPressedGrid extends IBoardGrid {
  /** What a screen reader calls the cell. */
  nameCell(cell: number): string;
}

export function isCell(cell: number): boolean {
  return cell >= 0 && cell < CELL_COUNT;
}

/** As players write it: cell 0 is a8. */
export function cellName(cell: number): string {
  return `${'abcdefgh'[cell % SIDE]}${SIDE - Math.floor(cell / SIDE)}`;
}

/** In the board's units. */
export function positionCenter(position: number): Point {
  const [column, row] = [position % SIDE, Math.floor(position / SIDE)];
  return new Point(BEGIN.x + (column + 0.5) * CELL_SIZE, BEGIN.y + (row + 0.5) * CELL_SIZE);
}

/** The position under a point in the table's units; -1 beside the cells. */
export function positionAt({ x, y }: Point): number {
  const column = Math.floor((x - T_SDW.x - BEGIN.x) / CELL_SIZE);
  const row = Math.floor((y - T_SDW.y - BEGIN.y) / CELL_SIZE);
  return column >= 0 && column < SIDE && row >= 0 && row < SIDE ? row * SIDE + column : -1;
}
