import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTEvent } from '../../events/CTEvent';
import { formatBalance } from '../formatBalance';
import { copyTemplate } from '../lobbyTemplate.fixture';
import { CEDialogs } from '../windows/CEDialogs';
import { CEToolsUser } from './CEToolsUser';
import { CTPanelEventData } from './CTPanelEventData';
import { CVNavigatorBase } from './CVNavigatorBase';
import { CVPanelNavigator } from './CVPanelNavigator';
import { CVPanelNavigatorDop } from './CVPanelNavigatorDop';

let tools: CEToolsUser;
let menu: CVPanelNavigator;
let bar: CVNavigatorBase;
let layer: HTMLElement;
let told: [string, unknown][];

beforeEach(async () => {
  CTEvent.initMOUSE_CLICK(false);
  vi.spyOn(CTBaseConst, 'getParametrStr').mockReturnValue('set');
  await page.viewport(1280, 720);
  document.body.innerHTML = '<div id="place"><main></main></div><div id="layer"></div><div id="modal"></div>';
  const [place, layerMenu, modal] = ['place', 'layer', 'modal'].map((id) => document.getElementById(id) as HTMLElement);
  layer = layerMenu;
  layer.style.display = 'none';
  place.prepend(copyTemplate('vm_panel_navigator'));
  menu = new CVPanelNavigator(place.firstElementChild as Element);
  bar = new CVNavigatorBase(copyTemplate('VM_panel_controls'));
  document.body.prepend(bar.display() as Element);
  for (const pid of ['chat', 'games', 'game']) menu.getPanel(pid)?.initPanel(-1, 0);
  tools = new CEToolsUser(menu, copyTemplate('vm_panel_navigator_dop'), bar, layer, new CEDialogs(modal));
  told = [];
  const note = CTEvent.CBind(null, (event: CTEvent) => told.push([event.type, event.context]));
  const types = 'click close resize event_login event_logout event_click_scrin event_click_balance event_click_info';
  for (const type of types.split(' ')) tools.addEventListener(type, note);
});

afterEach(() => {
  tools.destroy();
  bar.destroy();
  menu.destroy();
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

const press = (selector: string): void => document.querySelector<HTMLElement>(selector)?.click();
const place = (): string | undefined => menu.display()?.parentElement?.id;
const isOpen = (): boolean => layer.style.display !== 'none';
const isMenuOpen = (): boolean => document.querySelector('#modal .eo_panel') !== null;

async function resize(to: number): Promise<void> {
  await page.viewport(to, 720);
  window.dispatchEvent(new Event('resize'));
}

test('the menu stands beside the games and pops over everything that needs its room', async () => {
  expect(place()).toBe('place');
  const steps: [() => void | Promise<void>, string][] = [
    [() => resize(1099), 'layer'],
    [() => resize(1100), 'place'],
    [() => tools.setABS(), 'layer'],
    [() => tools.setInGame(), 'layer'],
    [() => tools.unSetABS(), 'layer'],
    [() => tools.setOutGame(), 'place'],
  ];
  for (const [step, where] of steps) {
    await step();
    expect(place()).toBe(where);
  }
  expect(told.map(([type]) => type)).toEqual(['resize', 'resize', 'resize', 'resize']);
  expect([isOpen(), document.querySelector('#place > :first-child')]).toEqual([false, menu.display()]);
});

test('a long menu that comes back after a game shows the chosen item', () => {
  const element = menu.display() as HTMLElement;
  element.style.cssText = 'height: 100px; overflow-y: auto';
  tools.setSelect('chat', CVPanelNavigator.DEF_SID_ONLY);
  tools.setInGame();
  tools.setOutGame();
  const item = element.querySelector('.cl_active_t2')?.getBoundingClientRect();
  expect(item?.bottom).toBeLessThanOrEqual(element.getBoundingClientRect().bottom);
  expect(element.scrollTop).toBeGreaterThan(0);
});

test('the menu button puts the docked menu away, and opens or closes the one that pops over', async () => {
  press('.vmcl_lobby_icon_menu');
  expect((menu.display() as HTMLElement).style.display).toBe('none');
  await resize(800);
  press('.vmcl_lobby_icon_menu');
  expect([isOpen(), menu.display()?.contains(document.activeElement)]).toEqual([true, true]);
  press('.eo_el_menu button');
  expect(isOpen()).toBe(false);
  press('.vmcl_lobby_icon_menu');
  await resize(1280); // an open menu stays open when it is docked
  expect((menu.display() as HTMLElement).style.display).toBe('');
  expect(told).toEqual(Array(3).fill(['resize', null]));
});

test('what is shown closes the menu over it, as does a click beside the menu', async () => {
  await resize(800);
  press('.vmcl_lobby_icon_menu');
  tools.setSelect('chat', '1');
  expect([isOpen(), bar.getOldPid()]).toEqual([false, '']);
  press('.vmcl_lobby_icon_menu');
  press('#layer .eo_cvpanel_name');
  expect(isOpen()).toBe(true);
  layer.click();
  expect(isOpen()).toBe(false);
  press('.vmcl_lobby_icon_menu');
  press('#layer .cl_active_t2');
  expect(isOpen()).toBe(false);
});

test('clicks become requests of the lobby', () => {
  press('.eo_chat .cl_actions');
  press('.eo_cvpanel[data-pid=chat] button');
  press('.eo_pay_fullscreen');
  press('.eo_login');
  tools.lock();
  press('.eo_login');
  expect(told).toEqual([
    ['click', new CTPanelEventData(CEToolsUser.SID_TAB_FROM_BUTTON, 0, 'chat')],
    ['click', new CTPanelEventData('1', 0, 'chat')],
    ['event_click_scrin', true],
    ['event_login', null],
  ]);
});

test('a client for one game shows it as the games tab', () => {
  vi.spyOn(CTBaseConst, 'isSingleGame').mockReturnValue(true);
  press('.eo_cvpanel[data-pid=game] button');
  expect(told).toEqual([['click', new CTPanelEventData(CEToolsUser.SID_TAB_FROM_BUTTON, 0, 'games')]]);
  tools.setSelect('games', 'durak_podkidnoy');
  expect([menu.getPanel('game')?.getSelectSid(), menu.getPanel('games')?.getSelectSid()]).toEqual(['1', '']);
});

test('the player’s menu says what was chosen and closes; it offers only what fits', () => {
  press('.eo_dop_menu');
  const sids = () =>
    [...document.querySelectorAll<HTMLElement>('.eo_panel .eo_cvpanel')]
      .filter((panel) => panel.style.display !== 'none')
      .flatMap((panel) => [...panel.querySelectorAll<HTMLElement>('[data-sid]')].map((one) => one.dataset.sid));
  expect(sids()).toEqual(['login', 'create', 'config', 'support']);
  press('[data-sid=login]');
  expect([told, isMenuOpen()]).toEqual([[['event_login', null]], false]);
  tools.setUser();
  press('header .eo_avatar');
  expect(sids()).toEqual(['profile', 'privatemes', 'frndlist', 'blcklist', 'config', 'support', 'exit']);
  press('.eo_panel');
  expect(isMenuOpen()).toBe(true);
  press('.eo_panel .eo_coins');
  expect([told.length, isMenuOpen()]).toEqual([1, false]);
});

test('the player’s menu is off the page before a profile opens in its place', () => {
  const seen: boolean[] = [];
  const look = CTEvent.CBind(null, () => seen.push(isMenuOpen()));
  tools.addEventListener('event_click_info', look);
  tools.setUser();
  press('header .eo_avatar');
  press('[data-sid=profile]');
  expect(seen).toEqual([false]);
});

test.each([
  ['', false],
  ['yandex', true], // there it signs in
])('where nobody can register, "create an account" on platform "%s" is offered: %s', (platform, isOffered) => {
  vi.spyOn(CTBaseConst, 'getParametrStr').mockReturnValue('');
  CTBaseConst.setPlatform(platform);
  const list = new CVPanelNavigatorDop(copyTemplate('vm_panel_navigator_dop'));
  expect(list.display()?.querySelector('[data-sid=create]') !== null).toBe(isOffered);
  list.destroy();
  CTBaseConst.setPlatform('');
});

test.each([
  ['a click beside it', () => press('.vmcl_dop')],
  ['Escape', () => document.querySelector('.eo_panel')?.dispatchEvent(new KeyboardEvent('keydown', ESCAPE))],
])('%s closes the player’s menu', (_name, close) => {
  press('.eo_dop_menu');
  close();
  expect([isMenuOpen(), told]).toEqual([false, []]);
});
const ESCAPE = { key: 'Escape', bubbles: true };

test('the player’s data stands in the bar and in the menu', () => {
  tools.setUser();
  tools.setBalance(1234567);
  tools.setRating(1684.6);
  tools.setAvatar('img/svg/avatars/none.svg', 'club', '<b>Anna</b>', '5', '');
  press('header .eo_avatar');
  const read = (selector: string): string[] =>
    [...document.querySelectorAll(selector)].map((one) => one.textContent ?? '');
  expect(read('.eo_coins .eo_text')).toEqual(Array(2).fill('1\u00a0234\u00a0567'));
  expect(read('.eo_rate .eo_text')).toEqual(['1684', '1684']);
  expect(read('.eo_panel .eo_name_view')).toEqual(['Anna']);
  expect(document.querySelector('.eo_status .vmcl_av_nick_club')).not.toBeNull();
});

test.each([
  [999, '999'],
  [1000, '1 000'],
  [12.5, '12,50'],
  [12.05, '12,05'],
  [1.15, '1,15'],
  [7.009, '7'],
  ['<b>many</b>', '<b>many</b>'],
  [null, ''],
])('a balance of %j reads %j', (value, text) => {
  expect(formatBalance(value)).toBe(text.replace(' ', '\u00a0'));
});

test('a destroyed tool bar listens to nothing any more', async () => {
  tools.destroy();
  await resize(800);
  press('.eo_login');
  expect([place(), told, menu.isListType(CTEvent.EVENT_CLICK)]).toEqual(['place', [], false]);
});
