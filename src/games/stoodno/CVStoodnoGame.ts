import { insertCardTemplates } from '../cards/insertCardTemplates';
import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CETableGame } from '../sdk/CETableGame';
import { CTBaseGame } from '../sdk/CTBaseGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { CEStoodnoPlace } from './CEStoodnoPlace';
import { CEStoodnoTable } from './CEStoodnoTable';
import { CTStoodnoPlace } from './CTStoodnoPlace';
import { CTStoodnoTable } from './CTStoodnoTable';

/** 101: all try to get rid of their cards, and what stays in a hand counts against its holder. */
export class CVStoodnoGame extends CTBaseGame {
  override m_name = 'stoodno';

  override newTableT(): CTTableGame {
    return new CTStoodnoTable(this);
  }

  override newTableE(): CETableGame {
    return new CEStoodnoTable(this);
  }

  override newPlaceT(id: number, table: CTTableGame): CTPlaceGame {
    return new CTStoodnoPlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEPlaceGame {
    return new CEStoodnoPlace(pos, table_v);
  }

  override insertReplaceSketchTemplate(): boolean {
    return insertCardTemplates(this, { vmid_game_stoodno_buttons: 'eo_container_game_buttons' });
  }
}
