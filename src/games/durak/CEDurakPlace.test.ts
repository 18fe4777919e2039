import { afterEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { closeTable } from '../sdk/table.fixture';
import { board, openDurak, seat, type TOptions } from './durak.fixture';

afterEach(() => {
  vi.useRealTimers();
  CTBaseConst.setSizeRemAuto(0);
  closeTable();
});

const OWN = '5,18,9,20'; // 6♠ 6♣ 10♠ 8♣

/** The own player is offered a turn; `led` are the cards with which the other one attacks. */
function openOffer(turn: string, led = '', options: TOptions = {}) {
  const opened = openDurak(options);
  const { cmd, land, host } = opened;
  cmd('rd_begin', `${board('trump="44" deckcount="24"')}<users>${seat(1, { deal: OWN })}</users>`);
  if (led) cmd('tn_make', seat(2, { turn: `set="${led}"` }));
  land();
  cmd('tn_offer', seat(1, { game: 'timer="yes"', turn }));
  const sent = (): string[] =>
    host.sent.flatMap((request) => [...request.matchAll(/<turn (.*?) place="1"/g)].map(([, values]) => values));
  return { ...opened, sent };
}

const namesIn = (part: Element | null): string[] =>
  [...(part?.querySelectorAll('[role=button]') ?? [])].map((button) => button.getAttribute('aria-label') ?? '');

test('the names of cards and targets say in the present language what a press does', () => {
  const { press, hand, view } = openOffer('beat="46:9;7:9"', '46,7');
  expect(namesIn(hand().display())).toEqual(['10 of spades']);
  CELanguageConst.setCurLanguage('ru');
  press('10♠');
  expect(namesIn(hand().display())).toEqual(['10 пик']);
  expect(namesIn(view.m_beats.display())).toEqual(['Побить 8 червей', 'Побить 8 пик']);
});

test('a card that can only pass the attack on is called so, until it can do more', () => {
  const { hand, cmd } = openOffer('beat="46:9" move="20,9"', '46,7');
  const names = (): string[] => namesIn(hand().display());
  expect(names()).toEqual(['8 of clubs: pass it on', '10 of spades']);
  cmd('tn_offer', seat(1, { turn: 'beat="7:20" move="20"' }));
  expect(names()).toEqual(['8 of clubs']);
});

test('a lead flies before the server has answered, and its twins can follow', () => {
  const { press, land, trick, open, sent } = openOffer('set="5,18;9;20" maxset="2"');
  expect(open()).toEqual(['6♠', '6♣', '8♣', '10♠']);
  press('6♠');
  land();
  expect([sent(), trick(), open()]).toEqual([['set="5"'], '5', ['6♣']]);
});

test('a refused lead comes back to the hand, which can be played as before', () => {
  const { press, land, trick, open, hand, answer, table, host } = openOffer('set="5,18;9;20" maxset="2"');
  press('6♠');
  answer('tn_make', '<error id="7"/>', host.id);
  land();
  expect([trick(), hand().getCards(), open()]).toEqual(['', [5, 18, 20, 9], ['6♠', '6♣', '8♣', '10♠']]);
  expect(table.logicPlace(0)).toMatchObject({ m_maxset: 2, m_adds: [] });
});

test('another card that the server has led for a late player takes the place of the own one', () => {
  const { press, land, trick, open, hand, cmd } = openOffer('set="5;9;20" maxset="1"');
  press('6♠');
  cmd('tn_make', seat(1, { deal: '5,18,9', turn: 'set="20"' }));
  land();
  expect([trick(), hand().getCards(), open()]).toEqual(['20', [5, 18, 9], []]);
});

test('a turn that the server has made ends the offer', () => {
  const { cmd, land, open, buttons, lights } = openOffer('beat="5:18,9"', '5');
  expect([open(), buttons()]).toEqual([['6♣', '10♠'], ['Take']]);
  cmd('tn_make', seat(1, { turn: 'beat="0"' }));
  land();
  expect([open(), buttons(), lights()]).toEqual([[], [], []]);
});

test.each([
  ['beats its only target', 'beat="46:9;7:20"', '10♠', 'beat="9" beatcard="46"'],
  ['passes the attack on when it can do nothing else', 'beat="46:9" move="20"', '8♣', 'move="20"'],
])('with one press a card %s', (_what, turn, card, want) => {
  const { press, sent, open, buttons } = openOffer(turn, '46,7');
  press(card);
  expect([sent(), open(), buttons()]).toEqual([[want], [], []]);
});

test('a card with several uses lights them, and a second press takes the choice back', () => {
  const { press, sent, open, lights } = openOffer('beat="46:9,20;7:9" move="20"', '46,7');
  press('10♠');
  expect([open(), lights(), sent()]).toEqual([['10♠'], ['Beat the 8 of hearts', 'Beat the 8 of spades'], []]);
  press('10♠');
  expect([open(), lights()]).toEqual([['8♣', '10♠'], []]);
  press('8♣');
  expect(lights()).toEqual(['Beat the 8 of hearts', 'Pass it on']);
  press('Pass it on');
  expect([sent(), open(), lights()]).toEqual([['move="20"'], [], []]);
});

test('another attack card while a choice is open begins it anew', () => {
  const { press, cmd, open, lights } = openOffer('beat="46:9,20;7:9"', '46,7');
  press('10♠');
  cmd('tn_offer', seat(1, { turn: 'beat="46:9,20;7:9;33:9"' }));
  expect([open(), lights()]).toEqual([['8♣', '10♠'], []]);
});

test('on a phone the first tap chooses a card and the second one plays it', () => {
  const { press, sent, hand } = openOffer('set="5,18;9;20" maxset="1"', '', { phone: true });
  press('6♠');
  press('8♣');
  expect([sent(), hand().getSetCards()]).toEqual([[], [20]]);
  press('8♣');
  expect(sent()).toEqual(['set="20"']);
});

test('on a phone a card that was only chosen when the time ran out is not chosen in the next turn', () => {
  const { press, cmd, land, hand } = openOffer('set="5;9;20" maxset="1"', '', { phone: true });
  press('10♠');
  cmd('tn_make', seat(1, { deal: '5,18,9', turn: 'set="20"' }));
  land();
  cmd('tn_offer', seat(1, { turn: 'set="5;9" maxset="1"' }));
  expect(hand().getSetCards()).toEqual([]);
});

test('added cards go one by one, and a refused one is free again', () => {
  const { press, sent, open, answer, text, table, host } = openOffer('add="18,9,20"', '5');
  press('6♣');
  press('10♠');
  const ids = [host.id - 1, host.id];
  expect([sent(), open(), table.m_send_ids]).toEqual([['add="18"', 'add="9"'], ['8♣'], ids]);
  answer('tn_make', '<turn noadd="1"/>', ids[0]);
  expect([open(), table.m_send_ids]).toEqual([['6♣', '8♣'], []]);
  expect(text('vm_cl_layer_swim')).toContain('No room for another card');
  expect(table.logicPlace(0).viewPlace().isTimer()).toBe(true);
  answer('tn_make', '<error id="7"/>', ids[1]);
  expect(open()).toEqual(['6♣', '8♣', '10♠']);
  expect(text('vm_cl_layer_swim')).toBe('I play the 6 of spadesNo room for another card');
});

test('a card that came too late for the trick can be added as soon as it is offered again', () => {
  const { press, cmd, answer, open, host } = openOffer('add="18,9"', '5');
  press('6♣');
  cmd('tn_make', seat(1, { turn: 'add="0"' }));
  answer('tn_make', '', host.id);
  cmd('tn_offer', seat(1, { game: 'timer="yes"', turn: 'add="18,9"' }));
  expect(open()).toEqual(['6♣', '10♠']);
});

test('a defender who takes while the attack still flies cannot answer with a card as well', () => {
  const { view, cmd, land, open, buttons } = openOffer('add="0"', '5');
  view.addPause(60_000);
  cmd('tn_offer', seat(1, { game: 'defence="1" timer="yes"', turn: 'beat="5:9"' }));
  view.onTake();
  land();
  expect([open(), buttons()]).toEqual([[], []]);
});

test('a card that could not be sent is free again, and later answers still find theirs', async () => {
  const { press, open, host, table } = openOffer('add="18,9"', '5');
  host.online = false;
  press('6♣');
  expect([open(), table.m_send_ids]).toEqual([['10♠'], []]);
  await expect.poll(open).toEqual(['6♣', '10♠']);
});

test('after a reported card the others can still be added', () => {
  const { press, cmd, land, open, buttons, trick } = openOffer('add="18,9"', '5');
  press('6♣');
  cmd('tn_make', seat(1, { deal: '5,9,20', turn: 'add="18"' }));
  land();
  expect([trick(), open(), buttons()]).toEqual(['5,18', ['10♠'], ['Done']]);
  press('10♠');
  cmd('tn_make', seat(1, { deal: '5,20', game: 'timer="no"', turn: 'add="9"' }));
  expect([open(), buttons()]).toEqual([[], []]);
});

test('who has nothing to add need not say so, but does it once only', () => {
  vi.useFakeTimers();
  const { sent, answer, buttons, host } = openOffer('add="0"', '5');
  vi.advanceTimersByTime(10_000);
  expect(sent()).toEqual(['add="0"']);
  answer('tn_make', '<error id="7"/>', host.id);
  expect(buttons()).toEqual(['Done']);
  vi.advanceTimersByTime(20_000);
  expect(sent()).toHaveLength(1);
});

test('an offer that is over opens no card when the last ones have landed', () => {
  const { cmd, land, open } = openDurak();
  cmd('rd_begin', `${board('trump="44" deckcount="24"')}<users>${seat(1, { deal: OWN })}</users>`);
  cmd('tn_offer', seat(1, { turn: 'set="5" maxset="1"' }));
  cmd('rd_end', `<users>${seat(1)}</users>`);
  land();
  expect(open()).toEqual([]);
});

test.each([
  ['set="11"', 0, 'I play the queen of spades'],
  ['add="48"', 0, 'I add the 10 of hearts'],
  ['beat="11" beatcard="9"', 0, 'I beat the 10 of spades with the queen of spades'],
  ['set="11"', 10, ''],
  ['beat="0"', 10, 'I take'],
])('the other player says of %s, on a page with root size %i', (turn, rem, words) => {
  const { cmd, text } = openDurak({ phone: rem > 0 });
  CTBaseConst.setSizeRemAuto(rem);
  cmd('tn_make', seat(2, { turn }));
  expect(text('vm_cl_layer_swim')).toBe(words);
});

test('the clocks of a seat run while the game waits for it, with the times that came last', () => {
  const { cmd, table, view } = openDurak();
  const place = table.logicPlace(1);
  const lamps = (): boolean[] =>
    ['eo_light', 'eo_light_color'].map((lamp) => {
      const light = view.getResInTable(lamp)?.querySelector<SVGElement>('.eo_light_1');
      return light?.style.display !== 'none';
    });
  cmd('tn_offer', seat(2, { game: 'defence="1" timer="yes"', turn: '', time: 25 }));
  expect([place.viewPlace().isTimer(), lamps()]).toEqual([true, [false, true]]);
  cmd('tn_make', seat(2, { game: 'defence="1" timer="no"', time: 12 }));
  expect([place.viewPlace().isTimer(), lamps(), place.m_timePl?.ttm]).toEqual([false, [false, false], 12]);
});
