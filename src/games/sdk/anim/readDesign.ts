import type { Rectangle } from '../../../overall/object/Rectangle';
import { CVObject } from '../../../visuals/CVObject';
import { EBase } from '../../../visuals/EBase';

/** Takes the area in which an element draws from its template, and the mark of that area out of it. */
export function readDesign(display: Element | null, area: Rectangle): void {
  const design = CVObject.getElementObj<Element>(display, 'eo_design_view');
  if (!(design instanceof SVGElement)) return;
  for (const name of ['x', 'y', 'width', 'height'] as const) area[name] = EBase.getAttribute(design, name, area[name]);
  CVObject.removeChildLUL(design);
}
