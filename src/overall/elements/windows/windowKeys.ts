import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';

/** Marks the elements of modal layers. */
export const MODAL_LAYER = 'data-vm_modal';
/** Elements that do something of their own when Enter is pressed. The list of a choice that is open hears its keys itself. */
const OWN_ENTER = 'button, a[href], textarea, [type=button], [type=file], [contenteditable]';

/**
 * What the Enter key means in a message box: in a field or choice it presses OK, elsewhere it only moves the focus to the
 * first button, so that a box that opens while the player types is not answered by accident.
 */
export function enterMeaning(event: KeyboardEvent): 'press' | 'focus' | null {
  const target = event.target;
  if (event.key !== 'Enter' || event.defaultPrevented || event.isComposing || !(target instanceof Element)) return null;
  if (event.repeat || target.matches(OWN_ENTER)) return null;
  return target.matches('input, select') ? 'press' : 'focus';
}

/** A key held down would also press the button that takes the place of the first one, or that of the next box. */
export function pressOnce(event: KeyboardEvent): void {
  if (event.repeat && event.key === 'Enter' && event.target instanceof HTMLButtonElement) event.preventDefault();
}

/** Escape presses the close button of the dialog that takes input; held down it closes no more than that one. */
export function closeTopDialog(event: KeyboardEvent): void {
  if (event.key !== 'Escape' || event.repeat || event.defaultPrevented) return;
  const tops = [...document.querySelectorAll(`[${MODAL_LAYER}] > :last-child`)].filter((top) => !CVObject.islock(top));
  const top = tops.find((one) => one.contains(document.activeElement)) ?? tops.at(-1);
  const close = CVObject.getHtmlObj(top, 'vm_eo_close_view');
  if (!close) return;
  event.preventDefault();
  close.dispatchEvent(new MouseEvent(CTEvent.MOUSE_CLICK));
}
