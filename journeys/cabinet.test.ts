import { beforeAll, expect, test } from 'vitest';
import { openTestClub, type TestClub } from '../club/testClient';
import { enlargeLetters } from './enlargeLetters';
import { isWhole } from './isWhole';
import { openKeyboard } from './openKeyboard';
import { CABINET, openOwn } from './openOwn';
import { fillForm } from './register';
import { OK, PASSWORD, PHONE, Visitor } from './Visitor';

const DOT = Buffer.from('R0lGODlhAQABAIAAAP8AAAAAACH5BAAAAAAALAAAAAABAAEAAAICRAEAOw==', 'base64');
const PHOTO = '.eo_profil_right img.eo_image_view';

let club: TestClub;

beforeAll(async () => {
  club = await openTestClub({ hasClient: true });
  return () => club.close();
});

async function showsPhoto(visitor: Visitor): Promise<void> {
  const isDot = () => visitor.find(PHOTO).evaluate((image) => image.naturalWidth === 1);
  await expect.poll(isDot, { timeout: 30_000 }).toBe(true);
}

test('a player fills in the profile, and another one finds it so', async () => {
  const [anna, boris] = [await Visitor.come(club), await Visitor.come(club)];
  await anna.open();
  await anna.signIn('Anna');
  await club.run('gift', 'Anna', 2, 'Oskar');
  await anna.press('.vmcl_toast .vm_eo_name_view');
  await anna.press('.eo_del_thing');
  await anna.press(OK);
  await anna.sees('.vmcl_lk_none');

  await anna.press('.eo_btab_dopinfo');
  await anna.find('.eo_city_val').fill('Псков');
  await anna.press('.eo_btab_binfo');
  await anna.find('.eo_avatar_load_file').setInputFiles({ name: 'me.gif', mimeType: 'image/gif', buffer: DOT });
  await showsPhoto(anna);
  await anna.find('.eo_phone_cod').fill('7');
  await anna.find('.eo_nick_val').fill('Oskar');
  await anna.press('.eo_btn_commit');
  await anna.sees('.vm_eo_text_view');
  await anna.press(OK);
  await anna.find('.eo_nick_val').fill('Анюта');
  await anna.press('.eo_change_password');
  await anna.find('.eo_pass_old_v').fill(PASSWORD);
  for (const field of ['.eo_pass_new_v', '.eo_pass_new2_v']) {
    await anna.tap(field);
    await anna.type('another!');
  }
  await anna.find(OK).dblclick();
  await anna.reads('.vmcl_tooltip', 'Не добавлено');
  await anna.press(OK);
  await anna.reads('.vm_eo_text_view', 'Пароль изменён');
  await anna.press(OK);
  await anna.press(`${CABINET} ${OK}`);
  await anna.seesNo(CABINET);
  await anna.page.reload();
  await anna.fillSignIn('Anna', 'another', true);
  await anna.press(OK);
  await anna.press('.eo_chat .cl_actions');

  await boris.open();
  await boris.signIn('Boris');
  await boris.press('.eo_chat .cl_actions');
  await boris.find('.vmcl_user:has-text("Анюта")').hover();
  await boris.press('.vmcl_user:has-text("Анюта") .eo_profile');
  await showsPhoto(boris);
  await boris.press('.eo_btab_dopinfo');
  await expect.poll(() => boris.find('.eo_city_val').inputValue(), { timeout: 30_000 }).toBe('Псков');
});

test('a fast account gets an address and a password, and the next start signs in with them', async () => {
  const phone = await Visitor.come(club, PHONE);
  await phone.open('?debug=1&platform=android&faut=1');
  await phone.press('.vm_eo_fastreg_button');
  await fillForm(phone, 'Fast');
  await phone.sees('.eo_sign');
  const key = phone.page.locator('.eo_sign');
  await enlargeLetters(key);
  expect(await key.evaluate((field) => field.scrollWidth - field.clientWidth), 'px of the key cut off').toBe(0);
  await phone.press(OK);
  await openOwn(phone);
  await phone.press('.eo_convert_freg');
  await phone.find('.eo_vemail').fill('a@b.cc');
  await phone.press(OK);
  await phone.find('.eo_vpass').fill(PASSWORD);
  await phone.press(OK);
  await phone.reads('.vm_eo_text_view', 'a@b.cc');
  await phone.press(`.eo_obj_window:has(.vm_eo_text_view) ${OK}`);
  await phone.seesNo('.vm_eo_text_view');
  await phone.page.reload();
  await openOwn(phone);
  await expect.poll(() => phone.find('.eo_login_val').inputValue(), { timeout: 30_000 }).toBe('a@b.cc');
});

test.each([
  ['Upright', 390, 844],
  ['Across', 844, 390],
])('%s, a phone shows the words of a gift and its buttons without scrolling', async (name, width, height) => {
  const phone = await Visitor.come(club, { ...PHONE, viewport: { width, height }, screen: { width, height } });
  await phone.open();
  await phone.signIn(name);
  await club.run('gift', name, 2, 'Oskar', 'Спасибо за игру, приходи ещё завтра вечером, будем ждать');
  await phone.press('.vmcl_toast .vm_eo_name_view');
  for (const part of ['.eo_th_comment_v', '.eo_pay_ansver', '.eo_del_thing', '.eo_b_market']) {
    await expect.poll(() => isWhole(phone, part), { timeout: 30_000, message: part }).toBe(true);
  }
});

test.each([
  [844, 390, 190],
  [375, 553, 293],
])('on a phone of %i by %i the nick that is written stands whole above the keyboard', async (width, height, left) => {
  const size = { width, height };
  const phone = await Visitor.come(club, { ...PHONE, viewport: size, screen: size });
  await phone.open();
  await phone.signIn(`Typing ${width}`);
  await openOwn(phone);
  await phone.press('.eo_nick_val');
  await openKeyboard(phone, left);
  await expect.poll(() => isWhole(phone, '.eo_nick_val')).toBe(true);
  const [field] = await phone.findEdges('.eo_nick_val');
  expect(field?.bottom).toBeLessThanOrEqual(left);
});

test('on a low phone one reads above the keyboard what is wrong with a new password', async () => {
  const size = { width: 640, height: 290 };
  const phone = await Visitor.come(club, { ...PHONE, viewport: size, screen: size });
  await phone.open();
  await phone.signIn('Signe');
  await openOwn(phone);
  await phone.press('.eo_change_password');
  await phone.find('.eo_pass_old_v').fill(PASSWORD);
  await phone.press('.eo_pass_new_v');
  await openKeyboard(phone, 130);
  await phone.type('!');
  await phone.reads('.vmcl_tooltip', 'Не добавлено');
  expect(await isWhole(phone, '.vmcl_tooltip')).toBe(true);
  await phone.page.keyboard.press('Enter');
  await phone.reads('.vmcl_tooltip', 'Введите новый пароль');
  expect(await isWhole(phone, '.vmcl_tooltip')).toBe(true);
});
