import { expect, test, vi } from 'vitest';
import { CEBarCall } from './CEBarCall';

test('a call is one button, whose words may change, until it is pressed or over', () => {
  const place = document.createElement('div');
  const [first, last] = [vi.fn(), vi.fn()];
  const call = new CEBarCall(place);
  call.show('soon', first);
  const button = place.querySelector('button');
  call.show('<b>now', last);
  expect([place.textContent, place.querySelector('button')]).toEqual(['<b>now', button]);
  button?.click();
  button?.click();
  expect([place.childElementCount, first.mock.calls.length, last.mock.calls.length]).toEqual([0, 0, 1]);
  call.show('again', first);
  call.end();
  expect(place.childElementCount).toBe(0);
});
