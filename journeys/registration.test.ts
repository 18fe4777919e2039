import { beforeAll, expect, test } from 'vitest';
import { openTestClub, type TestClub } from '../club/testClient';
import { fillForm, readMail, register } from './register';
import { CANCEL, OK, PHONE, Visitor } from './Visitor';

let club: TestClub;

beforeAll(async () => {
  club = await openTestClub({ hasClient: true });
  return () => club.close();
});

/** A press scrolls to its target, which a player has to know of first. */
function isOnTop(visitor: Visitor, selector: string): Promise<boolean> {
  return visitor.find(selector).evaluate((part) => {
    const { x, y, width, height } = part.getBoundingClientRect();
    return part.contains(part.ownerDocument.elementFromPoint(x + width / 2, y + height / 2));
  });
}

test('a newcomer registers, signs in with the password from the mail, forgets it and gets another', async () => {
  const marta = await Visitor.come(club);
  await marta.open();
  await register(marta, club, 'Marta');
  await marta.press(CANCEL);

  await marta.page.reload();
  await marta.press('.vm_eo_forgot_view');
  await marta.find('.eo_email_input').fill('marta@club.example');
  await marta.press(OK);
  await marta.reads('.vm_eo_text_view', 'Загляните в почту');
  await marta.press(OK);
  await marta.fillSignIn('marta@club.example ', (await readMail(club)).password ?? '');
  await marta.reads('.eo_coins', /1\s000/);
});

test('what a newcomer has filled in is there again after a lost connection', async () => {
  const vera = await Visitor.come(club, PHONE);
  await vera.open();
  await vera.press('.eo_login');
  await vera.press('.vm_eo_create_view');
  await vera.find('.eo_email_input').fill('vera@club.example');
  await vera.find('.eo_nick_input').fill('Vera');
  await club.run('cut');
  await vera.seesNo('.eo_nick_input');
  expect(await vera.find('.eo_email_input').inputValue()).toBe('vera@club.example');
  await fillForm(vera, 'Vera');
  await vera.reads('.vm_eo_text_view', 'vera@club.example');
  await vera.page.reload(); // the phone has dropped the page on the way to the mail
  await vera.sees('input.vm_eo_login');
  expect(await vera.find('input.vm_eo_login').inputValue()).toBe('vera@club.example');
});

test('a fast account comes back by its key, and after a new installation from the backup', async () => {
  const across = { width: 844, height: 390 };
  const phone = await Visitor.come(club, { ...PHONE, viewport: across, screen: across });
  const registerFast = async (nick: string): Promise<string> => {
    expect(await isOnTop(phone, '.vm_eo_fastreg_button')).toBe(true);
    await phone.press('.vm_eo_fastreg_button');
    await fillForm(phone, nick);
    const sign = await phone.find('.eo_sign').inputValue();
    await phone.press(OK);
    await phone.sees('.eo_avatar');
    return sign;
  };
  await phone.open('?debug=1&platform=android&faut=1');
  const sign = await registerFast('Fast');
  await phone.page.reload();
  await phone.sees('.eo_avatar');
  await phone.page.evaluate('AndroidAPP.practice.reinstall()');
  await phone.page.reload();
  expect(await registerFast('Again')).toBe(sign);
});

test('settings survive a reload, and a guest writes to support', async () => {
  const guest = await Visitor.come(club);
  await guest.open();
  await guest.press('.eo_settings');
  await guest.press('.vmcl_sw:has(.eo_setings_colors_2)');
  await guest.find('.eo_language_system select').selectOption({ label: 'English' });
  await guest.page.reload();
  await guest.reads('.eo_login', 'Sign in');
  await guest.sees('body.vmcl_body_set_all_vars_green');
  await guest.sees('.eo_b_auto'); // the greeting has come and gone, and takes the focus no more

  await guest.page.keyboard.press('Control+Shift+E');
  await guest.find('.eo_email_v').fill('guest@club.example');
  await guest.find('.eo_message_v').fill('Hello');
  await guest.press(OK);
  await guest.reads('.vm_eo_text_view', 'Thank you');
  expect((await readMail(club)).descr).toMatch(/guest@club.example.*Hello$/s);
});
