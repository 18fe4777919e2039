import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTCacheUsers } from './CTCacheUsers';

const MINUTE = 60_000;
const update = vi.fn();
let cache: CTCacheUsers;

beforeEach(() => {
  vi.useFakeTimers();
  update.mockClear();
  cache = new CTCacheUsers(update);
});

afterEach(() => {
  cache.clear();
  vi.useRealTimers();
});

test('nobody is cached without an id', () => {
  expect(cache.addNick('', 'Ann')).toBeNull();
  expect(cache.isNick('')).toBeNull();
});

test('each group of fields has its own age', () => {
  const user = cache.addInfo('5', 'vk1', 'Ann', 'vip', 3, 100, 2);
  vi.advanceTimersByTime(15 * MINUTE);
  expect(cache.isInfo('5')).toBe(user);
  vi.advanceTimersByTime(1);
  expect(cache.isInfo('5')).toBeNull();
  expect(cache.isNick('5')).toBe(user);
  expect(cache.isChat('5')).toBeNull();
});

test('changes of nick and status are told, once for each store', () => {
  cache.addChat('5', 'Ann', 'vip', 0);
  cache.addChat('5', 'Ann', 'vip', 1, '', true);
  cache.addStatus('5', 'club');
  expect(update.mock.calls).toEqual([
    ['5', CTCacheUsers.FLAG_UPDATE_NICK | CTCacheUsers.FLAG_UPDATE_STATUS],
    ['5', CTCacheUsers.FLAG_UPDATE_STATUS],
  ]);
});

test('what a list leaves out stays', () => {
  cache.addInfoGame('5', 'vk1', 'Ann', 'vip', 0, '1,2', 'row', 3, 100, 4, 1);
  const user = cache.addInfoGame('5', 'vk1', 'Ann', 'vip', 0, '1,2', '', null, null, -1);
  expect(user).toMatchObject({ m_ids: 'row', m_avatar: 3, m_rating: 100, m_grating: 4, m_online: true });
  expect(cache.addChat('5', 'Ann', 'vip', 0)).toMatchObject({ m_ids: '', m_vuid: 'vk1', m_online: false });
  expect(cache.isOnline('5')).toBe(user);
});

test('every hour old heavy data goes, with the players of whom nothing else is known', () => {
  const onlyStat = cache.addStatGame('1', '<games/>');
  cache.addNick('2', 'Ann');
  cache.addStatGame('2', '<games/>');
  vi.advanceTimersByTime(55 * MINUTE);
  const fresh = cache.addStatGame('3', '<games/>');
  vi.advanceTimersByTime(5 * MINUTE);
  expect(cache.isNick('2')?.m_gamestat).toBeNull();
  expect(cache.isStatGame('3')).toBe(fresh);
  expect(onlyStat?.m_gamestat).toBeNull();
  expect(cache.addStatGame('1', '<games/>')).not.toBe(onlyStat);
});
