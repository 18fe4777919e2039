import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { CTTimerEvent } from '../../events/CTTimerEvent';
import { CElementsConst } from '../CElementsConst';
import { copyTemplate } from '../lobbyTemplate.fixture';
import { CEWinInfoThing } from '../things/CEWinInfoThing';
import { CEWinRefund } from './CEWinRefund';
import { CEWinRefundCoins } from './CEWinRefundCoins';

const isCounting = (): boolean => CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER);
const show = (win: { display(): Element | null }): void => document.body.append(win.display() as Element);

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'performance'] });
});
afterEach(() => {
  vi.useRealTimers();
  document.body.replaceChildren();
});

test('the countdown follows the clock, also when the ticks of a hidden tab come late', () => {
  const win = new CEWinRefund(copyTemplate('vm_dialog_win_base'));
  win.initRef('<b>Soon</b>');
  show(win);
  const time = () => win.getHtmlObject('eod_time_refund')?.textContent;
  win.startTimer(0);
  expect([win.getHtmlObject('eod_text')?.textContent, time(), isCounting()]).toEqual(['<b>Soon</b>', '', false]);
  win.startTimer(3600);
  expect(time()).toBe('01:00:00');
  vi.advanceTimersByTime(1000);
  expect(time()).toBe('59:59');
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 60_000);
  vi.advanceTimersByTime(1000);
  expect(time()).toBe('58:59');
  win.getHtmlObject('vm_eo_ok_view')?.click();
  expect([win.isDestroy(), isCounting(), document.body.childElementCount]).toEqual([true, false, 0]);
  vi.restoreAllMocks();
});

test('the countdown ends at zero', () => {
  const win = new CEWinRefund(copyTemplate('vm_dialog_win_base'));
  win.initRef('Soon');
  win.startTimer(2);
  vi.advanceTimersByTime(2000);
  expect([win.getHtmlObject('eod_time_refund')?.textContent, isCounting()]).toEqual(['00:00', false]);
  win.destroy();
});

test('only the choices of the mask can be taken', () => {
  const win = new CEWinRefundCoins(copyTemplate('vm_dialog_win_refund_add_coins'));
  const chosen: unknown[] = [];
  win.addEventListener(
    CElementsConst.EVENT_ITEM_CHANGE,
    CTEvent.CBind(null, (event: CTEvent) => chosen.push(event.context)),
  );
  win.initWindow(CEWinRefundCoins.BUTTON_FREE | CEWinRefundCoins.BUTTON_VIP, false, null, 35);
  show(win);
  const buttons = [...document.querySelectorAll<HTMLElement>('.vmcl_offer')];
  for (const button of buttons) button.querySelector<HTMLElement>('.eo_elm')?.click();
  expect(chosen).toEqual([1, 8]);
  expect(buttons.map((button) => button.querySelector('.cl_thing') !== null)).toEqual([true, false, false, true]);
  expect(buttons[0].querySelector('.eo_text2')?.textContent).toBe('+35');
  win.destroy();
});

test.each([
  ['vm_eo_name_view', 1],
  ['vm_eo_close_view', 0],
])('a click on %s of a gift’s notice closes it and opens the thing %i times', (part, times) => {
  const open = vi.fn();
  const win = new CEWinInfoThing(copyTemplate('vm_window_info_things'));
  win.initWinTings('A rose', open, {} as never);
  show(win);
  expect(win.getHtmlObject('vm_eo_name_view')?.textContent).toBe('A rose');
  win.getHtmlObject(part)?.click();
  expect([open.mock.calls.length, win.isDestroy(), document.body.childElementCount]).toEqual([times, true, 0]);
});
