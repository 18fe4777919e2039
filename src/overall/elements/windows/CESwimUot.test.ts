import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { Point } from '../../object/Point';
import { CESwimUot } from './CESwimUot';

let notice: CESwimUot;
let layer: HTMLElement;
let field: HTMLElement;

beforeEach(() => {
  vi.useFakeTimers();
  CTEvent.initMOUSE_CLICK(false);
  document.body.innerHTML = '<div style="position:fixed;inset:0"><input style="position:absolute"></div>';
  layer = document.body.firstElementChild as HTMLElement;
  field = layer.firstElementChild as HTMLElement;
  notice = new CESwimUot(document);
});

afterEach(() => {
  notice.destroy();
  vi.useRealTimers();
});

function text(): HTMLElement {
  return notice.getTextField().display() as HTMLElement;
}

function opacity(): number {
  return Number(text().parentElement?.style.opacity);
}

function isShown(): boolean {
  return text().isConnected;
}

test('a notice stays 4 seconds, fades for 3 and is gone; a new one starts afresh', () => {
  notice.showError(layer, field, 'one');
  vi.advanceTimersByTime(3000);
  notice.showError(layer, field, 'two');
  expect(text().textContent).toBe('two');
  vi.advanceTimersByTime(4000);
  expect(opacity()).toBe(0.8);
  vi.advanceTimersByTime(100);
  expect(opacity()).toBeCloseTo((0.8 * 2900) / 3000);
  vi.advanceTimersByTime(2800);
  expect(isShown()).toBe(true);
  vi.advanceTimersByTime(100);
  expect(isShown()).toBe(false);
  expect(vi.getTimerCount()).toBe(0);
});

test('the pointer holds it, and leaving starts the fade at once', () => {
  notice.showError(layer, field, 'hold');
  vi.advanceTimersByTime(2000);
  text().dispatchEvent(new MouseEvent('mouseover'));
  vi.advanceTimersByTime(1000);
  expect(opacity()).toBe(1);
  text().dispatchEvent(new MouseEvent('mouseout'));
  expect(opacity()).toBe(0.8);
  vi.advanceTimersByTime(3000);
  expect(isShown()).toBe(false);
});

test('a click takes it away and the focus nowhere, unless its set-up leaves that out', () => {
  notice.showError(layer, field, 'click');
  expect(text().dispatchEvent(new MouseEvent('mousedown', { cancelable: true }))).toBe(false);
  text().click();
  expect(isShown()).toBe(false);
  notice.init(false, false, 1000);
  notice.showError(layer, field, 'click');
  text().click();
  expect(isShown()).toBe(true);
  vi.advanceTimersByTime(4000);
  expect(isShown()).toBe(false);
});

test.each([
  [0.1, 0.1, 'an1', 1, 1],
  [0.1, 0.9, 'an2', 1, -1],
  [0.9, 0.1, 'an3', -1, 1],
  [0.9, 0.9, 'an4', -1, -1],
])('at %d, %d of the page it opens towards the middle', (x, y, tail, dx, dy) => {
  const at = new Point(Math.round(innerWidth * x), Math.round(innerHeight * y));
  notice.showCoord(layer, at, 'some words');
  expect(layer.querySelector('use')?.getAttribute('href')).toBe(`#vm_lobby_tooltip_${tail}`);
  const box = (text().parentElement as HTMLElement).getBoundingClientRect();
  expect(dx > 0 ? box.left : box.right).toBeCloseTo(at.x + 15, 0);
  expect(dy > 0 ? box.top : box.bottom).toBeCloseTo(at.y + 10 * dy, 0);
});

test('it goes with its field when a keyboard moves the window', () => {
  const place = (): number => text().getBoundingClientRect().top - field.getBoundingClientRect().top;
  field.style.top = '400px';
  notice.showError(layer, field, 'wrong', true, false, 1, 1);
  const before = place();
  field.style.top = '60px';
  vi.advanceTimersByTime(100);
  expect(place()).toBe(before);
});

test.each([
  ['', true],
  ['Anna', false],
])('a press on it reaches the field that it covers, filled with "%s": %s', (value, isReached) => {
  const next = field.cloneNode() as HTMLInputElement;
  next.value = value;
  layer.append(next);
  notice.showError(layer, field, 'words', true, false, 1, 1);
  const { left, top } = text().getBoundingClientRect();
  next.style.top = `${top}px`;
  text().dispatchEvent(new MouseEvent('click', { clientX: left + 5, clientY: top + 5 }));
  expect([isShown(), document.activeElement]).toEqual([false, isReached ? next : field]);
});

test.each([
  ['field', 'false', true],
  ['field', 'true', false],
  ['next', 'false', false],
])('typing in the %s of a notice, wrong: %s, leaves it there: %s', (typed, isWrong, stays) => {
  const next = field.cloneNode() as HTMLElement;
  next.style.top = '40px';
  layer.append(next);
  field.ariaInvalid = isWrong;
  notice.showError(layer, field, 'words', true, false, 1, 1);
  notice.makeWay(typed === 'next' ? next : field);
  expect(isShown()).toBe(stays);
});

test('a centred notice has no tail; on a layer it stays until it is taken away', () => {
  notice.showCoord(layer, new Point(200, 100), 'words', 0, 0);
  const middle = () => {
    const box = text().getBoundingClientRect();
    return [Math.round(box.left + box.width / 2), Math.round(box.top + box.height / 2)];
  };
  expect(middle()).toEqual([215, 100]);
  expect(layer.querySelector('use')).toBeNull();
  layer.append(Object.assign(document.createElement('p'), { style: 'height:100%;margin:0' }));
  notice.setPositionLayerCenter(layer);
  vi.advanceTimersByTime(60_000);
  expect(middle()).toEqual([Math.round(innerWidth / 2), Math.round(innerHeight / 2)]);
});

test('a destroyed notice leaves nothing behind', () => {
  notice.showError(layer, field, 'bye');
  notice.destroy();
  expect(layer.children).toHaveLength(1);
  expect(vi.getTimerCount()).toBe(0);
});
