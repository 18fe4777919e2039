import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTUser } from './CTUser';
import { TestAccount } from './TestAccount';

const SILENCE = 15_000;

let account: TestAccount;
let told: () => string[];

beforeEach(() => {
  vi.useFakeTimers();
  account = TestAccount.signedIn();
  const events = account.record(CTUser.EVENT_NO_ANSWER, CTUser.EVENT_PROFILE_LOAD, CTUser.EVENT_BALANCE_VIRT_GET);
  told = () => events.map(([type, error]) => `${type} ${error}`);
});

afterEach(() => {
  account.user.destroy();
  vi.useRealTimers();
});

test.each<[string, (user: CTUser) => unknown, number, string[]]>([
  ['prof_get', (user) => user.doProfileLoad(), 3, ['event_usrProfLoad 1', 'event_no_answer 0']],
  ['balance_get', (user) => user.doBalanceVirtGet(), 3, ['event_usrBalanceVirtGet 1']],
  ['contact_online', (user) => user.doOpenContacts(), 3, []],
  ['contact_add', (user) => user.doAddContact('7', true), 1, ['event_no_answer 0']],
])('%s ends although the club is silent', (method, ask, tries, events) => {
  account.user.m_fopenn_contacts = true;
  ask(account.user);
  vi.advanceTimersByTime(10 * SILENCE);
  expect([account.waiting(), told()]).toEqual([Array(tries).fill(method), events]);
});

test('a late answer counts, and an answer ends the asking', () => {
  account.user.doBalanceVirtGet();
  vi.advanceTimersByTime(SILENCE);
  account.answer('balance_get', '<a><user balance="70"/></a>');
  expect(account.user.getBalanceFun()).toBe(70);
  account.answer('balance_get', '<a><user balance="70"/></a>');
  expect(vi.getTimerCount()).toBe(1); // the purge of the cache of players
});

test.each<[string, (user: CTUser) => void]>([
  ['a sign-out', (user) => user.doLogout()],
  ['a lost connection', (user) => user.m_userIO.destroy()],
])('after %s nothing is asked again or told', (_, end) => {
  account.user.doProfileLoad();
  end(account.user);
  vi.advanceTimersByTime(10 * SILENCE);
  expect([account.waiting().filter((method) => method === 'prof_get').length, told()]).toEqual([1, []]);
});
