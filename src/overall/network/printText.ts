import { CTNode } from '../object/CTNode';

/** A request or an answer for the log: XML with line breaks, anything else as it is. */
export function printText(text: string): string {
  return printTree(text) ?? text;
}

/** The indented tree, none when the text is no XML. */
export function printTree(text: string): string | null {
  const tree = text.trimStart().startsWith('<') ? new CTNode(text) : null;
  return tree?.isInit() ? tree.toPrint() : null;
}
