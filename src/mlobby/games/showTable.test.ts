import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTTableData } from '../../overall/struct/games/CTTableData';
import { findFriends } from './showTable';

beforeEach(() => {
  vi.spyOn(CElementsConst, 'isFriend').mockImplementation((uid) => String(uid) === '1');
  vi.spyOn(CElementsConst, 'isFriendsSoc').mockImplementation((vid) => vid === 'vk2');
});

afterEach(() => vi.restoreAllMocks());

test.each([
  ['a friend plays, who watches does not matter', '2;1,3;,;;4;vk2', [true, false]],
  ['a friend of the network plays, a friend watches', '2;4;vk2;;1;', [true, true]],
  ['a friend of the network watches', '2;3;;;5,4;,vk2', [false, true]],
  ['strangers', '2;3;vk3;;4;', [false, false]],
])('%s', (_name, vars, want) => {
  const table = new CTTableData();
  table.parseVars(vars);
  const { friend, social } = findFriends(table);
  expect([friend, social]).toEqual(want);
});
