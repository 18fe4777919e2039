import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { Button } from './Button';
import { CEButtonTimeContent } from './CEButtonTimeContent';

let element: HTMLButtonElement;
let presses: CTEvent[];
const listener = CTEvent.CBind(null, (event: CTEvent) => presses.push(event));

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  element = document.createElement('button');
  presses = [];
});

afterEach(() => {
  vi.useRealTimers();
});

function openTimed(seconds: number): CEButtonTimeContent {
  vi.useFakeTimers();
  const button = new CEButtonTimeContent(element);
  button.label = 'Yes';
  button.addEventListener(Button.BUTTON_DOWN, listener);
  button.startTimer(seconds);
  return button;
}

test('a button listens to its element while somebody listens to it', () => {
  const button = new Button(element);
  const added = vi.spyOn(element, 'addEventListener');
  const removed = vi.spyOn(element, 'removeEventListener');
  button.addEventListener(Button.BUTTON_DOWN, listener);
  button.addEventListener('destroy', listener);
  element.click();
  expect(presses.map((event) => event.target)).toEqual([button]);
  button.removeEventListener(Button.BUTTON_DOWN, listener);
  expect(removed).not.toHaveBeenCalled();
  button.removeEventListener('destroy', listener);
  expect(removed).toHaveBeenCalledWith('click', added.mock.calls[0][1]);
});

test('a button without an element is pressed by code only', () => {
  const button = new Button(null);
  button.addEventListener(Button.BUTTON_DOWN, listener);
  button.emulateClick();
  expect(presses).toHaveLength(1);
  expect(Button.newButton(null)).toBeNull();
});

test('a destroyed button takes no clicks and drops its data', () => {
  const button = new Button(element);
  button.setData('choice');
  button.addEventListener(Button.BUTTON_DOWN, listener);
  button.destroy();
  element.click();
  expect(presses).toHaveLength(0);
  expect(button.getData()).toBeNull();
});

test('on a touch device a press leaves the focus where its action has put it', () => {
  CTEvent.initMOUSE_CLICK(true);
  const field = document.createElement('input');
  document.body.replaceChildren(element, field);
  const button = new Button(element);
  const press = () => element.dispatchEvent(new MouseEvent('mousedown', { cancelable: true }));
  button.addEventListener(Button.BUTTON_DOWN, listener);
  expect(press()).toBe(true);
  const toField = () => field.focus();
  button.addEventListener(Button.BUTTON_DOWN, CTEvent.CBind(null, toField));
  expect(press()).toBe(false);
});

test.each([3, 2.3])('a countdown of %s seconds shows in the label and presses the button at its end', (seconds) => {
  const button = openTimed(seconds);
  const shown = [element.textContent];
  for (let i = 0; i < 3; i++) {
    vi.advanceTimersByTime(1000);
    shown.push(element.textContent);
  }
  expect(shown).toEqual(['Yes (3)', 'Yes (2)', 'Yes (1)', 'Yes']);
  expect(presses).toHaveLength(1);
  expect(button.isTimer()).toBe(false);
});

test('in a slowed tab the clock ends the countdown', () => {
  openTimed(30);
  const now = performance.now();
  vi.spyOn(performance, 'now').mockReturnValue(now + 60_000);
  vi.advanceTimersByTime(1000);
  expect(presses).toHaveLength(1);
  vi.restoreAllMocks();
});

test.each<[string, (button: CEButtonTimeContent) => void, number]>([
  ['a press', (button) => button.emulateClick(), 1],
  ['a new time of 0', (button) => button.startTimer(0), 0],
  ['the end of the button', (button) => button.destroy(), 0],
])('%s ends the countdown', (_name, end, count) => {
  const button = openTimed(3);
  vi.advanceTimersByTime(1000);
  end(button);
  vi.advanceTimersByTime(9000);
  expect(presses).toHaveLength(count);
  expect(button.isTimer()).toBe(false);
});

test.each<[string, (button: CEButtonTimeContent) => void, number]>([
  ['disabled', (button) => (button.enabled = false), 0],
  ['invisible', (button) => (button.visible = false), 0],
  ['taken out of the layout', (button) => (button.visible_d = false), 1],
])('a button that is %s at the end of its countdown', (_name, change, count) => {
  change(openTimed(2));
  vi.advanceTimersByTime(2000);
  expect(presses).toHaveLength(count);
});

test('a new label keeps the count, and a new countdown starts over', () => {
  const button = openTimed(3);
  vi.advanceTimersByTime(1000);
  button.label = 'No';
  expect(element.textContent).toBe('No (2)');
  button.startTimer(5);
  expect(element.textContent).toBe('No (5)');
  expect(button.label).toBe('No');
});

test('a countdown under the focus keeps its name for a screen reader', () => {
  const button = openTimed(30);
  document.body.replaceChildren(element);
  const names = () => [element.textContent, element.getAttribute('aria-label')];
  vi.advanceTimersByTime(1000);
  const before = names();
  element.focus();
  vi.advanceTimersByTime(1000);
  expect(names()).toEqual([expect.not.stringMatching(`^${before[0]}$`), before[1]]);
  button.startTimer(0);
  expect(names()[1]).toBeNull();
});
