import { removeChildLUL } from './lockedTree';
import { listLockIds, lock, setLULforAppend } from './pointerLock';

/** Locks of layers, which hold whatever stands in them. */
const LAYER_ID = /^:[dv]\d+,$/;

/** Takes a node out of its place. It drops the locks of that place and keeps its own, while it waits for an answer. */
export function takeOutLocked(node: Node): void {
  const place = listLockIds(node.parentNode);
  const own = listLockIds(node).filter((id) => !LAYER_ID.test(id) && !place.includes(id));
  removeChildLUL(node);
  lock(node, own.join(''));
}

/** Moves a node into a layer, in front of `next` or to the end. */
export function moveLocked(parent: Node, node: Node, next: Node | null = null): void {
  takeOutLocked(node);
  setLULforAppend(parent, node);
  parent.insertBefore(node, next);
}
