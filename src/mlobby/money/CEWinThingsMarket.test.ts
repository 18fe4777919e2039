import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestLobby } from '../../base/TestLobby';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { openMarket } from './thingsMarket';

const terms = (id: number, price: number): string =>
  `<thing id="${id}" unit="604800" unit_price="${price}" unit_min="1" unit_max="3" unit_def="2"/>`;
const LIST = `<a><ok><things>${terms(1, 400)}${terms(2, 30)}${terms(999, 1)}</things></ok></a>`;
const bought = (to: number): string =>
  `<a><ok><item thing="2" item_id="8" user_from="5" user_to="${to}" user_to_nick="Boris"/></ok></a>`;

const BORIS = Object.assign(new CTUserInfo(), { m_id: '7', m_nick: 'Boris' });

let club: TestLobby;

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  club.account.signIn();
  club.account.user.m_balanceVirt = 500;
  openMarket(club.view, [BORIS]);
});
afterEach(() => {
  club.destroy();
  vi.restoreAllMocks();
});

const all = (selector: string): HTMLElement[] => [
  ...document.querySelectorAll<HTMLElement>(`#VM_layer_modal ${selector}`),
];
const texts = (selector: string): string[] => all(selector).map((part) => part.textContent);
const press = (selector: string, place = -1): void => all(selector).at(place)?.click();
const box = (): string | undefined => texts('.vm_eo_text_view').at(-1);
const purchases = () => club.account.sent.filter(({ path }) => path === '/thing/buy');

/** The terms come first: the file of descriptions is still on its way. */
async function choose(place: number): Promise<void> {
  expect(club.lobby.isInitThingsXml()).toBe(false);
  club.account.answer('list', LIST);
  await expect.poll(() => texts('.vmcl_thing'), { timeout: 20_000 }).toEqual(['30', '400']);
  press('.vmcl_thing', place);
}

test('the words for a gift are there again after a lost connection, for the same receiver', () => {
  const open = (m_id: string): string => {
    openMarket(club.view, [Object.assign(new CTUserInfo(), { m_id })]);
    return (all('textarea').at(-1) as HTMLTextAreaElement).value;
  };
  Object.assign(all('textarea')[0], { value: 'Ура' });
  club.restart();
  club.account.signIn();
  expect([open('8'), open('7')]).toEqual(['', 'Ура']);
});

test.each([
  ['has ended', () => club.account.answer('buy', bought(7)), []],
  ['was left by the cross', () => press('.vm_eo_close_view'), []],
  ['was under way', () => undefined, [expect.stringContaining('проверьте свои монеты')]],
])('back after a lost connection, the player reads what is true of a purchase that %s', async (_, end, told) => {
  const comeBack = (): void => {
    club.restart();
    club.account.signIn();
    club.account.user.m_balanceVirt = 500;
    club.view.showUser();
  };
  comeBack();
  openMarket(club.view, [BORIS]);
  await choose(0);
  press('.eo_pay_item');
  end();
  comeBack();
  expect(texts('.vm_eo_text_view')).toEqual(told);
});

test.each([
  [['5'], 'Магазин подарков: для себя'],
  [['5', '7'], 'Магазин подарков'],
  [['7'], 'Магазин подарков'],
])('before anything is chosen, the shop for the players %j, of whom 5 is the own one, is called "%s"', (ids, title) => {
  openMarket(
    club.view,
    ids.map((m_id) => Object.assign(new CTUserInfo(), { m_id })),
  );
  expect(texts('.vm_eo_name_view').at(-1)).toBe(title);
});

test('a gift goes out once with its period and words, and the cabinets hear of it', async () => {
  await choose(0);
  expect(texts('.eo_th_name, .eo_th_unit, .eo_to_user_val :checked, .eo_step_period :checked, .eo_price_val')).toEqual([
    ...['Роза', '7 дней за 30 монет', 'Boris', '14 дней', '60'],
  ]);
  Object.assign(all('.eo_step_period')[0], { selectedIndex: 2 }).dispatchEvent(new Event('change'));
  expect(texts('.eo_price_val')).toEqual(['90']);
  Object.assign(all('textarea')[0], { value: 'Ура' });
  press('.eo_pay_item');
  press('.vmcl_thing', 0);
  press('.eo_pay_item');
  const names = ['id', 'period', 'user_from', 'user_to', 'info'];
  expect(purchases().map(({ request }) => names.map((name) => request.getAttr(name).toLowerCase()))).toEqual([
    ['2', '1814400', '5', '7', '%d3%f0%e0'],
  ]);
  const announce = vi.spyOn(CElementsConst, 'sendAddNewThing');
  club.account.answer('buy', bought(7));
  expect([box(), announce.mock.calls[0][0].m_id_item]).toEqual(['Подарок «Роза» у игрока Boris.', '8']);
  press('.vm_eo_ok_view');
  press('.eo_pay_item');
  club.account.answer('buy', bought(5));
  expect(announce).toHaveBeenCalledOnce();
});

test('a gift that costs more than the player has is not asked for', async () => {
  await choose(1);
  press('.eo_pay_item');
  expect([purchases(), box()]).toEqual([[], 'На этот подарок не хватает монет.']);
});

test.each([
  [1, 'не хватает монет'],
  [15, 'закрыт чат'],
  [16, 'не принимает'],
  [9, 'Подарок не куплен. Error: 9'],
  [0, 'Подарок не куплен. Error: 0'],
])('the answer %i without a thing reads "%s" and frees the button', async (error, text) => {
  await choose(0);
  press('.eo_pay_item');
  club.account.answer('buy', '<a/>', error);
  expect([box(), all('.eo_pay_item:enabled').length]).toEqual([expect.stringContaining(text), 1]);
});

test('terms that do not come are told and asked for again; a closed market stays closed', () => {
  club.account.answer('list', '<a/>', 17);
  expect(box()).toContain('Подарки не загрузились');
  press('.vm_eo_ok_view');
  press('.vm_eo_close_view');
  club.account.answer('list', LIST);
  expect([all('> *'), club.view.m_windows.size]).toEqual([[], 0]);
});
