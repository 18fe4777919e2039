import type { CTConventionData } from '../../convention/CTConventionData';
import { parseIntDef } from '../../object/parseIntDef';

/** More than any game has; every seat is drawn, in lists and at tables, so the server's word alone does not count. */
export const MAX_PLACES = 12;
const MAX_SPECTATORS = 500;

/** One table of a room, as the room's list shows it. */
export class CTTableData {
  m_id = '';
  m_room = 0;
  m_placeCount = 0;
  /** User ids. */
  m_players: string[] = [];
  /** Rating grades in the order of the players; 0 shows the seat as busy. */
  m_grates: number[] = [];
  /** Social ids in the order of the players. */
  m_players_v: string[] = [];
  /** Players who left while the game goes on. */
  m_exiters: string[] = [];
  m_spectators: string[] = [];
  m_spectators_v: string[] = [];
  m_bet = 0;
  /** Sitting down takes a password. */
  m_private = false;
  /** A game runs that nobody can enter. */
  m_closed = false;
  m_hasSpectators = false;
  /** Seconds. */
  m_timeTurn = 0;
  /** Seconds. */
  m_timeRound = 0;
  /** Known once the table's details have been asked for. */
  m_convention: CTConventionData | null = null;

  /** Reads the table's description: fields separated by semicolons, lists by commas. */
  parseVars(text: string): void {
    const fields = text.split(';');
    const field = (index: number): string => fields[index] ?? '';
    const list = (index: number, most = MAX_PLACES): string[] => (field(index) ? field(index).split(',', most) : []);
    const players = list(1).map((player) => player.split(':') as [string, string?]);
    this.m_placeCount = Math.max(0, Math.min(parseIntDef(field(0)), MAX_PLACES));
    this.m_players = players.map(([uid]) => uid);
    this.m_grates = players.map(([, grade]) => parseIntDef(grade ?? 1));
    this.m_players_v = list(2);
    this.m_exiters = list(3);
    this.m_spectators = list(4, MAX_SPECTATORS);
    this.m_spectators_v = list(5, MAX_SPECTATORS);
    this.parseTerms(field);
    this.m_hasSpectators = field(9) === '1';
    this.m_timeTurn = parseIntDef(field(10));
    this.m_timeRound = parseIntDef(field(11));
  }

  /** The fields that mean something else at the table of a tournament. */
  protected parseTerms(field: (index: number) => string): void {
    this.m_bet = parseIntDef(field(6));
    this.m_private = field(7) === '1';
    this.m_closed = field(8) === '1';
  }
}
