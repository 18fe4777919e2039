import { afterEach, beforeAll, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { meet } from '../../../journeys/meet';
import { loadStyles } from '../../visuals/loadStyles.fixture';
import { seat } from '../cards/cardGame.fixture';
import { closeTable } from '../sdk/table.fixture';
import { data, openThousand, running } from './thousand.fixture';

beforeAll(async () => {
  await loadStyles();
  document.body.classList.add('vmcl_var_set_to_mobile');
  // the table has the whole page
  document.body.style.setProperty('--vm_h_bar', '0px');
});
afterEach(closeTable);

test.each([
  [524, 206],
  [524, 272],
  [756, 232],
])("on a phone's side (%i x %i) the question for a bid is whole and covers nobody", async (width, height) => {
  await page.viewport(width, height);
  const table = openThousand(
    running(data('state="torg"', { talon: '0,0,0' }), { deal: '8' }, { deal: '0' }, { deal: '0' }),
  );
  table.cmd('tn_offer', seat(1, { deal: '8', turn: 'state="torg" min="105" max="117" step="5"' }));
  const question = document.querySelector('.vmcl_ask .eo_window_base')?.getBoundingClientRect() ?? new DOMRect();
  expect([question.width > 0, question.left >= 0, question.right <= width]).toEqual([true, true, true]);
  const seats = [...document.querySelectorAll('.vmcl_seat_plate, .vmcl_pts')].filter((part) => part.checkVisibility());
  expect(seats.length).toBeGreaterThanOrEqual(3);
  expect(seats.filter((part) => meet(part.getBoundingClientRect(), question))).toEqual([]);
});
