import { afterEach, expect, test, vi } from 'vitest';
import { Point } from '../../../overall/object/Point';
import { Rectangle } from '../../../overall/object/Rectangle';
import { CEBeatsCards } from '../../cards/CEBeatsCards';
import { CECardsDeck } from '../../cards/CECardsDeck';
import { CECardsHand } from '../../cards/CECardsHand';
import { openDrawing, partOf } from '../../cards/tableElements.fixture';
import { CTAnimationCard } from './CTAnimationCard';
import { CTAnimationCardsDeal } from './CTAnimationCardsDeal';
import { CTAnimationObj } from './CTAnimationObj';
import { CTAnimElement, type TMotion } from './CTAnimElement';
import { CTAnimElementObj } from './CTAnimElementObj';
import { CTAnimQueue } from './CTAnimQueue';
import { CTRect } from './CTRect';

const TABLE = `<g class="eo_hand_0" transform="translate(300 500)"><rect class="eo_design_view" width="520" height="110"/></g>
  <g class="eo_hand_1" transform="translate(100 50) rotate(90)"><rect class="eo_design_view" width="520" height="110"/></g>
  <g class="eo_deck" transform="translate(50 300)"/>
  <g class="eo_beats"><rect class="eo_design_view" width="400" height="164"/></g>`;

function openTable() {
  const drawing = openDrawing(TABLE);
  const layer = openDrawing();
  const [own, other] = [0, 1].map((i) => new CECardsHand(partOf(drawing, `eo_hand_${i}`)));
  const deck = new CECardsDeck(partOf(drawing, 'eo_deck'));
  return { layer, own, other, deck, beats: new CEBeatsCards(partOf(drawing, 'eo_beats')) };
}

const newPiece = () => document.createElementNS('http://www.w3.org/2000/svg', 'use');
/** Draws a flight from 0, 0 to 100, 200 at part of its way, and gives the transform as it was written. */
function drawAt(t: number, begin: Rectangle, end: Rectangle, angles: Point | number, motion: TMotion): string {
  const written = vi.fn();
  const piece = newPiece();
  const style = vi.spyOn(piece, 'style', 'get').mockReturnValue({
    set transform(text: string) {
      written(text);
    },
  } as CSSStyleDeclaration);
  const flight = new CTAnimElementObj();
  flight.initObj(openDrawing(), piece, end, 400, begin, angles, null, null, motion);
  flight.m_funState?.(400 * t, flight);
  style.mockRestore();
  return written.mock.lastCall?.[0];
}

afterEach(() => document.body.replaceChildren());

test.each([
  [0.5, 50, 0, 0, ' translate(50px,100px)'],
  [0.5, 50, 0, 90, ' translate(50px,100px) rotate(45deg)'],
  [0.5, 50, 30, 30, ' translate(50px,100px) rotate(30deg)'],
  [1, 50, Number.NaN, Number.NaN, ' translate(100px,200px)'],
])('a straight flight at %d of its way', (t, size, from, to, transform) => {
  const angles = Number.isNaN(to) ? to : new Point(from, to);
  const end = new Rectangle(100, 200, size, size);
  expect(drawAt(t, new Rectangle(0, 0, 100, 100), end, angles, CTAnimElement.onMoveLine)).toBe(transform);
});

test.each([
  [0, 50, ' translate(0px,0px) scale(1.00000,1.00000)'],
  [0.5, 50, ' translate(50px,100px) scale(0.75000,0.75000)'],
  [0.5, 0, ' translate(50px,100px)'],
])('a flight that resizes at %d of its way, to size %i', (t, size, transform) => {
  const end = new Rectangle(100, 200, size, size);
  expect(drawAt(t, new Rectangle(0, 0, 100, 100), end, 0, CTAnimElement.onMoveLineSize)).toBe(transform);
});

test('a speed gives the time of a flight, and without a way there is none', () => {
  const flight = new CTAnimElementObj();
  flight.initObj(openDrawing(), newPiece(), new Rectangle(300, 400), -600, new Rectangle());
  expect(flight.m_time_run).toBe(833);
  flight.initObj(openDrawing(), newPiece(), new Rectangle(), -600, new Rectangle());
  expect(flight.m_time_run).toBe(0);
});

test('an object lies in the layer only while it flies', () => {
  const layer = openDrawing();
  const piece = newPiece();
  const queue = new CTAnimQueue();
  const end = vi.fn();
  queue.push(new CTAnimationObj(layer, piece, new Rectangle(10, 10), 500, new Rectangle(), null, null, end));
  expect(piece.parentNode).toBe(layer);
  queue.stop();
  expect([piece.parentNode, end.mock.calls.length]).toEqual([null, 1]);
});

test('a card leaves its hand when it starts, turns over on its way, and then belongs to the other hand', () => {
  const { layer, own, other } = openTable();
  own.setCards([5]);
  other.setCards([0, 0]);
  const animation = new CTAnimationCard(layer, other, own, 17, 500, 0);
  expect(animation.run(1000)).toBe(true);
  const sprite = layer.firstElementChild;
  expect([other.countCards(), own.countCards()]).toEqual([1, 1]);
  expect(sprite?.getAttribute('href')).toBe('#vm_lib_card_0');
  expect(sprite?.getAttribute('style')).toContain('rotate(90deg)');
  animation.run(1250);
  expect(sprite?.getAttribute('href')).toBe('#vm_lib_card_17');
  expect(Number.parseFloat(sprite?.getAttribute('width') ?? '')).toBeLessThan(1);
  expect(animation.run(1500)).toBe(false);
  expect([own.getCards(), layer.childElementCount]).toEqual([[17, 5], 0]);
});

test('a card flies from its hand to its pair and from there out of the table', () => {
  const { layer, own, beats } = openTable();
  own.setCards([5, 6]);
  const { x, y } = beats.getCoord(0, true, true);
  const queue = new CTAnimQueue();
  queue.push(new CTAnimationCard(layer, own, new CTRect(x, y, 85, 110), 6, 500, -1, null, () => beats.addCard(6)));
  queue.stop();
  expect([own.getCards(), beats.getCount()]).toEqual([[5], 1]);
  queue.push(new CTAnimationCard(layer, beats, new Rectangle(900, 300, 22, 29), 6, 500));
  expect([beats.getCount(), layer.childElementCount]).toEqual([0, 1]);
  queue.stop();
});

test('a deal serves the hands in turn, from the deck, and sets them at the end', () => {
  const { layer, own, other, deck } = openTable();
  deck.setCount(5);
  const events: string[] = [];
  const note = (name: string) => () => void events.push(name);
  const deal = new CTAnimationCardsDeal();
  const hands = [
    { m_hand: own, m_cards: [7, 3, 5] },
    { m_hand: other, m_cards: [0, 0] },
  ];
  deal.initDeal(layer, hands, deck, false, 700, 70, 1, note('card'), note('landed'), note('deal'), note('end'));
  expect(deal.m_objects.map((flight) => (flight.getData() as unknown as { id: number }).id)).toEqual([3, 0, 5, 0, 7]);
  for (let time = 1000; deal.run(time); time += 16) expect(own.countCards()).toBe(0);
  expect([own.getCards(), other.getCards(), layer.childElementCount]).toEqual([[3, 5, 7], [0, 0], 0]);
  expect(deck.getNextCardRect(false)).toMatchObject({ x: 0, y: 0 });
  expect([events[0], events.at(-1), events.filter((name) => name === 'card').length]).toEqual(['deal', 'end', 5]);
});

test('a refill adds to what the hand holds when it ends, also a card that came after it was built', () => {
  const { layer, own, deck } = openTable();
  own.setCards([5]);
  const queue = new CTAnimQueue();
  queue.push(new CTAnimationCard(layer, new Rectangle(0, 0, 85, 110), own, 9, 500));
  const refill = new CTAnimationCardsDeal();
  refill.initDeal(layer, [{ m_hand: own, m_cards: [2] }], deck, true);
  queue.push(refill);
  queue.stop();
  expect(own.getCards()).toEqual([2, 5, 9]);
});

test.each([
  ['a dealt card', true],
  ['a single card', false],
])('%s lands where its hand stands after the phone was turned', (_what, isDealt) => {
  const { layer, own, other, deck } = openTable();
  const deal = new CTAnimationCardsDeal();
  deal.initDeal(layer, [{ m_hand: own, m_cards: [5] }], deck);
  other.setCards([5]);
  const flight = isDealt ? deal : new CTAnimationCard(layer, other, own, 5, 500);
  flight.run(1000);
  const { x, y } = flight.m_objects[0].getData()?.end ?? new Rectangle();
  own.display()?.setAttribute('transform', 'translate(20 40)');
  flight.aim();
  expect(flight.m_objects[0].getData()?.end).toMatchObject({ x: x - 280, y: y - 460 });
  flight.stop();
  expect(own.getCards()).toEqual([5]);
});

test('while a deal goes on, the cards that have landed move with their hand when the phone is turned', () => {
  const { layer, own, deck } = openTable();
  const deal = new CTAnimationCardsDeal();
  deal.initDeal(layer, [{ m_hand: own, m_cards: [2, 3] }], deck, false, 100, 200);
  for (const time of [1000, 1100, 1200]) deal.run(time);
  const [landed] = layer.children;
  const { x, y } = landed.getBoundingClientRect();
  own.display()?.setAttribute('transform', 'translate(320 440)');
  deal.aim();
  const moved = landed.getBoundingClientRect();
  expect([layer.childElementCount, moved.x - x, moved.y - y].map(Math.round)).toEqual([2, 20, -60]);
});

test('a deal that fails takes its sprites along', () => {
  const { layer, own, deck } = openTable();
  const deal = new CTAnimationCardsDeal();
  deal.initDeal(layer, [{ m_hand: own, m_cards: [2, 3] }], deck);
  deal.run(1000);
  expect(layer.childElementCount).toBe(1);
  deal.drop();
  expect(layer.childElementCount).toBe(0);
});
