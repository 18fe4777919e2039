import { EBase } from '../../../visuals/EBase';
import { CTAnimDataCard } from './CTAnimDataCard';
import type { CTAnimElement } from './CTAnimElement';
import { between, isResized, moveLineSize } from './moveLine';

/** The motion of a card: it flies, grows or shrinks, and at half time it has turned its other face up. */
export function flightLine(elapsed: number, element: CTAnimElement): void {
  const data = element.getData();
  if (data instanceof CTAnimDataCard && data.obj instanceof SVGElement && isTurned(data)) {
    turnOver(data, data.obj, element.getProgress(elapsed));
  }
  moveLineSize(elapsed, element);
}

function isTurned({ id, idbegin }: CTAnimDataCard): boolean {
  return idbegin >= 0 && idbegin !== id;
}

/** The start face narrows to nothing, then the end face widens. */
function turnOver(data: CTAnimDataCard, sprite: SVGElement, t: number): void {
  const { begin, end } = data;
  if (t < 0.5) {
    const width = isResized(begin, end) ? between(begin.width, end.width, t) : begin.width;
    EBase.setAttribute(sprite, 'width', width * (0.5 - t) * 2);
    return;
  }
  const face = data.getNameHref();
  if (sprite.getAttribute('href') !== face) EBase.setAttributeHref(sprite, face);
  EBase.setAttribute(sprite, 'width', begin.width * (t - 0.4999) * 2);
}
