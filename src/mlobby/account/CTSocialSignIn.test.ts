import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { FBJScript } from '../../overall/social/site/FBJScript';
import { MLJScript } from '../../overall/social/site/MLJScript';
import { VKJScript } from '../../overall/social/site/VKJScript';
import { useYandex } from '../../overall/social/yandex.fixture';
import { readText } from '../../overall/struct/requestNode';
import { part, pressOk, topText, useLobby } from '../lobbyForms.fixture';

type TAnswer = (answer: unknown) => void;

const SCRIPT = 'data:text/javascript,window.vkAsyncInit()';
const settings = { URL_SCRIPT_VK_LOGIN: SCRIPT, SYSTEMS_REG_SOCIALS: 'vkontakte,mail,facebook,odnoklassniki,twitter' };
const scene = useLobby(settings);
const yandex = useYandex();
const VK_LOGIN = { status: 'connected', session: { mid: 7, sid: 'S', secret: 'X', sig: 'G', expire: 99 } };
const VK_USER = { id: 7, first_name: 'Иван Пётр', bdate: '12.5', country: { id: 2 }, photo_100: 'p' };

const later = (answer: unknown) =>
  vi.fn((...values: unknown[]) => queueMicrotask(() => values.map((one) => typeof one === 'function' && one(answer))));
const until = (check: () => void) => vi.waitFor(check, 20_000);
const boxes = (): number => scene.club.view.layerModal().getLengthChildren();
const isTold = (): boolean => topText().includes(CELanguageConst.getLanguageStr('AUTHOR_FRAME_NO_ANSWER'));

beforeAll(() =>
  Promise.all(['vk', 'mail', 'facebook', 'yandex'].map((name) => import(`../social/site/${name}Login.ts`))),
);
afterEach(() => {
  settings.URL_SCRIPT_VK_LOGIN = SCRIPT;
  Object.assign(VKJScript, { s_objVK: null, s_isInitScript: 0 });
  Object.assign(MLJScript, { s_objML: null, m_mailru: null });
  Object.assign(FBJScript, { s_objFB: null, m_FB: null });
});

function playVK(login: unknown = later(VK_LOGIN)) {
  const Api = { call: later({ response: [VK_USER] }) };
  vi.stubGlobal('VK', {
    init: vi.fn(),
    Observer: { subscribe: vi.fn() },
    Auth: { getLoginStatus: later(null), login },
    Api,
  });
  return Api;
}

function playFacebook(login: unknown): void {
  const api = later({ id: '9', first_name: 'Kate', gender: 'female', locale: 'de_DE' });
  vi.stubGlobal('FB', {
    init: vi.fn(),
    Event: { subscribe: vi.fn() },
    getLoginStatus: later(login),
    login: later(login),
    api,
  });
}

/** Those attributes of the request to the club. */
async function sent(...names: string[]): Promise<string[]> {
  await until(() => expect(scene.club.account.waiting()).toContain('soc_ra'));
  const request = scene.club.account.sent.find(({ path }) => path.endsWith('soc_ra'))?.request;
  return names.map((name) => readText(request as never, name));
}

test('the window offers the three networks that can sign a player in', () => {
  scene.club.view.beginAuthorization();
  const buttons = [...document.querySelectorAll('.vmcl_soc')];
  expect(buttons.map((button) => button.textContent)).toEqual(['VK', 'Mail.ru', 'Facebook']);
});

test('VK signs a player in; after a refusal by the club the next try needs no window', async () => {
  const login = later(VK_LOGIN);
  const api = playVK(login);
  scene.club.view.socialUsersLogin('v1');
  expect(await sent('aid', 'vuid', 'akey', 'project', 'fname', 'gender', 'birthday', 'country', 'data')).toEqual([
    ...['VK_LOGIN_APP_ID', '7', 'G', '3', 'ИванПётр', '2', '1900-5-12', 'UKR', 'expire=99mid=7secret=Xsid=S'],
  ]);
  expect([boxes(), CTBaseConst.SOCIAL_CLIENT, api.call.mock.calls[0][1]]).toMatchObject([0, 'v1', { v: '5.131' }]);
  scene.club.account.answer('soc_ra', '<a/>', 1002);
  expect([boxes(), CTBaseConst.SOCIAL_CLIENT]).toEqual([1, '']);
  expect(topText()).toContain(CELanguageConst.getLanguageStr('AUTHOR_FRAME_REFUSED'));
  login.mockClear();
  scene.club.view.socialUsersLogin('v1');
  await sent();
  expect(login).not.toHaveBeenCalled();
});

test('after Cancel a late login at VK starts nothing', async () => {
  const login = vi.fn<(answer: TAnswer) => void>();
  const api = playVK(login);
  scene.club.view.socialUsersLogin('v1');
  await until(() => expect(login).toHaveBeenCalled());
  pressOk();
  login.mock.calls[0][0](VK_LOGIN);
  expect([boxes(), VKJScript.isInitVK(), api.call.mock.calls]).toEqual([0, false, []]);
});

test('Mail.ru’s signed text holds all fields of its login but the signature', async () => {
  const connect = {
    events: {},
    init: vi.fn(),
    getLoginStatus: later({ vid: '3', sig: 'G', session_key: 'K', is_app_user: 1 }),
  };
  const getInfo = later([{ uid: '3', email: 'a@b.example', country: '1', location: { country: { id: '24' } } }]);
  vi.stubGlobal('mailru', {
    loader: { require: later(null) },
    events: { listen: vi.fn() },
    connect,
    common: { users: { getInfo } },
  });
  scene.club.view.socialUsersLogin('m1', true);
  expect(await sent('vuid', 'akey', 'gender', 'birthday', 'country', 'email', 'data')).toEqual([
    ...['3', 'G', '1', '', 'RUS', 'a@b.example', 'is_app_user=1session_key=Kvid=3'],
  ]);
});

test('Facebook’s request is signed by the club’s script, whose refusal ends the sign-in', async () => {
  playFacebook({ status: 'connected', authResponse: { signedRequest: 'R' } });
  for (const [place, answer] of ['<error/>', '<ok sign="G"/>'].entries()) {
    expect(boxes()).toBe(0);
    scene.club.view.socialUsersLogin('f1');
    await until(() => expect(scene.asked[place]?.fields).toEqual([['data', 'R']]));
    scene.asked[place].answer(answer);
  }
  expect(await sent('vuid', 'akey', 'project', 'gender', 'lang')).toEqual(['9', 'G', '5', '2', 'en']);
});

test.each([
  ['with "Remember me" the sign-in is remembered', true, '', true, [[true, 'v1_soc', '1']]],
  ['without it nothing is', false, '', true, []],
  ['and neither is one that is cancelled', true, '', false, []],
  ['in Yandex Games it always is', false, 'yandex', true, [[true, 'ya_soc', '1']]],
])('through a network: %s', async (_name, ticked, platform, isSent, remembered) => {
  const { club } = scene;
  const save = vi.spyOn(club.shared, 'setFSave').mockReturnValue(true);
  playVK();
  CTBaseConst.setPlatform(platform);
  club.view.beginAuthorization();
  if (!platform) {
    part('eo_save_val').checked = ticked;
    club.view.socialUsersLogin('v1');
  }
  if (isSent) {
    await sent();
    club.account.answer('soc_ra', '<ok><user id="5" limit="1"/><dopsoc/></ok>');
    club.account.answer('prof_get', '<mpc><ok><user id="5" nick="Anna"/></ok></mpc>');
  } else pressOk();
  CTBaseConst.setPlatform('');
  expect(save.mock.calls).toEqual(remembered);
});

test('who signs in through a network where somebody else has left the tick is asked first', async () => {
  const { club } = scene;
  club.shared.setFSave(true, 'boris', 'secret');
  club.shared.forgetPass();
  playVK();
  club.view.beginAuthorization();
  club.view.socialUsersLogin('v1');
  await sent();
  club.account.answer('soc_ra', '<ok><user id="5" limit="1"/><dopsoc/></ok>');
  expect(topText()).toContain(CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_WINDOW_REMEMBER_USER));
  expect([club.view.m_save_login_user, club.shared.getLogin()]).toEqual([null, 'boris']);
});

test('a player of Yandex whose name is too short gets another', async () => {
  scene.club.view.socialUsersLogin('ya');
  const fields = await sent('aid', 'vuid', 'akey', 'project', 'purl', 'fname');
  expect(fields).toEqual(['1', '7', 'signed', '14', 'medium', expect.stringMatching(/^player_\d+$/)]);
});

test.each([
  ['Facebook knows no login', 'f1', () => playFacebook({ status: 'unknown' }), false],
  ['the page has no Facebook', 'f1', () => undefined, true],
  ['the page has no Mail.ru', 'm1', () => undefined, true],
  ['the script of VK does not come', 'v1', () => Object.assign(settings, { URL_SCRIPT_VK_LOGIN: '' }), true],
  ['Mail.ru throws', 'm1', () => vi.stubGlobal('mailru', {}), true],
])('an automatic sign-in ends when %s, and can be tried again', async (_case, kind, prepare, hasWord) => {
  const { view } = scene.club;
  prepare();
  for (const _round of [1, 2]) {
    view.socialUsersLogin(kind, true);
    expect(part('vm_eo_ok_view').textContent).toBe('Отмена');
    await until(() => expect(view.m_st_social_login).toBeNull());
    expect([isTold(), boxes()]).toEqual([hasWord, Number(hasWord)]);
    if (hasWord) pressOk();
  }
});

test.each([
  ['its start', () => yandex.init, 15_000],
  ['its dialog', () => yandex.sdk.getPlayer.mockResolvedValue(null) && yandex.sdk.auth.openAuthDialog, 600_000],
])('a platform that is silent at %s is given up with a word', async (_case, prepare, time) => {
  const silent = prepare().mockReturnValue(new Promise(() => undefined));
  vi.useFakeTimers();
  scene.club.view.socialUsersLogin('ya');
  await vi.waitFor(() => expect(silent).toHaveBeenCalled(), { timeout: 20_000, interval: 1 });
  vi.advanceTimersByTime(time - 10_000);
  expect(isTold()).toBe(false);
  vi.advanceTimersByTime(10_000);
  expect([isTold(), boxes()]).toEqual([true, 1]);
});
