import type { CTNode } from '../../overall/object/CTNode';

/** One way to a table. */
export interface TTableEntry {
  /** The name by which the server knows the table's service. */
  readonly m_handler: string;
  /** The game's id, where the handler has another name. */
  readonly m_game?: string;
  /** Or the tournament's id. */
  readonly m_room: number;
  readonly m_currency?: string;
  /** What a tournament tells the game of itself; a room's table has none. */
  readonly m_turnir?: object;
  /** Asks the server for the place; null: the server has placed the player already. */
  readonly m_request: { readonly method: string; readonly node: CTNode } | null;
  /** What the server has told of a place that nobody asked for. */
  readonly m_node?: CTNode;
  /** Known before the answer; 0: the answer tells. */
  readonly m_table: number;
  readonly m_watch: boolean;
  /** The player comes back to a seat. */
  readonly m_replace: boolean;
  /** For the host: what to do about a refusal; false leaves it to the common answer. */
  readonly onRefuse?: (error: number) => boolean;
}

export function getGameId(entry: TTableEntry): string {
  return entry.m_game ?? entry.m_handler;
}

/** The room of the chat at that table. */
export function getChatRoom(entry: TTableEntry, table: number): string {
  return `${entry.m_handler}${table}`;
}
