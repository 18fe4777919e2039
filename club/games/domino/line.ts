import { halvesOf, hasHalf, isDouble, otherHalf, type Tile } from './tiles';

/** The tiles that lead from the centre to one free end. */
export interface Branch {
  /** The half of the centre, then both halves of each tile, outwards. The last one is the free end. */
  readonly halves: readonly number[];
  readonly isLocked: boolean;
}

/** What lies on the table. Ends count from 0; the third and fourth are those of a cross. */
export interface Line {
  readonly centre: Tile | null;
  readonly branches: readonly Branch[];
}

export interface Move {
  readonly tile: Tile;
  readonly end: number;
  /** A double is laid face down and closes its end. */
  readonly isLocked: boolean;
}

export const emptyLine: Line = { centre: null, branches: [] };

const open = (...halves: number[]): Branch => ({ halves, isLocked: false });

/** The half at each end; null where it is locked. */
export function freeEnds({ branches }: Line): (number | null)[] {
  return branches.map(({ halves, isLocked }) => (isLocked ? null : (halves.at(-1) ?? null)));
}

/** The ends that take the tile. The first tile goes to the first end. */
export function endsFor(line: Line, tile: Tile): number[] {
  if (!line.centre) return [0];
  return freeEnds(line).flatMap((half, end) => (half !== null && hasHalf(tile, half) ? [end] : []));
}

export const fits = (line: Line, tile: Tile): boolean => endsFor(line, tile).length > 0;

/** The first double becomes the centre. */
export const takesCentre = ({ centre }: Line, tile: Tile): boolean => isDouble(tile) && !(centre && isDouble(centre));

export const mayLock = (line: Line, tile: Tile): boolean => isDouble(tile) && line.branches.length === 4;

/** Null when the move does not fit. With `hasCross` the first double opens two more ends. */
export function lay(line: Line, { tile, end, isLocked }: Move, hasCross: boolean): Line | null {
  if (!endsFor(line, tile).includes(end) || (isLocked && !mayLock(line, tile))) return null;
  const [low, high] = halvesOf(tile);
  const sides = hasCross && isDouble(tile) ? [open(low), open(low)] : [];
  if (!line.centre) return { centre: tile, branches: [open(low), open(high), ...sides] };
  const halves = line.branches[end]?.halves ?? [];
  if (takesCentre(line, tile)) {
    const behind = open(low, ...[...halves].reverse(), ...(line.branches[1 - end]?.halves ?? []));
    return { centre: tile, branches: [...(end === 0 ? [open(low), behind] : [behind, open(low)]), ...sides] };
  }
  const inner = halves.at(-1) ?? 0;
  const longer = { halves: [...halves, inner, otherHalf(tile, inner)], isLocked };
  return { ...line, branches: line.branches.map((branch, i) => (i === end ? longer : branch)) };
}
