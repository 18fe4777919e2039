/*
 * Puts the parts of draughts together for the base game: logic and view of the table, and logic
 * and view of each seat.
 */
import type { CETableGame } from '../sdk/CETableGame';
import { CTBaseGame } from '../sdk/CTBaseGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { CEShashkiPlace } from './CEShashkiPlace';
import { CEShashkiTable } from './CEShashkiTable';
import { CTShashkiPlace } from './CTShashkiPlace';
import { CTShashkiTable } from './CTShashkiTable';

/** Draughts. */
export class CVShashkiGame extends CTBaseGame {
  override m_name = 'shashki';

  override newTableT(): CTShashkiTable {
    // No type is passed, so the table falls back on its default, TYPE_GAME_SHASHKI.
    return new CTShashkiTable(this);
  }

  override newTableE(): CEShashkiTable {
    return new CEShashkiTable(this);
  }

  override newPlaceT(id: number, table: CTTableGame): CTShashkiPlace {
    return new CTShashkiPlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEShashkiPlace {
    return new CEShashkiPlace(pos, table_v);
  }
}
