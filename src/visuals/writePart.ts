const written = new WeakMap<Element, string>();

/**
 * Writes only what differs, so a view may call it at every news. `data-written` tells the style sheets of a text: not
 * every browser looks again at a `:has()` that asks for `:empty`.
 */
export function writeText(part: Element | null | undefined, text: string): void {
  if (!part) return;
  if (part.textContent !== text) part.textContent = text;
  part.toggleAttribute('data-written', text !== '');
}

/** For markup that the client has composed itself, in a part that takes nothing else. */
export function writeHtml(part: Element, markup: string): void {
  if (written.get(part) === markup) return;
  written.set(part, markup);
  part.innerHTML = markup;
}
