import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTEvent } from '../../events/CTEvent';

/** Milliseconds between the presses of a slow double click, from the frame that shows what the first one has done. */
const SOON = 500;
/** Pixels between two presses at one place, by mouse and by finger. */
const MOUSE = 8;
const FINGER = 48;
/** What a press meets. A card may go with its press, so of what is drawn at a table it is the table. */
const THING = 'button, .vmcl_table, [tabindex]:not(svg *)';

/** What a press arrives as. */
export const PRESSES = [CTEvent.MOUSE_DOWN, CTEvent.EVENT_CLICK, CTEvent.EVENT_DBLCLICK] as const;

interface TPress extends Pick<MouseEvent, 'clientX' | 'clientY' | 'detail'> {
  readonly thing: Element;
  /** Until when another press is its second one. On a slow phone who sees nothing happen taps again. */
  until: number;
}

/** The last press that was meant. */
let first: TPress = { clientX: 0, clientY: 0, detail: 0, thing: document.documentElement, until: 0 };
let isSecond = false;
let heard = new Event('');

/**
 * Whether the page is hearing the second press of a double click or double tap: that one is habit or trembling and
 * reaches nothing new, while the third one is meant again.
 */
export function isSecondPress(): boolean {
  return isSecond;
}

/** Hears every press before the rest of the page. A second one ends where the page has put something else meanwhile. */
export function dropStrayPress(event: MouseEvent): void {
  const { type, target, detail, button, ctrlKey } = event;
  if (!(target instanceof Element)) return;
  const isDown = type === CTEvent.MOUSE_DOWN;
  // with Ctrl the main button is a Mac's right one
  if (isDown && (button || ctrlKey)) event.stopPropagation();
  // a key has no count
  if (!detail) isSecond = false;
  // a table may hand a finger's press on to another part while it is still being heard
  else if (isDown && !heard.eventPhase) {
    heard = event;
    count(event, target);
  }
  if (!isSecond || isStillThere(first, target)) return;
  event.preventDefault();
  event.stopPropagation();
}

/** Browsers count the clicks of a mouse, some only to three. A finger has no count, and comes down less exactly. */
function count({ timeStamp, clientX, clientY, detail }: MouseEvent, target: Element): void {
  const isFinger = CTBaseConst.isMobilDevice();
  const isNear = Math.hypot(clientX - first.clientX, clientY - first.clientY) <= (isFinger ? FINGER : MOUSE);
  const isSoon = timeStamp <= first.until;
  isSecond = isNear && (isFinger || first.detail > 2 ? isSoon : detail > 1 && first.until > 0);
  if (isSecond && first.until < Infinity) first.until = 0;
  if (isSecond) return;
  const press: TPress = { clientX, clientY, detail, thing: target.closest(THING) ?? target, until: Infinity };
  const setShown = (): void => {
    press.until = performance.now() + SOON;
  };
  first = press;
  requestAnimationFrame(() => setTimeout(setShown)); // the frame is drawn between the two
}

/** The second press may also fall a little beside what was pressed. A button in a pressed row is another thing. */
function isStillThere({ thing, clientX, clientY }: TPress, target: Element): boolean {
  const met = [target, document.elementFromPoint(clientX, clientY)];
  return met.some((part) => thing.contains(part) && (part?.closest(THING) ?? thing) === thing);
}
