/** Holds the loaded libraries, so that references to their symbols resolve. */
export const HOLDER_ID = 'my_content_svg_1234321112';
/** Holds the cards. */
export const VIEW_ID = 'my_view_content_svg_4324321124';

/** An element of the page, made at its end when the page has none. */
export function pagePart(id: string): HTMLElement {
  const found = document.getElementById(id);
  return found ?? document.body.appendChild(Object.assign(document.createElement('div'), { id }));
}
