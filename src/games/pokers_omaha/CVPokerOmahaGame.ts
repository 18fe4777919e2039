import { CVPokersBase } from '../pokers/CVPokersBase';
import type { CETableGame } from '../sdk/CETableGame';
import { CEOmahaTable } from './CEOmahaTable';

/** Omaha: four own cards and five on the board. */
export class CVPokerOmahaGame extends CVPokersBase {
  override m_name = 'pokers_omaha';

  override newTableE(): CETableGame {
    return new CEOmahaTable(this);
  }
}
