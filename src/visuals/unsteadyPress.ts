const BUTTON = 'button, [role=button]';

/** A press that slips a little on a picture or a link would drag it away, and count for nothing. */
export function holdPictures(page: Document): void {
  const hold = ({ target }: Event): void => {
    const part = target instanceof Element ? target.closest<HTMLElement>('img, a') : null;
    if (part) part.draggable = false;
  };
  page.addEventListener('mousedown', hold, true);
}

/**
 * Chrome on Android takes a finger that rests for half a second for the wish for a menu, and sends no press. On a button
 * only the press can be meant, and it counts when the finger leaves it there. Call once for a page.
 */
export function hearRestingFingers(page: Document): void {
  let button: Element | null = null;
  const onMenu = (event: Event): void => {
    const isFinger = (event as PointerEvent).pointerType === 'touch';
    button = isFinger && event.target instanceof Element ? event.target.closest(BUTTON) : null;
    if (button) event.preventDefault();
  };
  const onEnd = ({ type, clientX, clientY }: PointerEvent): void => {
    const part = type === 'pointerup' && button ? page.elementFromPoint(clientX, clientY) : null;
    if (part && button?.contains(part)) press(part, { clientX, clientY });
    button = null;
  };
  page.addEventListener('contextmenu', onMenu, true);
  for (const type of ['pointerdown', 'pointerup', 'pointercancel'] as const) page.addEventListener(type, onEnd, true);
}

function press(part: Element, place: MouseEventInit): void {
  for (const type of ['mousedown', 'mouseup', 'click']) {
    part.dispatchEvent(new MouseEvent(type, { ...place, bubbles: true, cancelable: true, detail: 1 }));
  }
}
