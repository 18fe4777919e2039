import type { CTRect } from './CTRect';

/** What a card or tile can fly out of. Places are those on the screen. */
export interface IFlightSource {
  /** Takes the thing out, and tells where it lay. */
  flyOut(id: number): CTRect;
}

/** What a card or tile can fly to. */
export interface IFlightTarget {
  /** Where the thing will lie. Asked again when the page is laid out anew on its way. */
  getLanding(id: number): CTRect;
  /** The thing has arrived. */
  flyIn(id: number): void;
}
