import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { CTEvent } from '../overall/events/CTEvent';
import { CVPlayerKeys } from './CVPlayerKeys';

const keys = CVPlayerKeys.m_page;
const listener = CTEvent.CBind(null, () => undefined);

function pressKey(key: string, on = '<button></button>'): void {
  document.body.innerHTML = on;
  document.body.firstElementChild?.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
}

beforeEach(() => keys.addEventListener(CVPlayerKeys.EVENT_KEY, listener));
afterEach(() => {
  keys.removeEventListener(CVPlayerKeys.EVENT_KEY, listener);
  document.body.replaceChildren();
});

test.each([
  ['Tab', '<input>', true],
  ['Enter', '<svg tabindex="0"></svg>', true],
  ['Enter', '<button></button>', false],
  ['a', '<button></button>', false],
  ['Enter', '<input>', false],
  [' ', '<div contenteditable="true"></div>', false],
  [' ', '<div tabindex="-1">what covers a line</div>', false],
])('"%s" on %s: by keys is %s', (key, on, isUsed) => {
  pressKey(key, on);
  expect(keys.isUsed()).toBe(isUsed);
});

test.each([
  ['the pointer', () => document.dispatchEvent(new PointerEvent('pointerdown'))],
  ['another window', () => window.dispatchEvent(new FocusEvent('blur'))],
  ['nobody who listens', () => keys.removeEventListener(CVPlayerKeys.EVENT_KEY, listener)],
])('with %s the keys are over', (_what, go) => {
  pressKey('Tab');
  go();
  expect(keys.isUsed()).toBe(false);
});

test('a blank after the pointer presses no piece until an arrow or Tab has led there', () => {
  document.body.innerHTML = '<svg tabindex="0"></svg>';
  const isPressed = (key: string): boolean | undefined =>
    document
      .querySelector('svg')
      ?.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
  for (const way of ['Tab', 'ArrowUp']) {
    document.dispatchEvent(new PointerEvent('pointerdown'));
    expect([' ', 'Enter', way, ' '].map(isPressed)).toEqual([false, false, true, true]);
  }
});

test('what the browser fills in is no key', () => {
  const hear = vi.spyOn(keys, 'dispatchEvent');
  document.dispatchEvent(new Event('keydown'));
  expect(hear).not.toHaveBeenCalled();
  hear.mockRestore();
});

test('what nobody listens to watches no keys', () => {
  keys.removeEventListener(CVPlayerKeys.EVENT_KEY, listener);
  pressKey('Tab');
  expect(keys.isUsed()).toBe(false);
});

test('a key shows the focus on what the pointer has pressed', async () => {
  document.body.innerHTML = '<button>Play</button>';
  const button = document.body.firstElementChild as HTMLElement;
  await userEvent.click(button);
  expect(button.matches(':focus:not(:focus-visible)')).toBe(true);
  button.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowDown', bubbles: true }));
  expect(button.matches(':focus-visible')).toBe(true);
});
