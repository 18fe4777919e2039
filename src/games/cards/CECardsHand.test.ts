/*
 * Exercises a hand of cards as a player meets it: where cards are laid, how they are sorted, which
 * ones answer the mouse or keyboard, and what remains after removal or destruction. A test builds
 * a hand on a small SVG drawing, fills it through the public methods, then reads back either its
 * records or the drawn elements. Small helpers do that reading, addressing a card by its position
 * in the hand after sorting, not by its id.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { Point } from '../../overall/object/Point';
import { CVObject } from '../../visuals/CVObject';
import type { ICardEvent } from './CECardContent';
import { CECardsHand } from './CECardsHand';
import { openDrawing, partOf } from './tableElements.fixture';

const { SORT_UNSORT, SORT_SUIT_TO_RANG, SORT_RANG_TO_SUIT } = CECardsHand;

/**
 * The default area leaves 400 - 85 = 315 across and 150 - 110 = 40 down beyond one card, and the
 * expected places follow from this. `mark` is extra markup inside the hand's group, by which a
 * table can set options.
 */
function openHand(width = 400, height = 150, mark = ''): CECardsHand {
  const area = `<rect class="eo_design_view" width="${width}" height="${height}"/>`;
  return new CECardsHand(partOf(openDrawing(`<g class="eo_hand_0">${area}${mark}<g/></g>`), 'eo_hand_0'));
}

/**
 * Places come from the records, not from the drawing. A missing record would read as the origin,
 * so expectations of (0, 0) rest on the cards being there.
 */
const placesOf = (hand: CECardsHand) => hand.getCards().map((_, i) => hand.getObjCard(i)?.m_pos ?? new Point());
const cardOf = (hand: CECardsHand, i: number) => hand.getObjCard(i)?.m_obj?.display() as Element;
const faceOf = (hand: CECardsHand, i: number) => cardOf(hand, i).children[0];
const hitOf = (hand: CECardsHand, i: number) => cardOf(hand, i).querySelector('[role="button"]');
/**
 * The opacity alone is not enough: the part must also be displayed to count as a veil.
 */
const isVeiled = (hand: CECardsHand, i: number) =>
  [...cardOf(hand, i).children].some(
    (part) => CVObject.getVisibleD(part) && part.matches('[style*="fill-opacity: 0.4"]'),
  );
/**
 * The press goes to the last child of the card, which lies on top of its other parts.
 */
const press = (hand: CECardsHand, i: number) =>
  cardOf(hand, i).lastElementChild?.dispatchEvent(new MouseEvent('mousedown'));

afterEach(() => document.body.replaceChildren());

test.each([
  ['side by side', 4, [0, 87, 174, 261], [0, 0, 0, 0]],
  ['over each other', 10, [0, 35, 70, 105], [0, 0, 0, 0]],
  ['in rows when they would be less than 15 apart', 22, [0, 15, 30, 45], [0, 30]],
])('cards lie %s', (_name, count, left, rows) => {
  // The step is 87 while there is room. Ten cards must share 315 over nine steps, which gives 35.
  // At 22 cards a second row begins, 30 lower.
  const hand = openHand();
  hand.setFunSort(hand.noSortCards);
  hand.setCards(Array(count).fill(5));
  const places = placesOf(hand);
  expect(places.slice(0, 4).map(({ x }) => x)).toEqual(left);
  expect([places[0].y, places[count - 1].y]).toEqual([rows[0], rows.at(-1)]);
});

test('rows keep within the area, and a hand may grow from its right edge', () => {
  const hand = openHand(400, 120, '<g class="eo_type_right"/>');
  hand.setCards(Array(22).fill(5));
  // The last card has the same x as the first because it starts the second row. That row is only
  // 10 lower, since 120 - 110 leaves no more room.
  expect([placesOf(hand)[0], placesOf(hand)[21]]).toEqual([new Point(315, 0), new Point(315, 10)]);
  expect(hand.getRectFirstCard().x).toBe(315);
  expect(hand.display()?.children.length).toBe(22);
});

test('in an area that is no wider than a card all cards lie at its origin', () => {
  // Exactly the size of one card, so nothing is left over for a step or a row.
  const hand = openHand(85, 110);
  hand.setCards([5, 6, 7]);
  expect(placesOf(hand)).toEqual([new Point(), new Point(), new Point()]);
});

test.each([
  ['rank, then suit', SORT_RANG_TO_SUIT, '', [0, 1, 14, 9, 11]],
  ['suit, then rank', SORT_SUIT_TO_RANG, '', [0, 1, 9, 11, 14]],
  ['suit, then rank with the ten below the ace', SORT_SUIT_TO_RANG, 'type2', [0, 1, 11, 9, 14]],
  ['nothing', SORT_UNSORT, '', [11, 14, 9, 0, 1]],
])('a hand sorts by %s', (_name, type, ranks, cards) => {
  const hand = openHand();
  // An empty string keeps the rank order that the hand already has. Id 0 has letters found in
  // neither order, gets index -1 and so comes first in the sorted cases.
  hand.setTypeSort(type, ranks && CECardsHand.VECTOR_SORT_RANG_TYPE2);
  hand.setCards([11, 14, 9, 0, 1]);
  expect(hand.getCards()).toEqual(cards);
});

test('a gap parts the suits of a hand', () => {
  const hand = openHand(800);
  hand.setTypeSort(SORT_SUIT_TO_RANG);
  hand.setGroup(1);
  hand.setCards([1, 2, 20]);
  // Cards 1 and 2 share a suit and 20 begins the next. The gap takes the third place, so 20 lands
  // on the fourth, yet the gap is no card of the hand.
  expect(placesOf(hand).map(({ x }) => x)).toEqual([0, 87, 3 * 87]);
});

test('added cards come before the held ones where nothing is sorted, and fly to the place after them', () => {
  const hand = openHand();
  hand.setFunSort(hand.noSortCards);
  hand.setCards([1, 2, 3]);
  // Asked before the cards are added: three held cards fill places 0 to 2, so the new one is sent
  // to 3 * 87 = 261.
  expect(hand.calculateAddCards([9])[0].m_pos.x).toBe(3 * 87);
  hand.addCards([9]);
  expect(hand.getCards()).toEqual([9, 1, 2, 3]);
});

test('each of two equal ids finds a card of its own', () => {
  const hand = openHand();
  hand.setCards([5, 5, 7]);
  // A position is given out once. The third 5 finds no card left and 8 was never held, so both get
  // -100.
  expect(hand.getPosCards([7, 5, 5, 5, 8])).toEqual([2, 0, 1, -100, -100]);
  hand.delCards([5, 5]);
  expect(hand.getCards()).toEqual([7]);
  // The elements are evaluated in order: the count is 0 only because the deletion before it took
  // the last card, 7, by its position.
  expect([hand.delCard(5), hand.delCard(3, true), hand.delCard(0, true), hand.countCards()]).toEqual([
    false,
    false,
    true,
    0,
  ]);
});

test('only cards that can be played answer a press and stay bright', () => {
  const hand = openHand();
  const seen = vi.fn();
  hand.addEventListener(
    CElementsConst.EVENT_OK,
    CTEvent.CBind(null, ({ context }: CTEvent<ICardEvent>) => seen(context.id)),
  );
  hand.setCards([1, 2, 3]);
  // The last argument lets a press select the card; without it there would be nothing for
  // `getSetCards` to report.
  hand.unlocksAndBlack([2], false, true);
  for (const i of [0, 1, 2]) press(hand, i);
  expect(seen.mock.calls).toEqual([[2]]);
  expect(hand.getSetCards()).toEqual([2]);
  expect([0, 1, 2].map((i) => isVeiled(hand, i))).toEqual([true, false, true]);
  hand.locksAndUnBlack();
  // Locking has already dropped the selection, and this press neither raises the event again nor
  // restores it.
  press(hand, 1);
  expect([seen.mock.calls.length, hand.getSetCards()]).toEqual([1, []]);
});

test('the keyboard reaches cards that can be played, and presses them', () => {
  const hand = openHand();
  hand.setCards([1, 22]);
  hand.unlocks([22], false, true);
  // A locked card has no button at all, so the keyboard cannot land on it.
  expect(hitOf(hand, 0)).toBeNull();
  hitOf(hand, 1)?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  expect([hand.getSetCards(), hitOf(hand, 1)?.getAttribute('aria-pressed')]).toEqual([[22], 'true']);
});

test('a card lifts under the pointer, and a selected one stands out', () => {
  const hand = openHand();
  hand.setCards([1]);
  hand.unlocks(null, false, true);
  const place = () => [faceOf(hand, 0).getAttribute('x'), faceOf(hand, 0).getAttribute('y')];
  hitOf(hand, 0)?.dispatchEvent(new MouseEvent('mouseover'));
  expect(place()).toEqual(['-10px', '-15px']);
  press(hand, 0);
  expect(place()).toEqual(['0px', '-18px']);
  // Hovering must not move a selected card: neither entering nor leaving it may replace the -18 of
  // the selection.
  hitOf(hand, 0)?.dispatchEvent(new MouseEvent('mouseover'));
  hitOf(hand, 0)?.dispatchEvent(new MouseEvent('mouseout'));
  expect(place()).toEqual(['0px', '-18px']);
  hand.unsetShiftCards();
  expect(place()).toEqual(['0px', '0px']);
});

test('a selection survives adding and removing cards', () => {
  const hand = openHand();
  hand.setCards([3, 5]);
  hand.unlocks(null, false, true);
  press(hand, 1);
  // Sorting moves the selected 5 from position 1 to 2, and deleting 3 moves it back, so the
  // selection has to follow the card and not its position.
  hand.addCards([1, 9]);
  hand.delCards([3]);
  expect([hand.getCards(), hand.getSetCards()]).toEqual([[1, 5, 9], [5]]);
});

test('a pile draws its last cards alone, and a hand without an element draws nothing', () => {
  const pile = openHand();
  // Only the drawing is limited to three; all five cards still count.
  pile.init(null, null, null, undefined, 3);
  pile.setCards([1, 2, 3, 4, 5]);
  expect([pile.countCards(), pile.display()?.children.length]).toEqual([5, 3]);
  const hidden = new CECardsHand(null);
  hidden.setCards([2, 1]);
  expect(hidden.getCards()).toEqual([1, 2]);
});

test('a destroyed hand leaves no card and no listener', () => {
  const hand = openHand();
  hand.setCards([1, 2]);
  hand.unlocks();
  // Cards and display are fetched before `destroy`, so the checks do not depend on what the hand
  // returns afterwards.
  const cards = [0, 1].map((i) => hand.getObjCard(i)?.m_obj);
  const display = hand.display();
  hand.destroy();
  expect(display?.childElementCount).toBe(0);
  expect(cards.every((card) => card?.isDestroy())).toBe(true);
});
