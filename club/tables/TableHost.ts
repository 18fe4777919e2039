import type { Member } from '../members/Member';
import type { Timers } from '../Timers';
import type { Game } from './Game';
import type { Table } from './Table';

/** What a table needs of the room or tournament to which it belongs. */
export interface TableHost {
  readonly id: number;
  /** Its own messages go by it, those of its tables begin with it: "/NAME/ID/". */
  readonly path: string;
  readonly game: Game;
  /** Lowest rating in this game that may sit down. */
  readonly rate: number;
  readonly timers: Timers;
  /** Seed of the club's shuffling. */
  readonly seed: number;
  /** Somebody came or left, or a game began or ended. */
  onTableChange(table: Table, newcomer?: Member | null): void;
  /** The last player has gone, or the table was dropped. */
  onTableEmpty(table: Table): void;
}
