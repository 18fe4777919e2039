/** Looking things up in a tree of the browser's XML parser. */

/** Elements, documents, document types and fragments; not text, comments and instructions. */
export function isTypeElementNode(kind: number): boolean {
  return (
    kind === Node.ELEMENT_NODE ||
    kind === Node.DOCUMENT_NODE ||
    kind === Node.DOCUMENT_TYPE_NODE ||
    kind === Node.DOCUMENT_FRAGMENT_NODE
  );
}

/** The nodes at the end of a path; null when it leads nowhere. With `froot` the path begins with the node's own name. */
export function getNodeXML(
  node: Node | null | undefined,
  path: string | null | undefined,
  froot = false,
  sep = '.',
): Node[] | null {
  if (!node || !path) return null;
  const names = path.split(sep);
  if (names.includes('')) return null;
  if (froot && names.shift() !== node.nodeName) return null;
  let found: Node[] | null = [node];
  for (const name of names) found = found && firstChildren(found, name, found[0] === node);
  return found;
}

/** Of several nodes the first element; a single node whatever it is. */
export function filtrNodes(list: readonly Node[] | null | undefined): Node | null {
  if (!list) return null;
  if (list.length === 1) return list[0];
  return list.find((node) => isTypeElementNode(node.nodeType)) ?? null;
}

export function childElements(node: Node | null | undefined): Node[] {
  const list: Node[] = [];
  for (let child = node?.firstChild; child; child = child.nextSibling) {
    if (isTypeElementNode(child.nodeType)) list.push(child);
  }
  return list;
}

export function childElementAt(node: Node | null | undefined, index: number): Node | null {
  let left = index;
  for (let child = node?.firstChild; child && left >= 0; child = child.nextSibling) {
    if (isTypeElementNode(child.nodeType) && left-- === 0) return child;
  }
  return null;
}

/** The children of that name under the first node that has any: later branches don't count. */
function firstChildren(nodes: Node[], name: string, atStart: boolean): Node[] | null {
  for (const node of nodes) {
    const list: Node[] = [];
    for (let child = node.firstChild; child; child = child.nextSibling) {
      if (child.nodeName === name) list.push(child);
    }
    if (list.length) return list;
  }
  return atStart ? [] : null;
}
