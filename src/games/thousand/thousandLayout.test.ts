import { afterEach, beforeAll, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { meet } from '../../../journeys/meet';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { loadStyles } from '../../visuals/loadStyles.fixture';
import { findShown, seat } from '../cards/cardGame.fixture';
import { closeTable, type TTestTable } from '../sdk/table.fixture';
import { data, openThousand, running } from './thousand.fixture';

beforeAll(async () => {
  await loadStyles();
  document.body.classList.add('vmcl_var_set_to_mobile', 'vmcl_lobby_tab_game');
});
afterEach(closeTable);

/** A table in the longest words, on a page of this size; `bar` is what the lobby takes of it, in pixels. */
async function openLarge(width: number, height: number, bar: number, options: TTestTable) {
  await page.viewport(width, height);
  document.body.style.cssText = `position: absolute; inset: ${bar}px 0 0; height: auto; min-height: 0; --vm_h_bar: ${bar}px`;
  const table = openThousand(options);
  CELanguageConst.setCurLanguage('ru');
  table.game.updateLanguage();
  return table;
}

const edges = (selector: string): DOMRect[] => findShown(selector).map((part) => part.getBoundingClientRect());

test.each([
  [524, 206, 'torg'],
  [524, 206, 'setbet'],
  [524, 206, 'redeal'],
  [524, 272, 'setbet'],
  [756, 232, 'setbet'],
])(
  "on a phone's side (%i x %i) the question for a bid (%s) is whole and covers nobody",
  async (width, height, state) => {
    const seats = [{ deal: '8' }, { deal: '0' }, { deal: '0' }];
    const table = await openLarge(width, height, 0, running(data(`state="${state}"`, { talon: '0,0,0' }), ...seats));
    const turn = `state="${state}" min="105" max="117" step="5" write="1"`;
    table.cmd('tn_offer', seat(1, { deal: '8', turn }));
    const [question = new DOMRect()] = edges('.vmcl_ask .eo_window_base');
    const buttons = edges('.vmcl_ask button');
    expect([buttons.length, question.left >= 0]).toEqual([2, true]);
    expect(Math.max(...buttons.map((one) => one.right))).toBeLessThan(question.right);
    const others = edges('.vmcl_seat_plate, .vmcl_pts');
    expect(others.length).toBeGreaterThanOrEqual(3);
    expect(others.filter((part) => meet(part, question))).toEqual([]);
  },
);

test('a question takes no press at once, for one before it may have lain in the same place', async () => {
  const table = await openLarge(524, 272, 0, running(data('state="setbet"'), { deal: '8' }, { deal: '0' }));
  table.cmd('tn_offer', seat(1, { deal: '8', turn: 'state="setbet" min="105" max="117" step="5"' }));
  const [button] = findShown('.vmcl_ask button');
  const { left, top } = button.getBoundingClientRect();
  const isMet = (): boolean => document.elementFromPoint(left + 10, top + 10) === button;
  expect(isMet()).toBe(false);
  await expect.poll(isMet, { timeout: 5000 }).toBe(true);
});

test.each([
  [334, 454, 96],
  [375, 548, 96],
  [390, 844, 96],
  [524, 206, 0],
  [800, 280, 48],
])('on a phone (%i x %i) the signs of a golden deal stand free', async (width, height, bar) => {
  const golden = data('state="torg" gkon="1"', { talon: '0,0,0' });
  await openLarge(width, height, bar, running(golden, { deal: '8' }, { deal: '0' }, { deal: '0' }));
  const signs = edges('.vmcl_state[data-written]');
  expect(signs.length).toBe(2);
  const others = edges('.vmcl_seat_plate, .vmcl_seat_frame, .vmcl_pts, .vmcl_sys button');
  expect(others.length).toBeGreaterThanOrEqual(12);
  expect(others.filter((part) => signs.some((sign) => meet(part, sign)))).toEqual([]);
});
