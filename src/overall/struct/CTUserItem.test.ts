/*
 * Checks how an owned thing is sorted into gift or club award from its giver and its
 * colon-separated words.
 */
import { expect, test } from 'vitest';
import { CTNode } from '../object/CTNode';
import { CTUserItem } from './CTUserItem';

// A top_day text needs five fields, so four leave a plain thing. In a tournament date only the
// first "." becomes ":", turning 10.30.15 into 10:30.15.
test.each([
  ['0', 'top_day:01.02:durak:1:500', { m_type: 1, m_data: '01.02', m_game: 'durak', m_place: '1', m_amount: '500' }],
  ['', 'top_day:01.02:durak:1', { m_type: 0, m_data: '' }],
  ['0', 'tur:01-02 10.30.15:durak:2', { m_type: 2, m_data: '01-02 10:30.15', m_game: 'durak', m_place: '2' }],
  ['0', 'chm:d:chess:3', { m_type: 3, m_place: '3' }],
  ['0', 'birthday', { m_type: 4 }],
  ['12', 'birthday', { m_type: 0, m_info: 'birthday' }],
])('a thing from %j with the words %j', (from, info, want) => {
  const item = new CTUserItem();
  const node = new CTNode('<item thing="7" id="3"/>');
  node.addAttr('user_from', from);
  node.addAttr(
    'info',
    info.replace(/./g, (char) => `%${char.charCodeAt(0).toString(16)}`),
  );
  expect(item.parseItem(node)).toBe(true);
  expect(item).toMatchObject({ m_id: '7', m_id_item: '3', ...want });
});
