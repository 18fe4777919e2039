import { CTDominoTable } from './CTDominoTable';
import { CVDominoBase } from './CVDominoBase';

/** Donkey dominoes: a cross with four ends, which doubles can lock. */
export class CVDominoOGame extends CVDominoBase {
  override m_name = 'domino_osel';
  protected override readonly m_type_domino = CTDominoTable.TYPE_GAME_OSEL;
}
