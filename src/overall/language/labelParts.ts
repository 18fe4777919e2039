type GetText = (key: string) => string;

function labelPart(part: Element, getText: GetText): void {
  const title = part.getAttribute('data-vm-title');
  const text = part.getAttribute('data-vm-text');
  const place = part.getAttribute('data-vm-place');
  if (title) part.setAttribute('title', getText(title));
  // a visible word is the name already, and the tooltip tells more of it
  if (title && !part.querySelector('.eo_text')) part.setAttribute('aria-label', getText(title));
  if (text) part.textContent = getText(text);
  if (place) part.setAttribute('placeholder', getText(place));
}

/** Writes the texts that markup names by key: tooltip with spoken name, content, placeholder. */
export function labelParts(root: ParentNode, getText: GetText): void {
  if (root instanceof Element) labelPart(root, getText);
  const parts = root.querySelectorAll('[data-vm-title], [data-vm-text], [data-vm-place]');
  for (const part of parts) labelPart(part, getText);
}
