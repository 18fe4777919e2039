import type {} from '@vitest/browser-playwright'; // knows what cdp() gives
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { cdp, userEvent } from 'vitest/browser';
import { CVLayer } from '../../../visuals/CVLayer';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CEDialogs } from './CEDialogs';
import { UNASKED } from './unasked';

afterEach(() => void vi.restoreAllMocks());

let layer: CEDialogs;
let below: CVLayer;
let events: string[];

beforeEach(() => {
  document.body.innerHTML = '<main><button>play</button><input></main><section></section>';
  below = new CVLayer(document.querySelector('main') as HTMLElement);
  layer = openLayer(document.querySelector('section') as HTMLElement);
});

function openLayer(element: HTMLElement): CEDialogs {
  const dialogs = new CEDialogs(element);
  events = [];
  const lock = () => events.push('first') && below.setLock();
  const unlock = () => events.push('none') && below.setUnLock();
  dialogs.addEventListener(CEDialogs.EVENT_NOEPTY_DIALOG, CTEvent.CBind(null, lock));
  dialogs.addEventListener(CEDialogs.EVENT_EPTY_DIALOG, CTEvent.CBind(null, unlock));
  return dialogs;
}

function newBox(): HTMLElement {
  const box = document.createElement('div');
  box.innerHTML = '<button class="vm_eo_ok_view">ok</button>';
  return box;
}

function usable(...elements: Element[]): boolean[] {
  return elements.map((element) => !CVObject.islock(element) && !element.closest('[inert]'));
}

/** The layer hears of dialogs that leave by themselves after the present event. */
function settle(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve));
}

test('only the top of three boxes takes input, and each gives it back to the one below', async () => {
  const boxes = [newBox(), newBox(), newBox()];
  const play = document.querySelector('main button') as HTMLButtonElement;
  for (const box of boxes) layer.addChild(box);
  expect(usable(play, ...boxes)).toEqual([false, false, false, true]);
  CVObject.removeChildScene(boxes[2]);
  await settle();
  expect(usable(play, ...boxes.slice(0, 2))).toEqual([false, false, true]);
  CVObject.removeChildScene(boxes[0]);
  await settle();
  expect(usable(boxes[1])).toEqual([true]);
  CVObject.removeChildScene(boxes[1]);
  await settle();
  expect(usable(play)).toEqual([true]);
  expect(events).toEqual(['first', 'none']);
});

test('a dialog goes where it is told, and the top alone stays active', () => {
  const [a, b, c] = [newBox(), newBox(), newBox()];
  const state = () => [
    [...layer.getLayer().children].map((box) => [a, b, c].indexOf(box as HTMLElement)),
    usable(a, b, c),
  ];
  layer.addChild(a);
  layer.addChild(b);
  layer.addChildAt(c, 0);
  expect(state()).toEqual([
    [2, 0, 1],
    [false, true, false],
  ]);
  layer.setChildIndex(b, 0);
  expect(state()).toEqual([
    [1, 2, 0],
    [true, false, false],
  ]);
  layer.swapChildrenAt(0, 2);
  expect(state()).toEqual([
    [0, 2, 1],
    [false, true, false],
  ]);
  layer.removedDialog(b);
  expect(state()).toEqual([
    [0, 2],
    [false, true, true],
  ]);
  layer.addChild(a);
  expect(state()).toEqual([
    [2, 0],
    [true, true, false],
  ]);
});

test('emptying the layer keeps what lies beneath locked for the next dialog', async () => {
  layer.addChild(newBox());
  layer.clearDialogs();
  await settle();
  expect(below.isLock()).toBe(true);
  layer.addChild(newBox());
  expect(events).toEqual(['first', 'first']);
});

test('a window that waits for an answer keeps its own lock when it moves to another layer', () => {
  const other = new CEDialogs(document.createElement('div'));
  const box = newBox();
  layer.addChild(box);
  CVObject.lock(box, ':aut,');
  layer.addChild(newBox());
  other.addChild(box);
  expect(CVObject.getlockId(box)).toBe(':aut,');
  CVObject.unlock(box, ':aut,');
  expect(usable(box)).toEqual([true]);
});

test('a tab that leaves the page under a window keeps the locks between its own layers', () => {
  const tab = document.createElement('article');
  tab.innerHTML = '<div></div><div></div>';
  below.addChild(tab);
  const table = new CVLayer(tab.firstChild as HTMLElement);
  table.setLock();
  below.setLock();
  CVObject.removeChildScene(tab);
  expect([...tab.children].map((part) => usable(part)[0])).toEqual([false, true]);
  table.setUnLock();
  expect(tab.querySelector('[inert]')).toBeNull();
});

test('a plain layer locks what is put into it until it is unlocked', () => {
  const box = newBox();
  box.style.pointerEvents = 'auto';
  below.setLock();
  below.setLock();
  below.addChild(box);
  expect(usable(box)).toEqual([false]);
  below.setUnLock();
  expect([usable(box)[0], box.style.pointerEvents]).toEqual([true, 'auto']);
  below.appendBeforeLUL(box);
  expect(below.getLayer().firstChild).toBe(box);
  below.setLock();
  below.removeChildLUL(box);
  expect([usable(box)[0], box.parentNode]).toEqual([true, null]);
});

test('the keyboard goes into the box and returns to where it was', async () => {
  const play = document.querySelector('main button') as HTMLButtonElement;
  play.focus();
  const [a, b] = [newBox(), newBox()];
  layer.addChild(a);
  expect(document.activeElement).toBe(a.firstChild);
  layer.addChild(b);
  expect(document.activeElement).toBe(b.firstChild);
  CVObject.removeChildScene(b);
  await settle();
  expect(document.activeElement).toBe(a.firstChild);
  CVObject.removeChildScene(a);
  await settle();
  expect(document.activeElement).toBe(play);
});

test('when a box has been followed by another one, the keyboard still returns to the beginning', async () => {
  const play = document.querySelector('main button') as HTMLButtonElement;
  play.focus();
  const [first, next] = [newBox(), newBox()];
  layer.addChild(first);
  layer.addChild(next);
  CVObject.removeChildScene(first);
  await settle();
  CVObject.removeChildScene(next);
  await settle();
  expect(document.activeElement).toBe(play);
});

test('a box that was opened off the page does not lead back to what had the focus meanwhile', async () => {
  const play = document.querySelector('main button') as HTMLButtonElement;
  const tab = layer.getLayer();
  tab.remove();
  play.focus();
  const box = newBox();
  layer.addChild(box);
  document.body.append(tab);
  (box.firstChild as HTMLElement).focus();
  CVObject.removeChildScene(box);
  await settle();
  expect(document.activeElement).toBe(document.body);
});

test('a dialog that goes below the others leaves the top to the one above it', () => {
  const [a, b] = [newBox(), newBox()];
  layer.addChild(a);
  layer.addChild(b);
  layer.addChildAt(b, 0);
  expect(usable(a, b)).toEqual([true, false]);
});

/** A box comes while somebody writes "to be", with the caret before the last word. */
function interrupt(tag: 'p' | 'textarea'): { line: HTMLElement; box: HTMLElement } {
  const line = document.createElement(tag);
  Object.assign(line, { contentEditable: 'true', textContent: 'to be' });
  below.addChild(line);
  line.focus();
  if (line instanceof HTMLTextAreaElement) line.setSelectionRange(3, 3);
  else document.getSelection()?.collapse(line.firstChild, 3);
  return { line, box: layer.addChild(newBox()) };
}

const readLine = (line: HTMLElement): string =>
  line instanceof HTMLTextAreaElement ? line.value : (line.textContent ?? '');
const isFocused = (part: Element | null): boolean => document.activeElement === part;

test.each([
  ['or not to {ArrowLeft}{Backspace}', 'to or not t be', 'to or not t be'],
  ['{Control>}{Backspace}{/Control}', 'be', 'be'],
  ['{Home}x{End}y', 'xto bey', 'xto bey'],
])('who writes on when a box comes goes on in the line: %s', async (keys, line, letter) => {
  for (const [tag, want] of [['p', line] as const, ['textarea', letter] as const]) {
    const { line, box } = interrupt(tag);
    await userEvent.keyboard(keys);
    expect(readLine(line).replaceAll('\u00a0', ' ')).toBe(want);
    CVObject.removeChildScene(box);
    await settle();
    expect(isFocused(line)).toBe(true);
  }
});

test('a word that is being composed goes on', async () => {
  const { line } = interrupt('p');
  const compose = (text: string) =>
    cdp().send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  await compose('a');
  layer.addChild(newBox());
  await compose('al');
  await cdp().send('Input.insertText', { text: 'also ' });
  expect(readLine(line).replaceAll('\u00a0', ' ')).toBe('to also be');
});

test('Enter sends the line of the chat that a box has interrupted, however long the pause; then the box can be answered', async () => {
  const { line, box } = interrupt('p');
  layer.addChild(newBox()); // a second box does not take the keys either
  const top = box.nextElementSibling as HTMLElement;
  const press = vi.fn();
  const send = vi.fn((event: Event) => {
    event.preventDefault();
    line.replaceChildren();
  });
  top.addEventListener('click', press);
  line.addEventListener('keydown', (event) => event.key === 'Enter' && send(event));
  await new Promise((resolve) => setTimeout(resolve, 1200));
  await userEvent.keyboard('{Enter}');
  expect([send.mock.calls.length, press.mock.calls.length]).toEqual([1, 0]);
  await expect.poll(() => isFocused(top), { timeout: 3000 }).toBe(true);
  await userEvent.keyboard('{Enter} ');
  expect([send.mock.calls.length, press.mock.calls.length]).toEqual([1, 0]);
  await userEvent.keyboard('{Tab}{Enter}');
  expect([send.mock.calls.length, press.mock.calls.length]).toEqual([1, 1]);
  for (const one of [top, box]) CVObject.removeChildScene(one);
  await settle();
  expect([isFocused(line), usable(line)]).toEqual([true, [true]]);
});

test('a box with which the chat refuses a line closes with the next Enter, and the line goes on', async () => {
  const { line, box } = interrupt('p');
  CVObject.removeChildScene(box);
  await settle();
  const refuse = vi.fn(() => {
    const refusal = layer.addChild(newBox());
    refusal.addEventListener('click', () => CVObject.removeChildScene(refusal));
  });
  line.addEventListener('keydown', (event) => {
    if (event.key !== 'Enter') return;
    event.preventDefault();
    refuse();
  });
  await userEvent.keyboard('{Enter}{Enter}');
  await settle();
  await userEvent.keyboard('x');
  expect([refuse.mock.calls.length, layer.getLengthChildren(), readLine(line)]).toEqual([1, 0, 'to xbe']);
});

test('who looks up from a form beneath a box can answer the box; a letter leads back, and Enter does not send the form', async () => {
  const line = document.createElement('input');
  below.addChild(line);
  line.focus();
  const box = layer.addChild(newBox());
  const send = vi.fn();
  line.addEventListener('keydown', ({ key }) => key === 'Enter' && send());
  const lookUp = () => expect.poll(() => isFocused(box), { timeout: 3000 }).toBe(true);
  await userEvent.keyboard('an{Enter}');
  await lookUp();
  await userEvent.keyboard('na');
  expect([line.value, isFocused(line), send.mock.calls]).toEqual(['anna', true, []]);
  await lookUp();
});

test('a window takes the keyboard into its first empty field, but into none that is filled', () => {
  const [first, second] = ['', ''].map(() => document.createElement('input'));
  const open = (): unknown => {
    const box = newBox();
    box.prepend(first, second);
    layer.addChild(box);
    const active = document.activeElement;
    layer.removedDialog(box);
    return active;
  };
  expect(open()).toBe(first);
  first.value = 'anna';
  expect(open()).toBe(second);
  second.value = 'secret';
  expect(open()).toHaveProperty('className', 'vm_eo_ok_view');
});

test.each([
  ['a question is on Cancel', '', '', 'vm_eo_cancel_view'],
  ['a form that is filled is on no button: Cancel would drop it', '', '<input value="anna">', 'box'],
  ['a question that comes unexpectedly is on no button', UNASKED, '', 'box'],
])('the focus in %s', (_name, mark, field, place) => {
  const box = newBox();
  box.className = 'box';
  box.insertAdjacentHTML('afterbegin', `${field}<button class="vm_eo_cancel_view"></button>`);
  if (mark) box.setAttribute(mark, '');
  layer.addChild(box);
  expect(document.activeElement).toHaveProperty('className', place);
});
