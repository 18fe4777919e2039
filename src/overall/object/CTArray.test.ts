import { expect, test } from 'vitest';
import { CTArray } from './CTArray';
import { ITArrCircle } from './ITArrCircle';

const byNumber = (a: string, b: string) => Number.parseInt(a, 10) - Number.parseInt(b, 10);

test.each([
  [true, ['1a', '2a', '2b', '3a']],
  [false, ['3a', '2a', '2b', '1a']],
])('sorting and sorted insertion keep equals in order, ascending = %s', (asc, want) => {
  const sorted = ['2a', '3a', '1a', '2b'];
  CTArray.sortConstOrder(sorted, byNumber, asc);
  expect(sorted).toEqual(want);
  const built: string[] = [];
  for (const item of ['2a', '3a', '1a', '2b']) CTArray.addSortArray(built, item, byNumber, asc);
  expect(built).toEqual(want);
});

test.each([
  [1, 'b', ['a', 'd', 'c']],
  [0, 'a', ['b', 'c', 'd']],
  [3, 'd', ['a', 'b', 'c']],
  [4, null, ['a', 'b', 'c', 'd']],
  [-1, null, ['a', 'b', 'c', 'd']],
])('delNoSort(%i) gives %j', (i, item, rest) => {
  const list = CTArray.of('a', 'b', 'c', 'd') as CTArray<string>;
  expect(list.delNoSort(i)).toBe(item);
  expect([...list]).toEqual(rest);
});

test('elements are found by value across number and text', () => {
  const room = { m_id: 7 };
  const list = new CTArray<object | string | number | null>(null, room, '8', 9);
  expect(list.findProperty('m_id', '7')).toBe(room);
  expect(list.findProperty('m_id', 7, false)).toBe(1);
  expect(list.findProperty('m_id', 6)).toBe(null);
  expect([list.find(8), list.find('9', false), list.find({}), list.find({}, false)]).toEqual(['8', 3, null, -1]);
  expect(list.find((item: unknown) => item === 9)).toBe(9);
});

test('parts of a list are appended with both ends, and a list can replace another', () => {
  const list = new CTArray<string>('a');
  list.addCTArray(['b', 'c', 'd'], 1, 2);
  list.addCTArray(null);
  expect([...list]).toEqual(['a', 'c', 'd']);
  expect(list.setOldArray(null)).toBe(0);
  expect(list.setOldArray(['x', 'y'])).toBe(2);
  expect([...list]).toEqual(['x', 'y']);
});

test.each([
  [5, [3, 4, 5, 6, 7], [4, 5, 6, 7, 8]],
  [3, [5, 6, 7], [6, 7, 8]],
  [7, [3, 4, 5, 6, 7], [3, 4, 5, 6, 7, 8]],
])('a full ring resized to %i keeps the newest entries by age', (size, kept, then) => {
  const ring = new ITArrCircle<number>(5);
  for (let i = 1; i <= 7; i++) ring.add(i);
  const read = () => Array.from({ length: ring.length }, (_, i) => ring.itemInd(i));
  ring.initSize(size);
  expect(read()).toEqual(kept);
  ring.add(8);
  expect(read()).toEqual(then);
});
