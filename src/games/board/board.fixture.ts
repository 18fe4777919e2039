import { Point } from '../../overall/object/Point';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import { loadGame, openTable, type TTestTable, user } from '../sdk/table.fixture';
import { CELL_COUNT, cellName, positionAt, positionCenter } from './boardGrid';
import type { CEBoardTable } from './CEBoardTable';

/** The first seat is white, the second black; a player's id is the number of the seat, and 9 watches. */
const SEATS = { 1: '<game color="1"/>', 2: '<game color="2"/>' };
const PIECE = /_([a-z]+_[wb])(?:_[23]d|hite|lack)$(?<!table_white|table_black)/;
const CELLS = Array.from({ length: CELL_COUNT }, (_, cell) => cellName(cell));

/** Each call of the result opens a running table of the game with this `board` node. */
export async function loadBoard(id: string, newGame: () => CTBaseGame) {
  const files = await loadGame(id);
  return (board: string, options: TTestTable = {}) => {
    const table = openTable({
      game: newGame(),
      ...files(),
      state: 'run',
      gameNodes: board,
      seatNodes: SEATS,
      ...options,
    });
    return { ...table, ...watchBoard(table.view as CEBoardTable), ...serve(table.cmd) };
  };
}

function serve(cmd: (method: string, xml: string) => void) {
  return {
    offer: (seat: number, nodes: string): void => cmd('tn_offer', `<users>${user(seat, seat, nodes)}</users>`),
    report: (seat: number, turn: string): void => cmd('tn_make', user(seat, seat, `<turn ${turn}/>`)),
  };
}

/** The cells on which such sprites stand, each with what the pattern takes from its name. */
function drawn(view: CEBoardTable, pattern: RegExp): [cell: string, name: string][] {
  return [...view.m_table_svg.querySelectorAll('use')].flatMap((use) => {
    const found = pattern.exec(use.href.baseVal);
    const [x, y, width, height] = [use.x, use.y, use.width, use.height].map(({ baseVal }) => baseVal.value);
    const foot = new Point(110 + x + width / 2, y + height - 30);
    return found ? [[cellName(view.getSInd(positionAt(foot))), found[1]]] : [];
  });
}

function watchBoard(view: CEBoardTable) {
  const board = view.m_table_svg;
  /** The pointer over a cell's centre, or so many units beside it. */
  const point = (type: string, name: string, aside = 0): void => {
    const { x, y } = positionCenter(view.getLInd(CELLS.indexOf(name)));
    const at = new DOMPoint(x + aside, y).matrixTransform(board.getScreenCTM() ?? undefined);
    board.dispatchEvent(new MouseEvent(type, { clientX: at.x, clientY: at.y }));
  };
  return {
    point,
    /** Presses cells by their names: "e2 e4". */
    press: (names: string): void => {
      for (const name of names.split(' ')) point('click', name);
    },
    /** The cells that carry a mark, such as "turn_metka". */
    marked: (mark: string): string =>
      drawn(view, new RegExp(`${mark}$`))
        .map(([cell]) => cell)
        .join(' '),
    /** What is drawn, in the order of the cells' names: "a1:tura_w e2:peshka_w". */
    pieces: (): string =>
      drawn(view, PIECE)
        .map((piece) => piece.join(':'))
        .sort()
        .join(' '),
    /** The cells that are buttons. */
    open: (): string =>
      [...board.querySelectorAll('[role=button]')]
        .map((key) => /[a-h][1-8]/.exec(key.getAttribute('aria-label') ?? '')?.[0])
        .sort()
        .join(' '),
  };
}
