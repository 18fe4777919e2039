import { afterEach, beforeAll, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { meet } from '../../../journeys/meet';
import { loadStyles } from '../../visuals/loadStyles.fixture';
import { closeTable } from '../sdk/table.fixture';
import { openNardi } from './nardi.fixture';

beforeAll(async () => {
  await loadStyles();
  document.body.classList.add('vmcl_var_set_to_mobile');
  // the table has the whole page
  document.body.style.setProperty('--vm_h_bar', '0px');
});
afterEach(closeTable);

const edgesOf = (selector: string): DOMRect[] =>
  [...document.querySelectorAll(selector)]
    .filter((part) => part.checkVisibility())
    .map((p) => p.getBoundingClientRect());

test.each([
  [524, 206],
  [524, 272],
  [623, 283],
  [756, 232],
])(
  "on a phone's side (%i x %i) the buttons of the turn lie under no other, nor on the board",
  async (width, height) => {
    await page.viewport(width, height);
    const { offer } = openNardi();
    offer('brick="1" stake="2"');
    const turn = edgesOf('.vmcl_acts button');
    const others = edgesOf('.vmcl_sys button, .eo_table_view');
    expect([turn.length, others.length]).toEqual([2, 5]);
    expect(turn.filter((button) => others.some((other) => meet(button, other)))).toEqual([]);
  },
);
