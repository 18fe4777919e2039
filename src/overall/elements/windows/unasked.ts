import { CVObject } from '../../../visuals/CVObject';
import { MODAL_LAYER } from './windowKeys';

/** Marks a question that comes while the player is busy with something else: its buttons never get the focus unasked. */
export const UNASKED = 'data-vm_unasked';
/** Milliseconds in which a press was still meant for what the question has covered. */
const SURPRISE_TIME = 1000;

const shownAt = new WeakMap<Element, number>();

/** Call before the dialog goes on its layer. */
export function markUnasked(dialog: Element): void {
  dialog.setAttribute(UNASKED, '');
  shownAt.set(dialog, performance.now());
}

/** Only a button that the player went to answers such a dialog. Tab leads there from anywhere, first to the refusal. */
export function guardUnasked(event: KeyboardEvent): void {
  const dialog = document.querySelector(`[${MODAL_LAYER}] > [${UNASKED}]:last-child`);
  if (!dialog || CVObject.islock(dialog)) return;
  const active = document.activeElement;
  const isAtButton = active !== dialog && dialog.contains(active);
  if (event.key === 'Tab' && !event.shiftKey && !isAtButton) {
    CVObject.getHtmlObj(dialog, 'vm_eo_cancel_view')?.focus();
    if (document.activeElement !== active) event.preventDefault();
  } else if ((event.key === 'Enter' || event.key === ' ') && dialog.contains(active)) {
    const isEarly = performance.now() - (shownAt.get(dialog) ?? 0) < SURPRISE_TIME;
    if (!isAtButton || isEarly) event.preventDefault();
  }
}
