import { CTEvent } from '../overall/events/CTEvent';
import { CTNode } from '../overall/object/CTNode';

/** Runs a step of the start-up; one that throws leaves a log line and ends in `fail`. */
export function guard(step: () => void, fail: () => void): void {
  try {
    step();
  } catch (error) {
    CTEvent.logFailure('start-up', error);
    fail();
  }
}

/** A file that is no tree at all, such as a server's own error page, counts as missing. */
export function readTree(text: string): CTNode {
  const tree = new CTNode(text);
  if (!tree.isInit()) throw new Error('not a tree');
  return tree;
}
