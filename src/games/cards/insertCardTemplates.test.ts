import { afterEach, expect, test } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import { CTNewGame } from '../sdk/CTNewGame';
import { closeTable, loadGame, openTable } from '../sdk/table.fixture';

afterEach(() => {
  CTBaseConst.MOBILE = false;
  closeTable();
});

/** A template, the class of its places, and the parts of our own page whose content it takes. */
type TMove = readonly [template: string, place: string, parts: string];

const SHARED: TMove = ['svg_element', 'svg_element', '.vmcl_sys'];
const SUITS: TMove = ['suit_svg', 'suit_svg', '.eo_trumps'];
const TRICKS: TMove = ['vzyatka_svg_template', 'vzyatka_svg', '[class^=eo_vsatka_list]'];
const buttons = (id: string): TMove => [`${id}_buttons`, 'buttons', '.vmcl_acts'];
const WINDOW: TMove = ['suit_window', 'suit_window', '.eo_select_win'];

/** What lies inside another part stands before it. */
const GAMES: Record<string, readonly TMove[]> = {
  bkozel: [SHARED, SUITS, TRICKS, buttons('bkozel')],
  debertz: [SHARED, SUITS, TRICKS, buttons('debertz'), WINDOW],
  stoodno: [SHARED, SUITS, buttons('stoodno'), WINDOW],
  thousand: [SHARED, SUITS, TRICKS, WINDOW],
  preference: [
    SHARED,
    ['suit_svg', 'suit_svg', '[class^=eo_order_set] .eo_order'],
    TRICKS,
    WINDOW,
    ['button_stv_svg_template', 'button_stv_svg', '.eo_oder_p_3'],
    ['button_stv_rect_svg_template', 'button_stv_rect_svg', '.eo_select_order'],
    ['win_score_svg_template', 'score_svg', '.eo_button_score'],
  ],
};

async function openGame(id: string, moves: readonly TMove[]) {
  await CTNewGame.loadCode(id);
  const files = (await loadGame(id))();
  const { page } = files;
  // a club's page has no more than the game needs
  for (const extra of page.querySelectorAll('.eo_text_hint, [class^=eo_nick]')) extra.remove();
  for (const move of moves) moveOut(page, move);
  openTable({ game: CTNewGame.creatNewGame(id) as CTBaseGame, ...files, places: 3, seats: { 1: 1, 2: 2, 3: 3 } });
  return [...document.querySelectorAll('.vmcl_table [class]')].map(({ classList, textContent }) => {
    const names = [...classList].filter((name) => !name.startsWith('eo_container'));
    return `${names.join(' ')}: ${textContent}`;
  });
}

/** Turns the content of parts into a template and leaves the parts as its places. */
function moveOut(page: Document, [id, name, selector]: TMove): void {
  const places = [...page.querySelectorAll(`#vm_game_container ${selector}`)];
  const isDrawn = places[0] instanceof SVGElement;
  const template = isDrawn ? page.createElementNS('http://www.w3.org/2000/svg', 'g') : page.createElement('div');
  template.id = `vmid_game_${id}`;
  template.append(...places[0].cloneNode(true).childNodes);
  page.getElementById(isDrawn ? 'vmid_game_svg_temlates' : 'vm_game_html_temlates')?.append(template);
  for (const place of places) {
    place.replaceChildren();
    place.classList.add(`eo_container_game_${name}`);
  }
}

test.each(Object.entries(GAMES))(
  '%s comes up whole from a page that keeps its parts as templates',
  async (id, moves) => {
    const own = await openGame(id, []);
    expect(own).toContain('eo_game_exit: Leave');
    closeTable();
    expect(await openGame(id, moves)).toEqual(own);
  },
);

test.each([
  [false, 'shared desktop all'],
  [true, 'shared all'],
])('preference, phone %s: the styles for the desktop stand before those for all', async (phone, want) => {
  await CTNewGame.loadCode('preference');
  const [sketch, templates] = [document.createElement('div'), document.createElement('div')];
  const style = (id: string, text: string): string => `<b id="vmid_game_${id}">${text} </b>`;
  sketch.innerHTML = '<div class="eo_container_game_svg_element"></div>';
  templates.innerHTML = style('styles', 'all') + style('no_mobile_styles', 'desktop') + style('svg_element', 'shared');
  CTBaseConst.MOBILE = phone;
  CTNewGame.creatNewGame('preference')?.init(sketch, new Map(), templates);
  expect(sketch.textContent.trim()).toBe(want);
});
