import { expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { setTimeZone } from '../../overall/object/timeZone.fixture';
import { readText } from '../../overall/struct/requestNode';
import { part, pressOk, topText } from '../lobbyForms.fixture';
import { countCabinets, enter, gift, isSeen, press, shown, useCabinet } from './cabinet.fixture';

const { scene, signIn, open, request } = useCabinet();
const text = (key: string): string => CELanguageConst.getLanguageStr(key);
const notice = (): string => part('vmcl_tooltip')?.textContent ?? '';
const answer = (method: string, error = 0, xml = '<a/>'): void => scene.club.account.answer(method, xml, error);
const saved = (...names: string[]) => names.map((name) => readText(request('prof_set') as never, name));

test('a save sends the whole profile with what was changed, and closes the window after the answer', async () => {
  signIn();
  await open();
  expect(['eo_color_val', 'eo_phone_cod', 'eo_phone_val'].map(shown)).toEqual(['#00ff00', '7', '123']);
  expect(isSeen('eo_btn_commit')).toBe(false);
  enter('eo_color_val', '#0000ff');
  enter('eo_phone_cod', '');
  enter('eo_gender_val', 'мужской');
  enter('eo_country_val', 'Россия');
  enter('eo_hobby_val', 'Горы');
  press('eo_avatar_right');
  scene.club.account.user.m_credo = 'newer than the window';
  pressOk();
  pressOk();
  expect(scene.club.account.waiting()).toEqual(['prof_set']);
  expect(saved('color', 'phone', 'gender', 'country', 'hobby', 'avatar', 'nick', 'birthday', 'credo')).toEqual([
    ...['ff', '123', '1', 'RUS', 'Горы', '4', 'Anna', '1990-5-12', 'newer than the window'],
  ]);
  answer('prof_set');
  expect([countCabinets(), scene.club.view.layerModal().getLengthChildren()]).toEqual([0, 0]);
});

test('a profile that is opened anew, and not closed before, has what was typed', async () => {
  signIn();
  await open();
  enter('eo_hobby_val', 'Горы');
  await open();
  expect([countCabinets(), shown('eo_hobby_val')]).toEqual([1, 'Горы']);
});

test('a nick that was left by the cross is not saved with what else was', async () => {
  signIn();
  await open();
  enter('eo_nick_val', 'Nyura');
  enter('eo_hobby_val', 'Горы');
  press('eo_avatar_right', 'vm_eo_close_view');
  await open();
  pressOk();
  expect(saved('nick', 'hobby', 'avatar')).toEqual(['Anna', 'Горы', '4']);
});

test.each([
  ['', 'URL_SCRIPT_AVATAR', false],
  ['', 'URL_LOAD_AVATAR_VK', true],
  ['ok', 'URL_LOAD_AVATAR_VK', false],
])('in the frame of "%s" a club without %s offers to load a picture: %s', async (network, missing, isOffered) => {
  vi.spyOn(CTBaseConst, 'getParametrStr').mockImplementation((id) => (id === missing ? '' : '/script'));
  vi.spyOn(CTBaseConst, 'isSocialsOK').mockReturnValue(network === 'ok');
  signIn();
  await open();
  expect(isSeen('eo_avatar_load_lab')).toBe(isOffered);
});

test('a change that is taken back is none, and the remember box stays on the device', async () => {
  signIn();
  await open();
  const saveLogin = vi.spyOn(scene.club.lobby, 'saveLogin').mockReturnValue();
  press('eo_avatar_left');
  expect(isSeen('eo_btn_commit')).toBe(true);
  press('eo_avatar_right');
  expect(isSeen('eo_btn_commit')).toBe(false);
  press('eo_save_val');
  pressOk();
  expect([saveLogin.mock.calls, scene.club.account.waiting(), countCabinets()]).toEqual([[[true]], [], 0]);
});

test.each([
  [2003, () => text('LOBBY_ERROR_REGISTRATION_UNIQUE_NICK')],
  [2005, () => text('LOBBY_ERROR_COUNT_CHANGE_NICK')],
  [1001, () => text('LOBBY_ERROR_NO_ANSWER')],
  [1, () => 'Error: 1'],
  [5, () => 'Error: 5'],
])('a save refused with %i is told once, and what was typed stays', async (code, words) => {
  signIn();
  await open();
  enter('eo_nick_val', 'Nyura');
  press('eo_btn_commit');
  answer('prof_set', code);
  expect(topText()).toContain(words());
  pressOk();
  expect([scene.club.view.layerModal().getLengthChildren(), shown('eo_nick_val')]).toEqual([1, 'Nyura']);
  expect(isSeen('eo_btn_commit')).toBe(true);
});

test('an emptied text, which the server keeps, is there again after the save', async () => {
  signIn();
  await open();
  for (const name of ['eo_city_val', 'eo_phone_cod', 'eo_phone_val']) enter(name, '');
  press('eo_btn_commit');
  answer('prof_set');
  expect([shown('eo_city_val'), shown('eo_phone_val'), isSeen('eo_btn_commit')]).toEqual(['Pskov', '123', false]);
});

test.each([
  ['-_.', () => text('REGISTRATION_ERROR_INPUT_NICK')],
  ['Super Admin', () => text('REGISTRATION_ERROR_INPUT_NICK_ADMIN').replace('{admin}', 'admin')],
  ['Ёлка', () => 'Incorrect sumbol to nick.'],
])('the nick %s is refused on its own tab, whichever is shown', async (nick, words) => {
  signIn();
  await open();
  enter('eo_nick_val', nick);
  press('eo_btab_stat_tur');
  pressOk();
  expect([notice(), isSeen('eo_nick_val'), request('prof_set')]).toEqual([words(), true, undefined]);
  press('eo_btab_things');
  expect(notice()).toBe('');
});

test('an old nick and address that break the rules block no save; a new address is checked', async () => {
  CTBaseConst.SOCIAL_CLIENT = 'v1';
  signIn({ nick: 'Anna K:', email: 'old' });
  await open();
  enter('eo_mail_val', 'a@b');
  pressOk();
  expect(notice()).toBe(text('REGISTRATION_ERROR_INCORECTED_EMAIL'));
  enter('eo_mail_val', 'old');
  enter('eo_city_val', 'Tver');
  pressOk();
  expect(saved('nick', 'city')).toEqual(['Anna K:', 'Tver']);
});

test.each([
  ['0000-00-00', { eo_day_val: '5' }, '1900-1-5'],
  ['1990-5-12', { eo_day_val: '---' }, '1899-00-00'],
  ['1905-5-12', { eo_day_val: '13' }, '1905-5-13'],
  ['1990-02-30', { eo_yar_val: '1991' }, '1991-3-2'],
  ['1900-2-28', { eo_day_val: '29' }, '1900-2-29'],
  ['1900-2-29', { eo_yar_val: '1992' }, '1992-2-29'],
  ['1900-2-29', { eo_yar_val: '1991' }, null],
  ['1990-4-30', { eo_day_val: '31' }, null],
])('the birthday %s with %j is saved as %s', async (birthday, choice, want) => {
  signIn({ birthday });
  await open();
  for (const [name, value] of Object.entries(choice)) enter(name, value);
  pressOk();
  expect([request('prof_set')?.getAttr('birthday') ?? null, isSeen('eo_day_val')]).toEqual([want, !want]);
});

test('the free texts take no # or ё, but shortcuts pass', async () => {
  signIn();
  await open();
  const passes = (init: KeyboardEventInit) =>
    part('eo_hobby_val').dispatchEvent(new KeyboardEvent('keydown', { ...init, cancelable: true }));
  expect([...'#&|"ё{Ж@~_'].filter((key) => passes({ key })).join('')).toBe('Ж@~_');
  expect(passes({ key: '#', ctrlKey: true })).toBe(true);
});

test('a paid status ends on its day, also after a day of 25 hours', async () => {
  await setTimeZone('Europe/Berlin');
  signIn({ stdat: '2026-10-20', statusleft: '11' });
  await open();
  expect(part('eo_status_val').textContent).toContain('1 ноября 2026');
});

test('another language keeps what is chosen', async () => {
  signIn({ country: 'RUS', stdat: '2026-03-20', statusleft: '11' });
  await open();
  CELanguageConst.setCurLanguage('en');
  expect(['eo_country_val', 'eo_mont_val', 'eo_gender_val'].map(shown)).toEqual(['Russia', 'May', 'female']);
  expect([part('eo_status_val').textContent, isSeen('eo_btn_commit')]).toEqual(['Club (until 1 April 2026)', false]);
});

test.each([
  [['', 'a', 'a'], 'AUTHORIZATION_ERROR_INPUT_PASSWORD'],
  [['Secret', 'a', 'a'], 'WIN_CHANGE_PASS_ERROR_CUR'],
  [['secret', '', 'a'], 'WIN_CHANGE_PASS_ERROR_NEW'],
  [['secret', 'a', ''], 'WIN_CHANGE_PASS_ERROR_REP'],
  [['secret', 'a', 'A'], 'WIN_CHANGE_PASS_ERROR_REP_NEW'],
  [['secret', 'secret', 'secret'], ''],
])('the passwords %j send nothing and say %s', async (typed, key) => {
  signIn();
  await open();
  changePassword(typed);
  expect([notice(), isSeen('eo_pass_old_v'), request('prof_set')]).toEqual([text(key), !!key, undefined]);
});

test('a new password is saved without the edits of the tabs, and is remembered once it counts', async () => {
  signIn();
  await open();
  vi.spyOn(scene.club.shared, 'fsave', 'get').mockReturnValue(true);
  const remember = vi.spyOn(scene.club.shared, 'setFSave').mockReturnValue(true);
  enter('eo_nick_val', 'Nyura');
  changePassword(['secret', 'fresh', 'fresh']);
  expect([saved('password', 'nick'), remember.mock.calls]).toEqual([['fresh', 'Anna'], []]);
  answer('prof_set');
  expect([remember.mock.calls, shown('eo_nick_val')]).toEqual([[[true, 'anna', 'fresh']], 'Nyura']);
  expect(topText()).toContain('Пароль изменён');
});

const NEW_PASSWORD = ['eo_pass_new_v', 'eo_pass_new2_v'];

/** Types a sign that may not be written after some others. */
function misspell(name: string): void {
  enter(name, 'Summer');
  part(name).dispatchEvent(new KeyboardEvent('keydown', { key: '!', cancelable: true }));
}

test('behind the dots of a new password no sign goes missing without a word', async () => {
  signIn();
  await open();
  press('eo_change_password');
  enter('eo_pass_old_v', 'secret');
  const told = text('WIN_CHANGE_PASS_ERROR_SIGN');
  for (const name of NEW_PASSWORD) {
    misspell(name);
    enter(name, 'Summer2026');
    expect(notice()).toBe(told);
  }
  pressOk();
  expect([notice(), part('eo_pass_new_v').ariaInvalid, request('prof_set')]).toEqual([told, 'true', undefined]);
  pressOk();
  expect(saved('password')).toEqual(['Summer2026']);
});

test('a new password that was typed anew without the wrong sign counts at once', async () => {
  signIn();
  await open();
  press('eo_change_password');
  enter('eo_pass_old_v', 'secret');
  for (const name of NEW_PASSWORD) misspell(name);
  for (const name of NEW_PASSWORD) for (const typed of ['S', 'Summer-2026']) enter(name, typed);
  pressOk();
  expect(saved('password')).toEqual(['Summer-2026']);
});

function changePassword(typed: string[]): void {
  press('eo_change_password');
  for (const [index, name] of ['eo_pass_old_v', 'eo_pass_new_v', 'eo_pass_new2_v'].entries()) enter(name, typed[index]);
  pressOk();
}

test('a thing far down the list is chosen at the opening; it goes only when the server agrees', async () => {
  signIn({}, Array.from({ length: 30 }, (_, index) => gift(index + 1)).join(''));
  await open(5, 'things', 25);
  press('eo_del_thing', 'vm_eo_ok_view');
  expect(['id', 'user'].map((name) => request('destroy')?.getAttr(name))).toEqual(['25', '5']);
  answer('destroy', 7);
  expect(topText()).toContain('Error: 7');
  press('vm_eo_ok_view', 'eo_del_thing', 'vm_eo_ok_view');
  answer('destroy');
  expect([scene.club.account.user.m_itemsAll?.length, isSeen('eo_th_name')]).toEqual([29, false]);
});

test('an award tells what it was for and has no sender; a gift that arrives comes first', async () => {
  signIn({}, gift(1, 'user_from="0" info="top_day:2026-03-07:shahmati:2:300"'));
  await open(5, 'things', 1);
  expect(shown('eo_th_comment_v')).toBe('Топ дня 2026-03-07, Шахматы: 2 место, монет: 300');
  expect([part('eo_th_from_v').textContent, part('eo_pay_ansver').disabled]).toEqual(['---', true]);
  scene.club.account.push(
    '/lobby/checkthing',
    '<thing id="2" item_id="9" user_to="5" user_from="7" user_from_nick="%3Cb%3E"/>',
  );
  document.querySelector<HTMLElement>('.vmcl_thing')?.click();
  expect([document.querySelectorAll('.vmcl_thing').length, part('eo_th_from_v').textContent]).toEqual([2, '<b>']);
  const market = vi.fn();
  Object.assign(scene.club.view, { showWindowThingsMarket: market });
  press('eo_pay_ansver', 'eo_b_market');
  expect(market.mock.calls.map(([user]) => user.m_id)).toEqual(['7', '5']);
});

test('empty results say so, once the club has told', async () => {
  signIn();
  await open(5, 'stat');
  const note = () => part('eo_stat_div').querySelector('caption')?.textContent;
  expect(note()).toBeUndefined();
  answer('stat', 0, '<a><games/></a>');
  expect(note()).toBe('Сыгранных партий пока нет');
});

test('the own results are asked for anew in each window, and the old ones show meanwhile', async () => {
  signIn();
  scene.club.account.user.m_gamestat = '<games><game name="shahmati" win="1"/></games>';
  await open(5, 'stat');
  expect(part('vmcl_lk_statistic_td_win').textContent).toBe('1');
  answer('stat', 0, '<a><games><game name="shahmati" win="2"/></games></a>');
  press('eo_btab_stat');
  expect([part('vmcl_lk_statistic_td_win').textContent, scene.club.account.waiting()]).toEqual(['2', []]);
});
