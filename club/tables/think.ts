import { XmlNode } from '../wire/XmlNode';
import type { Thinking } from './Game';
import type { Table } from './Table';

/** Seconds for a search. */
const LIMIT = 0.5;
/** For how many ms a search runs before the other tables get their turn. */
const SLICE = 8;

/** Hands the move over, at once or when the search has found it. The returned function gives the search up. */
export function think(table: Table, thinking: Thinking, onMove: (move: XmlNode) => void): () => void {
  if (thinking instanceof XmlNode) {
    onMove(thinking);
    return () => undefined;
  }
  const { timers } = table.host;
  const search = thinking[Symbol.iterator]();
  const end = performance.now() + (table.isSeen ? LIMIT * timers.second : 0);
  let best: XmlNode | undefined;
  const isDoneAfterSlice = (): boolean => {
    for (const pause = performance.now() + SLICE; performance.now() < pause; ) {
      const { done, value } = search.next();
      if (value instanceof XmlNode) best = value;
      if (done || (best && performance.now() >= end)) return true;
    }
    return false;
  };
  const goOn = (): void => {
    if (!isDoneAfterSlice()) stop = timers.after(0, goOn);
    else if (best) onMove(best);
    else throw new Error('a search has ended without a move');
  };
  let stop = timers.after(0, goOn);
  return () => stop();
}
