import { expect, test } from 'vitest';
import type { TestClub } from '../club/testClient';
import { bringAnna } from './sitDown';
import { OK, PASSWORD, PHONE, type Visitor } from './Visitor';

const BOX = '.vm_eo_text_view';
const WAIT = `${BOX}:has-text("Завершите оплату")`;
const COINS = '.eo_column_coin .btn';
const MODAL_OK = `#VM_layer_modal ${OK}`;

const answer = (anna: Visitor, step: string, outcome: string) => anna.press(`.practice_${step} [value="${outcome}"]`);

async function enter(anna: Visitor, platform: string): Promise<void> {
  if (platform === 'yandex') {
    await anna.openOn(platform, 'faut=1');
    await answer(anna, 'login', 'success');
  } else if (platform === 'android') {
    await anna.open('?debug=1&platform=android&faut=1');
    await anna.find('input.vm_eo_login').fill('anna');
    await anna.find('input.vm_eo_password').fill(PASSWORD);
    await anna.press('.eo_save_val');
    await anna.press(OK);
  } else await anna.enterFrom(platform);
  await anna.reads('.eo_coins', /1\s000/);
}

async function openCash(anna: Visitor): Promise<void> {
  await anna.press('.eo_coins');
  await anna.sees(COINS);
}

async function countCoins(club: TestClub): Promise<number | undefined> {
  return (await club.run<{ coins: number }[]>('members')).at(-1)?.coins;
}

test.each([
  ['vk', {}, true],
  ['ml', {}, false],
  ['ok', {}, false],
  ['yandex', {}, true],
  ['android', PHONE, true],
])('on %s a payment is left, refused, not answered, and made', async (platform, device, hasWait) => {
  const [anna] = await bringAnna({}, device);
  await enter(anna, platform);
  await openCash(anna);
  for (const outcome of ['cancel', 'refusal', 'silence', 'success']) {
    await anna.seesNo(WAIT);
    await anna.press(COINS);
    await answer(anna, 'pay', outcome);
    if (outcome === 'silence' && hasWait) await anna.press(`.vmcl_win:has(${WAIT}) ${OK}`);
  }
  await anna.reads(BOX, 'Начислено монет: 1000');
  await anna.reads('.eo_coins', /2\s000/);
});

test.each([
  ['yandex', '/pay/yandex_app'],
  ['android', '/pay/google'],
])('on %s a purchase that the club could not confirm comes with the next visit', async (platform, script) => {
  const [anna, club] = await bringAnna({});
  await enter(anna, platform);
  await openCash(anna);
  await club.run('refuse', script, 105);
  await anna.press(COINS);
  await answer(anna, 'pay', 'success');
  // the purchase itself, and the look for unconfirmed ones that follows it
  const refusals = async () => (await club.run<string[]>('log')).filter((line) => line.includes(`${script} refused`));
  await expect.poll(refusals, { timeout: 30_000 }).toHaveLength(2);
  await anna.reads(BOX, /Клуб пока не подтвердил покупку/);
  expect(await countCoins(club)).toBe(1000);
  await club.run('heal');
  await anna.page.reload();
  await anna.reads('.eo_coins', /2\s000/);
  await expect
    .poll(() => anna.page.evaluate('JSON.stringify(localStorage)'), { timeout: 30_000 })
    .not.toContain('token');
});

test.each(['vk', 'ml', 'fb'])(
  'on the web site a guest says no to %s, then yes, and is back after a lost connection',
  async (network) => {
    const [anna, club] = await bringAnna({});
    await anna.open('?debug=1&faut=1');
    await anna.press(`.eo_aut_login_${network}`);
    await answer(anna, 'login', 'cancel');
    await anna.seesNo(MODAL_OK);
    await anna.press('.eo_login');
    await anna.press(`.eo_aut_login_${network}`);
    await answer(anna, 'login', 'success');
    await anna.sees('.eo_avatar');
    await club.run('cut', 'Анна');
    await expect.poll(() => club.run('arrived', '/user/soc_ra'), { timeout: 30_000 }).toHaveLength(2);
    await anna.sees('.eo_avatar');
  },
);

test('inside VK the own profile is changed and saved, and another player’s is read', async () => {
  const [anna] = await bringAnna({});
  const openOwn = async (): Promise<void> => {
    await anna.press('.eo_avatar');
    await anna.press('[data-sid="profile"]');
  };
  await anna.enterFrom('vk');
  await openOwn();
  await anna.find('.eo_nick_val').fill('Анюта');
  await anna.press('.eo_furl_soc_v');
  await anna.press(OK);
  await anna.seesNo('.vmcl_lk');
  await anna.page.reload();
  await openOwn();
  await anna.sees('.eo_furl_soc_v:checked');
  expect(await anna.find('.eo_nick_val').inputValue()).toBe('Анюта');
  await anna.press('.eo_btn_cancel');

  await anna.press('.eo_avatar');
  await anna.press('[data-sid="socialfrnds"]');
  await anna.find('.vmcl_user:has-text("Oskar")').hover();
  await anna.press('.vmcl_user:has-text("Oskar") .eo_profile');
  await expect.poll(() => anna.find('.eo_profil_base_see .eo_city_val').inputValue(), { timeout: 30_000 }).not.toBe('');
});
