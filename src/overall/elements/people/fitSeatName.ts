/** A nick on an SVG seat is centred in this width. */
const NAME_WIDTH = 100;
/** So many ordinary letters fill it. */
const NAME_LETTERS = 13;

const waiting = new Set<SVGTextContentElement>();

/**
 * Centres a name that was just written, or shortens it. Measuring lays the whole table out, so all names are measured
 * together, right before the frame that shows them.
 */
export function fitSeatName(name: SVGTextContentElement, className: string): void {
  name.setAttribute('class', className);
  if (!name.textContent) return;
  if (waiting.size === 0) requestAnimationFrame(fitAll);
  waiting.add(name);
}

function fitAll(): void {
  const measured = [...waiting].map((name) => ({ name, width: name.getComputedTextLength() }));
  waiting.clear();
  for (const { name, width } of measured) centre(name, width);
  for (const { name, width } of measured) shorten(name, width);
}

function centre(name: SVGTextContentElement, width: number): void {
  // A table whose tab is not shown has no sizes: there the browser centres the name when it draws it.
  name.style.textAnchor = width ? '' : 'middle';
  const left = width ? Math.max(0, Math.round((NAME_WIDTH - width) / 2)) : NAME_WIDTH / 2;
  name.setAttribute('x', `${left}px`);
}

/** The text itself is cut, not clipped: notices and flights find a seat by the box of all that it draws. */
function shorten(name: SVGTextContentElement, width: number): void {
  const letters = [...(name.textContent ?? '')];
  let count = width ? Math.floor((letters.length * NAME_WIDTH) / width) : NAME_LETTERS;
  if (count >= letters.length) return;
  do name.textContent = `${letters.slice(0, --count).join('')}…`;
  while (count > 1 && name.getComputedTextLength() > NAME_WIDTH);
}
