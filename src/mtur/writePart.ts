const written = new WeakMap<Element, string>();

/** Lists are refreshed at every news of any tournament: only what differs is written. */
export function writeText(part: Element, text: string): void {
  if (part.textContent !== text) part.textContent = text;
}

/** For markup that the client has composed itself, in a part that takes nothing else. */
export function writeHtml(part: Element, markup: string): void {
  if (written.get(part) === markup) return;
  written.set(part, markup);
  part.innerHTML = markup;
}
