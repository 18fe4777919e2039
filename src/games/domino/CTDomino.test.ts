/*
 * Checks the numbering of the tiles and the state of a single drawn tile: how a double is chosen,
 * and which face it shows.
 */
import { expect, test } from 'vitest';
import { CEDominoContent } from './CEDominoContent';
import { CTDomino } from './CTDomino';

test('a pair names its tile in either order, and anything else the hidden one', () => {
  expect(CTDomino.arrDiesToIds(['25', '52', '00', '66', '0', '7', 'x1', ''])).toEqual([17, 17, 1, 28, 0, 0, 0, 0]);
  expect([2, 0, 29, -1].map((id) => CTDomino.convertIDToDie(id, false))).toEqual(['10', '0', '', '']);
  // The gaps shrink from 7 to 2, since each smaller half begins with its double and has one pair
  // fewer than the last.
  expect([...Array(30).keys()].filter(CTDomino.isDoubleId)).toEqual([1, 8, 14, 19, 23, 26, 28]);
});

test('a double is chosen either plainly or locked, never both', () => {
  const tile = new CEDominoContent(document, 26);
  tile.setUnLockBase(true);
  const [plain, locked] = tile.display()?.querySelectorAll('[role=button]') ?? [];
  // Locked replaces plain, plain replaces locked, and a second press on the same button clears the
  // choice.
  const states = [plain, locked, plain, plain].map((button) => {
    button.dispatchEvent(new MouseEvent('mousedown'));
    return tile.getFSets();
  });
  expect(states).toEqual([4, 64, 4, 0]);
});

test('a locked tile shows its back and stays the same tile', () => {
  const tile = new CEDominoContent(document, 26);
  const faces = [true, false].map((lock) => {
    tile.setVisibleLock(lock);
    return [tile.getObjId(), tile.display()?.firstElementChild?.getAttribute('href')];
  });
  expect(faces).toEqual([
    [26, '#vm_lib_domino_die_0'],
    [26, '#vm_lib_domino_die_26'],
  ]);
});
