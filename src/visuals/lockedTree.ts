import { listLockIds, setLULforAppend, unlock_ex } from './pointerLock';

/** Attaching and detaching: a node takes on the locks of the place it goes to and leaves its own behind. */
type Maybe<N extends Node> = N | null | undefined;

export function removeChildLUL<N extends Node>(node: Maybe<N>): N | null {
  if (!node?.parentNode) return null;
  node.parentNode.removeChild(node);
  // What only parts of the node hold stays with them: a table beneath a dialog of its own is still locked.
  for (const id of listLockIds(node)) unlock_ex(node, id, false);
  return node;
}

export function removeChildPLUL<N extends Node>(parent: Maybe<Node>, node: Maybe<N>): N | null {
  return parent && node?.parentNode === parent ? removeChildLUL(node) : null;
}

export function removeAllChildren(node: Maybe<Node>): void {
  while (node?.firstChild) removeChildLUL(node.firstChild);
}

export function setLULforAppPrep(parent: Maybe<Node>, ...nodes: (Node | string)[]): void {
  for (const node of nodes) {
    if (typeof node === 'string') continue;
    removeChildLUL(node);
    setLULforAppend(parent, node);
  }
}

export function appendChildLUL<N extends Node>(parent: Maybe<Node>, node: Maybe<N>): N | null {
  if (!parent || !node) return null;
  setLULforAppPrep(parent, node);
  return parent.appendChild(node);
}

export function appendBeforeLUL(parent: Maybe<Node>, node: Maybe<Node>): void {
  if (!parent || !node) return;
  setLULforAppPrep(parent, node);
  parent.insertBefore(node, parent.firstChild);
}

export function appendLUL(parent: Element, ...nodes: (Node | string)[]): void {
  setLULforAppPrep(parent, ...nodes);
  parent.append(...nodes);
}

export function prependLUL(parent: Element, ...nodes: (Node | string)[]): void {
  setLULforAppPrep(parent, ...nodes);
  parent.prepend(...nodes);
}

export function beforeLUL(next: ChildNode, ...nodes: (Node | string)[]): void {
  setLULforAppPrep(next.parentNode, ...nodes);
  next.before(...nodes);
}
