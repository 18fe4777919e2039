/*
 * Holds the moves offered to one chess seat, answers the view's questions about them, and turns
 * moves into messages and back. sendStep and readMove build the same key, begin, end and change,
 * by which a report can be matched with the move that was sent.
 */
import type { CTNode } from '../../overall/object/CTNode';
import { CTBoardPlace, type TBoardMove } from '../board/CTBoardPlace';
import type { CEShahmatiPlace } from './CEShahmatiPlace';
import type { CTShahmatiTable } from './CTShahmatiTable';
import { readReport, readStep, type TShahmatiMove, type TShahmatiStep } from './TShahmatiStep';

/** A seat at chess. */
export class CTShahmatiPlace extends CTBoardPlace<TShahmatiStep> {
  override logicTable(): CTShahmatiTable {
    return this.m_table as CTShahmatiTable;
  }

  viewPlace(): CEShahmatiPlace {
    return this.m_place_v as CEShahmatiPlace;
  }

  getMovable(): number[] {
    return this.m_steps.map(({ coord }) => coord);
  }

  getStep(cell: number): TShahmatiStep | undefined {
    return this.m_steps.find(({ coord }) => coord === cell);
  }

  getTargets(cell: number): number[] {
    // A cell without an offered piece gives an empty list.
    return this.getStep(cell)?.ends.map(({ coord }) => coord) ?? [];
  }

  /** Of a castling only the king's way is sent. `change`: what a pawn becomes. */
  sendStep({ id, coord: begin }: TShahmatiStep, end: number, change = 0): void {
    // The key has the change even when it is 0, while the message leaves it out. A plain move from
    // 52 to 36 has the key "52,36,0"; a pawn going from 11 to 3 as a queen has "11,3,15".
    this.sendMove(`${begin},${end},${change}`, Object.entries({ id, begin, end, ...(change > 0 && { change }) }));
  }

  protected readSteps(place: CTNode): TShahmatiStep[] | null {
    const turns = place.getNodes('turn');
    // No `turn` at all gives null, but turns that are all unreadable give an empty list.
    return turns?.length ? turns.flatMap((turn) => readStep(turn) ?? []) : null;
  }

  protected readMove(turn: CTNode): TBoardMove | null {
    const move = readReport(turn);
    return (
      move && { key: `${move.begin},${move.end.coord},${move.change}`, show: (isDrawn) => this.show(move, isDrawn) }
    );
  }

  /** An offer can't always say what a promotion gives, so even the own move may bring news. */
  private show({ code, begin, end, change }: TShahmatiMove, isDrawn: boolean): void {
    const view = this.logicTable().viewTable();
    // A move that is already on the screen isn't played a second time.
    if (!isDrawn) view.animSteps(code, begin, end.coord, end.del, change, end.rook_b, end.rook_e);
    view.animAttack(this, code, end.attack);
  }
}
