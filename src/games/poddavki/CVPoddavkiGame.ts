import { CTShashkiTable } from '../shashki/CTShashkiTable';
import { CVShashkiGame } from '../shashki/CVShashkiGame';

/** Giveaway draughts. Who wins is the server's matter, so here it plays like draughts. */
export class CVPoddavkiGame extends CVShashkiGame {
  override m_name = 'poddavki';

  override newTableT(): CTShashkiTable {
    return new CTShashkiTable(this, CTShashkiTable.TYPE_GAME_PODDAVKI);
  }
}
