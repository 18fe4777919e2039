import type { TRowView } from '../lists/CELongList';
import { CTTableRow } from './CTTableRow';

/**
 * The order in which a list of tables stands. Rows in view can be held in their places while everything around them
 * finds its own.
 */
export class CTTableOrder {
  private m_rows: CTTableRow[] = [];

  get rows(): readonly CTTableRow[] {
    return this.m_rows;
  }

  /**
   * Puts all rows where they belong; tables that are gone leave. Tells by how many places `followed` have moved: those
   * among them that have moved least, since one that has filled up goes far.
   */
  arrange(tables: ReadonlyMap<string, CTTableRow>, followed: readonly CTTableRow[] = []): number {
    const before = this.m_rows;
    this.m_rows = [...tables.values()].filter((row) => !row.m_gone).sort(CTTableRow.compare);
    const moves = followed.filter((row) => !row.m_gone).map((row) => this.m_rows.indexOf(row) - before.indexOf(row));
    return moves.sort((a, b) => Math.abs(a) - Math.abs(b))[0] ?? 0;
  }

  /** Does the same around the rows in view, and tells by how many places these have moved. */
  arrangeAround(tables: ReadonlyMap<string, CTTableRow>, view: TRowView): number {
    const held = this.m_rows.slice(view.m_from, view.m_to);
    if (held.length === 0) {
      this.arrange(tables);
      return 0;
    }
    const above = new Set(this.m_rows.slice(0, view.m_from));
    const known = new Set(this.m_rows);
    const last = this.m_rows[view.m_from - 1];
    // The first rows of all stay the first: nothing comes out of sight above them.
    const isAbove = (row: CTTableRow): boolean =>
      known.has(row) ? above.has(row) : !!last && CTTableRow.compare(row, last) < 0;
    const others = [...tables.values()].filter((row) => !row.m_gone && !held.includes(row)).sort(CTTableRow.compare);
    const before = others.filter(isAbove);
    this.m_rows = [...before, ...held, ...others.filter((row) => !isAbove(row))];
    return before.length - view.m_from;
  }

  clear(): void {
    this.m_rows = [];
  }
}
