const ALONG = new Map([
  ['ArrowLeft', -1],
  ['ArrowRight', 1],
]);
const ACROSS = new Map([
  ['ArrowUp', -1],
  ['ArrowDown', 1],
]);

/** Where an arrow key leads among cells that lie in rows, given in reading order. Past one end comes the other. */
export function findByArrow<T extends Element>(cells: readonly T[], from: T, key: string): T | undefined {
  const [along, across] = [ALONG.get(key), ACROSS.get(key)];
  if (along) return stepRound(cells, from, along);
  if (!across) return undefined;
  const row = stepRound([...new Set(cells.map(getTop))], getTop(from), across);
  const distance = (cell: T): number => Math.abs(getMiddle(cell) - getMiddle(from));
  return cells.filter((cell) => getTop(cell) === row).sort((a, b) => distance(a) - distance(b))[0];
}

function stepRound<T>(list: readonly T[], from: T, step: number): T | undefined {
  return list.at((list.indexOf(from) + step) % list.length);
}

function getTop(cell: Element): number {
  return Math.round(cell.getBoundingClientRect().top);
}

function getMiddle(cell: Element): number {
  const { left, right } = cell.getBoundingClientRect();
  return (left + right) / 2;
}
