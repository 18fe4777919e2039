/**
 * On a touch device controls act when the finger comes down, but keys only send a click. As a listener of the page's
 * presses this gives them theirs. A screen reader presses as a mouse does, only without a count: of it, too, the click
 * counts. A check box has had its press, also when it is clicked through its label.
 */
export function pressByKey(event: MouseEvent): void {
  const { type, target, detail, isTrusted } = event;
  if (detail > 0 || !isTrusted || !(target instanceof Element) || target.matches('input')) return;
  if (type === 'mousedown') event.stopPropagation();
  else target.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
}

/** Call once for a page on a touch device. */
export function hearKeys(page: Document): void {
  for (const type of ['mousedown', 'click'] as const) page.addEventListener(type, pressByKey, true);
}
