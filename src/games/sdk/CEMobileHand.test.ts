import { afterEach, beforeEach, expect, test } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CEPlaceGame } from './CEPlaceGame';
import { closeTable, openTable } from './table.fixture';

const LARGE = 'matrix( 1.8, 0, 0, 1.8, -310, -90)';
let place: CEPlaceGame;
let [hand, table] = [document.createElement('div'), document.createElement('div')];
const press = (element: Element): boolean => element.dispatchEvent(new MouseEvent('mousedown'));
const isLarge = (): boolean => hand.getAttribute('transform') === LARGE;

beforeEach(() => {
  [hand, table] = [document.createElement('div'), document.createElement('div')];
  place = new CEPlaceGame(0, openTable().view);
  CTBaseConst.MOBILE = true;
  CTBaseConst.setSettingsGameResizeHand(true);
  place.readAllGlobalSettings();
});

afterEach(() => {
  closeTable();
  CTBaseConst.MOBILE = false;
});

test('a press on the hand enlarges it, one on the table makes it small again', () => {
  place.enableModeMobileHand(hand, table, LARGE);
  press(table);
  expect(isLarge()).toBe(false);
  press(hand);
  press(hand);
  expect(isLarge()).toBe(true);
  press(table);
  expect(isLarge()).toBe(false);
  place.setHandMax();
  expect(isLarge()).toBe(true);
  place.destroy();
  press(hand);
  expect(isLarge()).toBe(false);
});

test.each([
  [0, true],
  [2, false],
])('the hand of seat %i makes the table give way: %s', (pos, want) => {
  const seat = new CEPlaceGame(pos, place.m_table_v);
  const isMarked = (): boolean => !!document.querySelector('.vmcl_hand_large');
  seat.enableModeMobileHand(hand, table, LARGE);
  press(hand);
  expect(isMarked()).toBe(want);
  seat.destroy();
  expect(isMarked()).toBe(false);
});

test('another hand takes over from the first', () => {
  const first = hand;
  place.enableModeMobileHand(first, table, LARGE);
  press(first);
  hand = document.createElement('div');
  place.enableModeMobileHand(hand, table, LARGE);
  press(first);
  press(hand);
  expect([first.getAttribute('transform'), isLarge()]).toEqual(['', true]);
});

test.each([
  [false, false, true, false, false],
  [true, false, false, true, true],
  [true, true, true, true, false],
])('phone %j, one click %j', (phone, oneClick, isOneClick, isResize, isBoth) => {
  CTBaseConst.MOBILE = phone;
  CTBaseConst.setSettingsGameOneClick(oneClick);
  place.readAllGlobalSettings();
  CTBaseConst.setSettingsGameOneClick(false);
  place.enableModeMobileHand(hand, table, LARGE);
  press(hand);
  expect([place.isSettingsHandOneClick(), place.isSettingsResizeHand(), isLarge()]).toEqual([
    isOneClick,
    isResize,
    isResize,
  ]);
  expect(place.isSettingsResizeHandAndOneClick()).toBe(isBoth);
});

const SAME = 'matrix(1, 0, 0, 1, 0, 0)';

// The first tap enlarges the hand, so another card lies under the second one.
test.each([
  ['quickly, at the same place', 100, 10, 1, LARGE, 'first first'],
  ['after a while', 600, 0, 1, LARGE, 'first other'],
  ['quickly, on the card beside it', 100, 20, 1, LARGE, 'first other'],
  ['by a key', 100, 0, 0, LARGE, 'first other'],
  ['where the hand was large all the time', 100, 0, 1, SAME, 'first other'],
])('a second tap %s counts for the right card', async (_how, after, aside, detail, matrix, want) => {
  const page = document.createElement('div');
  page.className = 'vmcl_table';
  const card = (name: string): string => `<rect class="${name}" width="85" height="110"/>`;
  page.innerHTML = `<svg><g class="table"/><g class="hand">${card('first')}${card('other')}</g></svg>`;
  document.body.append(page);
  const part = (name: string): Element | null => page.querySelector(`.${name}`);
  const pressed: string[] = [];
  for (const name of ['first', 'other']) part(name)?.addEventListener('mousedown', () => pressed.push(name));
  const tap = (name: string, timeStamp: number, clientX: number): void => {
    const event = new MouseEvent('mousedown', { bubbles: true, clientX, clientY: 200, detail });
    Object.defineProperty(event, 'timeStamp', { value: timeStamp });
    part(name)?.dispatchEvent(event);
  };

  document.body.dispatchEvent(new PointerEvent('pointerdown', { pointerType: 'touch', bubbles: true }));
  document.body.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, detail: 1 })); // ends what the test before has begun
  place.enableModeMobileHand(part('hand'), part('table'), matrix);
  tap('first', 0, 300);
  await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
  const shown = performance.now();
  tap('other', shown + after, 300 + aside);
  expect(pressed.join(' ')).toBe(want);
  tap('other', shown + after + 10, 300);
  expect(pressed.at(-1)).toBe('other');
  place.destroy();
  page.remove();
});
