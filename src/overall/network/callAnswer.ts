import { CTEvent, type TListener } from '../events/CTEvent';
import type { CTNode } from '../object/CTNode';
import type { CNCommandPack } from './CNCommandPack';

/** Who waits for one answer: a listener record of `CTEvent.CBind` or a plain function. */
export type CNCallback<R = CTNode> = TListener | ((event: CTEvent<CNCommandPack<R>>) => void);

/** Calls it as listeners are called: in release mode a failure is logged and goes no further. */
export function callAnswer<R>(callback: CNCallback<R>, event: CTEvent<CNCommandPack<R>>): void {
  CTEvent.CBind_apply(typeof callback === 'function' ? CTEvent.CBind(null, callback) : callback, event);
}
