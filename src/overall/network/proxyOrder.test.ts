import { expect, test } from 'vitest';
import { CNConnect } from './CNConnect';
import { proxyOrder } from './proxyOrder';

const HTTP = 'http://a/net';
const both = new CNConnect('a', 1, HTTP);
const other = new CNConnect('b', 1, HTTP);
const socket = new CNConnect('a', 1);
const http = new CNConnect('a', 0, HTTP);

test.each([
  ['both', both, 0],
  ['no port', http, 1],
  ['an empty host', new CNConnect('', 1, HTTP), 1],
  ['no http', socket, 2],
  ['an empty http', new CNConnect('a', 1, ''), 2],
  ['nothing', new CNConnect('a', 0, ''), 3],
])('a proxy with %s has its place', (_name, proxy, priority) => {
  expect(proxy.priority).toBe(priority);
});

test('the best proxies come first, equal ones in either order', () => {
  const orders = new Set(Array.from({ length: 100 }, () => proxyOrder([socket, both, other]).join()));
  expect([...orders].sort()).toEqual(['1,2,0', '2,1,0']);
});

test('a proxy without a WebSocket is tried only when there is no other', () => {
  expect(proxyOrder([http, socket])).toEqual([1]);
  expect(proxyOrder([http])).toEqual([0]);
});
