import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import { squareSprite, type TBoardSprite } from './boardSprite';
import { CEBoardMarks } from './CEBoardMarks';
import { CEBoardPieces } from './CEBoardPieces';
import { CEBoardTable, type TBoardParts } from './CEBoardTable';
import { CTChipsTable } from './CTChipsTable';

const [WHITE, BLACK] = ['#vmg_lib_table_fishka_white', '#vmg_lib_table_fishka_black'];
const CHIPS = new Map([
  [CTChipsTable.SHASHKA_WHITE, squareSprite(WHITE, 60)],
  [CTChipsTable.SHASHKA_BLACK, squareSprite(BLACK, 60)],
  [CTChipsTable.DAMKA_WHITE, squareSprite('#vmg_lib_table_damka_white', 60)],
  [CTChipsTable.DAMKA_BLACK, squareSprite('#vmg_lib_table_damka_black', 60)],
]);
const WHITES = [CTChipsTable.SHASHKA_WHITE, CTChipsTable.DAMKA_WHITE];
const SELECT = squareSprite('#vmg_lib_table_fishka_circle', 65);
const HOVER = squareSprite('#vmg_lib_table_metka_cell', 72.4);

/** The screen of a board with round pieces, which sound when they land. */
export abstract class CEChipsTable extends CEBoardTable {
  /** The colours of the seat in front and of the other one. */
  private m_num_w!: Element;
  private m_num_b!: Element;

  protected createBoard(): TBoardParts {
    this.m_num_w = this.needPart('eo_place_fishka_white');
    this.m_num_b = this.needPart('eo_place_fishka_black');
    const images = ['#vmg_lib_table_black', '#vmg_lib_table_white', ...this.getOverlays()].map((href) =>
      EBase.createUseSvg(this.getDocument(), href, 0, 0, 670, 668),
    );
    CVObject.removeAllChildren(this.m_table_svg);
    CVObject.appendLUL(this.m_table_svg, ...images);
    const pieces = new CEBoardPieces(this.m_table_svg, this);
    const marks = new CEBoardMarks(this.m_table_svg, this, SELECT, HOVER);
    return { black: images[0], white: images[1], pieces, marks };
  }

  /** Drawings that lie on the board, beneath the pieces. */
  protected getOverlays(): string[] {
    return [];
  }

  getSprite(code: number): TBoardSprite | null {
    return CHIPS.get(code) ?? null;
  }

  getColor(code: number): number {
    return WHITES.includes(code) ? CTChipsTable.TYPE_COLOR_W : CTChipsTable.TYPE_COLOR_B;
  }

  getNameKey(code: number): string {
    return code >= CTChipsTable.DAMKA_WHITE ? 'GAMES_WORDS_KING' : 'GAMES_WORDS_MAN';
  }

  protected override setColorPlay(white: boolean): void {
    super.setColorPlay(white);
    EBase.setAttributeHref(this.m_num_w, white ? WHITE : BLACK);
    EBase.setAttributeHref(this.m_num_b, white ? BLACK : WHITE);
  }

  protected override addCell(cell: number, code: number, del = -1): void {
    this.startSoundStr('lib_fishka_step');
    super.addCell(cell, code, del);
  }
}
