import { expect, test } from 'vitest';
import { CVPokerTexasGame } from '../pokers_texas/CVPokerTexasGame';
import { pokerTables, seat } from './poker.fixture';

const open = await pokerTables(CVPokerTexasGame);

test('a hand of poker is heard from the deal to the showdown, and read with chips and bets', () => {
  const { deal, state, cmd, land, read, heard } = open();
  deal();
  land();
  expect(read()).toEqual([
    'Pot: 30',
    'Your cards: ace of spades, king of spades',
    'You: chips 990, bet 10, dealer, Pair',
    'N2: 2 cards, chips 980, bet 20',
  ]);
  cmd('tn_make', seat(2, 'bet="60" allbet="80"', undefined, 'action="raise"'));
  const winner = seat(2, 'stat="allin" win="200" bet="0"', 'deal="21,34" combs="9"');
  state('state="finish" round="2" bank="200" pot="200" table_cards="51,19,27"', winner);
  land();
  expect(heard()).toEqual([
    'Your cards: ace of spades, king of spades',
    'N2: Raise 60',
    'On the table: king of hearts, 7 of clubs, 2 of diamonds',
    'You: ace of spades, king of spades, Pair',
    'N2: 9 of clubs, 9 of diamonds, Pair, won 200',
  ]);
});

test('a folded hand is not heard at the showdown', () => {
  const { deal, state, land, heard } = open();
  deal();
  state('state="finish" round="2" bank="30" pot="30"', seat(1, 'stat="fold" bet="0"'), seat(2, 'win="30" bet="0"'));
  land();
  expect(heard()).toEqual(['Your cards: ace of spades, king of spades', 'N2: won 30']);
});

test('after an all-in the board is heard and read group by group, as its cards come', async () => {
  const { deal, state, read, heard } = open();
  deal();
  await expect.poll(() => read()[0]).toBe('Pot: 30');
  const winner = seat(2, 'stat="allin" win="200" bet="0"', 'deal="21,34" combs="9"');
  state('state="finish" round="4" bank="200" pot="200" table_cards="51,19,27,28,29"', winner);
  const board = 'On the table: king of hearts, 7 of clubs, 2 of diamonds';
  await expect.poll(() => heard().at(-1)).toBe(board);
  await expect.poll(() => read()[0]).toBe(board);
  await expect.poll(() => heard().at(-1), { timeout: 5000 }).toBe(`${board}, 3 of diamonds`);
});

test('the clock of somebody who sits out is no turn', () => {
  const { cmd, land, read } = open();
  for (const id of [1, 2]) cmd('tn_make', seat(id, 'stat="outgame" time="60"', undefined, 'action="in_wait"'));
  land();
  expect(read()).toEqual([]);
});
