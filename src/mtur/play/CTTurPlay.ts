import { CTBaseConst } from '../../base/CTBaseConst';
import { CTConstGames } from '../../games/sdk/CTConstGames';
import type { CVLobby } from '../../mlobby/CVLobby';
import { CVLobbyConst } from '../../mlobby/CVLobbyConst';
import { closeWindow, newBox } from '../../mlobby/lobbyWindows';
import { CTTableEntries } from '../../mlobby/stay/CTTableEntries';
import { CTTableStay } from '../../mlobby/stay/CTTableStay';
import { gameFailure } from '../../mlobby/stay/gameFailure';
import type { IStayHost } from '../../mlobby/stay/IStayHost';
import { showGameUsers } from '../../mlobby/stay/showGameUsers';
import { getChatRoom, type TTableEntry } from '../../mlobby/stay/TTableEntry';
import type { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import { CNConst } from '../../overall/network/CNConst';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CTRequests } from '../../overall/struct/CTRequests';
import { CTControlGame } from '../../overall/struct/games/CTControlGame';
import { readInt, requestNode } from '../../overall/struct/requestNode';
import type { CVLayer } from '../../visuals/CVLayer';
import { CVObject } from '../../visuals/CVObject';
import type { CTTurnir } from '../CTTurnir';
import type { CVNavigatorTurnir } from '../view/CVNavigatorTurnir';
import { CTTurChat } from './CTTurChat';
import { CVTurGameScreen } from './CVTurGameScreen';

/** The view of a tournament as the host of a stay at its tables: the player is seated, watches, or comes back. */
export class CTTurPlay extends CTObject implements IStayHost {
  readonly m_view: CVLobby;
  readonly m_requests: CTRequests;
  readonly m_exit_text = CELanguageTurnir.TUR_GAME_TEXT_EXIT;
  private readonly m_screen: CVTurGameScreen;
  private readonly m_stay = new CTTableStay(this);
  private readonly m_entries = new CTTableEntries(this, this.m_stay);
  private m_chat: CTTurChat | null = null;
  private m_is_seated = false;
  /** The player's own seat, to which the way has failed. */
  private m_seat: TTableEntry | null = null;
  /** Tells that a table could not be entered. */
  private m_failure: CEDialogWinBase | null = null;

  constructor(private readonly m_turnir: CVNavigatorTurnir) {
    super();
    this.m_view = m_turnir.m_lobby;
    this.m_requests = m_turnir.m_requests;
    this.m_screen = new CVTurGameScreen(m_turnir);
    this.listenTo(m_turnir.m_game_tools, CTEvent.EVENT_RESIZE, this.onResize);
  }

  override onDestroy(): void {
    this.close();
    this.endCall();
    this.m_entries.destroy();
    this.m_stay.destroy();
    super.onDestroy();
  }

  /** The player is at an own table, or on the way to it. Who watches is not. */
  isSeated(): boolean {
    return this.m_is_seated;
  }

  /** Fetches the tournament's game before it is needed. */
  preload(tur: CTTurnir): void {
    this.m_view.lobby().cacheGames.loadGame(tur.m_hand_game);
  }

  /** The server has seated the player at that table. Whatever tab is shown stays, and the player is called. */
  join(table: CTNode): void {
    const entry = this.newEntry(readInt(table, 'id'));
    if (!entry) return;
    this.sit({ ...entry, m_node: table });
    this.call();
    this.tellCall('TUR_NOTICE_GAME_BEGINS');
  }

  /** Calls a player who waits in another tab in words: by the text of a key, and more. */
  tellCall(key: string, more = (): string => ''): void {
    this.call(() => [CELanguageTurnir.getLanguageStr(key), more()].filter(Boolean).join(' '));
  }

  /** What the player was called to is over. */
  endCall(): void {
    this.m_view.m_navigator_tabs?.m_call.end();
  }

  /** Returns the player to the seat that the server has kept. */
  restore(table: number): void {
    const entry = this.newEntry(table);
    if (entry) this.sit({ ...entry, m_replace: true });
  }

  /** Who has not reached their own seat gets it this way, too. */
  watch(table: string | number): void {
    const entry = this.newEntry(parseIntDef(String(table)));
    if (!entry || this.m_stay.control) return;
    const node = requestNode('table', { id: entry.m_table, tur: entry.m_room, handle: entry.m_handler });
    if (entry.m_table === this.m_seat?.m_table) this.sit(this.m_seat);
    else this.m_entries.enter({ ...entry, m_watch: true, m_request: { method: CNConst.METHOD_TABLE_JOIN, node } });
  }

  /** The server has closed the table that the player is at, or is coming back to. */
  dropTable(): void {
    if (!this.m_turnir.m_location?.m_table_id) return;
    this.close();
    this.onReturn();
  }

  /** Ends a stay and every attempt at one, without a word to the server. */
  close(): void {
    this.m_is_seated = false;
    this.forgetFailure();
    this.m_entries.cancel();
    this.m_stay.drop();
    if (this.m_turnir.m_location?.m_table_id) this.showPage();
  }

  updateLanguage(): void {
    this.m_stay.control?.updateLanguage();
  }

  /** The tab is shown. What has begun off the page could not measure itself there. */
  onActiveWindow(): void {
    this.onResize();
  }

  // ---------- for the stay ----------

  setWait(wait: boolean): void {
    this.m_screen.setWait(wait);
  }

  addWindow(window: CEDialogWinBase): void {
    const box = window.display();
    if (box) this.m_turnir.m_turnirs.layerModal().addChild(box);
  }

  openTable(control: CTControlGame, entry: TTableEntry, table: number): CVLayer {
    const { m_game_tools, m_people } = this.m_turnir;
    this.setTableId(table);
    this.m_screen.showGame();
    m_game_tools.setInGame();
    m_game_tools.clearList();
    showGameUsers(control, m_game_tools, () => m_people.getSelfId());
    this.listenTo(control, CTControlGame.EVENT_GAME_EVENTS, this.onGameEvent);
    this.listenTo(control, CTConstGames.EVENT_GAME_ACCEPT, this.onAccept);
    this.m_chat = CTTurChat.open(this.m_turnir, getChatRoom(entry, table), false);
    return this.m_screen.m_layerGame;
  }

  closeTable(): void {
    const { m_game_tools, m_messages, m_players } = this.m_turnir;
    if (!m_players.getSelfPlayer()?.m_wait) this.endCall(); // else it is to the next match
    this.m_chat = CTObject.destroyCVObject(this.m_chat);
    m_game_tools.clearList();
    m_game_tools.setOutGame();
    this.showPage();
    m_messages.showKept();
  }

  onLeft(answer: CTNode, entry: TTableEntry): void {
    if (entry.m_turnir === this.m_turnir.m_tur) this.m_turnir.m_tables.readAll(answer);
  }

  /** The offer of free coins has waited for this. It waits on while a next game may begin beneath its window. */
  onReturn(): void {
    if (!this.m_turnir.m_players.getSelfPlayer()) this.m_view.onEndGameNavigator0();
  }

  onFail(entry: TTableEntry, error: number): void {
    CTBaseConst.logDEB('ERROR LOAD GAME TURNIR', `err = ${error}`)();
    this.showPage();
    this.m_failure = closeWindow(this.m_failure);
    this.m_failure = this.newFailure(error, entry.m_watch ? null : entry);
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
    this.addWindow(this.m_failure);
    if (entry.m_watch) return;
    this.m_seat = entry;
    this.call();
  }

  /** For a seat that the server holds OK tries again. */
  private newFailure(error: number, seat: TTableEntry | null): CEDialogWinBase {
    const { LOBBY_NAME_WINDOW_ERROR: name, LOBBY_WINDOW_BUTTON_CANCEL: cancel } = CELanguageConst;
    const failure = gameFailure(this.m_view, error, seat ? () => this.sit(seat) : undefined);
    return newBox(this.m_view, { name, ...failure, cancel: failure.onOk && cancel });
  }

  /** Null outside a tournament, and for no table. */
  private newEntry(m_table: number): TTableEntry | null {
    const tur = this.m_turnir.m_tur;
    if (!tur || m_table <= 0) return null;
    const place = { m_handler: tur.m_hand, m_game: tur.m_hand_game, m_room: tur.m_id, m_table };
    return { ...place, m_currency: tur.m_cur, m_turnir: tur, m_request: null, m_watch: false, m_replace: false };
  }

  /** Who comes back counts as being at the table already, and sees no page in between. */
  private sit(entry: TTableEntry): void {
    this.close();
    this.m_is_seated = true;
    if (entry.m_replace) {
      this.setTableId(entry.m_table);
      CVObject.removeChildLUL(this.m_turnir.m_base_turnir);
    }
    this.m_entries.force(entry);
  }

  private showPage(): void {
    this.m_is_seated = false;
    this.setTableId(0);
    this.m_screen.showPage();
  }

  private setTableId(table: number): void {
    if (this.m_turnir.m_location) this.m_turnir.m_location.m_table_id = table;
  }

  private forgetFailure(): void {
    this.m_seat = null;
    this.m_failure = closeWindow(this.m_failure);
  }

  private onGameEvent({ context: flag }: CTEvent<number>): void {
    this.call();
    if (flag === CTConstGames.SELECT_TURN_OFFER) this.tellCall('TUR_NOTICE_YOUR_TURN');
  }

  /** Who plays in a room, too, stays there: the call on the bar shows the way. */
  private onAccept(): void {
    if (!this.m_view.m_navigator_game?.m_stay.isPlaying()) this.m_view.setActiveTab(CVLobbyConst.PID_TAB_TURNIRS);
  }

  /** Marks the tab's button, or calls the player in words. */
  private call(words: (() => string) | null = null): void {
    this.m_turnir.m_turnirs.sendGameEvents(new CTEvent(CTControlGame.EVENT_GAME_EVENTS, 0, words));
  }

  private onResize(): void {
    this.m_stay.control?.onResize();
  }
}
