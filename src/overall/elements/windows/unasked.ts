import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { MODAL_LAYER } from './windowKeys';

/** Marks a question that comes while the player is busy with something else: its buttons never get the focus unasked. */
export const UNASKED = 'data-vm_unasked';
/** Milliseconds in which a press was still meant for what the question has covered. */
const SURPRISE_TIME = 1000;
/** Every press arrives as one of these, that of a key too. */
const PRESSES = [CTEvent.MOUSE_DOWN, CTEvent.EVENT_CLICK];

/** Call when a question comes by itself: it, or the one button that is given, takes no press until the player has seen it. */
export function holdAnswers(question: Element): void {
  const ignore = (event: Event): void => {
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  for (const type of PRESSES) question.addEventListener(type, ignore, true);
  question.setAttribute('aria-disabled', 'true');
  setTimeout(() => {
    for (const type of PRESSES) question.removeEventListener(type, ignore, true);
    question.removeAttribute('aria-disabled');
  }, SURPRISE_TIME);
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
  } else if ((event.key === 'Enter' || event.key === ' ') && dialog.contains(active) && !isAtButton) {
    event.preventDefault();
  }
}
