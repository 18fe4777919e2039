/*
 * Gives the shared card-game code the preference versions of what it builds: a table and seats for
 * the logic, a table and seats for the drawing, and the SVG templates the page needs. Both tables
 * are handed this game object, and each seat is handed its table, so a table has to exist before
 * its seats.
 */
import { CTBaseConst } from '../../base/CTBaseConst';
import { insertCardTemplates, TRICKS, type TTemplates } from '../cards/insertCardTemplates';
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
    // Passed on only when the device is not mobile; a phone gets an empty map in its place.
    const desktop: TTemplates = { vmid_game_no_mobile_styles: 'eo_container_game_svg_element' };
    // The spread stands first, so an entry below replaces one of the same key in `TRICKS`.
    const own = {
      ...TRICKS,
      vmid_game_button_stv_rect_svg_template: 'eo_container_game_button_stv_rect_svg',
      vmid_game_button_stv_svg_template: 'eo_container_game_button_stv_svg',
      vmid_game_win_score_svg_template: 'eo_container_game_score_svg',
      vmid_game_clock_svg_template: 'eo_gtm_game',
    };
    return insertCardTemplates(this, own, CTBaseConst.isMobilDevice() ? {} : desktop);
  }
}
