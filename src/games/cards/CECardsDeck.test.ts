import { afterEach, expect, test } from 'vitest';
import { CVObject } from '../../visuals/CVObject';
import { CTAnimQueue } from '../sdk/anim/CTAnimQueue';
import { CECardsDeck } from './CECardsDeck';
import { openDrawing, partOf } from './tableElements.fixture';

const openDeck = () =>
  new CECardsDeck(partOf(openDrawing('<g class="eo_deck" transform="translate(200 100)"/>'), 'eo_deck'));
const shownOf = (deck: CECardsDeck) => [...(deck.display()?.children ?? [])].filter(CVObject.getVisible);
const trumpOf = (deck: CECardsDeck) => deck.display()?.querySelector<HTMLElement>('[href="#vm_lib_card_52"]');

afterEach(() => document.body.replaceChildren());

test.each([
  [52, 52, 17],
  [36, 36, 17],
  [36, 8, 7],
  [36, 7, 7],
  [36, 9, 8],
  [36, 3, 3],
  [52, 0, 0],
])('of %i cards, a pile of %i is drawn as %i', (full, count, drawn) => {
  const deck = openDeck();
  deck.init(full, full);
  deck.setCount(count);
  expect(shownOf(deck)).toHaveLength(drawn);
});

test('the next card leaves from the top of the pile, on the screen or within the deck', () => {
  const deck = openDeck();
  const { x, y, width, height } = deck.getNextCardRect();
  expect([x, y, width, height].map(Math.round)).toEqual([166, 68, 85, 110]);
  expect([deck.getNextCardRect(false).x, deck.getNextCardRotation()].map(Math.round)).toEqual([-34, -6]);
  deck.setCount(1);
  expect(deck.getNextCardRect(false)).toMatchObject({ x: 0, y: 0 });
});

test('the trump is the last card, and once dealt it only shows its suit', () => {
  const deck = openDeck();
  deck.setTrump(52);
  deck.setCount(2);
  expect([shownOf(deck).length, trumpOf(deck)?.style.opacity]).toEqual([2, '1']);
  deck.setNextCard();
  expect([shownOf(deck).length, trumpOf(deck)?.style.opacity]).toEqual([1, '1']);
  expect(deck.getNextCardRotation()).toBe(90);
  deck.setNextCard();
  expect(trumpOf(deck)?.style.opacity).toBe('0.2');
  deck.setCount(1);
  expect(trumpOf(deck)?.style.opacity).toBe('1');
  deck.delTrump();
  expect(trumpOf(deck)).toBeNull();
});

test('the top card turns over and becomes the trump; a second one waits', () => {
  const deck = openDeck();
  deck.setCount(6);
  const reveal = deck.getAnimTrump(52);
  expect([deck.getAnimTrump(51), shownOf(deck).length]).toEqual([null, 8]);
  const queue = new CTAnimQueue();
  if (reveal) queue.push(reveal);
  expect(shownOf(deck)).toHaveLength(5 + 2);
  queue.stop();
  expect([shownOf(deck).length, trumpOf(deck)?.style.opacity]).toEqual([5 + 1, '']);
  expect(deck.getAnimTrump(51)).not.toBeNull();
});
