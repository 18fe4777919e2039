import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  initTemplateHTML,
  insertTemplateHTML,
  insertTemplateSVG,
  loadSVG,
  loadSVGList,
  printSVG,
  settings,
} from './preview';

const SVG = '<svg xmlns="http://www.w3.org/2000/svg">';

function parse(svg: string): Element {
  return new DOMParser().parseFromString(`${SVG}${svg}</svg>`, 'text/xml').documentElement;
}

function print(svg: string): HTMLElement {
  const view = document.createElement('div');
  printSVG(parse(svg), view);
  return view;
}

const cards = (view: ParentNode): string[] =>
  [...view.querySelectorAll('.div_inner_svg_element')].map((card) => card.firstChild?.textContent ?? '');

beforeEach(() => {
  vi.spyOn(window, 'alert').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(console, 'log').mockReturnValue();
});
afterEach(() => {
  settings.fg_visible = true;
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

test('cards nest like their elements and say what an element tells about itself', () => {
  const view = print(
    '<g id="a1"><symbol id="a2" viewBox="0 0 9 9"><desc>a dot</desc></symbol></g><linearGradient id="a3"/>',
  );
  expect(view.querySelector('.div_inner_svg_element .div_inner_svg_element h5')?.textContent).toBe('a2');
  expect(view.textContent).toContain('viewBox="0 0 9 9"');
  expect(view.querySelector('.cl_desc')?.textContent).toBe('a dot');
  const widths = [...view.querySelectorAll('.cl_svg_container')].map((box) => box.getAttribute('width'));
  expect(widths).toEqual(['110', '110', '60']);
});

test('without groups their content still shows, and every id used again is reported', () => {
  settings.fg_visible = false;
  const view = print('<g id="b1"><symbol id="b2"/></g><path id="b1"/><path id="b1"/>');
  expect(cards(view)).toEqual(['b2']);
  expect(vi.mocked(alert).mock.calls).toEqual([["Dublicate id = 'b1'"], ["Dublicate id = 'b1'"]]);
});

test('a library stands in the page when the call returns; a missing one is reported', () => {
  loadSVG('/sketch/libs/domino_sprite.svg', false);
  expect(document.querySelector('#my_content_svg_1234321112 #vm_lib_domino_die_1')).toBeInstanceOf(SVGElement);
  expect(document.getElementById('my_view_content_svg_4324321124')).toBeNull();
  loadSVG('/sketch/libs/none.svg');
  expect(console.error).toHaveBeenCalledWith(expect.stringMatching(/^404: /));
});

test('the libraries of a game are those of its list', () => {
  document.body.innerHTML = '<ul id="vm_svg_libs_list"><li>/sketch/libs/table_poker_sprite.svg</li><li> </li></ul>';
  loadSVGList();
  expect(document.getElementById('vm_lib_table_poker_coins1')).not.toBeNull();
});

test.each([
  ['domino_kozel', '.eo_container_game_domino_basar_svg'],
  ['pokers_draw', '.eo_container_game_suit_window, .eo_container_game_buttons, .eo_test_dialog_layer'],
  ['shahmati', '.eo_container_window_select'],
])('the preview of %s shows what the client puts in at %s', async (game, places) => {
  const frame = document.body.appendChild(document.createElement('iframe'));
  frame.src = `/sketch/games/${game}/${game}.html`;
  await new Promise((onload) => Object.assign(frame, { onload }));
  const parts = [...(frame.contentDocument?.querySelectorAll(places) ?? [])];
  expect(parts.length).toBeGreaterThan(0);
  expect(parts.filter((part) => part.childElementCount === 0)).toEqual([]);
});

test('templates leave the page and come back as copies without ids, each in its kind of element', () => {
  document.body.innerHTML = `
    <div id="vm_game_html_temlates"><b id="t1">1</b><b id="t1">2</b><i></i>
      ${SVG.replace('>', ' id="vmid_game_svg_temlates">')}<g id="t2"/></svg></div>
    <p class="eo_a"></p><p class="eo_a"></p>${SVG}<g class="eo_a"/></svg>`;
  initTemplateHTML();
  expect(document.getElementById('vm_game_html_temlates')?.childNodes).toHaveLength(0);
  insertTemplateSVG('t2', 'eo_a');
  expect(document.querySelectorAll('.eo_a > g')).toHaveLength(1);
  insertTemplateHTML('t1', 'eo_a');
  expect([...document.querySelectorAll('p.eo_a')].map((place) => place.innerHTML)).toEqual(
    Array(2).fill('<b id="">1</b>'),
  );
});
