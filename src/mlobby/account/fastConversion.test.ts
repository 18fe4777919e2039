import { expect, test, vi } from 'vitest';
import { CTAndroidAPI } from '../../android/CTAndroidAPI';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { countCabinets, isSeen, press, useCabinet } from '../cabinet/cabinet.fixture';
import { fill, opened, part, pressOk, topText } from '../lobbyForms.fixture';

const { scene, signIn, open } = useCabinet();

async function sendAddress(): Promise<void> {
  CTBaseConst.MOBILE = true;
  signIn({ login: 'a_12', email: '' });
  await open();
  expect([isSeen('eo_change_password'), isSeen('eo_mail_val')]).toEqual([false, false]);
  press('eo_convert_freg');
  await opened('eo_vemail');
  fill({ eo_vemail: 'a@b.cc' });
  pressOk();
}

function sendPassword(): void {
  scene.asked[0].answer('<ok/>');
  fill({ eo_vpass: 'a&b' });
  pressOk();
}

test('a short address and a password become the sign-in, and the device’s key goes', async () => {
  await sendAddress();
  pressOk();
  expect([scene.asked.length, countCabinets(), isSeen('eo_vpass')]).toEqual([1, 0, false]);
  expect(scene.asked[0].fields.join(' ')).toBe('key, login,a_12 email,a@b.cc sign, password,secret language,ru');
  const remember = vi.spyOn(scene.club.shared, 'setFSave').mockReturnValue(true);
  const calls = (['deleteRegSign', 'createNoSignKey'] as const).map((name) =>
    vi.spyOn(CTAndroidAPI, name).mockReturnValue(),
  );
  vi.spyOn(CTBaseConst, 'isPlatformAndroidApp').mockReturnValue(true);
  sendPassword();
  expect(scene.asked[1].fields.join(' ')).toBe('key, uid,5 email,a@b.cc password,a&b');
  expect(remember).not.toHaveBeenCalled();
  scene.asked[1].answer('<ok/>');
  expect(remember).toHaveBeenCalledWith(true, 'a@b.cc', 'a&b', null);
  for (const call of calls) expect(call).toHaveBeenCalledOnce();
  expect([scene.club.account.user.login, topText()]).toEqual(['a@b.cc', expect.stringContaining('логин — a@b.cc')]);
});

test.each([
  [0, '<error id="2004"/>', 'LOBBY_ERROR_REGISTRATION_UNIQUE_LOGIN'],
  [0, '<error id="2010"/>', 'FREG_WIN_ERROR_DOMAIN'],
  [0, '<error id="2011"/>', 'FREG_WIN_ERROR_LIMIT'],
  [0, '<error/><ok/>', 'Error 1'],
  [1, '<error id="2003"/>', 'FREG_WIN_ERROR_PASS'],
  [1, '<', 'Error 1'],
])('step %i answered with %s says %s, remembers nothing and can be sent again', async (step, answer, words) => {
  await sendAddress();
  const remember = vi.spyOn(scene.club.shared, 'setFSave');
  if (step) sendPassword();
  scene.asked[step].answer(answer);
  expect(topText()).toContain(CELanguageConst.getLanguageStr(words) || words);
  expect([part('eo_vemail').disabled, remember.mock.calls, scene.club.account.user.login]).toEqual([
    !!step,
    [],
    'a_12',
  ]);
  pressOk();
  expect(scene.asked).toHaveLength(step + 2);
});

test('after a lost answer the same password once more finishes what the club has done', async () => {
  await sendAddress();
  const remember = vi.spyOn(scene.club.shared, 'setFSave').mockReturnValue(true);
  vi.spyOn(CTBaseConst, 'isPlatformAndroidApp').mockReturnValue(true);
  sendPassword();
  scene.asked[1].answer(null, 1001);
  expect(topText()).toContain('Клуб не отвечает');
  expect(remember.mock.calls).toEqual([[true, 'a@b.cc', 'a&b']]); // for the next start, beside the key
  pressOk();
  scene.asked[2].answer('<error id="2004"/>');
  expect([scene.club.account.user.login, topText()]).toEqual(['a@b.cc', expect.stringContaining('логин — a@b.cc')]);
});

test('the refusal of one address does not stay over the password step of the next', async () => {
  await sendAddress();
  scene.asked[0].answer('<error id="2010"/>');
  fill({ eo_vemail: 'a@c.cc' });
  pressOk();
  scene.asked[1].answer('<ok/>');
  expect(isSeen('eo_vpass')).toBe(true);
  expect(topText()).not.toContain(CELanguageConst.getLanguageStr('FREG_WIN_ERROR_DOMAIN'));
});
