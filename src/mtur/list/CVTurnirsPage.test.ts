import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { CTBaseConst } from '../../base/CTBaseConst';
import type { TestLobby } from '../../base/TestLobby';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTHandlerData } from '../../overall/struct/games/CTHandlerData';
import { CTTitle } from '../../overall/struct/navigator/CTTitle';
import { openLobby, openTab, parseTur, texts, turXml } from '../turnirs.fixture';
import { DAY_FILTRS, gameFiltrs } from './TFiltrData';

let club: TestLobby;

beforeEach(() => {
  club = openLobby();
});

afterEach(() => {
  CELanguageConst.setCurLanguage('ru');
  vi.restoreAllMocks();
  vi.useRealTimers();
  club.destroy();
});

const names = (): string[] => texts('.eo_tur_name');
// biome-ignore lint/performance/useDomNodeTextContent: hidden parts must not count
const panel = (): string => club.find('.eo_list_tool')?.innerText ?? '';
const part = (row: number, name: string): HTMLElement =>
  document.querySelectorAll<HTMLElement>(`.vmcl_tur .${name}`)[row];
const offered = (block: Element | null): string[] =>
  [...(block?.querySelectorAll<HTMLElement>('button:enabled') ?? [])]
    .filter((button) => button.offsetParent)
    .map((button) => button.classList[0]);

async function open(...turs: string[]): Promise<void> {
  await openTab(club, 'turnirs');
  club.account.answer('in_turs', `<ok><turs>${turs.join('')}</turs></ok>`);
}

function choose(filter: string, index: number): void {
  const box = club.find(`.eo_f_${filter} select`) as HTMLSelectElement;
  box.selectedIndex = index;
  box.dispatchEvent(new Event('change'));
}

test('open tournaments come first, then announced ones, then those that are over, the latest first', async () => {
  const at = (hour: number) => `2026-03-14 ${hour}:00`;
  await open(turXml(1, { stid: 1, dstr: at(23) }), turXml(2, { stid: 1, dstr: at(22) }), turXml(3), turXml(4));
  club.account.answer(
    'history',
    `<ok><turs>${turXml(5, { stid: 6, dstr: at(9) })}${turXml(6, { stid: 7 })}</turs></ok>`,
  );
  club.account.push('/broadcast/tur_runtur', turXml(7, { stid: 5, dstr: at(20) }));
  expect(names()).toEqual(['T7', 'T4', 'T3', 'T2', 'T1', 'T6', 'T5']);
  CELanguageConst.setCurLanguage('en');
  expect([names()[0], texts('.eo_tur_state')[0], texts('.eo_f_data option')[1]]).toEqual([
    'E7',
    'In progress',
    'Today',
  ]);
});

test('a tournament that ends is listed once, whatever else tells of it', async () => {
  await open(turXml(1), turXml(2));
  club.account.push('/turnirs/turupd', turXml(2, { stid: 6 }));
  club.account.push('/broadcast/tur_end', turXml(1, { stid: 6 }));
  club.account.push('/turnirs/tursupd', `<turs>${turXml(1, { stid: 6, pls: 3 })}</turs>`);
  club.account.answer('history', `<ok><turs>${turXml(1, { stid: 6 })}${turXml(2, { stid: 6 })}</turs></ok>`);
  club.account.push('/turnirs/turdel', '<tur id="1"/>');
  expect(names()).toEqual(['T2', 'T1']);
});

test('after a look at another tab the list knows what has ended meanwhile', async () => {
  await open(turXml(1), turXml(2));
  club.view.setActiveTab('games');
  club.account.push('/broadcast/tur_end', turXml(2, { stid: 6 }));
  club.view.setActiveTab('turnirs');
  expect(names()).toEqual(['T1', 'T2']);
});

test.each([
  [1, ['eo_info']],
  [3, ['eo_info', 'eo_view', 'eo_play']],
  [4, ['eo_info', 'eo_view']],
  [6, []],
])('in the state %i row and panel offer %j', async (stid, buttons) => {
  await open(turXml(1, { stid }));
  part(0, 'eo_elm').click();
  expect([offered(part(0, 'eo_tur_buttons')), offered(club.find('.eo_tool_buttons'))]).toEqual([buttons, buttons]);
});

test('a row’s button first chooses the row and says so, then acts; a double click watches what can’t be joined', async () => {
  await open(turXml(1), turXml(2, { stid: 5 }));
  part(1, 'eo_play').click();
  expect(texts('.vmcl_heard')).toEqual([expect.stringContaining('«T1»')]);
  expect([club.account.waiting(), panel()]).toEqual([['history'], expect.stringContaining('Взнос')]);
  part(1, 'eo_play').click();
  expect(String(club.account.sent.at(-1)?.request)).toBe('<tur handle="durak_podkidnoyturs" id="1"/>');
  club.account.answer('in_turnir', '<error/>', 1);
  club.find('.vm_eo_ok_view')?.click();
  await userEvent.dblClick(part(0, 'eo_elm'));
  expect(String(club.account.sent.at(-1)?.request)).toBe('<tur handle="durak_podkidnoyturs" id="2" watch="yes"/>');
});

test('on a phone two quick taps on a row only choose it', async () => {
  vi.spyOn(CTBaseConst, 'isMobilDevice').mockReturnValue(true);
  await open(turXml(1), turXml(2));
  const before = club.account.sent.length;
  await userEvent.dblClick(part(1, 'eo_elm'));
  expect([texts('.cl_active .eo_tur_name'), club.account.sent.length]).toEqual([['T1'], before]);
});

test('the choice follows its tournament, and ends when that leaves the list', async () => {
  await open(turXml(1), turXml(2));
  part(0, 'eo_elm').click();
  club.account.push('/turnirs/turupd', turXml(3));
  expect(texts('.cl_active .eo_tur_name')).toEqual(['T2']);
  club.account.push('/turnirs/turdel', '<tur id="2"/>');
  expect([texts('.cl_active .eo_tur_name'), offered(club.find('.eo_tool_buttons'))]).toEqual([[], []]);
  expect(panel()).toContain('Выберите турнир');
  CELanguageConst.setCurLanguage('en');
  expect(panel()).toContain('Choose a tournament');
});

test('the panel names the winners of a finished tournament, and says why one was cancelled', async () => {
  const results = '<results><usr vs="1,41,%3Cb%3EAnn,1"/><usr vs="3,43,Cid,1"/></results>';
  await open(turXml(2, { stid: 6, pls: 8 }, results), turXml(1, { stid: 7 }, results));
  part(0, 'eo_elm').click();
  expect(panel()).toMatch(/^Итоги\s+Игроков: 8\s+<b>Ann\s+Cid\s*$/);
  part(1, 'eo_elm').click();
  expect(panel()).toMatch(/отменён.*возвращены\.$/);
});

test('filters are remembered together; a position that a box lacks leaves it alone', async () => {
  club.shared.saveGameData('turnirs', { other: 1, m_filtr_index: 200 + (3 << 16) });
  await open(turXml(1), turXml(2, { stid: 1 }), turXml(3, { stid: 1, name: 'nardikturs' }));
  expect([names(), document.querySelectorAll('.cl_tur_filtr_active').length]).toEqual([['T3', 'T2'], 1]);
  choose('game', 1);
  expect(names()).toEqual(['T3']);
  choose('data', 2);
  expect(club.shared.getGameData('turnirs')).toEqual({ other: 1, m_filtr_index: 1 + (2 << 8) + (3 << 16) });
  expect(texts('.eo_list_note')[0]).toContain('Измените фильтр');
});

test('a game is found by the title that holds it, and its kind by the whole word', () => {
  const group = new CTTitle('durak', CTTitle.TYPE_GROUP, null, 'table');
  group.addHandler(new CTHandlerData('durak_podkidnoy'));
  group.m_active = true;
  const other = new CTTitle('go', CTTitle.TYPE_HANDLER, new CTHandlerData('go'), 'timetable,cards');
  const passes = (name: string) => gameFiltrs([group, other]).map((entry) => entry.admits(parseTur({ name })));
  expect([passes('durak_podkidnoyturs'), passes('goturs')]).toEqual([
    [true, true, false, true],
    [true, false, true, false],
  ]);
});

test.each([
  ['2026-03-29 00:00', [true, true, false, false]],
  ['2026-03-30 23:59', [true, false, true, false]],
  ['2026-03-28 00:10', [true, false, false, true]],
  ['', [true, false, false, false]],
])('on 29 March a start at %j passes the days %j', (dstr, passes) => {
  vi.useFakeTimers({ now: new Date(2026, 2, 29, 23, 30) });
  expect(DAY_FILTRS.map((entry) => entry.admits(parseTur({ dstr })))).toEqual(passes);
});

test('a build for one game has no box of games, and lists only games that it knows', async () => {
  vi.spyOn(CTBaseConst, 'isSingleGame').mockReturnValue(true);
  await open(turXml(1), turXml(2, { name: 'goturs' }));
  expect([names(), club.find('.eo_f_game')]).toEqual([['T1'], null]);
});
