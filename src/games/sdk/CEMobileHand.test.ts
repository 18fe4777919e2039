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
