import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVLayer } from '../../../visuals/CVLayer';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CEDialogs } from './CEDialogs';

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

test('who is writing does not press a button of a box that comes up', () => {
  const field = document.querySelector('main input') as HTMLInputElement;
  field.focus();
  const box = newBox();
  layer.addChild(box);
  expect(document.activeElement).toBe(box);
});

test('who writes on without looking finds all of it in the line, and has pressed nothing in the box', async () => {
  const line = document.createElement('p');
  Object.assign(line, { contentEditable: 'true', textContent: 'to be' });
  below.addChild(line);
  line.focus();
  document.getSelection()?.collapse(line.firstChild, 3);
  const box = newBox();
  const heard: string[] = [];
  box.addEventListener('keydown', ({ key }) => heard.push(key));
  const type = (...keys: string[]): void => {
    for (const key of keys) box.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
  };
  layer.addChild(box);
  type('o', 'r', ' ', 'x', 'Backspace', 'Enter', 'Escape');
  document.getSelection()?.selectAllChildren(document.body);
  expect(document.activeElement).toBe(box);
  await expect.poll(() => document.activeElement, { timeout: 3000 }).toBe(box.firstChild);
  type('Enter', ' ');
  expect(heard).toEqual(['Escape', 'Enter', ' ']);
  CVObject.removeChildScene(box);
  await settle();
  expect([line.textContent, document.getSelection()?.anchorOffset]).toEqual(['to or be', 6]);
});

test.each([
  ['Backspace,Backspace,o', 'tobe'],
  ['x,ArrowLeft,y,ArrowRight,ArrowRight,Delete', 'to yxb'],
  ['Home,x,End,y', 'xto bey'],
])('keys that correct the line do so when it is free again: %s', async (keys, want) => {
  for (const field of [document.createElement('p'), document.createElement('textarea')]) {
    Object.assign(field, { contentEditable: 'true', textContent: 'to be' });
    below.addChild(field);
    field.focus();
    if (field instanceof HTMLTextAreaElement) field.setSelectionRange(3, 3);
    else document.getSelection()?.collapse(field.firstChild, 3);
    const box = newBox();
    layer.addChild(box);
    for (const key of keys.split(',')) box.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
    CVObject.removeChildScene(box);
    await settle();
    expect(field instanceof HTMLTextAreaElement ? field.value : field.textContent).toBe(want);
  }
});

test.each([false, true])('in a letter Enter begins a new line, on a phone with a keyboard too: %s', async (isPhone) => {
  vi.spyOn(CTBaseConst, 'isMobilDevice').mockReturnValue(isPhone);
  const letter = document.createElement('textarea');
  below.addChild(letter);
  letter.focus();
  const box = newBox();
  layer.addChild(box);
  for (const key of ['a', 'Enter', 'b', 'Home', 'c', 'ArrowLeft', 'ArrowLeft', 'End', 'd'])
    box.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  CVObject.removeChildScene(box);
  await settle();
  expect(letter.value).toBe('ad\ncb');
});

test('a second box does not take the keys of who still writes either', () => {
  document.querySelector('input')?.focus();
  const boxes = [newBox(), newBox()];
  for (const box of boxes) layer.addChild(box);
  expect(document.activeElement).toBe(boxes[1]);
});
