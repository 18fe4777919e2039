import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { bringAnna } from './sitDown';
import { OK, type Visitor } from './Visitor';

const BOX = '.vm_eo_text_view';

/** Chooses the cheapest coins and a bank card. */
async function openPayment(anna: Visitor): Promise<Page> {
  await anna.press('.eo_column_coin .btn');
  const [page] = await Promise.all([anna.page.context().waitForEvent('page'), anna.press('.vmcl_pay')]);
  await page.waitForURL('**/pay/rbk');
  return page;
}

test('a player declines a payment, buys coins, a status for them, and a gift in return for one', async () => {
  const [anna, club] = await bringAnna({});
  await anna.open();
  await anna.signIn('anna');
  await anna.press('.eo_pay_win');

  const declined = await openPayment(anna);
  await declined.click('[value=refuse]');
  await declined.getByText('Оплата отменена').waitFor();
  await declined.close();

  const paid = await openPayment(anna);
  expect(await paid.inputValue('[name=serviceName]')).toBe('Монеты - 1000 монет');
  await paid.click('[value=confirm]');
  await anna.reads(BOX, 'Начислено монет: 1000');
  await paid.close();
  await anna.press(OK);
  await anna.reads('.eo_coins', /2\s000/);

  await anna.press('.eo_list_status_btns .cl_actions');
  await anna.press(OK);
  await anna.reads(BOX, 'Куплен статус «Клуб» на 1 день');
  await anna.reads('.eo_coins', /1\s200/);
  await anna.press(OK);
  await anna.press(OK);

  await club.run('gift', 'anna', 2, 'Oskar');
  await anna.press('.vmcl_toast .vm_eo_name_view');
  await anna.press('.eo_pay_ansver');
  await anna.press('.vmcl_market .vmcl_thing');
  await anna.find('.vmcl_market textarea').fill('Спасибо!');
  await anna.press('.eo_pay_item');
  await anna.reads(BOX, 'Подарок «Кофе» у игрока Oskar.');
  await anna.reads('.eo_coins', /1\s140/);
});
