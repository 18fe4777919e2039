import { insertCardTemplates, TRICKS } from '../cards/insertCardTemplates';
import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CETableGame } from '../sdk/CETableGame';
import { CTBaseGame } from '../sdk/CTBaseGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { CEBkozelPlace } from './CEBkozelPlace';
import { CEBkozelTable } from './CEBkozelTable';
import { CTBkozelPlace } from './CTBkozelPlace';
import { CTBkozelTable } from './CTBkozelTable';

/** Bura: tricks of up to four cards a seat; who takes few points in them writes penalties. */
export class CVBkozelGame extends CTBaseGame {
  override m_name = 'bkozel';

  override newTableT(): CTTableGame {
    return new CTBkozelTable(this);
  }

  override newTableE(): CETableGame {
    return new CEBkozelTable(this);
  }

  override newPlaceT(id: number, table: CTTableGame): CTPlaceGame {
    return new CTBkozelPlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEPlaceGame {
    return new CEBkozelPlace(pos, table_v);
  }

  override insertReplaceSketchTemplate(): boolean {
    return insertCardTemplates(this, { ...TRICKS, vmid_game_bkozel_buttons: 'eo_container_game_buttons' });
  }
}
