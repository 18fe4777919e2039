/*
 * Drives the championships tab through a test lobby whose account answers requests and pushes
 * broadcasts by hand. Each test starts with the tab open and its first request still unanswered,
 * so a test's first `answer` serves that request. The checks read the page itself and the list of
 * waiting requests.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { TestLobby } from '../../base/TestLobby';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { HAND, openLobby, openTab, texts } from '../turnirs.fixture';

let club: TestLobby;
const style = document.createElement('style');
// Fixed heights make the scrolling predictable: two rows fill the box.
style.textContent =
  '.eo_list_turs { height: 200px; overflow: auto } .vmcl_champ { display: block; height: 100px; overflow: hidden }';

beforeEach(async () => {
  club = openLobby();
  document.head.append(style);
  await openTab(club, 'chempions');
});

afterEach(() => {
  // The language is shared by the tests, and most expected texts are Russian.
  CELanguageConst.setCurLanguage('ru');
  vi.useRealTimers();
  style.remove();
  club.destroy();
});

const rows = (): HTMLElement[] => [...document.querySelectorAll<HTMLElement>('.vmcl_champ')];
const sheet = (): string => texts('.eo_tool_text')[0];
const announce = (): void => club.account.push('/broadcast/upd_chemp', '');

function answer(count: number, more = ''): void {
  // `ctur` is the row's index, and the sheet shows one more: the row at index 1 reads 2. This
  // tells which record the sheet shows.
  const chemp = (_: unknown, index: number) => `<chemp name="${HAND}" dbegin="2026-03-01" ctur="${index}" ${more}/>`;
  club.account.answer('chempions', `<ok>${Array.from({ length: count }, chemp).join('')}</ok>`);
}

function showAgain(): void {
  club.view.setActiveGame();
  club.view.setActiveTab('chempions');
}

test('a row shows the leaders that there are, and a press its terms, in either language', () => {
  answer(2, 'uid1="41" nick1="%3Ci%3EA" uid2="0" nick2="B" uid3="43" nick3="C" cusr="9"');
  // A hidden badge has no `offsetParent`. Place 2 drops out because its uid is 0, and the first
  // nick must appear as literal text, not as markup.
  const shown = [...rows()[0].querySelectorAll<HTMLElement>('.vmcl_place')].filter((place) => place.offsetParent);
  expect([shown.map((place) => place.textContent.trim()), sheet()]).toEqual([['<i>A', 'C'], '']);
  rows()[1].click();
  expect(sheet()).toContain('Турниров: 2Уже участвовали: 9');
  CELanguageConst.setCurLanguage('en');
  expect([texts('.eo_tur_name')[0], sheet()]).toEqual([
    expect.stringMatching(/^[A-Z].*, 01\.03\.2026$/),
    expect.stringContaining('Players so far: 9'),
  ]);
});

test.each([
  ['', 'Идёт, лидеров пока нет'],
  ['uid1="41" dend="0000-00-00"', 'Идёт'],
  ['uid1="41" dend="2026-03-20 15:01"', 'Идёт'],
  ['uid1="41" dend="2026-03-20 15:00"', 'Закончен'],
])('at three in Moscow a row of %j says %j', (more, state) => {
  // This is 15:00:30 in Moscow, so an end at 15:01 is still ahead and one at 15:00 has passed. A
  // date of zeros counts as no end.
  vi.setSystemTime('2026-03-20T12:00:30Z');
  answer(1, more);
  expect(texts('.eo_champ_state')).toEqual([state]);
});

test('a change is asked for at once while the tab is shown, else at its next showing', () => {
  // Showing the tab again must not send a second request while the first is waiting.
  showAgain();
  expect(club.account.waiting()).toEqual(['chempions']);
  club.view.setActiveGame();
  // Off the page the news just marks the list as stale, and the late answer to the first request
  // must not clear that mark.
  announce();
  answer(1); // older than the change
  expect(club.account.waiting()).toEqual([]);
  club.view.setActiveTab('chempions');
  answer(2);
  announce();
  answer(3);
  showAgain();
  expect([rows().length, club.account.waiting()]).toEqual([3, []]);
});

test('an error keeps the list, and the next showing asks again', () => {
  answer(2);
  announce();
  club.account.answer('chempions', '<error/>', 1);
  expect([rows().length, texts('.eo_list_note')[0]]).toEqual([2, expect.stringContaining('не загрузился')]);
  showAgain();
  answer(0);
  expect([rows().length, texts('.eo_list_note')[0]]).toEqual([0, 'Чемпионатов пока нет.']);
});

test('rows are built as the list is scrolled; the chosen position stays while there is one', () => {
  answer(20);
  expect(rows()).toHaveLength(6);
  // Scrolling to the end brings rows in small batches, so it may take several rounds to reach
  // index 8.
  while (rows().length < 9) {
    club.find('.eo_list_turs')?.scrollTo(0, 10_000);
    club.find('.eo_list_turs')?.dispatchEvent(new Event('scroll'));
  }
  rows()[8].click();
  announce();
  // Nine records still cover index 8, so the choice survives; eight do not, and it goes with its
  // row.
  answer(9);
  expect(sheet()).toContain('Турниров: 9');
  announce();
  answer(8);
  expect([sheet(), club.find('.vmcl_champ.cl_active')]).toEqual(['', null]);
});

test('a tab of an ended session hears nothing', () => {
  // Taken before the restart, so that the news below is pushed through this account.
  const { account } = club;
  answer(1);
  club.restart();
  account.push('/broadcast/upd_chemp', '');
  expect([account.waiting(), rows()]).toEqual([[], []]);
});
