import { CTEvent } from '../../events/CTEvent';

/** Milliseconds between the presses of a slow double click, from the frame that shows what the first one has done. */
const SOON = 500;
/** Pixels between two presses at one place, by mouse and by finger. */
const MOUSE = 8;
const FINGER = 48;
/** The same for a finger where cards or signs lie so close that the next one may be meant. */
export const ONE_SPOT = 16;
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
/** How far apart two presses at one place may lie. Any device may have both: a finger or pen, and a mouse. */
let reach = MOUSE;
/** How far from the first one the second press lies that the page is hearing; `Infinity` while it hears none. */
let apart = Infinity;
let heard = new Event('');

/**
 * Whether the page is hearing the second press of a double click or double tap, no further from the first one than
 * `within`: that one is habit or trembling and reaches nothing new, while the third one is meant again.
 */
export function isSecondPress(within = FINGER): boolean {
  return apart <= within;
}

/** Whether a finger or pen has pressed last. It leaves nothing, though the browser goes on as if a mouse lay there. */
export function isFingerPress(): boolean {
  return reach === FINGER;
}

/** Hears what presses, just before it does. */
export function hearPointer({ pointerType }: PointerEvent): void {
  reach = pointerType === 'mouse' ? MOUSE : FINGER;
}

/** Hears every key before it does something: that is no second press, whatever was pressed before. */
export function hearKey(): void {
  apart = Infinity;
}

/** Hears every press before the rest of the page. A second one ends where the page has put something else meanwhile. */
export function dropStrayPress(event: MouseEvent): void {
  const { type, target, detail, button, ctrlKey } = event;
  if (!(target instanceof Element)) return;
  const isDown = type === CTEvent.MOUSE_DOWN;
  // with Ctrl the main button is a Mac's right one
  if (isDown && (button || ctrlKey)) event.stopPropagation();
  // a key has no count
  if (!detail) apart = Infinity;
  // a table may hand a finger's press on to another part while it is still being heard
  else if (isDown && !heard.eventPhase) {
    heard = event;
    count(event, target);
  }
  if (!isSecondPress() || isStillThere(first, target)) return;
  event.preventDefault();
  event.stopPropagation();
}

/** Browsers count the clicks of a mouse, some only to three. A finger has no count, and comes down less exactly. */
function count({ timeStamp, clientX, clientY, detail }: MouseEvent, target: Element): void {
  const way = Math.hypot(clientX - first.clientX, clientY - first.clientY);
  const isSoon = timeStamp <= first.until;
  const isDouble = isFingerPress() || first.detail > 2 ? isSoon : detail > 1 && first.until > 0;
  apart = isDouble && way <= reach ? way : Infinity;
  if (isSecondPress()) {
    if (first.until < Infinity) first.until = 0;
    return;
  }
  const press: TPress = { clientX, clientY, detail, thing: target.closest(THING) ?? target, until: Infinity };
  const setShown = (): void => {
    press.until = performance.now() + SOON;
  };
  first = press;
  requestAnimationFrame(() => setTimeout(setShown)); // the frame is drawn between the two
}

/** The second press may also fall a little beside what was pressed, but not on a sign that a pressed row has just shown. */
function isStillThere({ thing, clientX, clientY }: TPress, target: Element): boolean {
  const isInRow = thing.matches('[tabindex="0"]') && thing.contains(target);
  const met = isInRow && isSecondPress(ONE_SPOT) ? [target] : [target, document.elementFromPoint(clientX, clientY)];
  return met.some((part) => thing.contains(part) && (part?.closest(THING) ?? thing) === thing);
}
