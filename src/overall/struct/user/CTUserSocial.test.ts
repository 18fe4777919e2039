/*
 * Checks the sign-in of a player from a social network, from the identity the network hands over
 * to the profile save that may follow. `TestAccount` plays the server: `sendFrom` stops at the
 * request, while `signInFrom` with `loadProfile` also answers it, so that the profile update can
 * run. The network is chosen through static fields of `CTBaseConst`, which `enterNetwork` puts
 * back when a test ends; a test that skips it and changes them would leak into the next one.
 */
import { expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CElementsConst } from '../../elements/CElementsConst';
import { CTRequests } from '../CTRequests';
import { readText } from '../requestNode';
import { CTUser } from './CTUser';
import { enterNetwork, signInFrom, stubVK, VOUCHED, WELCOME } from './inFrame.fixture';
import { TestAccount } from './TestAccount';

/**
 * Signs in on a fresh account as the network `code` would, with `told` laid over the `VOUCHED`
 * identity. `enterNetwork` has to come first, because `isSocials()` picks the method: "vk" runs in
 * a frame and takes `doRegLoginSocial`, "v1" takes `doRegLogin`.
 */
function sendFrom(code: string, told: object = {}) {
  enterNetwork(code);
  const { user, sent } = new TestAccount();
  const identity = { ...VOUCHED, ...told };
  expect(CTBaseConst.isSocials() ? user.doRegLoginSocial(identity) : user.doRegLogin(identity)).toBe(true);
  return { user, request: sent[0].request };
}

test.each([
  ['v1', 'loctopday aid vuid purl lurl akey project fname lname nickn gender birthday email lang country city data'],
  [
    'ok',
    'loctopday aid vuid ruid rgid isa referrer purl lurl akey project fname lname nickn gender birthday phone lang ' +
      'country city hobby credo meet data ver',
  ],
])('the request from %s has its attributes in order', (code, names) => {
  // The pattern takes each word that stands right before `="`, so only the names count, in the
  // order in which the request is written.
  expect(String(sendFrom(code).request).match(/\w+(?==")/g)).toEqual(names.split(' '));
});

// Each row gives the network and its country, then the country, city and data expected in the
// request. The same "3" stays "3" from vk but becomes "BLR" from v1, and an id without a match
// goes as "000". Where the data is coded, "a=" turns into "%61%3d", the hex codes of its two
// characters.
test.each([
  ['vk', '3', '000', '', ''],
  ['v1', '3', 'BLR', '', '%61%3d'],
  ['v1', '11', '000', '', '%61%3d'],
  ['ml', '24', 'RUS', 'Town', 'a='],
  ['ok', 'USA', 'USA', 'Town', 'a='],
  ['fb', 'ru', 'RUS', '', ''],
  ['ya', 'ru', '000', '', '%61%3d'],
])('from %s the country %s goes as %s, with the city %j and the data %j', (code, country, ...want) => {
  const { request } = sendFrom(code, { country, city: 'Town', data: 'a=' });
  expect([request.getAttr('country'), readText(request, 'city'), request.getAttr('data')]).toEqual(want);
  // `VOUCHED` has no first name, so the request has to carry a made-up one with a number.
  expect(readText(request, 'fname')).toMatch(/^nick_\d+/);
});

test('a client of one game says which, and keeps the secret to itself', () => {
  // Set before `sendFrom`, since the names are built during the sign-in; the clean-up that
  // `enterNetwork` registers there turns it off again.
  CTBaseConst.TYPE_SINGLE_GAME = true;
  vi.spyOn(CTBaseConst, 'getParametrStr').mockReturnValue('pf');
  const { user, request } = sendFrom('vk', { secret: 'hush' });
  // The same three parts are joined twice: "vk", "pf" and "100" give "vkpf100" without a separator
  // and "vk_pf_100" with one.
  expect(user).toMatchObject({ m_vuid: 'vkpf100', m_login_last_auth: 'vk_pf_100', m_secret: 'hush' });
  expect([request.getAttr('gs'), String(request).includes('hush')]).toEqual(['pf', false]);
});

test.each(['aid', 'vuid', 'akey'])('without %s nothing is sent', (name) => {
  const { user, sent } = new TestAccount();
  // The check comes before anything is recorded, hence the empty `m_vuid` besides the missing
  // request.
  expect([user.doRegLogin({ ...VOUCHED, [name]: '' }), sent, user.m_vuid]).toEqual([false, [], '']);
});

test('an unanswered sign-in ends with an error, and its late answer signs nobody in', () => {
  enterNetwork('vk');
  // The fake clock must run before the request goes out, or the wait for the answer would be timed
  // by the real one.
  vi.useFakeTimers();
  vi.spyOn(CElementsConst, 'sendErrorRepportToSupport').mockReturnValue();
  const account = new TestAccount();
  const events = account.record(CTUser.EVENT_LOGIN);
  account.user.doRegLoginSocial(VOUCHED);
  vi.advanceTimersByTime(15_000);
  // The request is still in `sent` after the timeout, so it can be answered; the single event
  // below shows that this answer no longer counts.
  account.answer('vkreg', WELCOME);
  expect(events).toEqual([[CTUser.EVENT_LOGIN, CTRequests.ERROR_SILENCE, null]]);
  expect(account.user).toMatchObject({ isLogin: false, m_fsigning_in: false });
});

const STORED = { name: 'Old', birthday: '1991-03-07', country: 'UKR', gender: '2', city: 'Kiev' };

function loadProfile(account: TestAccount): void {
  account.user.doProfileLoad();
  const stored = Object.entries(STORED).map(([name, value]) => `${name}="${value}"`);
  account.answer('prof_get', `<mpc><ok><user id="5" nick="anna" ${stored.join(' ')}/></ok></mpc>`);
}

/**
 * Null means that no save went out. Otherwise only the fields of `STORED` are read back, as
 * decoded text.
 */
function savedProfile({ sent }: TestAccount): object | null {
  const request = sent.find(({ path }) => path.endsWith('prof_set'))?.request;
  return request ? Object.fromEntries(Object.keys(STORED).map((name) => [name, readText(request, name)])) : null;
}

// A null stands for no save at all. "1991-3-7" is the same day as the stored "1991-03-07", and
// "1900-3-7" hides its year, takes 1991 from the stored birthday and so is the same day too.
// "1900-5-12" becomes "1991-5-12", which is a change.
test.each([
  [{ birthday: '0000-00-00', gender: '0', country: 'FRANCE' }, null],
  [{ fname: 'Old', birthday: '1991-3-7', gender: '2', city: 'Kiev' }, null],
  [{ birthday: '1900-3-7' }, null],
  [{ birthday: '1900-5-12' }, { birthday: '1991-5-12' }],
  [{ fname: 'New', birthday: '0000-00-00' }, { name: 'New' }],
  [
    { country: 'USA', gender: '1', birthday: '1980-1-2' },
    { country: 'USA', gender: '1', birthday: '1980-1-2' },
  ],
  [{ city: 'x'.repeat(70) }, { city: 'x'.repeat(64) }],
])('when the network tells %j, the profile changes by %j', (told, change) => {
  const account = signInFrom('ok', told);
  loadProfile(account);
  expect(savedProfile(account)).toEqual(change && { ...STORED, ...change });
});

// The country "3" differs from the stored one, so a save goes out even when VK names no city; the
// stored "Kiev" is then sent again.
test.each([
  [[{ title: 'Minsk' }], 'Minsk'],
  [undefined, 'Kiev'],
])('when VK describes the city as %j, %s is saved, and only once', async (response, city) => {
  const account = signInFrom('vk', { country: '3', city: '282' });
  const VK = stubVK(() => response);
  loadProfile(account);
  // The second load finds `m_first_update_data` already cleared, so VK must not be asked again.
  loadProfile(account);
  // The VK calls are fetched with a dynamic import, so the save comes some turns later and has to
  // be polled for.
  await expect.poll(() => savedProfile(account)).toEqual({ ...STORED, country: 'BLR', city });
  expect(VK.api.mock.calls.map(([method, { cids }]) => [method, cids])).toEqual([['database.getCitiesById', '282']]);
});
