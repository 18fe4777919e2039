import { expect, onTestFinished, test, vi } from 'vitest';
import { pokerTables, seat } from '../pokers/poker.fixture';
import { CVPokerTexasTurGame } from '../pokers_texas_tur/CVPokerTexasTurGame';
import { press, type TTestTable, user } from '../sdk/table.fixture';

const tables = await pokerTables(CVPokerTexasTurGame);
const open = (options: TTestTable = {}) => tables({ convention: { chpr: 10, antes: '20,25,80' }, ...options });

const RATINGS = '<rtgs><rtg user="2" urch="10" grch="10" urv="5" grv="0"/></rtgs>';
const LAST_HAND = [
  seat(1, 'stat="allin" balance="0"', 'deal="1,2"'),
  seat(2, 'stat="allin" win="200" balance="200"', 'deal="3,4"'),
];
const END = `<game><pokers state="finish" endgame="1"/>${RATINGS}</game><users>${LAST_HAND.join('')}</users>`;
const isShown = (className: string): boolean => !!document.querySelector(`.${className}`)?.checkVisibility();

test.each([
  ['state="shop" upanteindex="1" nextupante="2"', 'Blinds10/20Next12.5/25 in 3 hands'],
  ['state="shop" upanteindex="0" nextupante="0"', 'BlindsNext10/20 in 1 hand'],
  ['state="finish" upanteindex="3"', 'Blinds40/80'],
  ['state="begin" upanteindex="1"', ''],
])('with %s the blinds read %j', (pokers, blinds) => {
  const { state, text } = open();
  state(pokers);
  expect(text('vmcl_blinds')).toBe(blinds);
});

test('the blinds can be read with the table, and are heard at the first hand and when they rise', () => {
  const { state, deal, read, heard, land } = open();
  const told = [1, 1, 2].map((level) => {
    state(`state="begin" upanteindex="${level}" nextupante="2"`);
    deal();
    return heard().filter((line) => line.startsWith('Blinds'));
  });
  land();
  expect(told).toEqual([['Blinds 10/20'], [], ['Blinds 12.5/25']]);
  expect(read()[0]).toBe('Blinds 12.5/25. Next 40/80 in 3 hands');
});

test('a window asks for the first game; it closes when the game is called off, and no leaves the table', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { state, offer, turns, host } = open();
  const ask = (): void => {
    state('state="begin"');
    offer('actions="game_new"', '');
    vi.advanceTimersByTime(1000); // no press counts before
  };
  ask();
  state('state="nogame"');
  expect(isShown('vm_eo_ok_view')).toBe(false);
  ask();
  press('.vm_eo_cancel_view');
  ask();
  press('.vm_eo_ok_view');
  expect([host.events.includes('exit'), turns()]).toEqual([true, ['action=game_new']]);
  state('state="nogame"');
  ask();
  vi.advanceTimersByTime(20_000);
  expect(host.events).toContain('late exit');
});

test('the result follows the last showdown, and a loser is on the way out until the next game is agreed to', () => {
  const { deal, cmd, land, offer, answer, text, buttons, table, state } = open();
  deal();
  cmd('change_state', END);
  expect(isShown('eo_result_table')).toBe(false);
  cmd('tn_make', seat(1, 'stat="allin" loser="1"'));
  offer('actions="game_new"', 'loser="1"');
  land();
  expect(text('eo_result_table')).toMatch(/N10.00 %0 N2100.00 %200\+10 \(10\)\+10 \(15\)/);
  expect([text('eo_game_exit'), table.isExit()]).toEqual(['Leave (20)', true]);
  press('.vm_eo_ok_view');
  press('.eo_continue_button');
  answer('tn_make');
  state('state="begin"');
  expect([text('eo_game_exit'), buttons(), table.m_history_finish.length]).toEqual(['Leave', [], 1]);
});

test('who has chips is warned of leaving after a hand, but not after the last of a game', () => {
  const { deal, cmd, state, land, table } = open({ uid: 2 });
  for (let games = 0; games < 2; games++) {
    deal();
    state('state="finish"', ...LAST_HAND);
    land();
    expect(table.isExit()).toBe(false);
    cmd('change_state', END);
    expect(table.isExit()).toBe(true);
    state('state="begin"');
  }
});

test('nothing counts down over a showdown that is still to come', () => {
  const { deal, state, cmd, land, text } = open();
  deal();
  state('state="finish" table_cards="1,2,3,4,5"', seat(2, 'stat="allin" win="2000" balance="2000"', 'deal="3,4"'));
  cmd('tn_make', seat(1, 'stat="allin" loser="1"'));
  expect(text('eo_game_exit')).toBe('Leave');
  land();
  expect(text('eo_game_exit')).toBe('Leave (20)');
});

test('who has lost all chips reads and hears that the game is over for them, not that cards will come', async () => {
  const { deal, state, cmd, land, text } = open({ places: 3 });
  const lost = seat(1, 'stat="" balance="0" loser="1"');
  const caption = (): string => text('eo_place_0 .eo_action_view');
  deal();
  state('state="finish"', ...LAST_HAND);
  cmd('tn_make', seat(1, 'stat="allin" balance="0" loser="1"'));
  land();
  for (const round of [1, 2]) {
    state(`state="shop" round="${round}"`, lost, seat(2, 'stat="game"', 'deal="0,0"'));
    land();
    expect(caption()).toBe('Out');
  }
  const heard = (): string[] => [...document.querySelectorAll('.vmcl_heard')].map((line) => line.textContent);
  await expect.poll(heard).toEqual(['You are out of chips: this game is over for you.']);
});

test('a loser who is taken out of the table reads why, and one who leaves does not', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { deal, state, cmd, land, host, table } = open({ places: 3 });
  deal();
  state('state="finish"', ...LAST_HAND);
  cmd('tn_make', seat(1, 'stat="allin" balance="0" loser="1"'));
  land();
  press('.eo_game_exit');
  expect(host.events).toContain('exit');
  state('state="finish"');
  vi.advanceTimersByTime(20_000);
  expect(host.events).toContain('late exit');
  expect(table.m_base.getFarewell()).toBe('You are out of chips: this game is over for you.');
  cmd('change_state', END);
  cmd('tn_make', seat(1, 'stat="allin" balance="0" loser="1"'));
  expect(table.m_base.getFarewell()).toMatch('Your seat at the table was given up.');
});

test('a second finish opens the result without another showdown', () => {
  const { deal, state, cmd, land, table } = open();
  deal();
  state('state="finish"', ...LAST_HAND);
  land();
  cmd('change_state', END);
  expect([isShown('eo_result_table'), table.m_history_finish.length]).toEqual([true, 1]);
});

test('after a game the next one can be agreed to in every state', () => {
  const { cmd, state, offer, buttons, land } = open();
  cmd('change_state', END);
  land();
  state('state="nogame"');
  offer('actions="game_new"', '');
  expect(buttons()).toHaveLength(1);
});

test('who leaves the next game unanswered reads why the seat is gone', () => {
  const { cmd, offer, table } = open();
  cmd('change_state', END);
  offer('actions="game_new"', '');
  expect(table.m_base.getFarewell()).toMatch('didn’t agree to play');
  table.getSelfPlace()?.sendTurnMake([['action', 'game_new']]);
  expect(table.m_base.getFarewell()).toMatch('Your seat at the table was given up.');
});

test('a seat that was left during a game opens when the game is over', () => {
  const { deal, cmd, state } = open({ places: 4, uid: 9 });
  const isLocked = () => document.querySelector('.eo_place_3 .eo_sit_button_view')?.getAttribute('aria-disabled');
  deal();
  cmd('tupdate', `<pl_del>${user(4)}</pl_del>`);
  expect(isLocked()).toBe('true');
  state('state="nogame"');
  expect(isLocked()).toBe('false');
});

test('at a tournament the result is left to it, and the way out counts down when the match is over', () => {
  const { cmd, land, text } = open({ turnir: true });
  cmd('change_state', END);
  land();
  expect([isShown('eo_result_table'), text('eo_game_exit')]).toEqual([false, 'Leave']);
  cmd('spend', '<plrs/>');
  expect(text('eo_game_exit')).toBe('Leave (30)');
});
