import { CTFunStat } from '../object/CTFunStat';
import { CTNode } from '../object/CTNode';
import { createElement } from '../object/xmlText';

/** Builds the element of a request; the attributes keep their order. */
export function requestNode(name: string, attributes: Readonly<Record<string, string | number>> = {}): CTNode {
  const node = new CTNode(createElement(name));
  for (const [key, value] of Object.entries(attributes)) node.addAttr(key, value);
  return node;
}

/** The child element at a path, or null. */
export function childNode(node: CTNode, path: string): CTNode | null {
  const child = new CTNode();
  return node.getNode(path, child) ? child : null;
}

export function readInt(node: CTNode, attribute: string): number {
  return CTFunStat.parseIntDef(node.getAttr(attribute));
}

/** A text that a player wrote. */
export function readText(node: CTNode, attribute: string): string {
  return CTFunStat.decodeURL_COI_1251(node.getAttr(attribute));
}

/** A time as the server writes it: YYYY-MM-DD hh:mm:ss. */
export function readTime(node: CTNode, attribute: string): Date | null {
  return CTFunStat.parsingDateTime(node.getAttr(attribute), '-', ' ', 2, 1, 0);
}
