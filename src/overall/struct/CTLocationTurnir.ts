/** Where a player is among tournaments: the handler, a tournament and a table of it. */
export class CTLocationTurnir {
  static readonly TURNIRS_HANDLE_NAME = 'lobbytur';

  m_handler = '';
  /** 0: no tournament. */
  m_tur_id = 0;
  /** 0: no table. */
  m_table_id = 0;

  clear(): void {
    this.m_handler = '';
    this.m_tur_id = 0;
    this.m_table_id = 0;
  }
}
