import { afterEach, expect, test, vi } from 'vitest';
import { loadBoard } from '../board/board.fixture';
import { closeTable, press, user } from '../sdk/table.fixture';
import { CVShahmatiGame } from './CVShahmatiGame';

const openBoard = await loadBoard('shahmati', () => new CVShahmatiGame());
const BOARD = '<board set="4,26;9,11;28,11;29,21;60,16;63,14"/>';
const START = 'b7:peshka_w e1:korol_w e5:peshka_w e8:korol_b f5:peshka_b h1:tura_w';
const OFFER = `<turn id="1,11,9" end="1,0,0" change="15,1;14,1;13,0;12,0"/><turn id="2,11,28" end="20,0,0;21,0,0,29"/>
  <turn id="3,16,60" end="59,0,0" right="62,63,61,0"/><turn id="4,14,63" end="7,0,2"/>`;

function openChess() {
  const chess = openBoard(BOARD);
  chess.offer(1, OFFER);
  return chess;
}
const notice = (): string => document.querySelector('.vm_cl_layer_swim')?.textContent?.trim() ?? '';
const isPicker = (): boolean => !!document.querySelector('.eo_select_win');
const hrefOf = (className: string): string | null | undefined =>
  document.querySelector(`.${className}`)?.getAttribute('href');

afterEach(closeTable);

test.each([
  ['e5 e6', 'id="2" begin="28" end="20"', 'b7:peshka_w e1:korol_w e6:peshka_w e8:korol_b f5:peshka_b h1:tura_w'],
  ['e5 f6', 'id="2" begin="28" end="21"', 'b7:peshka_w e1:korol_w e8:korol_b f6:peshka_w h1:tura_w'],
  ['e1 g1', 'id="3" begin="60" end="62"', 'b7:peshka_w e5:peshka_w e8:korol_b f1:tura_w f5:peshka_b g1:korol_w'],
])('%s is sent at once, drawn and marked', (move, sent, after) => {
  const chess = openChess();
  chess.press(move);
  expect([chess.host.sent, chess.open()]).toEqual([[`tn_make <turn ${sent} place="1"/>`], '']);
  chess.land();
  expect([chess.pieces(), chess.marked('turn_metka')]).toEqual([after, move]);
});

test('a wrong first press is put right by another piece; other cells and the frame change nothing', () => {
  const chess = openChess();
  chess.press('e6 e8 e1 e5 e5 d1');
  chess.point('click', 'h1', 40);
  expect([chess.marked('yelow'), chess.open(), chess.host.sent]).toEqual(['e5', 'b7 e1 e6 f6 h1', []]);
  const hovered = ['f6', 'h1', 'a1'].map((cell) => {
    chess.point('mousemove', cell);
    return chess.marked('metka_cell');
  });
  expect(hovered).toEqual(['f6', 'h1', '']);
});

test('the keyboard chooses a piece and finds the focus on its target', () => {
  const chess = openChess();
  document.querySelector<SVGElement>('[aria-label*=h1]')?.focus();
  for (const _ of [1, 2]) document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  expect(chess.host.sent).toEqual(['tn_make <turn id="4" begin="63" end="7" place="1"/>']);
});

test('the Tab key goes through the pieces by name, then through the targets of the chosen one', () => {
  const chess = openChess();
  const stops = (): string =>
    [...document.querySelectorAll('.vmcl_board_keys [tabindex]')].map((key) => key.ariaLabel).join('; ');
  chess.press('e5');
  expect(stops()).toBe('pawn b7; king e1; rook h1; e6; f6');
  chess.press('e1');
  expect(stops()).toBe('pawn b7; pawn e5; rook h1; d1; g1');
});

test.each([
  [1, 'white', 'w', 0],
  [2, 'black', 'b', 63],
  [9, 'white', 'w', 0],
])('player %i has %s below', (uid, board, pawn, corner) => {
  const chess = openBoard(BOARD, { uid });
  expect(document.querySelector<SVGElement>(`.eo_lib_table_${board}`)?.style.visibility).toBe('visible');
  expect(hrefOf('eo_place_fishka_0_3d')).toBe(`#vm_lib_shahmati_peshka_${pawn}_3d`);
  const rows = [...document.querySelectorAll('.eo_figurs_cont > g')].slice(1);
  expect(rows[corner ? 7 : 0].innerHTML).toContain('korol_b');
  expect(chess.pieces()).toBe(START);
});

test('a promotion is sent with the piece that is chosen after the flight', () => {
  const chess = openChess();
  chess.press('b7 b8');
  expect([isPicker(), chess.host.sent]).toEqual([false, []]);
  chess.land();
  press('[aria-label=Rook]');
  expect(chess.host.sent).toEqual(['tn_make <turn id="1" begin="9" end="1" change="14" place="1"/>']);
  expect([isPicker(), notice(), chess.marked('check')]).toEqual([false, 'You give check', 'e8']);
  expect(chess.pieces()).toContain('b8:tura_w');
});

test('the other side’s move is drawn before the own offer opens, and says what it gives', () => {
  const chess = openBoard('<board set="4,26;54,21;60,16;63,14"/>');
  chess.report(2, 'id="1,21,54" end="63,0,1" change="25"');
  chess.offer(1, '<turn id="1,16,60" end="52,0,0"/>');
  chess.press('e1');
  expect([chess.open(), chess.marked('yelow'), notice()]).toEqual(['', '', '']);
  chess.land();
  expect([chess.pieces(), chess.open(), notice()]).toEqual(['e1:korol_w e8:korol_b h1:fers_b', 'e1', 'Check!']);
});

test('a quick answer leaves only its own marks', () => {
  const chess = openChess();
  chess.press('e5 e6');
  chess.report(1, 'id="2,11,28" end="20,0,0"');
  chess.report(2, 'id="1,26,4" end="3,0,0"');
  chess.land();
  expect(chess.marked('turn_metka')).toBe('e8 d8');
});

test('a refused move goes back with the marks before it, and can be made again', () => {
  const chess = openBoard(BOARD.replace('29,21', '13,21'));
  chess.report(2, 'id="1,21,13" end="29,0,0"');
  chess.offer(1, OFFER);
  chess.land();
  chess.press('h1 h8');
  chess.refuse();
  expect([chess.pieces(), chess.marked('turn_metka'), chess.marked('check')]).toEqual([START, 'f7 f5', '']);
  expect(notice()).not.toContain('checkmate');
  chess.press('e5 f6');
  expect(chess.host.sent).toHaveLength(2);
});

test.each([
  ['nothing is picked', ''],
  ['a piece is chosen', 'e1'],
  ['a promotion waits for its piece', 'b7 b8'],
  ['another move is on its way', 'e1 g1'],
  ['it is the move that was sent', 'e5 f6'],
])('the own seat’s report is on the board once when %s', (_when, pressed) => {
  const chess = openChess();
  chess.press(pressed || 'a1');
  chess.report(1, 'id="2,11,28" end="21,0,0,29"');
  chess.land();
  expect(chess.pieces()).toBe('b7:peshka_w e1:korol_w e8:korol_b f6:peshka_w h1:tura_w');
  expect([chess.open(), chess.marked('yelow'), chess.marked('turn_metka'), isPicker()]).toEqual([
    '',
    '',
    'e5 f6',
    false,
  ]);
});

test('the report of a promotion says a check that its offer could not promise', () => {
  const chess = openChess();
  chess.press('b7 b8');
  chess.land();
  press('[aria-label=Knight]');
  chess.report(1, 'id="1,11,9" end="1,0,1" change="12"');
  expect([notice(), chess.view.m_anim_queue.isAnim()]).toEqual(['You give check', false]);
});

test.each(['rd_end', 'gend', 'rd_begin'])('"%s" takes the picker and the unsent move away', (method) => {
  const chess = openChess();
  chess.press('b7 b8');
  chess.land();
  chess.cmd(method, `<game>${BOARD}</game><users>${user(1, 1)}</users>`);
  chess.press('e5 e6');
  expect([isPicker(), chess.pieces(), chess.open(), chess.host.sent]).toEqual([false, START, '', []]);
});

test('a whole state replaces whatever was begun', () => {
  const chess = openChess();
  chess.press('b7 b8');
  chess.reload({ gameNodes: '<board set="0,26;64,11;7;9,17;63,16"/>' });
  chess.land();
  expect([chess.pieces(), chess.marked('turn_metka'), isPicker()]).toEqual(['a8:korol_b h1:korol_w', '', false]);
});

test('what can’t be read in an offer or a report is left out', () => {
  const chess = openBoard(BOARD);
  chess.report(2, 'id="1,26,4" end="64,0,0"');
  chess.report(2, 'id="1,26" end="3,0,0"');
  chess.offer(1, '<turn id="1,11" end="1,0,0"/><turn id="3,16,60" end="59,0;61,0,0;70,0,0" left="58,56,59"/>');
  chess.press('e1');
  expect([chess.pieces(), chess.open()]).toEqual([START, 'f1']);
});

test('flat pieces are drawn behind the flight, stored, and there at the next table', () => {
  const flat = (): number => document.querySelectorAll('.eo_figurs_cont [href$="_2d"]').length;
  const chess = openChess();
  chess.press('e5 e6');
  document.querySelector<HTMLElement>('.eo_checkbox_input')?.click();
  expect([flat(), chess.host.events.at(-1)]).toEqual([0, { select_2d: true }]);
  chess.land();
  expect(flat()).toBe(6);
  closeTable();
  vi.spyOn(CVShahmatiGame.prototype, 'getSharedGame').mockReturnValueOnce({ select_2d: true });
  openChess();
  expect(flat()).toBe(6);
});

test('the ring follows the clock, and a closed table takes no press', () => {
  const chess = openChess();
  const rings = (): string[] =>
    [0, 1].map((pos) => document.querySelector<SVGElement>(`.eo_turn_${pos}`)?.style.display ?? '');
  expect(rings()).toEqual(['', 'none']);
  chess.press('e5');
  chess.game.CloseGame();
  chess.press('e6');
  expect(chess.host.sent).toEqual([]);
});
