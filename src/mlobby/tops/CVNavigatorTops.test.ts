import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { configure, serveFiles } from '../../base/serveFiles.fixture';
import { TestLobby } from '../../base/TestLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { code, signIn, texts } from '../messages/messages.fixture';

const [TITLES, USERS] = ['config/tops_title.xml', 'users.xml'];
const usr = (place: number, nick: string, ch = 0, uid = 100 + place): string =>
  `<usr place="${place}" uid="${uid}" nick="${code(nick)}" icon="2" st="club" val="${900 - place}" ch="${ch}"/>`;
const crowd = Array.from({ length: 500 }, (_none, index) => usr(index + 1, 'Somebody')).join('');
const FILES = {
  [TITLES]: `<c><tops><top id="bkozel" enabled="0"/><top id="debertz" enabled="1"/><top id="nardid" enabled="1"/>
    <top id="shahmati" enabled="1"/></tops></c>`,
  [USERS]: `<tops><top code="shahmati">${crowd}</top><top code="bkozel">${usr(1, 'Off')}</top><top code="x">${usr(1, 'X')}</top>
    <top code="debertz">${usr(0, 'Never')}${usr(1, 'Old')}${usr(1, '<b>Иван', 12)}${usr(2, 'Was', -3, 5)}${usr(4, 'Gap')}</top></tops>`,
};

let club: TestLobby;
let files: Record<string, string>;
let asked: string[];

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  CELanguageConst.setCurLanguage('en');
  configure({ URL_TOP_USERS: USERS });
  files = { ...FILES };
  asked = serveFiles(club.lobby.core, files);
});

afterEach(() => {
  club.destroy();
  vi.restoreAllMocks();
});

const ROW = '.eo_list_top_users .vmcl_best';
const rows = () =>
  [...document.querySelectorAll(ROW)].map((row) => [...row.children].map((one) => one.textContent).join('|'));

async function openTops(): Promise<void> {
  club.view.setActiveTab('tops');
  await expect.poll(() => rows().length).toBeGreaterThan(0);
}

test('enabled tops with players are listed, and the first shows its places', async () => {
  await openTops();
  expect(texts('.eo_list_name_tops .eo_text, .eo_top_name')).toEqual(['Debertz', 'Chess', 'Debertz']);
  expect(rows()).toEqual(['1||<b>Иван|899|+12', '2||Was|898|-3', '4||Gap|896|']);
  expect(texts('.cl_top_change_plus, .cl_top_change_min, .cl_top_prize .eo_place')).toEqual(['1', '+12', '2', '-3']);
});

test('of a long top only some rows are drawn; the language changes the names; the files are read once', async () => {
  await openTops();
  club.find('.eo_list_name_tops > :last-child')?.click();
  CELanguageConst.setCurLanguage('ru');
  expect(texts('.cl_active_t2 .eo_text, .eo_top_name, .eo_place_hr')).toEqual(['Шахматы', 'Шахматы', 'Место']);
  expect(rows()[0]).toBe('1||Somebody|899|');
  expect(rows().length).toBeLessThan(100);
  club.view.setActiveGame();
  await openTops();
  expect(asked).toEqual([TITLES, USERS]);
});

test('an upright phone chooses the top in a box, and keeps it when it is turned', async () => {
  await openTops();
  const box = club.find('.eo_top_choice') as HTMLSelectElement;
  const turn = (vertical: boolean) => {
    for (const tab of club.view.getTabs()) tab.updateMobileVertical?.(vertical);
    return ['.eo_tops_tool', '.eo_top_name', '.eo_top_choice'].filter((part) => club.find(part)?.checkVisibility());
  };
  expect(turn(true)).toEqual(['.eo_top_choice']);
  box.selectedIndex = 1;
  box.dispatchEvent(new Event('change'));
  CELanguageConst.setCurLanguage('ru');
  expect(texts('.eo_top_choice option')).toEqual(['Деберц', 'Шахматы']);
  expect(rows()[0]).toBe('1||Somebody|899|');
  expect(turn(false)).toEqual(['.eo_tops_tool', '.eo_top_name']);
  expect(texts('.cl_active_t2 .eo_text, .eo_top_name')).toEqual(['Шахматы', 'Шахматы']);
  club.find('.eo_list_name_tops > :first-child')?.click();
  expect(box.selectedIndex).toBe(0);
});

test.each([
  [TITLES, undefined],
  [TITLES, '<c/>'],
  [USERS, undefined],
  [USERS, '<html>oops'],
])('after %s came as %s, the next showing asks again', async (path, text) => {
  Object.assign(files, { [path]: text });
  club.view.setActiveTab('tops');
  await expect.poll(() => asked).toContain(path);
  expect(rows()).toEqual([]);
  Object.assign(files, FILES);
  club.view.setActiveGame();
  await openTops();
});

test('a club without rankings shows an empty tab and is asked for none', async () => {
  configure({});
  club.view.setActiveTab('tops');
  await expect.poll(() => asked).toEqual([TITLES]);
  await new Promise((resolve) => setTimeout(resolve));
  expect([asked, rows()]).toEqual([[TITLES], []]);
});

test('a guest who presses a player is asked to sign in, and then finds the own row marked and up to date', async () => {
  await openTops();
  club.find(ROW)?.click();
  expect(club.view.m_win_authorization).not.toBeNull();
  signIn(club);
  club.view.onUpdateProfile();
  expect(texts(`${ROW}.cl_active .eo_nickname`)).toEqual(['Anna']);
});

test('a client for one game shows the first top without the list of names', async () => {
  vi.spyOn(CTBaseConst, 'isSingleGame').mockReturnValue(true);
  await openTops();
  expect(texts('.eo_list_name_tops .eo_text, .eo_list_name_text b, .eo_top_name')).toEqual([
    'The club’s best players',
    'Rankings',
  ]);
});
