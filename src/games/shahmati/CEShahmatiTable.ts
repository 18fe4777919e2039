/*
 * Draws the chess board and turns the player's presses into moves. A chosen move is played on the
 * screen at once and handed to the seat for sending, but a promotion is held in m_temp_send_obj
 * until the window calls back with a piece. Reported moves come in through animSteps and
 * animAttack, which the own move uses too, and m_attack keeps one notice from being given twice.
 * The flag m_check_2d picks flat or solid drawings for board, seats and window alike.
 */
import { CECheckBox } from '../../overall/elements/controls/CECheckBox';
import { CTEvent } from '../../overall/events/CTEvent';
import { Point } from '../../overall/object/Point';
import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import { CELL_SIZE } from '../board/boardGrid';
import { drawSprite, squareSprite, type TBoardSprite } from '../board/boardSprite';
import { CEBoardMarks } from '../board/CEBoardMarks';
import { CEBoardPieces } from '../board/CEBoardPieces';
import { CEBoardTable, type TBoardParts } from '../board/CEBoardTable';
import { CEWindowSelect, type TFigureChoice } from './CEWindowSelect';
import type { CTShahmatiPlace } from './CTShahmatiPlace';
import { CTShahmatiTable } from './CTShahmatiTable';
import { figureKey, figureSprite } from './figures';
import { ATTACK_STALEMATE, type TShahmatiChange, type TShahmatiStep } from './TShahmatiStep';

const SELECT = squareSprite('#vmg_lib_table_metka_cell_yelow', CELL_SIZE);
const HOVER = squareSprite('#vmg_lib_table_metka_cell', CELL_SIZE);
const CHECK = squareSprite('#vm_lib_shahmati_check', CELL_SIZE);

/** The screen of chess, with solid or flat pieces as the player likes. A promotion is sent when its piece is chosen. */
export class CEShahmatiTable extends CEBoardTable {
  static readonly TEXT_SELECT_FIGURS = 'TEXT_SELECT_FIGURS';
  static readonly TEXT_SELECT_2D = 'TEXT_SELECT_2D';
  static readonly MEM_SELECT_2D = 'select_2d';

  protected readonly m_root_class = 'vmcl_game_shahmati_table_svg';
  private m_check_2d = false;
  private m_check_2d_select: CECheckBox | null = null;
  private m_window_change: CEWindowSelect | null = null;
  /** The own move that waits for its piece. */
  private m_temp_send_obj: { readonly step: TShahmatiStep; readonly end: number } | null = null;
  /** What the last move was said to give. */
  private m_attack = 0;

  protected createBoard(): TBoardParts {
    this.m_window_change = new CEWindowSelect(this.needPart('eo_select_win'));
    this.m_window_change.removeParentChild();
    this.create2DSelect();
    // Marks and pieces are both built on this one container, so it is emptied before either of
    // them is made.
    const figures = this.needPart<SVGGElement>('eo_figurs_cont');
    CVObject.removeAllChildren(figures);
    const marks = new CEBoardMarks(figures, this, SELECT, HOVER);
    const pieces = new CEBoardPieces(figures, this);
    return { white: this.needPart('eo_lib_table_white'), black: this.needPart('eo_lib_table_black'), marks, pieces };
  }

  private create2DSelect(): void {
    const stored = this.m_base.getSharedGame() as Record<string, unknown> | null;
    // Only a stored `true` gives flat pieces. Without stored data, or with any other value, the
    // solid ones show.
    this.m_check_2d = stored?.[CEShahmatiTable.MEM_SELECT_2D] === true;
    this.m_check_2d_select = new CECheckBox(this.needPart('eo_2d_figur_select'));
    // Set before the listener is added, so that restoring the stored choice isn't taken for a
    // change by the player.
    this.m_check_2d_select.checked = this.m_check_2d;
    this.listenTo(this.m_check_2d_select, CTEvent.EVENT_CHANGE, this.select2DMode);
  }

  override onDestroy(): void {
    this.m_check_2d_select?.destroy();
    this.m_window_change?.destroy();
    super.onDestroy();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    // The box is null until createBoard has run, so a language update before that skips the label.
    if (this.m_check_2d_select)
      this.m_check_2d_select.label = this.m_base.getLanguageStr(CEShahmatiTable.TEXT_SELECT_2D);
    this.labelWindowChange();
  }

  override logicTable(): CTShahmatiTable {
    return this.m_table as CTShahmatiTable;
  }

  protected override selfPlace(): CTShahmatiPlace | null {
    return super.selfPlace() as CTShahmatiPlace | null;
  }

  getSprite(code: number): TBoardSprite | null {
    return figureSprite(code, this.m_check_2d);
  }

  /**
   * The tens of the code: 15 gives 1 for white, 25 gives 2 for black.
   */
  getColor(code: number): number {
    return Math.floor(code / 10);
  }

  getNameKey(code: number): string {
    // Only the units count, so 15 and 25 share the key that ends in 5.
    return `GAMES_WORDS_PIECE_${code % 10}`;
  }

  /** Each seat has a flat and a solid pawn of its colour, of which one shows. */
  protected override setColorPlay(white: boolean): void {
    super.setColorPlay(white);
    for (const pos of [0, 1]) {
      // Seat 0 gets the colour that `white` names and seat 1 the other: with `white` false, seat 0
      // has code 21 and seat 1 code 11.
      const code = white === (pos === 0) ? CTShahmatiTable.F_PESHKA_W : CTShahmatiTable.F_PESHKA_B;
      for (const is2d of [true, false]) {
        const icon = this.needPart(`eo_place_fishka_${pos}_${is2d ? '2d' : '3d'}`);
        EBase.setAttributeHref(icon, figureSprite(code, is2d)?.href ?? '');
        CVObject.setVisibleD(icon, is2d === this.m_check_2d);
      }
    }
  }

  /** A move of either side. In a castling the rook follows the king. */
  animSteps(code: number, begin: number, end: number, del = -1, change = 0, castle_b = -1, castle_e = -1): void {
    // A new move forgets the last notice. Otherwise a second check in a row would be taken for one
    // already told and stay silent.
    this.m_attack = 0;
    this.animPath([begin, end], () => this.animStep(begin, end, code, del, change));
    // The rook's code isn't passed in but read from the board at its starting cell. Both cells
    // must be given, else no rook moves.
    if (castle_b >= 0 && castle_e >= 0) this.animStep(castle_b, castle_e, this.logicTable().m_board[castle_b]);
  }

  /** Says once what the last move gives. A king in check stays marked after the notice has gone. */
  animAttack(mover: CTShahmatiPlace, code: number, attack: number): void {
    // 0 means that the move gives nothing. An equal value is the same news again, as when the
    // server reports an own move that moveTo has already announced.
    if (attack <= 0 || attack === this.m_attack) return;
    this.m_attack = attack;
    // A stalemate marks no king. For check or mate by a white queen, 15, the king looked for is
    // the black one, 26.
    const king = attack === ATTACK_STALEMATE ? -1 : this.logicTable().findKingAgainst(code);
    // Queued behind the steps of the move, so the mark doesn't come before the piece has arrived.
    if (king >= 0) this.addStep(() => this.m_parts.marks.addOwnerStep(king, CHECK));
    mover.viewPlace().animSetStep(attack, mover.isSelfUID());
  }

  animRoundEnd(): void {
    this.stopAnimQueue();
    this.stopAnimAtOnce();
  }

  override closeInput(): void {
    super.closeInput();
    this.m_temp_send_obj = null;
    this.m_window_change?.removeParentChild();
  }

  /**
   * Plays the own move on the screen before the server has answered. A cell that isn't among the
   * targets of the selected piece does nothing.
   */
  protected moveTo(cell: number): void {
    const seat = this.selfPlace();
    const step = seat?.getStep(this.m_select);
    const end = step?.ends.find(({ coord }) => coord === cell);
    if (!seat || !step || !end) return;
    // Must come after the step has been looked up by m_select and before m_temp_send_obj is set,
    // since it clears the waiting move.
    this.closeInput();
    this.beginMove();
    // The change is passed as 0 even for a promotion: the pawn arrives as a pawn, and
    // onSelectFigur swaps it later.
    this.animSteps(step.type, step.coord, cell, end.del, 0, end.rook_b, end.rook_e);
    this.animAttack(seat, step.type, end.attack);
    if (!step.change) {
      seat.sendStep(step, cell);
      return;
    }
    this.m_temp_send_obj = { step, end: cell };
    // The window is filled at once, but shown only by a step handed to the seat's view.
    this.fillWindowChange(step.change);
    seat.viewPlace().addOfferStep(() => this.showWindowChange());
  }

  /**
   * The three lists run in parallel by index. A code without a sprite keeps its place with a null
   * drawing, so the attacks don't shift.
   */
  private fillWindowChange(choices: readonly TShahmatiChange[]): void {
    const codes = choices.map(({ type }) => type);
    const attacks = choices.map(({ attack }) => attack);
    const sprites = codes.map((code) => this.getSprite(code));
    const figures = sprites.map((sprite) => sprite && drawSprite(this.getDocument(), sprite, new Point()));
    this.m_window_change?.init(codes, figures, attacks, (choice) => this.onSelectFigur(choice));
    this.labelWindowChange();
  }

  /**
   * Needed after each filling as well as on a change of language, since the labels belong to the
   * pieces now on offer.
   */
  private labelWindowChange(): void {
    const title = this.m_base.getLanguageStr(CEShahmatiTable.TEXT_SELECT_FIGURS);
    this.m_window_change?.updateLanguage(title, (code) => this.m_base.getLanguageStr(figureKey(code)));
  }

  private showWindowChange(): void {
    CVObject.appendChildLUL(this.m_table_base, this.m_window_change?.display());
  }

  /** Sending the move closes the offer, and with it the window. */
  private onSelectFigur({ id, attack }: TFigureChoice): void {
    const seat = this.selfPlace();
    if (!seat || !this.m_temp_send_obj) return;
    // Taken out before sending, because closing the offer sets m_temp_send_obj to null.
    const { step, end } = this.m_temp_send_obj;
    seat.sendStep(step, end, id);
    this.addStep(() => this.m_parts.pieces.setCell(end, id));
    // The pawn has already made its way, so start and end are the same cell and nothing is taken.
    // With end 3 and id 15, the pawn on cell 3 becomes a white queen.
    this.logicTable().commitBoard(end, end, -1, id);
    // The notice now follows the chosen piece; moveTo could only give what the offer said of the
    // bare target.
    this.animAttack(seat, id, attack);
  }

  private select2DMode(): void {
    // Changed before the redraw is queued, since getSprite reads this flag for each piece it
    // draws.
    this.m_check_2d = !!this.m_check_2d_select?.checked;
    this.addStep(this.updateBoardFigures);
    this.m_base.saveSharedGame({ [CEShahmatiTable.MEM_SELECT_2D]: this.m_check_2d });
  }

  private updateBoardFigures(): void {
    this.updateColors();
    this.m_parts.pieces.redraw();
  }
}
