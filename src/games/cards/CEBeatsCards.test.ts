import { afterEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../../overall/events/CTEvent';
import { CEBeatsCards } from './CEBeatsCards';
import { openDrawing, partOf } from './tableElements.fixture';

function openPairs(): CEBeatsCards {
  const area = '<rect class="eo_design_view" width="400" height="164"/>';
  return new CEBeatsCards(partOf(openDrawing(`<g class="eo_beats">${area}</g>`), 'eo_beats'));
}

const pictureOf = (pairs: CEBeatsCards, id: number) => pairs.display()?.querySelector(`[href="#vm_lib_card_${id}"]`);
const lightsOf = (pairs: CEBeatsCards) => [...(pairs.display()?.querySelectorAll('[href="#vm_lib_card_svet"]') ?? [])];

afterEach(() => document.body.replaceChildren());

test('pairs stand centred, the defence below the attack', () => {
  const pairs = openPairs();
  expect(pairs.getCoord(0).x).toBe(200);
  pairs.setCards([5, 6, 7], [8]);
  expect([5, 6, 7].map((id) => pairs.getRectCard(id)?.x)).toEqual([69.5, 157.5, 245.5]);
  expect(pairs.getRectCard(8)).toMatchObject({ x: 69.5, y: 54 });
  expect(pairs.getCoord(3, true, true).x).toBe(289.5);
});

test('pairs that have no room side by side cover each other', () => {
  const pairs = openPairs();
  pairs.setCards([5, 6, 7, 8, 9, 10]);
  expect([5, 6, 10].map((id) => pairs.getRectCard(id)?.x)).toEqual([0, 63, 315]);
});

test('a card that stays at its place keeps its picture', () => {
  const pairs = openPairs();
  pairs.setCards([5, 6]);
  const picture = pictureOf(pairs, 5);
  pairs.setCards([5, 9, 7], [0, null]);
  expect([pictureOf(pairs, 5) === picture, pictureOf(pairs, 6), pairs.getCount()]).toEqual([true, null, 3]);
  expect(picture?.getAttribute('x')).toBe('69.5px');
  pairs.setCards();
  expect(pairs.getCount()).toBe(3);
  pairs.setCards([], []);
  expect([pairs.getCount(), pictureOf(pairs, 5)]).toEqual([0, null]);
});

test('the row closes up behind its last pair alone', () => {
  const pairs = openPairs();
  pairs.setCards([5, 6, 7], [8]);
  pairs.delCard(6);
  expect([pairs.getCount(), pairs.getPos(7)]).toEqual([3, 2]);
  pairs.delCard(7);
  expect([pairs.getCount(), pairs.getCardsAndCoords().map(({ m_id }) => m_id)]).toEqual([2, [5, 8]]);
  pairs.addCard(9);
  pairs.addCard(10, false, 2);
  expect([pairs.getPos(9), pairs.getPos(10, false)]).toEqual([2, 2]);
});

test.each([
  [5, 5],
  [8, 5],
  [-1, -1],
])('a press on the light of %i means %i', (lit, meant) => {
  const pairs = openPairs();
  const seen = vi.fn();
  pairs.addEventListener(
    CEBeatsCards.EVENT_MOUSE_CLICK,
    CTEvent.CBind(null, (event: CTEvent) => seen(event.context)),
  );
  pairs.setCards([5], [8]);
  pairs.setSvets([lit, lit, 99]);
  expect(lightsOf(pairs)).toHaveLength(1);
  lightsOf(pairs)[0].dispatchEvent(new MouseEvent(CTEvent.MOUSE_CLICK, { bubbles: true }));
  expect(seen.mock.calls).toEqual([[meant]]);
  pairs.clearSvet();
  expect(lightsOf(pairs)).toHaveLength(0);
});

test('a card takes its light along, and the free place keeps its own', () => {
  const pairs = openPairs();
  pairs.setCards([5, 6]);
  pairs.setSvets([5, 6, -1]);
  pairs.delCard(6);
  expect(lightsOf(pairs)).toHaveLength(2);
  pairs.clearCards();
  expect(lightsOf(pairs)).toHaveLength(1);
});
