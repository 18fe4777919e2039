import { afterEach, expect, test } from 'vitest';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { closeTable, loadGame, user } from '../sdk/table.fixture';
import { openDebertz, running, seat } from './debertz.fixture';

afterEach(closeTable);

const OFFER = `<users>${seat(1, { turn: 'actions="set_card" set_card="9,12"' })}</users>`;
const LEAD = seat(2, { deal: '0,0', turn: 'action="set_card" set_card="7"' });

const open = (state = 'drawing', phone = false) =>
  openDebertz(running(`state="${state}"`, { deal: '45,9,12', game: 'score="0"' }, { deal: '0,0,0' }), phone);

test.each([
  ['the offer stands', '', ['K♠', '10♠']],
  ['the round has ended', 'rd_end', []],
])('the allowed cards open behind the card that still flies, when %s', (_name, method, want) => {
  const { cmd, land, offered, trick } = open();
  cmd('tn_make', LEAD);
  cmd('tn_offer', OFFER);
  expect(offered()).toEqual([]);
  if (method) cmd(method);
  land();
  expect([offered(), trick()]).toEqual([want, ' | 7']);
});

test('on a phone the second tap on a card plays it', () => {
  const { cmd, press, host } = open('drawing', true);
  cmd('tn_offer', OFFER);
  for (const name of ['K♠', '10♠', '10♠']) press(name);
  expect(host.sent).toEqual(['tn_make <turn action="set_card" set_card="9" place="1"/>']);
});

test('outside the play of tricks no card is sent', () => {
  const { cmd, press, host, offered } = open('voting');
  cmd('tn_offer', OFFER);
  press('K♠');
  expect([host.sent, offered().length]).toEqual([[], 2]);
});

test.each([
  ['cf="0,23" bella="1"', 'fifty +50, fifty +50 from J clubs, bella +20'],
  ['ct="39,0"', 'tierce +20 from A diamonds, tierce +20'],
  ['', ''],
])('the combinations %s read "%s"', (cards, want) => {
  const { cmd, text } = open();
  cmd('tn_make', seat(2, { deal: '0', cards: 'ct="9"' }));
  cmd('tn_make', seat(2, { deal: '0', cards }));
  cmd('tn_make', user(2, 2, '<cards deal="0" ct="9"/>'));
  expect(text('eo_combs_1')).toBe(want);
});

test('the top card has its suit also where the texts have one form of it', async () => {
  const { texts } = (await loadGame('debertz'))();
  for (const key of [...texts.keys()]) if (/_from$|_ACE$/.test(key)) texts.delete(key);
  const { cmd, text } = openDebertz({ texts });
  cmd('tn_make', seat(2, { deal: '0', cards: 'ct="39"' }));
  expect(text('eo_combs_1')).toBe('tierce +20 from T diamonds');
});

test('role and combinations follow the language', () => {
  const { cmd, text, table } = open();
  cmd('tn_make', seat(2, { deal: '0', game: 'stat="game"', cards: 'ct="39"' }));
  CELanguageConst.setCurLanguage('ru');
  table.updateLanguage();
  expect([text('eo_stat_1'), text('eo_combs_1')]).toEqual(['Играет', 'терц +20 от T бубен']);
});

test('bella counts at once and is told until the next card', () => {
  const { cmd, text } = open();
  cmd('tn_make', seat(1, { deal: '45,9', game: 'sr="20"', turn: 'action="set_card" set_card="12" bella="1"' }));
  expect([text('eo_txt_mariage'), text('eo_rscore_0')]).toEqual(['bella +20', '20']);
  cmd('tn_make', LEAD);
  expect(text('eo_txt_mariage')).toBe('');
});

test('a seat that is left shows nothing of its player', () => {
  const { cmd, land, hands, trick, text } = open();
  cmd('tn_make', LEAD);
  land();
  cmd('tupdate', `<pl_del>${user(2)}</pl_del>`);
  expect([hands(), trick(), text('eo_score_1'), text('eo_score_0')]).toEqual(['12,9,45 | ', ' | ', '', '0']);
});
