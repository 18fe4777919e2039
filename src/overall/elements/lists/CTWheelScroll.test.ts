/*
 * Sends wheel events to a text inside two nested panes and checks which pane moves, how far, and
 * whether the page's own scrolling was prevented. The panes move over several frames, so positions
 * are polled, while the prevented state is known at once. One wheel object serves all tests and is
 * switched off after each.
 */
import { afterEach, expect, test } from 'vitest';
import { CTWheelScroll } from './CTWheelScroll';

const wheel = new CTWheelScroll();

afterEach(() => {
  wheel.disableScroll(false);
  document.body.innerHTML = '';
});

/** An inner pane with 30 pixels of room at the end of an outer one with 400. */
function openPanes() {
  document.body.innerHTML = `
    <div id="outer" class="vmcl_scroll_type1" style="height: 100px; overflow: hidden">
      <div id="inner" style="height: 70px; overflow-y: auto"><p style="height: 100px; margin: 0">text</p></div>
      <div style="height: 430px"></div>
    </div>`;
  wheel.disableScroll(true);
  // Adding the same listener twice counts once, so a turn is not handled double.
  wheel.disableScroll(true);
  const [outer, inner, text] = ['#outer', '#inner', 'p'].map((path) => document.querySelector(path) as HTMLElement);
  const turn = (deltaY: number, keys: WheelEventInit = {}) => {
    const event = new WheelEvent('wheel', { deltaY, bubbles: true, cancelable: true, ...keys });
    text.dispatchEvent(event);
    return event.defaultPrevented;
  };
  return { outer, inner, turn };
}

test('the wheel scrolls the innermost pane that can still move', async () => {
  const { outer, inner, turn } = openPanes();
  expect(turn(100)).toBe(true);
  // The turn of 100 is cut to the 30 pixels of room.
  await expect.poll(() => inner.scrollTop).toBe(30);
  expect(outer.scrollTop).toBe(0);
  // The inner pane is at its end, so the outer one takes the turn, cut from 250 to 100. The pause
  // below lets a longer movement show itself.
  turn(250);
  await expect.poll(() => outer.scrollTop).toBeGreaterThanOrEqual(100);
  await new Promise((done) => setTimeout(done, 100));
  expect(outer.scrollTop).toBeLessThan(200);
  turn(-100);
  await expect.poll(() => inner.scrollTop).toBe(0);
  turn(-100);
  turn(-100);
  await expect.poll(() => outer.scrollTop).toBe(0);
  // No pane has room upward any more, yet the page must not scroll instead.
  expect(turn(-100)).toBe(true);
});

test('a modifier key or the player’s choice leaves the wheel to the page', () => {
  const { turn } = openPanes();
  expect([turn(50, { ctrlKey: true }), turn(50, { shiftKey: true }), turn(50, { altKey: true })]).not.toContain(true);
  wheel.disableScroll(false);
  expect(turn(50)).toBe(false);
});
