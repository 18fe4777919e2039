import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../base/CTBaseConst';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CVHoverNotes } from './CVHoverNotes';

let notes: CVHoverNotes;
let button: HTMLElement;
let layer: HTMLElement;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  CTEvent.initMOUSE_CLICK(false);
  vi.spyOn(CELanguageConst, 'getLanguageStr').mockImplementation((key) => `text of ${key}`);
  const { documentElement } = document;
  vi.spyOn(documentElement, 'clientWidth', 'get').mockReturnValue(1000);
  vi.spyOn(documentElement, 'clientHeight', 'get').mockReturnValue(600);
  [button, layer] = ['button', 'div'].map((name) => document.createElement(name));
  document.body.append(button, layer);
  notes = new CVHoverNotes(() => layer);
});
afterEach(() => {
  notes.destroy();
  document.body.replaceChildren();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const text = (): string | null | undefined => layer.querySelector('.vmcl_tooltip')?.textContent;
const place = (): string[] => {
  const { left, top } = (layer.firstElementChild as HTMLElement).style;
  return [left, top];
};

function point(type: string, clientX = 100, clientY = 50): void {
  const target = type === 'mousemove' ? document : button;
  target.dispatchEvent(new MouseEvent(type, { clientX, clientY, bubbles: true }));
}

/** Enters the button and rests there. */
function rest(x = 100, y = 50, time = 400): void {
  point('mouseover', x, y);
  point('mousemove', x, y);
  vi.advanceTimersByTime(time);
}

test('a note comes when the pointer has rested, and goes when it moves or leaves', () => {
  notes.addObjectStatus(button, 'OLD');
  notes.addObjectStatus(button, 'KEY');
  rest(100, 50, 399);
  expect(text()).toBeUndefined();
  point('mousemove');
  vi.advanceTimersByTime(400);
  expect([text(), place()]).toEqual(['text of KEY', ['102px', '52px']]);
  point('mousemove');
  expect(text()).toBeUndefined();
  vi.advanceTimersByTime(400);
  point('mouseout');
  vi.advanceTimersByTime(400);
  expect(text()).toBeUndefined();
});

test.each([
  [501, 50, ['499px', '52px']],
  [500, 301, ['502px', '299px']],
])('a pointer at %i, %i has its note towards the middle of the page', (x, y, where) => {
  notes.addObjectStatus(button, 'KEY');
  rest(x, y);
  expect(place()).toEqual(where);
});

test.each([
  ['is no longer registered', () => notes.delObjectStatus(button)],
  ['has left the page', () => button.remove()],
  ['belongs to a lobby that was cleared', () => notes.destroyObjectsStatus()],
])('an element that %s has no note', (_name, change) => {
  notes.addObjectStatus(button, 'KEY');
  rest(100, 50, 200);
  change();
  vi.advanceTimersByTime(400);
  expect(text()).toBeUndefined();
});

test('nothing hovers on a touch screen', () => {
  vi.spyOn(CTBaseConst, 'isMobilDevice').mockReturnValue(true);
  notes.addObjectStatus(button, 'KEY');
  rest();
  expect(text()).toBeUndefined();
});

test('a notice goes by itself, or at a click', () => {
  const times = { hold: false, time: 5000, fade: 3500, held: 1, close: true };
  notes.showNotice(10, 10, '<b>one</b>', times);
  notes.showNotice(10, 10, 'two', times);
  expect(layer.textContent).toBe('onetwo');
  const [one, two] = [...layer.querySelectorAll('.vmcl_tooltip')].map((notice) => notice.getBoundingClientRect());
  expect(two.top).toBeGreaterThanOrEqual(one.bottom);
  layer.querySelector<HTMLElement>('.vmcl_tooltip')?.click();
  expect(layer.textContent).toBe('two');
  vi.advanceTimersByTime(8400);
  expect(layer.textContent).toBe('two');
  vi.advanceTimersByTime(100);
  expect(layer.textContent).toBe('');
});

test.each([190, 200])('a long notice at %i stays within a narrow window', (x) => {
  vi.spyOn(document.documentElement, 'clientWidth', 'get').mockReturnValue(390);
  const text = '<div style="width: 280px">long</div>';
  notes.showNotice(x, 10, text, { hold: false, time: 5000, fade: 3500, held: 1, close: true });
  const box = layer.querySelector('.vmcl_tooltip')?.getBoundingClientRect();
  expect([box?.left, box?.right]).toEqual(x < 195 ? [106, 386] : [4, 284]);
});

test('a notice comes back into a window that has become narrow, as when a phone is turned', () => {
  const text = '<div style="width: 280px">long</div>';
  notes.showNotice(900, 10, text, { hold: false, time: 5000, fade: 3500, held: 1, close: true });
  vi.spyOn(document.documentElement, 'clientWidth', 'get').mockReturnValue(390);
  window.dispatchEvent(new Event('resize'));
  const box = layer.querySelector('.vmcl_tooltip')?.getBoundingClientRect();
  expect([box?.left, box?.right]).toEqual([106, 386]);
});
