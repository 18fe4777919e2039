import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CElementsConst } from '../../elements/CElementsConst';
import { CTTimerEvent } from '../../events/CTTimerEvent';
import { CTUser } from './CTUser';
import { TestAccount } from './TestAccount';

const PROFILE =
  '<mpc><ok><user id="5" nick="anna" status="STATUS"/>' +
  '<possibilities><possibility code="minbalance" value="100"/></possibilities></ok></mpc>';
const LATER = '<refund type="2" now="100" time="700" period="900" cash="20"/>';

let account: TestAccount;

beforeEach(() => {
  vi.useFakeTimers();
  account = TestAccount.signedIn();
});

afterEach(() => {
  account.user.destroy();
  vi.useRealTimers();
});

function load(coins: number, status = 'ordinary'): void {
  account.user.doProfileLoad();
  account.answer('prof_get', PROFILE.replace('STATUS', status));
  setCoins(coins);
}

function setCoins(coins: number): void {
  account.push('/bankerfun/balance_update', `<user balance="${coins}"/>`);
}

function answerInfo(refunds: string): void {
  account.answer('balanc_refund_inf', `<ok><refunds>${refunds}</refunds></ok>`);
}

const isTicking = () => CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER);

test.each([
  ['balance, profile, friends', ['balance_get', 'prof_get', 'prof_fb']],
  ['profile, balance, friends', ['prof_get', 'balance_get', 'prof_fb']],
  ['profile, friends, balance', ['prof_get', 'prof_fb', 'balance_get']],
])('a poor player is asked about once when the answers come as %s', (_, order) => {
  const answers: Record<string, string> = {
    prof_get: PROFILE,
    prof_fb: '<mpc><ok/></mpc>',
    balance_get: '<msc><user balance="20"/></msc>',
  };
  account.user.doProfileLoad();
  account.user.doBalanceVirtGet();
  for (const method of order) account.answer(method, answers[method]);
  expect(account.waiting().filter((method) => method === 'balanc_refund_inf')).toHaveLength(1);
});

test.each([
  ['ordinary', 14, 15],
  ['club', 10, 11],
  ['vip', 2, 3],
])('a player with the status %s waits ten minutes for free coins', (status, waiting, due) => {
  load(20, status);
  const events = account.record(CTUser.EVENT_START_TIMER_REFUND, CTUser.EVENT_STOP_TIMER_REFUND);
  answerInfo(LATER);
  expect(events).toEqual([[CTUser.EVENT_START_TIMER_REFUND, 0, { m_time: 600, m_val: 20 }]]);
  vi.advanceTimersByTime(599_000);
  expect(account.windows).toEqual([[waiting, 600]]);
  vi.advanceTimersByTime(1000);
  expect(account.windows[1]).toEqual([due, 0]);
  expect(events[1][0]).toBe(CTUser.EVENT_STOP_TIMER_REFUND);
  expect(isTicking()).toBe(false);
});

test('the countdown ends in time when a hidden tab ticks rarely', () => {
  load(20);
  answerInfo(LATER);
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 600_000);
  vi.advanceTimersByTime(1000);
  expect(account.windows).toHaveLength(2);
});

test('coins that came less than a minute ago are told with the next countdown', () => {
  load(20);
  const events = account.record(CTUser.EVENT_BALANCE_REFUND_CONTINUE);
  answerInfo(LATER.replace('700', '970'));
  expect(events).toEqual([[CTUser.EVENT_BALANCE_REFUND_CONTINUE, 0, { m_time: 870, m_val: 20 }]]);
});

test('coins that are due at once are taken without a window', () => {
  load(20);
  answerInfo('<refund type="1" now="100" time="100" period="0" cash="50"/>');
  expect(account.waiting()).toContain('balanc_refund');
  expect(account.windows).toEqual([]);
});

test.each([
  ['the balance, then the answer', true],
  ['the answer, then the balance', false],
])('received coins arrive whole as %s', (_, balanceFirst) => {
  load(20);
  answerInfo(LATER.replace('700', '100'));
  account.user.doBalanceRefund();
  const events = account.record(CTUser.EVENT_BALANCE_REFUND, CTUser.EVENT_BALANCE_REFUND_CONTINUE);
  const refund = '<ok><refunds><refund type="2" now="100" time="1000" period="900" cash="90"/></refunds></ok>';
  if (balanceFirst) setCoins(110);
  account.answer('balanc_refund', refund);
  if (!balanceFirst) setCoins(110);
  expect(events).toHaveLength(1);
  expect(events[0][2]).toBe(90);
  expect(account.user.m_stat_ref).toBe(CTUser.STATE_REFUND_NONE);
  expect(isTicking()).toBe(false);
});

test.each([
  ['tells that they were not enough', '<user balance="60"/>', 0],
  ['is refused', '', 5],
])('the next countdown begins once the balance %s', (_, balance, error) => {
  load(20);
  answerInfo(LATER.replace('700', '100'));
  account.user.doBalanceRefund();
  account.sent.splice(0, account.sent.length - 1);
  const events = account.record(CTUser.EVENT_BALANCE_REFUND, CTUser.EVENT_BALANCE_REFUND_CONTINUE);
  account.answer(
    'balanc_refund',
    '<ok><refunds><refund type="2" now="100" time="1000" period="900" cash="40"/></refunds></ok>',
  );
  expect(events).toEqual([]);
  account.answer('balance_get', `<msc>${balance}</msc>`, error);
  expect(events).toEqual([[CTUser.EVENT_BALANCE_REFUND_CONTINUE, 0, { m_time: 900, m_val: 40 }]]);
});

test.each([
  [20, 1],
  [110, 0],
])('an answer that is lost is told only when the coins did not come: %i', (coins, told) => {
  load(20);
  answerInfo(LATER.replace('700', '100'));
  account.user.doBalanceRefund();
  const events = account.record(CTUser.EVENT_BALANCE_REFUND);
  setCoins(coins);
  account.answer('balanc_refund', '', 1001);
  expect([events.length, account.user.m_stat_ref]).toEqual([told, CTUser.STATE_REFUND_NONE]);
});

test('a countdown ends when the player has enough coins again', () => {
  load(20);
  answerInfo(LATER);
  const events = account.record(CTUser.EVENT_STOP_BALANCE_REFUND);
  setCoins(150);
  expect(events).toHaveLength(1);
  expect(isTicking()).toBe(false);
});

test('who has bought coins at a table is not offered free ones', () => {
  load(20);
  answerInfo(LATER);
  account.atTable = true;
  setCoins(1000);
  account.atTable = false;
  vi.advanceTimersByTime(600_000);
  expect(account.windows).toHaveLength(1);
});

test('free coins that come due while the player sits at a table are offered at once', () => {
  load(20);
  answerInfo(LATER);
  account.atTable = true;
  vi.advanceTimersByTime(600_000);
  expect(account.windows).toHaveLength(2);
});

test('after a failed question the next balance asks again', () => {
  load(20);
  const events = account.record(CTUser.EVENT_BALANCE_REFUND_INFO);
  account.answer('balanc_refund_inf', '<error code="17"/>', 17);
  expect(events.map(([, error]) => error)).toEqual([1]);
  setCoins(20);
  expect(account.waiting()).toContain('balanc_refund_inf');
});

test('coins won at a table while the answer was on its way do not spoil the next question', () => {
  load(20);
  account.atTable = true;
  setCoins(200);
  answerInfo(LATER);
  setCoins(10);
  account.atTable = false;
  expect(account.user.setBalanceRefund()).toBe(true);
  expect(account.waiting()).toContain('balanc_refund_inf');
});

test('who has lost the coins that lay at a table gets free ones', () => {
  account.user.doProfileLoad();
  account.answer('prof_get', PROFILE);
  account.push('/bankerfun/balance_update', '<user balance="20" b2="500"/>');
  answerInfo(LATER);
  expect(account.windows).toEqual([]);
  setCoins(20);
  answerInfo(LATER);
  expect(account.windows).toHaveLength(1);
});

test('the next player is asked about although the last one left in the middle', () => {
  load(20);
  account.user.doLogout();
  account.answer('balanc_refund_inf', '<ok/>');
  account.user.doLogin('boris', 'secret', '1');
  account.answer('author', '<ok><user id="5"/></ok>');
  load(30);
  expect(account.waiting()).toContain('balanc_refund_inf');
});

test('a real balance alone does not make the player poor', () => {
  account.user.doProfileLoad();
  account.answer('prof_get', PROFILE);
  account.push('/banker/balance_update', '<user balance="3"/>');
  expect(account.user.m_balanceReal).toBe(3);
  expect(account.waiting()).not.toContain('balanc_refund_inf');
});

test.each(['<user/>', '<user balance=""/>', '<user balance="?"/>', ''])(
  'the balance answer %j keeps the old balance',
  (xml) => {
    load(500);
    const events = account.record(CTUser.EVENT_BALANCE_VIRT_GET);
    account.push('/bankerfun/balance_update', xml);
    expect(events.map(([, error]) => error)).toEqual([1]);
    expect(account.user.m_balanceVirt).toBe(500);
  },
);
