import { parseIntDef } from '../../overall/object/parseIntDef';
import { CTTableData } from '../../overall/struct/games/CTTableData';
import type { CTTurnir } from '../CTTurnir';

/** One table of a tournament. */
export class CTTableTurnir extends CTTableData {
  /** The number that players see; it begins anew in each step. */
  m_num = 0;
  m_step = 0;

  constructor(readonly m_tur: CTTurnir | null = null) {
    super();
  }

  protected override parseTerms(field: (index: number) => string): void {
    this.m_num = parseIntDef(field(6));
    this.m_step = parseIntDef(field(7));
  }
}
