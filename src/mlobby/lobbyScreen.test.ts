import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestLobby } from '../base/TestLobby';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import type { CVLobby } from './CVLobby';

let club: TestLobby;
let view: CVLobby;

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  view = club.view;
});
afterEach(() => {
  club.destroy();
  vi.restoreAllMocks();
});

const press = (name: string): void => club.find(`#VM_layer_modal .${name}`)?.click();
const box = (): (string | null | undefined)[] =>
  ['vm_eo_name_view', 'vm_eo_text_view'].map((name) => club.find(`#VM_layer_modal .${name}`)?.textContent);

test.each([
  ['a:1;url:durak_podkidnoy:2;b:3', 'url:durak_podkidnoy:2'],
  ['url:durak_podkidnoy:2:15', 'url:durak_podkidnoy:2:15'],
  ['sys_disable_chat', ''],
])('the link in "%s" is "%s"', (text, link) => {
  expect(view.getBlockParam(text, 'url')).toBe(link);
});

test.each([
  ['url:durak_podkidnoy', 'Дурак подкидной'],
  ['url:durak_podkidnoy:2', 'Дурак подкидной->Любители'],
  ['url:durak_podkidnoy:7:15', 'Дурак подкидной->Новички->t_15'],
  ['url:durak_podkidnoy:2:15 and more', 'Дурак подкидной->Любители->t_15'],
  ['url:durak_podkidnoy:3:15:key:more', 'Дурак подкидной->Мастера->t_15(privat)'],
  ['url:durak_podkidnoy:3:15:', 'Дурак подкидной->Мастера->t_15(privat)'],
  ['url:durak_podkidnoy:', ''],
  ['url:durak_podkidnoy:0:15', ''],
  ['url:unknown:2', ''],
  ['url', ''],
])('the link %s reads "%s"', (link, text) => {
  expect(view.getLocationText(link)).toBe(text);
});

test('a link is followed after a question', () => {
  const go = vi.fn();
  Object.assign(view.m_navigator_game as object, { setGoToLocation: go });
  expect([view.gotoLocationUrl('url::2'), view.setGotoLocationUrl('url'), box()[1]]).toEqual([false, false, undefined]);
  expect(view.gotoLocationUrl('url:durak_podkidnoy:3:15:key')).toBe(true);
  expect(box()[1]).toContain('Мастера');
  press('vm_eo_cancel_view');
  expect(go).not.toHaveBeenCalled();
  view.gotoLocationUrl('url:durak_podkidnoy:3:15:key');
  press('vm_eo_ok_view');
  expect(go.mock.calls).toEqual([['', 'durak_podkidnoy', '3', '15', 'key', false, false]]);
});

test('an error is shown as it is written, under a title of its own if there is one', () => {
  view.onShowError('<b>no</b>');
  expect(box()).toEqual(['Ошибка', '<b>no</b>']);
  press('vm_eo_ok_view');
  view.onShowError('no', 'Table');
  expect(box()).toEqual(['Table', 'no']);
});

test('the settled bets are told with their numbers', () => {
  view.onResultTote(new CTEvent('', 0, null));
  expect(box()[1]).toBeUndefined();
  view.onResultTote(new CTEvent('', 0, { m_tur: '7', m_all: 900, m_bet: 50, m_win: 120 }));
  expect(box()[1]?.match(/\d+/g)).toEqual(['900', '50', '120']);
});

test.each([
  [0, 'dusk'],
  [1, 'def'],
  [5, 'multi'],
  [7, 'dusk'],
])('theme %i colours the page as "%s"', (theme, name) => {
  view.setNewColor(theme);
  expect(document.body.className).toBe(`vmcl_body_set_all_vars_${name}`);
});

test('the page enters and leaves full screen only when it is not there yet, and may be refused', async () => {
  const enter = vi.spyOn(document.documentElement, 'requestFullscreen').mockRejectedValue(new Error('refused'));
  const leave = vi.spyOn(document, 'exitFullscreen').mockResolvedValue();
  const full = vi.spyOn(document, 'fullscreenElement', 'get').mockReturnValue(null);
  const shown = () =>
    ['.eo_pay_fullscreen', '.eo_pay_offscreen'].map((name) => club.find(name)?.style.display !== 'none');
  view.setWindowScrin(false);
  view.setWindowScrin(true);
  full.mockReturnValue(document.body);
  document.dispatchEvent(new Event('fullscreenchange'));
  expect(shown()).toEqual([false, true]);
  view.setWindowScrin(true);
  view.setWindowScrin(false);
  expect([enter.mock.calls.length, leave.mock.calls.length]).toEqual([1, 1]);
});

test('news of a tournament are told at its button, or marked on it; without tournaments they are not', () => {
  const button = document.createElement('b');
  const [show, mark] = [vi.fn(), vi.fn()];
  Object.assign(view, { showSwimComment: show });
  Object.assign(view.m_user_tools as object, { addMarker: mark, getTabElement: () => button });
  const tell = (text: string) => view.onSelectTurnirs(new CTEvent('', 0, text));
  tell('soon');
  tell('');
  expect([show.mock.calls, mark.mock.calls]).toEqual([[], [['turnirs', false]]]);
  vi.spyOn(button, 'getBoundingClientRect').mockReturnValue(new DOMRect(100, 0, 51, 52));
  tell('soon');
  expect(show.mock.calls).toEqual([[126, 26, 'soon', false, false, 5000, 3500, 1, true]]);
});

test('the status of an account is explained in the language of the page', () => {
  view.viewStatusInfo();
  expect(box()[1]).toContain(CELanguageConst.getStatusName('vip'));
});
