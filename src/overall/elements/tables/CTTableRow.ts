import { parseIntDef } from '../../object/parseIntDef';

/** What a list of tables shows of one table. */
export class CTTableRow {
  m_places = 0;
  /** Players without the robots. */
  m_players = 0;
  /** Rating grades of the players; 0 shows the seat as busy. */
  m_grates: readonly number[] = [];
  /** Players who left while the game goes on. */
  m_exiters = 0;
  m_robots = 0;
  /** Somebody watches. */
  m_see = false;
  m_bet = 0;
  /** Sitting down takes a password. */
  m_private = false;
  /** A game runs that nobody can enter. */
  m_closed = false;
  /** Watching is allowed. */
  m_open = true;
  m_friend = false;
  /** A friend from the social network. */
  m_social = false;
  /** Text about the times of the table. */
  m_conv = '';
  /** A tournament's step; 0: no tournament. */
  m_step = 0;
  /** A tournament: somebody whom the own player waits for. */
  m_wait = false;
  /** The number that players see; 0: the id. */
  m_num = 0;
  /** The table is gone, and its row stays until nobody can be about to press it. */
  m_gone = false;

  private readonly m_number: number;

  constructor(readonly m_id: string) {
    this.m_number = parseIntDef(m_id);
  }

  /** Tables order: by rank, then by id. */
  static compare(a: CTTableRow, b: CTTableRow): number {
    return a.getRank() - b.getRank() || a.m_number - b.m_number;
  }

  isFull(): boolean {
    return this.m_players + this.m_robots + this.m_exiters >= this.m_places;
  }

  canPlay(): boolean {
    return this.m_step === 0 && !this.m_gone && !this.m_closed && !this.isFull();
  }

  canView(): boolean {
    return this.m_open && !this.m_gone;
  }

  /** Where somebody waits for players, then the empty tables, then those that nobody can enter. */
  getRank(): number {
    if (this.m_step > 0) return 0;
    if (this.m_closed || this.isFull()) return 2;
    return this.m_players + this.m_robots > 0 ? 0 : 1;
  }
}
