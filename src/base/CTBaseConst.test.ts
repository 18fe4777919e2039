/*
 * Checks how the process-wide state turns a launch parameter, a social code, a user agent or a
 * login into an answer. The class is one static object shared by the whole run, so the tests write
 * its fields directly and a common clean-up puts them back before the next test reads them.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from './CTBaseConst';

const useAgent = (agent: string) => vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent);

afterEach(() => {
  vi.restoreAllMocks();
  // initIsMobilDevice never lowers MOBILE, so it has to be cleared by hand or the desktop test
  // would see a phone.
  Object.assign(CTBaseConst, { SOCIAL_CLIENT: '', SOCIALS: false, MOBILE: false, SMOBILE: false });
  // Inside VK an unknown parameter leaves the platform as it was, so the rows that expect '' rely
  // on this reset.
  CTBaseConst.setPlatform('');
});

test.each([
  ['vk', 'html5_ios', 'vk_html5_ios'],
  ['vk', 'android', ''],
  ['vk', null, ''],
  ['', 'html5_ios', 'velmora'],
  ['ok', 'android', 'android'],
  ['', 'yandex', 'yandex'],
  ['', null, 'velmora'],
])('inside %j the parameter %j selects the platform %j', (social, param, want) => {
  CTBaseConst.SOCIAL_CLIENT = social;
  CTBaseConst.initPlatform(param);
  expect(CTBaseConst.PLATFORM).toBe(want);
});

test.each([
  ['vk', 'isSocialsVK', 'isSocialsIN', 'isSocialsVK_all'],
  ['v1', 'isSocLoginVK', 'isSocialsLogin', 'isSocialsVK_all'],
  ['m1', 'isSocLoginML', 'isSocialsLogin', 'isSocialsML_all'],
  ['fb', 'isSocialsFB', 'isSocialsIN', 'isSocialsFB_all'],
  ['o1', 'isSocLoginOK', 'isSocialsLogin', 'isSocialsOK_all'],
  ['ya', 'isSocLoginYA', 'isSocialsLogin', 'isSocialsAll'],
] as const)('the social code %j answers %s, %s and %s', (code, one, two, three) => {
  const answers = () => [CTBaseConst[one](), CTBaseConst[two](), CTBaseConst[three]()];
  expect(answers()).toEqual([false, false, false]);
  CTBaseConst.SOCIAL_CLIENT = code;
  expect(answers()).toEqual([true, true, true]);
});

test('a phone is recognised and stays one', () => {
  useAgent('Mozilla/5.0 (iPhone; CPU)');
  expect(CTBaseConst.initIsMobilDevice(false)).toBe(true);
  expect(CTBaseConst.isSetMobil()).toBe(false);
  useAgent('Mozilla/5.0 (X11)');
  expect(CTBaseConst.initIsMobilDevice(false)).toBe(true);
});

test('a desktop is mobile only when asked to be', () => {
  useAgent('Mozilla/5.0 (X11)');
  expect(CTBaseConst.initIsMobilDevice(false)).toBe(false);
  expect(CTBaseConst.initIsMobilDevice(true)).toBe(true);
  expect(CTBaseConst.isSetMobil()).toBe(true);
});

// The bound is inclusive: 64.0 passes and 63.0 does not. An agent without the name gives null
// rather than false.
test.each([
  ['Chrome/63.0', false],
  ['Chrome/64.0', true],
  ['Chrome/12', true],
  ['Chrome/x.0', true],
  ['Firefox/1.0', null],
])('the version test of %j gives %j', (agent, want) => {
  useAgent(agent);
  expect(CTBaseConst.isBiggerVersion('Chrome/', 64)).toBe(want);
});

test.each([
  ['a_12345', true],
  ['a_', false],
  ['a_b@c.de', false],
  ['anna', false],
])('the login %j is a fast account on a phone: %j', (login, want) => {
  // MOBILE is still false here, so even 'a_12345' is refused until the next line raises it.
  expect(CTBaseConst.isFastReg(login)).toBe(false);
  CTBaseConst.MOBILE = true;
  expect(CTBaseConst.isFastReg(login)).toBe(want);
});
