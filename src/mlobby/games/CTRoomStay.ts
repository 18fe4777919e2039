import { CTBaseConst } from '../../base/CTBaseConst';
import { CTConstGames } from '../../games/sdk/CTConstGames';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import type { CTRequests } from '../../overall/struct/CTRequests';
import { CTControlGame, type TRatingRefusal } from '../../overall/struct/games/CTControlGame';
import type { CVLayer } from '../../visuals/CVLayer';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { CTTableChat } from '../stay/CTTableChat';
import type { IStayHost } from '../stay/IStayHost';
import { showGameUsers } from '../stay/showGameUsers';
import { getChatRoom, type TTableEntry } from '../stay/TTableEntry';
import { CTStayTables } from './CTStayTables';
import type { CVNavigatorGames } from './CVNavigatorGames';

/** Somebody at the table has come, gone or changed between seats and spectators. */
const PEOPLE = [
  CTControlGame.EVENT_UPDATE_LIST_USERS,
  CTControlGame.EVENT_UPDATE_LIST_ADD,
  CTControlGame.EVENT_UPDATE_LIST_DEL,
];

/** The games tab as the host of a stay at a room's table: the panel beside the game, its chat, the other tables. */
export class CTRoomStay extends CTObject implements IStayHost {
  readonly m_view: CVLobby;
  readonly m_requests: CTRequests;
  readonly m_exit_text = CELanguageConst.LOBBY_GAME_TEXT_EXIT;
  private m_chat: CTTableChat | null = null;
  private m_tables: CTStayTables | null = null;

  constructor(private readonly m_tab: CVNavigatorGames) {
    super();
    this.m_view = m_tab.m_view;
    this.m_requests = m_tab.m_requests;
    const tools = m_tab.m_screen.m_game_tools;
    m_tab.m_people.listen(tools);
    this.listenTo(tools, CElementsConst.EVENT_SEND_MESSAGE, () => this.m_chat?.send());
    this.listenTo(tools, CElementsConst.EVENT_CLICK_SHOW_TABLES, this.onShowTables);
    this.listenTo(tools, CTEvent.EVENT_RESIZE, () => m_tab.m_stay.control?.onResize());
  }

  /** The panel in the window of the other tables. */
  get tables(): CTStayTables | null {
    return this.m_tables;
  }

  setWait(wait: boolean): void {
    if (wait) this.m_tab.m_screen.showWait();
    else this.m_tab.m_screen.hideWait();
  }

  addWindow(window: CEDialogWinBase): void {
    this.m_tab.m_screen.addWindow(window);
  }

  openTable(control: CTControlGame, entry: TTableEntry, table: number): CVLayer {
    const { lobby, m_location, m_rooms, m_screen, m_session } = this.m_tab;
    const handler = lobby.handlers.get(entry.m_handler);
    const room = handler?.findRoom(entry.m_room) ?? null;
    m_rooms.suspend(room);
    Object.assign(m_location, { m_handler: entry.m_handler, m_room: entry.m_room, m_table: table });
    this.m_tables = room && new CTStayTables(this.m_tab, room);
    m_screen.showTable();
    const tools = m_screen.m_game_tools;
    const tookSeat = entry.m_request !== null && !entry.m_watch;
    tools.setLockTablse(!(handler?.m_fseetables && tookSeat));
    tools.clearGame();
    this.listenControl(control);
    tools.updateLanguage();
    tools.visibleChat(!CTBaseConst.isDisableChat());
    const chatIO = m_session.handler('/chat/');
    this.m_chat = chatIO && new CTTableChat(this.m_view, tools, chatIO, getChatRoom(entry, table));
    return m_screen.m_table;
  }

  closeTable(): void {
    const { m_location, m_screen } = this.m_tab;
    this.m_chat = CTObject.destroyCVObject(this.m_chat);
    this.m_tables = CTObject.destroyCVObject(this.m_tables);
    m_screen.m_game_tools.clearGame();
    m_screen.showRoom();
    m_location.m_table = -1;
  }

  onReturn(): void {
    this.m_tab.m_rooms.enterAgain();
  }

  onFail(entry: TTableEntry, error: number): void {
    const { m_refusals, m_rooms } = this.m_tab;
    // who has left another table for this one, or was placed here by the server, is in no room now
    const isLost = !entry.m_replace && (!entry.m_request || !m_rooms.isFollowed());
    if (isLost) m_rooms.enterAgain();
    if (entry.onRefuse?.(error)) return;
    m_refusals.showError(error);
    if (!isLost) m_refusals.refresh(error);
  }

  updateLanguage(): void {
    const { control } = this.m_tab.m_stay;
    control?.updateLanguage();
    if (control?.getConvention()) this.showConvention(control);
    this.m_tables?.updateLanguage();
  }

  openChat(): void {
    this.m_chat?.subscribe();
    this.m_tab.m_screen.m_game_tools.updateSelfId(this.m_tab.m_people.getSelfId());
  }

  private onShowTables(): void {
    if (this.m_tables?.open()) this.m_tab.m_stay.control?.sendNotify();
  }

  private setLock(lock: boolean): void {
    this.m_tab.m_screen.m_game_tools.setLockTablse(lock);
    if (lock) this.m_tables?.close();
  }

  private listenControl(control: CTControlGame): void {
    const { m_people, m_refusals, m_screen } = this.m_tab;
    showGameUsers(control, m_screen.m_game_tools, () => m_people.getSelfId());
    const events = new Map<string, (event: CTEvent<never>) => void>([
      [CTControlGame.EVENT_UPDATE_CONVENTION, () => this.showConvention(control)],
      [CTControlGame.EVENT_GAME_EVENTS, () => this.m_tab.eventCast(CElementsConst.EVENT_SELECTS_TAB)],
      [CTConstGames.EVENT_GAME_ACCEPT, () => this.m_view.setActiveTab(CVLobbyConst.PID_TAB_GAMES)],
      [CTControlGame.EVENT_GAME_END, () => this.m_tab.castEndGame()],
      [CTControlGame.EVENT_LOCK_TABLES, () => this.setLock(true)],
      [CTControlGame.EVENT_UNLOCK_TABLES, () => this.setLock(false)],
      [CTControlGame.EVENT_UNVISIBLE_TABLES, () => this.m_tables?.close()],
      [CTControlGame.EVENT_MSG_DATA_TABLES, ({ context }: CTEvent<CTNode>) => this.m_tables?.setTables(context)],
      [CTControlGame.EVENT_RATING_ROOM_ERR, ({ context }: CTEvent<TRatingRefusal>) => m_refusals.showRating(context)],
    ]);
    for (const [type, method] of events) this.listenTo(control, type, method);
    for (const type of PEOPLE) this.listenTo(control, type, () => this.noteSeat(control));
  }

  private noteSeat(control: CTControlGame): void {
    this.m_view.m_return.m_seat.note(control.isPlayer(control.getUID()));
  }

  private showConvention(control: CTControlGame): void {
    const params = this.m_tab.lobby.handlers.get(control.m_handler)?.m_convention ?? [];
    this.m_tab.m_screen.m_game_tools.setConvention(control.getConvention()?.getStrConv(params) ?? '');
  }
}
