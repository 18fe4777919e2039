import { expect, test, vi } from 'vitest';
import { CEBarCall } from './CEBarCall';

test('a call is one button, whose words may change, also with the language, until it is pressed or over', () => {
  const place = document.createElement('div');
  const [first, last] = [vi.fn(), vi.fn()];
  const call = new CEBarCall(place);
  let words = '<b>now';
  call.show(() => 'soon', first);
  const button = place.querySelector('button');
  call.show(() => words, last);
  expect([place.textContent, place.querySelector('button')]).toEqual(['<b>now', button]);
  words = 'сейчас';
  call.updateLanguage();
  expect(place.textContent).toBe('сейчас');
  button?.click();
  button?.click();
  expect([place.childElementCount, first.mock.calls.length, last.mock.calls.length]).toEqual([0, 0, 1]);
  call.show(() => 'again', first);
  call.end();
  expect(place.childElementCount).toBe(0);
});
