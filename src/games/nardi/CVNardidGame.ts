import { CTNardiTable } from './CTNardiTable';
import { CVNardiBase } from './CVNardiBase';

/** Long backgammon: nothing is hit, and a game is one round. */
export class CVNardidGame extends CVNardiBase {
  protected readonly m_type_nardi = CTNardiTable.TYPE_GAME_LONG;
}
