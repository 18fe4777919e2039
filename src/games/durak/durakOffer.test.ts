import { afterEach, expect, test } from 'vitest';
import { closeTable } from '../sdk/table.fixture';
import { CTDurakPlace } from './CTDurakPlace';
import { openDurak, seat } from './durak.fixture';

afterEach(closeTable);

const { STATE_SET, STATE_BEAT, STATE_MOVE, STATE_ADD } = CTDurakPlace;

/** The own seat after it was offered a turn. */
function offer(turn: string): CTDurakPlace {
  const { cmd, table } = openDurak();
  cmd('tn_offer', seat(1, { deal: '5,18,31,9', turn }));
  return table.logicPlace(0);
}

test.each([
  ['set="5,18;31" maxset="2"', STATE_SET, { m_grups: [[5, 18], [31]], m_sets: [5, 18, 31], m_maxset: 2 }],
  ['beat="5:20,21;7;6:20" move="18"', STATE_BEAT | STATE_MOVE, { m_cardbeats: [20, 21, 20], m_moves: [18] }],
  ['add="9"', STATE_ADD, { m_adds: [9] }],
  ['add="0"', STATE_ADD, { m_adds: [] }],
])('the offer %s gives the state %i', (turn, state, lists) => {
  expect(offer(turn)).toMatchObject({ m_state: state, ...lists });
});

test('a card beats what the offer names beside it, as long as there is something to beat', () => {
  const place = offer('beat="5:20,21;6:20"');
  expect([20, 21, 9].map((card) => place.getBeatsCards(card))).toEqual([[5, 6], [5], null]);
  place.m_state = STATE_ADD;
  expect(place.getBeatsCards(20)).toBeNull();
});

test.each([
  [3, STATE_ADD, [18, 31]],
  [1, STATE_SET, []],
])('of a lead with room for %i cards the rest of the rank follows', (maxset, state, adds) => {
  const place = offer(`set="5;18;31;9" maxset="${maxset}"`);
  place.setToAdds(5);
  expect([place.m_state, place.m_adds]).toEqual([state, adds]);
});
