import type { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import type { CTNode } from '../../overall/object/CTNode';
import type { CTRequests } from '../../overall/struct/CTRequests';
import type { CTControlGame } from '../../overall/struct/games/CTControlGame';
import type { CVLayer } from '../../visuals/CVLayer';
import type { CVLobby } from '../CVLobby';
import type { TTableEntry } from './TTableEntry';

/** What a tab does for a stay at a table: the games tab, or a tournament. */
export interface IStayHost {
  readonly m_view: CVLobby;
  /** The service that gives places and takes them back. */
  readonly m_requests: CTRequests;
  /** Key of the text that tells what leaving a running game costs. */
  readonly m_exit_text: string;

  /** Covers the tab while a table is being entered, or no longer. */
  setWait(wait: boolean): void;
  /** Puts a question over the table. */
  addWindow(window: CEDialogWinBase): void;
  /** Shows the place for the game and gives it. The game starts after this, so here its events can be listened to. */
  openTable(control: CTControlGame, entry: TTableEntry, table: number): CVLayer;
  /** The game is gone, by whatever way. */
  closeTable(): void;
  /** What the server has answered when a place was last given back. */
  onLeft?(answer: CTNode, entry: TTableEntry): void;
  /** The player has left the table and goes to no other place. */
  onReturn(): void;
  /**
   * The player is at no table after all. `error`: the server's code; 0 or less for a game that did not load, and for
   * silence. A seat that the server gave by itself is still held.
   */
  onFail(entry: TTableEntry, error: number): void;
}
