import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { isCell } from '../board/boardGrid';
import { CTBoardPlace, type TBoardMove } from '../board/CTBoardPlace';
import type { CTUgolkiTable } from './CTUgolkiTable';

/** A piece that may move, and its paths without the cell on which it stands. A move may end anywhere on a path. */
export interface TUgolkiStep {
  readonly val: number;
  readonly arrs: readonly (readonly number[])[];
}

/** A seat at corners. Only the two ends of the own move are sent, and only they tell it from another. */
export class CTUgolkiPlace extends CTBoardPlace<TUgolkiStep> {
  override logicTable(): CTUgolkiTable {
    return this.m_table as CTUgolkiTable;
  }

  /** The cell for which a character of a path stands. */
  getStrCoord(sign: string): number {
    const code = sign.charCodeAt(0);
    if (code < 60) return code - 48;
    if (code < 92) return code - 52;
    return code < 127 ? code - 57 : code;
  }

  getMovable(): number[] {
    return this.m_steps.map(({ val }) => val);
  }

  getTargets(cell: number): number[] {
    return this.getPaths(cell).flat();
  }

  /** The cells on which a piece lands up to `end`; none when it can't get there. */
  getWay(begin: number, end: number): number[] {
    const path = this.getPaths(begin).find((cells) => cells.includes(end)) ?? [];
    return path.slice(0, path.indexOf(end) + 1);
  }

  sendEnds(begin: number, end: number): void {
    this.sendMove(`${begin},${end}`, Object.entries({ begin, end }));
  }

  override onReceiveTurnOffer(user: CTNode, place: CTNode): boolean {
    const counters = childNode(place, 'countstep');
    if (counters) this.logicTable().parseCounters(counters);
    return super.onReceiveTurnOffer(user, place);
  }

  private getPaths(cell: number): TUgolkiStep['arrs'] {
    return this.m_steps.find(({ val }) => val === cell)?.arrs ?? [];
  }

  protected readSteps(place: CTNode): TUgolkiStep[] | null {
    const steps = place.getNodes('step');
    if (!steps?.length) return null;
    return steps.map((step) => this.readStep(step)).filter(({ val, arrs }) => isCell(val) && arrs.length > 0);
  }

  private readStep(step: CTNode): TUgolkiStep {
    const runs = step.getAttr('end').split(',');
    const paths = runs.map((run) => [...run].map((sign) => this.getStrCoord(sign)));
    return { val: readInt(step, 'begin'), arrs: paths.filter((path) => path.every(isCell)) };
  }

  protected readMove(turn: CTNode): TBoardMove | null {
    const cells = CTFunStat.setMas(turn.getAttr('set'));
    if (cells.length < 2 || !cells.every(isCell)) return null;
    const key = `${cells[0]},${cells[cells.length - 1]}`;
    return { key, show: (isDrawn) => isDrawn || this.logicTable().viewTable().animSteps(cells) };
  }
}
