/*
 * Plays draughts and giveaway draughts through a loaded board: cells are pressed, server messages
 * are fed in, and pieces, marks and sent messages are compared. Cells are numbered from 0 at a8,
 * row by row, so 21 is f6 and 42 is c3. `land` lets the queued moves finish before the board is
 * looked at.
 */
import { afterEach, expect, test } from 'vitest';
import { loadBoard } from '../board/board.fixture';
import { CVPoddavkiGame } from '../poddavki/CVPoddavkiGame';
import { closeTable } from '../sdk/table.fixture';
import { CVShashkiGame } from './CVShashkiGame';

const openBoard = await loadBoard('shashki', () => new CVShashkiGame());
const openGiveaway = await loadBoard('poddavki', () => new CVPoddavkiGame());
const chips = (white: string, black: string): string =>
  `<board><chip color="1" set="${white}"/><chip color="2" set="${black}"/></board>`;
const BOARD = chips('21,42', '12,17,35');
/**
 * The same position as BOARD in names: 12 is e7, 17 is b6 and 35 is d4.
 */
const START = 'b6:fishka_b c3:fishka_w d4:fishka_b e7:fishka_b f6:fishka_w';
/**
 * The man on f6 takes e7 and lands on d8, then takes b6 and lands on a5. The man on c3 takes d4
 * and lands on e5.
 */
const OFFER = '<step begin="21,3" del="12,17" end="24"/><step begin="42" del="35" end="28"/>';

function openDraughts(open = openBoard) {
  const draughts = open(BOARD);
  draughts.offer(1, OFFER);
  return draughts;
}

afterEach(closeTable);

test.each([
  ['draughts', openBoard],
  ['giveaway draughts', openGiveaway],
])('at %s a capture is walked cell by cell, crowned on its way and sent at its end', (_game, open) => {
  const draughts = openDraughts(open);
  // The choice goes from c3 to f6, and a5 is ignored because it is not the next cell of the path.
  draughts.press('c3 f6 a5');
  expect([draughts.marked('circle'), draughts.open()]).toEqual(['f6', 'c3 d8']);
  // After the first jump the piece can't be changed, so the press on c3 has no effect.
  draughts.press('d8 c3');
  draughts.land();
  expect([draughts.marked('circle'), draughts.open(), draughts.host.sent]).toEqual(['d8', 'a5', []]);
  // The man became a king on d8 in the middle of its path, and only e7 is gone so far.
  expect(draughts.pieces()).toBe('b6:fishka_b c3:fishka_w d4:fishka_b d8:damka_w');
  draughts.press('a5');
  draughts.land();
  expect(draughts.host.sent).toEqual(['tn_make <turn set="21,3,24" place="1"/>']);
  expect(draughts.pieces()).toBe('a5:damka_w c3:fishka_w d4:fishka_b');
});

test('a path that is pressed faster than it flies leaves no circle, and may end where it began', () => {
  const draughts = openBoard(chips('33', '26,28,42,44'));
  draughts.offer(
    1,
    '<step begin="33,19,37,51" del="26,28,44,42" end="33"/><step begin="33,51,37,19" del="42,44,28,26" end="33"/>',
  );
  draughts.press('b4 d6 f4 d2 b4');
  // The report repeats the path just sent, so the move must not be played again.
  draughts.report(1, 'set="33,19,37,51,33" beat="26,28,44,42"');
  draughts.land();
  expect([draughts.pieces(), draughts.marked('circle'), draughts.host.sent.length]).toEqual(['b4:fishka_w', '', 1]);
});

test('paths that begin alike share their cells, and the longer one must be walked', () => {
  const draughts = openBoard(chips('42', '17,33'));
  draughts.offer(
    1,
    '<step begin="42" del="33" end="24"/><step begin="42,24" del="33,17" end="10"/><step begin="" end="3"/>',
  );
  // The first path ends on a5 and the second passes through it. They share that branch, so a5 has
  // a follower, c7, and nothing is sent yet.
  draughts.press('c3 a5');
  expect([draughts.open(), draughts.host.sent]).toEqual(['c7', []]);
});

test('black sees the other side’s path marked, and is crowned on the first row', () => {
  const draughts = openBoard(chips('21', '12,17,49'), { uid: 2 });
  expect(document.querySelector('.eo_place_fishka_white')?.getAttribute('href')).toBe('#vmg_lib_table_fishka_black');
  draughts.report(1, 'set="21,3,24" beat="12,17"');
  draughts.offer(2, '<step begin="49" del="" end="56,58"/>');
  draughts.land();
  expect(draughts.marked('turn_metka')).toBe('f6 d8 a5');
  // Cell 56 is a1, in the last eight cells, where a black man is crowned.
  draughts.press('b2 a1');
  draughts.land();
  expect([draughts.pieces(), draughts.marked('turn_metka')]).toEqual(['a1:damka_b a5:damka_w', '']);
});

test('a refused path goes back whole', () => {
  const draughts = openDraughts();
  draughts.press('f6 d8 a5');
  draughts.refuse();
  expect([draughts.pieces(), draughts.open()]).toEqual([START, 'c3 f6']);
  draughts.press('c3 e5');
  // Index 1, because the refused path stays in the list as the first message.
  expect(draughts.host.sent[1]).toBe('tn_make <turn set="42,28" place="1"/>');
});

test.each(['f6 d8', 'f6 d8 a5'])('after %s the move that the clock has made is the one on the board', (pressed) => {
  const draughts = openDraughts();
  draughts.press(pressed);
  // The reported move is c3 to e5, not the one pressed, so f6 and the taken pieces must come back.
  draughts.report(1, 'set="42,28" beat="35"');
  draughts.refuse();
  draughts.land();
  expect([draughts.pieces(), draughts.open()]).toEqual(['b6:fishka_b e5:fishka_w e7:fishka_b f6:fishka_w', '']);
});

test.each(['rd_end', 'gend'])('"%s" empties the board, and no old move is made on the next one', (method) => {
  const draughts = openDraughts();
  draughts.press('f6 d8');
  draughts.cmd(method);
  draughts.land();
  expect([draughts.pieces(), draughts.marked('circle')]).toEqual(['', '']);
  draughts.cmd('rd_begin', `<game>${BOARD}</game>`);
  // The new round has no offer yet, so these presses must neither move nor send anything.
  draughts.press('a5 c3 e5');
  expect([draughts.pieces(), draughts.host.sent]).toEqual([START, []]);
});

test('an offer that ends while a move still flies opens nothing', () => {
  const draughts = openBoard(BOARD);
  draughts.report(2, 'set="17,24"');
  draughts.offer(1, OFFER);
  // This report ends the offer while the black move is still in flight.
  draughts.report(1, 'set="42,28" beat="35"');
  draughts.land();
  expect(draughts.open()).toBe('');
});

test('cells beside the board are skipped, and paths over them dropped', () => {
  const draughts = openBoard(chips('21,42,64,-1', '12,17,35'));
  draughts.report(2, 'set="17,70"');
  draughts.report(2, 'set="17,24" beat="64"');
  // Cell 99 drops the whole first path, while in the second only the end 64 is left out and 28,
  // e5, stays.
  draughts.offer(1, '<step begin="21,99" del="12,17" end="24"/><step begin="42" del="35" end="64,28"/>');
  draughts.press('c3');
  expect([draughts.pieces(), draughts.open()]).toEqual([START, 'e5']);
});
