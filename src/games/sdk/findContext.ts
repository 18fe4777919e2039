import type { CTNode } from '../../overall/object/CTNode';
import { childNode } from '../../overall/struct/requestNode';

/** Where each part of a table's first answer lies. */
const PARTS = [
  ['answer', 'game'],
  ['game', 'convention'],
  ['answer', 'table'],
  ['table', 'users'],
  ['table', 'params'],
] as const;

type TContext = Record<(typeof PARTS)[number][number], CTNode>;

/** The parts of the answer that builds a table. `onMissing` gets the node that lacks one. */
export function findContext(answer: CTNode, onMissing: (searched: CTNode) => void): TContext | null {
  const found = { answer } as TContext;
  for (const [parent, name] of PARTS) {
    const node = childNode(found[parent], name);
    if (!node) {
      onMissing(found[parent]);
      return null;
    }
    found[name] = node;
  }
  return found;
}
