import { afterEach, expect, test } from 'vitest';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTTimerEvent } from '../../overall/events/CTTimerEvent';
import { backs, findShown, seat } from '../cards/cardGame.fixture';
import { closeTable } from '../sdk/table.fixture';
import { board, openBura, running } from './bkozel.fixture';

afterEach(closeTable);

const TAKER = 'bank="1" vsat="1" sround="11"';

test.each([
  ['with the last play', '', 'deal="20"'],
  ['before the last play', seat(1, { turn: 'set="5" deal="20"' }), ''],
])('a trick lies until all have drawn the cards that stand %s', (_name, before, deal) => {
  const { cmd, land, hands, trick, text, view } = openBura();
  cmd('tn_make', seat(3, { turn: 'set="13"' }));
  if (!before) cmd('tn_make', seat(1, { turn: 'set="5"' }));
  const last = seat(2, { deal: backs(4), turn: `set="31" beat="1" cl="1" ${deal}`, game: TAKER });
  const seen: string[] = [];
  const pause = view.addPause.bind(view);
  view.addPause = (time) => {
    view.addStep(() => seen.push(hands(), trick(), text('eo_rscore_1')));
    pause(time);
  };
  cmd('tn_make', before + last + seat(1, { deal: '6,18,52,20' }) + seat(3, { deal: backs(4) }));
  land();
  expect(seen).toEqual(['6,18,20,52 | 0,0,0,0 | 0,0,0,0', '~13 | ~5 | 31', '']);
  expect([trick(), text('eo_rscore_1'), text('eo_vsatka_list_1')]).toEqual([' |  | ', '11', '1']);
});

test('an own play that does not beat leaves the hand and lands face down', () => {
  const { cmd, offer, press, land, hands, trick } = openBura();
  cmd('tn_make', seat(3, { turn: 'set="12,13"' }));
  offer('ctadd="2"');
  land();
  press('6♠', '6♣', 'Play (1)');
  cmd('tn_make', seat(1, { turn: 'set="0,0"' }));
  land();
  expect([hands(), trick()]).toEqual(['6,52 | 0,0,0,0 | 0,0', '12,13 | ~0,0 | ']);
});

test.each([
  ['nothing', []],
  ['other cards', ['6♠', '6♣', 'Play (1)']],
])('the cards that the server lays face down leave the own hand, when the player has sent %s', (_name, presses) => {
  const { cmd, offer, press, land, hands } = openBura();
  cmd('tn_make', seat(3, { turn: 'set="12,13"' }));
  offer('ctadd="2"');
  land();
  press(...presses);
  cmd('tn_make', seat(1, { deal: '5,18', turn: 'set="0,0"' }));
  land();
  expect(hands()).toMatch(/^5,18 /);
});

test('a play that the server made first counts, not the one that was sent too late', () => {
  const { cmd, offer, press, land, hands } = openBura();
  offer('set="5,6;18;52"');
  press('A♥', 'Play (1)');
  cmd('tn_make', seat(1, { turn: 'set="5"' }));
  land();
  expect(hands()).toMatch(/^6,18,52 /);
});

test.each([
  [1, 'Bura'],
  [2, 'Molodka'],
  [3, 'Four ends'],
  [4, 'Moscow'],
  [5, ''],
])('combination %i is named "%s" until its trick is taken', (code, name) => {
  const { cmd, land, text } = openBura(running('', { deal: '5,6,18,52' }, { deal: backs(4) }));
  cmd('tn_make', seat(2, { turn: `tcomb="${code}" set="9,22,35,48"`, game: TAKER }));
  land();
  expect(text('eo_txt_mariage')).toBe(name);
  cmd('tn_make', seat(1, { turn: 'set="5,6,18,52" cl="1"' }));
  land();
  expect(text('eo_txt_mariage')).toBe('');
});

test('a seat that may only declare has no light', () => {
  const { cmd } = openBura();
  cmd('tn_offer', seat(2, { turn: '' }) + seat(3, { turn: 'que="1"' }));
  expect([1, 2].map((pos) => findShown(`.eo_light .eo_light_${pos}`).length)).toEqual([1, 0]);
});

test('a whole state shows the trick as it was seen, and nothing of an earlier one', () => {
  const { reload, cmd, land, trick, sign, text } = openBura();
  const seats = [{ deal: '5', game: `${TAKER} score="4"` }, { deal: '0' }, { deal: '0' }];
  reload(running('cards="12;0" trump="52"', ...seats));
  expect([trick(), sign(), text('eo_score_0'), text('eo_rscore_0')]).toEqual(['12 | ~0 | ', '♥', '4', '11']);
  cmd('tn_make', seat(3, { turn: 'set="13" beat="1"' }));
  land();
  expect(trick()).toBe('~12 | ~0 | 13');
  reload(running('cards="13,26,39,52" tcomb="4"', ...seats));
  expect([trick(), text('eo_txt_mariage')]).toEqual(['13,26,39,52 |  | ', 'Moscow']);
  reload(running('', ...seats));
  expect([trick(), text('eo_txt_mariage')]).toEqual([' |  | ', '']);
});

test('a card that is reported during the deal, or that the hand lacks, still reaches the table', () => {
  const { cmd, land, hands, trick, sign } = openBura();
  const dealt = seat(1, { deal: '5,6,7,8' }) + seat(2, { deal: backs(4) }) + seat(3, { deal: backs(4) });
  cmd('rd_begin', `<game>${board('trump="13" decknum="24"')}</game><users>${dealt}</users>`);
  cmd('tn_make', seat(1, { turn: 'set="40"' }) + seat(2, { turn: 'set="41" beat="1"' }));
  land();
  expect([hands(), trick(), sign()]).toEqual(['5,6,7,8 | 0,0,0 | 0,0,0,0', '~40 | 41 | ', '♠']);
});

test('the end of a round writes the score and keeps the points; a closed table leaves no clock', () => {
  const { cmd, text } = openBura(running('', { game: TAKER }, {}));
  cmd('rd_end', seat(1, { game: 'score="4"' }));
  expect([text('eo_score_0'), text('eo_rscore_0')]).toEqual(['4', '11']);
  cmd('tn_offer', seat(1, { turn: 'ctadd="1"' }));
  closeTable();
  expect(CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER)).toBe(false);
});

test('a watcher sees backs being drawn, and no check box', () => {
  const { cmd, land, hands } = openBura({ ...running('', { deal: '0,0' }, { deal: '0,0' }), uid: 9 });
  cmd('tn_make', seat(1, { turn: 'set="5"' }));
  cmd('tn_make', seat(1, { deal: '0,0', game: TAKER }) + seat(2, { deal: '0,0', turn: 'set="0" cl="1" deal="0"' }));
  land();
  expect([hands(), findShown('.oe_auto_turn')]).toEqual(['0,0 | 0,0', []]);
});

test('who listens hears who takes a trick, then the drawn card', () => {
  const { cmd, land, heard } = openBura();
  const last = 'set="0" cl="1" deal="31"';
  cmd('tn_make', seat(2, { turn: 'set="13"' }));
  cmd('tn_make', seat(1, { deal: '6,18,31,52' }) + seat(2, { game: 'bank="1"' }) + seat(3, { turn: last }));
  land();
  expect(heard()).toEqual([
    'N2: ace of spades',
    'N3: 1 closed card',
    'The trick goes to: N2',
    'From the deck: 6 of diamonds',
  ]);
});

test('who listens hears which combination can be declared, and the points of the round that ends the game', () => {
  const { cmd, offer, land, heard } = openBura();
  offer('tcomb="4" comb="5,6,18,52"');
  cmd('tn_make', seat(2, { turn: 'set="13"' }));
  cmd('tn_make', seat(1, { game: TAKER, turn: 'set="0"' }) + seat(3, { turn: 'set="0" cl="1"' }));
  cmd('rd_end', seat(1, { game: 'score="0"' }) + seat(2, { game: 'score="12"' }) + seat(3, { game: 'score="6"' }));
  cmd('gend');
  land();
  expect([heard()[0], heard().at(-1)]).toEqual([
    'You can declare: Moscow',
    'The round is over. You: 1 trick, 11 points, score 0. N2: score 12. N3: score 6',
  ]);
});

test('who listens reads the plays of a trick with their players, in the order of play', () => {
  const { cmd, offer, land, read } = openBura();
  cmd('tn_make', seat(2, { turn: 'set="12,13"' }));
  cmd('tn_make', seat(3, { turn: 'set="0,0"' }));
  offer('ctadd="2"');
  land();
  expect(read()).toContain('On the table: N2 – king of spades + ace of spades, N3 – 2 closed cards');
});

test('who listens reads how many cards are left to draw', () => {
  const { cmd, land, read } = openBura();
  land();
  expect(read()).toContain('24 cards in the deck');
  cmd('tn_make', seat(2, { turn: 'set="13"' }));
  const last = seat(3, { deal: backs(4), turn: 'set="0" cl="1" deal="20"' });
  cmd('tn_make', seat(1, { deal: '5,6,18,20' }) + seat(2, { deal: backs(4), game: TAKER }) + last);
  land();
  expect(read()).toContain('21 cards in the deck');
});

test('a declaration leads the trick, also when another seat was on lead, of whom nothing is heard', () => {
  const { cmd, land, trick, heard } = openBura();
  cmd('tn_make', seat(2, { turn: '' }) + seat(3, { turn: 'tcomb="2" set="9,22,35,48" beat="1"' }));
  cmd('tn_make', seat(1, { turn: 'set="5,6,18,52" beat="1"' }));
  land();
  expect(trick()).toBe('~9,22,35,48 | 5,6,18,52 | ');
  expect(heard()).toEqual(['N3: Molodka, 10 of spades, 10 of clubs, 10 of diamonds, 10 of hearts']);
});
