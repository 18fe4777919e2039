import { afterEach, expect, test } from 'vitest';
import { gameNotice, showAtSeat } from './gameNotice';

afterEach(() => document.body.replaceChildren());

/** The notice of a seat of 100 x 100 px on a table of 400 px. */
function showAt(x: number, y: number): DOMRect {
  document.body.innerHTML = `<svg style="position: fixed; left: 0; top: 0; width: 400px; height: 100vh">
    <g transform="translate(${x} ${y})"><rect width="100" height="100"/></g></svg><div></div>`;
  const notice = gameNotice(document);
  const seat = document.querySelector('g') as SVGGElement;
  showAtSeat(notice, document.querySelector('div') as Element, seat, '7');
  const box = (notice.display() as Element).querySelector('.vmcl_tooltip')?.getBoundingClientRect() as DOMRect;
  notice.destroy();
  return box;
}

test('what a player says covers neither their clocks nor the cards below the seat in the middle', () => {
  expect(showAt(0, 0).top).toBeGreaterThan(85);
  const beside = showAt(150, 0);
  expect(beside.left).toBeGreaterThan(235);
  expect(beside.top).toBeLessThan(85);
  const low = window.innerHeight - 100;
  expect(showAt(0, low).bottom).toBeLessThan(low + 50);
});
