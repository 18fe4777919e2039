/*
 * Puts the parts of chess together: the base game asks it for the logic and the view of the table
 * and of each seat. The pairs must fit, since these classes cast each other to the chess types
 * without a check.
 */
import type { CETableGame } from '../sdk/CETableGame';
import { CTBaseGame } from '../sdk/CTBaseGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { CEShahmatiPlace } from './CEShahmatiPlace';
import { CEShahmatiTable } from './CEShahmatiTable';
import { CTShahmatiPlace } from './CTShahmatiPlace';
import { CTShahmatiTable } from './CTShahmatiTable';

/** Chess. */
export class CVShahmatiGame extends CTBaseGame {
  override m_name = 'shahmati';

  override newTableT(): CTShahmatiTable {
    return new CTShahmatiTable(this);
  }

  override newTableE(): CEShahmatiTable {
    return new CEShahmatiTable(this);
  }

  override newPlaceT(id: number, table: CTTableGame): CTShahmatiPlace {
    return new CTShahmatiPlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEShahmatiPlace {
    return new CEShahmatiPlace(pos, table_v);
  }

  override insertReplaceSketchTemplate(): boolean {
    super.insertReplaceSketchTemplate();
    // Chess needs one template more than the base game, the one for choosing a promotion piece.
    this.insertTemplateObj('vmid_game_shahmati_select_figur_svg', 'eo_container_window_select');
    // The parent's own result is dropped; chess reports true in any case.
    return true;
  }
}
