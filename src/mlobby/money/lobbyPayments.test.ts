import { beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import type { TestLobby } from '../../base/TestLobby';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CTUser } from '../../overall/struct/user/CTUser';
import type { CVLobby } from '../CVLobby';
import { useLobby } from '../lobbyForms.fixture';
import type { CTTableStay } from '../stay/CTTableStay';

const scene = useLobby();
let club: TestLobby;
let view: CVLobby;

beforeEach(() => {
  club = scene.club;
  view = club.view;
  club.signIn();
});

const press = (name: string): void => club.find(`#VM_layer_modal .${name}`)?.click();
const box = (): string | null | undefined => club.find('#VM_layer_modal .vm_eo_text_view')?.textContent;
const offers = (): number => document.querySelectorAll('#VM_layer_modal .vmcl_offers').length;

test.each([
  ['f', 0, '', ['9.5 XYZ', '500']],
  ['w', 1, '', ['«Клуб» на 500 дней', '9.5 XYZ']],
  ['g', 2, '', ['«VIP» продлён на 500 дней', '9.5 XYZ']],
  ['f', 0, 'Boris $&', ['500', 'для игрока Boris $&']],
])('a payment of tariff %s (%i) is told', (m_type, m_tpay, m_to_user, parts) => {
  const m_pay = { m_local: 9.5, m_currency: 'XYZ', m_pay: 500 };
  club.account.user.dispatchEvent(CTUser.EVENT_NEW_PAY_SET, 0, { m_pay, m_type, m_tpay, m_to_user });
  for (const part of parts) expect(box()).toContain(part);
  expect(box()).not.toMatch(/[{}]/);
});

test.each([
  ['tur_start', 'wait="300"', ' 5 мин'],
  ['tur_start', 'wait="90"', ' 1.5 мин'],
  ['tur_start', 'wait="100"', ' 1.7 мин'],
  ['tur_waitpl', 'min="8" pls="5"', '3'],
  ['tur_waitpl', 'min="8" pls="7"', 'одного'],
  ['tur_waitch', '', 'одного'],
  ['tur_runtur', '', 'начался'],
  ['tur_end', '', null],
])('%s with %s is announced by the game’s name', (method, attributes, part) => {
  const tell = vi.fn();
  Object.assign(view, { onSelectTurnirs: (event: CTEvent) => tell(event.context) });
  club.account.push(`/broadcast/${method}`, `<tur name="durak_podkidnoyturs" ${attributes}/>`);
  club.account.push(`/broadcast/${method}`, `<tur name="unknownturs" ${attributes}/>`);
  club.account.push(`/broadcast/${method}`, '');
  expect(tell).toHaveBeenCalledTimes(part ? 1 : 0);
  if (part) for (const one of ['Дурак подкидной', part]) expect(tell.mock.calls[0][0]).toContain(one);
  expect(String(tell.mock.calls[0])).not.toMatch(/[{}]/);
});

test('no notice of a tournament is made in a hidden page', () => {
  const tell = vi.spyOn(view, 'showSwimComment');
  const announce = (): void => club.account.push('/broadcast/tur_runtur', '<tur name="durak_podkidnoyturs"/>');
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  announce();
  expect(tell).not.toHaveBeenCalled();
  hidden.mockRestore();
  announce();
  expect(tell).toHaveBeenCalledOnce();
});

test('one offer of coins is open at a time; the free ones are asked for at once', () => {
  const take = vi.spyOn(club.account.user, 'doBalanceRefund').mockReturnValue(true);
  club.lobby.showWindowRefundPay(15);
  club.lobby.showWindowRefundPay(3);
  expect([offers(), view.m_windows.size]).toEqual([1, 1]);
  club.find('#VM_layer_modal .eo_coins_free .eo_elm')?.click();
  expect([take.mock.calls.length, offers(), view.m_windows.size]).toEqual([1, 0, 0]);
});

test('on iPhones inside VK only free coins are offered, once they are there', () => {
  vi.spyOn(CTBaseConst, 'isPlatformVKNativeIOS').mockReturnValue(true);
  club.lobby.showWindowRefundPay(14);
  expect(offers()).toBe(0);
  club.lobby.showWindowRefundPay(15);
  const shown = [...document.querySelectorAll('#VM_layer_modal .vmcl_offer')].filter((offer) =>
    offer.checkVisibility(),
  );
  expect(shown).toEqual([club.find('#VM_layer_modal .eo_coins_free')]);
});

test('the way to free coins is told from the countdown to the gift', () => {
  const { user } = club.account;
  user.m_capabilitys = new Map([['minbalance', '100']]);
  const timer = () => club.find('.eo_refund_time')?.textContent;
  user.dispatchEvent(CTUser.EVENT_START_TIMER_REFUND, 0, { m_time: 90, m_val: 35 });
  expect([box(), timer()]).toEqual([expect.stringMatching(/100.*35.*01:30/), '01:30']);
  user.dispatchEvent(CTUser.EVENT_STOP_TIMER_REFUND);
  expect([box(), timer()]).toEqual([undefined, '']);
  user.dispatchEvent(CTUser.EVENT_BALANCE_REFUND, 0, 35);
  expect(box()).toMatch(/100.*35/);
  press('vm_eo_ok_view');
  for (const [error, text] of [
    [17, 'error = 17'],
    [1001, 'Клуб не отвечает. Попробуйте ещё раз.'],
  ] as const) {
    user.dispatchEvent(CTUser.EVENT_BALANCE_REFUND, error);
    expect(box()).toBe(text);
    press('vm_eo_ok_view');
  }
});

test('what comes by itself makes way for an own game, waits for its end, and is there until it is read', () => {
  let isPlaying = false;
  const stay = { isPlaying: () => isPlaying, getWarning: () => '' } as CTTableStay;
  const size = (): number => view.layerModal().getLengthChildren();
  view.m_sign_out.m_stays.add(stay);
  club.lobby.showWindowRefundPay(15);
  isPlaying = true;
  view.m_windows.followGames();
  expect([size(), offers()]).toEqual([0, 0]);
  club.account.user.dispatchEvent(CTUser.EVENT_TOTE_RESULT, 0, { m_tur: '2', m_bet: 10, m_win: 30, m_all: 70 });
  expect(size()).toBe(0);
  isPlaying = false;
  view.m_windows.followGames();
  expect([size(), offers(), box()]).toEqual([2, 1, expect.stringContaining('70')]);
  club.find('#VM_layer_modal > :last-child .vm_eo_ok_view')?.click();
  view.m_windows.followGames();
  const offer = club.find('.vmcl_offers');
  club.lobby.showWindowRefundPay(15); // who still has too few is asked about after a game
  expect([size(), offers(), club.find('.vmcl_offers')]).toEqual([1, 1, offer]);
});

test('the windows about coins wait beneath the question whether to remember the player', async () => {
  const free = () => document.querySelectorAll('#VM_layer_modal > :not([inert])');
  view.userRemember();
  const question = club.find('#VM_layer_modal > *');
  club.account.user.dispatchEvent(CTUser.EVENT_START_TIMER_REFUND, 0, { m_time: 90, m_val: 35 });
  club.lobby.showWindowRefundPay(14);
  expect([...free()]).toEqual([question]);
  await expect.poll(() => question?.ariaDisabled).toBeNull(); // it has just come by itself
  question?.querySelector<HTMLElement>('.vm_eo_cancel_view')?.click();
  await expect.poll(() => free()[0]?.querySelectorAll('.vmcl_offers').length).toBe(1);
});
