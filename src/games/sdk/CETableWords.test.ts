import { afterEach, expect, test, vi } from 'vitest';
import { lock } from '../../visuals/pointerLock';
import type { CTDurakPlace } from '../durak/CTDurakPlace';
import { CVDurakPodkidnoyGame } from '../durak_podkidnoy/CVDurakPodkidnoyGame';
import { closeTable, loadGame, openTable, user } from './table.fixture';

const files = await loadGame('durak_podkidnoy');
const BOARD = '<players><board trump="44" deckcount="24" cards="9"/></players>';
const HANDS = { 1: '<cards deal="5,18"/>', 2: '<cards deal="0,0"/>' };

afterEach(() => {
  vi.useRealTimers();
  closeTable();
});

function openWords() {
  const options = { game: new CVDurakPodkidnoyGame(), ...files(), state: 'run', gameNodes: BOARD, seatNodes: HANDS };
  return openTable(options);
}

/** How often each line of the table was written, by its first word. */
function watchLines(): () => string[] {
  const observer = new MutationObserver(() => undefined);
  const lines = document.querySelector('.vmcl_table_words [role=group]') as Element;
  observer.observe(lines, { subtree: true, childList: true, characterData: true, attributes: true });
  return () => observer.takeRecords().map(({ target }) => `${target.textContent?.split(' ')[0]}`);
}

test('the table is read line by line, and only what has changed is written', () => {
  const { read, cmd, land } = openWords();
  expect(read()).toEqual([
    'Trump: 6 of hearts',
    '24 cards in the deck',
    'On the table: 10 of spades',
    'Your cards: 6 of spades, 6 of clubs',
    'N2: 2 cards',
  ]);
  const written = watchLines();
  cmd('tn_make', user(2, 2, '<cards deal="0"/><turn add="22"/>'));
  land();
  expect(read().slice(2)).toEqual([
    'On the table: 10 of spades, 10 of clubs',
    'Your cards: 6 of spades, 6 of clubs',
    'N2: 1 card',
  ]);
  expect(written()).toEqual(['On', 'N2:']);
});

test('whose turn it is can be read for as long as it lasts', () => {
  const { read, cmd, land } = openWords();
  const offer = (id: number, turn = ''): string => user(id, id, `<timer turntime="12"/><game timer="yes"/>${turn}`);
  cmd('tn_offer', offer(2, '<turn beat="9:"/>'));
  land();
  expect(read().at(-1)).toBe('To move: N2');
  cmd('tn_make', user(2, 2, '<turn add="22"/>'));
  cmd('tn_offer', offer(1, '<turn beat="9:"/>'));
  land();
  expect(read().at(-1)).toBe('Your turn');
  cmd('rd_end');
  land();
  expect(read().at(-1)).not.toBe('Your turn');
});

test('a move of another player is said once, with the name, and the own one is not', () => {
  const { heard, cmd } = openWords();
  cmd('tn_make', user(2, 2, '<turn add="22"/>'));
  cmd('tn_make', user(1, 1, '<turn beat="0"/>'));
  expect(heard()).toEqual(['N2: I add the 10 of clubs']);
  const notice = document.querySelector('.vm_cl_layer_swim [role=alert]');
  expect(notice?.closest('[aria-hidden=true]')).not.toBeNull();
});

test('what was said goes with its round, and a window over the table silences nothing', () => {
  const { heard, read, cmd, view } = openWords();
  cmd('tn_make', user(2, 2, '<turn add="22"/>'));
  view.showGameErrorWin('Oops');
  expect(document.querySelector('.vmcl_table_words')?.closest('[inert]')).toBeNull();
  cmd('rd_begin', `<game>${BOARD}</game>`);
  expect([heard()[0], read().length]).toEqual(['Trump: 6 of hearts', 5]);
});

test.each([
  ['', 'Your time for this turn is up'],
  [' gametime="300"', 'Your turn: your reserve time is running'],
])('who listens hears their time run out (timer%s), and what the club has played then', async (reserve, over) => {
  vi.useFakeTimers({ toFake: ['setInterval', 'performance'] });
  const { heard, cmd, table } = openWords();
  const offer = (id: number): string =>
    user(id, id, `<timer turntime="12"${reserve}/><game timer="yes"/><turn beat="9:"/>`);
  for (const seat of table.m_places) seat.getPlaceV().setTimesMax(30);
  cmd('tn_offer', offer(2));
  vi.advanceTimersByTime(12_000);
  expect(heard()).toEqual([]);
  cmd('tn_offer', offer(1));
  await Promise.resolve();
  vi.advanceTimersByTime(12_000);
  expect(heard()).toEqual(['Your turn', '10 seconds left', over]);
  cmd('tn_make', user(1, 1, '<turn beat="0"/>'));
  expect(heard().slice(-2)).toEqual(['The club has played for you', 'I take']);
});

test('who presses a card too late sees that the club has played for them', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'performance'] });
  const { cmd, table } = openWords();
  const own = table.m_places[0] as CTDurakPlace;
  own.getPlaceV().setTimesMax(30);
  cmd('tn_offer', user(1, 1, '<timer turntime="12"/><game timer="yes"/><turn set="5;18"/>'));
  await Promise.resolve();
  vi.advanceTimersByTime(12_000);
  own.sendSet(5);
  cmd('tn_make', user(1, 1, '<turn set="18"/>'));
  expect(document.querySelector('.vm_cl_layer_swim')?.textContent).toContain('The club has played for you');
});

test('while the others are asked, the own turn is not to be read, and nothing is heard of its clock', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'performance'] });
  const { heard, read, cmd, land, view } = openWords();
  view.getPlaceV(0).setTimesMax(30);
  cmd('tn_offer', user(1, 1, '<timer turntime="12"/><game timer="yes"/><turn beat="9:"/>'));
  await Promise.resolve();
  view.showWaitAnswerWin('Draw', 'The others are asked');
  vi.advanceTimersByTime(12_000);
  await Promise.resolve();
  expect([heard(), read().at(-1)]).toEqual([['Your turn'], 'N2: 0 cards']);
  cmd('dw_decline', user(2));
  await Promise.resolve();
  land();
  expect(read().at(-1)).toBe('Your turn');
});

test('the own turn is told once while others have theirs beside it, and again after a pause', async () => {
  const { heard, cmd } = openWords();
  for (const own of ['yes', 'yes', 'no', 'yes']) {
    const clocks = [user(1, 1, `<game timer="${own}"/>`), user(2, 2, '<game timer="yes"/>')];
    cmd('tn_offer', `<users>${clocks.join('')}</users>`);
    await Promise.resolve();
  }
  expect(heard().filter((line) => line === 'Your turn')).toHaveLength(2);
});

test.each([
  ['first', [1, 2]],
  ['last', [2, 1]],
])('who begins together with a rival and is listed %s hears of the next own turn, too', async (_at, players) => {
  const { heard, cmd } = openWords();
  const clock = (uid: number, runs: string): string => user(uid, uid, `<game timer="${runs}"/>`);
  cmd('tn_offer', `<users>${players.map((uid) => clock(uid, 'yes')).join('')}</users>`);
  await Promise.resolve();
  for (const uid of [1, 2]) cmd('tn_make', clock(uid, 'no'));
  cmd('tn_offer', clock(1, 'yes'));
  await Promise.resolve();
  expect(heard().filter((line) => line === 'Your turn')).toHaveLength(2);
});

test('"Your turn" is not shown any longer than that', async () => {
  const { cmd, game } = openWords();
  const shown = (): unknown => document.querySelector('.vmcl_heard')?.textContent;
  lock(game.getWindow(), ':window,');
  cmd('tn_offer', user(1, 1, '<game timer="yes"/><turn beat="9:"/>'));
  await expect.poll(shown).toBe('Your turn');
  cmd('tn_make', user(1, 1, '<game timer="no"/><turn take="1"/>'));
  cmd('tn_offer', user(2, 2, '<game timer="yes"/>'));
  await Promise.resolve();
  expect(shown()).toBeUndefined();
});

test.each([
  ['another tab', (table: HTMLElement) => table.remove()],
  ['a window of the lobby', (table: HTMLElement) => lock(table, ':window,')],
])('under %s the own turn, its last seconds and questions are heard once, and no moves', async (_what, cover) => {
  vi.useFakeTimers({ toFake: ['setInterval', 'setTimeout', 'performance'] });
  const { cmd, game, table } = openWords();
  const called = (): string[] => [...document.querySelectorAll('.vmcl_heard')].map((line) => line.textContent);
  for (const seat of table.m_places) seat.getPlaceV().setTimesMax(30);
  cmd('dw_request', user(2));
  expect(called()).toEqual([]);
  cover(game.getWindow());
  cmd('tn_make', user(2, 2, '<turn add="22"/>'));
  cmd('tn_offer', user(1, 1, '<timer turntime="12"/><game timer="yes"/><turn beat="9:"/>'));
  await expect.poll(called).toEqual(['Your turn']);
  cmd('dw_request', user(2));
  expect(called()).toEqual(['Your turn', 'N2: Offers a draw. Do you accept?']);
  vi.advanceTimersByTime(2000);
  expect(called().at(-1)).toBe('10 seconds left');
  vi.advanceTimersByTime(30_000);
  expect(called()).toEqual([]);
});
