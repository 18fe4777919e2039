import { CVPokersBase } from '../pokers/CVPokersBase';
import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CETableGame } from '../sdk/CETableGame';
import { CEStudPlace } from './CEStudPlace';
import { CEStudTable } from './CEStudTable';

/** Seven cards each, four of them open, and no board. */
export class CVPokerStudGame extends CVPokersBase {
  override m_name = 'pokers_stud';

  override newTableE(): CETableGame {
    return new CEStudTable(this);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEPlaceGame {
    return new CEStudPlace(pos, table_v);
  }
}
