import { expect, test } from 'vitest';
import { CTTableOrder } from './CTTableOrder';
import { CTTableRow } from './CTTableRow';

/** "5:1" is table 5 with one of its two seats taken. */
function tablesOf(...tables: string[]): Map<string, CTTableRow> {
  const rows = tables.map((table) => {
    const [id, players] = table.split(':');
    return Object.assign(new CTTableRow(id), { m_places: 2, m_players: Number(players) });
  });
  return new Map(rows.map((row) => [row.m_id, row]));
}

const ids = (order: CTTableOrder): string => order.rows.map((row) => row.m_id).join(' ');

test('tables that wait for players come first, then the empty ones, then those that nobody can enter', () => {
  const tables = tablesOf('1:2', '2:0', '10:1', '9:1', '3:0', '4:1');
  Object.assign(tables.get('4') ?? {}, { m_closed: true });
  const order = new CTTableOrder();
  order.arrange(tables);
  expect(ids(order)).toBe('9 10 2 3 1 4');
});

test('rows in view keep their places while the others find theirs', () => {
  const tables = tablesOf('1:1', '2:1', '3:1', '4:1', '5:1', '6:0');
  const order = new CTTableOrder();
  order.arrange(tables);
  for (const [id, row] of tablesOf('0:1', '7:0')) tables.set(id, row);
  Object.assign(tables.get('3') ?? {}, { m_players: 2 });
  Object.assign(tables.get('4') ?? {}, { m_gone: true });
  Object.assign(tables.get('5') ?? {}, { m_players: 2 });
  expect(order.arrangeAround(tables, { m_from: 2, m_to: 4 })).toBe(1);
  expect(ids(order)).toBe('0 1 2 3 4 6 7 5');
});

test('nothing comes above the first row of all', () => {
  const tables = tablesOf('5:1', '6:1');
  const order = new CTTableOrder();
  order.arrange(tables);
  for (const [id, row] of tablesOf('1:1')) tables.set(id, row);
  expect(order.arrangeAround(tables, { m_from: 0, m_to: 10 })).toBe(0);
  expect(ids(order)).toBe('5 6 1');
});
