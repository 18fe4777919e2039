type Maybe<N> = N | null | undefined;

/** The first descendant of root with that CSS class. */
export function getElementObj<E extends Element = HTMLElement>(root: Maybe<Node>, className: string): E | null {
  const isParent = root instanceof Element || root instanceof Document || root instanceof DocumentFragment;
  return isParent ? root.querySelector<E>(`.${className}`) : null;
}

/** The element with that id in node's document, when node contains it. */
export function getElementById<E extends Element = HTMLElement>(id: string, node: Node): E | null {
  const page = node instanceof Document ? node : node.ownerDocument;
  const element = page?.getElementById(id) ?? null;
  return element && node.contains(element) ? (element as Element as E) : null;
}

/** A deep copy of the document's element with that id; the copy's own id is empty. */
export function getElementByIdClone<E extends Element = HTMLElement>(id: string, page: Document): E | null {
  const copy = page.getElementById(id)?.cloneNode(true) as E | undefined;
  if (!copy) return null;
  copy.id = '';
  return copy;
}

/** The direct child element of node with that id. */
export function getChildById<E extends Element = HTMLElement>(id: string, node: ParentNode): E | null {
  return ([...node.children].find((child) => child.id === id) as E | undefined) ?? null;
}

/** One line that names a node in the log. */
export function nodeName(node: Node): string {
  const name = ` N-name: ${node.nodeName}`;
  if (!(node instanceof Element)) return `${name} type: ${node.nodeType}`;
  return `${name} id: ${node.getAttribute('id') ?? ''} class: ${node.getAttribute('class') ?? ''}`;
}

/** The node on the way up from node whose parent is ancestor. */
export function isTreeParendNode(node: Maybe<Node>, ancestor: Maybe<Node>): Node | null {
  if (!ancestor) return null;
  for (let step = node ?? null; step; step = step.parentNode) if (step.parentNode === ancestor) return step;
  return null;
}

export function isTreeDocument(node: Maybe<Node>): boolean {
  const root = node?.getRootNode();
  return root?.nodeType === Node.DOCUMENT_NODE || root?.nodeType === Node.DOCUMENT_TYPE_NODE;
}
