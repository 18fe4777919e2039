import { CTDominoTable } from './CTDominoTable';
import { CVDominoBase } from './CVDominoBase';

/** Goat dominoes: a line with two ends. */
export class CVDominoKGame extends CVDominoBase {
  override m_name = 'domino_kozel';
  protected override readonly m_type_domino = CTDominoTable.TYPE_GAME_KOZEL;
}
