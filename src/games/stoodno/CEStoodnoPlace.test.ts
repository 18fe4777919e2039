import { afterEach, expect, test, vi } from 'vitest';
import { seat } from '../cards/cardGame.fixture';
import { closeTable } from '../sdk/table.fixture';
import { open101 } from './stoodno.fixture';

afterEach(() => {
  closeTable();
  vi.useRealTimers();
});

const SET = 'actions="set" set_card="5,11,18"';
const BOTH = 'actions="set,skip" set_card="11"';
const SKIP = 'Miss the turn';
const sent = (turn: string): string[] => [`tn_make <turn ${turn} place="1"/>`];

test.each([
  [false, SET, ['6♣'], 'action="set" set_card="18"'],
  [true, SET, ['6♠', '6♣', '6♣'], 'action="set" set_card="18"'],
  [true, SET, ['Q♠', 'hearts'], 'action="set" set_card="11" suit="4"'],
  [false, SET, ['Q♠', 'Cancel', '6♠'], 'action="set" set_card="5"'],
  [false, BOTH, ['Q♠', SKIP], 'action="skip" skip="1"'],
])('on a phone: %s, offered %s, %j sends %s and closes the offer', (phone, turn, names, want) => {
  const { offer, press, host, offered } = open101({}, phone);
  offer(turn);
  press(...names);
  expect([host.sent, offered()]).toEqual([sent(want), []]);
});

test('only the suits can be pressed while a queen waits, and then the same cards again', () => {
  const { offer, press, offered } = open101();
  offer(SET);
  press('Q♠');
  expect(offered()).toEqual(['spades', 'clubs', 'diamonds', 'hearts', 'Cancel']);
  press('Cancel');
  expect(offered()).toEqual(['6♠', 'Q♠', '6♣']);
});

test.each([
  ['with a finger', '', ['Which suit do you name?']],
  ['by keys', 'Tab', []], // the focus comes to the answers, whose group bears the question
])('who listens and plays the queen %s hears the question once', (_way, key, want) => {
  const { offer, press, heard } = open101();
  offer(SET);
  if (key) document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  press('Q♠');
  expect(heard().filter((line) => line.endsWith('?'))).toEqual(want);
});

test('Escape takes a waiting queen back', () => {
  const { offer, press, offered } = open101();
  offer(SET);
  press('Q♠');
  document.querySelector('.eo_bk0')?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  expect(offered()).toEqual(['6♠', 'Q♠', '6♣']);
});

test('with nothing to lay the turn skips itself, also after an offer with cards, but not after a refusal', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  const { offer, offered, host, refuse } = open101();
  offer(BOTH);
  expect(offered()).toEqual(['Q♠', SKIP]);
  offer('actions="skip"');
  expect(offered()).toEqual([`${SKIP} (3)`]);
  vi.advanceTimersByTime(3000);
  refuse();
  vi.advanceTimersByTime(5000);
  expect([host.sent, offered()]).toEqual([sent('action="skip" skip="1"'), [SKIP]]);
});

test.each(['refused', 'not sent'])('a queen that was %s can be laid again', async (how) => {
  const { offer, press, host, refuse, offered } = open101();
  offer(BOTH);
  host.online = how === 'refused';
  press('Q♠', 'clubs');
  if (host.online) refuse();
  await expect.poll(offered).toEqual(['Q♠', SKIP]);
});

test.each([
  ['a turn made for the player', 'tn_make', seat(1, { turn: 'action="skip"' })],
  ['the end of the round', 'rd_end', ''],
  ['the end of the game', 'gend', ''],
])('%s closes the choice of a suit and hides the button', (_name, method, xml) => {
  const { offer, press, cmd, offered } = open101();
  offer(BOTH);
  press('Q♠');
  cmd(method, xml);
  expect(offered()).toEqual([]);
});

test('a hand that waits for a flight stays locked when the turn was skipped meanwhile', () => {
  const { cmd, offer, press, land, offered } = open101();
  cmd('tn_make', seat(1, { deal: '5,11', cards: 'add="11"' }));
  offer(BOTH);
  press(SKIP);
  land();
  expect(offered()).toEqual([]);
});
