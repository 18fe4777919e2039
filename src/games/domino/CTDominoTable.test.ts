/*
 * Plays server messages into a whole domino table and checks what the page then shows. A state
 * built with `running` and `board` opens the table, `cmd` delivers further messages, and `land`
 * lets the tiles that are still flying arrive. Checks made before `land` pin down what must not
 * show yet, those after it the final picture. A 0 stands for an unseen tile in a hand and for a
 * locked double on the board.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { closeTable } from '../sdk/table.fixture';
import { board, openDomino, running, seat } from './domino.fixture';

afterEach(closeTable);

// The bazaar is what remains of 28 after the board and the three tiles in hand. In the first row
// the halves 2 and 5 make the centre 25, so three tiles lie and 22 remain. In the broken branch
// 1:3 does not fit the 2, so it and 2:4 are not drawn, yet both are counted: 28 - 5 - 3 = 20.
test.each([
  ['a centre made of the first halves', board('', '2,2,4', '5,5,6'), '24,25,56', 22],
  ['a locked double', board('', '2,2,4', '5,5,6,6,6 1'), '0,24,25,56', 21],
  ['a cross', board('33', '3,3,5', '3', '3,1,3', '3,3,0,6'), '03,13,33,35', 21],
  ['a branch that breaks off', board('25', '2,1,3,2,4', '5,5,6,6,0'), '06,25,56', 20],
  ['no board', '', '', 25],
])('a whole state with %s', (_name, nodes, tiles, basar) => {
  const { laid, view } = openDomino(running(nodes, '11,12', '0'), 'osel');
  expect([laid(), view.m_basar.getCount()]).toEqual([tiles, basar]);
});

test('a tile that still flies is not laid a second time by a whole state', () => {
  const { cmd, reload, land, laid, hand } = openDomino(running(board('34', '3', '4'), '11', '0,0'));
  // The 44 is still in the air when the next state, which already has it as the centre, replaces
  // the board.
  cmd('tn_make', seat(2, '0', 'end2="44"'));
  reload(running(board('44', '4,4,3', '4'), '11', '0'));
  land();
  expect([laid(), hand(1)]).toEqual(['34,44', '0']);
});

test.each([
  ['', '', 24],
  [`<game>${board('25', '2', '5,5,6')}</game>`, '25,56', 22],
])('a round is dealt on the board that it brings (%#)', (game, tiles, basar) => {
  const { cmd, land, laid, hand, view } = openDomino(running(board('34', '3', '4'), '11', '0'));
  cmd('rd_begin', `${game}<users>${seat(1, '00,16')}${seat(2, '0,0')}</users>`);
  expect(hand()).toBe('');
  land();
  expect([laid(), hand(), hand(1), view.m_basar.getCount()]).toEqual([tiles, '00,16', '0,0', basar]);
});

// The 44 locks the fourth and last open end, so nothing can be laid.
test('hands and scores are shown, and a fish is called, when the last tile has landed', () => {
  const closed = board('00', '0,0,1,1,1 1', '0,0,2,2,2 1', '0,0,3,3,3 1', '0,0,4');
  const { cmd, land, hand, text } = openDomino(running(closed, '56', '0,0'), 'osel');
  cmd('tn_make', seat(2, '0', 'end4="44" lock4="1"'));
  cmd('rd_end', seat(1, '56') + seat(2, '66').replace('score="0"', 'score="12"'));
  expect([hand(1), text('eo_score_1')]).toEqual(['0', '0']);
  land();
  expect([hand(1), text('eo_score_1'), text('vm_cl_layer_swim')]).toEqual(['66', '12', 'Fish! No tile fits any more']);
});

// Both ends show 5 and all seven tiles with a 5 are laid, so neither 00 nor 66 fits.
test.each([
  ['down', board('55', '5,5,0,0,1,1,5', '5,5,2,2,3,3,5,5,4,4,6,6,5'), 'eo_notice_top'],
  ['up', board('55', '5,5,2,2,3,3,5,5,4,4,6,6,5,5,0,0,1,1,5', '5'), 'eo_notice_bottom'],
])('a fish is called clear of a chain that bends %s', (_way, chain, place) => {
  const { cmd, land, view } = openDomino(running(chain, '00', '0'));
  const showMsg = vi.spyOn(view, 'showMsg');
  cmd('rd_end', seat(1, '00') + seat(2, '66'));
  land();
  expect(showMsg.mock.lastCall?.[1]?.getAttribute('class')).toBe(place);
});

test('the last hands lie open for a while before the result of the game covers them', () => {
  const { cmd, land, hand } = openDomino(running(board('34', '3', '4'), '56', '0'));
  const isCovered = () => !!document.querySelector('.eo_result_table');
  cmd('tn_make', seat(2, '', 'end1="13"'));
  land();
  cmd('rd_end', seat(1, '56') + seat(2, ''));
  cmd('gend', '<users><user uid="1" reason="win"/></users>');
  // The seat has dropped its tiles at the end of the game, but its drawn hand has to stay visible.
  expect([hand(), isCovered()]).toEqual(['56', false]);
  land();
  expect(isCovered()).toBe(true);
});

// The hand grows from one tile to three, so the draw counts as new.
test('a watcher sees the seat in front draw and lay like any other', () => {
  const { cmd, land, hand, laid, open } = openDomino({ ...running(board('34', '3', '4'), '0', '0'), uid: 9 });
  cmd('tn_offer', seat(1, '0,0,0', 'countadd="2"'));
  cmd('tn_make', seat(1, '0,0', 'end1="13"'));
  land();
  expect([hand(), laid(), open()]).toEqual(['0,0', '13,34', []]);
});

test('the bazaar shows its first places, and the last of them goes next', () => {
  const { m_basar } = openDomino({}).view;
  const show = (count: number) => {
    m_basar.setCount(count);
    return [m_basar.display()?.querySelectorAll('use').length, m_basar.getNextRect(false).x];
  };
  // A count is held between 0 and 28. The full bazaar has its last tile 13 steps along, as in two
  // rows of 14.
  expect([10, -2, 3, 30].map(show)).toEqual([
    [10, 9 * 26],
    [0, 0],
    [3, 2 * 26],
    [28, 13 * 26],
  ]);
});

test('a closed table leaves no tile that listens', () => {
  const { cmd, press, view } = openDomino(running(board('33', '3,3,6', '3'), '66', '0'), 'osel');
  cmd('tn_offer', seat(1, '66', 'set1="6;66"'));
  press('6:6');
  // Collected before closing, because removed elements can no longer be found through the
  // document; the count of 3 proves that the last check is not about an empty list.
  const buttons = [...document.querySelectorAll('use[role=button]')];
  closeTable();
  expect([buttons.length, view.m_board.isDestroy()]).toEqual([3, true]);
  expect(buttons.filter((button) => button.hasAttribute('role'))).toEqual([]);
});

// The lock belongs to the 66 that ends the branch; 55 and 56 before it keep their faces.
test('who comes back also sees what lies beyond a double at an end that was locked later', () => {
  const { laid } = openDomino(running(board('', '2,2,4', '5,5,5,5,6,6,6 1'), '11,12', '0'), 'osel');
  expect(laid()).toBe('0,24,25,55,56');
});
