import { afterEach, expect, test } from 'vitest';
import { seat } from '../cards/cardGame.fixture';
import { closeTable } from '../sdk/table.fixture';
import { data, openThousand, running } from './thousand.fixture';

afterEach(closeTable);

const CLIMB = 'A climb to the barrel. Two cannot share it';
const HAND = '8,50,51';
const PLAY = running(data('state="play"'), { deal: HAND, game: 'cboch="1"' }, { deal: '0,0,0' }, { deal: '0,0,0' });

function offerCards(phone = false) {
  const table = openThousand(PLAY, phone);
  table.cmd('tn_offer', seat(1, { deal: HAND, turn: 'state="play" cards="50,51"' }));
  return table;
}

test.each([
  [false, ['K♥']],
  [true, ['Q♥', 'K♥', 'K♥']],
])('on a phone: %s, %j plays the king, and a refusal brings it back', (phone, presses) => {
  const { press, offered, host, land, trick, hands, refuse } = offerCards(phone);
  press(...presses);
  land();
  expect(host.sent).toEqual([expect.stringContaining('<turn state="play" card="51" place="1"')]);
  expect([trick(), offered()]).toEqual(['51 |  | ', []]);
  refuse();
  land();
  expect([trick(), hands(), offered()]).toEqual([' |  | ', `${HAND} | 0,0,0 | 0,0,0`, ['Q♥', 'K♥']]);
});

test.each([[[]], [['Q♥']], [['K♥']]])('after presses on %j the reported king lies on the table', (presses) => {
  const { press, cmd, land, trick, hands, offered } = offerCards();
  press(...presses);
  cmd('tn_make', seat(1, { deal: '8,50', turn: 'state="play" card="51"' }));
  land();
  expect([trick(), hands(), offered()]).toEqual(['51 |  | ', '8,50 | 0,0,0 | 0,0,0', []]);
});

test.each([
  ['card="37" marriage="1"', '♦', 'Marriage in diamonds: 80'],
  ['card="39" marriage="1" isace="1"', '', 'Marriage of aces: 200'],
])('%s is told until its trick is taken', (turn, suit, note) => {
  const { cmd, land, sign, text, each, trick } = openThousand(PLAY);
  cmd('tn_make', seat(2, { deal: '0,0', game: 'sround="80"', turn: `state="play" ${turn}` }));
  land();
  expect([sign(), text('eo_txt_mariage'), each('eo_rscore')]).toEqual([suit, note, ['', '80', '']]);
  cmd('tn_make', seat(3, { game: 'bank="1" vsat="1" sround="13"', turn: 'state="play" card="35" clear="1"' }));
  cmd('tn_make', seat(3, { game: 'bank="1" vsat="1" sround="13"', turn: 'state="play" card="9"' }));
  land();
  expect([sign(), text('eo_txt_mariage'), each('eo_rscore'), trick()]).toEqual([suit, '', ['', '80', '13'], ' |  | 9']);
});

test.each([
  ['state="setbet" bet="120" write="1"', 'Written off', [1]],
  ['state="setbet" bet="120"', '', []],
  ['state="redeal" set="1"', 'Redeal', [1]],
  ['state="redeal" set="0"', '', []],
])('the turn %s says "%s"', (turn, message, outlined) => {
  const { cmd, text, marked, heard } = openThousand(PLAY);
  cmd('tn_make', seat(2, { turn }));
  expect([text('eo_message'), marked('eo_contur_pos')]).toEqual([message, outlined]);
  expect(heard().at(-1)).toBe(message ? `N2: ${message}` : { setbet: 'N2: 120' }[turn.slice(7, 13)]);
});

test.each([
  [1, 'cboch="1"', '', ''],
  [1, 'cboch="2"', CLIMB, ''],
  [2, 'two_boch="1"', CLIMB, ''],
  [1, 'samosval="1"', '', 'Dump: 555 becomes 0'],
  [1, 'samosval="1" spalk="120"', '', 'Three sticks: −120'],
  [2, 'samosval="1" spalk="120"', '', ''],
])('the end of a deal for seat %i with %s says "%s" and "%s", while the pause lasts', (id, game, message, note) => {
  const { cmd, text, marked, view } = openThousand(PLAY);
  const said = () => [text('eo_message'), text('eo_txt_mariage'), marked('eo_contur_pos')];
  cmd('rd_end', seat(id, { game }));
  expect(said()).toEqual([message, note, message ? [id - 1] : []]);
  view.onGameContinue();
  expect(said()).toEqual(['', note, []]);
  cmd('rd_begin');
  expect(said()).toEqual(['', '', []]);
});

test('a seat that has written off is not outlined any more when another one climbs to the barrel', () => {
  const { cmd, text, marked } = openThousand(PLAY);
  cmd('tn_make', seat(1, { turn: 'state="setbet" write="1"' }));
  expect(marked('eo_contur_pos')).toEqual([0]);
  cmd('rd_end', seat(1, { game: '' }) + seat(2, { game: 'cboch="1" isboch="1"' }));
  expect([text('eo_message'), marked('eo_contur_pos')]).toEqual([CLIMB, [1]]);
});

test('the end of a deal locks the hand and shows the nines of a redeal', () => {
  const { cmd, hands, offered } = offerCards();
  cmd('rd_end', seat(1, { deal: '' }) + seat(2, { deal: '', cards: 'redeal="8,21,34"' }));
  expect([hands(), offered()]).toEqual([`${HAND} | 8,21,34 | 0,0,0`, []]);
});
