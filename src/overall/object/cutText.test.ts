/*
 * Checks that the limit counts 16-bit units yet never splits a visible character: 1 + 4 units
 * exceed 4, leaving "a".
 */
import { expect, test } from 'vitest';
import { cutText } from './cutText';

test.each([
  ['hello', 5, 'hello'],
  ['hello', 4, 'hell'],
  ['ab😀', 3, 'ab'],
  ['a👍🏽b', 4, 'a'],
  ['👨‍👩‍👧!', 8, '👨‍👩‍👧'],
  ['🇷🇸', 2, ''],
])('%s within %i units is %j', (text, length, want) => {
  expect(cutText(text, length)).toBe(want);
});
