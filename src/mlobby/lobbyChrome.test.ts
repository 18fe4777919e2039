import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../base/CTBaseConst';
import { TestLobby } from '../base/TestLobby';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CTEvent } from '../overall/events/CTEvent';
import type { CTEventor } from '../overall/events/CTEventor';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CTSoundConst } from '../overall/sound/CTSoundConst';
import { CVLobby } from './CVLobby';

let club: TestLobby;

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = new TestLobby();
});

afterEach(() => {
  club.destroy();
  CTBaseConst.MOBILE = false;
  CTBaseConst.setSizeRemAuto(0);
  CTBaseConst.setChatTypeWork(0);
  CTBaseConst.setColorsTypeWork(0);
  CTSoundConst.setSound(true);
  document.documentElement.style.fontSize = '';
  vi.restoreAllMocks();
});

function countListeners(on: CTEventor): number {
  return [...on.getList().values()].reduce((sum, list) => sum + list.length, 0);
}

test('the start ends with the lobby behind the wait box, until the session is open', () => {
  club.load();
  expect([club.find('.vm_eo_progress_bar_label'), club.find('#VM_layer_modal .vmcl_wait')]).toEqual([
    null,
    expect.any(HTMLElement),
  ]);
  club.connect();
  expect(club.find('.vmcl_wait')).toBeNull();
  expect(club.view.m_cur_navigator?.getPid()).toBe('games');
});

test('settings come back where they are in range', () => {
  const saved = { m_workchat: 3, m_indfon: 4, m_dynamic: false, m_mobile_size_rem_app: 12 };
  club.shared.saveGameData(CVLobby.NAME_LOBBY, saved);
  club.load();
  expect([CTBaseConst.getChatTypeWork(), CTBaseConst.getColorsTypeWork(), CTSoundConst.isEnabled()]).toEqual([
    0,
    4,
    false,
  ]);
  expect([document.body.className, document.documentElement.style.fontSize]).toEqual([
    'vmcl_body_set_all_vars_black',
    '',
  ]);
});

test.each([
  [12, '12px'],
  [17, ''],
  [null, ''],
])('a small screen takes a saved font size of %j as %j', (m_mobile_size_rem_app, size) => {
  CTBaseConst.MOBILE = true;
  CTBaseConst.setSizeRemAuto(10);
  club.shared.saveGameData(CVLobby.NAME_LOBBY, { m_mobile_size_rem_app });
  club.load();
  expect(document.documentElement.style.fontSize).toBe(size);
});

test.each([
  ['a lost connection', { login: 'anna', pass: 'secret' }, false],
  ['a sign-out', { login: '', pass: '' }, true],
])('cleared after %s the lobby goes on as %j', (_name, data, isOut) => {
  club.load();
  club.connect();
  if (isOut) club.view.setClickLogOutUser();
  club.view.clearView({ login: 'anna', pass: 'secret' });
  expect(club.view.m_logindata).toEqual(data);
  expect([club.view.m_state, club.view.m_tabs_window?.childElementCount]).toEqual([CVLobby.STATE_LV_RECONNECT, 0]);
});

test('a session that is lost before it knows its player is followed by another sign-in', () => {
  club.view.clearView({ login: 'anna', pass: 'secret' });
  club.view.clearView({ login: '', pass: '' });
  expect(club.view.m_logindata).toEqual({ login: 'anna', pass: 'secret' });
});

test('twenty restarts of the session leave nothing behind', () => {
  const added = vi.spyOn(document, 'addEventListener');
  const removed = vi.spyOn(document, 'removeEventListener');
  // A function that is added again is still one listener.
  const listeners = (spy: typeof added | typeof removed) => new Set(spy.mock.calls.map((call) => call[1]));
  const measure = () => [
    document.querySelectorAll('*').length,
    [...listeners(added)].filter((one) => !listeners(removed).has(one)).length,
    ...[
      club.lobby,
      club.view,
      CELanguageConst.m_eventor,
      CElementsConst.m_global_timer,
      CElementsConst.m_things_eventor,
    ].map(countListeners),
  ];
  club.load();
  club.connect();
  club.restart();
  const before = measure();
  for (let i = 0; i < 20; i++) club.restart();
  expect(measure()).toEqual(before);
});

test.each([
  ['e', true],
  ['У', true],
  ['x', false],
])('Ctrl+Shift+%s writes to support: %s', (key, asked) => {
  club.load();
  const support = vi.spyOn(club.view, 'onSendSupport').mockReturnValue();
  document.dispatchEvent(new KeyboardEvent('keydown', { key, ctrlKey: true, shiftKey: true }));
  expect(support.mock.calls.length > 0).toBe(asked);
});
