/*
 * Checks that a nick able to change the reading direction is enclosed in U+2068 and U+2069.
 */
import { expect, test } from 'vitest';
import { isolateAddress, isolateNick, joinIsolated } from './isolateNick';

test.each([
  ['an ordinary nick stays as it is', 'Аня_7', 'Аня_7'],
  ['one that turns the line is closed in', 'A\u202enna', '\u2068A\u202enna\u2069'],
  ['one that would end its own borders cannot', '\u2069\u202eA', '\u2068\u202eA\u2069'],
  ['letters that run to the left are closed in', 'דנה', '\u2068דנה\u2069'],
])('%s', (_, nick, want) => {
  expect(isolateNick(nick)).toBe(want);
});

// The pair closes before the first colon, leaving "hello: you" outside; joining removes the pair
// but keeps the nick's own U+202E.
test('a line addressed to such a nick is read from the left, and sent as the others know it', () => {
  const line = isolateAddress('To A\u202enna: hello: you');
  expect(line).toBe('To \u2068A\u202enna\u2069: hello: you');
  expect(joinIsolated(line)).toBe('To A\u202enna: hello: you');
});
