import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { readHandlers } from '../../mlobby/games/readHandlers';
import { CElementsConst } from '../elements/CElementsConst';
import type { Button } from '../elements/controls/Button';
import { copyTemplate } from '../elements/lobbyTemplate.fixture';
import { CEDialogs } from '../elements/windows/CEDialogs';
import { CTEvent } from '../events/CTEvent';
import { CELanguageConst } from '../language/CELanguageConst';
import { CTNode } from '../object/CTNode';
import { CEConvention } from './CEConvention';
import { CEFindConvention } from './CEFindConvention';
import { CTConventionData } from './CTConventionData';

const PARAMS = `
 <param id="places" name="Places"><v set="2" name="2"/><v set="4" name="4" add_mask="p4"/></param>
 <param id="team" name="Team" mask="p4" default="1"><v set="0" name="No"/><v set="1" name="Yes"/><v set="2" name="Maybe"/></param>
 <param id="deck" name="Deck"><v set="36" name="36"/><v set="52" name="52" set_mask="p4"/></param>
 <param id="chpr" name="Price"><v set="10" name="10"/><v set="100" name="100"/></param>
 <param id="chcn" mask="no_visible"><v set="5" name="5"/></param>
 <param id="bet" name="Bet" formul="formul_code_bet"/>`;
const file = `<data><handlers><handler id="game"><convention>${PARAMS}</convention></handler></handlers></data>`;
const params = readHandlers(file, () => null).handlers.get('game')?.m_convention ?? [];

let win: CEConvention;
let root: HTMLElement;

function open<T extends CEConvention>(Window: new (root: Element) => T): T {
  root = copyTemplate('vm_window_convention_base');
  document.body.append(root);
  const opened = new Window(root);
  win = opened;
  return opened;
}

const convention = (values: Record<string, string>): CTConventionData => {
  const data = new CTConventionData();
  for (const [id, value] of Object.entries(values)) data.setParam(id, value);
  return data;
};
const valuesOf = (data: CTConventionData): Record<string, string> => Object.fromEntries(data.m_object);

const isShown = (element: Element): boolean => element.getClientRects().length > 0;
const textOf = (part: Element): string =>
  (part instanceof HTMLSelectElement ? part.selectedOptions[0]?.text : part.textContent) ?? '';

/** "Name: value value" of every row that can be seen. */
function rows(): string[] {
  return [...root.querySelectorAll('.vmcl_conv_row')].filter(isShown).map((row) => {
    const parts = [...row.querySelectorAll('select, .eo_conv_text')].filter(isShown);
    return `${row.querySelector('.eo_conv_name')?.textContent}: ${parts.map(textOf).join(' ')}`;
  });
}

function choose(name: string, value: string, part = 'eo_conv_val'): void {
  const row = [...root.querySelectorAll('.vmcl_conv_row')].find((one) => one.textContent?.startsWith(name));
  const list = row?.querySelector<HTMLSelectElement>(`.${part}`);
  const index = [...(list?.options ?? [])].findIndex((option) => option.text.trim() === value);
  if (!list || index < 0) throw new Error(`No ${name} ${value}`);
  list.selectedIndex = index;
  list.dispatchEvent(new Event('change'));
}

const press = (part: string): void => {
  root.querySelector(`.${part}`)?.dispatchEvent(new MouseEvent('click', { bubbles: true }));
};

beforeEach(() => CTEvent.initMOUSE_CLICK(false));

afterEach(() => {
  win.destroy();
  root.remove();
  CELanguageConst.m_languages.clear();
});

test('choices open, force and close the rows below them, and come back as they were', () => {
  open(CEConvention).initConvention(params);
  expect(rows()).toEqual(['Places: 2', 'Deck: 36', 'Price: 10', 'Bet: 50']);
  choose('Places', '4');
  choose('Team', 'Maybe');
  choose('Price', '100');
  expect(rows()).toEqual(['Places: 4', 'Team: Maybe', 'Deck: 52', 'Price: 100', 'Bet: 500']);
  choose('Places', '2');
  expect(valuesOf(win.getValue())).toEqual({ places: '2', deck: '52', chpr: '100', chcn: '5' });
  choose('Places', '4');
  expect(rows()[1]).toBe('Team: Maybe');
  expect(win.isDefault()).toBe(false);
  press('eo_conv_def');
  expect([win.isDefault(), rows()[0]]).toEqual([true, 'Places: 2']);
});

test('the first condition has the focus, and Enter agrees to all as they are', async () => {
  open(CEConvention).initConvention(params);
  const agree = vi.fn();
  win.addEventListener(CElementsConst.EVENT_OK, CTEvent.CBind(null, agree));
  new CEDialogs(document.body.appendChild(document.createElement('div'))).addChild(root);
  expect(document.activeElement).toBe(root.querySelector('select'));
  await userEvent.keyboard('{Enter}');
  expect(agree).toHaveBeenCalledOnce();
});

test('an open window follows the language and keeps what was chosen', () => {
  const text = (id: string, ru: string, en: string): string => `<text id="${id}"><ru>${ru}</ru><en>${en}</en></text>`;
  const texts = text('LOBBY_TABLE_CREATE', 'Создать', 'Create') + text('Places', 'Места', 'Seats');
  CELanguageConst.parsingLanguage(new CTNode(`<texts>${texts}</texts>`));
  open(CEConvention).initConvention(params);
  choose('Места', '4');
  CELanguageConst.m_type_language = 'en';
  win.updateTexts();
  expect([root.querySelector('.vm_eo_name_view')?.textContent, rows()[0]]).toEqual(['Create', 'Seats: 4']);
  CELanguageConst.m_type_language = 'ru';
});

test('a table that can only be read shows its values, known or not', () => {
  open(CEConvention).initConvention(params, false, true);
  win.setValue(convention({ places: '4', team: '0', deck: '24', chpr: '10', chcn: '3' }));
  expect(rows()).toEqual(['Places: 4', 'Team: No', 'Deck: 24', 'Price: 10', 'Bet: 30']);
  const parts = ['eo_conv_def', 'eo_conv_key', 'vm_eo_cancel_view'].map((part) => root.querySelector(`.${part}`));
  expect(parts.filter((part) => part && isShown(part))).toEqual([]);
});

test('a value that only other games offer is called as there', () => {
  const text = '<text id="deck_24_prefix_convention"><ru>24 карты</ru></text>';
  CELanguageConst.parsingLanguage(new CTNode(`<texts>${text}</texts>`));
  open(CEConvention).initConvention(params, false);
  win.setValue(convention({ places: '4', deck: '24' }));
  expect(rows()).toContain('Deck: 24 карты');
});

test.each([
  ['', false],
  ['пароль', false],
  ['a b', false],
  ['a'.repeat(65), false],
  ['abc1', true],
])('the password %j is good: %s', (key, good) => {
  open(CEConvention).initConvention(params, true, true);
  const heard: string[] = [];
  win.addEventListener(
    CElementsConst.EVENT_OK,
    CTEvent.CBind(null, () => heard.push(win.getKey())),
  );
  root.querySelector<HTMLElement>('.eo_checkbox_input')?.click();
  const input = root.querySelector<HTMLInputElement>('.eo_conv_key');
  if (input) input.value = key;
  press('vm_eo_ok_view');
  expect([heard, root.isConnected]).toEqual(good ? [[key], false] : [[], true]);
});

test('a search writes on its button what the present choice costs', () => {
  const show = (ok: Button | null, { m_object: wishes }: CTConventionData) =>
    ok?.display()?.append(`: ${wishes.get('chpr_to') ?? 'any'}`);
  const find = open(
    class extends CEFindConvention {
      constructor(part: Element) {
        super(part, show);
      }
    },
  );
  const label = (): string | undefined => root.querySelector('.vm_eo_ok_view')?.textContent?.replace(/.*: /, '');
  find.initConvention(params);
  expect(label()).toBe('any');
  choose('Price', '10', 'eo_conv_val2');
  expect(label()).toBe('10');
});

test('a search leaves out what may be anything', () => {
  const find = open(CEFindConvention);
  find.initConvention(params);
  find.setKind(3);
  press('eo_conv_def');
  expect([valuesOf(find.getValue()), find.getKind()]).toEqual([{}, 0]);
  choose('Places', '4');
  choose('Price', '100');
  choose('Price', '10', 'eo_conv_val2');
  expect(valuesOf(find.getValue())).toEqual({ places: '4', chpr_from: '10', chpr_to: '10' });
  find.setKind(2);
  const heard: unknown[] = [];
  find.addEventListener(
    CElementsConst.EVENT_CHANGE,
    CTEvent.CBind(null, (event: CTEvent<CTConventionData>) => heard.push(valuesOf(event.context), find.getKind())),
  );
  press('vm_eo_ok_view');
  expect(heard).toEqual([{ places: '4', chpr_from: '10', chpr_to: '10' }, 2]);
});
