/** Milliseconds in which it can still be read. */
const TIME = 10_000;
/** Milliseconds after which screen readers have noticed a new place for words that can wait. */
const NOTICING = 200;

/**
 * Says something to those who listen, whatever they have open: a tab or a window of the lobby silences all that it covers.
 * It interrupts what is being said; with `isPolite` it waits for its end. The result is its line.
 */
export function sayOverWindows(text: string, isPolite = false): HTMLElement {
  const line = document.createElement('div');
  line.className = 'vmcl_heard';
  line.setAttribute('role', isPolite ? 'status' : 'alert');
  if (!isPolite) line.textContent = text;
  (document.getElementById('VM_root_layer') ?? document.body).append(line); // a phone's sizes hold in there
  if (isPolite) setTimeout(() => line.append(text), NOTICING);
  setTimeout(() => line.remove(), TIME);
  return line;
}
