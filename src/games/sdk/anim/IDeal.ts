import type { Point } from '../../../overall/object/Point';
import type { CTRect } from './CTRect';
import type { ObjElem } from './ObjElem';

/** What a deal needs of a hand of cards or tiles. */
export interface IDealHand {
  /** The slots of the dealt pieces in the order in which they fly, each with its place. */
  layDealt(ids: readonly number[], add: boolean): readonly ObjElem[];
  /** Where a piece with that corner lies on the screen. */
  toScreen(corner: Point): CTRect;
  /** The deal is over: the hand shows the dealt pieces, beside its own with `add`. */
  takeDealt(ids: readonly number[], add: boolean): void;
}

/** What a deal needs of the pile that it deals from. */
export interface IDealDeck {
  /** Takes the next piece off, and tells where on the screen it lay. */
  takeNext(): CTRect;
}
