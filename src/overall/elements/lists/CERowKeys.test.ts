/*
 * Presses real keys in a browser and checks which element has the focus afterwards. The first
 * table walks a list of 500 rows, which the hooks build before every test with the focus on row 3
 * and destroy after it. The second puts a grid of eight buttons beside that list and gives it its
 * own key handler.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { CEListElement, type TEid } from './CEListElement';
import { CELongList } from './CELongList';
import { CERowKeys } from './CERowKeys';

/** Like a player's row, it shows its button only while it has the focus. */
class TestRow extends CEListElement {
  override initData(eid: TEid, data: unknown): boolean {
    const row = this.getElement();
    // The button is written only when the row takes another id. Writing it again on a redraw would
    // remove a focused button and drop the focus.
    if (row.id !== `row${eid}`) row.innerHTML = `<button class="bet" id="bet${eid}"></button>`;
    Object.assign(row, { id: `row${eid}`, className: 'row', tabIndex: 0 });
    return super.initData(eid, data);
  }
}

let list: CELongList<number>;

beforeEach(() => {
  document.body.innerHTML = `<style>.row { height: 20px } .row:not(:focus-within) .bet { display: none }</style>
    <button id="before"></button><div style="height: 100px; overflow: auto"></div><button id="after"></button>`;
  const scroll = document.querySelector('div') as HTMLElement;
  list = new CELongList(scroll, { getKey: String, newRow: () => new TestRow(document.createElement('div')) });
  list.setRows(Array.from({ length: 500 }, (_, index) => index));
  list.render();
  document.getElementById('row3')?.focus();
});

afterEach(() => list.destroy());

// Holding ArrowUp for five repeats goes 3, 2, 1, 0 and then stays. After a Tab the focus is on
// bet3, so ArrowDown looks for the part with the same class in the next row, bet4.
test.each([
  ['{ArrowDown}{ArrowDown}{ArrowUp}', 'row4'],
  ['{ArrowUp>5/}', 'row0'],
  ['{ArrowRight}', 'row3'],
  ['{Tab}{ArrowDown}', 'bet4'],
  ['{Tab}{Tab}', 'after'],
  ['{Shift>}{Tab}{/Shift}', 'before'],
])('%s leads from the row 3 of 500 to %s', async (keys, id) => {
  await userEvent.keyboard(keys);
  expect(document.activeElement?.id).toBe(id);
  // The rows that a Tab passes over become inert and are freed by a timeout, so this has to wait
  // for it.
  await expect.poll(() => document.querySelector('[inert]')).toBeNull();
});

// The cells stand as 0 1 2, 3 4 5, 6 7, and the walk starts at 4. Right runs on from 5 to 6, a
// second Up or Down stays at 1 or 7, and Down from 5, with nothing below it, ends at 7.
test.each([
  ['{ArrowRight}{ArrowRight}', '6'],
  ['{ArrowLeft}', '3'],
  ['{ArrowUp}{ArrowUp}', '1'],
  ['{ArrowDown}{ArrowDown}', '7'],
  ['{ArrowRight}{ArrowDown}', '7'],
])('%s leads from the middle of a grid of eight to the cell %s', async (keys, text) => {
  const grid = document.body.appendChild(document.createElement('div'));
  grid.style.cssText = 'display: grid; grid-template-columns: repeat(3, 1fr)';
  grid.innerHTML = Array.from({ length: 8 }, (_, index) => `<button>${index}</button>`).join('');
  const cells = [...grid.querySelectorAll('button')];
  const walk = new CERowKeys(grid, () => cells);
  cells[4].focus();
  await userEvent.keyboard(keys);
  walk.destroy();
  expect(document.activeElement?.textContent).toBe(text);
});
