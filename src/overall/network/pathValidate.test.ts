import { expect, test } from 'vitest';
import { pathValidate } from './pathValidate';

test.each([
  ['/lobby/', '/lobby/'],
  ['chat', '/chat/'],
  ['/durak_podkidnoy/12/345/', '/durak_podkidnoy/12/345/'],
  ['a.b-c', '/a/b/c/'],
  ['//x//', '/x/'],
  ['/', '/'],
  ['my room', '/myroom/'],
  ['a#b', '/a*b/'],
  ['', null],
  [null, null],
])('the path %j is served as %j', (path, want) => {
  expect(pathValidate(path)).toBe(want);
});
