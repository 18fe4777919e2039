/*
 * Plays written or random chains into CTDieLayout and reads back places, branches and cells,
 * without drawing a board. Short chains are compared with exact results. For long ones
 * expectReadable checks what has to hold wherever the tiles lie, and works out the position of
 * each half from the drawing's own geometry instead of trusting the layout's scores.
 */
import { expect, test } from 'vitest';
import { CTDieLayout } from './CTDieLayout';
import type { CTDieObject } from './CTDieObject';
import { CTDomino } from './CTDomino';
import { cellsOf, getName, getRectPos, getRotation, isOutside } from './dieGrid';

const idOf = CTDomino.convertDieToID;

/** "34 45:2 55:2L": each tile at the end behind its colon, else at the first one; L locks it. */
function lay(moves: string, fv4 = false): CTDieLayout {
  const layout = new CTDieLayout(fv4);
  for (const move of moves.split(' ').filter(Boolean)) {
    // In "45:2" the fourth character is the end; "34" has none and goes to end 1.
    const end = Number(move[3] ?? 1);
    // A tile that does not fit this end gives null here, and add then throws, so a wrongly written
    // chain fails loudly.
    layout.add(end, layout.getPositions(idOf(move.slice(0, 2)))[end - 1] as CTDieObject, move.endsWith('L'));
  }
  return layout;
}

const describePlace = (place: CTDieObject | null): string =>
  place ? `${place.m_x},${place.m_y} ${getRotation(place)}° ${place.m_kach}` : '-';

// Places are listed by end, with "-" where the tile cannot go. After "34" the ends are 3 and 4, so
// 45 fits only the second. After five tiles to the left, the sixth stands upright at column 5, row
// 10, no longer in the starting row 13.
test.each([
  ['', false, '25', '22,13 270° 0|-|-|-'],
  ['', true, '33', '22,13 0° 0|-|-|-'],
  ['34', false, '45', '-|26,13 270° -7|-|-'],
  ['34', false, '13', '18,13 270° -7|-|-|-'],
  ['34', true, '66', '-|-|-|-'],
  ['01 02 23 34 45', false, '56', '5,10 180° 3|-|-|-'],
  ['33', true, '36', '19,13 90° -5|25,13 270° -5|22,9 180° -7|22,17 0° -7'],
  ['33', false, '36', '19,13 90° -5|25,13 270° -5|-|-'],
  ['33 36:1 66:1L', true, '56', '-|-|-|-'],
])('after "%s" (four ends: %s) the tile %s has its places', (moves, fv4, tile, places) => {
  expect(lay(moves, fv4).getPositions(idOf(tile)).map(describePlace).join('|')).toBe(places);
});

// Before the double the chain reads 12, 25, 56 with a free 1 at end 1. The 11 laid there takes the
// centre: end 1 is empty again, the three tiles hang on end 2, and the sides open with 1.
test('the first double becomes the centre, and all that lay before is its other branch', () => {
  const { m_cross, m_vectors } = lay('25 12:1 56:2 11:1', true);
  const branches = m_vectors.map(
    ({ m_vector, m_end }) => `${m_vector.map(({ m_id }) => CTDomino.convertIDToDie(m_id))}>${m_end}`,
  );
  expect([m_cross?.m_id, branches]).toEqual([idOf('11'), ['>1', '12,25,56>6', '>1', '>1']]);
});

const LONG = '00 01 11 12 22 23 33 34 44 45 55 56 66 26';

// The first chain has 13 tiles around the centre, one short of a crowd. The second has 18 against
// 3: 22 * 0.7 * 15 / 21 comes out just under 11 in floating point and is cut to 10, hence column
// 32.
test.each([
  [LONG, 22],
  [`${LONG} 24 46 36 13 15 02:2 25:2 35:2`, 32],
])('laid anew, the centre gives way only to a crowd (%#)', (moves, column) => {
  const layout = lay(moves);
  layout.resetViewBoard();
  expect([layout.m_cross?.m_x, layout.m_cross?.m_y]).toEqual([column, 13]);
});

/** The middle of each half, in cells, from the drawing as it is placed. */
function halvesOf(tile: CTDieObject): { x: number; y: number; pips: number }[] {
  const { x, y } = getRectPos(tile);
  // A point is turned first, then shifted, then scaled down to cells, the reverse of the written
  // order.
  const placed = new DOMMatrix()
    .scale(1 / 17.88)
    .translate(x, y)
    .rotate(getRotation(tile));
  const pips = [CTDomino.getMinHalf(tile.m_id), CTDomino.getMaxHalf(tile.m_id)];
  return pips.map((half, i) => {
    const middle = placed.transformPoint({ x: 19, y: 18 + 36 * i });
    return { x: Math.round(middle.x), y: Math.round(middle.y), pips: half };
  });
}

function expectReadable(layout: CTDieLayout): void {
  const cells = layout.getTiles().flatMap((tile) => cellsOf(tile));
  // No cell lies outside, and as many different names as cells means that no two tiles overlap.
  expect([cells.filter(isOutside), new Set(cells.map(getName)).size]).toEqual([[], cells.length]);
  // The middles are whole cells, so the limit admits a distance of 2, or of 2 by 1 (about 2.24),
  // but not 2 by 2 (about 2.83).
  const isJoined = (a: CTDieObject, b: CTDieObject): boolean =>
    halvesOf(a).some((p) => halvesOf(b).some((q) => p.pips === q.pips && Math.hypot(p.x - q.x, p.y - q.y) < 2.3));
  // The first tile of a branch has none before it and is compared with the centre.
  const loose = layout.m_vectors.flatMap(({ m_vector }) =>
    m_vector.filter((tile, i) => !isJoined(m_vector[i - 1] ?? layout.m_cross, tile)),
  );
  expect(loose).toEqual([]);
}

test.each([false, true])('random chains stay on the board, with equal halves together (four ends: %s)', (fv4) => {
  // A fixed seed makes each run play the same chains; it runs on through the rounds, so they
  // differ from each other.
  let seed = 1;
  const below = (limit: number): number => {
    seed = (seed * 48271) % 2147483647;
    return seed % limit;
  };
  for (let round = 0; round < 60; round++) {
    const layout = new CTDieLayout(fv4);
    const left = Array.from({ length: 28 }, (_, i) => i + 1);
    // Ends for certain only because `left` holds exactly the tiles not yet laid: while the board
    // is not blocked, one of them fits.
    while (!layout.isBlocked()) {
      const i = below(left.length);
      // Entries keep the slot through the filter; slot + 1 is the number of the end.
      const ends = [...layout.getPositions(left[i]).entries()].filter(([, place]) => place);
      if (ends.length === 0) continue;
      const [slot, place] = ends[below(ends.length)];
      layout.add(slot + 1, place as CTDieObject);
      left.splice(i, 1);
    }
    expectReadable(layout);
  }
});

// In the first chain 44 comes seventh and becomes the centre, so the six tiles before it turn into
// one branch at a stroke.
test.each([
  '23:1 12:1 14:1 13:2 16:2 46:2 44:2 24:2 02:2 01:2 45:4 25:4 15:2 05:2 00:2',
  '13:1 35:2 05:2 04:2 15:1 24:2 56:1 26:1 23:1 36:1 46:1 14:1 01:1 02:1 22:2 25:3 55:3 12:4 45:3 11:4 34:3 33:3 03:3',
  '26:1 56:2 02:1 05:1 45:2 46:2 25:1 22:1 16:2 23:3 33:3 35:3 12:4 01:2 06:2 14:4 04:4 15:3 00:4 03:4 13:4 24:1',
])('a chain that would run into itself is untangled (%#)', (moves) => {
  expectReadable(lay(moves, true));
});
