import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CElementsConst } from '../../elements/CElementsConst';
import { CTTimerEvent } from '../../events/CTTimerEvent';
import { CTUser } from './CTUser';
import { TestAccount } from './TestAccount';

const LAST = '<lok dat="2024-03-01 10:00:00" cur="rub" gid="3" loc="9950" usd="110" pay="500"/>';

let account: TestAccount;

beforeEach(() => {
  vi.useFakeTimers();
  account = TestAccount.signedIn();
});

afterEach(() => {
  account.user.destroy();
  vi.useRealTimers();
});

test('bought coins are announced with their payment', () => {
  const events = account.record(CTUser.EVENT_DEPOSIT_CHECK, CTUser.EVENT_NEW_PAY_SET, CTUser.EVENT_SINGLE_PAY_UPDATE);
  account.push('/bankerfun/checkdeposit', '<info action="5" limit="1"/>');
  account.answer('lpay', `<ok><pays type="F">${LAST}</pays></ok>`);
  expect(events.map(([type]) => type)).toEqual([
    CTUser.EVENT_DEPOSIT_CHECK,
    CTUser.EVENT_NEW_PAY_SET,
    CTUser.EVENT_SINGLE_PAY_UPDATE,
  ]);
  const pay = { m_currency: 'RUB', m_gid: 3, m_local: 99.5, m_usd: 1.1, m_pay: 500 };
  expect(events[1][2]).toMatchObject({ m_pay: pay, m_type: 'f', m_tpay: 0 });
  account.user.doGetSinglePay('f');
  account.answer('lpay', `<ok><pays type="f">${LAST}</pays></ok>`);
  expect(events.filter(([type]) => type === CTUser.EVENT_NEW_PAY_SET)).toHaveLength(1);
});

test.each([
  ['an answer', `<ok><pays type="f">${LAST}</pays></ok>`, 0],
  ['a failure', '<error code="17"/>', 17],
])('%s for the coins leaves the paid status waiting for its own', (_, xml, error) => {
  account.push('/bankerfun/checkdeposit', '<info action="5"/>');
  account.push('/lobby/status', '<status type="w" id="club"/>');
  account.answer('lpay', xml, error);
  const events = account.record(CTUser.EVENT_NEW_PAY_SET);
  account.answer('lpay', `<ok><pays type="w">${LAST}</pays></ok>`);
  expect(events[0][2]).toMatchObject({ m_type: 'w', m_tpay: CTUser.TYPE_PAY_STATUS_NEW });
});

test.each([
  ['w', 'club', 'club', CTUser.TYPE_PAY_STATUS_NEXT, true],
  ['w', 'club', 'ordinary', CTUser.TYPE_PAY_STATUS_NEW, true],
  ['w', 'vip', 'club', CTUser.TYPE_PAY_STATUS_OLD, true],
  ['w', 'blocked', 'club', CTUser.TYPE_PAY_STATUS_BLOCK, true],
  ['', 'vip', 'club', 0, true],
  ['', 'club', 'club', 0, false],
])('a status push of type %j and id %s for a player with %s is of kind %i', (type, id, status, kind, reloads) => {
  account.user.m_status = status;
  account.push('/lobby/status', `<status type="${type}" id="${id}"/>`);
  expect(account.user.m_fnewPayS).toBe(kind);
  expect(account.waiting().includes('prof_get')).toBe(reloads);
});

test('an offer runs out after four hours and says which', () => {
  account.user.doGetSinglePay('g');
  account.answer('lpay', '<ok><pays type="g"><pay dtm="14397" cur="usd" pay="30"/></pays></ok>');
  expect(account.user.m_singlePayG.getTime()).toBe(3);
  const events = account.record(CTUser.EVENT_SINGLE_PAY_UPDATE);
  vi.advanceTimersByTime(2000);
  expect(events).toEqual([]);
  vi.advanceTimersByTime(1000);
  expect(events).toEqual([[CTUser.EVENT_SINGLE_PAY_UPDATE, 0, 'g']]);
  expect(account.user.m_singlePayG.m_currency).toBe('');
  expect(CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER)).toBe(false);
});

test('an offer that is four hours old is none', () => {
  account.user.doGetSinglePay('f');
  account.answer('lpay', '<ok><pays type="f"><pay dtm="14400" cur="usd"/></pays></ok>');
  expect(account.user.m_singlePayC).toMatchObject({ m_time: 0, m_currency: '' });
});

test('signing out ends the offers', () => {
  account.user.doGetSinglePay('f');
  account.answer('lpay', '<ok><pays type="f"><pay dtm="0"/></pays></ok>');
  account.user.doLogout();
  expect(CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER)).toBe(false);
});

test('a payment for another player names them', () => {
  const events = account.record(CTUser.EVENT_NEW_PAY_SET);
  account.push('/lobby/info_pay', '<info_pay cur="rub" loc="100" pay="30" payto="%c0" type="G"/>');
  expect(events[0][2]).toMatchObject({ m_type: 'G', m_tpay: 0, m_to_user: 'А', m_pay: { m_local: 1, m_pay: 30 } });
});

test('a bet’s result comes from the tournaments only', () => {
  const events = account.record(CTUser.EVENT_TOTE_RESULT);
  account.push('/lobby/rtote', '<tote tur="12" bet="1" win="2" all="3"/>');
  account.push('/turnirs/rtote', '<tote tur="12" bet="1" win="2" all="3"/>');
  expect(events).toEqual([[CTUser.EVENT_TOTE_RESULT, 0, { m_tur: '12', m_bet: 1, m_win: 2, m_all: 3 }]]);
});
