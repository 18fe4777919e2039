import { insertCardTemplates, TRICKS } from '../cards/insertCardTemplates';
import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CETableGame } from '../sdk/CETableGame';
import { CTBaseGame } from '../sdk/CTBaseGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { CEDebertzPlace } from './CEDebertzPlace';
import { CEDebertzTable } from './CEDebertzTable';
import { CTDebertzPlace } from './CTDebertzPlace';
import { CTDebertzTable } from './CTDebertzTable';

/** Debertz: a player names trumps and must then make more points from tricks and combinations than any other. */
export class CVDebertzGame extends CTBaseGame {
  override m_name = 'debertz';

  override newTableT(): CTTableGame {
    return new CTDebertzTable(this);
  }

  override newTableE(): CETableGame {
    return new CEDebertzTable(this);
  }

  override newPlaceT(id: number, table: CTTableGame): CTPlaceGame {
    return new CTDebertzPlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEPlaceGame {
    return new CEDebertzPlace(pos, table_v);
  }

  override insertReplaceSketchTemplate(): boolean {
    return insertCardTemplates(this, { ...TRICKS, vmid_game_debertz_buttons: 'eo_container_game_buttons' });
  }
}
