import { md5 } from 'js-md5';
import { expect, test, vi } from 'vitest';
import type { CNHTTPQuery } from './CNHTTPQuery';
import { CNMLQuery } from './CNMLQuery';
import { CNOKQuery } from './CNOKQuery';
import { CNVKQuery } from './CNVKQuery';

/** Address and body of what `call` posts. */
function posted(query: CNHTTPQuery, call: () => void): [string, string] {
  const add = vi.spyOn(query, 'addQueryRequest').mockReturnValue();
  call();
  return [add.mock.calls[0][0], String(add.mock.calls[0][1])];
}

test.each([
  [42, '42'],
  [0, ''],
])('a call of the VK viewer %i is signed with the prefix %j, and without the session', (viewer, prefix) => {
  const query = new CNVKQuery();
  query.init('S', 7, viewer, 'secret', '/vk', true);
  const sig = md5(`${prefix}api_id=7format=XMLmethod=getpage2=2page=1test_mode=1v=3.0secret`);
  expect(posted(query, () => query.sendRequest('get', null, { page: 1, page2: 2 }))).toEqual([
    '/vk',
    `method=get&api_id=7&format=XML&v=3.0&test_mode=1&page=1&page2=2&sig=${sig}&sid=S`,
  ]);
});

test("a call of OK keeps its address after an empty one, and the caller's format stands in the usual place", () => {
  const query = new CNOKQuery();
  for (const server of ['/ok/', '']) query.init('A', 'S', '5', 'secret', server);
  const sig = md5('application_key=Aformat=XMLmethod=getsession_key=Suids=5secret');
  expect(posted(query, () => query.sendRequest('get', null, { uids: 5, format: 'XML' }))).toEqual([
    '/ok/fb.do',
    `method=get&application_key=A&session_key=S&format=XML&uids=5&sig=${sig}`,
  ]);
});

test.each([
  ['S', 'session_key=S'],
  ['', 'uid=5'],
])('a call of Mail.ru with the session %j names %s, and is encoded twice', (session, who) => {
  const query = new CNMLQuery();
  query.init(session, '7', '5', 'key', '');
  const [url, body] = posted(query, () => query.sendRequest('get', null));
  const sig = md5(`5app_id=7format=xmlmethod=getsecure=0${who}key`);
  const vars = encodeURIComponent(`method=get&app_id=7&${who}&secure=0&format=xml&sig=${sig}`);
  expect([url, body]).toEqual(['/tools/send_api.php', `social=ml&vars=${encodeURIComponent(vars)}`]);
});
