import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { TestLobby } from '../../base/TestLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTUser } from '../../overall/struct/user/CTUser';
import { CASH_DESK } from '../demandedTabs';
import { CEWinChashBase } from './CEWinChashBase';
import { getPricePath, readPrices } from './readPrices';

const PRICES = `<any><pay>
  <status><price id="1" status="club" durations="21 days" price="70"/><price id="2" status="gold" price="1"/></status>
  <coins/>
  <coins><price id="4" value="900" price="50"/><price id="5" value="500" price="20"/><price id="6" value="7" price="50"/>
    <price id="7" value="100" price="1" limit="1"/></coins>
  <coins><price id="8" value="1" price="1"/></coins>
</pay><status><price id="9" status="vip" durations="2" price="600"/><price id="10" status="club" durations="5" price="300"/></status></any>`;
const BOUGHT = '<ok><pay status="club" count="5" price="300"/></ok>';

let club: TestLobby;
let settings: Record<string, string>;
/** What the next fetch of the price file brings. */
let file: string | null;

beforeAll(() => CASH_DESK.load());
beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  club.account.user.doLogin('anna', 'secret', '1');
  club.account.answer('author', '<ok><user id="12" limit="1"/></ok>');
  club.view.showUser();
  setUser('ordinary', 300);
  file = PRICES;
  settings = {
    SYSTEMS_PAY_CASH: 'pay_sys_rbk,',
    URL_PAY_FOR_RBK: '/rbk',
    URL_PAY_FOR_YANDEX: '/ya',
    RBK_ESHOP_ID: '3',
  };
  vi.spyOn(CTBaseConst, 'getParametrStr').mockImplementation((id) => settings[id] ?? '');
  const { core } = club.lobby;
  vi.spyOn(core, 'resourceGet').mockImplementation(() => file);
  vi.spyOn(core, 'resourceLoad').mockImplementation((_id, listener) => {
    listener?.(new CTEvent(core.EVENT_RESOURCE_LOAD, 2) as never);
    return true;
  });
});
afterEach(() => {
  vi.useRealTimers();
  CELanguageConst.setCurLanguage('ru');
  club.destroy();
  vi.restoreAllMocks();
});

const all = (selector: string): HTMLElement[] => [...document.querySelectorAll<HTMLElement>(selector)];
const texts = (selector: string): string[] => all(selector).map((part) => part.textContent);
const press = (selector: string): void => all(selector).at(-1)?.click();
const box = (): string | undefined => texts('#VM_layer_modal .vm_eo_text_view').at(-1);
const asked = (): string[] => club.account.waiting().filter((method) => method === 'payst');
const COINS = '.eo_column_coin .btn';
const YES = '#VM_layer_modal .vm_eo_ok_view';

function setUser(m_status: string, m_balanceVirt: number): void {
  Object.assign(club.account.user, { m_status, m_balanceVirt, m_email: 'anna@club.example' });
  club.account.user.dispatchEvent(CTUser.EVENT_BALANCE_VIRT_GET);
}

/** The forms that are posted: address, then the fields. */
function watchForms(opened: object | null = { opener: window }): string[][] {
  const forms: string[][] = [];
  vi.spyOn(window, 'open').mockReturnValue(opened as Window | null);
  vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function (this: HTMLFormElement) {
    forms.push([
      `${this.method} ${this.getAttribute('action')}`,
      ...[...new FormData(this)].map((one) => one.join('=')),
    ]);
  });
  return forms;
}

test('offers stand by price, equal ones as in the file, and follow the language with its own plurals', () => {
  club.view.setActiveCash();
  expect(texts(COINS)).toEqual(['500 монет за 20 руб.', '900 монет за 50 руб.', '7 монет за 50 руб.']);
  expect(texts('.eo_column_club .btn, .eo_column_vip .btn')).toEqual(['21 день за 70 руб.']);
  expect(texts('.eo_list_status_btns span[class^=eo_]')).toEqual([
    'Клуб',
    '5 дней',
    '300',
    'Купить',
    'VIP',
    '2 дня',
    '600',
    'Купить',
  ]);
  CELanguageConst.setCurLanguage('en');
  club.view.onLanguageUpdate();
  expect(texts('.eo_column_club .btn')).toEqual(['21 days for 70 RUB']);
  expect(club.find('.vmcl_cash')?.textContent).not.toMatch(/[а-я]/i);
});

test('a column shows its ten cheapest offers', () => {
  const prices = Array.from({ length: 12 }, (_, i) => `<price id="${i}" value="5" price="${12 - i}"/>`);
  file = `<a><pay><coins>${prices.join('')}</coins></pay></a>`;
  club.view.setActiveCash();
  expect([texts(COINS).length, texts(COINS).at(-1)]).toEqual([10, '5 монет за 10 руб.']);
});

test.each([
  ['isSocialsVK', '/config/pay/products_vk.xml', '20 голосов'],
  ['isSocialsML', '/config/pay/products_ml.xml', '20 мэйликов'],
  ['isSocialsOK', '/config/pay/products_ml.xml', '20 ОК'],
  ['isSocialsFB', '/config/pay/products_fb.xml', '20 кредитов'],
  ['isGooglePlay', '/mobile/google/products.xml', '20 руб.'],
  ['isAppYandex', 'config/pay/products_ya.xml', '20 руб.'],
] as const)('where %s holds, prices come from %s and read "%s"', async (platform, path, price) => {
  vi.spyOn(CTBaseConst, platform).mockReturnValue(true);
  club.view.onShowBalancePay();
  expect([getPricePath(), texts(COINS)[0]]).toEqual([path, `500 монет за ${price}`]);
  const served = await fetch(new URL(path, location.origin));
  expect(readPrices(await served.text())).not.toBeNull();
});

test.each([null, '<products><pay'])(
  'the price file %j is told as a failure and asked for at the next showing',
  (text) => {
    file = text;
    club.view.setActiveCash();
    expect(box()).toContain('Цены не загрузились');
    press('#VM_layer_modal .vm_eo_cancel_view');
    press('.vmcl_cash .vm_eo_ok_view');
    expect(club.view.m_cur_navigator?.getPid()).toBe('games');
    file = PRICES;
    club.view.setActiveCash();
    expect([texts(COINS).length, box()]).toEqual([3, undefined]);
  },
);

test('the button of the top bar floats the window over the tab that is shown', () => {
  press('.eo_pay_win');
  expect([club.view.m_cur_navigator?.getPid(), all(`#VM_layer_modal ${COINS}`).length]).toEqual(['games', 3]);
  press('.vmcl_cash .vm_eo_close_view');
  expect(all('.vmcl_cash')).toEqual([]);
});

test('a limited account stays in the tab and has an offer more, until it has paid', () => {
  club.account.user.m_flimit = false;
  club.view.updateVisualLimit();
  club.view.onCloseTab(new CTEvent(CTEvent.EVENT_CLOSE, 0, 'cash'));
  press('.eo_pay_win');
  expect(texts(`.vm_cl_tab_content .vmcl_cash_limited ${COINS}`)[0]).toBe('100 монет за 1 руб.');
  club.account.push('/bankerfun/checkdeposit', '<info action="5" limit="1"/>');
  expect([texts(COINS).length, all('.vmcl_cash_limited')]).toEqual([3, []]);
});

test.each([
  ['ordinary', 299, [false, false]],
  ['ordinary', 300, [true, false]],
  ['club', 600, [true, true]],
  ['vip', 600, [false, true]],
])('a player of status %s with %i coins can have %j', (status, coins, want) => {
  club.view.setActiveCash();
  setUser(status, coins);
  expect(all('.eo_list_status_btns button').map((row) => row.matches('.cl_actions:not(.cl_cash_disable)'))).toEqual(
    want,
  );
  all('.eo_list_status_btns button')[0].click();
  expect(box() !== undefined).toBe(want[0]);
});

test('a status that cannot be had says why', () => {
  const reasons = () => all('.vmcl_cash_lack').map((cell) => cell.textContent);
  club.view.setActiveCash();
  setUser('vip', 599);
  expect(reasons()).toEqual(['Ваш выше', 'Мало монет']);
  setUser('club', 600);
  expect(reasons()).toEqual(['', '']);
});

test.each(['setActiveCash', 'onShowBalancePay'] as const)('after %s a status is bought once, on a yes', (open) => {
  club.view[open]();
  press('.eo_list_status_btns .cl_actions');
  press('#VM_layer_modal .vm_eo_cancel_view');
  expect(asked()).toEqual([]);
  press('.eo_list_status_btns .cl_actions');
  press('.eo_list_status_btns .cl_actions');
  expect(texts('#VM_layer_modal .vm_eo_text_view')).toEqual(['Купить статус «Клуб» на 5 дней за 300 монет?']);
  press(YES);
  press('.eo_list_status_btns .cl_actions');
  expect([asked(), box(), all('#VM_layer_modal .vmcl_wait').length]).toEqual([['payst'], undefined, 1]);
  expect(club.account.sent.at(-1)?.request.toPrint()).toContain('<pay status="club" count="5" price="300"');
  const reload = vi.spyOn(club.account.user, 'doProfileLoad');
  club.account.answer('payst', BOUGHT);
  expect(box()).toContain('Куплен статус «Клуб» на 5 дней');
  expect([reload.mock.calls.length, all('#VM_layer_modal .vmcl_wait')]).toEqual([1, []]);
});

test.each([
  ['club', BOUGHT, 0, 'продлён на 5 дней'],
  ['ordinary', '<error/>', 17, 'Статус не куплен. Error = 17'],
  ['ordinary', '<other/>', 0, 'Статус не куплен. Error = 0'],
])('a player of status %s who gets %s (%i) reads "%s" and can buy again', (status, answer, error, text) => {
  setUser(status, 300);
  club.view.setActiveCash();
  press('.eo_list_status_btns .cl_actions');
  press(YES);
  club.account.answer('payst', answer, error);
  expect(box()).toContain(text);
  press(YES);
  press('.eo_list_status_btns .cl_actions');
  expect(box()).toContain('Купить статус');
});

test('a silent club ends the wait, and its late answer is still told', () => {
  club.view.setActiveCash();
  vi.useFakeTimers();
  press('.eo_list_status_btns .cl_actions');
  press(YES);
  vi.advanceTimersByTime(15_000);
  expect([box(), all('#VM_layer_modal .vmcl_wait')]).toEqual([expect.stringContaining('не ответил'), []]);
  club.account.answer('payst', BOUGHT);
  expect(box()).toContain('Куплен статус');
});

test('a purchase for another player is posted to the chosen system, whose page gets no hold on ours', () => {
  settings.SYSTEMS_PAY_CASH =
    'pay_sys_webmoney,pay_sys_yandex_cards,other,pay_sys_rbk,pay_sys_yandex_cards,pay_sys_yandex';
  const opened = { opener: window };
  const forms = watchForms(opened);
  club.view.onShowBalancePay(null, '<i>$&', 77);
  expect([texts('.eo_coins_name'), club.find('.eo_list_status_btns')?.style.display]).toEqual([
    ["Покупка для игрока '<i>$&'"],
    'none',
  ]);
  all(COINS)[0].click();
  expect(texts('.eo_name_pay')).toEqual(['Вы покупаете: Монеты - 500 монет для игрока <i>$&']);
  expect(texts('.vmcl_pay')).toEqual(['Банковская карта (Yandex)', 'Кошелёк RBK']);
  all('.vmcl_pay')[1].dispatchEvent(new Event('mouseenter'));
  expect(texts('.eo_comment')).toEqual(['Со счёта кошелька RBK']);
  all('.vmcl_pay')[0].click();
  expect(forms).toEqual([
    [
      ...['post /ya', 'eshopId=3', expect.stringMatching(/^orderId=77_5_12_\d+_\d+_\d+_\d{4}_[\d.]+$/)],
      ...['serviceName=Монеты - 500 монет', 'recipientAmount=20', 'recipientCurrency=RUR', 'language=ru', 'version=2'],
      ...['user_email=anna@club.example', 'preference=bankcard', 'userField_1=77', 'userField_2=5', 'userField_3=12'],
    ],
  ]);
  expect([opened.opener, all('.vmcl_pay'), all('body > form')]).toEqual([null, [], []]);
});

test('with one system there is no choice, and the own id names no other player', () => {
  const forms = watchForms();
  club.view.onShowBalancePay(null, 'Anna', 12);
  press('.eo_column_club .btn');
  expect(forms[0]).toContain('serviceName=Статус «Клуб» - 21 день');
  expect(forms[0].slice(-4)).toEqual(['version=2', 'userField_1=12', 'userField_2=1', 'userField_3=12']);
  expect(texts('.eo_coins_name')).toEqual(['Монеты и статусы']);
});

test.each([
  [{}, 'Окно оплаты не открылось'],
  [{ URL_PAY_FOR_RBK: '' }, 'Не получилось начать оплату'],
  [{ SYSTEMS_PAY_CASH: 'pay_sys_webmoney,' }, 'Error empty pay system.'],
])('a payment that cannot start with %j says so', (changed, text) => {
  Object.assign(settings, changed);
  const forms = watchForms(null);
  club.view.onShowBalancePay();
  press(COINS);
  expect([forms, box()]).toEqual([[], expect.stringContaining(text)]);
});

test('a closed window takes its choice of systems along and hears of the player no more', () => {
  settings.SYSTEMS_PAY_CASH = 'pay_sys_rbk,pay_sys_yandex,';
  const update = vi.spyOn(CEWinChashBase.prototype, 'updateUserData');
  club.view.onShowBalancePay();
  press(COINS);
  press('.vmcl_cash .vm_eo_close_view');
  expect([all('#VM_layer_modal > *'), club.view.m_windows.size]).toEqual([[], 0]);
  update.mockClear();
  setUser('vip', 1);
  expect(update).not.toHaveBeenCalled();
});
