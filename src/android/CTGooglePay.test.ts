import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../base/CTBaseConst';
import { useLobby } from '../mlobby/lobbyForms.fixture';
import { CTGooglePay } from './CTGooglePay';
import { CTJSfromAndroidAPI } from './CTJSfromAndroidAPI';

const scene = useLobby();
const app = {
  ...{ startInitJSGooglePay: vi.fn(), getUserQueryPurchases: vi.fn(), cancelSendPay: vi.fn() },
  ...{ getItemsMarket: vi.fn(), sendPay: vi.fn(), handlePurchase: vi.fn() },
};
const fail = (): never => {
  throw new Error('no billing');
};
const escaped = (value: unknown): string => JSON.stringify(value).replace(/[%\\"{}]/g, encodeURIComponent);
const record = (token: string, purchaseState = 1) => ({ purchaseToken: token, purchaseState, note: '100% "я" %7B' });
const report = (...records: object[]) => escaped(records.map((one) => ({ purchase: escaped(one), signedId: 'a+b=' })));
const bodies = () => vi.mocked(scene.club.lobby.urlSend).mock.calls.map(([, body]) => String(body));
const verified = () => bodies().map((body) => JSON.parse(new URLSearchParams(body).get('json') ?? '').purchaseToken);

beforeEach(() => {
  vi.stubGlobal('AndroidAPP', app);
  CTGooglePay.initGoogle(scene.club.view);
});
afterEach(() => {
  Reflect.set(CTGooglePay, 'm_object', null);
  vi.unstubAllGlobals();
  vi.resetAllMocks();
});

test('paid purchases go to the club one at a time, the last first, and only accepted ones are consumed', () => {
  CTJSfromAndroidAPI.onUpdatePurchaseUser(report(record('a'), record('b', 0), record('pending', 2), record('c')));
  const json = encodeURIComponent(JSON.stringify(record('c')));
  expect(bodies().map((body) => body.split('&nocash=')[0])).toEqual([`json=${json}&sign=a%2Bb%3D&version=v2`]);
  scene.asked[0].answer('<OK/>');
  expect(verified()).toEqual(['c']);
  CTJSfromAndroidAPI.onResultSetPayUser('0');
  scene.asked[1].answer('<error id="105"/>');
  scene.asked[2].answer(null, 1001);
  expect([verified(), app.handlePurchase.mock.calls]).toEqual([['c', 'b', 'a'], [['c']]]);
});

test.each([
  ['the club refuses', () => scene.asked[0].answer('Gateway on fire')],
  ['the club is silent', () => vi.advanceTimersByTime(60_000)],
  [
    'the purchase cannot be consumed',
    () => app.handlePurchase.mockImplementation(fail) && scene.asked[0].answer('<ok/>'),
  ],
])('checks asked for during a run become one when %s', (_case, end) => {
  vi.useFakeTimers();
  CTJSfromAndroidAPI.onUpdatePurchaseUser(report(record('a')));
  CTGooglePay.updatePurchaseUser();
  CTGooglePay.updatePurchaseUser();
  expect(app.getUserQueryPurchases).not.toHaveBeenCalled();
  end();
  expect(app.getUserQueryPurchases).toHaveBeenCalledOnce();
});

test.each([
  ['answers 7', () => app.sendPay.mockReturnValue(7), 7],
  ['fails', () => app.sendPay.mockImplementation(fail), -1],
  ['was never started', () => Reflect.set(CTGooglePay, 'm_object', null), -1],
])('a purchase calls back once, at once, when the billing %s', (_case, prepare, code) => {
  const onResult = vi.fn();
  prepare();
  CTGooglePay.sendPay('google_pay_1', 5, 'payload', onResult);
  CTJSfromAndroidAPI.onResultSendPay(1, '');
  expect(onResult.mock.calls).toEqual([[code]]);
});

test('a purchase that was called off still reports, after its receipt has gone out', () => {
  const seen: number[][] = [];
  app.sendPay.mockReturnValue(0);
  CTGooglePay.sendPay('google_pay_1', 5, 'payload', (code) => seen.push([code, scene.asked.length]));
  CTGooglePay.cancelSendPay();
  CTJSfromAndroidAPI.onResultSendPay('0', report(record('a')));
  expect([app.sendPay.mock.calls, seen]).toEqual([[['google_pay_1', '5', 'payload']], [[0, 1]]]);
});

test('a report that cannot be read ends the check and leaves no token in the log', () => {
  CTGooglePay.updatePurchaseUser();
  CTJSfromAndroidAPI.onUpdatePurchaseUser('[s3cr3t]');
  CTGooglePay.updatePurchaseUser();
  expect(app.getUserQueryPurchases).toHaveBeenCalledTimes(2);
  expect(CTBaseConst.readLog()).toContain('error parse');
  expect(CTBaseConst.readLog()).not.toContain('s3cr3t');
});
