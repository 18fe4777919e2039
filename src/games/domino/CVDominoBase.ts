/*
 * Builds the parts of a domino table for the game framework: logic and view, for the table and for
 * its seats. The two variants share these classes and differ in the type number handed to the
 * table logic.
 */
import type { CETableGame } from '../sdk/CETableGame';
import { CTBaseGame } from '../sdk/CTBaseGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { CEDominoPlace } from './CEDominoPlace';
import { CEDominoTable } from './CEDominoTable';
import { CTDominoPlace } from './CTDominoPlace';
import { CTDominoTable } from './CTDominoTable';

/** What both games of dominoes share. Each gives its name and its type. */
export abstract class CVDominoBase extends CTBaseGame {
  /**
   * Set by the subclass only after the base constructors have run; a table made earlier would be
   * neither kozel nor osel.
   */
  protected abstract readonly m_type_domino: number;

  override newTableT(): CTDominoTable {
    return new CTDominoTable(this, this.m_type_domino);
  }

  override newTableE(): CEDominoTable {
    return new CEDominoTable(this);
  }

  /**
   * The seat casts this table to `CTDominoTable`, so it must come from `newTableT`.
   */
  override newPlaceT(id: number, table: CTTableGame): CTDominoPlace {
    return new CTDominoPlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEDominoPlace {
    return new CEDominoPlace(pos, table_v);
  }

  override insertReplaceSketchTemplate(): boolean {
    super.insertReplaceSketchTemplate();
    this.insertTemplateObj('vmid_game_domino_basar_svg_template', 'eo_container_game_domino_basar_svg');
    return true;
  }
}
