import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestLobby } from '../base/TestLobby';
import { CTPanelEventData } from '../overall/elements/bars/CTPanelEventData';
import { CEDialogWinBase } from '../overall/elements/windows/CEDialogWinBase';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CVNavigator } from '../visuals/CVNavigator';
import type { CVLobby } from './CVLobby';
import type { CVNavigatorGames } from './games/CVNavigatorGames';

let club: TestLobby;
let view: CVLobby;
let games: CVNavigatorGames;

/** A tab that only notes when it is shown. */
class TestTab extends CVNavigator {
  shown = 0;

  constructor(pid: string) {
    super(pid);
    this.create(view.newTabDiv());
  }

  override onActiveWindow(): void {
    this.shown++;
  }

  updateLanguage(): void {
    // it has no texts
  }
}

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  view = club.view;
  games = view.m_navigator_game as CVNavigatorGames;
});

afterEach(() => {
  club.destroy();
  vi.restoreAllMocks();
});

function addTab(pid: string): TestTab {
  const tab = new TestTab(pid);
  view.m_tabs.addWindow(tab);
  return tab;
}

const ask = (pid: string, sid = '', id = 0) =>
  view.onSetNewTab(new CTEvent(CTEvent.EVENT_CLICK, 0, new CTPanelEventData(sid, id, pid)));
const current = () => view.m_cur_navigator?.getPid();
const buttons = () => club.find('.vmcl_container_tabs')?.childElementCount;

function openWindow(): CEDialogWinBase {
  const win = new CEDialogWinBase(view.load('vm_dialog_win_base'));
  win.initBase('name', 'text', true);
  return win;
}

test('the games are shown first, and one tab at a time', () => {
  expect(current()).toBe('games');
  const tab = addTab('news');
  ask('news');
  ask('news');
  expect([current(), tab.shown]).toEqual(['news', 1]);
  expect([...(view.m_tabs_window?.children ?? [])]).toEqual([tab.display()]);
  ask('unknown');
  expect(current()).toBe('news');
});

test('a closed tab gives way to the one before it, the games never close', () => {
  addTab('news');
  const tops = addTab('tops');
  ask('news');
  ask('tops');
  view.onCloseTab(new CTEvent(CTEvent.EVENT_CLOSE, 0, 'tops'));
  expect([current(), tops.isDestroy(), view.m_navigators.length]).toEqual(['news', true, 1]);
  view.onCloseTab(new CTEvent(CTEvent.EVENT_CLOSE, 0, 'news'));
  view.onCloseTab(new CTEvent(CTEvent.EVENT_CLOSE, 0, 'games'));
  expect([current(), buttons()]).toEqual(['games', 0]);
});

test('another game is shown at once, but not from a table or behind a window', () => {
  const show = vi.spyOn(games, 'setShowListTables').mockReturnValue();
  const leave = vi.spyOn(games, 'leaveForTitle').mockReturnValue();
  vi.spyOn(games, 'getHandlerCurTitle').mockReturnValue('durak_podkidnoy');
  ask('games', 'durak_prostoy', 4);
  expect(show).toHaveBeenCalledExactlyOnceWith(4);
  vi.spyOn(games, 'isLockModal').mockReturnValue(true);
  ask('games', 'durak_prostoy', 4);
  expect(view.layerModal().getLengthChildren()).toBe(0);
  vi.spyOn(games, 'isLocationGame').mockReturnValue(true);
  ask('games', 'durak_prostoy', 4);
  expect(show).toHaveBeenCalledOnce();
  expect(leave).toHaveBeenCalledExactlyOnceWith(4);
});

test('a guest who asks for the cash desk signs in first', () => {
  const login = vi.spyOn(view, 'beginAuthorization').mockReturnValue();
  ask('cash');
  expect(login).toHaveBeenCalledWith(view.setActiveTabCash);
});

test('an account that may only pay sees no other tab', () => {
  addTab('news');
  vi.spyOn(club.lobby, 'getLimit').mockReturnValue(false);
  ask('news');
  expect(current()).toBe('games');
});

test('a window fills a tab of its own, or floats over the tab that was shown', () => {
  const win = openWindow();
  expect(view.setNewNavigatorWin('lkuser', win)).toBe(true);
  expect([current(), buttons(), view.layerModal().getLengthChildren()]).toEqual(['lkuser', 1, 0]);
  win.onScreenClick();
  expect([current(), buttons(), view.layerModal().getLengthChildren()]).toEqual(['games', 0, 1]);
  win.onWinMinClick();
  expect([current(), buttons(), view.layerModal().getLengthChildren()]).toEqual(['games', 1, 0]);
  ask('lkuser', 'sid_tab_from_button');
  expect([current(), buttons(), view.layerModal().getLengthChildren()]).toEqual(['games', 0, 1]);
  expect(view.setNewNavigatorWin('lkuser', openWindow())).toBe(false);
  win.destroy();
  expect([view.getNavigator('lkuser'), view.layerModal().getLengthChildren()]).toEqual([null, 0]);
});

test('a window that is put away leaves no empty tab, also when closing another has brought it back', () => {
  const win = openWindow();
  view.setNewNavigatorWin('lkuser', win);
  addTab('news');
  ask('news');
  view.onCloseTab(new CTEvent(CTEvent.EVENT_CLOSE, 0, 'news'));
  expect(current()).toBe('lkuser');
  win.onWinMinClick();
  expect([current(), buttons()]).toEqual(['games', 1]);
});

test('closing the tab of a window tells its owner as if the player had closed the window', () => {
  const win = openWindow();
  const closed = vi.fn();
  win.addEventListener('event_ok', CTEvent.CBind(null, closed));
  view.setNewNavigatorWin('sendsp', win);
  view.onCloseTab(new CTEvent(CTEvent.EVENT_CLOSE, 0, 'sendsp'));
  expect([closed.mock.calls.length, win.isDestroy(), current()]).toEqual([1, true, 'games']);
});

test.each([
  [4, true, 0],
  [4, false, 1],
  [1, true, 1],
])('a chat message of kind %i, player at a table %s: %i mark', (kind, atTable, marks) => {
  vi.spyOn(games, 'isLocationGame').mockReturnValue(atTable);
  view.onSelectChatTab(new CTEvent('', 0, kind));
  expect(club.find('.eo_chat .eo_metka_text')?.textContent).toBe(marks ? '1' : '');
});

test('new things in a tab mark its button, which is made when it may be', () => {
  expect(view.onSelectTab('games')).toBe(false);
  expect(view.onSelectTab('tops')).toBe(true);
  expect(buttons()).toBe(0);
  view.onSelectNews();
  expect(buttons()).toBe(1);
});

test('a window that is off the page while the language changes comes back in the new one', () => {
  const root = view.load('vm_dialog_win_game_tables');
  const names = () => [...(root?.querySelectorAll('[data-vm-title]') ?? [])].map((part) => part.ariaLabel).join();
  expect(names()).toContain('Закрыть');
  CELanguageConst.setCurLanguage('en');
  const english = names();
  CELanguageConst.setCurLanguage('ru');
  expect(english).not.toMatch(/[а-я]/);
});
