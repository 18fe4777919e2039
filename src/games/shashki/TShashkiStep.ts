import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { isCell } from '../board/boardGrid';

/** A cell of the offered paths. The roots are the pieces that may move; a path ends where nothing follows. */
export interface TShashkiStep {
  readonly val: number;
  /** The cell of the piece that the jump to here takes; -1 is none. */
  readonly del: number;
  readonly arrs: TShashkiStep[];
}

/** The tree of all paths of an offer's `step` nodes. Paths that begin alike share a branch. */
export function readPaths(steps: readonly CTNode[]): TShashkiStep[] {
  const roots: TShashkiStep[] = [];
  for (const step of steps) {
    const [begin, taken, end] = ['begin', 'del', 'end'].map((name) => CTFunStat.setMas(step.getAttr(name)));
    const ends = end.filter(isCell);
    if (begin.length === 0 || ends.length === 0 || ![...begin, ...taken].every(isCell)) continue;
    const del = taken.length === begin.length ? taken[taken.length - 1] : -1;
    growBranch(roots, begin, taken).push(...ends.map((val) => ({ val, del, arrs: [] })));
  }
  return roots;
}

/** Gives the list of what follows the branch's last cell. */
function growBranch(roots: TShashkiStep[], cells: readonly number[], taken: readonly number[]): TShashkiStep[] {
  return cells.reduce((nodes, val, i) => {
    const node = nodes.find((other) => other.val === val) ?? { val, del: taken[i - 1] ?? -1, arrs: [] };
    if (!nodes.includes(node)) nodes.push(node);
    return node.arrs;
  }, roots);
}
