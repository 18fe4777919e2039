import { insertCardTemplates, TRICKS } from '../cards/insertCardTemplates';
import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CETableGame } from '../sdk/CETableGame';
import { CTBaseGame } from '../sdk/CTBaseGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { CEThousandPlace } from './CEThousandPlace';
import { CEThousandTable } from './CEThousandTable';
import { CTThousandPlace } from './CTThousandPlace';
import { CTThousandTable } from './CTThousandTable';

/** Thousand: the highest bidder takes the talon and must make the bid from tricks and marriages. */
export class CVThousandGame extends CTBaseGame {
  override m_name = 'thousand';

  override newTableT(): CTTableGame {
    return new CTThousandTable(this);
  }

  override newTableE(): CETableGame {
    return new CEThousandTable(this);
  }

  override newPlaceT(id: number, table: CTTableGame): CTPlaceGame {
    return new CTThousandPlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEPlaceGame {
    return new CEThousandPlace(pos, table_v);
  }

  override insertReplaceSketchTemplate(): boolean {
    return insertCardTemplates(this, TRICKS);
  }
}
