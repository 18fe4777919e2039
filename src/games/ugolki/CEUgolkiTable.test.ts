import { afterEach, expect, test } from 'vitest';
import { loadBoard } from '../board/board.fixture';
import { closeTable } from '../sdk/table.fixture';
import { CVUgolkiGame } from './CVUgolkiGame';

const openBoard = await loadBoard('ugolki', () => new CVUgolkiGame());
const BOARD = '<board><chip color="1" set="33,41"/><chip color="2" set="17"/></board>';
const START = 'b3:fishka_w b4:fishka_w b6:fishka_b';
const LIMITS = { config: 1, house: 40, half: 60, ends: 80 };

function openCorners(convention = LIMITS) {
  const corners = openBoard(BOARD, { convention });
  corners.offer(1, '<step begin="41" end="c,M9,ay"/><step begin="33" end="M"/><step begin="64" end="M"/>');
  return corners;
}
const counters = (): string[] => [...document.querySelectorAll('.vmcl_count')].map((row) => row.textContent ?? '');

afterEach(closeTable);

test.each([
  ['b5', 25, 'b3 b5'],
  ['b7', 9, 'b3 b5 b7'],
])('a press on %s plays the way to it and sends its ends', (cell, end, way) => {
  const corners = openCorners();
  corners.press(`b4 b3 h1 ${cell}`);
  expect(corners.host.sent).toEqual([`tn_make <turn begin="41" end="${end}" place="1"/>`]);
  corners.land();
  expect([corners.pieces().includes(`${cell}:fishka_w`), corners.marked('turn_metka')]).toEqual([true, way]);
});

test('the pointer shows the way to a cell; a path that leaves the board is none', () => {
  const corners = openCorners();
  corners.press('b3');
  corners.point('mousemove', 'b7');
  expect([corners.marked('metka_cell'), corners.open()]).toEqual(['b7 b5', 'b4 b5 b7 c3']);
});

test.each([
  ['the same ends by another way', '41,43,9', 'b4:fishka_w b6:fishka_b b7:fishka_w', 'b3 b5 b7'],
  ['another move', '33,25', 'b3:fishka_w b5:fishka_w b6:fishka_b', 'b4 b5'],
  ['a cell beside the board', '33,64', 'b4:fishka_w b6:fishka_b b7:fishka_w', 'b3 b5 b7'],
])('the own report names %s', (_what, set, pieces, marks) => {
  const corners = openCorners();
  corners.press('b3 b7');
  corners.report(1, `set="${set}"`);
  corners.land();
  expect([corners.pieces(), corners.marked('turn_metka')]).toEqual([pieces, marks]);
});

test('a refused move goes back', () => {
  const corners = openCorners();
  corners.press('b3 b7');
  corners.refuse();
  expect([corners.pieces(), corners.marked('turn_metka'), corners.open()]).toEqual([START, '', 'b3 b4']);
});

test('a move that could not be sent goes back too', async () => {
  const corners = openCorners();
  corners.host.online = false;
  corners.press('b3 b7');
  await expect.poll(corners.open, { timeout: 10_000 }).toBe('b3 b4');
  expect(corners.pieces()).toBe(START);
});

test('the counters follow the offers of both seats, outlive the round and are emptied with the game', () => {
  const corners = openCorners();
  corners.offer(2, '<turn/><countstep house="1" half="21" ends="41"/>');
  corners.offer(2, '<turn/><countstep house="-1" ends="0"/>');
  corners.cmd('rd_end');
  expect(counters()).toEqual(['Moves to leave home', 'Moves to half way21', 'Moves to the end0']);
  corners.cmd('gend');
  expect(counters()).toEqual(['Moves to leave home', 'Moves to half way', 'Moves to the end']);
});

test.each([
  [2, ['#vmg_lib_table_config2']],
  [4, []],
])('house %i is drawn as %j, and a limit that the table lacks has no counter', (config, overlays) => {
  openCorners({ ...LIMITS, config, house: 0, ends: 9 });
  expect([...document.querySelectorAll('[href*=config]')].map((use) => use.getAttribute('href'))).toEqual(overlays);
  expect(counters()).toEqual(['', 'Moves to half way', '']);
});

test('who listens reads where the houses lie', () => {
  expect(openCorners({ ...LIMITS, config: 3 }).read()).toEqual(
    expect.arrayContaining([
      'White’s home: a4, a3, b3, a2, b2, c2, a1, b1, c1, d1',
      'Black’s home: e8, f8, g8, h8, f7, g7, h7, g6, h6, h5',
    ]),
  );
});

test('who listens hears of the own turn again when the rival could not move', async () => {
  const { heard, offer, report, press } = openCorners();
  await expect.poll(heard).toEqual(['Your turn']);
  press('b4 b5');
  report(1, 'set="33,25"');
  report(2, '');
  offer(1, '<step begin="41" end="c"/>');
  await expect.poll(heard).toEqual(['Your turn', 'Your turn']);
});
