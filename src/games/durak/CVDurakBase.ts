import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CETableGame } from '../sdk/CETableGame';
import { CTBaseGame } from '../sdk/CTBaseGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { CEDurakPlace } from './CEDurakPlace';
import { CEDurakTable } from './CEDurakTable';
import { CTDurakPlace } from './CTDurakPlace';
import { CTDurakTable } from './CTDurakTable';

/** What the variants of durak share. Each gives its name, and a table view of its own where it plays differently. */
export class CVDurakBase extends CTBaseGame {
  override newTableT(): CTTableGame {
    return new CTDurakTable(this);
  }

  override newTableE(): CETableGame {
    return new CEDurakTable(this);
  }

  override newPlaceT(id: number, table: CTTableGame): CTPlaceGame {
    return new CTDurakPlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEPlaceGame {
    return new CEDurakPlace(pos, table_v);
  }
}
