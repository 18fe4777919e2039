import type { CTNode } from '../../overall/object/CTNode';
import { readInt } from '../../overall/struct/requestNode';
import { CTChipsTable } from '../board/CTChipsTable';
import type { CEUgolkiTable } from './CEUgolkiTable';

/** The logic of a table of corners: the board, and three counters that outlive a round. */
export class CTUgolkiTable extends CTChipsTable {
  /** Moves left to leave the house, to leave the own half, and to the end of the game; -1 is none. */
  m_house = -1;
  m_half = -1;
  m_ends = -1;

  override viewTable(): CEUgolkiTable {
    return this.m_table_v as CEUgolkiTable;
  }

  override clearGame(): void {
    this.m_house = this.m_half = this.m_ends = -1;
    super.clearGame();
  }

  /** A counter that the node leaves out stays. */
  parseCounters(counters: CTNode): void {
    const read = (name: string, kept: number): number => (counters.isAttr(name) ? readInt(counters, name) : kept);
    this.m_house = read('house', this.m_house);
    this.m_half = read('half', this.m_half);
    this.m_ends = read('ends', this.m_ends);
    this.viewTable().updateHouse();
  }
}
