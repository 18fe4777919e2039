/*
 * Plays the hand of one seat through its visible controls: cards are clicked, buttons pressed, and
 * the messages that reach the host are compared. The server's offer is given as attributes, either
 * groups of cards to lead, a number of cards to add, or a combination to declare. Several tests
 * use a fake clock, because a complete choice is sent after a countdown, and the clean-up restores
 * real timers for the next test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { seat } from '../cards/cardGame.fixture';
import { press as click, closeTable } from '../sdk/table.fixture';
import { openBura, running } from './bkozel.fixture';
import { CVBkozelGame } from './CVBkozelGame';

afterEach(() => {
  closeTable();
  vi.useRealTimers();
});

/**
 * Three groups parted by semicolons: 5 and 6 are the six and seven of spades, 18 the six of clubs,
 * 52 the ace of hearts. Cards of one group may be raised together.
 */
const LEAD = 'set="5,6;18;52"';
const COMB = 'tcomb="2" comb="5,6,18,52"';
const sent = (turn: string): string[] => [`tn_make <turn ${turn} place="1"/>`];

// A click on a card of another group starts a new choice, so after 5 and 6 the ace leaves just 52.
// Part of a group shows a plain "Play", while a full one shows a number as well. With ctadd="2"
// there is no button until two cards are up, and a third click replaces the card raised last: 52
// and 6 become 52 and 5.
test.each([
  [LEAD, '', '', []],
  [LEAD, '6♠', '5', ['Play']],
  [LEAD, '6♠ 7♠', '5,6', ['Play (1)']],
  [LEAD, '6♠ 7♠ 7♠', '5', ['Play']],
  [LEAD, '6♠ 6♠', '', []],
  [LEAD, '6♠ 7♠ A♥', '52', ['Play (1)']],
  [LEAD, 'A♥ 6♠', '5', ['Play']],
  ['ctadd="2"', 'A♥', '52', []],
  ['ctadd="2"', 'A♥ 7♠', '6,52', ['Play (1)']],
  ['ctadd="2"', 'A♥ 7♠ 6♠', '5,52', ['Play (2)']],
  ['ctadd="2"', 'A♥ 7♠ 7♠', '52', []],
  ['ctadd="4"', '', '', ['Play']],
  ['ctadd="4"', '6♣', '18', ['Play']],
  [`${COMB} ${LEAD}`, '6♠', '5', ['Molodka', 'Play']],
])('offered %s, clicks on "%s" raise "%s" and leave the buttons %j', (turn, clicks, cards, want) => {
  const { offer, press, raised, buttons } = openBura();
  offer(turn);
  press(...clicks.split(' ').filter(Boolean));
  expect([raised(), buttons()]).toEqual([cards, want]);
});

// With ctadd="4" the whole hand goes out without a click on a card. A declaration sends its own
// four cards together with its number, whatever else was offered beside it.
test.each([
  [LEAD, ['7♠', 'Play'], 'set="6"'],
  ['ctadd="4"', ['Play'], 'set="5,6,18,52"'],
  [COMB, ['Molodka'], 'tcomb="2" set="5,6,18,52"'],
  [`${COMB} ${LEAD}`, ['Molodka'], 'tcomb="2" set="5,6,18,52"'],
  [`${COMB} ctadd="1"`, ['Molodka'], 'tcomb="2" set="5,6,18,52"'],
])('offered %s, %j sends %s and closes the offer', (turn, names, want) => {
  const { offer, press, host, offered } = openBura();
  offer(turn);
  press(...names);
  expect([host.sent, offered()]).toEqual([sent(want), []]);
});

test('a complete choice plays itself, until the player switches that off', () => {
  // Only timeouts and intervals are faked; promises and the other clocks of the page keep running.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  const table = openBura();
  table.offer(LEAD);
  // The ace is a group of its own, so this one click completes the choice and starts the countdown
  // of one second.
  table.press('A♥');
  vi.advanceTimersByTime(1000);
  expect(table.host.sent).toEqual(sent('set="52"'));
  table.offer('ctadd="1"');
  table.press('6♣');
  // Switching off during the countdown must stop it: the button loses its number and the host is
  // told of the new setting.
  click('.oe_auto_turn input');
  expect([table.buttons(), table.host.events.at(-1)]).toEqual([['Play'], { bkozel_auto_turn: false }]);
  table.press('6♠');
  vi.advanceTimersByTime(5000);
  // The single message is the ace from the first offer; the six of spades, though a complete
  // choice, stays unsent.
  expect(table.host.sent).toHaveLength(1);
});

test('the check box begins as it was left', () => {
  const game = new CVBkozelGame();
  vi.spyOn(game, 'getSharedGame').mockReturnValue({ bkozel_auto_turn: false });
  expect(openBura({ game }).view.isAutoTurn()).toBe(false);
});

test.each(['refused', 'not sent'])('a play that was %s can be made again', async (how) => {
  const { offer, press, host, refuse, offered } = openBura();
  offer(`${COMB} ${LEAD}`);
  // The two cases differ here: online, the play leaves and the server refuses it; offline, it does
  // not leave at all. Either way the cards and the declaration have to be offered again.
  host.online = how === 'refused';
  press('6♠', 'Play');
  if (host.online) refuse();
  await expect.poll(offered).toEqual(['6♠', '7♠', '6♣', 'A♥', 'Molodka']);
});

test.each([
  ['a play made for the player', 'tn_make', seat(1, { turn: 'set="5"' })],
  ['a declaration of another seat', 'tn_make', seat(2, { turn: 'tcomb="4" set="13,26,39,51"' })],
  ['the end of the round', 'rd_end', ''],
  ['the end of the game', 'gend', ''],
])('%s ends the offer, its countdown and its clock', (_name, method, xml) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  const { offer, press, cmd, land, offered, host, view } = openBura();
  offer(`${COMB} ${LEAD}`);
  // Starts the countdown on purpose, so that there is a pending play which the following message
  // has to cancel.
  press('A♥');
  cmd(method, xml);
  land();
  // Longer than the countdown, so a timer left running would show up as a sent message.
  vi.advanceTimersByTime(3000);
  expect([offered(), host.sent, view.viewPlace(0).isTimer()]).toEqual([[], [], false]);
});

test('the ten lies between king and ace, and a phone enlarges the hand at once', () => {
  const { offer, hands, view } = openBura(running('', { deal: '13,9,12,5' }, {}), true);
  offer('ctadd="1"');
  // The numbers rise from six to ace within a suit, with 9 for the ten, 12 for the king and 13 for
  // the ace. Sorting by number alone would give 5, 9, 12, 13.
  expect(hands()).toBe('5,12,9,13 | ');
  expect(view.getResInTable('eo_hand_0')?.getAttribute('transform')).toContain('-360');
});

test('when the whole hand has to be played, the focus goes to the cards without a stop at the button', async () => {
  const { cmd, offer, land } = openBura();
  const play = document.body.appendChild(document.createElement('button'));
  await userEvent.keyboard('{Tab}');
  play.focus();
  // Collects the name of each element that receives focus. Listening starts after the temporary
  // button was focused, so that button is not among the stops.
  const stops: string[] = [];
  document.addEventListener('focusin', ({ target }) => {
    if (target instanceof Element) stops.push(target.getAttribute('aria-label') ?? target.textContent ?? '');
  });
  // Removing the focused button leaves the page without a focused control, and the table has to
  // take the focus over.
  play.remove();
  cmd('tn_make', seat(2, { turn: 'set="9,22,35,48"' }));
  await Promise.resolve(); // the page tells of its changes between two messages
  // Here "Play" is available before any card is raised, so the button is a possible stop that the
  // final list must not contain.
  offer('ctadd="4"');
  land();
  await expect.poll(() => stops.at(-1)).toBe('6 of spades');
  expect(stops).toEqual(['Waiting', '6 of spades']);
});
