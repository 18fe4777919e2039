import { beforeAll, expect, test } from 'vitest';
import { openTestClub, type TestClub } from '../club/testClient';
import { CANCEL, OK, PASSWORD, Visitor } from './Visitor';

let club: TestClub;

beforeAll(async () => {
  club = await openTestClub({ hasClient: true });
  return () => club.close();
});

test('a member signs in, is known after a reload, and signs out', async () => {
  const anna = await Visitor.come(club);
  await anna.open();
  await anna.signIn('anna', true);
  await anna.reads('.eo_coins', /1\s000/);

  await anna.page.reload();
  await anna.reads('.eo_coins', /1\s000/);
  await anna.press('.eo_avatar');
  await anna.press('.eo_cvpanel_el:has-text("Выйти")');
  await anna.press(OK);
  await anna.reads('.vm_eo_text_view', 'До скорой игры');
  await anna.press(OK);
  await anna.sees('.eo_login');
});

test('a wrong password is refused, the right one is not', async () => {
  const boris = await Visitor.come(club, { locale: 'en-US' });
  await boris.open();
  await boris.signIn('boris');
  await boris.page.reload();
  await boris.fillSignIn('boris', 'wrong', true);
  await boris.reads('.vm_eo_text_view', /password/);
  await boris.press(OK);
  await boris.find('input.vm_eo_password').fill(PASSWORD);
  await boris.page.keyboard.press('Enter');
  await boris.press(CANCEL);
  await boris.sees('.eo_avatar');
});

test('when the club was closed for a while, the player comes back without a reload', async () => {
  const vera = await Visitor.come(club);
  vera.expectErrors(/ERR_CONNECTION_REFUSED|can’t establish a connection/);
  await vera.open();
  await vera.signIn('vera');
  await vera.reads('.eo_coins', /1\s000/);
  await vera.page.evaluate('window.isSamePage = true');

  await club.run('stop');
  await vera.reads(OK, 'Повторить');
  await club.run('start');
  await vera.tap(OK); // unless its countdown has pressed it already
  await vera.sees('.eo_avatar');
  await vera.reads('.eo_coins', /1\s000/);
  expect(await vera.page.evaluate('window.isSamePage')).toBe(true);
});

test('another account is refused where somebody has played a moment ago, and goes on with its game elsewhere', async () => {
  const [gleb, galina] = [await Visitor.come(club), await Visitor.come(club)];
  await galina.open();
  await galina.signIn('galina');
  await galina.press('.eo_b_create');
  await galina.press(OK);
  await galina.sees('.eo_game_exit');
  await gleb.open(''); // debug mode lets several accounts in
  await gleb.signIn('gleb');
  await gleb.page.reload();
  await gleb.fillSignIn('galina', PASSWORD, true);
  await gleb.reads('.vm_eo_text_view', /аккаунт/i);
  await gleb.press(OK);
  await expect.poll(() => gleb.find('input.vm_eo_login').inputValue()).toBe(''); // Gleb has said no to being remembered
  await galina.press(OK);
  await galina.sees('.eo_game_exit');
});

test('a player without coins waits for free ones and takes them', async () => {
  const zoya = await Visitor.come(club);
  await zoya.open();
  await zoya.signIn('zoya');
  await club.run('refill', 'zoya', 2, 2, 900, 50);
  await club.run('balance', 'zoya', 0);
  await zoya.press('.eo_coins_free .cl_thing');
  await zoya.reads('.eo_coins', '50');
});
