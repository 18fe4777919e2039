import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { loadStyles } from '../../../visuals/loadStyles.fixture';
import { CTConvParam } from '../../convention/CTConvParam';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTHandlerData } from '../../struct/games/CTHandlerData';
import { CElementsConst } from '../CElementsConst';
import { copyTemplate } from '../lobbyTemplate.fixture';
import { CVListTables } from './CVListTables';
import { CVTurListTables } from './CVTurListTables';

const ROW = 56;
let list: CVListTables;
let root: HTMLElement;
const heard: string[] = [];

const rows = (): HTMLElement[] => [...root.querySelectorAll<HTMLElement>('.vmcl_tr')];
const numbers = (): string[] => rows().map((row) => row.querySelector('.eo_num')?.textContent ?? '');
const scroll = (): HTMLElement => root.querySelector('.eo_tab_rows') as HTMLElement;
const nextFrame = (): Promise<unknown> =>
  new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
const press = (row: number, part: string): void => {
  rows()
    [row].querySelector<HTMLElement>(`.${part}`)
    ?.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
};

function open<T extends CVListTables>(view: T): T {
  root = copyTemplate('VM_lobby_list_rooms').querySelector('.eo_tables_list') as HTMLElement;
  root.insertAdjacentHTML(
    'beforeend',
    `<style>.vmcl_tr { height: ${ROW}px } .eo_tab_rows { height: 560px; overflow: auto }</style>`,
  );
  document.body.append(root);
  view.create(root);
  view.init();
  for (const type of ['ITEM_CHANGE', 'TABLE_PLAY', 'TABLE_VIEW', 'TABLE_INFO', 'TABLE_CREATE'] as const) {
    const record = CTEvent.CBind(null, (event: CTEvent) => heard.push(`${type} ${event.context}`));
    view.addEventListener(CElementsConst[`EVENT_${type}`], record);
  }
  return view;
}

/** Two places, as many players, as many watchers as told; null: nobody may watch. */
function put(id: string, players = 1, see: boolean | null = false, closed = false): void {
  list.setEl(id, 2, players, [3, 0], 0, 0, see, 1500, false, closed, false, false, 'quick');
}

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  heard.length = 0;
  list = open(new CVListTables());
});

afterEach(() => {
  list.destroy();
  root.remove();
  vi.restoreAllMocks();
});

test('a row shows number, bet, times and one icon for each seat', async () => {
  list.setEl('345', 5, 2, [2, 0], 1, 1, true, 1500, true, false, true, false, '30 s');
  await nextFrame();
  const [row] = rows();
  expect(['eo_num', 'eo_bet', 'eo_conv'].map((name) => row.querySelector(`.${name}`)?.textContent)).toEqual([
    '№345',
    '1.5\u00a0K',
    '30 s',
  ]);
  const seats = [...(row.querySelector('.eo_places')?.children ?? [])].map((seat) => [
    seat.classList[0].split('players_')[1],
    seat.firstElementChild?.getAttribute('xlink:href')?.split('item_')[1],
  ]);
  expect(seats).toEqual([
    ['grate2', 'play'],
    ['busy', 'play'],
    ['busy', 'play'],
    ['leave', 'play_contur'],
    ['free', 'play_contur'],
  ]);
  const shown = (name: string): boolean => row.querySelector<HTMLElement>(`.${name}`)?.style.display !== 'none';
  expect(['eo_see', 'eo_lock', 'eo_frnd', 'eo_frnd_soc', 'eo_play', 'eo_view'].map(shown)).toEqual([
    true,
    true,
    true,
    false,
    true,
    true,
  ]);
});

test.each([
  ['a full table', 2, false, false, [false, true]],
  ['a table where a closed game runs', 1, false, true, [false, true]],
  ['a table that nobody may watch', 1, null, false, [true, false]],
])('%s offers only what can be done there', async (_name, players, see, closed, want) => {
  put('1', players, see, closed);
  await nextFrame();
  const buttons = ['eo_play', 'eo_view'].map((name) => rows()[0].querySelector<HTMLElement>(`.${name}`));
  expect(buttons.map((button) => button?.style.display !== 'none')).toEqual(want);
});

test('above the tables their coins are called as in the conditions of the game', () => {
  vi.spyOn(CELanguageConst, 'getLanguageStr').mockImplementation((key) => key);
  const poker = new CTHandlerData('pokers_texas');
  poker.m_convention.push(Object.assign(new CTConvParam(), { m_id: 'bet', m_name: 'BUY_IN' }));
  const heads = [poker, new CTHandlerData('shahmati')].map((game) => {
    list.setGame(game);
    list.updateLanguage();
    return root.querySelector('.eo_tab_head .eo_bet')?.textContent;
  });
  expect(heads).toEqual(['BUY_IN', 'LOBBY_NAME_BET']);
});

test('a button is called by the word on it, a mere icon by its tooltip', async () => {
  put('7');
  await nextFrame();
  const buttons = ['eo_play', 'eo_info'].map((name) => rows()[0].querySelector(`.${name}`));
  expect(buttons.map((button) => button?.hasAttribute('aria-label'))).toEqual([false, true]);
});

test('on an upright phone long conditions and a friend’s heart leave the seats in one line', async () => {
  await loadStyles(root);
  await page.viewport(320, 640);
  root.classList.add('vmcl_var_set_to_mobile');
  const conditions = '1 min a turn · 30 min reserve · in pairs';
  list.setEl('345', 4, 1, [0, 0], 1, 0, false, 50, false, false, false, false, conditions);
  await nextFrame();
  const seats = [...root.querySelectorAll('.eo_places > *')];
  expect(seats).toHaveLength(4);
  expect(new Set(seats.map((seat) => seat.getBoundingClientRect().top)).size).toBe(1);
});

test('on an upright phone only a chosen table that can be watched shows the eye beside "Play"', async () => {
  await loadStyles(root);
  await page.viewport(320, 640);
  root.classList.add('vmcl_var_set_to_mobile');
  put('7');
  put('8', 1, null);
  await nextFrame();
  const eyes = (): boolean[] => rows().map((row) => row.querySelector('.eo_view')?.checkVisibility() ?? false);
  press(0, 'eo_elm');
  expect(eyes()).toEqual([true, false]);
  press(1, 'eo_elm');
  expect(eyes()).toEqual([false, false]);
});

test('every press names its table', async () => {
  put('7');
  put('8');
  await nextFrame();
  press(1, 'eo_elm');
  press(0, 'eo_play');
  press(0, 'eo_view');
  press(1, 'eo_info');
  expect(heard).toEqual([
    'ITEM_CHANGE 8',
    'TABLE_PLAY 7',
    'ITEM_CHANGE 7',
    'TABLE_VIEW 7',
    'ITEM_CHANGE 8',
    'TABLE_INFO 8',
  ]);
  expect(list.getSelectedId()).toBe('8');
});

test('a chosen table that leaves takes the choice with it, and its row does nothing more', async () => {
  put('7');
  put('8');
  await nextFrame();
  scroll().dispatchEvent(new PointerEvent('pointerenter', { pointerType: 'mouse' }));
  press(0, 'eo_elm');
  list.delEl('7');
  await nextFrame();
  expect(numbers()).toEqual(['№7', '№8']);
  press(0, 'eo_elm');
  press(0, 'eo_play');
  expect(heard).toEqual(['ITEM_CHANGE 7', 'ITEM_CHANGE ']);
  expect(list.getSelectedId()).toBe('');
});

test('no row moves under the pointer, and all find their places when it has gone', async () => {
  for (const id of ['5', '6', '7']) put(id);
  await nextFrame();
  scroll().dispatchEvent(new PointerEvent('pointerenter', { pointerType: 'mouse' }));
  put('1');
  put('5', 2);
  await nextFrame();
  expect(numbers()).toEqual(['№5', '№6', '№7', '№1']);
  scroll().dispatchEvent(new PointerEvent('pointerleave', { pointerType: 'mouse' }));
  await vi.waitFor(() => expect(numbers()).toEqual(['№1', '№6', '№7', '№5']));
});

test.each([
  ['the browser shows another page', () => vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)],
  ['the lobby shows another tab', () => root.remove()],
])('tables that have gone while %s leave no shadows under the pointer that comes back', async (_, leave) => {
  for (const id of ['5', '6', '7']) put(id);
  await nextFrame();
  leave();
  list.delEl('5');
  put('1');
  vi.restoreAllMocks();
  document.body.append(root);
  scroll().dispatchEvent(new PointerEvent('pointerenter', { pointerType: 'mouse' }));
  scroll().dispatchEvent(new PointerEvent('pointermove', { pointerType: 'mouse', bubbles: true }));
  await nextFrame();
  expect(numbers()).toEqual(['№1', '№6', '№7']);
});

describe('a hand that rests', () => {
  const wait = (seconds: number): void => {
    vi.spyOn(performance, 'now').mockReturnValue(performance.now() + seconds * 1000);
  };
  const focused = (): string | null | undefined =>
    document.activeElement?.closest('.vmcl_tr')?.querySelector('.eo_num')?.textContent;

  beforeEach(async () => {
    for (const id of ['5', '6', '7']) put(id);
    await nextFrame();
  });

  test('lets the list be put in order after ten seconds', async () => {
    scroll().dispatchEvent(new PointerEvent('pointerenter', { pointerType: 'mouse' }));
    wait(9);
    list.delEl('5');
    await nextFrame();
    expect(numbers()).toEqual(['№5', '№6', '№7']);
    wait(2);
    put('1');
    await nextFrame();
    expect(numbers()).toEqual(['№1', '№6', '№7']);
  });

  test('keeps the focus on its table, and the table in view', async () => {
    await userEvent.tab();
    await userEvent.keyboard('{ArrowDown}');
    expect(focused()).toBe('№6');
    wait(11);
    for (let id = 10; id < 60; id++) put(String(id));
    put('6', 2);
    await nextFrame();
    expect([numbers().at(-1), focused()]).toEqual(['№6', '№6']);
    const [row, view] = [document.activeElement, scroll()].map((part) => part?.getBoundingClientRect());
    expect(row?.bottom).toBeLessThanOrEqual((view?.bottom ?? 0) + 1);
  });
});

test('two thousand tables stand in the list, and only those near the eye on the page', async () => {
  for (let id = 1; id <= 2000; id++) put(String(id));
  await nextFrame();
  expect(scroll().scrollHeight).toBe(2000 * ROW);
  scroll().scrollTop = 1000 * ROW;
  await nextFrame();
  const top = scroll().getBoundingClientRect().top;
  const shown = rows().find((row) => row.getBoundingClientRect().top >= top);
  expect(shown?.querySelector('.eo_num')?.textContent).toBe('№1001');
  expect(rows().length).toBeLessThan(60);
  // tables that come above push nothing away
  for (const id of ['0', '2001']) put(id);
  await nextFrame();
  expect(shown?.getBoundingClientRect().top).toBeCloseTo(top, 0);
});

test('an empty room says so once its tables have come', async () => {
  const empty = root.querySelector('.eo_tab_empty') as HTMLElement;
  list.setWait(true);
  expect(empty.style.display).toBe('none');
  list.setWait(false);
  expect(empty.style.display).toBe('');
  empty.querySelector<HTMLElement>('.eo_b_create')?.click();
  put('1');
  expect([empty.style.display, heard[0]]).toEqual(['none', 'TABLE_CREATE null']);
});

test('a tournament shows the tables of its step and the next one', async () => {
  list.destroy();
  root.remove();
  const tables = open(new CVTurListTables());
  list = tables;
  tables.initStep(8, 4);
  tables.setEl('1', 2, 2, [1, 1], 0, 0, false, 8, true, false, false, 17);
  tables.setEl('2', 2, 2, [1, 1], 0, 0, false, 16, false, false, false, 18);
  await nextFrame();
  expect(numbers()).toEqual(['№17']);
  tables.initStep(8, 4);
  await nextFrame();
  expect(numbers()).toEqual(['№17']);
  tables.initStep(4, 2);
  await nextFrame();
  expect(numbers()).toEqual([]);
});
