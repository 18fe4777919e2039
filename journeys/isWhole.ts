import type { Visitor } from './Visitor';

/** The part stands within the screen, and nothing covers its edges. */
export function isWhole(visitor: Visitor, part: string): Promise<boolean> {
  return visitor.find(part).evaluate((element) => {
    const { left, right, top, bottom } = element.getBoundingClientRect();
    const [x, y] = [(left + right) / 2, (top + bottom) / 2];
    const edges = [
      [left + 2, y],
      [right - 2, y],
      [x, top + 2],
      [x, bottom - 2],
    ];
    return edges.every(([x, y]) => element.contains(element.ownerDocument.elementFromPoint(x, y)));
  });
}
