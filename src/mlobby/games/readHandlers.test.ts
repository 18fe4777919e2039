import { expect, test } from 'vitest';
import { readHandlers } from './readHandlers';

const DURAK = `<Handler id="durak" seetabs="1" filtrs="cards,"><convention>
  <param id="places" name="seats" default="2x"><v set="2" name="two"/><w set="4" name="four" add_mask="p4"/></param>
  <param id="bet" formul="formul_code_bet" default="x"/></convention>
  <rooms><room id="2" maska="a"/><room id="1"/><room id="2" maska="b"/></rooms></Handler>`;
const GROUP = '<title id="nardi"><handler id="nardik"/><handler id="nardid"/></title>';
const FILE = `<data><sorts><sort id="default" arr="nardi,,durak"/><sort arr="x"/></sorts><handlers>${DURAK}${GROUP}</handlers></data>`;

test('games stand alone or in groups, in the order of the file', () => {
  const { titles, handlers, sorts, filtrs } = readHandlers(FILE, () => null);
  expect(titles.map((title) => [title.m_name, title.m_type, title.getHandlers().length])).toEqual([
    ['durak', 0, 1],
    ['nardi', 1, 2],
  ]);
  expect([...handlers.keys()]).toEqual(['durak', 'nardik', 'nardid']);
  expect([...sorts]).toEqual([['default', ['nardi', '', 'durak']]]);
  expect(filtrs.size).toBe(0);
});

test('a game tells its parameters with their choices, and the rooms known in advance', () => {
  const game = readHandlers(FILE, () => null).handlers.get('durak');
  expect(game?.m_fseetables).toBe(true);
  expect(game?.m_convention).toMatchObject([
    { m_id: 'places', m_default: 2, m_values: [{ m_set: '2' }, { m_set: '4', m_add_mask: 'p4' }] },
    { m_id: 'bet', m_default: 0, m_formul: 'formul_code_bet', m_values: [] },
  ]);
  expect(game?.m_rooms.map((room) => [room.m_id, room.m_maska, room.m_handle === game])).toEqual([
    [2, 'b', true],
    [1, '', true],
  ]);
});

test.each([
  [3, 3],
  ['4', 4],
  [5, 1],
  [0, 1],
  ['x', 1],
  [undefined, 1],
])('the saved room %j opens room %i', (saved, room) => {
  const { titles } = readHandlers(FILE, (name) => (name === 'durak' ? saved : 2));
  expect(titles.map((title) => title.m_cur_room_id)).toEqual([room, 1]);
});

test.each([
  ['no games', '<data/>', SyntaxError],
  ['something else among the games', '<data><handlers><game id="a"/></handlers></data>', SyntaxError],
  ['something else in a group', '<data><handlers><title id="a"><title id="b"/></title></handlers></data>', SyntaxError],
  ['an empty list', '<data><handlers/></data>', 'nothing in'],
  ['an empty group', '<data><handlers><title id="a"/></handlers></data>', 'nothing in'],
  ['rooms without a room', '<data><handlers><handler id="a"><rooms/></handler></handlers></data>', 'no room'],
])('a file with %s is refused', (_, text, error) => {
  expect(() => readHandlers(text, () => null)).toThrow(error);
});
