import { Point } from '../../overall/object/Point';
import * as Grid from './CEDieBoardConst';
import { CTDieObject } from './CTDieObject';
import { CTDomino } from './CTDomino';

/** Left is (-1, -1), right (1, 1), up (1, -1), down (-1, 1). */
export type TDirection = readonly [dx: number, dy: number];
export type TCell = readonly [column: number, row: number];
/** Cells by `getName`. */
export type TCells = ReadonlySet<number>;

/** The free end of a branch. */
export type TEnd = Readonly<Pick<CTDieObject, 'm_end' | 'm_dx' | 'm_dy'>>;

export const START_DIRECTIONS: readonly TDirection[] = [
  [-1, -1],
  [1, 1],
  [1, -1],
  [-1, 1],
];

/** A cell under a tile weighs so many times more than one around it. Scores are summed in whole parts, so ties hold. */
const RING_PARTS = 100;

const stepOf = (dx: number, dy: number): TCell => [(dx + dy) / 2, (dy - dx) / 2];
const isVertical = (dx: number, dy: number): number => Number(dx !== dy);

/** One key for each cell, those beyond the grid too. */
export const getName = ([column, row]: TCell): number => column * 1000 + row;

export const isOutside = ([column, row]: TCell): boolean =>
  column < 0 || column >= Grid.DC_W || row < 0 || row >= Grid.DC_H;

/** Cells from the middle of a tile to its sides. */
function reachOf({ m_rotation }: CTDieObject): TCell {
  return m_rotation ? [Grid.DOMINO_W_2, Grid.DOMINO_H_2] : [Grid.DOMINO_H_2, Grid.DOMINO_W_2];
}

/** The cells under a tile, and those up to `border` around it. */
export function cellsOf(tile: CTDieObject, border = 0): TCell[] {
  const [wide, high] = reachOf(tile).map((reach) => reach + border);
  const cells: TCell[] = [];
  for (let x = -wide; x < wide; x++) for (let y = -high; y < high; y++) cells.push([tile.m_x + x, tile.m_y + y]);
  return cells;
}

/** A double lies across its direction, every other tile along it. */
export function newPlace(id: number, [dx, dy]: TDirection, [x, y]: TCell, end: number): CTDieObject {
  const place = new CTDieObject(id, dx, dy);
  place.m_x = x;
  place.m_y = y;
  place.m_rotation = Math.abs(isVertical(dx, dy) - Number(CTDomino.isDoubleId(id)));
  place.m_end = end;
  return place;
}

/** Where a tile can join the one before it: straight on, then the turns to the right, then those to the left. */
export function placesAfter(before: CTDieObject, { m_end, m_dx: dx, m_dy: dy }: TEnd, id: number): CTDieObject[] {
  const outer = CTDomino.getMinHalf(id) === m_end ? CTDomino.getMaxHalf(id) : CTDomino.getMinHalf(id);
  const double = Number(CTDomino.isDoubleId(id));
  const along = Number(before.m_rotation === isVertical(dx, dy));
  const [sx, sy] = stepOf(dx, dy);
  const place = (direction: TDirection, ahead: number, aside: number): CTDieObject => {
    const [tx, ty] = stepOf(...direction);
    return newPlace(id, direction, [before.m_x + ahead * sx + aside * tx, before.m_y + ahead * sy + aside * ty], outer);
  };
  const turns = (direction: TDirection): CTDieObject[] => [
    ...(along && !double ? [place(direction, 3, 1)] : []),
    place(direction, along, 4 - along - double),
  ];
  return [place([dx, dy], 3 + along - double, 0), ...turns([-dy, dx]), ...turns([dy, -dx])];
}

/** What speaks against a place: edges, laid tiles (`taken`) and places of other branches (`pending`). */
export function getKach(place: CTDieObject, from: TEnd, taken: TCells, pending: TCells | null = null): number {
  let sum = place.m_dx === from.m_dx && place.m_dy === from.m_dy ? Grid.VES_LINE * RING_PARTS : 0;
  for (const cell of cellsOf(place, 1)) {
    const zone = zoneOf(place, cell);
    const weight = zone === 'under' ? RING_PARTS : 1;
    sum += weight * (weighEdges(place, cell) + (pending?.has(getName(cell)) ? Grid.VES_DOMINO_N : 0));
    if (taken.has(getName(cell))) sum += Grid.VES_DOMINO * (zone === 'touching' ? RING_PARTS : weight);
  }
  return sum / RING_PARTS;
}

/** A tile in a cell before or beside this one would seem to join it. Behind it and at its corners one may lie. */
function zoneOf(place: CTDieObject, [column, row]: TCell): 'under' | 'touching' | 'near' {
  const [wide, high] = reachOf(place);
  const beyond = (offset: number, reach: number): number => (offset < -reach ? -1 : Number(offset >= reach));
  const [x, y] = [beyond(column - place.m_x, wide), beyond(row - place.m_y, high)];
  if (!x && !y) return 'under';
  const [sx, sy] = stepOf(place.m_dx, place.m_dy);
  return (x && y) || (x === -sx && y === -sy) ? 'near' : 'touching';
}

function weighEdges({ m_dx, m_dy }: CTDieObject, cell: TCell): number {
  const [column, row] = cell;
  const isOnLine = (line: number): boolean =>
    column === (m_dx < 0 ? line : Grid.DC_W - 1 - line) || row === (m_dy < 0 ? line : Grid.DC_H - 1 - line);
  const edge = isOnLine(0) ? Grid.VES_STENA_1 : 0;
  return (isOutside(cell) ? Grid.VES_STENA : 0) + edge + (isOnLine(1) ? Grid.VES_STENA_2 : 0);
}

/** Of equally good places, the first. */
export function bestOf<P extends CTDieObject | null>(places: readonly P[]): P | null {
  return places.reduce<P | null>(
    (best, place) => (place && (!best || place.m_kach < best.m_kach) ? place : best),
    null,
  );
}

/** Degrees by which the drawing, whose smaller half is at the top, is turned. */
export function getRotation({ m_id, m_rotation, m_dx, m_dy, m_end }: CTDieObject): number {
  if (CTDomino.isDoubleId(m_id)) return m_rotation ? 0 : 90;
  const [sx, sy] = stepOf(m_dx, m_dy);
  const top = sx ? 180 - 90 * sx : 90 + 90 * sy;
  return m_end === CTDomino.getMinHalf(m_id) ? top : (top + 180) % 360;
}

/** Where the corner of the turned drawing stands, so that its middle is on the tile's grid point. */
export function getRectPos(place: CTDieObject): Point {
  const angle = (getRotation(place) * Math.PI) / 180;
  const [cos, sin] = [Math.round(Math.cos(angle)), Math.round(Math.sin(angle))];
  const [a, b] = [CTDomino.DEF_HEIGHT / 2, CTDomino.getWidthDomino() / 2];
  return new Point(Grid.DC_CELL * place.m_x - b * cos + a * sin, Grid.DC_CELL * place.m_y - a * cos - b * sin);
}
