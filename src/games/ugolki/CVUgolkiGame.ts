import type { CETableGame } from '../sdk/CETableGame';
import { CTBaseGame } from '../sdk/CTBaseGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { CEUgolkiPlace } from './CEUgolkiPlace';
import { CEUgolkiTable } from './CEUgolkiTable';
import { CTUgolkiPlace } from './CTUgolkiPlace';
import { CTUgolkiTable } from './CTUgolkiTable';

/** Corners: each side brings its pieces into the house of the other. */
export class CVUgolkiGame extends CTBaseGame {
  override m_name = 'ugolki';

  override newTableT(): CTUgolkiTable {
    return new CTUgolkiTable(this);
  }

  override newTableE(): CEUgolkiTable {
    return new CEUgolkiTable(this);
  }

  override newPlaceT(id: number, table: CTTableGame): CTUgolkiPlace {
    return new CTUgolkiPlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEUgolkiPlace {
    return new CEUgolkiPlace(pos, table_v);
  }
}
