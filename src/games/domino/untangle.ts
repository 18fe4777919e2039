import type { CTDieObject } from './CTDieObject';
import type { CTDieVector } from './CTDieVector';
import { CTDomino } from './CTDomino';
import { cellsOf, getKach, getName, isOutside, newPlace, placesAfter, START_DIRECTIONS, type TCell } from './dieGrid';

/** Places that are tried around one centre before it moves on. */
const PATIENCE = 400;
/** Where the centre is tried, in cells from the place that is wished for it. */
const SHIFTS = [0, 3, -3, 6, -6].flatMap((x) => [0, 2, -2, 4, -4].map((y): TCell => [x, y]));
/** From this score on, a place touches a tile that it does not join. */
const TOUCHING = 90;

/** Whether a tile covers another one or lies beyond the grid. */
export function isTangled(tiles: readonly CTDieObject[]): boolean {
  const cells = tiles.flatMap((tile) => cellsOf(tile));
  return cells.some(isOutside) || new Set(cells.map(getName)).size < cells.length;
}

/**
 * The last resort for a crowded board: searches, taking tiles back where a branch gets stuck, for places where no tile
 * touches a stranger and every open end has room for one more. False when it finds none; nothing has moved then.
 */
export function untangle(centre: CTDieObject, vectors: readonly CTDieVector[], wish: TCell, fv4: boolean): boolean {
  const halves = [CTDomino.getMinHalf(centre.m_id), CTDomino.getMaxHalf(centre.m_id)];
  const used = vectors.slice(0, fv4 && CTDomino.isDoubleId(centre.m_id) ? 4 : 2);
  const steps = planSteps(used);
  for (const [x, y] of SHIFTS) {
    const middle = newPlace(centre.m_id, START_DIRECTIONS[0], [wish[0] + x, wish[1] + y], halves[0]);
    const starts = START_DIRECTIONS.map(([m_dx, m_dy], i) =>
      Object.assign(middle.clone(), { m_dx, m_dy, m_end: halves[i % 2] }),
    );
    const places = isTangled([middle]) ? null : search(steps, starts);
    if (!places) continue;
    centre.copyLogic(middle);
    for (const [i, vector] of used.entries()) vector.restart(starts[i].m_end);
    for (const [i, { branch, tile }] of steps.entries()) if (tile) used[branch].push(tile.copyLogic(places[i]));
    return true;
  }
  return false;
}

interface TStep {
  readonly branch: number;
  /** None for the room that an open end keeps. */
  readonly tile: CTDieObject | null;
}

/** The branches take turns, from the centre outwards. */
function planSteps(vectors: readonly CTDieVector[]): TStep[] {
  return vectors
    .flatMap(({ m_vector, m_lock }, branch) =>
      [...m_vector, ...(m_lock ? [] : [null])].map((tile, depth) => ({ branch, tile, depth })),
    )
    .sort((a, b) => a.depth - b.depth);
}

/** A place for each step. `ends` holds the last tile of each branch. */
function search(steps: readonly TStep[], ends: CTDieObject[]): CTDieObject[] | null {
  const taken = new Set(cellsOf(ends[0]).map(getName));
  let tries = 0;
  const from = (i: number): CTDieObject[] | null => {
    if (i === steps.length) return [];
    const { branch, tile } = steps[i];
    const before = ends[branch];
    for (const place of freePlaces(before, tile?.m_id ?? CTDomino.CidNone, taken)) {
      if (++tries > PATIENCE) break;
      const cells = cellsOf(place).map(getName);
      for (const cell of cells) taken.add(cell);
      ends[branch] = place;
      const rest = from(i + 1);
      ends[branch] = before;
      if (rest) return [place, ...rest];
      for (const cell of cells) taken.delete(cell);
    }
    return null;
  };
  return from(0);
}

/** The best first. */
function freePlaces(before: CTDieObject, id: number, taken: ReadonlySet<number>): CTDieObject[] {
  const places = placesAfter(before, before, id).filter((place) => !cellsOf(place).some(isOutside));
  for (const place of places) place.m_kach = getKach(place, before, taken);
  return places.filter((place) => place.m_kach < TOUCHING).sort((a, b) => a.m_kach - b.m_kach);
}
