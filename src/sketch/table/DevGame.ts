import type { CEPlaceGame } from '../../games/sdk/CEPlaceGame';
import type { CETableGame } from '../../games/sdk/CETableGame';
import { CTBaseGame } from '../../games/sdk/CTBaseGame';
import type { CTPlaceGame } from '../../games/sdk/CTPlaceGame';
import type { CTTableGame } from '../../games/sdk/CTTableGame';
import { DevPlace } from './DevPlace';
import { DevPlaceView } from './DevPlaceView';
import { DevTable } from './DevTable';
import { DevTableView } from './DevTableView';

/** A game without rules that shows what all card games share. */
export class DevGame extends CTBaseGame {
  override m_name = 'dev';

  override newTableT(): CTTableGame {
    return new DevTable(this);
  }

  override newTableE(): CETableGame {
    return new DevTableView(this);
  }

  override newPlaceT(id: number, table: CTTableGame): CTPlaceGame {
    return new DevPlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEPlaceGame {
    return new DevPlaceView(pos, table_v);
  }
}
