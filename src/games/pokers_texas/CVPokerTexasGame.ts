import { CVPokersBase } from '../pokers/CVPokersBase';
import type { CETableGame } from '../sdk/CETableGame';
import { CETexasTable } from './CETexasTable';

/** Texas hold'em: two own cards and five on the board. */
export class CVPokerTexasGame extends CVPokersBase {
  override m_name = 'pokers_texas';

  override newTableE(): CETableGame {
    return new CETexasTable(this);
  }
}
