import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestLobby } from '../../base/TestLobby';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNCommandPack } from '../../overall/network/CNCommandPack';
import { callAnswer } from '../../overall/network/callAnswer';
import { CAPIMailConnection } from '../../overall/social/CAPIMailConnection';
import { CNOKQuery } from '../../overall/social/CNOKQuery';
import { readFields } from '../../overall/struct/store/gameFields';
import { CTUser } from '../../overall/struct/user/CTUser';
import { enterNetwork } from '../../overall/struct/user/inFrame.fixture';
import { CVLobbyConst } from '../CVLobbyConst';
import './CVFrameSignIn';

const LAUNCH = [
  'api_id',
  'viewer_id',
  'auth_key',
  'app_id',
  'vid',
  'sig',
  'application_key',
  'logged_user_id',
  'auth_sig',
];
const SIGN = '.vmcl_wait_screen';

let club: TestLobby;
const room = vi.fn();

beforeEach(() => {
  club = TestLobby.opened();
  Object.assign(club.view.m_navigator_game ?? {}, { loadFirstRoom: room.mockClear() });
  for (const name of LAUNCH) club.lobby.core.paramSet(name, '1');
  vi.spyOn(CElementsConst, 'sendErrorRepportToSupport').mockReturnValue();
});
afterEach(() => {
  club.destroy();
  Object.assign(CAPIMailConnection, { s_isInit: false });
});

async function begin(network: string): Promise<void> {
  enterNetwork(network);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  club.view.onInitHandlers(new CTEvent('', 0, club.view.m_navigator_game));
  await vi.waitUntil(() => club.find(SIGN) || room.mock.calls.length, 20_000);
  await vi.advanceTimersByTimeAsync(0);
}

/** Nothing waits any more, the rooms are shown, and the box says the text of that key. */
function expectGuest(key: string): void {
  const isHeard = club.account.user.dispatcher.isListType(CTUser.EVENT_LOGIN);
  expect([club.find(SIGN), isHeard, room.mock.calls.length > 0]).toEqual([null, false, true]);
  expect(club.view.m_user_tools).toMatchObject({ m_lock_login: false });
  expect(club.find('#VM_layer_modal .vm_eo_text_view')?.textContent ?? '').toBe(
    key && CELanguageConst.getLanguageStr(key),
  );
}

function stubMail() {
  const [require, getInfo] = [vi.fn(), vi.fn()];
  vi.stubGlobal('mailru', { loader: { require }, app: { init: vi.fn() }, common: { users: { getInfo } } });
  return {
    load: () => require.mock.lastCall?.[1](),
    getInfo,
    answer: (users: unknown) => getInfo.mock.lastCall?.[0](users),
  };
}

test('Mail.ru is asked once its interface has started', async () => {
  const mail = stubMail();
  await begin('ml');
  expect(mail.getInfo).not.toHaveBeenCalled();
  mail.load();
  mail.answer([{ uid: '1' }]);
  expect(club.account.waiting()).toContain('vkreg');
});

test.each([[[]], [[null]], [{ error: {} }]])(
  'the answer %j of Mail.ru leaves a guest who can try again',
  async (users) => {
    const mail = stubMail();
    await begin('ml');
    mail.load();
    mail.answer(users);
    expectGuest('AUTHOR_FRAME_REFUSED');
  },
);

test('a silent network is given up after the time limit, and its late answer sends nothing', async () => {
  const mail = stubMail();
  await begin('ml');
  mail.load();
  vi.advanceTimersByTime(15_000);
  expectGuest('AUTHOR_FRAME_NO_ANSWER');
  mail.answer([{ uid: '1' }]);
  expect(club.account.waiting()).not.toContain('vkreg');
});

test('a sign-in ends with its session', async () => {
  await begin('ml');
  club.restart();
  vi.advanceTimersByTime(15_000);
  expect([club.find(SIGN), club.find('#VM_layer_modal .vm_eo_text_view')]).toEqual([null, null]);
});

test('without the signature of VK the player stays a guest, and is told when they ask to sign in', async () => {
  club.lobby.core.paramSet('auth_key', '');
  await begin('vk');
  expectGuest('');
  club.view.onLoginTab();
  await vi.advanceTimersByTimeAsync(0);
  expectGuest('AUTHOR_FRAME_REFUSED');
});

test('the login command starts no second sign-in beside one that is under way', async () => {
  await begin('vk');
  const again = vi.spyOn(club.view, 'setRegLogin');
  club.view.onLoginTab();
  expect(again).not.toHaveBeenCalled();
});

test('a silent club is told, too', async () => {
  await begin('vk');
  vi.advanceTimersByTime(15_000);
  expectGuest('AUTHOR_FRAME_NO_ANSWER');
});

test.each([
  [['{"error_code":2}', 'no JSON', '[]', 'null', '[{}]'], 4, false],
  [['[]', '[]', '[{}]', '[{}]'], 3, true],
])('OK, which answers %j, is asked %i times', async (answers, count, isSent) => {
  const query = new CNOKQuery();
  const asked = vi.spyOn(query, 'addQueryRequest').mockImplementation((_url, _form, callback, method) => {
    const pack = new CNCommandPack(method, null, answers[asked.mock.calls.length - 1]);
    if (callback) callAnswer(callback, new CTEvent(method, 0, pack));
  });
  vi.spyOn(club.lobby, 'okquery', 'get').mockReturnValue(query);
  await begin('ok');
  await vi.waitUntil(() => room.mock.calls.length || club.account.waiting().includes('vkreg'), 20_000);
  expect([asked.mock.calls.length, club.account.waiting().includes('vkreg')]).toEqual([count, isSent]);
  if (!isSent) expectGuest('AUTHOR_FRAME_REFUSED');
});

test('a first visit is in the language of the network, later ones in the one that was chosen', async () => {
  const stored = (): unknown => readFields(club.shared, CVLobbyConst.NAME_LOBBY).m_language_value;
  club.lobby.core.paramSet('language', '3');
  await begin('vk');
  expect([CELanguageConst.getCurLanguage(), stored()]).toEqual(['en', undefined]);
  CELanguageConst.setCurLanguage('ru');
  club.restart();
  await begin('vk');
  expect([CELanguageConst.getCurLanguage(), stored()]).toEqual(['ru', 'ru']);
});
