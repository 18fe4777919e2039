import { CELL_COUNT, SIDE } from '../board/boardGrid';
import { CEChipsTable } from '../board/CEChipsTable';
import type { CTShashkiPlace } from './CTShashkiPlace';
import { CTShashkiTable } from './CTShashkiTable';
import type { TShashkiStep } from './TShashkiStep';

/** The screen of draughts. The player walks a path cell by cell; each jump is played at once, the path sent at its end. */
export class CEShashkiTable extends CEChipsTable {
  protected readonly m_root_class = 'vmcl_game_shashki_table_svg';
  /** The cells of the path so far and the jumps that may follow, from the first jump on. */
  private m_set_steps: readonly number[] = [];
  private m_cur_selects: readonly TShashkiStep[] | null = null;

  /** A reported move; `taken` has a cell for each jump that takes. */
  animSteps(cells: readonly number[], taken: readonly number[] = []): void {
    this.animPath(cells, (from, to, i) => this.jump(from, to, taken[i] ?? -1));
  }

  override closeInput(): void {
    super.closeInput();
    this.m_set_steps = [];
    this.m_cur_selects = null;
  }

  protected moveTo(cell: number): void {
    const seat = this.selfPlace() as CTShashkiPlace;
    const node = (this.m_cur_selects ?? seat.getJumps(this.m_select)).find(({ val }) => val === cell);
    if (!node) return;
    const path = [...(this.m_cur_selects ? this.m_set_steps : [this.m_select]), cell];
    if (path.length === 2) this.beginMove();
    this.jump(this.m_select, cell, node.del);
    if (node.arrs.length > 0) {
      this.goOn(path, node);
    } else {
      this.m_parts.marks.clearOwnerSteps();
      seat.sendPath(path);
    }
  }

  /** The piece is marked again when it has landed, unless a quick player has sent it further by then. */
  private goOn(path: readonly number[], { val, arrs }: TShashkiStep): void {
    this.m_set_steps = path;
    this.m_cur_selects = arrs;
    const targets = arrs.map((next) => next.val);
    this.setChoice(val, [], targets);
    this.addStep(() => this.m_set_steps === path && this.m_parts.marks.setSelect(val));
  }

  private jump(from: number, to: number, del: number): void {
    const code = this.logicTable().m_board[from];
    this.animStep(from, to, code, del, crownedAt(to, code));
  }
}

/** The king that a man becomes on this cell, or 0. */
function crownedAt(cell: number, code: number): number {
  if (code === CTShashkiTable.SHASHKA_WHITE && cell < SIDE) return CTShashkiTable.DAMKA_WHITE;
  return code === CTShashkiTable.SHASHKA_BLACK && cell >= CELL_COUNT - SIDE ? CTShashkiTable.DAMKA_BLACK : 0;
}
