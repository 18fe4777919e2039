import { CTEvent } from '../../overall/events/CTEvent';
import { Point } from '../../overall/object/Point';
import { CVObject } from '../../visuals/CVObject';
import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import { CETableGame } from '../sdk/CETableGame';
import { nameSeat } from '../sdk/tableLines';
import { CELL_COUNT, type IPressedGrid, positionAt, positionCenter } from './boardGrid';
import type { TBoardSprite } from './boardSprite';
import { CEBoardKeys } from './CEBoardKeys';
import type { CEBoardMarks } from './CEBoardMarks';
import type { CEBoardPieces, IBoardLook } from './CEBoardPieces';
import type { CTBoardPlace } from './CTBoardPlace';
import { CTBoardTable } from './CTBoardTable';
import { describeMove, describePieces, type IPieceNames, namePiece } from './describeBoard';

const COLORS = ['', 'GAMES_WORDS_WHITE', 'GAMES_WORDS_BLACK'];

/** What a game draws into the board's group. */
export interface TBoardParts {
  /** The board as white and as black sees it. */
  readonly white: Element;
  readonly black: Element;
  readonly pieces: CEBoardPieces;
  readonly marks: CEBoardMarks;
}

/**
 * The screen of a board of 64 cells, the own colour below. A press chooses one of the offered pieces, the next one its
 * target; a game says what that press does. The logic's board changes at once, the picture follows through the queue.
 */
export abstract class CEBoardTable extends CETableGame implements IBoardLook, IPieceNames, IPressedGrid {
  /** The table's drawing, and the board's group in it. */
  protected m_table_base!: SVGSVGElement;
  m_table_svg!: SVGGElement;
  protected m_parts!: TBoardParts;
  private m_keys!: CEBoardKeys;
  /** The player may pick a move. */
  m_turn = false;
  /** The cell of the chosen piece, and the one under the pointer; -1 is none. */
  protected m_select = -1;
  private m_mark = -1;
  /** The cells that can be pressed. */
  private m_temp_marks: readonly number[] = [];
  /** The marks of the move before the own one, in case that goes back. */
  private m_marks_before: readonly Element[] = [];

  /** The class of the table's drawing. */
  protected abstract readonly m_root_class: string;
  protected abstract createBoard(): TBoardParts;
  abstract getSprite(code: number): TBoardSprite | null;
  abstract getColor(code: number): number;
  abstract getNameKey(code: number): string;
  /** The player has pressed a cell beside the chosen piece, which may be none of its targets. */
  protected abstract moveTo(cell: number): void;

  override createParts(): void {
    this.m_table_base = this.needPart(this.m_root_class);
    this.m_table_svg = this.needPart('eo_table_view');
    this.m_parts = this.createBoard();
    this.m_keys = new CEBoardKeys(this.m_table_svg, this);
    this.listenElement(this.m_table_svg, CTEvent.MOUSE_MOVE, this.onMove);
    this.listenElement(this.m_table_svg, CTEvent.MOUSE_LEAVE, this.clearHover);
    this.listenElement(this.m_table_svg, CTEvent.MOUSE_CLICK, this.onMouseClickM);
    this.updateColors();
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_table_svg, CTEvent.MOUSE_MOVE, this.onMove);
    this.unlistenElement(this.m_table_svg, CTEvent.MOUSE_LEAVE, this.clearHover);
    this.unlistenElement(this.m_table_svg, CTEvent.MOUSE_CLICK, this.onMouseClickM);
    super.onDestroy();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.m_keys.writeNames();
  }

  protected needPart<E extends Element>(className: string): E {
    const part = this.getResInTable<E>(className);
    if (!part) throw new Error(`No ${className} on the table`);
    return part;
  }

  logicTable(): CTBoardTable {
    return this.m_table as CTBoardTable;
  }

  /** None for a watcher. */
  protected selfPlace(): CTBoardPlace | null {
    return this.m_table.getSelfPlace() as CTBoardPlace | null;
  }

  override describe(): string[] {
    return this.m_places_v.map((view) => {
      const color = (view.getPlace() as CTBoardPlace | null)?.m_color ?? 0;
      const pieces = describePieces(this.logicTable().m_board, color, this);
      return pieces && `${nameSeat(view)}, ${this.m_base.getLanguageStr(COLORS[color])}: ${pieces}`;
    });
  }

  /** Those who listen hear a move that was not made here. `before`: the board without it. */
  sayMove(seat: CEPlaceGame, before: readonly number[]): void {
    seat.say(describeMove(before, this.logicTable().m_board, this), true);
  }

  /** "pawn e2" of the own pieces; a target has its cell first, then what is taken there. */
  nameCell(cell: number): string {
    return namePiece(this.logicTable().m_board, cell, this.selfPlace()?.m_color ?? 0, this);
  }

  // ---------- where a cell is ----------

  private isWhiteBelow(): boolean {
    return this.logicTable().m_board_or !== CTBoardTable.TYPE_COLOR_B;
  }

  /** The position at which a cell is drawn. */
  getLInd(cell: number): number {
    return this.isWhiteBelow() ? cell : CELL_COUNT - 1 - cell;
  }

  /** The cell that is drawn at a position. */
  getSInd(position: number): number {
    return this.getLInd(position);
  }

  /** The centre of a cell in the board's units. */
  getCoordXY(cell: number): Point {
    return positionCenter(this.getLInd(cell));
  }

  /** In the table's units. */
  private cursorPoint({ clientX, clientY }: MouseEvent): Point {
    const { x, y } = new DOMPoint(clientX, clientY).matrixTransform(this.m_table_base.getScreenCTM()?.inverse());
    return new Point(x, y);
  }

  /** A press by the keyboard has a key and no point. */
  private getCellOf(event: MouseEvent): number {
    const key = this.m_keys.getPosition(event.target);
    const position = key >= 0 ? key : positionAt(this.cursorPoint(event));
    return position < 0 ? -1 : this.getSInd(position);
  }

  // ---------- the picture ----------

  /** A game adds the colours of the seats. */
  protected setColorPlay(white: boolean): void {
    CVObject.setVisible(this.m_parts.white, white);
    CVObject.setVisible(this.m_parts.black, !white);
  }

  protected updateColors(): void {
    this.setColorPlay(this.isWhiteBelow());
  }

  setBoard(): void {
    for (const [cell, code] of this.logicTable().m_board.entries()) this.m_parts.pieces.setCell(cell, code);
  }

  clearGame(): void {
    this.clearRound();
  }

  /** What still flies lands first: else it would land on the new picture. */
  clearRound(): void {
    this.stopAnimQueue();
    this.closeInput();
    this.hideMsg();
    this.m_parts.marks.clearOwnerSteps();
    this.setBoard();
  }

  animReplace(): void {
    this.clearRound();
    this.updateColors();
  }

  animRoundBegin(): void {
    this.animReplace();
  }

  /** The logic's board is again the one from before the own move. */
  animTakeBack(): void {
    this.clearRound();
    this.m_parts.marks.setOwnerSteps(this.m_marks_before);
  }

  /** One jump: queues its flight and writes it into the logic's board. `change` is what the piece lands as. */
  protected animStep(c1: number, c2: number, code: number, del = -1, change = 0): void {
    const land = (): void => this.addCell(c2, change || code, del);
    const flight = this.m_parts.pieces.newFlight(this.getLayerAnim(), c1, c2, code, land);
    if (flight) this.addAnimQueue(flight);
    this.logicTable().commitBoard(c1, c2, del, change);
  }

  /** A piece lands; the one that it takes beside its way leaves. */
  protected addCell(cell: number, code: number, del = -1): void {
    this.m_parts.pieces.setCell(cell, code);
    if (del >= 0) this.m_parts.pieces.delCell(del);
  }

  /**
   * A move over these cells, each marked as the piece comes by; `jump` plays the way between two of them. The old marks
   * go through the queue too, since the move before may not have set all of its own yet.
   */
  protected animPath(cells: readonly number[], jump: (from: number, to: number, index: number) => void): void {
    if (cells.length < 2) return;
    const { marks } = this.m_parts;
    this.addStep(() => marks.clearOwnerSteps());
    for (const [i, cell] of cells.entries()) {
      if (i > 0) jump(cells[i - 1], cell, i - 1);
      this.addStep(() => marks.addOwnerStep(cell));
    }
  }

  // ---------- picking a move ----------

  /** The player picks only when all earlier moves are drawn. */
  showTurnOffer(): void {
    const view = this.selfPlace()?.getPlaceV();
    view?.addOfferStep(() => this.setTurnOffer());
  }

  private setTurnOffer(): void {
    this.m_turn = true;
    this.setChoice(-1, this.selfPlace()?.getMovable() ?? [], []);
  }

  closeInput(): void {
    this.m_turn = false;
    this.setChoice(-1, [], []);
  }

  /** What can be pressed beside the chosen piece. That one loses its mark. */
  protected setChoice(select: number, pieces: readonly number[], targets: readonly number[]): void {
    this.m_select = select;
    const others = pieces.filter((cell) => cell !== select);
    this.m_temp_marks = [...others, ...targets];
    this.m_keys.show(others, targets);
    this.m_parts.marks.setSelect(-1);
    this.clearHover();
  }

  /** Before the first jump of the own move. What was said of the last one is over. */
  protected beginMove(): void {
    this.hideMsg();
    this.m_marks_before = this.m_parts.marks.getOwnerSteps();
    this.logicTable().beginMove();
  }

  /** The cells that the chosen piece passes on its way to this one. */
  protected getWayTo(_cell: number): readonly number[] {
    return [];
  }

  private clearHover(): void {
    this.m_mark = -1;
    this.m_parts.marks.clearVectorStep();
  }

  private onMove(event: MouseEvent): void {
    const cell = this.m_turn ? this.getCellOf(event) : -1;
    if (cell === this.m_mark) return;
    this.clearHover();
    if (!this.m_temp_marks.includes(cell)) return;
    this.m_mark = cell;
    for (const marked of [cell, ...this.getWayTo(cell)]) this.m_parts.marks.addMarkStep(marked);
  }

  /** Another piece may be chosen until the first jump is made. */
  private onMouseClickM(event: MouseEvent): void {
    const seat = this.selfPlace();
    const cell = this.getCellOf(event);
    if (!this.m_turn || !seat || cell < 0 || cell === this.m_select) return;
    if (seat.getMovable().includes(cell) && !this.logicTable().isMoveBegun()) {
      this.setChoice(cell, seat.getMovable(), seat.getTargets(cell));
      this.m_parts.marks.setSelect(cell);
    } else if (this.m_select >= 0) {
      this.moveTo(cell);
    }
  }
}
