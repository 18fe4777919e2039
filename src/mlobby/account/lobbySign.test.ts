import { beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTFunStat } from '../../overall/object/CTFunStat';
import { fill, opened, part, pressOk, topText, useLobby } from '../lobbyForms.fixture';
import { afterProfile } from './afterProfile';

const SIGN = 'a'.repeat(32);
const OTHER = 'b'.repeat(32);
const MADE = `<a><ok><user sign="${SIGN}"/></ok></a>`;
const SIGNED_IN = '<ok><user id="5" limit="1"/></ok>';

const scene = useLobby();
let device: { sign: string; backup: string; isConverted: boolean; isBroken: boolean };

beforeEach(() => {
  device = { sign: '', backup: '', isConverted: false, isBroken: false };
  const AndroidAPP = {
    readRegSign: () => device.sign,
    saveRegSign(sign: string) {
      if (device.isBroken) throw new Error('no room');
      return Boolean(Object.assign(device, { sign }));
    },
    deleteRegSign: () => Object.assign(device, { sign: '' }),
    readBackupRegSign: () => device.backup,
    saveBackupRegSign: (backup: string) => Boolean(Object.assign(device, { backup })),
    isNoSignKey: () => device.isConverted,
    localStorage_readItem: () => '',
    localStorage_saveItem: () => true,
  };
  Object.assign(globalThis, { AndroidAPP });
  CTBaseConst.setPlatform(CTBaseConst.PLATFORM_ANDROID_APP);
});

const answer = (method: string, xml: string, error = 0): void => scene.club.account.answer(method, xml, error);
const sentSigns = (): string[] =>
  scene.club.account.sent
    .filter(({ path }) => path.endsWith('author'))
    .map(({ request }) => CTFunStat.decodeURL_COI_1251(request.getAttr('sign')));

function pressFast(wish: (() => void) | null = null): void {
  scene.club.view.beginAuthorization(wish);
  part('vm_eo_fastreg_button').click();
}

async function register(beforeOk = (): unknown => null, wish: (() => void) | null = null): Promise<void> {
  pressFast(wish);
  await opened('eo_code_input');
  fill({ eo_nick_input: 'Marta', eo_code_input: 'ab1cd' });
  part('eo_check_license').checked = true;
  beforeOk();
  pressOk();
}

test.each([false, true])('a new key is backed up, shown and used (the stores refuse it: %s)', async (isBroken) => {
  device.isBroken = isBroken;
  await register();
  answer('fastreg', MADE);
  expect([device.sign, device.backup, sentSigns()]).toEqual([isBroken ? '' : SIGN, SIGN, [SIGN]]);
  answer('author', SIGNED_IN);
  expect([part('eo_sign').value, part('eo_sign').readOnly, part('vmcl_wait')]).toEqual([SIGN, true, undefined]);
  expect(CTBaseConst.readLog()).not.toContain(SIGN);
  pressOk();
  expect(part('eo_sign')).toBeUndefined();
});

test('a game for which somebody has registered begins when they have read their key', async () => {
  const play = vi.fn();
  await register(undefined, () => afterProfile(scene.club.view, play));
  answer('fastreg', MADE);
  answer('author', SIGNED_IN);
  answer('prof_get', '<mpc><ok><user id="5" nick="Marta"/></ok></mpc>');
  await new Promise((resolve) => CTBaseConst.addFunRunQueryFreeCursor(() => resolve(null), null));
  expect([part('eo_sign').value, play.mock.calls]).toEqual([SIGN, []]);
  pressOk();
  await vi.waitFor(() => expect(play).toHaveBeenCalledOnce());
});

test('silence frees the window, and a key that comes after that is still kept', async () => {
  await register(() => vi.useFakeTimers());
  vi.advanceTimersByTime(20_000);
  expect(topText()).toContain('Не получилось создать');
  pressOk();
  part('vm_eo_cancel_view').click();
  answer('fastreg', MADE);
  expect([device.sign, part('eo_sign').value]).toEqual([SIGN, SIGN]);
});

test('a key of one character is no key', async () => {
  await register();
  answer('fastreg', '<a><ok><user sign="a"/></ok></a>');
  expect([device.backup, topText()]).toEqual(['', expect.stringContaining('Не получилось создать')]);
});

test('a known device is offered its backup; a short or wrong key can be corrected and is not kept', async () => {
  device.backup = SIGN;
  await register();
  answer('fastreg', '<a><error code="2003"/></a>', 2003);
  expect([part('eo_sign').value, part('eo_code_input')]).toEqual([SIGN, undefined]);
  fill({ eo_sign: SIGN.slice(1) });
  pressOk();
  expect([sentSigns(), topText()]).toEqual([[], expect.stringContaining('32 знака')]);
  fill({ eo_sign: OTHER });
  pressOk();
  answer('author', '', 1002);
  expect([device.sign, topText()]).toEqual(['', expect.stringContaining('не знает такого ключа')]);
  fill({ eo_sign: SIGN });
  pressOk();
  answer('author', SIGNED_IN);
  expect([device.sign, scene.club.account.user.isLogin, topText()]).toEqual([SIGN, true, '']);
});

test('a stored key is tried in place of the form, which opens only if the club does not know it', async () => {
  device.sign = SIGN;
  pressFast();
  expect([sentSigns(), part('eo_code_input')]).toEqual([[SIGN], undefined]);
  answer('author', '', 1002);
  await opened('eo_code_input');
  expect(device.sign).toBe(SIGN);
});

test.each([
  [1002, true, '', ''],
  [1002, false, SIGN, ''],
  [1001, true, SIGN, 'Клуб не отвечает'],
  [1003, true, SIGN, 'заблокирован'],
])('after error %i for an account with a password of its own (%s) the key is %j', (error, isConverted, left, told) => {
  Object.assign(device, { sign: SIGN, isConverted });
  scene.club.view.authorizationMobil(SIGN);
  answer('author', '', error);
  expect([device.sign, topText() === '', topText()]).toEqual([left, told === '', expect.stringContaining(told)]);
});
