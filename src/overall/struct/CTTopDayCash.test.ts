/*
 * Checks the cache of daily tops by feeding it built answers and reading back what it still holds.
 * Each test makes its own cache, and a fake clock replaces the real one, so the twenty-minute
 * lifetime passes without waiting.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTNode } from '../object/CTNode';
import { CTTopDayCash } from './CTTopDayCash';

const LAST = '<lastday><usr uid="4" val="9"/></lastday>';

function answer(day: string, users: string, last = LAST, value = 7): CTNode {
  return new CTNode(`<ok><topday date="${day}" code="durak" profit="500" val="${value}">${users}</topday>${last}</ok>`);
}

const USERS = '<usr uid="1" nick="%c0%ed%ed%e0" st="vip" val="50"/><usr uid="2" val="50"/><usr uid="3" val="40"/>';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

test('a complete answer gives both days, the places and the own value', () => {
  const cache = new CTTopDayCash();
  expect(cache.isBadLast('durak')).toBe(true);
  // Player 3 is in the list, so the own value is that entry's 40 and not the 7 sent beside it.
  const top = cache.setData(answer('5.3', USERS), 3);
  expect(top?.m_top.map((entry) => [entry.m_place, entry.m_uid])).toEqual([
    [1, '1'],
    [1, '2'],
    [2, '3'],
  ]);
  expect(top?.m_top[0]).toMatchObject({ m_nick: 'Анна', m_status: 'vip' });
  expect(top).toMatchObject({ m_value: 40, m_day: '5.3', m_profit: 500, m_gid: 'durak' });
  expect(cache.isBadLast('durak')).toBe(false);
});

// The best listed value is 50 and player 77 is not listed: 49 stays, while 50 and 80 are both cut
// to 50 - 1 = 49.
test.each([
  [49, 49],
  [50, 49],
  [80, 49],
])('who is not in the list has less than its best: %i counts as %i', (value, shown) => {
  expect(new CTTopDayCash().setData(answer('5.3', USERS, LAST, value), 77)?.m_value).toBe(shown);
});

test('without yesterday nothing is complete', () => {
  expect(new CTTopDayCash().setData(answer('5.3', USERS, ''), 1)).toBeNull();
});

test('what is known counts for twenty minutes', () => {
  const cache = new CTTopDayCash();
  cache.setData(answer('5.3', USERS), 1);
  // The age is compared with "greater than", so exactly 1,200,000 ms still counts and one more
  // millisecond ends it.
  vi.advanceTimersByTime(1_200_000);
  expect(cache.isTop('durak')).not.toBeNull();
  vi.advanceTimersByTime(1);
  expect(cache.isTop('durak')).toBeNull();
});

test.each([
  ['another game tells of it', new CTNode('<ok><topday date="6.3" code="chess"/></ok>')],
  ['an answer lacks yesterday', answer('6.3', USERS, '')],
])('a new day drops both lists of the old one, so that both are asked for: %s', (_name, news) => {
  const cache = new CTTopDayCash();
  cache.setData(answer('5.3', USERS), 1);
  cache.setData(news, 1);
  // The order matters for the chess case: isTop notices that 5.3 is no longer the current day and
  // drops the lists, and only then does isBadLast report true.
  expect([cache.isTop('durak'), cache.isBadLast('durak')]).toEqual([null, true]);
});
