/**
 * The input lock: every locked element lists the ids that hold it, takes no pointer input and is inert,
 * from its first id to its last. An id is a colon, a name and a comma (":reg,"), so locks of several
 * owners overlap freely.
 */
export const LOCK_ATTRIBUTE = 'data-vm_lock';
export const OLD_POINTER_ATTRIBUTE = 'data-vm_old_pevent';
const OLD_INERT_ATTRIBUTE = 'data-vm_old_inert';

type Styled = HTMLElement | SVGElement;

function isStyled(node: unknown): node is Styled {
  return node instanceof HTMLElement || node instanceof SVGElement;
}

function listTree(node: Node | null | undefined): Styled[] {
  if (!(node instanceof Element || node instanceof Document || node instanceof DocumentFragment)) return [];
  const list = [...node.querySelectorAll('*')].filter(isStyled);
  if (isStyled(node)) list.push(node);
  return list;
}

function splitIds(text: string): string[] {
  return text.match(/[^,]+,/g) ?? [];
}

function stopPointer(element: Styled, old: string): void {
  element.setAttribute(OLD_POINTER_ATTRIBUTE, old);
  element.style.pointerEvents = 'none';
}

/** The attribute "inert" works on HTML elements only; drawings have the style of the same meaning. */
function stopKeys(element: Styled): void {
  if (element instanceof SVGElement) element.style.setProperty('interactivity', 'inert');
  else if (element.inert) element.setAttribute(OLD_INERT_ATTRIBUTE, '');
  else element.inert = true;
}

function freeKeys(element: Styled): void {
  if (element instanceof SVGElement) element.style.removeProperty('interactivity');
  else if (!element.hasAttribute(OLD_INERT_ATTRIBUTE)) element.inert = false;
  element.removeAttribute(OLD_INERT_ATTRIBUTE);
}

function lockElement(element: Styled, ids: string[]): void {
  const held = element.getAttribute(LOCK_ATTRIBUTE) ?? '';
  const old = element.style.pointerEvents;
  if (!held) {
    stopPointer(element, old);
    stopKeys(element);
  } else if (old && old !== 'none') stopPointer(element, old);
  const added = ids.filter((id) => !held.includes(id)).join('');
  if (added) element.setAttribute(LOCK_ATTRIBUTE, held + added);
}

function freeElement(element: Styled): void {
  const old = element.getAttribute(OLD_POINTER_ATTRIBUTE);
  if (old !== null) {
    element.removeAttribute(OLD_POINTER_ATTRIBUTE);
    element.style.pointerEvents = old;
    freeKeys(element);
  }
  element.removeAttribute(LOCK_ATTRIBUTE);
}

/** The lock ids of an element: null when it has none, the empty text for what is no element. */
export function getlockId(element: Node | null | undefined): string | null {
  return element instanceof Element ? element.getAttribute(LOCK_ATTRIBUTE) : '';
}

export function listLockIds(element: Node | null | undefined): string[] {
  return splitIds(getlockId(element) ?? '');
}

export function islock(element: Node | null | undefined): boolean {
  return !!getlockId(element);
}

/** Adds one lock id, or several in one text, to node and all below it. */
export function lock(node: Node | null | undefined, lockId: string): void {
  if (!lockId.startsWith(':') || !lockId.endsWith(',')) return;
  const ids = splitIds(lockId);
  for (const element of listTree(node)) lockElement(element, ids);
}

/** Removes a lock id, or with `all` every lock, from node and all below it. */
export function unlock_ex(node: Node | null | undefined, lockId: string, all: boolean): void {
  for (const element of listTree(node)) {
    const held = element.getAttribute(LOCK_ATTRIBUTE) ?? '';
    const left = all ? '' : held.replace(lockId, '');
    if (!left) freeElement(element);
    else if (left !== held) element.setAttribute(LOCK_ATTRIBUTE, left);
  }
}

/** The lock ids of parent that node lacks, in parent's order. */
export function mathLockId(parent: Node | null | undefined, node: Node | null | undefined): string {
  const held = listLockIds(node);
  return listLockIds(parent)
    .filter((id) => !held.includes(id))
    .join('');
}

export function setLULforAppend(parent: Node | null | undefined, node: Node | null | undefined): void {
  const ids = parent && node ? mathLockId(parent, node) : '';
  if (ids) lock(node, ids);
}
