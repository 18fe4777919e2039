import type { CTNode } from '../../overall/object/CTNode';
import type { CTHandlerData } from '../../overall/struct/games/CTHandlerData';

/** One way to a table. */
export interface TTableEntry {
  readonly m_handler: CTHandlerData;
  readonly m_room: number;
  /** Asks the server for the place; null: the server has placed the player already. */
  readonly m_request: { readonly method: string; readonly node: CTNode } | null;
  /** Known before the answer; 0: the answer tells. */
  readonly m_table: number;
  readonly m_watch: boolean;
  /** The player comes back to a seat. */
  readonly m_replace: boolean;
  /** What to do about a refusal; false leaves it to the common answer. */
  readonly onRefuse?: (error: number) => boolean;
}
