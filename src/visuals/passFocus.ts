/** Runs a change that hides or moves a part. If the keyboard's focus was in that part, it goes on at `to`. */
export function passFocus(from: Element | null | undefined, to: Element | null | undefined, change: () => void): void {
  const hadFocus = from?.matches(':focus-visible, :has(:focus-visible)');
  change();
  if (hadFocus && to instanceof HTMLElement) to.focus();
}
