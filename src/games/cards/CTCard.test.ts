/*
 * Checks how a card's number is split into suit, rank and letters, including numbers outside the
 * deck, and how the size of its picture is derived.
 */
import { expect, test } from 'vitest';
import { CTCard } from './CTCard';

test.each([
  [13, 1, 13, 'P', 'A', 'T'],
  [14, 2, 1, 'T', '2', '2'],
  [22, 2, 9, 'T', '0', '10'],
  [37, 3, 11, 'B', 'Q', 'Q'],
  [52, 4, 13, 'C', 'A', 'T'],
  [53, 5, 0, 'J', 'B', 'B'],
  [54, 5, 0, 'J', 'R', 'R'],
  [0, 0, 0, 'S', 'undefine', 'undefine'],
  [-5, 0, 0, 'S', 'undefine', 'undefine'],
  [55, 5, 3, 'J', 'undefine', 'undefine'],
  [66, 6, 1, 'S', 'undefine', 'undefine'],
  [100, 8, 9, 'S', 'undefine', 'undefine'],
])('card %i has suit %i and rank %i', (id, suit, rank, suitLetter, rankLetter, name) => {
  // For 22 the suit is 22 / 13 rounded up, 2, and the rank 1 + 21 % 13 = 9. Numbers above 54 still
  // go through this arithmetic, but have no rank letter.
  expect([CTCard.getSuit(id), CTCard.getRang(id)]).toEqual([suit, rank]);
  expect([CTCard.getSuitStr(id), CTCard.getRangStr(id), CTCard.getRangString(id)]).toEqual([
    suitLetter,
    rankLetter,
    name,
  ]);
});

test.each([
  [110, 85],
  [100, 77],
  [80, 62],
  [72, 56],
  [55, 43],
  [0, 0],
])('a card of height %i is %i wide', (height, width) => {
  expect(CTCard.getWidthCard(height)).toBe(width);
});

test('a picture of a card has the standard size unless a height is given', () => {
  const size = (card: Element) => [card.getAttribute('href'), card.getAttribute('width'), card.getAttribute('height')];
  // A height of -1 counts as not given, so the standard 110 applies.
  expect(size(CTCard.getCardObj(document, 17, -1))).toEqual(['#vm_lib_card_17', '85px', '110px']);
  expect(size(CTCard.getBackCard(document, 55))).toEqual(['#vm_lib_card_100', '43px', '55px']);
});
