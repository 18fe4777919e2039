import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { CElementsConst } from '../CElementsConst';
import { copyTemplate, windowIds } from '../lobbyTemplate.fixture';
import { CEDialogs } from './CEDialogs';
import { CEDialogWinBase } from './CEDialogWinBase';
import { CEDialogWinOk } from './CEDialogWinOk';

let layer: CEDialogs;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'performance'] });
  CTEvent.initMOUSE_CLICK(false);
  document.body.replaceChildren(document.createElement('div'));
  layer = new CEDialogs(document.body.firstElementChild as HTMLElement);
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

function openBox(...args: Parameters<CEDialogWinBase['initBase']>): CEDialogWinBase {
  const box = new CEDialogWinBase(copyTemplate('vm_dialog_win_base'));
  box.initBase(...args);
  layer.addChild(box.display() as Element);
  return box;
}

function part(box: CEDialogWinOk, name: string): HTMLElement {
  return box.getHtmlObject(`vm_eo_${name}_view`) as HTMLElement;
}

function press(box: CEDialogWinOk, name: string): void {
  part(box, name).dispatchEvent(new MouseEvent('click'));
}

/** Writes down which actions run. */
function actions() {
  const log: string[] = [];
  const act = (name: string) => CTEvent.CBind(log, (data?: unknown) => log.push(data ? `${name} ${data}` : name));
  return { log, ok: act('ok'), cancel: act('cancel') };
}

describe('buttons', () => {
  test.each([
    [false, 'ok', 'ok 7'],
    [false, 'cancel', 'cancel'],
    [false, 'close', 'cancel'],
    [true, 'close', 'ok 7'],
  ])('in a box with only OK %j, %s runs %j and takes the box away', (isSingle, button, want) => {
    const { log, ok, cancel } = actions();
    const box = openBox('Title', '<b>text</b>', isSingle, 'Yes', 'No', 0, 0, true, ok, cancel);
    box.setDataFun(7);
    expect(part(box, 'text').textContent).toBe('<b>text</b>');
    press(box, button);
    expect(log).toEqual([want]);
    expect(box.isDestroy()).toBe(true);
    expect(layer.getLengthChildren()).toBe(0);
  });

  test('without callbacks the box tells by events', () => {
    const { log, ok, cancel } = actions();
    const box = openBox();
    box.addEventListener(CElementsConst.EVENT_OK, ok);
    box.addEventListener(CElementsConst.EVENT_CANCLE, cancel);
    press(box, 'ok');
    press(box, 'cancel');
    expect(log).toHaveLength(2);
    expect(box.parent).toBe(layer.getLayer());
  });

  test('a callback may destroy the window itself', () => {
    const box = openBox(
      '',
      '',
      false,
      'ok',
      'no',
      0,
      0,
      true,
      CTEvent.CBind(null, () => box.destroy()),
    );
    expect(() => press(box, 'ok')).not.toThrow();
  });

  test('extra buttons stand left of the others, the last one first, and leave with the window', () => {
    const { log, ok } = actions();
    const box = openBox();
    const [a, b] = ['A', 'B'].map((text) => Object.assign(document.createElement('button'), { textContent: text }));
    box.addLeftButton(a, ok);
    box.addLeftButton(b);
    expect(part(box, 'ok').parentElement?.textContent).toBe('BAcancleok');
    a.click();
    expect(log).toHaveLength(1);
    box.destroy();
    a.click();
    expect(log).toHaveLength(1);
    expect(a.isConnected).toBe(false);
  });
});

describe('countdowns', () => {
  test('Cancel counts down, acts once and clears the box', () => {
    const { log, ok, cancel } = actions();
    const box = openBox('', '', false, 'Yes', 'No', 0, 20, true, ok, cancel);
    expect(part(box, 'cancel').textContent).toBe('No (20)');
    vi.advanceTimersByTime(19_000);
    expect(part(box, 'cancel').textContent).toBe('No (1)');
    expect(log).toEqual([]);
    vi.advanceTimersByTime(5000);
    expect(log).toEqual(['cancel']);
    expect(box.parent).toBeNull();
    expect(box.isDestroy()).toBe(false);
    expect(vi.getTimerCount()).toBe(0);
  });

  test('the button with the focus keeps its name for those who listen, and counts on for the eyes', () => {
    const box = openBox('', '', false, 'Yes', 'No', 40, 20, true);
    const ok = part(box, 'ok');
    ok.focus();
    vi.advanceTimersByTime(5000);
    expect([ok.ariaLabel, ok.textContent, part(box, 'cancel').ariaLabel]).toEqual(['Yes (40)', 'Yes (35)', 'No (15)']);
  });

  test('both act, each at its own second, when the box stays; then the clock stops', () => {
    const { log, ok, cancel } = actions();
    openBox('', '', false, 'Yes', 'No', 5, 10, false, ok, cancel);
    vi.advanceTimersByTime(6000);
    expect(log).toEqual(['ok']);
    vi.advanceTimersByTime(60_000);
    expect(log).toEqual(['ok', 'cancel']);
    expect(vi.getTimerCount()).toBe(0);
  });

  test('a tab that was hidden catches up: what was due first is what happens', () => {
    const { log, ok, cancel } = actions();
    const start = performance.now();
    openBox('', '', false, 'Yes', 'No', 30, 20, true, ok, cancel);
    vi.spyOn(performance, 'now').mockReturnValue(start + 90_000);
    vi.advanceTimersByTime(1000);
    expect(log).toEqual(['cancel']);
  });

  test('a box that is not shown does not act, nor one with a negative time', () => {
    const { log, ok, cancel } = actions();
    openBox('', '', false, 'Yes', 'No', 3, 0, false, ok, cancel).removeParentChild();
    openBox('', '', false, 'Yes', 'No', -3, 0, false, ok, cancel);
    vi.advanceTimersByTime(10_000);
    expect(log).toEqual([]);
  });
});

test.each(windowIds)('the keyboard starts inside %s, on no OK beside a Cancel', (id) => {
  const win = copyTemplate(id);
  layer.addChild(win);
  const [ok, cancel] = ['ok', 'cancel'].map((name) => win.querySelector(`.vm_eo_${name}_view`));
  if (cancel) expect(document.activeElement).not.toBe(ok);
  expect(win.contains(document.activeElement)).toBe(true);
});

describe('keyboard', () => {
  const key = (on: Element, name: string, repeat = false) =>
    on.dispatchEvent(new KeyboardEvent('keydown', { key: name, repeat, bubbles: true, cancelable: true }));

  test('Escape closes only the box on top', () => {
    const { log, ok, cancel } = actions();
    openBox('', '', false, 'Yes', 'No', 0, 0, true, ok, cancel);
    openBox('', '', true, 'Yes', 'No', 0, 0, true, ok, cancel);
    key(document.body, 'Escape');
    key(document.body, 'Escape', true);
    expect(log).toEqual(['ok']);
    expect(layer.getLengthChildren()).toBe(1);
  });

  test('Enter sends a filled field, and elsewhere first moves to Cancel', () => {
    const { log, ok } = actions();
    const box = openBox('', '', false, 'Yes', 'No', 0, 0, false, ok);
    const field = part(box, 'text').appendChild(document.createElement('input'));
    key(field, 'Enter');
    expect(log).toHaveLength(1);
    key(box.display() as Element, 'Enter');
    expect(log).toHaveLength(1);
    expect(document.activeElement).toBe(part(box, 'cancel'));
  });

  test('a held Enter presses a button once, in a window or outside', () => {
    const outside = document.body.appendChild(document.createElement('button'));
    for (const button of [part(openBox('', ''), 'ok'), outside]) {
      expect([key(button, 'Enter'), key(button, 'Enter', true)]).toEqual([true, false]);
    }
  });
});

describe('full screen', () => {
  test('twice the button leaves the frame as it was', () => {
    const win = new CEDialogWinOk(copyTemplate('vm_dialog_win_base'));
    const frame = win.getHtmlObject('eo_obj_window') as HTMLElement;
    frame.style.width = '300px';
    const before = frame.getAttribute('style');
    const screen = frame.appendChild(document.createElement('button'));
    screen.className = 'vm_eo_window_screen';
    win.initOK();
    const heard: unknown[] = [];
    win.addEventListener(
      CTEvent.EVENT_SCREEN,
      CTEvent.CBind(null, (event: CTEvent) => heard.push(event.context)),
    );
    screen.click();
    expect([frame.className, frame.hasAttribute('style'), win.isFullScreenWin()]).toEqual([
      'eo_obj_window window_all_screen',
      false,
      true,
    ]);
    screen.click();
    expect([frame.className, frame.getAttribute('style')]).toEqual(['eo_obj_window', before]);
    expect(heard).toEqual([true, false]);
  });
});

test('a closed window leaves no listener on the page, no timer and no element', () => {
  const open = new Set<string>();
  const name = (on: unknown, [type, listener]: unknown[]) => `${on === window} ${type} ${ids.indexOf(listener)}`;
  const ids: unknown[] = [];
  for (const target of [window, document]) {
    vi.spyOn(target, 'addEventListener').mockImplementation((...args) => {
      if (!ids.includes(args[1])) ids.push(args[1]);
      open.add(name(target, args));
    });
    vi.spyOn(target, 'removeEventListener').mockImplementation((...args) => {
      open.delete(name(target, args));
    });
  }
  const box = openBox('', '', false, 'Yes', 'No', 0, 20, true);
  box.showError(box.display(), part(box, 'ok'), 'Wrong');
  part(box, 'name').dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  expect(open.size).toBe(3);
  press(box, 'ok');
  expect([open.size, vi.getTimerCount(), layer.getLengthChildren()]).toEqual([0, 0, 0]);
});

test('a screen reader gets the title and the text of a message box', () => {
  const root = openBox('Warning', 'Leave the table?').display();
  const read = (relation: string) => document.getElementById(root?.getAttribute(relation) ?? '')?.textContent;
  expect([read('aria-labelledby'), read('aria-describedby')]).toEqual(['Warning', 'Leave the table?']);
});
