import { CVPokersBase } from '../pokers/CVPokersBase';
import type { CETableGame } from '../sdk/CETableGame';
import { CEDrawTable } from './CEDrawTable';

/** Five cards each, and one exchange. */
export class CVPokerDrawGame extends CVPokersBase {
  override m_name = 'pokers_draw';

  override newTableE(): CETableGame {
    return new CEDrawTable(this);
  }
}
