import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import type { IBoardGrid } from './boardGrid';
import { drawSprite, squareSprite, type TBoardSprite } from './boardSprite';

const TURN_MARK = squareSprite('#vmg_lib_table_turn_metka', 64);

/** The marks on a board: the last move, the chosen piece, the cells under the pointer. The board's view owns them. */
export class CEBoardMarks {
  readonly m_layer_table: SVGGElement;
  private m_owner_steps: Element[] = [];
  private m_vector_step: Element[] = [];
  private m_select_cell: Element | null = null;

  constructor(
    parent: Element,
    private readonly m_grid: IBoardGrid,
    private readonly m_select: TBoardSprite,
    private readonly m_hover: TBoardSprite,
  ) {
    this.m_layer_table = EBase.createGroupSvg(parent.ownerDocument);
    CVObject.appendChildLUL(parent, this.m_layer_table);
  }

  /** -1 takes the mark away. */
  setSelect(cell: number): void {
    CVObject.removeChildLUL(this.m_select_cell);
    this.m_select_cell = cell < 0 ? null : this.draw(this.m_select, cell);
  }

  addMarkStep(cell: number): void {
    this.m_vector_step.push(this.draw(this.m_hover, cell));
  }

  clearVectorStep(): void {
    for (const mark of this.m_vector_step.splice(0)) CVObject.removeChildLUL(mark);
  }

  /** A mark that stays until the next move. */
  addOwnerStep(cell: number, sprite = TURN_MARK): void {
    this.m_owner_steps.push(this.draw(sprite, cell));
  }

  clearOwnerSteps(): void {
    for (const mark of this.m_owner_steps.splice(0)) CVObject.removeChildLUL(mark);
  }

  getOwnerSteps(): readonly Element[] {
    return [...this.m_owner_steps];
  }

  /** Brings the marks of an earlier move back. */
  setOwnerSteps(marks: readonly Element[]): void {
    this.clearOwnerSteps();
    this.m_owner_steps = [...marks];
    CVObject.appendLUL(this.m_layer_table, ...marks);
  }

  private draw(sprite: TBoardSprite, cell: number): Element {
    const mark = drawSprite(this.m_layer_table.ownerDocument, sprite, this.m_grid.getCoordXY(cell));
    CVObject.appendChildLUL(this.m_layer_table, mark);
    return mark;
  }
}
