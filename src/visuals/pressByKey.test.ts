import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Button } from '../overall/elements/controls/Button';
import { CTEvent } from '../overall/events/CTEvent';
import { hearKeys, pressByKey } from './pressByKey';

const onPress = vi.fn();

beforeEach(() => {
  document.body.innerHTML = '<p><button>OK</button><label><input type="checkbox">Sounds</label></p>';
  hearKeys(document);
  CTEvent.initMOUSE_CLICK(true);
  new Button(document.querySelector('p')).addEventListener(Button.BUTTON_DOWN, CTEvent.CBind(null, onPress));
});

afterEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  onPress.mockClear();
});

test('on a touch device Enter presses a button too', async () => {
  document.querySelector('button')?.focus();
  await userEvent.keyboard('{Enter}');
  expect(onPress).toHaveBeenCalledOnce();
});

test('a screen reader, which sends all that a mouse does, presses once', () => {
  const target = document.querySelector('button');
  const stopPropagation = vi.fn();
  for (const type of ['mousedown', 'click'])
    pressByKey({ type, target, detail: 0, isTrusted: true, stopPropagation } as unknown as MouseEvent);
  expect([stopPropagation, onPress].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});

test.each(['button', 'label'])('a tap on a %s counts once', async (name) => {
  await userEvent.click(document.querySelector(name) as Element);
  expect(onPress).toHaveBeenCalledOnce();
});
