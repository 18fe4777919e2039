import { afterEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { CEButtonOrder } from './CEButtonOrder';
import { CECardVzyatka } from './CECardVzyatka';
import { CELight } from './CELight';
import { openDrawing, partOf } from './tableElements.fixture';

afterEach(() => document.body.replaceChildren());

const isShown = (part: Element) => CVObject.getVisibleD(part);

test('lamps are found up to the first gap, and light one by one', () => {
  const group = partOf(
    openDrawing(`<g class="eo_light">${[0, 1, 3].map((i) => `<g class="eo_light_${i}"/>`).join('')}</g>`),
    'eo_light',
  );
  const light = new CELight(group);
  for (const index of [1, 3, -1, 10]) light.show(index);
  expect([...group.children].map(isShown)).toEqual([false, true, true]);
  light.show(1, false);
  expect(isShown(group.children[1])).toBe(false);
});

test.each([
  [0, 0, ''],
  [3, 3, '3'],
  [10, 10, '10'],
  [12, 10, '12'],
])('a counter of %i tricks shows %i marks and "%s" on the last', (count, marks, text) => {
  const all = Array.from({ length: 10 }, (_, i) => `<g class="eo_vzyatka_${i + 1}" x="${i * 8}" y="4"/>`).join('');
  const group = partOf(openDrawing(`<g class="eo_list">${all}<text class="eo_text"/></g>`), 'eo_list');
  const counter = new CECardVzyatka(group);
  counter.setCount(5);
  counter.setCount(count);
  const number = group.lastElementChild as Element;
  expect([...group.children].slice(0, 10).filter(isShown)).toHaveLength(marks);
  expect([number.textContent, isShown(number)]).toEqual([text, count > 0]);
  if (count) expect(number.getAttribute('x')).toBe(String((marks - 1) * 8));
});

test('a suit button shows its suit, tells it, and has a name while it is enabled', () => {
  const signs = ['piki', 'tref', 'bubi', 'chervi'].map((sign) => `<g class="eo_${sign}"/>`).join('');
  const group = partOf(
    openDrawing(`<g class="vmcl_bid"><g class="eo_order">${signs}</g><text class="eo_text"/></g>`),
    'vmcl_bid',
  );
  const button = new CEButtonOrder(group);
  const seen = vi.fn();
  button.addEventListener(
    CTEvent.EVENT_CLICK,
    CTEvent.CBind(null, (event: CTEvent) => seen(event.context)),
  );
  button.setText('7');
  button.setMasti(4);
  expect([...(group.firstElementChild?.children ?? [])].map(isShown)).toEqual([false, false, false, true]);
  button.setName('7 of hearts');
  expect(group.getAttribute('aria-label')).toBe('7 of hearts');
  group.dispatchEvent(new MouseEvent(CTEvent.MOUSE_CLICK));
  button.enabled = false;
  expect([button.isEnable(), group.hasAttribute('tabindex')]).toEqual([false, false]);
  button.destroy();
  group.dispatchEvent(new MouseEvent(CTEvent.MOUSE_CLICK));
  expect(seen.mock.calls).toEqual([[4]]);
});
