/*
 * Plays whole turns at a domino table through its fixture: server commands go in, tiles are
 * pressed by their labels, and the tests compare what was sent, what lies on the board, what the
 * hands hold and what can still be pressed. Commands may queue up behind flying tiles, so many
 * tests call land before they look at the result.
 */
import { afterEach, expect, test } from 'vitest';
import { closeTable } from '../sdk/table.fixture';
import { board, openDomino, running, seat } from './domino.fixture';

afterEach(closeTable);

const LINE = board('34', '3', '4');
const CROSS = board('33', '3', '3,3,6', '3', '3');

/** The own player is to move on a line with the ends 3 and 4. */
function offered(type: 'kozel' | 'osel' = 'kozel') {
  const table = openDomino(running(LINE, '13,33,45,66', '0,0'), type);
  // Each set names the half at its end and the tiles allowed there. The 66 is in no set and so
  // cannot be pressed.
  table.cmd('tn_offer', seat(1, '13,33,45,66', 'set1="3;13,33" set2="4;45"'));
  return table;
}

test('one press shows where a tile can go, a press there lays it, and its report draws nothing more', () => {
  const { open, press, host, land, laid, hand, cmd } = offered();
  expect(open()).toEqual(['1:3', '3:3', '4:5']);
  // Nothing is laid yet, so the second press only moves the choice from 13 to 45, and just the end
  // for 45 is shown.
  press('1:3', '4:5');
  expect(open()).toEqual(['1:3', '3:3', '4:5', '4:5, second end']);
  press('4:5, second end');
  expect([host.sent, open()]).toEqual([['tn_make <turn end2="45" place="1"/>'], []]);
  // The tile already lies there from the press; the report must not lay a second 45.
  cmd('tn_make', seat(1, '13,33,66', 'end2="45"'));
  land();
  expect([laid(), hand()]).toEqual(['34,45', '13,33,66']);
});

test.each([
  ['kozel', 'end1="33"'],
  ['osel', 'end1="33" cross="33"'],
] as const)('in %s a second press lays the first double as %s', (type, turn) => {
  const { press, host } = offered(type);
  press('3:3', '3:3');
  expect(host.sent).toEqual([`tn_make <turn ${turn} place="1"/>`]);
});

// End 3 shows a 3 as well, but the offer names only ends 1 and 4, so it is neither shown nor
// taken.
test('a second press takes the best of the ends that the offer allows', () => {
  const { cmd, press, open, host } = openDomino(running(CROSS, '13', '0'), 'osel');
  cmd('tn_offer', seat(1, '13', 'set1="3;13" set4="3;13"'));
  press('1:3');
  expect(open()).toEqual(['1:3', '1:3, first end', '1:3, fourth end']);
  press('1:3');
  expect(host.sent).toEqual(['tn_make <turn end4="13" place="1"/>']);
});

test('after the cross a double can be laid locked', () => {
  const { cmd, press, open, host, land, laid, view } = openDomino(running(CROSS, '66,16', '0'), 'osel');
  cmd('tn_offer', seat(1, '66,16', 'set2="6;66,16"'));
  // A double has two buttons, plain and locked; 16 has one.
  expect(open()).toEqual(['6:6', '6:6 🔒', '1:6']);
  press('6:6', '6:6 🔒', '6:6, second end');
  land();
  expect([host.sent, laid()]).toEqual([['tn_make <turn end2="66" lock2="1" place="1"/>'], '0,33,36']);
  // Here 13 is an id, the tile 1:6. Its 6 would fit the second end, but the lock has closed that,
  // and the other ends show 3.
  expect(view.m_board.getPositions(13)).toEqual([null, null, null, null]);
});

test('a tile that was chosen in a former offer is not laid by its first press', () => {
  const { press, cmd, host, open } = offered();
  press('1:3');
  // The choice must go with the old offer; if it stayed, the one press below would count as the
  // second and send the tile.
  cmd('tn_offer', seat(1, '13,33,45,66', 'set1="3;13"'));
  expect(open()).toEqual(['1:3']);
  press('1:3');
  expect(host.sent).toEqual([]);
});

test('drawn tiles fly in before the hand opens, and are counted in the move', () => {
  const { cmd, open, land, hand, press, host, view } = openDomino(running(LINE, '66', '0'));
  cmd('tn_offer', seat(1, '66,00,13', 'add="00,13" set1="3;13"'));
  expect(open()).toEqual([]);
  land();
  // One tile on the board and one in each hand leave 25 of 28 in the bazaar; the two drawn ones
  // make it 23.
  expect([hand(), view.m_basar.getCount()]).toEqual(['66,00,13', 23]);
  press('1:3', '1:3');
  expect(host.sent).toEqual(['tn_make <turn end1="13" countadd="2" place="1"/>']);
});

test('who has drawn in vain passes at once, but not again after a refusal', () => {
  const { cmd, refuse, land, hand, host } = openDomino(running(LINE, '66', '0'));
  // The offer has no set, so nothing can be laid even with the drawn 06. The pass goes out by
  // itself, and sending it again after the refusal would repeat without end.
  cmd('tn_offer', seat(1, '66', 'add="06"'));
  refuse();
  land();
  expect([host.sent, hand()]).toEqual([['tn_make <turn countadd="1" place="1"/>'], '66,06']);
});

test('draws and moves of another seat wait for each other', () => {
  const { cmd, land, hand, laid, view, text } = openDomino(running(LINE, '66', '0'));
  cmd('tn_offer', seat(2, '0,0,0,0', 'countadd="3"'));
  // Names the same three draws as the offer before it. They must count once: 25 - 3 leaves 22.
  cmd('tn_make', seat(2, '0,0,0', 'end2="45" lock2="0" countadd="3"'));
  cmd('tn_make', seat(2, '0,0', 'end2="65"'));
  cmd('tn_make', seat(2, '0,0', 'countadd="0"'));
  land();
  expect([hand(1), laid(), view.m_basar.getCount()]).toEqual(['0,0', '34,45,56', 22]);
  expect(text('vm_cl_layer_swim')).toBe('Pass');
});

// The dealt hands already contain the drawn tiles, so the bazaar has to stay at 28 - 1 - 2 - 2 =
// 23.
test.each([
  [1, '66,13', 'add="13" set1="3;13"'],
  [2, '0,0', 'countadd="1"'],
])('after a reload the open offer of seat %i draws nothing a second time', (id, deal, turn) => {
  const { cmd, land, hand, view } = openDomino(running(LINE, '66,13', '0,0'));
  cmd('tn_offer', seat(id, deal, turn));
  land();
  expect([hand(0), hand(1), view.m_basar.getCount()]).toEqual(['66,13', '0,0', 23]);
});

test('a refused cross goes back into the hand, and the board is as before', () => {
  const { press, refuse, hand, open, view, host } = offered('osel');
  // Laying 33 moves the centre and regroups the branches, so the whole drawing is compared, not
  // just the list of tiles.
  const before = view.m_board.display()?.innerHTML;
  press('3:3', '3:3');
  refuse();
  expect([view.m_board.display()?.innerHTML, hand(), open()]).toEqual([before, '13,33,45,66', ['1:3', '3:3', '4:5']]);
  press('4:5', '4:5');
  expect(host.sent.at(-1)).toBe('tn_make <turn end2="45" place="1"/>');
});

test('a tile that could not be sent comes back too', async () => {
  const { press, host, open, laid } = offered();
  host.online = false;
  press('1:3', '1:3');
  // The failure comes back only after a while, so the test waits until the hand opens again.
  await expect.poll(open).toEqual(['1:3', '3:3', '4:5']);
  expect(laid()).toBe('34');
});

// In the second case 13 already lies on the board when the server reports 45; it has to return to
// the hand before 45 takes its place.
test.each([
  ['only chosen', ['1:3']],
  ['sent already', ['1:3', '1:3']],
])('the move that the server made is drawn, also when another one was %s', (_name, presses) => {
  const { press, cmd, refuse, land, hand, laid, open } = offered();
  press(...presses);
  cmd('tn_make', seat(1, '13,33,66', 'end2="45"'));
  refuse();
  land();
  expect([laid(), hand(), open()]).toEqual(['34,45', '13,33,66', []]);
});

// The second offer still waits for its drawn 35 to fly in when the command comes. Landing
// afterwards must not open it.
test.each(['rd_end', 'gend', 'rd_begin'])('%s closes an open offer and one that still waits', (method) => {
  const { press, cmd, land, open } = offered();
  press('1:3');
  cmd(method, seat(1, '13'));
  expect(open()).toEqual([]);
  cmd('tn_offer', seat(1, '13,35', 'add="35" set1="3;35"'));
  cmd(method, seat(1, '13'));
  land();
  expect(open()).toEqual([]);
});
