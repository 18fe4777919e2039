import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CETableGame } from '../sdk/CETableGame';
import { CTBaseGame } from '../sdk/CTBaseGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { CENardiPlace } from './CENardiPlace';
import { CENardiTable } from './CENardiTable';
import { CTNardiPlace } from './CTNardiPlace';
import { CTNardiTable } from './CTNardiTable';

/** What both kinds of backgammon share: all but their type. */
export abstract class CVNardiBase extends CTBaseGame {
  protected abstract readonly m_type_nardi: number;

  constructor(name: string) {
    super();
    this.m_name = name;
  }

  override newTableT(): CTTableGame {
    return new CTNardiTable(this, this.m_type_nardi);
  }

  override newTableE(): CETableGame {
    return new CENardiTable(this);
  }

  override newPlaceT(id: number, table: CTTableGame): CTPlaceGame {
    return new CTNardiPlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEPlaceGame {
    return new CENardiPlace(pos, table_v);
  }
}
