import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestLobby } from '../base/TestLobby';
import { CTEvent } from '../overall/events/CTEvent';
import { CTDemand } from '../overall/object/CTDemand';
import { CVNavigator } from '../visuals/CVNavigator';
import { DEMANDED_TABS, type TTabCode } from './demandedTabs';

const PID = 'later';
let club: TestLobby;
let loads: { resolve: (code: TTabCode) => void; reject: (error: Error) => void }[];
let demand: CTDemand<TTabCode>;

const code: TTabCode = {
  createTab(view, pid) {
    const tab = Object.assign(new CVNavigator(pid), { updateLanguage: () => undefined });
    return tab.create(view.newTabDiv()) ? tab : null;
  },
};

beforeEach(() => {
  vi.useFakeTimers();
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  loads = [];
  demand = new CTDemand(() => new Promise((resolve, reject) => loads.push({ resolve, reject })));
  DEMANDED_TABS.set(PID, demand);
});

afterEach(() => {
  DEMANDED_TABS.delete(PID);
  club.destroy();
  vi.useRealTimers();
});

const isWaiting = () => club.find('.vmcl_wait_screen') !== null;
const boxText = () => club.find('#VM_layer_modal')?.textContent ?? '';

async function arrive(): Promise<void> {
  loads.at(-1)?.resolve(code);
  await vi.advanceTimersByTimeAsync(0);
}

test('a screen asked for twice opens once when its code has come, and at once from then on', async () => {
  const open = vi.fn();
  club.view.openScreen(demand, open);
  club.view.openScreen(demand, open);
  expect(isWaiting()).toBe(true);
  await arrive();
  expect([isWaiting(), loads.length, open.mock.calls.length]).toEqual([false, 1, 1]);
  club.view.openScreen(demand, open);
  expect(open).toHaveBeenCalledTimes(2);
});

test.each([
  ['fails', () => loads[0].reject(new Error('offline'))],
  ['stays silent', () => vi.advanceTimersByTime(20_000)],
])('a load that %s is told, and the next attempt opens the screen', async (_, fail) => {
  const [open, onFail] = [vi.fn(), vi.fn()];
  club.view.openScreen(demand, open, onFail);
  fail();
  await vi.advanceTimersByTimeAsync(0);
  expect([isWaiting(), onFail.mock.calls.length]).toEqual([false, 1]);
  expect(boxText()).toContain('не загрузился');
  club.find('#VM_layer_modal .vm_eo_ok_view')?.click();
  await arrive();
  expect(open).toHaveBeenCalledOnce();
});

test('after a second failure the offer to reload the page reloads it', async () => {
  club.view.openScreen(demand, vi.fn());
  for (const attempt of [0, 1]) {
    loads[attempt].reject(new Error('gone'));
    await vi.advanceTimersByTimeAsync(0);
    club.find('#VM_layer_modal .vm_eo_ok_view')?.click();
  }
  expect(club.asked).toEqual(['page']);
});

test('what an ended session asked for does not open', async () => {
  const open = vi.fn();
  club.view.openScreen(demand, open);
  club.restart();
  await arrive();
  expect([isWaiting(), open.mock.calls.length]).toEqual([false, 0]);
});

test('a tab is made at its first opening, for all who wait, and ends with the session', async () => {
  const waiter = vi.fn();
  club.view.needTab(PID, waiter);
  club.view.setActiveTab(PID);
  await arrive();
  const tab = club.view.m_cur_navigator;
  expect(tab?.getPid()).toBe(PID);
  expect(waiter).toHaveBeenCalledExactlyOnceWith(tab);
  club.restart();
  expect([tab?.isDestroy(), club.view.getNavigator(PID)]).toEqual([true, null]);
});

test('a tab that comes late leaves the player in the one chosen since', async () => {
  club.view.setActiveTab(PID);
  club.view.setActiveGame();
  await arrive();
  expect(club.view.m_cur_navigator?.getPid()).toBe('games');
});
