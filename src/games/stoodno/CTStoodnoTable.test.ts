import { afterEach, expect, test, vi } from 'vitest';
import { backs, seat } from '../cards/cardGame.fixture';
import { closeTable } from '../sdk/table.fixture';
import { open101, running } from './stoodno.fixture';

afterEach(closeTable);

test('the pile opens behind the deal, and its cards have left the deck', () => {
  const { cmd, land, hands, pile, deck } = open101();
  const dealt = seat(1, { deal: '52,5' }) + seat(2, { deal: backs(26) });
  cmd('rd_begin', `<game><stoodno table_cards="6,7,8,9,10" cdeck="30"/></game><users>${dealt}</users>`);
  expect([hands(), pile()]).toEqual([' | ', '']);
  land();
  expect([hands(), pile(), deck()]).toEqual([`5,52 | ${backs(26)}`, '8,9,10', 3]);
});

test('a queen shows her suit until the next card lies', () => {
  const { cmd, land, hands, pile, sign } = open101();
  cmd('tn_make', seat(2, { deal: '0,0', turn: 'action="set" set_card="24" suit="4"' }));
  land();
  expect([hands(), pile(), sign()]).toEqual(['5,11,18,52 | 0,0', '8,24', '♥']);
  cmd('tn_make', seat(1, { deal: '5,11,18', turn: 'action="set" set_card="52"' }));
  land();
  expect([hands(), pile(), sign()]).toEqual(['5,11,18 | 0,0', '8,24,52', '']);
});

test('a draw is shown and counted once', () => {
  const { cmd, land, hands, deck, drawn } = open101(running('table_cards="8" cdeck="5"', { deal: '5' }, { deal: '0' }));
  cmd('tn_make', seat(2, { deal: backs(3), cards: 'add="0,0"' }));
  cmd('tn_make', seat(1, { turn: 'action="skip"' }));
  land();
  expect([hands(), deck(), drawn()]).toEqual(['5 | 0,0,0', 3, 2]);
});

test('a card that is drawn in the pack of the move is not in the hand before its flight', () => {
  const { cmd, land, hands, view } = open101();
  let before = '';
  vi.spyOn(view, 'setTrumps').mockImplementation(() => {
    before = hands();
  });
  cmd('tn_make', seat(1, { deal: '11,18,52,20', cards: 'add="20"', turn: 'action="set" set_card="5"' }));
  land();
  expect([before, hands()]).toEqual(['11,18,52 | 0,0,0', '11,18,20,52 | 0,0,0']);
});

test('the pile goes into the deck in the middle of a draw', () => {
  const table = open101(running('table_cards="5,6,7,8,9,10" cdeck="2"', { deal: '13' }, { deal: backs(4) }));
  const { cmd, land, hands, pile, deck, view } = table;
  let between = '';
  vi.spyOn(view.m_hand_table, 'setCards').mockImplementationOnce((cards) => {
    between = `${hands()} ${deck()}`;
    view.m_hand_table.setCards(cards);
  });
  cmd('tn_make', seat(2, { deal: backs(7), cards: 'add="0,0,0"' }));
  land();
  expect([between, hands(), pile(), deck()]).toEqual([`13 | ${backs(6)} 0`, `13 | ${backs(7)}`, '10', 4]);
  expect(view.getLayerAnim().children).toHaveLength(0);
});

test('the end of a round shows all hands, the scores of the last report, and the notices', () => {
  const { cmd, land, hands, text } = open101(running('table_cards="8"', { deal: '11' }, { deal: '0' }));
  const last = seat(1, { deal: '', game: 'score="-35"', turn: 'action="set" set_card="11" suit="1" subs="40"' });
  cmd('tn_make', last + seat(2, { game: 'score="0"' }));
  cmd('rd_end', seat(1, { game: 'score="7"' }) + seat(2, { deal: '22', game: 'cls="1"' }));
  land();
  expect([hands(), text('eo_score_0'), text('eo_score_1')]).toEqual([' | 22', '-35', '0']);
  expect(text('vm_cl_layer_swim')).toMatch(/Queen of spades: −40.*Exactly 101/);
});

test('a whole state draws all anew, and no draw of it is shown later', () => {
  const { reload, cmd, land, hands, pile, deck, sign, text, drawn } = open101();
  reload(running('trump="2" cdeck="5"', { deal: '7,6', cards: 'add="6"', game: 'score="40"' }, { deal: '0' }));
  cmd('tn_make', seat(2, { turn: 'action="skip"' }));
  land();
  expect([hands(), pile(), deck(), sign(), text('eo_score_0'), drawn()]).toEqual(['6,7 | 0', '', 5, '♣', '40', 0]);
});

test('who listens hears the open card, each own turn, and with which cards and scores a round ends', () => {
  const { cmd, land, heard } = open101();
  const dealt = seat(1, { deal: '52,5' }) + seat(2, { deal: '0,0' });
  cmd('rd_begin', `<game><stoodno table_cards="9" cdeck="30"/></game><users>${dealt}</users>`);
  land();
  expect(heard()).toEqual(['Your cards: 6 of spades, ace of hearts', 'On the table: 10 of spades']);
  cmd('tn_make', seat(1, { deal: '', turn: 'action="set" set_card="5"' }) + seat(2, { game: 'score="15"' }));
  cmd('rd_end', seat(1) + seat(2, { deal: '22,6' }));
  land();
  expect(heard().at(-1)).toBe('The round is over. You: score 0. N2: 7 of spades, 10 of clubs, score 15');
});

test('who listens hears the own drawn cards by name, and how many another player draws', () => {
  const { cmd, heard } = open101();
  cmd('tn_make', seat(1, { deal: '5,6', cards: 'add="6"' }) + seat(2, { deal: backs(5), cards: 'add="0,0"' }));
  expect(heard()).toEqual(['From the deck: 7 of spades', 'N2: 2 cards from the deck']);
});

test('who listens hears the own cards of a deal that opens no pile, too', () => {
  const { cmd, heard } = open101();
  cmd('rd_begin', `<game><stoodno cdeck="36"/></game><users>${seat(1, { deal: '52,5' })}</users>`);
  expect(heard()).toEqual(['Your cards: 6 of spades, ace of hearts']);
});

test('the own turn is told anew when the next player has missed one', async () => {
  const { cmd, heard, offer } = open101();
  for (const card of [5, 18]) {
    offer(`actions="set" set_card="${card}"`);
    await expect.poll(() => heard().at(-1)).toBe('Your turn');
    cmd('tn_make', seat(1, { deal: '52', turn: `action="set" set_card="${card}"` }));
  }
  expect(heard()).toEqual(['Your turn', 'Your turn']);
});

test('who listens reads how many cards are left to draw', () => {
  const { cmd, land, read } = open101();
  cmd('tn_make', seat(2, { deal: backs(5), cards: 'add="0,0"' }));
  land();
  expect(read()).toContain('18 cards in the deck');
});
