import { afterEach, expect, test, vi } from 'vitest';
import { closeTable } from '../sdk/table.fixture';
import { backs, openDebertz, running, seat } from './debertz.fixture';

afterEach(closeTable);

const SIX = '6,9,13,19,24,25';
const NINE = '6,9,13,19,24,25,32,33,45';

function beginRound(uid = 1) {
  const table = openDebertz({ uid });
  const seats = seat(1, { deal: uid === 1 ? SIX : backs(6), game: 'score="120"' }) + seat(2, { deal: backs(6) });
  table.cmd('gbegin');
  table.cmd('rd_begin', `<game><debertz state="trump" trump="0" card_open="26"/></game><users>${seats}</users>`);
  return table;
}

test.each([
  [1, NINE, '6,9,13,24,25,26,32,33,45', '6,9,13,24,25,26,32,33,45'],
  [9, backs(9), backs(9), backs(9)],
])('player %i sees both deals and the exchange, also when all is told at once', (uid, nine, exchanged, want) => {
  const { cmd, land, hands, middle, text, view } = beginRound(uid);
  expect(text('eo_text_hint')).toContain('Choosing trumps');
  const named = 'action="suit" suit="2" newstate="replace" card_fres="52"';
  cmd(
    'tn_make',
    seat(1, { deal: nine, game: 'stat="vist"' }) + seat(2, { deal: backs(9), game: 'stat="game"', turn: named }),
  );
  expect(['eo_stat_0', 'eo_stat_1', 'vm_cl_layer_swim'].map(text)).toEqual(['Defender', 'Declarer', 'I name clubs']);
  expect(text('eo_text_hint')).toContain('seven of trumps');
  cmd('tn_make', seat(1, { deal: exchanged, turn: 'action="replace" replace="19" newstate="drawing"' }));
  land();
  expect([hands(), middle(), text('eo_text_hint')]).toEqual([`${want} | ${backs(9)}`, ['19', '52', '♣'], '']);
  expect([view.m_replace_got.getCards(), view.getLayerAnim().children.length]).toEqual([[], 0]);
});

test('a redeal during the first deal ends with the new hands and the new open card', () => {
  const { cmd, land, hands, middle, table } = beginRound();
  const pass = 'action="suit" suit="0" redeal="1" card_open="50" newstate="drawing"';
  cmd('tn_make', seat(1, { deal: '7,8,10,11,12,20' }) + seat(2, { deal: backs(6), turn: pass }));
  expect(hands()).toBe(' | ');
  land();
  expect([hands(), middle()]).toEqual([`7,8,10,11,12,20 | ${backs(6)}`, ['50', '', '']]);
  expect(table).toMatchObject({ m_gstate: 'trump' });
});

test.each([
  ['trump', 6, 13, ['26', '', ''], ' |  | '],
  ['replace', 9, 4, ['26', '52', '♣'], ' |  | '],
  ['replace', 6, 13, ['26', '52', '♣'], ' |  | '],
  ['drawing', 3, 4, ['26', '52', '♣'], ' | 7 | 8'],
  ['voting', 3, 4, ['26', '52', '♣'], ' | 7 | 8'],
  ['', 0, 32, ['', '', ''], ' |  | '],
])('back in the phase "%s" with hands of %i, the deck has %i cards', (state, count, deck, want, cards) => {
  const hand = { deal: backs(count) };
  const { view, reload, middle, trick } = openDebertz(
    running(
      'state="drawing" trump="1" card_open="9" card_fres="10" table_cards="20,21"',
      hand,
      { game: 'turn="1"' },
      hand,
    ),
  );
  const setCount = vi.spyOn(view.m_deck, 'setCount');
  const round = `state="${state}" trump="2" card_open="26" card_fres="52" table_cards="7,8"`;
  reload(running(round, { ...hand, game: 'turn="1"' }, hand, hand));
  expect([setCount.mock.lastCall, middle(), trick()]).toEqual([[deck], want, cards]);
});

test('a state without a trick empties the places of the old one, and keeps what it does not name', () => {
  const { reload, middle, trick } = openDebertz(
    running('state="drawing" trump="1" card_open="9" card_fres="10" table_cards="20"', {}, { game: 'turn="1"' }),
  );
  expect(trick()).toBe('20 | ');
  reload(running('state="drawing"', {}, {}));
  expect([trick(), middle()]).toEqual([' | ', ['9', '10', '♠']]);
});

test('a trick goes to its taker, the runs of another seat count with it, and the next lead stays, with its bella', () => {
  const { cmd, land, trick, text } = openDebertz(
    running('state="drawing" trump="2"', { deal: '13,7' }, { deal: '0,0' }),
  );
  cmd('tn_make', seat(1, { deal: '7', turn: 'action="set_card" set_card="13"' }));
  const closing = 'action="set_card" set_card="24" clear_table="1"';
  cmd(
    'tn_make',
    seat(1, { game: 'sr="20"' }) + seat(2, { deal: '0', game: 'bank="1" vsat="1" sr="14"', turn: closing }),
  );
  expect(text('eo_rscore_1')).toBe('');
  const bella = 'action="set_card" set_card="8" bella="1"';
  cmd('tn_make', seat(2, { deal: '', game: 'vsat="1" sr="34"', turn: bella }));
  land();
  expect([trick(), ...['eo_rscore_0', 'eo_rscore_1', 'eo_vsatka_list_1'].map(text)]).toEqual([' | 8', '20', '34', '1']);
});

test("the round's end shows the score of the last turn, a bait and the fines; the next game begins clean", () => {
  const { cmd, land, text, hands } = beginRound();
  cmd('tn_make', seat(1, { game: 'score="-80" bd="1"' }));
  expect(text('eo_score_0')).toBe('120');
  cmd('rd_end', `<users>${seat(1, { game: 'score="999" bd="1" fbd="1" flg="1"' })}</users>`);
  expect([text('eo_score_0'), text('vm_cl_layer_swim')]).toEqual([
    '-80',
    'Fined for a third bait. Fined for taking no trick.',
  ]);
  expect(text('eo_text_hint')).toMatch(/^Bait! N1 /);
  cmd('gbegin');
  land();
  expect([hands(), text('eo_text_hint')]).toEqual([' | ', '']);
});

test('who listens hears the hand, both deals, the combinations as they are shown, and how the round ends', () => {
  const { cmd, land, heard } = beginRound();
  const tell = (...seats: string[]): string[] => {
    const known = heard().length;
    cmd('tn_make', seats.join(''));
    land();
    return heard().slice(known);
  };
  land();
  const hand = '7 of spades, 10 of spades, ace of spades, 7 of clubs, queen of clubs, king of clubs';
  expect(heard()).toEqual([`Your cards: ${hand}`, 'Under the deck: ace of clubs']);
  const named = 'action="suit" suit="2" newstate="drawing" card_fres="52"';
  const own = 'ct="25" bella="1"';
  expect(tell(seat(1, { deal: NINE, cards: own }), seat(2, { deal: backs(9), turn: named }))).toEqual([
    'N2: I name clubs',
    'From the deck: 7 of diamonds, 8 of diamonds, 7 of hearts',
    'Out of play: ace of hearts',
    'tierce\u00a0+20, king of clubs, bella\u00a0+20',
  ]);
  const card = 'action="set_card" set_card="51"';
  const seats = [
    seat(1, { deal: NINE, cards: own, game: 'score="120"' }),
    seat(2, { deal: backs(8), cards: 'ct="0"', turn: card }),
  ];
  expect(tell(...seats)).toEqual(['N2: king of hearts', 'N2: tierce\u00a0+20']);
  expect(tell(...seats.slice(0, 1))).toEqual([]);
  cmd('rd_end', seat(1) + seat(2));
  land();
  expect(heard().at(-1)).toBe('The round is over. You: score 120. N2: score 0');
});

test('the first card is told as a turn of its own to who was asked for the seven before', async () => {
  const { cmd, heard } = openDebertz(running('state="replace" card_open="33"', { deal: '32,45' }, { deal: '0,0' }));
  cmd('tn_offer', seat(1, { turn: 'actions="replace" replace="1"' }));
  await expect.poll(heard).toEqual(['Your turn']);
  cmd('tn_make', seat(1, { deal: '33,45', turn: 'action="replace" replace="32" newstate="drawing"' }));
  cmd('tn_offer', seat(1, { deal: '33,45', turn: 'actions="set_card" set_card="33,45"' }));
  await expect.poll(heard).toEqual(['Your turn', 'Your turn']);
});

test('the first card is told as a turn of its own to who has just named trumps', async () => {
  const { cmd, heard } = beginRound();
  const turns = (): number => heard().filter((line) => line === 'Your turn').length;
  cmd('tn_offer', seat(1, { turn: 'actions="suit" suit="0,2"' }));
  await expect.poll(turns).toBe(1);
  const named = seat(1, { deal: NINE, turn: 'action="suit" suit="2" newstate="drawing" card_fres="52"' });
  cmd('tn_make', named + seat(2, { deal: backs(9) }));
  cmd('tn_offer', seat(1, { turn: 'actions="set_card" set_card="6,9"' }));
  await expect.poll(turns).toBe(2);
});
