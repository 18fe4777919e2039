import { CTBaseConst } from '../../../base/CTBaseConst';
import { isSecondTap, type TTap } from '../../../visuals/isSecondTap';
import { CTEvent } from '../../events/CTEvent';

/** Milliseconds after a tap has shown what it does in which a second one was still meant for what the first has met. */
const SURPRISE_TIME = 400;
/** What a press meets. A card may go with its press, so of what is drawn at a table it is the table. */
const THING = 'button, .vmcl_table, [tabindex]:not(svg *)';

/** What a press arrives as. */
export const PRESSES = [CTEvent.MOUSE_DOWN, CTEvent.EVENT_CLICK, CTEvent.EVENT_DBLCLICK] as const;

interface TPress extends TTap {
  readonly thing: Element;
}

/** The last press of mouse or finger that counted. */
let last: TPress | null = null;

/**
 * Hears every press before the rest of the page, and lets through what was meant. Between two quick ones the player may
 * go elsewhere; but when the page has put something else there meanwhile, the second one presses nothing.
 */
export function dropStrayPress(event: MouseEvent): void {
  const { type, target, detail, button, ctrlKey, clientX, clientY } = event;
  if (!(target instanceof Element)) return;
  const isDown = type === CTEvent.MOUSE_DOWN;
  // with Ctrl the main button is a Mac's right one
  if (isDown && (button || ctrlKey)) event.stopPropagation();
  else if (last && isSecond(event, last) && !isStillThere(last, target)) {
    event.preventDefault();
    event.stopPropagation();
  } else if (isDown && detail > 0) remember({ clientX, clientY, thing: target.closest(THING) ?? target });
}

/** Its time is that of the frame which shows what it has done: on a slow phone who sees nothing happen taps again. */
function remember(place: Omit<TPress, 'timeStamp'>): void {
  const press = { ...place, timeStamp: Number.POSITIVE_INFINITY };
  const setShown = (): void => {
    press.timeStamp = performance.now();
  };
  last = press;
  requestAnimationFrame(() => setTimeout(setShown)); // the frame is drawn between the two
}

/** The browser counts the clicks of a mouse; a finger comes down less exactly. A key has no count. */
function isSecond(event: MouseEvent, first: TPress): boolean {
  if (event.detail !== 1 || !CTBaseConst.isMobilDevice()) return event.detail > 1;
  return isSecondTap(event, first, SURPRISE_TIME);
}

/** What was pressed may also have moved a little from under the first press, and still take the second. */
function isStillThere({ thing, clientX, clientY }: TPress, target: Element): boolean {
  return thing.contains(target) || thing.contains(document.elementFromPoint(clientX, clientY));
}
