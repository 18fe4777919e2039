import { CTNardiTable } from './CTNardiTable';
import { CVNardiBase } from './CVNardiBase';

/** Short backgammon, with hits, matches and the doubling cube. */
export class CVNardikGame extends CVNardiBase {
  protected readonly m_type_nardi = CTNardiTable.TYPE_GAME_SHORT;
}
