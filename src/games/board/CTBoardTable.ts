import type { CTNode } from '../../overall/object/CTNode';
import { childNode } from '../../overall/struct/requestNode';
import { CTTableGame } from '../sdk/CTTableGame';
import { CELL_COUNT, isCell, SIDE } from './boardGrid';
import type { CEBoardTable } from './CEBoardTable';
import type { CTBoardPlace } from './CTBoardPlace';

/**
 * The logic of a table with a board of 64 cells. `m_board` is always the latest position: the own move is played on it
 * as it is picked, and until the server has reported that move, the board from before is kept to go back to.
 */
export abstract class CTBoardTable extends CTTableGame {
  static readonly TYPE_COLOR_W = 1;
  static readonly TYPE_COLOR_B = 2;

  readonly m_width = SIDE;
  readonly m_height = SIDE;
  /** The code of the piece on each cell; 0 is none. */
  m_board: number[] = Array(CELL_COUNT).fill(0);
  /** The colour that stands below. */
  m_board_or: number = CTBoardTable.TYPE_COLOR_W;
  /** The own move that is not reported yet: the board before it, and once it is sent, what tells it from others. */
  private m_own: { readonly before: number[]; sent: string | null } | null = null;

  /** The pieces that a `board` node names. */
  protected abstract readBoard(board: CTNode): (readonly [cell: number, code: number])[];

  viewTable(): CEBoardTable {
    return this.m_table_v as CEBoardTable;
  }

  logicPlace(index: number): CTBoardPlace | null {
    return this.getPlace(index) as CTBoardPlace | null;
  }

  clearGame(): void {
    for (const seat of this.m_places) seat.clearGame();
    this.clearRound();
    this.viewTable().clearGame();
  }

  clearRound(): void {
    this.m_board_or = CTBoardTable.TYPE_COLOR_W;
    this.clearBoard();
  }

  clearBoard(): void {
    this.m_board.fill(0);
    this.m_own = null;
  }

  /** A node without a board changes nothing. */
  parsingGame(game: CTNode | null): void {
    const board = game && childNode(game, 'board');
    if (!board) return;
    this.clearBoard();
    for (const [cell, code] of this.readBoard(board)) if (isCell(cell)) this.m_board[cell] = code;
  }

  /** A watcher sees the board from the seat in front, which is the first one unless they have played here. */
  updateOrientir(): void {
    const seat = this.isWatcher() ? this.m_table_v.getPlaceV(0).getPlace() : this.getSelfPlace();
    if (seat) this.m_board_or = (seat as CTBoardPlace).m_color;
  }

  /** One jump of a piece. `del`: a cell that is emptied beside; `change`: what the piece becomes. */
  commitBoard(c1: number, c2: number, del = -1, change = 0): void {
    const code = change > 0 ? change : this.m_board[c1];
    this.m_board[c1] = 0;
    if (del >= 0) this.m_board[del] = 0;
    this.m_board[c2] = code;
  }

  // ---------- the own move ----------

  /** Before the first jump. */
  beginMove(): void {
    this.m_own = { before: [...this.m_board], sent: null };
  }

  isMoveBegun(): boolean {
    return !!this.m_own;
  }

  setMoveSent(key: string): void {
    if (this.m_own) this.m_own.sent = key;
  }

  getMoveSent(): string | null {
    return this.m_own?.sent ?? null;
  }

  /** The move stands. */
  confirmMove(): void {
    this.m_own = null;
  }

  /** Puts board and picture back to where they were before the own move, if there is one. */
  takeMoveBack(): void {
    if (!this.m_own) return;
    this.m_board = this.m_own.before;
    this.m_own = null;
    this.viewTable().animTakeBack();
  }

  // ---------- what the server says ----------

  override onParseGame(game: CTNode): void {
    this.parsingGame(game);
  }

  override onCommitGame(): void {
    this.updateOrientir();
    this.viewTable().animReplace();
  }

  override onReceiveGameBegin(): void {
    this.clearGame();
  }

  override onReceiveRoundBegin(data: CTNode): void {
    this.parsingGame(childNode(data, 'game'));
    this.updateOrientir();
    this.viewTable().animRoundBegin();
  }

  override receiveMsgTurnMake(data: CTNode, error: number, id: number): void {
    if (this.isTurnRefused()) this.takeMoveBack();
    super.receiveMsgTurnMake(data, error, id);
  }
}
