import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTEvent } from '../../events/CTEvent';
import { CTNode } from '../../object/CTNode';
import { CElementsConst } from '../CElementsConst';
import { copyTemplate } from '../lobbyTemplate.fixture';
import { CEWinAuthorization } from './CEWinAuthorization';

let win: CEWinAuthorization;
let told: [string, unknown][];

function open(networks = '', canReturn = false): void {
  CTBaseConst.parseParamUrl(new CTNode(`<urls><url id="SYSTEMS_REG_SOCIALS" value="${networks}"/></urls>`));
  win = new CEWinAuthorization(copyTemplate('vm_dialog_win_authorization'));
  win.initAuth(canReturn);
  win.updateLanguageAut('forgot', 'create', 'login', 'password');
  document.body.append(win.display() as Element);
  told = [];
  const note = CTEvent.CBind(null, (event: CTEvent) => {
    expect(event.target).toBe(win);
    told.push([event.type, event.context]);
  });
  for (const type of ['event_ok', 'event_cancle', 'event_login_create', 'event_login_forgot']) {
    win.addEventListener(type, note);
  }
}

beforeEach(() => CTEvent.initMOUSE_CLICK(false));
afterEach(() => {
  win.destroy();
  document.body.replaceChildren();
  CElementsConst.initFunSocialUserLogin(null);
  vi.restoreAllMocks();
});

const find = <E extends HTMLElement = HTMLInputElement>(name: string): E => win.getHtmlObject<E>(name) as E;
const enter = (name: string): boolean =>
  find(name).dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }));
const notice = (): string | undefined => document.querySelector('.vmcl_tooltip')?.textContent ?? undefined;

test('the login is handed on in lower case, the password as it was typed', () => {
  open();
  win.setLP('Anna@Club.ru', 'SeCret');
  find('vm_eo_ok_view').click();
  expect(told).toEqual([['event_ok', { m_login: 'anna@club.ru', m_pass: 'SeCret' }]]);
});

test('a pasted password loses the blank that was copied with it', () => {
  open();
  win.setLP('anna', 'SeCret ');
  find('vm_eo_password').dispatchEvent(new InputEvent('input', { inputType: 'insertFromPaste' }));
  expect(find('vm_eo_password').value).toBe('SeCret');
});

test.each([
  ['', '', 'vm_eo_login'],
  ['', 'secret', 'vm_eo_login'],
  ['anna', '', 'vm_eo_password'],
])('with login "%s" and password "%s", OK points at %s', (login, password, field) => {
  open();
  win.setLP(login, password);
  find('vm_eo_ok_view').click();
  expect([told, document.activeElement, notice()]).toEqual([[], find(field), expect.any(String)]);
  expect(document.querySelectorAll('.vmcl_wrong')).toHaveLength(1);
  document.querySelector<HTMLElement>('.vmcl_tooltip')?.click();
  expect(notice(), 'what lies beneath can be pressed').toBeUndefined();
  find('vm_eo_ok_view').click();
  find(field).dispatchEvent(new Event('input'));
  expect([document.querySelector('.vmcl_wrong'), notice()]).toEqual([null, undefined]);
});

test('Enter signs in only from the password, and only when both fields are filled', () => {
  open();
  win.setLP('', 'secret');
  enter('vm_eo_password');
  win.setLP('anna');
  enter('vm_eo_login');
  expect([told, notice()]).toEqual([[], undefined]);
  enter('vm_eo_password');
  expect(told.map(([type]) => type)).toEqual(['event_ok']);
});

test('while a request runs the window can only be closed', () => {
  open();
  win.setLP('anna', 'secret');
  win.lock();
  find('vm_eo_ok_view').click();
  enter('vm_eo_password');
  expect([told, find('vm_eo_login').inert]).toEqual([[], true]);
  find('vm_eo_close_view').click();
  win.unLock();
  find('vm_eo_ok_view').click();
  expect(told.map(([type]) => type)).toEqual(['event_cancle', 'event_ok']);
});

test('the links are told on', () => {
  open();
  find('vm_eo_create_view').click();
  find('vm_eo_forgot_view').click();
  expect(told.map(([type]) => type)).toEqual(['event_login_create', 'event_login_forgot']);
});

test.each<[string, string[], boolean, boolean]>([
  ['nothing', [], false, false],
  ['all but the picture with the code', ['URL_SCRIPT_REGISTRATION', 'URL_SCRIPT_CODE'], false, false],
  ['the registration', ['URL_SCRIPT_REGISTRATION', 'URL_SCRIPT_CODE', 'URL_PATH_CODE'], true, false],
  ['the reminder', ['URL_SCRIPT_FORGOTPASS'], false, true],
])('a club that has set up %s offers no more', (_name, settings, create, forgot) => {
  vi.spyOn(CTBaseConst, 'getParametrStr').mockImplementation((id) => (settings.includes(id) ? '/script' : ''));
  open();
  const isShown = (name: string): boolean => find(name).checkVisibility();
  expect([isShown('vm_eo_create_view'), isShown('vm_eo_forgot_view')]).toEqual([create, forgot]);
});

test.each([
  ['both settings for the code', ['URL_SCRIPT_CODE', 'URL_PATH_CODE'], false, true],
  ['one of them', ['URL_SCRIPT_CODE'], false, false],
  ['one of them, on a device that has an account', ['URL_SCRIPT_CODE'], true, true],
])('with %s the application offers its registration or not', (_name, settings, canReturn, isOffered) => {
  vi.spyOn(CTBaseConst, 'getParametrStr').mockImplementation((id) => (settings.includes(id) ? '/script' : ''));
  vi.spyOn(CTBaseConst, 'isPlatformAndroidApp').mockReturnValue(true);
  open('', canReturn);
  expect(find('vm_eo_fastreg_button').checkVisibility()).toBe(isOffered);
});

test('only the networks that the club takes can be chosen', () => {
  const begin = vi.fn();
  CElementsConst.initFunSocialUserLogin(begin);
  open('vkontakte,mail');
  const buttons = [...find('vm_eo_aut_social').querySelectorAll('button')];
  expect(buttons.filter((one) => one.matches('.vmcl_aut_soc_act')).map((one) => one.textContent)).toEqual([
    'VK',
    'Mail.ru',
  ]);
  find('eo_aut_login_fb').click();
  expect([begin.mock.calls, win.parent]).toEqual([[], document.body]);
  find('eo_aut_login_ml').click();
  expect([begin.mock.calls, win.parent, told]).toEqual([[['m1']], null, []]);
});

test('the application offers its own registration in place of the networks', () => {
  const begin = vi.fn();
  CElementsConst.initFunSocialUserLogin(begin);
  vi.spyOn(CTBaseConst, 'isPlatformAndroidApp').mockReturnValue(true);
  open();
  expect([find('vm_eo_aut_social').style.display, find('vm_eo_fastreg').style.display]).toEqual(['none', '']);
  find('vm_eo_fastreg_button').click();
  expect([begin.mock.calls, win.parent]).toEqual([[['FASTREG_USER']], null]);
});
