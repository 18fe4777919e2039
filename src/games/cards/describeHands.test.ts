import { afterEach, expect, test } from 'vitest';
import { openDebertz, running, seat } from '../debertz/debertz.fixture';
import { closeTable } from '../sdk/table.fixture';

afterEach(closeTable);

const ROUND = 'state="drawing" trump="3" card_open="33" card_fres="13"';

test('a trick is read and heard card by card, and then who takes it', () => {
  const own = { deal: '32,45', game: 'score="25"' };
  const { read, heard, cmd, land } = openDebertz(running(ROUND, own, { deal: '0,0', game: 'stat="game"' }));
  cmd('tn_make', seat(2, { deal: '0', game: 'stat="game"', turn: 'action="set_card" set_card="52"' }));
  land();
  expect(read()).toEqual([
    'Under the deck: 8 of diamonds',
    'Out of play: ace of spades',
    'Trumps: diamonds',
    'On the table: N2 – ace of hearts',
    'Your cards: 7 of diamonds, 7 of hearts',
    'You: score 25',
    'N2: 1 card, Declarer',
  ]);
  const last = 'action="set_card" set_card="45" clear_table="1"';
  cmd('tn_make', seat(1, { deal: '32', turn: last }) + seat(2, { deal: '0', game: 'bank="1" vsat="1" sr="11"' }));
  land();
  expect(heard()).toEqual(['N2: ace of hearts', 'The trick goes to: N2']);
  expect(read().at(-1)).toBe('N2: 1 card, 1 trick, 11 points');
});
