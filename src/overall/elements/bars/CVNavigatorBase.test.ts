import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTEvent } from '../../events/CTEvent';
import { CTTimerEvent } from '../../events/CTTimerEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CElementsConst } from '../CElementsConst';
import { copyTemplate } from '../lobbyTemplate.fixture';
import { CVNavigatorBase } from './CVNavigatorBase';

let bar: CVNavigatorBase;
let told: [string, unknown][];

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  const element = copyTemplate('VM_panel_controls');
  document.body.append(element);
  bar = new CVNavigatorBase(element);
  told = [];
  const note = CTEvent.CBind(null, (event: CTEvent) => told.push([event.type, event.context]));
  bar.addEventListeners(CTEvent.EVENT_CLICK, note, CTEvent.EVENT_CLOSE, note);
});

afterEach(() => {
  bar.destroy();
  document.body.replaceChildren();
  CTBaseConst.setSizeRemCur(0);
  vi.useRealTimers();
});

const part = (name: string): HTMLElement => document.querySelector(`.${name}`) as HTMLElement;
const isShown = (name: string): boolean => part(name).style.display !== 'none';
/** The icons of the strip from the front on. */
const strip = (): (string | null)[] =>
  [...part('vmcl_container_tabs').children].map((tab) => tab.querySelector('use')?.getAttribute('href') ?? null);
const icon = (name: string): string => `#vm_lobby_icon_${name}`;

test.each([
  ['vmcl_lobby_icon_menu', 'bmenu'],
  ['eo_game .cl_actions', 'games'],
  ['eo_chat .cl_actions', 'chat'],
  ['eo_login', 'blogin'],
  ['eo_dop_menu', 'bdopmenu'],
  ['eo_settings', 'bsettings'],
  ['eo_pay_fullscreen', 'bscreen'],
  ['eo_coins', 'bcoins'],
  ['eo_avatar', 'bavatar'],
])('a click on %s reports %s once', (name, pid) => {
  part(name).click();
  expect(told).toEqual([['click', pid]]);
});

test('the rating is no button', () => {
  part('eo_rate').click();
  expect(told).toEqual([]);
});

test('a tab that is opened from elsewhere comes to the front, one clicked in the strip keeps its place', () => {
  for (const pid of ['news', 'tops', 'anything']) bar.setActiveTabs(pid);
  expect(strip()).toEqual([icon('win_max'), icon('medal'), icon('news')]);
  bar.setActiveTabs('news', true);
  expect(strip()).toEqual([icon('win_max'), icon('medal'), icon('news')]);
  bar.setActiveTabs('tops');
  expect(strip()).toEqual([icon('medal'), icon('win_max'), icon('news')]);
  expect(bar.getOldPid()).toBe('news');
});

test('the eleventh tab takes the place of the oldest, which is forgotten as the one before', () => {
  for (let i = 1; i <= 10; i++) bar.openTab(`w${i}`, true);
  bar.setActiveTabs('w1', true);
  bar.setActiveTabs('news');
  expect(strip()).toHaveLength(10);
  expect(bar.getTabElement('w1')).toBeNull();
  expect(bar.getOldPid()).toBe('');
});

test('the close control reports the tab without opening it', () => {
  bar.setActiveTabs('news');
  part('vmcl_container_tabs .eo_close').click();
  expect(told).toEqual([['close', 'news']]);
});

test('a tab counts what is new until it is shown', () => {
  const count = () => part('eo_chat .eo_metka_text').textContent;
  bar.setActiveTabs('games');
  bar.addMarker('games');
  bar.addMarker('chat');
  bar.addMarker('chat');
  bar.addMarker('news');
  expect([part('eo_game .eo_metka_text').textContent, count(), strip().length]).toEqual(['', '2', 0]);
  bar.setActiveTabs('chat');
  expect(count()).toBe('');
  expect(part('eo_chat .cl_actions').classList.contains('cl_active')).toBe(true);
  expect(part('eo_game .cl_actions').classList.contains('cl_active')).toBe(false);
});

test('those who listen can tell which tab is shown', () => {
  for (const pid of ['games', 'news', 'chat']) bar.setActiveTabs(pid);
  const current = [...document.querySelectorAll('[aria-current=true]')];
  expect(current).toEqual([part('eo_chat .cl_actions')]);
});

test('signed in, the corner shows the player in place of the ways in', () => {
  const corner = () => ['eo_login', 'eo_dop_menu', 'eo_login_set'].map(isShown);
  expect(corner()).toEqual([true, true, false]);
  bar.setUserMode(true);
  expect(corner()).toEqual([false, false, true]);
});

test.each([
  [false, 16, [true, true, true]],
  [true, 11, [false, false, true]],
  [true, 12, [false, false, false]],
])('upright %s with a font of %i px it shows language, cash desk, settings: %j', (vertical, size, shown) => {
  CTBaseConst.setSizeRemCur(size);
  bar.updateMobileVertical(vertical);
  expect(['eo_lang', 'eo_pay_win', 'eo_settings'].map(isShown)).toEqual(shown);
});

test('what is not there stays hidden whatever the screen does', () => {
  bar.setAbsent(CVNavigatorBase.PID_B_SETTINGS);
  bar.setDisableScreen();
  bar.updateMobileVertical(false);
  bar.setScreen(true);
  bar.setScreen(false);
  expect(['eo_settings', 'eo_pay_fullscreen', 'eo_pay_offscreen'].map(isShown)).toEqual([false, false, false]);
});

test('a browser that cannot fill the screen does not offer it', () => {
  Object.defineProperty(document, 'fullscreenEnabled', { value: false, configurable: true });
  const other = new CVNavigatorBase(copyTemplate('VM_panel_controls'));
  Reflect.deleteProperty(document, 'fullscreenEnabled');
  other.setScreen(false);
  expect(other.getHtmlObject('eo_pay_fullscreen')?.style.display).toBe('none');
  other.destroy();
});

test('the countdown follows the clock, not the number of ticks, and stays at zero until it is stopped', () => {
  vi.useFakeTimers({ toFake: ['performance', 'setInterval', 'clearInterval'] });
  bar.startTimer(3600);
  const time = () => part('eo_refund_time').textContent;
  expect(time()).toBe('01:00:00');
  vi.setSystemTime(0);
  vi.advanceTimersByTime(3541_000);
  CElementsConst.m_global_timer.dispatchEvent(new CTEvent(CTTimerEvent.TIMER));
  expect(time()).toBe('00:59');
  bar.startTimer(0);
  vi.advanceTimersByTime(99_000);
  CElementsConst.m_global_timer.dispatchEvent(new CTEvent(CTTimerEvent.TIMER));
  expect(time()).toBe('00:00');
  expect(CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER)).toBe(false);
  bar.stopTimer();
  expect(isShown('eo_refund_time')).toBe(false);
});

test('the language box offers every language and chooses at once', () => {
  const box = document.querySelector('select') as HTMLSelectElement;
  expect([...box.options].map((option) => option.text)).toEqual(['Ru', 'En']);
  const choose = vi.spyOn(CELanguageConst, 'setCurLanguage').mockReturnValue(true);
  box.selectedIndex = 0;
  box.dispatchEvent(new Event('change'));
  expect(choose).not.toHaveBeenCalled();
  box.selectedIndex = 1;
  box.dispatchEvent(new Event('change'));
  expect(choose).toHaveBeenCalledExactlyOnceWith('en');
  choose.mockRestore();
});
