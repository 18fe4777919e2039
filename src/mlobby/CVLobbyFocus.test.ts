import { expect, onTestFinished, test } from 'vitest';
import { CTEvent } from '../overall/events/CTEvent';
import { CVLobbyFocus } from './CVLobbyFocus';

test('what a finger presses finds no focus on a button pressed before, but leaves that of a line', () => {
  CTEvent.initMOUSE_CLICK(true);
  const focus = new CVLobbyFocus(() => null);
  onTestFinished(() => {
    focus.destroy();
    document.body.replaceChildren();
    CTEvent.initMOUSE_CLICK(false);
  });
  const [menu, line, play, felt] = ['button', 'input', 'button', 'div'].map((tag) => document.createElement(tag));
  document.body.replaceChildren(menu, line, play, felt);
  const press = (pressed: Element, before: HTMLElement): unknown => {
    let found: unknown;
    before.focus();
    pressed.addEventListener('mousedown', () => (found = document.activeElement), { once: true });
    pressed.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
    return found;
  };
  expect(press(play, menu)).toBe(play);
  expect(press(felt, menu)).toBe(document.body);
  expect(press(play, line)).toBe(line);
});
