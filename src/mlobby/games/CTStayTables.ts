import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CVToolsListUsers } from '../../overall/elements/people/CVToolsListUsers';
import { CEWinGameTablesList } from '../../overall/elements/tables/CEWinGameTablesList';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import type { CTRoomData } from '../../overall/struct/games/CTRoomData';
import { CTUpdaterRoom } from '../../overall/struct/navigator/CTUpdaterRoom';
import { CTTableInfo } from './CTTableInfo';
import type { CVNavigatorGames } from './CVNavigatorGames';
import { showTable } from './showTable';

/** The window with the other tables of the room, for one stay at a table. */
export class CTStayTables extends CTObject {
  readonly m_tools = new CVToolsListUsers();
  private m_window: CEWinGameTablesList | null = null;
  private m_info: CTTableInfo | null = null;
  private m_updater: CTUpdaterRoom | null = null;

  constructor(
    private readonly m_tab: CVNavigatorGames,
    private readonly m_room: CTRoomData,
  ) {
    super();
  }

  override onDestroy(): void {
    this.close();
    this.m_updater?.clear();
    this.m_info?.destroy();
    this.m_tools.destroy();
    this.m_window?.destroy();
    super.onDestroy();
  }

  /** Shows the window at once; its tables follow. */
  open(): boolean {
    const window = this.m_window ?? this.createWindow();
    const root = window?.display();
    if (!window || !root) return false;
    window.m_tables.clearTable();
    window.m_tables.setWait(true);
    this.m_info?.clear();
    this.m_tab.m_view.layerModal().addChild(root);
    this.m_tools.onResize();
    this.follow();
    return true;
  }

  close(): void {
    this.m_window?.removeParentChild();
  }

  /** The answer to the question for the tables. */
  setTables(answer: CTNode): void {
    this.m_updater?.readTables(answer);
    this.showAll();
    this.m_window?.m_tables.setWait(false);
  }

  updateLanguage(): void {
    this.m_window?.updateLanguage(this.getName());
    this.m_window?.m_tables.updateLanguage();
    this.updateTables();
  }

  /** What the rows say has changed, though the tables have not. */
  updateTables(): void {
    if (this.m_updater?.isIn()) this.showAll();
  }

  private createWindow(): CEWinGameTablesList | null {
    const root = this.m_tab.m_view.load('vm_dialog_win_game_tables');
    if (!root) return null;
    const window = new CEWinGameTablesList(root);
    if (!window.initTables(this.getName())) return null;
    if (this.m_room.m_handle) window.m_tables.setGame(this.m_room.m_handle);
    this.m_window = window;
    if (CTBaseConst.isReSizeRem()) window.setFullScreenWin();
    this.m_tools.createTools(window.getTools(), null, window.isSize);
    this.m_info = new CTTableInfo(this.m_tab, window.m_tables, this.m_tools, () => this.m_room);
    this.m_tab.m_people.listen(this.m_tools);
    this.m_tab.m_actions.listenList(window.m_tables);
    const close = (): void => this.close();
    for (const type of [CElementsConst.EVENT_TABLE_PLAY, CElementsConst.EVENT_TABLE_VIEW]) {
      window.m_tables.addEventListener(type, CTEvent.CBind(this, close));
    }
    window.addEventListener(
      CTEvent.EVENT_SCREEN,
      CTEvent.CBind(this, () => this.m_tools.onResize()),
    );
    return window;
  }

  private getName(): string {
    const game = this.m_room.m_handle?.m_name ?? '';
    const room = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_BUTTON_ROOMS + this.m_room.m_id);
    const name = CELanguageConst.getLanguageStr(game + CELanguageConst.PREFIX_GAMES_NAME);
    return room ? `${name}: ${room}` : name;
  }

  /** Changes come to the room's own path. */
  private follow(): void {
    if (this.m_updater) return;
    const roomIO = this.m_tab.m_session.handler(`/${this.m_room.m_handle?.m_name}/${this.m_room.m_id}/`);
    if (!roomIO) return;
    this.m_updater = new CTUpdaterRoom(roomIO, this.m_room, this.m_tab.m_people.cache);
    const set = (event: CTEvent<string>): void => this.show(event.context);
    const del = (event: CTEvent<string>): void => this.m_window?.m_tables.delEl(event.context);
    this.m_updater.addEventListeners(
      CTUpdaterRoom.EVENT_TABLE_SET,
      CTEvent.CBind(this, set),
      CTUpdaterRoom.EVENT_TABLE_DEL,
      CTEvent.CBind(this, del),
    );
  }

  private showAll(): void {
    for (const id of this.m_room.m_tables.keys()) this.show(id);
  }

  private show(id: string): void {
    const table = this.m_room.m_tables.get(id);
    if (!table || !this.m_window) return;
    showTable(this.m_window.m_tables, table, (uid) => this.m_tab.lobby.isRobot(uid));
    this.m_info?.update(id);
  }
}
