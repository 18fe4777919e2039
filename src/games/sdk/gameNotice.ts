import { CESwimUot } from '../../overall/elements/windows/CESwimUot';
import { Point } from '../../overall/object/Point';
import { EBase } from '../../visuals/EBase';

/** Milliseconds for which a notice is fully visible. */
export const NOTICE_TIME = 2000;

/**
 * A notice in the colours of the table, which the pointer does not hold. Its owner destroys it, and says its words to
 * those who listen.
 */
export function gameNotice(doc: Document, time = NOTICE_TIME): CESwimUot {
  const notice = new CESwimUot(doc);
  notice.init(false, false, time, Number.NaN, Number.NaN, 1);
  notice.setClassName('vmcl_tooltip_color_game');
  notice.displayHTML()?.setAttribute('aria-hidden', 'true');
  return notice;
}

/**
 * Shows what the player of a seat says. In the upper half it leaves the clocks in view, and beside the seat in the middle
 * also the cards that lie below.
 */
export function showAtSeat(notice: CESwimUot, layer: Element, seat: SVGGraphicsElement, text: string): void {
  const { width, height } = seat.getBBox();
  const toPage = (x: number, y: number): Point => EBase.localToGlobal(seat, new Point(width * x, height * y));
  const [middle, edge] = [toPage(0.5, 0.5), toPage(1, 0.5)];
  const table = (seat.ownerSVGElement as Element).getBoundingClientRect();
  const isInMiddle = Math.abs(table.left + table.width / 2 - middle.x) < edge.x - middle.x;
  const isLower = middle.y * 2 > seat.ownerDocument.documentElement.clientHeight;
  if (isLower) notice.showCoord(layer, middle, text, Number.NaN, -1);
  else if (isInMiddle) notice.showCoord(layer, toPage(0.85, 0.4), text, 1, 1);
  else notice.showCoord(layer, toPage(0.5, 0.85), text, Number.NaN, 1);
  stepAside(notice);
}

/** Moves a notice that was just shown towards the middle of the page, until it covers no other notice of its layer. */
function stepAside(notice: CESwimUot): void {
  const root = notice.display() as HTMLElement;
  const boxOf = (one: Element): DOMRect => (one.firstElementChild ?? one).getBoundingClientRect();
  const others = [...(root.parentElement?.children ?? [])].filter((one) => one !== root);
  if (others.length === 0) return;
  const box = boxOf(root);
  const way = box.top + box.bottom < root.ownerDocument.documentElement.clientHeight ? 1 : -1;
  let shift = 0;
  for (const { left, right, top, bottom } of others.map(boxOf).sort((a, b) => way * (a.top - b.top))) {
    const isCovered = left < box.right && right > box.left && top < box.bottom + shift && bottom > box.top + shift;
    if (isCovered) shift = way > 0 ? bottom - box.top : top - box.bottom;
  }
  if (shift) root.style.top = `${Number.parseFloat(root.style.top) + shift}px`;
}
