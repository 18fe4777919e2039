/** Where a player is in the lobby: a game handler, a room of it and a table of that room. */
export class CTLocation {
  /** The handler of the lobby's own list of games. */
  static readonly GLOBAL_LOCATION = 'lobby';

  /** Name of the game handler; empty: nowhere. */
  m_handler = '';
  /** -1: no room. */
  m_room = -1;
  /** -1: no table. */
  m_table = -1;

  clear(): void {
    this.m_handler = '';
    this.m_room = -1;
    this.m_table = -1;
  }
}
