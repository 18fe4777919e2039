/**
 * Call when a button's text has counted on. A screen reader says each new name of the part that has the focus: the seconds
 * are told once, when it gets there.
 */
export function nameCountdown(button: Element, isCounting: boolean): void {
  if (!isCounting) button.removeAttribute('aria-label');
  else if (!button.matches(':focus')) button.setAttribute('aria-label', button.textContent);
}
