import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { TestLobby } from '../../base/TestLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTUser } from '../../overall/struct/user/CTUser';
import { CVLobby } from '../CVLobby';

const OK = '<ok><user id="5" limit="1"/><location handle="lobby"/></ok>';

let club: TestLobby;
let view: CVLobby;

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  view = club.view;
});
afterEach(() => {
  CELanguageConst.setCurLanguage('ru');
  club.destroy();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const find = (name: string): HTMLInputElement | null => club.find(`#VM_layer_modal .${name}`) as HTMLInputElement;
const last = (name: string): HTMLElement | undefined =>
  [...document.querySelectorAll<HTMLElement>(`#VM_layer_modal .${name}`)].at(-1);
const isListened = (): boolean => club.account.user.dispatcher.isListType(CTUser.EVENT_LOGIN);

function send(save = false): void {
  view.m_win_authorization?.setLP('Anna ', 'secret');
  view.m_win_authorization?.setSave(save);
  find('vm_eo_ok_view')?.click();
}

test('after a sign-in the caller’s wish is done, once', () => {
  const fun = vi.fn();
  view.beginAuthorization(fun, 'anna@club.ru');
  expect(find('vm_eo_login')?.value).toBe('anna@club.ru');
  send(true);
  expect([find('vm_eo_login')?.inert, fun.mock.calls.length]).toEqual([true, 0]);
  club.account.answer('author', OK);
  expect([fun.mock.calls, find('vm_eo_login'), view.m_save_login_user]).toEqual([[[]], null, true]);
  expect([isListened(), view.m_windows.size]).toEqual([false, 0]);
});

test.each([
  ['a wrong password', 1002, 'Логин или пароль не подходит', '', ''],
  ['a lost connection', 1001, 'Клуб не отвечает', '', 'secret'],
  ['an answer without a player', 1, 'Клуб не отвечает', '', 'secret'],
  ['a blocked account', 1003, 'Ваш аккаунт заблокирован', 'blur(10px)', ''],
])('%s leaves the window open, with the login', (_name, error, text, blur, password) => {
  const fun = vi.fn();
  view.beginAuthorization(fun);
  send();
  club.account.answer('author', '', error);
  expect([find('vm_eo_login')?.value, find('vm_eo_password')?.value, fun.mock.calls]).toEqual(['Anna ', password, []]);
  expect(last('vm_eo_text_view')?.textContent).toContain(text);
  expect(view.layerCommon().style.filter).toBe(blur);
  view.clearView({ login: '', pass: '' });
  expect(view.layerCommon().style.filter).toBe('');
});

test('a session that is lost before the profile has come signs the same player in again', () => {
  club.shared.setFSave(true, 'boris', 'other');
  view.beginAuthorization();
  send();
  club.account.answer('author', OK);
  view.clearView({ login: '', pass: '' });
  expect(view.m_logindata).toEqual({ login: 'anna', pass: 'secret' });
});

test('a window closed meanwhile does not lose the answer, only the wish behind it', () => {
  const fun = vi.fn();
  view.beginAuthorization(fun);
  send(true);
  find('vm_eo_close_view')?.click();
  club.account.answer('author', OK);
  expect([club.account.user.isLogin, fun.mock.calls, view.m_save_login_user]).toEqual([true, [], true]);
});

test('what counts is the remember box of the window that sent the request', () => {
  view.beginAuthorization();
  send(true);
  view.beginAuthorization();
  club.account.answer('author', OK);
  expect([view.m_save_login_user, view.m_win_authorization]).toEqual([true, null]);
});

test('nothing follows a sign-in that was undone', () => {
  const fun = vi.fn();
  view.beginAuthorization(fun);
  send();
  Object.assign(view, { showUser: () => false });
  club.account.answer('author', OK);
  expect([fun.mock.calls, view.m_save_login_user, last('vm_eo_text_view')]).toEqual([[], null, undefined]);
});

test('a browser without memories is asked whether to remember, and hears no press that was meant for the sign-in', () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  view.beginAuthorization();
  send();
  club.account.answer('author', OK);
  last('vm_eo_ok_view')?.click();
  expect([last('vm_eo_text_view')?.textContent, view.m_save_login_user]).toEqual([expect.any(String), null]);
  vi.advanceTimersByTime(1000);
  last('vm_eo_ok_view')?.click();
  expect([last('vm_eo_text_view'), view.m_save_login_user]).toEqual([undefined, true]);
});

test('who signs in after somebody else is not remembered unasked', () => {
  club.shared.setFSave(true, 'boris', 'other');
  club.shared.forgetPass();
  view.beginAuthorization();
  send(view.m_win_authorization?.getSave());
  club.account.answer('author', OK);
  expect([last('vm_eo_text_view')?.textContent, view.m_save_login_user]).toEqual([expect.any(String), null]);
});

test('a change of language reaches the open window, and is remembered beside the other settings', () => {
  club.shared.saveGameData(CVLobby.NAME_LOBBY, { m_indfon: 4 });
  view.beginAuthorization();
  expect(find('vm_eo_name_view')?.textContent).toBe('Вход в клуб');
  CELanguageConst.setCurLanguage('en');
  expect([find('vm_eo_name_view')?.textContent, find('vm_eo_login')?.placeholder]).toEqual(['Sign in', 'Login']);
  expect(club.shared.getGameData(CVLobby.NAME_LOBBY)).toEqual({ m_indfon: 4, m_language_value: 'en' });
});

describe('while the automatic sign-in is unanswered', () => {
  const fun = vi.fn();
  const logins = (): string[] =>
    club.account.sent
      .filter(({ path }) => path.endsWith('author'))
      .map(({ request }) => decodeURIComponent(request.getAttr('login')));

  function begin(login: string): void {
    fun.mockClear();
    view.m_kept.keep(login, 'kept');
    view.onInitHandlers(new CTEvent('', 0, view.m_navigator_game));
    view.beginAuthorization(fun);
  }

  test('the window’s own goes out when that has failed', () => {
    begin('boris');
    send();
    expect([logins(), find('vm_eo_login')?.inert]).toEqual([['boris'], true]);
    club.account.answer('author', '', 1001);
    expect(logins()).toEqual(['anna']);
    club.account.answer('author', OK);
    expect([fun.mock.calls.length, view.m_win_authorization, view.m_logindata?.login]).toEqual([1, null, 'anna']);
  });

  test('it does not, if the window was closed', () => {
    begin('boris');
    send();
    find('vm_eo_close_view')?.click();
    club.account.answer('author', '', 1002);
    expect([logins(), isListened()]).toEqual([[], false]);
  });

  test('a success for somebody else is told, and nothing more is done', () => {
    begin('boris');
    send(true);
    club.account.answer('author', OK);
    club.account.answer('prof_get', '<a><ok><user id="5" nick="Boris"/></ok></a>');
    expect(last('vm_eo_text_view')?.textContent).toContain('Boris');
    expect([logins(), fun.mock.calls, view.m_win_authorization, club.shared.fsave]).toEqual([[], [], null, false]);
  });

  test.each([true, false])('a success closes the window and does the wish (its OK was pressed: %s)', (isSent) => {
    begin('anna');
    if (isSent) send();
    club.account.answer('author', OK);
    expect([logins(), fun.mock.calls.length, view.m_windows.size]).toEqual([[], 1, 0]);
  });
});
