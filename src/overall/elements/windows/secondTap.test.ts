import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CEDialogs } from './CEDialogs';

let heard: string[];

beforeEach(() => {
  heard = [];
  vi.spyOn(CTBaseConst, 'isMobilDevice').mockReturnValue(true);
  document.body.innerHTML = '<button>play</button><p><i class="vmcl_win">a tab</i></p><section><b>a box</b></section>';
  new CEDialogs(document.querySelector('section') as HTMLElement);
  for (const window of document.querySelectorAll('i, b')) window.addEventListener('mousedown', () => window.remove());
  for (const type of ['mousedown', 'click'])
    document.querySelector('button')?.addEventListener(type, () => heard.push(type));
});

afterEach(() => void vi.restoreAllMocks());

/** `detail`: 0 for a key. */
function press(selector: string, timeStamp: number, clientX = 200, detail = 1): void {
  for (const type of ['mousedown', 'click']) {
    const event = new MouseEvent(type, { bubbles: true, cancelable: true, clientX, clientY: 200, detail });
    document.querySelector(selector)?.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: timeStamp }));
  }
}

test.each(['i', 'b'])(
  'the second of two quick taps on a window that has gone (%s) presses nothing beneath it',
  (window) => {
    press(window, 1000);
    press('button', 1200);
    press('button', 1390, 190);
    expect(heard).toEqual([]);
    press('button', 1410);
    expect(heard).toEqual(['mousedown', 'click']);
  },
);

test.each<[string, string, number, number]>([
  ['elsewhere', 'b', 260, 1],
  ['by a key', 'b', 200, 0],
  ['while the window is still there', 'p', 200, 1],
])('a press %s acts at once', (_name, first, x, detail) => {
  press(first, 1000);
  press('button', 1100, x, detail);
  expect(heard).toEqual(['mousedown', 'click']);
});
