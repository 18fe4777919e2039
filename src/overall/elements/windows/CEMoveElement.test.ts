import { afterEach, beforeEach, expect, test } from 'vitest';
import { CEMoveElement } from './CEMoveElement';

let win: CEMoveElement;
let element: HTMLElement;
let handle: HTMLElement;

beforeEach(() => {
  element = document.createElement('div');
  element.innerHTML = '<i class="eo_obj_move">handle</i><input>';
  element.style.cssText = 'position: absolute; opacity: 0.9';
  handle = element.firstChild as HTMLElement;
  win = new CEMoveElement(element);
  win.init();
  document.body.replaceChildren(element);
});

afterEach(() => {
  win.destroy();
});

function mouse(on: EventTarget, type: string, x: number, y: number, button = 0, buttons = 1): void {
  on.dispatchEvent(new MouseEvent(type, { bubbles: true, clientX: x, clientY: y, button, buttons }));
}

function place(): string[] {
  return [element.style.left, element.style.top, element.style.opacity];
}

test('the window follows the pointer, dimmed, until the button comes up', () => {
  win.init();
  mouse(handle, 'mousedown', 50, 50);
  mouse(document, 'mousemove', 70, 90);
  expect(place()).toEqual(['20px', '40px', '0.6']);
  mouse(document, 'mouseup', 70, 90);
  mouse(document, 'mousemove', 100, 100);
  expect(place()).toEqual(['20px', '40px', '0.9']);
});

test('the pointer counts only inside the view, however wide that is', () => {
  const { clientWidth, clientHeight } = document.documentElement;
  mouse(handle, 'mousedown', 50, 50);
  mouse(document, 'mousemove', 9000, 9000);
  expect(place().slice(0, 2)).toEqual([`${clientWidth - 60}px`, `${clientHeight - 60}px`]);
  mouse(document, 'mousemove', -100, -100);
  expect(place().slice(0, 2)).toEqual(['-40px', '-40px']);
});

test('a wide box lets a window go beyond 2000 pixels', () => {
  const box = document.body.appendChild(document.createElement('div'));
  box.style.cssText = 'position: absolute; width: 4000px; height: 100px';
  win.init(null, box);
  mouse(handle, 'mousedown', 2500, 50);
  mouse(document, 'mousemove', 2600, 50);
  expect(element.style.left).toBe('100px');
});

test('another button, a forbidden move and a destroyed window move nothing', () => {
  mouse(handle, 'mousedown', 50, 50, 2, 2);
  mouse(document, 'mousemove', 70, 70, 0, 2);
  expect(place()).toEqual(['', '', '0.9']);
  win.setMove(false);
  mouse(handle, 'mousedown', 50, 50);
  mouse(document, 'mousemove', 70, 70);
  win.setMove();
  mouse(handle, 'mousedown', 50, 50);
  win.destroy();
  mouse(document, 'mousemove', 70, 70);
  mouse(handle, 'mousedown', 50, 50);
  expect(place()).toEqual(['', '', '0.9']);
});

test('a press on a button in the handle does not take hold of the window', () => {
  const close = handle.appendChild(document.createElement('button'));
  mouse(close, 'mousedown', 50, 50);
  mouse(document, 'mousemove', 70, 70);
  expect(place()).toEqual(['', '', '0.9']);
});

test('when the view changes its size the window goes back to its place', () => {
  mouse(handle, 'mousedown', 50, 50);
  mouse(document, 'mousemove', 70, 70);
  window.dispatchEvent(new Event('resize'));
  expect(place().slice(0, 2)).toEqual(['', '']);
});

test('an error stands beside its field, which gets the focus, and leaves with the window', () => {
  const field = element.querySelector('input') as HTMLInputElement;
  win.showError(element, field, 'Wrong <b>');
  expect(element.querySelector('.vmcl_tooltip')?.textContent).toBe('Wrong <b>');
  expect(document.activeElement).toBe(field);
  win.destroy();
  expect(element.querySelector('.vmcl_tooltip')).toBeNull();
});
