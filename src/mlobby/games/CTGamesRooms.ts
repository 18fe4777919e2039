import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CNConst } from '../../overall/network/CNConst';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { CTLocation } from '../../overall/struct/CTLocation';
import type { CTHandlerData } from '../../overall/struct/games/CTHandlerData';
import type { CTRoomData } from '../../overall/struct/games/CTRoomData';
import type { CTTableData } from '../../overall/struct/games/CTTableData';
import { CTUpdaterRoom } from '../../overall/struct/navigator/CTUpdaterRoom';
import { requestNode } from '../../overall/struct/requestNode';
import { CTRoomMemory } from './CTRoomMemory';
import { CTTableInfo } from './CTTableInfo';
import { CVListRooms } from './CVListRooms';
import type { CVNavigatorGames } from './CVNavigatorGames';
import { findFriends, showTable } from './showTable';

/** The room that the player looks at: enters it, keeps its tables current and tells of the one that is chosen. */
export class CTGamesRooms extends CTObject {
  private readonly m_memory: CTRoomMemory;
  private m_room: CTRoomData | null = null;
  /** The room that is being entered. */
  private m_target: CTRoomData | null = null;
  private m_updater: CTUpdaterRoom | null = null;
  /** The newest request; older answers count no more. */
  private m_entering: CTUpdaterRoom | null = null;
  private readonly m_info: CTTableInfo;

  constructor(private readonly m_tab: CVNavigatorGames) {
    super();
    const { m_rooms: view } = m_tab.m_screen;
    this.m_memory = new CTRoomMemory(m_tab.lobby.getShared());
    view.auto = this.m_memory.isAuto();
    this.listenTo(view, CElementsConst.EVENT_ITEM_CHANGE_ROOM, this.onChangeRoom);
    this.listenTo(view, CVListRooms.EVENT_AUTO, this.onChangeAuto);
    this.listenTo(view, CVListRooms.EVENT_GAMES, () => m_tab.m_menu.showGames());
    this.m_info = new CTTableInfo(m_tab, view.m_tables, m_tab.m_screen.m_tools, () => this.m_room);
  }

  override onDestroy(): void {
    this.m_entering?.clear();
    this.m_updater?.clear();
    this.m_info.destroy();
    super.onDestroy();
  }

  /** The room that is shown; its tables may still be on their way. */
  get room(): CTRoomData | null {
    return this.m_target ?? this.m_room;
  }

  /** The server tells of the room, or is asked to. */
  isFollowed(): boolean {
    return this.m_updater !== null || this.m_entering !== null;
  }

  getTable(id: string): CTTableData | null {
    return this.m_room?.m_tables.get(id) ?? null;
  }

  /** Shows the tables of a room; -1: the one that suits the player. */
  enter(handler: CTHandlerData, room = -1): void {
    const target = this.pickRoom(handler, room);
    const roomIO = target && this.m_tab.m_session.handler(`/${handler.m_name}/${target.m_id}/`);
    if (!target || !roomIO) return;
    this.m_entering?.clear();
    // the handler is there before the request: changes may come together with the answer
    const updater = new CTUpdaterRoom(roomIO, target, this.m_tab.m_people.cache);
    this.m_entering = updater;
    this.m_target = target;
    this.showHeader(handler, target);
    this.m_tab.m_requests.send(
      CNConst.METHOD_ROOM_ENTER,
      requestNode('room', { id: target.m_id, handle: handler.m_name }),
      (error, answer) => this.finishEnter(updater, target, error, answer),
    );
  }

  /** Shows the room again after a stay at a table. */
  enterAgain(): void {
    const { m_handler, m_room } = this.m_tab.m_location;
    const handler = this.m_tab.lobby.handlers.get(m_handler);
    if (handler) this.enter(handler, m_room);
    else this.m_tab.m_menu.showGames();
  }

  /** The player sits down at a table: the server tells no more of the room. */
  suspend(room: CTRoomData | null = this.m_room): void {
    this.m_room = room;
    this.m_target = null;
    this.m_entering?.clear();
    this.m_entering = null;
    this.m_updater?.clear();
    this.m_updater = null;
  }

  /** Back to the list of games. */
  leave(): void {
    const location = this.m_tab.m_location;
    const room = this.isFollowed() ? this.room : null;
    this.suspend();
    if (room?.m_handle) {
      const request = requestNode('room', { id: room.m_id, handle: room.m_handle.m_name });
      this.m_tab.m_requests.tell(CNConst.METHOD_LOBBY_RETURN, request);
    }
    this.m_room = null;
    location.clear();
    location.m_handler = CTLocation.GLOBAL_LOCATION;
    this.m_info.clear();
  }

  /** Friends have come or gone. */
  updateFriends(): void {
    const { m_tables } = this.m_tab.m_screen.m_rooms;
    for (const table of this.m_room?.m_tables.values() ?? []) {
      const { friend, social } = findFriends(table);
      m_tables.updateFriend(table.m_id, friend, social);
    }
  }

  updateLanguage(): void {
    this.fill();
    this.m_info.update(this.m_tab.m_screen.m_rooms.m_tables.getSelectedId());
  }

  private pickRoom(handler: CTHandlerData, asked: number): CTRoomData | null {
    const { lobby, m_people, m_screen } = this.m_tab;
    const known = handler.findRoom(asked);
    if (known) return known;
    const rating = m_people.user?.getUserGRating(handler.m_name) ?? 0;
    const fitting = m_screen.m_rooms.auto && m_people.isLogin() ? lobby.getRoomRating(handler.m_name, rating) : 0;
    return (
      handler.findRoom(fitting) ?? handler.findRoom(this.m_memory.getRoom(handler.m_name)) ?? handler.m_rooms[0] ?? null
    );
  }

  /** The player sees at once where they are going; the tables follow. */
  private showHeader(handler: CTHandlerData, room: CTRoomData): void {
    const { m_rooms } = this.m_tab.m_screen;
    this.m_tab.m_menu.setHandler(handler.m_name);
    this.m_tab.showRating(handler.m_name);
    m_rooms.setRoom(handler, room.m_id, this.m_tab.m_menu.hasGames());
    this.m_tab.m_actions.showPrice(handler);
    m_rooms.m_tables.setWait(true);
    m_rooms.m_tables.clearTable();
    this.m_info.clear();
    this.m_tab.m_screen.showRoom();
  }

  private finishEnter(updater: CTUpdaterRoom, room: CTRoomData, error: number, answer: CTNode | null): void {
    if (updater !== this.m_entering) return;
    this.m_entering = null;
    this.m_target = null;
    if (error || !answer) {
      updater.clear();
      this.failEnter(error);
      return;
    }
    this.m_updater?.clear();
    this.m_updater = updater;
    this.m_room = room;
    updater.readTables(answer);
    this.listenTables(updater);
    this.remember(room);
    this.m_tab.m_travel.forgetSeat();
    this.fill();
    this.m_tab.m_screen.m_tools.setNewHandler();
  }

  /** The room from before stays. */
  private failEnter(error: number): void {
    const room = this.m_updater && this.m_room;
    if (!this.m_tab.m_travel.offerSeat()) this.m_tab.m_refusals.showError(error);
    if (!room?.m_handle) {
      this.m_tab.m_menu.showGames();
      return;
    }
    this.showHeader(room.m_handle, room);
    this.fill();
  }

  private remember(room: CTRoomData): void {
    const { m_location, lobby } = this.m_tab;
    const handler = room.m_handle?.m_name ?? '';
    m_location.m_handler = handler;
    m_location.m_room = room.m_id;
    m_location.m_table = -1;
    const title = lobby.titles.find((one) => one.m_handler === room.m_handle);
    if (title) title.m_cur_room_id = room.m_id;
    this.m_memory.setRoom(handler, room.m_id);
  }

  private listenTables(updater: CTUpdaterRoom): void {
    const set = (event: CTEvent<string>): void => this.onTableSet(event.context);
    const del = (event: CTEvent<string>): void => this.m_tab.m_screen.m_rooms.m_tables.delEl(event.context);
    updater.addEventListeners(
      CTUpdaterRoom.EVENT_TABLE_SET,
      CTEvent.CBind(this, set),
      CTUpdaterRoom.EVENT_TABLE_DEL,
      CTEvent.CBind(this, del),
    );
  }

  private fill(): void {
    const { m_tables } = this.m_tab.m_screen.m_rooms;
    for (const table of this.m_room?.m_tables.values() ?? []) this.show(table);
    m_tables.setWait(false);
  }

  private show(table: CTTableData): void {
    showTable(this.m_tab.m_screen.m_rooms.m_tables, table, (uid) => this.m_tab.lobby.isRobot(uid));
  }

  private onTableSet(id: string): void {
    const table = this.m_entering ? null : this.getTable(id);
    if (!table) return;
    this.show(table);
    this.m_info.update(id);
  }

  private onChangeRoom(event: CTEvent<number>): void {
    const { room } = this;
    if (room?.m_handle && event.context !== room.m_id) this.enter(room.m_handle, event.context);
  }

  /** Ticking the box moves to the fitting room at once. */
  private onChangeAuto(event: CTEvent<boolean>): void {
    this.m_memory.setAuto(event.context);
    const handler = this.room?.m_handle;
    const fitting = event.context && handler && this.m_tab.m_people.isLogin() ? this.pickRoom(handler, -1) : null;
    if (handler && fitting && fitting !== this.room) this.enter(handler, fitting.m_id);
  }
}
