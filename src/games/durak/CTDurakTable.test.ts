import { afterEach, expect, test, vi } from 'vitest';
import { closeTable } from '../sdk/table.fixture';
import { board, openDurak, seat } from './durak.fixture';

afterEach(closeTable);

test.each([
  ['cards="5,18:23"', [5, 18], [null, 23]],
  ['cards=""', [], []],
  ['', [], []],
  ['cards=",5,"', [5], [null]],
])('a board with %s', (cards, attacks, beaten) => {
  const { cmd, table } = openDurak();
  cmd('rd_begin', board(`trump="44" deckcount="23" beatcount="2" ${cards}`));
  expect(table).toMatchObject({ m_trump: 44, m_deckc: 23, m_beatc: 2 });
  expect([table.m_table_cards1, table.m_table_cards2]).toEqual([attacks, beaten]);
});

/** Seat 1 has led 5 against seat 2, whose hand is hidden; the deck holds ten cards. */
function openTrick(seats = 2) {
  const opened = openDurak({ seats });
  opened.cmd('gbegin');
  const hands = [seat(1, { deal: '5,18', game: 'attack="1"' }), seat(2, { deal: '0,0', game: 'defence="1"' })];
  opened.cmd('rd_begin', `${board('trump="44" deckcount="10"')}<users>${hands.join('')}</users>`);
  opened.cmd('tn_make', seat(1, { deal: '18', game: 'attack="1"', turn: 'set="5"' }));
  opened.land();
  return opened;
}

test('a beaten trick leaves the table, and the hands are filled up', () => {
  const { cmd, land, trick, hand, table } = openTrick();
  cmd('tn_make', seat(2, { deal: '0', game: 'defence="1"', turn: 'beat="9" beatcard="5"' }));
  cmd(
    'tn_make',
    seat(2, { deal: '0,0', game: 'attack="1"', turn: 'commit="1" deckcount="8" beatcount="2"' }) +
      seat(1, { deal: '18,31', game: 'defence="1"' }),
  );
  expect([0, 1].map((i) => table.logicPlace(i).m_cards_add)).toEqual([[31], [0]]);
  expect([table.m_table_cards1, table.m_deckc, table.m_beatc, table.m_commit]).toEqual([[], 8, 2, 0]);
  land();
  expect([trick(), hand(0).getCards(), hand(1).countCards()]).toEqual(['', [18, 31], 2]);
});

test('who has beaten all cards hears that the next turn is theirs too', async () => {
  const { cmd, heard } = openDurak();
  const offer = (turn: string): void => cmd('tn_offer', seat(1, { game: 'timer="yes"', turn }));
  cmd('rd_begin', `${board('trump="44" deckcount="0"')}<users>${seat(1, { deal: '5,18,9' })}</users>`);
  cmd('tn_make', seat(2, { turn: 'set="7"' }));
  offer('beat="7:9"');
  await Promise.resolve();
  cmd('tn_make', seat(1, { deal: '5,18', turn: 'beat="9" beatcard="7" commit="1"' }));
  offer('set="5,18"');
  await Promise.resolve();
  expect(heard().filter((line) => line === 'Your turn')).toHaveLength(2);
});

test.each([
  ['the last card beats', 'beat="9" beatcard="5"', '0,0', 2],
  ['the hand is filled up by more than one card', 'beat="9" beatcard="5"', '0,0,0,0', 4],
])('a hidden hand is right when %s in the message that ends the trick', (_what, turn, deal, count) => {
  const { cmd, land, hand } = openTrick();
  cmd('tn_make', seat(2, { deal, turn: `${turn} commit="1" deckcount="8" beatcount="2"` }));
  land();
  expect(hand(1).countCards()).toBe(count);
});

test('who takes the trick gets its cards and none from the deck', () => {
  const { cmd, land, trick, hand, table } = openTrick();
  cmd(
    'tn_make',
    seat(2, { deal: '0,0,0', game: 'defence="0"', turn: 'beat="0" commit="2" deckcount="9" beatcount="0"' }) +
      seat(1, { deal: '18,31', game: 'attack="1"' }),
  );
  expect(table.logicPlace(1).m_cards_add).toEqual([]);
  land();
  expect([trick(), hand(0).getCards(), hand(1).countCards()]).toEqual(['', [18, 31], 3]);
});

test('a trick that ends in any other way leaves the table too', () => {
  const { cmd, land, trick } = openTrick();
  cmd('tn_make', seat(1, { turn: 'commit="2" deckcount="9" beatcount="0"' }));
  land();
  expect(trick()).toBe('');
});

test.each([
  [2, false],
  [3, true],
])('of %i players one without cards may leave: %s', (seats, free) => {
  const { cmd, table } = openTrick(seats);
  expect(table.isExit()).toBe(false);
  cmd('tn_make', seat(1, { deal: '', turn: 'commit="1" deckcount="0" beatcount="9"' }));
  expect(table.isExit()).toBe(free);
});

test('a game that ended leaves an empty table, and the result waits for the last card', () => {
  vi.useFakeTimers({ now: 1000 });
  const { cmd, land, trick, text } = openTrick();
  cmd('tn_make', seat(2, { deal: '0', turn: 'beat="9" beatcard="5"' }));
  cmd('gend', '<users/>');
  expect(text('vm_cl_layer_modal')).toBe('');
  land();
  expect(trick()).toBe('');
  expect(text('vm_cl_layer_modal')).toContain('Game over');
  vi.useRealTimers();
});
