/*
 * Keeps the tables of one room in step with the server. An answer handed to readTables replaces
 * them all, and room updates pushed by the handler then set or delete single tables. Both ways
 * store users in the shared cache before the tables that name them, and both end in castChange, so
 * listeners to the general change see a finished state.
 */
import { CTEvent } from '../../events/CTEvent';
import type { CNCommandPack } from '../../network/CNCommandPack';
import { CNConst } from '../../network/CNConst';
import type { CNHandler } from '../../network/CNHandler';
import type { CTNode } from '../../object/CTNode';
import type { CTCacheUsers } from '../CTCacheUsers';
import type { CTRoomData } from '../games/CTRoomData';
import { CTTableData } from '../games/CTTableData';
import { storeGameUser } from '../storeGameUser';
import { CTUpdater } from './CTUpdater';

/** Follows the tables of one room. */
export class CTUpdaterRoom extends CTUpdater {
  /** A table has come or changed; context: its id. */
  static readonly EVENT_TABLE_SET = 'event_table_set';
  /** A table is gone; context: its id. */
  static readonly EVENT_TABLE_DEL = 'event_table_del';

  constructor(
    private readonly m_handler: CNHandler,
    private readonly m_room: CTRoomData,
    private readonly m_cache: CTCacheUsers,
  ) {
    super();
    m_handler.addEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, CTEvent.CBind(this, this.onCommand));
  }

  /** Takes the whole list of an answer in place of the one at hand. */
  readTables(answer: CTNode): void {
    // With the map empty, readTable creates new objects, so a CTTableData held from before no
    // longer follows the room. Single tables are not announced here.
    this.m_room.m_tables.clear();
    for (const user of answer.getNodes('users.user') ?? []) storeGameUser(this.m_cache, user);
    for (const table of answer.getNodes('tables.table') ?? []) this.readTable(table);
    this.castChange();
  }

  /**
   * Destroys the handler unconditionally, so it must not be shared with anything that outlives
   * this updater.
   */
  clear(): void {
    this.m_handler.removeEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, CTEvent.CBind(this, this.onCommand));
    this.m_handler.destroy();
    this.listenersClear();
  }

  private onCommand(event: CTEvent<CNCommandPack>): void {
    const { method, response } = event.context;
    if (method !== CNConst.METHOD_ROOM_UPDATE || !response) return;
    // Changes apply in the order in which the server wrote them; one general change follows them
    // all.
    for (const change of response.getChildren() ?? []) {
      if (change.isName('table_del')) this.delTables(change);
      else if (change.isName('table_add') || change.isName('table_set')) this.setTables(change);
    }
    this.castChange();
  }

  private setTables(change: CTNode): void {
    // Users go first, wherever they stand in the element, so a listener to EVENT_TABLE_SET finds
    // newcomers in the cache.
    for (const user of change.getNodes('user') ?? []) storeGameUser(this.m_cache, user);
    for (const node of change.getNodes('table') ?? []) {
      this.eventCast(CTUpdaterRoom.EVENT_TABLE_SET, 0, this.readTable(node));
    }
  }

  private delTables(change: CTNode): void {
    for (const node of change.getNodes('table') ?? []) {
      const id = node.getAttr('id');
      // The event follows the removal, and an id that the room does not hold stays silent.
      if (this.m_room.m_tables.delete(id)) this.eventCast(CTUpdaterRoom.EVENT_TABLE_DEL, 0, id);
    }
  }

  private readTable(node: CTNode): string {
    const id = node.getAttr('id');
    // A known table keeps its object, and with it m_convention, which parseVars leaves alone.
    const table = this.m_room.m_tables.get(id) ?? new CTTableData();
    table.m_id = id;
    table.m_room = this.m_room.m_id;
    // Fields missing from vars are reset, not kept: a table with bet 10 that gets
    // "4;77:2,78,81;;;90;" ends with bet 0.
    table.parseVars(node.getAttr('vars'));
    this.m_room.m_tables.set(id, table);
    return id;
  }
}
