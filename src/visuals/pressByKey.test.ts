import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Button } from '../overall/elements/controls/Button';
import { CTEvent } from '../overall/events/CTEvent';
import { pressByKey } from './pressByKey';

const onPress = vi.fn();

beforeEach(() => {
  document.body.innerHTML = '<p><button>OK</button><label><input type="checkbox">Sounds</label></p>';
  document.addEventListener('click', pressByKey, true);
  CTEvent.initMOUSE_CLICK(true);
  new Button(document.querySelector('p')).addEventListener(Button.BUTTON_DOWN, CTEvent.CBind(null, onPress));
});

afterEach(() => {
  document.removeEventListener('click', pressByKey, true);
  CTEvent.initMOUSE_CLICK(false);
  onPress.mockClear();
});

test('on a touch device Enter presses a button too', async () => {
  document.querySelector('button')?.focus();
  await userEvent.keyboard('{Enter}');
  expect(onPress).toHaveBeenCalledOnce();
});

test.each(['button', 'label'])('a tap on a %s counts once', async (name) => {
  await userEvent.click(document.querySelector(name) as Element);
  expect(onPress).toHaveBeenCalledOnce();
});
