/**
 * On a touch device controls act when the finger comes down, but keys and screen readers only send a click. As a
 * listener of the page's clicks this gives them their press. A check box that is clicked through its label has had it.
 */
export function pressByKey(event: MouseEvent): void {
  const { target } = event;
  if (event.detail > 0 || !event.isTrusted || !(target instanceof Element) || target.matches('input')) return;
  target.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
}
