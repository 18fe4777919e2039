/*
 * Keeps the offered paths of one draughts seat as a tree and sends or reads a move as its full
 * list of cells. The view walks the tree from getJumps and hands the finished path to sendPath.
 */
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { isCell } from '../board/boardGrid';
import { CTBoardPlace, type TBoardMove } from '../board/CTBoardPlace';
import type { CTShashkiTable } from './CTShashkiTable';
import { readPaths, type TShashkiStep } from './TShashkiStep';

/** A seat at draughts. A move is its whole path: two of them with the same ends may take different pieces. */
export class CTShashkiPlace extends CTBoardPlace<TShashkiStep> {
  override logicTable(): CTShashkiTable {
    return this.m_table as CTShashkiTable;
  }

  getMovable(): number[] {
    return this.m_steps.map(({ val }) => val);
  }

  getJumps(cell: number): readonly TShashkiStep[] {
    // A cell that is no root of the tree gives an empty list.
    return this.m_steps.find(({ val }) => val === cell)?.arrs ?? [];
  }

  getTargets(cell: number): number[] {
    return this.getJumps(cell).map(({ val }) => val);
  }

  sendPath(cells: readonly number[]): void {
    // The joined cells serve as key and as message, so "21,3,24" matches a report with that same
    // `set`.
    this.sendMove(cells.join(), [['set', cells.join()]]);
  }

  protected readSteps(place: CTNode): TShashkiStep[] | null {
    const steps = place.getNodes('step');
    return steps?.length ? readPaths(steps) : null;
  }

  protected readMove(turn: CTNode): TBoardMove | null {
    const [cells, taken] = ['set', 'beat'].map((name) => CTFunStat.setMas(turn.getAttr(name)));
    // A move needs a start and a target, and one cell off the board rejects the whole report.
    if (cells.length < 2 || ![...cells, ...taken].every(isCell)) return null;
    return { key: cells.join(), show: (isDrawn) => isDrawn || this.logicTable().viewTable().animSteps(cells, taken) };
  }
}
