/** Milliseconds in which it can still be read. */
const TIME = 10_000;

/**
 * Says something to those who listen, whatever they have open: a tab or a window of the lobby silences all that it covers.
 * Only for what cannot wait.
 */
export function sayOverWindows(text: string): void {
  const line = document.createElement('div');
  line.className = 'vmcl_heard';
  line.setAttribute('role', 'alert');
  line.textContent = text;
  document.body.append(line);
  setTimeout(() => line.remove(), TIME);
}
