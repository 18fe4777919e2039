import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { CTGooglePay } from '../../android/CTGooglePay';
import { CTBaseConst } from '../../base/CTBaseConst';
import { V2_PROJECT_CONST } from '../../base/V2_PROJECT_CONST';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CAPIOdnoklassniki } from '../../overall/social/CAPIOdnoklassniki';
import { CTYandexAPI } from '../../overall/social/CTYandexAPI';
import { VKAPIJScript } from '../../overall/social/VKAPIJScript';
import { settle, useYandex } from '../../overall/social/yandex.fixture';
import { CASH_DESK } from '../demandedTabs';
import { part, pressOk, topText, useLobby } from '../lobbyForms.fixture';

const { PLAYMARKET_12: GOOGLE, YANDEX_APP_14: YANDEX, VELMORA_WEB_1: SITE } = V2_PROJECT_CONST;
const PRICES = `<a><pay><status><price id="1" status="club" durations="7" price="70"/></status>
  <coins><price id="4" value="900" price="50"/><price id="5" value="500" price="20" limit="1"/></coins></pay></a>`;

const scene = useLobby();
const { sdk, payments } = useYandex();
const text = (key: string): string => CELanguageConst.getLanguageStr(key);
const offers = () => [...document.querySelectorAll<HTMLElement>('.eo_column_coin .btn')];
const boxes = (): number => scene.club.view.layerModal().getLengthChildren();

beforeAll(() => CASH_DESK.load());
beforeEach(() => {
  const { account, view, lobby } = scene.club;
  account.user.doLogin('anna', 'secret', '1');
  account.answer('author', '<ok><user id="12" limit="1"/></ok>');
  view.showUser();
  vi.spyOn(lobby.core, 'resourceGet').mockReturnValue(PRICES);
  payments.getCatalog.mockResolvedValue([{ id: 'yandex_pay_5', priceValue: '3.50', priceCurrencyCode: 'EUR' }]);
});
afterEach(() => {
  CTBaseConst.ID_PROJECT = SITE;
});

async function buy(place: number | string): Promise<void> {
  if (typeof place === 'number') CTBaseConst.ID_PROJECT = place;
  else Object.assign(CTBaseConst, { SOCIALS: true, SOCIAL_CLIENT: place });
  scene.club.view.setActiveCash();
  await vi.waitFor(() => expect(offers()).not.toEqual([]), 20_000);
  offers()[0].click();
}

test.each([
  [0, '', 0],
  [2, '', 1],
  [101, 'CASH_TEXT_PAY_UNFINISHED', 0],
  [-1, '', 0],
])('Google Play ends the wait with code %i', async (code, key, cancels) => {
  const app = { getItemsMarket: vi.fn(), sendPay: vi.fn(() => 0), cancelSendPay: vi.fn() };
  const check = vi.spyOn(CTGooglePay, 'updatePurchaseUser');
  vi.stubGlobal('AndroidAPP', app);
  CTGooglePay.initGoogle(scene.club.view);
  await buy(GOOGLE);
  expect(app.getItemsMarket).toHaveBeenCalledWith('["google_pay_1","google_pay_4"]');
  expect(app.sendPay).toHaveBeenCalledWith('google_pay_4', '12', expect.stringMatching(/^12_4_12_\d+(-\d+){4}$/));
  expect(topText()).toContain(text('LOBBY_CASH_WIN_WAIT_TEXT'));
  CTGooglePay.onResultSendPay(code, '[]');
  expect([boxes(), app.cancelSendPay.mock.calls.length, check.mock.calls.length]).toEqual([key ? 1 : 0, cancels, 1]);
  if (key) expect(topText()).toContain(text(key));
});

test('Google Play that cannot start says so', async () => {
  vi.stubGlobal('AndroidAPP', {});
  CTGooglePay.initGoogle(scene.club.view);
  await buy(GOOGLE);
  expect([boxes(), topText()]).toEqual([1, expect.stringContaining(text('CASH_ERROR_PAY_START'))]);
});

test('Yandex sells what its catalogue has, at its price; a purchase that cannot start says so', async () => {
  payments.purchase.mockImplementation(() => {
    throw new Error('no');
  });
  CTYandexAPI.init();
  await buy(YANDEX);
  expect(offers().map((offer) => offer.textContent)).toEqual(['500 монет за 3.50 евро']);
  expect([boxes(), topText()]).toEqual([1, expect.stringContaining(text('CASH_ERROR_PAY_START'))]);
});

test.each([
  ['Google Play', GOOGLE],
  ['Yandex', YANDEX],
])('%s takes no money for a club that could not credit it', async (_, place) => {
  const sendPay = vi.fn(() => 0);
  vi.stubGlobal('AndroidAPP', { getItemsMarket: vi.fn(), sendPay });
  vi.mocked(CTBaseConst.getParametrStr).mockReturnValue('');
  CTGooglePay.initGoogle(scene.club.view);
  CTYandexAPI.init();
  await buy(place);
  expect([sendPay.mock.calls, payments.purchase.mock.calls]).toEqual([[], []]);
  expect([boxes(), topText()]).toEqual([1, expect.stringContaining(text('CASH_ERROR_PAY_START'))]);
});

test('a store of Yandex that opens too late is missed in a word, and then fills the cash desk', async () => {
  const opened = vi.fn();
  sdk.getPayments.mockReturnValue(new Promise((resolve) => opened.mockImplementation(resolve)));
  CTYandexAPI.init();
  await import('./platforms/CTYandexPayment');
  CTBaseConst.ID_PROJECT = YANDEX;
  vi.useFakeTimers();
  scene.club.view.setActiveCash();
  await vi.waitFor(() => expect(sdk.getPayments).toHaveBeenCalled(), 20_000);
  vi.advanceTimersByTime(15_000);
  expect([offers(), topText()]).toEqual([[], expect.stringContaining(text('CASH_ERROR_PRICES'))]);
  opened(payments);
  await settle();
  expect(offers()).toHaveLength(1);
});

test('inside VK the wait opens only with the order box, and ends with it', async () => {
  const isInit = vi.spyOn(VKAPIJScript, 'isInitVK').mockReturnValue(false);
  const [start, order] = [
    vi.spyOn(VKAPIJScript, 'initVK'),
    vi.spyOn(VKAPIJScript, 'showOrderBox').mockReturnValue(true),
  ];
  await buy('vk');
  expect([start.mock.calls.length, order.mock.calls, boxes()]).toEqual([1, [], 1]);
  expect(topText()).toContain(text('CASH_ERROR_PAY_START'));
  pressOk();
  isInit.mockReturnValue(true);
  offers()[0].click();
  expect([order.mock.calls, part('vm_eo_ok_view').textContent]).toEqual([[[{ type: 'item', item: '4' }]], 'Отмена']);
  VKAPIJScript.getObjVK().eventCast(VKAPIJScript.EVENT_ONORDERFAIL);
  expect(boxes()).toBe(0);
});

test('inside Facebook, where nothing is sold, a price says so', async () => {
  await buy('fb');
  expect([boxes(), topText()]).toEqual([1, expect.stringContaining(text('CASH_ERROR_PAY_START'))]);
});

test('a VK order box that cannot open is told in place of the wait', async () => {
  vi.spyOn(VKAPIJScript, 'isInitVK').mockReturnValue(true);
  await buy('vk');
  expect(boxes()).toBe(1);
  expect(topText()).toContain(text('CASH_ERROR_PAY_START'));
});

test('OK is told what is bought, once for a double click, and nothing waits for it', async () => {
  const showPayment = vi.fn();
  Object.assign(CAPIOdnoklassniki, { s_isInit: true, m_FAPI: { UI: { showPayment } } });
  await buy('ok');
  offers()[0].dispatchEvent(new MouseEvent('click', { detail: 2 }));
  const name = 'Монеты - 900 монет';
  expect([showPayment.mock.calls, boxes()]).toEqual([
    [[name, name, '4', 50, null, '[{"param":"1"}]', null, 'true']],
    0,
  ]);
});
