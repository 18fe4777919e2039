import { expect, test } from 'vitest';
import { CTTableConst as S } from './CTTableConst';
import { CTTableGame } from './CTTableGame';
import { TestGame } from './table.fixture';

function word(state: number): CTTableGame {
  const table = new CTTableGame(new TestGame());
  table.setState(state);
  return table;
}

test.each([
  ['replaces the offer', S.STATE_OFFER, S.STATE_ACCEPT, S.STATE_ACCEPT],
  ['replaces game and round, keeps the rest', 0x1015, S.STATE_GAME_END, 0x1016],
  ['adds turns to those there', S.STATE_TURN_OFFER, S.STATE_TURN_MAKE, 0x500],
  ['leaves fields alone that it is not given', 0x35, S.STATE_IN_QUESTION, 0x8035],
])('addState %s', (_name, before, state, after) => {
  const table = word(before);
  table.addState(state);
  expect([table.getState(), table.m_stateOld]).toEqual([after, before]);
});

test.each([
  ['an offer takes the question with it', 0x9006, S.STATE_OFFER, 0x6],
  ['any round clears the round', 0x35, S.STATE_ROUND_BEGIN, 0x5],
  ['only the given turns go', 0xf25, S.STATE_TURN_OFFER | S.STATE_TURN_MAKE, 0xa25],
  ['the question alone leaves the offer', 0x9006, S.STATE_IN_QUESTION, 0x1006],
])('delState: %s', (_name, before, state, after) => {
  const table = word(before);
  table.delState(state);
  expect(table.getState()).toBe(after);
});

test.each([
  [0, S.STATE_NONE, true],
  [0x10, S.STATE_NONE, false],
  [0xf25, S.STATE_TURN_OFFER, true],
  [0xa25, S.STATE_TURN_OFFER | S.STATE_OPPONENT_TURN_OFFER, false],
  [0x1f35, S.STATE_GAME_RUN, true],
  [0x35, S.STATE_ROUND_BEGIN, false],
  [0x1006, S.STATE_GAME_END | S.STATE_OFFER, true],
  [0x2006, S.STATE_GAME_END | S.STATE_OFFER, false],
])('a table in state %i: isState(%i) is %j', (before, state, want) => {
  expect(word(before).isState(state)).toBe(want);
});
