import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CETableGame } from '../sdk/CETableGame';
import { CTBaseGame } from '../sdk/CTBaseGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { CEPreferencePlace } from './CEPreferencePlace';
import { CEPreferenceTable } from './CEPreferenceTable';
import { CTPreferencePlace } from './CTPreferencePlace';
import { CTPreferenceTable } from './CTPreferenceTable';

/** Preference: three players bid for a contract, the other two defend, and a sheet keeps the account. */
export class CVPreferenceGame extends CTBaseGame {
  override m_name = 'preference';

  override newTableT(): CTTableGame {
    return new CTPreferenceTable(this);
  }

  override newTableE(): CETableGame {
    return new CEPreferenceTable(this);
  }

  override newPlaceT(id: number, table: CTTableGame): CTPlaceGame {
    return new CTPreferencePlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEPlaceGame {
    return new CEPreferencePlace(pos, table_v);
  }

  /** The seats show no clock of the turn, so that of the game gets the bar. */
  override insertReplaceSketchTemplate(): boolean {
    super.insertReplaceSketchTemplate();
    this.insertTemplateObj('vmid_game_clock_svg_template', 'eo_gtm_game');
    return true;
  }
}
