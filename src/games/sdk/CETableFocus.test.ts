import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { board, openDurak, seat } from '../durak/durak.fixture';
import { closeTable } from './table.fixture';

afterEach(closeTable);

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
  return active?.getAttribute('aria-label') ?? (active === document.body ? 'page' : 'table');
}

test('one Tab leads to the hand, a card to its targets, and the focus waits at the table for the next turn', async () => {
  const { offer, land, host } = openDefence();
  offer('beat="46:9,20;7:9"');
  await userEvent.keyboard('{Tab}');
  expect(await readFocus()).toBe('8♣');
  await userEvent.keyboard('{Tab}{Enter}');
  expect(await readFocus()).toBe('8♥');
  await userEvent.keyboard('{Enter}');
  land();
  expect([await readFocus(), host.sent.at(-1)]).toEqual(['table', expect.stringContaining('beat="9" beatcard="46"')]);
  offer('beat="7:20"');
  expect(await readFocus()).toBe('8♣');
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

test('a player who writes keeps the focus', async () => {
  const { offer } = openDefence();
  const field = document.body.appendChild(document.createElement('input'));
  await userEvent.keyboard('{Enter}');
  field.focus();
  offer('beat="46:20"');
  await readFocus();
  expect(document.activeElement).toBe(field);
  field.remove();
});
