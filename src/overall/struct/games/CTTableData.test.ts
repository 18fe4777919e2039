/*
 * Checks that parseVars turns a table's description into fields, leaves nothing of an earlier
 * description, and bounds numbers and lists that are out of proportion.
 */
import { expect, test } from 'vitest';
import { CTTableData } from './CTTableData';

test('a table is read from its fields', () => {
  const table = new CTTableData();
  table.parseVars('4;77:2,78,79:0;vk1,,;90;81,82;vk8,;10;1;0;1;30;600');
  // Player 78 has no grade and gets 1, while the explicit 0 of player 79 stays 0.
  expect(table).toMatchObject({
    m_placeCount: 4,
    m_players: ['77', '78', '79'],
    m_grates: [2, 1, 0],
    m_players_v: ['vk1', '', ''],
    m_exiters: ['90'],
    m_spectators: ['81', '82'],
    m_spectators_v: ['vk8', ''],
    m_bet: 10,
    m_private: true,
    m_closed: false,
    m_hasSpectators: true,
    m_timeTurn: 30,
    m_timeRound: 600,
  });
});

test('a later description replaces all lists, missing fields are empty', () => {
  const table = new CTTableData();
  table.parseVars('4;77;;90;81;;10;1;1;1;30;600');
  // The text ends after field 2, so the bet of 10 is reset as well.
  table.parseVars('4;;');
  expect(table).toMatchObject({ m_players: [], m_exiters: [], m_spectators: [], m_bet: 0, m_private: false });
});

test.each([
  ['1000000', 12],
  ['-5', 0],
])('%s seats and endless lists are bounded', (places, want) => {
  const table = new CTTableData();
  const many = '7,'.repeat(10_000);
  // Each list names 7 ten thousand times; split stops at 12 for players and exiters, at 500 for
  // spectators.
  table.parseVars(`${places};${many};;${many};${many}`);
  const lengths = [table.m_players, table.m_exiters, table.m_spectators].map((list) => list.length);
  expect([table.m_placeCount, ...lengths]).toEqual([want, 12, 12, 500]);
});
