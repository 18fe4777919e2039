import type { CTHandlerData } from './CTHandlerData';
import type { CTTableData } from './CTTableData';

/** One room of a game. */
export class CTRoomData {
  /** Rooms 1 to 4 have a tab of their own. */
  m_id = 0;
  m_handle: CTHandlerData | null = null;
  m_maska = '';
  m_currency = '';
  /** Lowest own rating in the game that may sit down here. */
  m_rate = 0;
  m_kind = 0;
  /** The server's number of the game that is played here. */
  m_gameID = 0;
  m_userCount = 0;
  m_playCount = 0;
  /** Spectators. */
  m_see = 0;
  /** Table id → table. */
  readonly m_tables = new Map<string, CTTableData>();
}
