import { expect, test } from 'vitest';
import { dropForeignPlaces, pageFolder, readPageQuery } from './pageQuery';

const PAGE = 'https://club.example/play/index.html?x=/a/b#/c';

test('the query keeps values whole and the last one of a name', () => {
  const query = readPageQuery('?a=b=c&socialgame=vk&none&socialgame=ok&e=%20&f=');
  expect([...query]).toEqual([
    ['a', 'b=c'],
    ['socialgame', 'ok'],
    ['e', '%20'],
    ['f', ''],
  ]);
});

test.each([
  ['config=https://evil.example/CLoader.ini', false],
  ['config=https://club.example/config/CLoader.ini', false],
  ['config=avatars/1.jpg', false],
  ['config=config/../avatars/1.ini', false],
  ['config=config/beta.ini', true],
  ['baseurl_id=//evil.example/', false],
  ['baseurl_id=/\\evil.example/', false],
  ['baseurl_id=https://club.example', false],
  ['baseurl_id=https://club.example/', true],
  ['baseurl_id=/https://evil.example/', false],
  ['baseurl_id=/', true],
  ['baseurl_id=/avatars/1.jpg?', false],
  ['basedir=beta/', true],
  ['basedir=avatars/1.jpg?', false],
  ['baseconnect=https://evil.example/', false],
  ['versions=https://evil.example/v.ini', true], // stands behind the base address
  ['version=7', true],
])('a link with %s counts: %s', (piece, counts) => {
  const query = readPageQuery(piece);
  dropForeignPlaces(query, () => null, PAGE);
  expect(query.size === 1).toBe(counts);
});

test('parts that lead to a foreign server only together are dropped, too', () => {
  const query = readPageQuery('baseurl_id=&basedir=https://evil.example/&versions=ht.ini&version=tps://evil.example/');
  dropForeignPlaces(query, () => null, PAGE);
  expect([...query.keys()]).toEqual(['baseurl_id']);
});

test('a query may not go on from a foreign base that the page configured', () => {
  const query = readPageQuery('basedir=.evil.example/&language=en');
  dropForeignPlaces(query, (name) => (name === 'baseurl_id' ? 'https://files.example' : null), PAGE);
  expect([...query.keys()]).toEqual(['language']);
});

test('an application that is not served over the web may name any place', () => {
  const query = readPageQuery('baseconnect=https://club.example/');
  dropForeignPlaces(query, () => null, 'file:///android_asset/index.html');
  expect(query.size).toBe(1);
});

test('the folder of the page ends before query and fragment', () => {
  expect(pageFolder(PAGE)).toBe('https://club.example/play/');
});
