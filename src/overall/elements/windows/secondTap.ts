import { CTBaseConst } from '../../../base/CTBaseConst';
import { isSecondTap, type TTap } from '../../../visuals/isSecondTap';
import { CTEvent } from '../../events/CTEvent';
import { MODAL_LAYER } from './windowKeys';

/** Milliseconds in which a second tap was still meant for the window that the first has closed. */
const SURPRISE_TIME = 400;
/** On a phone some windows are tabs. */
const WINDOW = `[${MODAL_LAYER}] > *, .vmcl_win`;

/** What a tap arrives as. */
export const TAPS = [CTEvent.MOUSE_DOWN, CTEvent.EVENT_CLICK] as const;

/** The last tap that came down, with its window. */
let last: (TTap & { window: Element }) | null = null;

/** A window goes with the first of two quick taps: the second one presses nothing of what lay beneath. Keys always do. */
export function dropSecondTap(event: MouseEvent): void {
  const isTap = CTBaseConst.isMobilDevice() && event.detail > 0;
  if (isTap && last && !last.window.isConnected && isSecondTap(event, last, SURPRISE_TIME)) {
    event.preventDefault();
    event.stopPropagation();
  } else if (event.type === CTEvent.MOUSE_DOWN) {
    const window = event.target instanceof Element ? event.target.closest(WINDOW) : null;
    const { timeStamp, clientX, clientY } = event;
    last = window && { timeStamp, clientX, clientY, window };
  }
}
