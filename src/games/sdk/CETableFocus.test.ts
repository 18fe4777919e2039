import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVPlayerKeys } from '../../visuals/CVPlayerKeys';
import { board, openDurak, seat } from '../durak/durak.fixture';
import { CTTableConst } from './CTTableConst';
import { closeTable, user } from './table.fixture';

afterEach(() => {
  vi.useRealTimers();
  closeTable();
});

/** The own player holds 6♠ 6♣ 10♠ 8♣ against 8♥ and 8♠. */
function openDefence() {
  const opened = openDurak();
  const { cmd, land } = opened;
  cmd('rd_begin', `${board('trump="44" deckcount="24"')}<users>${seat(1, { deal: '5,18,9,20' })}</users>`);
  cmd('tn_make', seat(2, { turn: 'set="46,7"' }));
  land();
  return { ...opened, offer: (turn: string): void => cmd('tn_offer', seat(1, { game: 'timer="yes"', turn })) };
}

async function readFocus(): Promise<string> {
  await Promise.resolve(); // changes of the page are heard after the task's own work
  const active = document.activeElement;
  if (active instanceof HTMLButtonElement) return active.textContent;
  return active === document.body ? 'page' : (active?.getAttribute('aria-label') ?? '');
}

test('one Tab leads to the hand, a card to its targets, and the focus waits at the table for the next turn', async () => {
  const { offer, land, host } = openDefence();
  offer('beat="46:9,20;7:9"');
  await userEvent.keyboard('{Tab}');
  expect(await readFocus()).toBe('8 of clubs');
  await userEvent.keyboard('{Tab}{Enter}');
  expect(await readFocus()).toBe('Beat the 8 of hearts');
  await userEvent.keyboard('{Enter}');
  land();
  expect([await readFocus(), host.sent.at(-1)]).toEqual(['Waiting', expect.stringContaining('beat="9" beatcard="46"')]);
  offer('beat="7:20"');
  expect(await readFocus()).toBe('8 of clubs');
});

test('who came to the table by a key stands at the move as soon as it opens', async () => {
  // the lobby heeds keys before there is a table
  const lobby = CTEvent.CBind(null, vi.fn());
  CVPlayerKeys.m_page.addEventListener(CVPlayerKeys.EVENT_KEY, lobby);
  onTestFinished(() => CVPlayerKeys.m_page.removeEventListener(CVPlayerKeys.EVENT_KEY, lobby));
  const play = document.body.appendChild(document.createElement('button'));
  await userEvent.keyboard('{Tab}');
  play.remove();
  const { offer } = openDefence();
  expect(await readFocus()).toBe('Waiting');
  offer('beat="46:20"');
  expect(await readFocus()).toBe('8 of clubs');
});

test('a key that is held down does not press what gets the focus next', async () => {
  const { offer, land, host } = openDefence();
  offer('beat="46:20"');
  await userEvent.keyboard('{Tab}{Enter}');
  land();
  offer('beat="7:"');
  expect(await readFocus()).toBe('Take');
  const sent = host.sent.length;
  const again = new KeyboardEvent('keydown', { key: 'Enter', repeat: true, cancelable: true });
  document.activeElement?.dispatchEvent(again);
  expect(again.defaultPrevented).toBe(true);
  await userEvent.keyboard('{Enter}');
  expect(host.sent).toHaveLength(sent + 1);
});

test('who stands at a card stands there again when a rival has added one', async () => {
  const { offer, cmd, land } = openDefence();
  offer('beat="46:9,20;7:9"');
  await userEvent.keyboard('{Tab}{Tab}');
  cmd('tn_make', seat(2, { turn: 'add="33"' }));
  offer('beat="46:9,20;7:9;33:"');
  expect(await readFocus()).toBe('Waiting'); // the card still flies
  land();
  expect(await readFocus()).toBe('10 of spades');
});

test('a key meant for a card that a rival has just closed does not play the next one', async () => {
  vi.useFakeTimers({ toFake: ['performance'] });
  const { offer, cmd, land, host } = openDefence();
  offer('beat="46:9,20;7:9"');
  await userEvent.keyboard('{Tab}{Tab}');
  cmd('tn_make', seat(2, { turn: 'add="33"' }));
  offer('beat="46:20;7:;33:"');
  await readFocus();
  land();
  expect(await readFocus()).toBe('8 of clubs');
  await userEvent.keyboard('{Enter}');
  expect(host.sent).toEqual([]);
  await userEvent.keyboard('{Enter}');
  expect(host.sent).toEqual([expect.stringContaining('beat="20"')]);
});

test.each([
  ['back to the pointer', () => document.body.dispatchEvent(new PointerEvent('pointerdown'))],
  ['to another window', () => window.dispatchEvent(new FocusEvent('blur'))],
])('a player who has gone %s gets no focus', async (_where, go) => {
  const { offer } = openDefence();
  await userEvent.keyboard('{Enter}');
  go();
  offer('beat="46:20"');
  expect(await readFocus()).toBe('page');
});

test.each([
  ['writes', 'input'],
  ['has pressed a button of the lobby', 'button'],
] as const)('a player who %s keeps the focus', async (_what, tag) => {
  const { offer } = openDefence();
  const control = document.body.appendChild(document.createElement(tag));
  onTestFinished(() => control.remove());
  await userEvent.keyboard('{Enter}');
  control.focus();
  await userEvent.keyboard('{Enter}');
  offer('beat="46:20"');
  await readFocus();
  expect(document.activeElement).toBe(control);
});

test.each(['dw', 'sr', 'fsh'])('keys meant for the cards do not answer "%s_request"; Tab leads to it', async (kind) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { offer, cmd, host } = openDefence();
  offer('beat="46:9,20;7:9"');
  await userEvent.keyboard('{Tab}');
  cmd(`${kind}_request`, user(2));
  const box = document.activeElement as HTMLElement;
  await userEvent.keyboard('{Enter}{Tab}{Enter}{Tab}{Enter} ');
  expect([await readFocus(), host.sent]).toEqual(['Accept', []]);

  vi.advanceTimersByTime(1000);
  box.focus();
  await userEvent.keyboard('{Enter}{Enter} ');
  expect(host.sent).toEqual([]);
  await userEvent.keyboard('{Tab}{Tab}{Enter}');
  expect(host.sent).toEqual([expect.stringContaining(`${kind}_accept`)]);
});

/** Where the player chats. */
function openLine(): HTMLElement {
  const line = document.body.appendChild(document.createElement('div'));
  onTestFinished(() => line.remove());
  line.contentEditable = 'true';
  line.focus();
  return line;
}

test('a press of the mouse on a card leaves the line to a player who chats', () => {
  openDefence().offer('beat="46:9,20;7:9"');
  const press = (): boolean | undefined => {
    const card = document.querySelector('[aria-label="10 of spades"]');
    return card?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, cancelable: true }));
  };
  expect(press()).toBe(true);
  openLine();
  expect(press()).toBe(false);
});

test('a key pressed on at the result does not agree to the next game', async () => {
  const { offer, land, table } = openDefence();
  offer('beat="46:20"');
  await userEvent.keyboard('{Tab}{Enter}');
  land();
  table.setState(CTTableConst.STATE_GAME_END | CTTableConst.STATE_OFFER);
  table.m_table_v.updateSysButtons();
  await readFocus();
  land();
  expect(await readFocus()).toBe('Waiting');
});

test('a player who chats writes on when a draw is offered, hears it, and is one Tab from the answer', async () => {
  const { cmd, host } = openDefence();
  const line = openLine();
  cmd('dw_request', user(2));
  await userEvent.keyboard('a b{Enter}');
  expect([line.textContent, host.sent]).toEqual(['a b', []]);
  expect(document.querySelector('.vmcl_heard')?.textContent).toBe('N2: Offers a draw. Do you accept?');
  await userEvent.keyboard('{Tab}');
  expect(await readFocus()).toMatch(/^Decline/);
});
