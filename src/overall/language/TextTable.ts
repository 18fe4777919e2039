import type { CTNode } from '../object/CTNode';

/** One text: language code → text. */
export type TextEntry = Map<string, string>;
/** Text key → text. */
export type TextTable = Map<string, TextEntry>;

/** The own text of each child element, by the child's name. */
export function readEntry(node: CTNode): TextEntry {
  return new Map((node.getChildren() ?? []).map((child) => [child.getName() ?? '', child.getData()]));
}

/** The elements `text` directly below the root of a text file, in their order. */
export function textNodes(root: CTNode | null): CTNode[] {
  return (root?.getChildren() ?? []).filter((node) => node.getName() === 'text');
}
