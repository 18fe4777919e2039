const ALONG = new Map([
  ['ArrowLeft', -1],
  ['ArrowRight', 1],
]);
const ACROSS = new Map([
  ['ArrowUp', -1],
  ['ArrowDown', 1],
]);

/**
 * Where an arrow key leads among `cells`, which are given in reading order and taken as they lie on the screen: the
 * cells in that direction, the best first, or null when the key moves nothing here. With `isRound`, past one end comes
 * the other.
 */
export function findByArrow<T extends Element>(cells: readonly T[], from: T, key: string, isRound = false): T[] | null {
  const [along, across] = [ALONG.get(key), ACROSS.get(key)];
  if (!along && !across) return null;
  const rows = splitRows(cells);
  const row = rows.findIndex((one) => one.includes(from));
  if (row < 0) return null;
  if (across) return listAhead(rows, row, across, isRound).flatMap((one) => sortByNearness(one, from));
  const isColumn = rows.every((one) => one.length === 1);
  return along && !isColumn ? listAhead(rows.flat(), rows.flat().indexOf(from), along, isRound) : null;
}

/** A cell begins a row unless it stands beside the one before it. Hidden cells are left out. */
function splitRows<T extends Element>(cells: readonly T[]): T[][] {
  const rows: T[][] = [];
  let bottom = -Infinity;
  for (const cell of cells) {
    const box = cell.getBoundingClientRect();
    if (!box.width && !box.height) continue;
    if (box.top + box.height / 2 >= bottom) rows.push([]);
    rows.at(-1)?.push(cell);
    bottom = box.bottom;
  }
  return rows;
}

function listAhead<T>(list: readonly T[], index: number, step: number, isRound: boolean): T[] {
  const [before, after] = [list.slice(0, index), list.slice(index + 1)];
  const ahead = isRound ? [...after, ...before] : step > 0 ? after : before;
  return step > 0 ? ahead : ahead.reverse();
}

function sortByNearness<T extends Element>(row: T[], to: Element): T[] {
  const distance = (cell: T): number => Math.abs(getMiddle(cell) - getMiddle(to));
  return row.sort((a, b) => distance(a) - distance(b));
}

function getMiddle(cell: Element): number {
  const { left, right } = cell.getBoundingClientRect();
  return (left + right) / 2;
}
