import type { Edges } from './IVisitor';

/** Whether one part of the page lies over the other. */
export function meet(one: Edges, other: Edges): boolean {
  return one.left < other.right && other.left < one.right && one.top < other.bottom && other.top < one.bottom;
}
