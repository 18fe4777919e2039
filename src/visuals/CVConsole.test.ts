/*
 * Drives the console through a small copy of its markup, with real key events and the text of its
 * fields as evidence. A new console is created on a new layer before each test and destroyed after
 * it. The scrolling tests need an environment with real layout, since without it scroll heights
 * stay 0. Typed lines and written objects land in the log field, entries of loginoutpack in the
 * logpack field.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CVConsole } from './CVConsole';
import { CVConsoleRelis } from './CVConsoleRelis';

/**
 * The inline visibility matters: Home reacts only to a layer whose own style says hidden.
 */
const LAYER = `<div style="visibility: hidden"><input type="checkbox" id="VM_console_checkbox_div" checked>
  <textarea id="VM_console_log"></textarea><textarea id="VM_console_command_logpack"></textarea>
  <input id="VM_console_command_edit"></div>`;

let layer: HTMLElement;
let view: CVConsole;

beforeEach(() => {
  document.body.innerHTML = LAYER;
  layer = document.body.firstElementChild as HTMLElement;
  view = new CVConsole();
  view.create(layer);
});

afterEach(() => {
  view.destroy();
});

const field = (name: string) => document.getElementById(`VM_console_${name}`) as HTMLTextAreaElement;

function press(key: string): string {
  // The event has to bubble: the command line listens on the input itself, but Home and Escape are
  // heard by the document.
  field('command_edit').dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  return field('command_edit').value;
}

function enter(line: string): void {
  field('command_edit').value = line;
  press('Enter');
}

test('Home opens the console and Escape closes it', () => {
  const states = ['Escape', 'Home', 'Home', 'Escape', 'Escape'].map((key) => {
    press(key);
    return `${layer.style.visibility} ${layer.style.display}`;
  });
  // The first Escape meets a layer that is already hidden and changes nothing; its display is none
  // since create. The second Home likewise leaves the open console as it is.
  expect(states).toEqual(['hidden none', 'visible ', 'visible ', 'hidden none', 'hidden none']);
});

test('the console opens at the newest entry of the log', () => {
  view.loginoutpack('line\n'.repeat(50));
  press('Home');
  const { scrollTop, clientHeight, scrollHeight } = field('command_logpack');
  // One pixel of tolerance, because scrollTop may be fractional while the two heights are rounded.
  expect(scrollTop + clientHeight).toBeGreaterThanOrEqual(scrollHeight - 1);
});

test('the command line remembers its lines', () => {
  // With no history, Up moves the index from -1 to 0, which is already the empty place past the
  // oldest line, and Down brings it back to -1.
  expect([press('ArrowUp'), press('ArrowDown')]).toEqual(['', '']);
  enter('first');
  enter('');
  enter('second');
  expect(field('log').value).toBe('first\nsecond\n');
  const keys = ['Up', 'Up', 'Up', 'Up', 'Down', 'Down', 'Down'];
  const lines = keys.map((key) => press(`Arrow${key}`));
  // The history is second, first. Four times Up gives the indexes 0, 1, 2, 2, where 2 is the empty
  // place past the end; three times Down gives 1, 0 and -1, the fresh line. The empty line entered
  // above was not stored.
  expect(lines).toEqual(['second', 'first', '', '', 'first', 'second', '']);
});

test('what objects write stands on the left, without their secrets', () => {
  vi.spyOn(console, 'log').mockReturnValue();
  view.log('in:', '<user password="tiger"/>', 5);
  view.log();
  expect(field('log').value).toMatch(/^in: <user password=".*"\/> 5$/);
  expect(field('log').value).not.toContain('tiger');
  vi.restoreAllMocks();
});

test('the log stands on the right, scrolled to its end while the box is checked', () => {
  const pane = field('command_logpack');
  view.loginoutpack();
  expect(pane.value).toBe('\n\n');
  // Replacing the whole style also drops the display of none that create has set; a pane without a
  // box cannot scroll.
  layer.style.cssText = 'visibility: visible';
  view.loginoutpack('line\n'.repeat(99));
  const end = pane.scrollTop;
  expect(end).toBeGreaterThan(0);
  field('checkbox_div').click();
  view.loginoutpack('line\n'.repeat(99));
  // The click cleared the box, so the text grows below while the position stays.
  expect(pane.scrollTop).toBe(end);
});

test('a destroyed console leaves the page and its keys', () => {
  view.destroy();
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Home', bubbles: true }));
  view.loginoutpack('late');
  // The removed listener leaves the layer hidden on Home, and the late entry is dropped without an
  // error.
  expect([layer.parentNode, layer.style.visibility]).toEqual([null, 'hidden']);
});

test('the console of a release does nothing', () => {
  const silent = new CVConsoleRelis();
  silent.create(layer);
  silent.log('text');
  silent.loginoutpack('text');
  expect(field('log').value + field('command_logpack').value).toBe('');
});
