import type { CVLobby } from '../../mlobby/CVLobby';
import { CTGamesPeople } from '../../mlobby/games/CTGamesPeople';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEFrameTurns } from '../../overall/elements/lists/CEFrameTurns';
import type { CTEvent } from '../../overall/events/CTEvent';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CNConst } from '../../overall/network/CNConst';
import type { CNHandler } from '../../overall/network/CNHandler';
import { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import type { CTLocationTurnir } from '../../overall/struct/CTLocationTurnir';
import { CTRequests } from '../../overall/struct/CTRequests';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CVLayer } from '../../visuals/CVLayer';
import { CVObject } from '../../visuals/CVObject';
import { CTTurnir } from '../CTTurnir';
import { CETurGameTools } from '../play/CETurGameTools';
import { CTTurChats } from '../play/CTTurChats';
import { CTTurPlay } from '../play/CTTurPlay';
import { CTTurActions } from './CTTurActions';
import { CTTurMessages } from './CTTurMessages';
import { CTTurPeople } from './CTTurPeople';
import { CTTurPlayers } from './CTTurPlayers';
import { CTTurTables } from './CTTurTables';
import { CTTurTote } from './CTTurTote';
import { CTTurWatchers } from './CTTurWatchers';
import { CVTurButtons } from './CVTurButtons';
import { CVTurnirConst } from './CVTurnirConst';
import { CVTurPage } from './CVTurPage';
import { CVTurStanding } from './CVTurStanding';
import { CVTurState } from './CVTurState';
import { CVTurWinners } from './CVTurWinners';
import type { ITurnirsHost } from './ITurnirsHost';
import { onTableDrop, TURNIR_PUSHES } from './turnirPushes';
import { startWait } from './turnirWaits';

/** Seconds after which a tournament that is over is left, and up to so many more, so that not all go at once. */
const TIME_END = 120;
const TIME_END_SPREAD = 30;
/** The same for one that was cancelled. */
const TIME_CLOSE = 60;

/**
 * The screen of the tournament that the player has entered. The list of tournaments makes one and hands it tournament
 * after tournament; it hears `EVENT_EXIT` when the player wants to leave, with the context 1 when that gives up a
 * place. The parts find each other here.
 */
export class CVNavigatorTurnir extends CVTurnirConst {
  m_state: number = CVTurnirConst.STATE_NONE;
  /** The list's own record, so its updates are seen here. */
  m_tur: CTTurnir | null = null;
  /** Shared with the list. */
  m_location: CTLocationTurnir | null = null;

  m_lobby!: CVLobby;
  m_turnirs!: ITurnirsHost;
  /** To the service of all tournaments. */
  m_requests!: CTRequests;
  m_people!: CTGamesPeople;
  /** Holds the page, or the game. */
  m_layerCommon!: CVLayer;
  m_page!: CVTurPage;
  m_game_tools!: CETurGameTools;
  m_standing!: CVTurStanding;
  m_players!: CTTurPlayers;
  m_tables!: CTTurTables;
  m_buttons!: CVTurButtons;
  m_play!: CTTurPlay;
  readonly m_watchers: CTTurWatchers = new CTTurWatchers(this);
  readonly m_messages: CTTurMessages = new CTTurMessages(this);
  readonly m_actions: CTTurActions = new CTTurActions(this);
  readonly m_tote: CTTurTote = new CTTurTote(this);
  m_chats!: CTTurChats;
  private m_header!: CVTurState;
  private m_winners!: CVTurWinners;
  private m_presses!: CTTurPeople;
  /** Brings what happens in the entered tournament. */
  private m_handler_turnir: CNHandler | null = null;

  /** False without a session. */
  init(layer: Element, turnirs: ITurnirsHost, lobby: CVLobby): boolean {
    const handler = lobby.lobby().session?.handler('/turnirs/');
    if (!handler || !this.create(layer)) return false;
    this.m_lobby = lobby;
    this.m_turnirs = turnirs;
    this.m_requests = new CTRequests(handler);
    this.m_people = new CTGamesPeople(lobby);
    this.createPage(layer);
    this.m_presses = new CTTurPeople(this);
    this.m_play = new CTTurPlay(this);
    this.m_chats = new CTTurChats(this);
    this.listenTo(handler, CNConst.HANDLER_EVENT_CMD_RECEIVE, this.onReceiveLobbyTurs);
    this.m_state = CVTurnirConst.STATE_OUT_TUR;
    this.updateLanguage();
    this.m_buttons.updateSysButtons();
    this.m_game_tools.onResize();
    return true;
  }

  override onDestroy(): void {
    if (this.m_state !== CVTurnirConst.STATE_NONE) this.destroyParts();
    super.onDestroy();
  }

  get m_base_turnir(): HTMLElement {
    return this.m_page.displayHTML() as HTMLElement;
  }

  getCurTurnir(): CTTurnir | null {
    return this.m_tur;
  }

  isInTurnir(): boolean {
    return this.m_state === CVTurnirConst.STATE_IN_TUR && !!this.m_tur;
  }

  isLocationTable(): boolean {
    return this.isInTurnir() && (this.m_location?.m_table_id ?? 0) > 0;
  }

  updateLanguage(): void {
    const tur = this.m_tur;
    this.m_page.updateLanguage(tur);
    for (const part of [this.m_game_tools, this.m_buttons, this.m_tables, this.m_play]) part.updateLanguage();
    this.m_players.m_list_pl_control.updateLanguage();
    if (!tur) return;
    this.m_game_tools.setParamTurnir(CTTurnir.getHtmlParams(tur));
    this.m_header.setStateTurnir(tur);
    this.m_standing.redraw();
    if (CTTurnir.isEnde(tur.m_state)) this.m_winners.setWinsPlayers(tur);
  }

  onActiveWindow(): void {
    this.m_game_tools.onActiveWindow();
    this.m_play.onActiveWindow();
  }

  /** The game's code begins to load before the server has answered. */
  loadGameRepl(tur: CTTurnir): void {
    this.m_play.preload(tur);
  }

  /** `snapshot`: the server's description of the whole tournament. */
  setInTurnir(tur: CTTurnir | null, snapshot: CTNode | null, location: CTLocationTurnir): boolean {
    if (!tur) return false;
    this.setOutTurnir();
    this.m_tur = tur;
    this.parseTurnir(tur, snapshot ?? new CTNode());
    this.m_state = CVTurnirConst.STATE_IN_TUR;
    this.m_location = Object.assign(location, { m_handler: tur.m_hand, m_tur_id: tur.m_id, m_table_id: 0 });
    this.m_handler_turnir = this.m_lobby.lobby().session?.handler(`/${tur.m_hand}/${tur.m_id}/`) ?? null;
    if (this.m_handler_turnir) {
      this.listenTo(this.m_handler_turnir, CNConst.HANDLER_EVENT_CMD_RECEIVE, this.onReceiveTurnir);
    }
    this.showTurnir(tur);
    this.m_chats.open();
    this.m_play.preload(tur); // the call to a table must not wait for the game
    this.blockChat(tur);
    return true;
  }

  /** After a sign-in: back into the tournament, and to the table that the location names. */
  setReplTurnir(tur: CTTurnir | null, snapshot: CTNode | null, location: CTLocationTurnir): boolean {
    const table = location.m_table_id;
    if (this.setInTurnir(tur, snapshot, location) && table > 0) this.m_play.restore(table);
    return true;
  }

  setOutTurnir(): void {
    if (!this.isInTurnir()) return;
    this.m_play.close();
    this.m_play.endCall();
    this.m_chats.close();
    if (this.m_location) Object.assign(this.m_location, { m_tur_id: 0, m_table_id: 0 });
    this.forgetTurnir();
    CElementsConst.setDisableBlockChat();
    this.m_messages.dropKept();
    this.m_tables.close();
    this.closeQuestions();
    this.m_players.clear();
    this.m_watchers.clear();
    this.m_game_tools.clearTools();
    this.m_buttons.updateSysButtons();
  }

  startTurnirTote(): void {
    if (!this.isInTurnir()) return;
    this.m_page.setVisibleTote(true);
    this.updateStateTurnir();
  }

  startTurnir(): void {
    const tur = this.m_tur;
    if (!tur) return;
    for (const player of this.m_players.m_player_list.values()) player.m_step = tur.m_step;
    this.m_players.showSortAndFiltrList();
    this.blockChat(tur);
    this.closeQuestions();
    this.updateStateTurnir();
  }

  endTurnir(): void {
    if (!this.m_tur) return;
    this.m_winners.setWinsPlayers(this.m_tur);
    this.leaveAfter(TIME_END + Math.random() * TIME_END_SPREAD);
  }

  closeTurnir(): void {
    if (this.isInTurnir()) this.leaveAfter(TIME_CLOSE);
  }

  /** The record has news from the server. */
  updateStateTurnir(): void {
    const tur = this.m_tur;
    if (!tur) return;
    this.m_header.setStateTurnir(tur);
    this.m_page.setToteOpen(CTTurnir.isToteRun(tur.m_state));
    this.m_page.updateViewCont(tur);
    this.m_buttons.updateSysButtons();
    this.m_standing.redraw();
  }

  /** Players have come or gone. */
  updateCountPlayers(): void {
    if (!this.m_tur) return;
    this.m_tur.m_pl_count = this.m_players.m_player_list.size;
    if (this.m_tables.tables.size > 0) this.m_tables.updateAllPlayerOfTables();
    if (this.m_tur.m_state === CTTurnir.TURNIR_STATUS_WAITPL) this.m_header.setStateTurnir(this.m_tur);
    this.m_buttons.updateSysButtons();
  }

  private createPage(layer: Element): void {
    const common = Object.assign(this.document().createElement('div'), { className: 'vm_cl_layer_common' });
    CVObject.appendChildLUL(layer, common);
    this.m_layerCommon = new CVLayer(common);
    this.m_page = new CVTurPage();
    this.m_game_tools = new CETurGameTools();
    this.m_game_tools.createTools(this.m_page.part('eo_tur_right'), this.m_lobby);
    this.m_standing = new CVTurStanding(this);
    this.m_header = new CVTurState(this.m_page);
    this.m_winners = new CVTurWinners(this.m_page.center('eo_tur_result'));
    this.m_players = new CTTurPlayers(this);
    this.m_tables = new CTTurTables(this);
    this.m_buttons = new CVTurButtons(this);
    const turns = new CEFrameTurns();
    const lists = [this.m_players.m_list_pl_control, this.m_tables.m_list_tables, this.m_game_tools.getListTurViews()];
    for (const list of lists) list?.shareFrames(turns);
  }

  /** Nothing is said to the server: the session is over. The chat's block stays, for the player may come back. */
  private destroyParts(): void {
    const wasIn = this.isInTurnir();
    this.m_messages.dropKept();
    for (const part of [this.m_play, this.m_chats, this.m_messages, this.m_actions, this.m_tote]) part.destroy();
    if (wasIn) this.forgetTurnir();
    const views = [this.m_buttons, this.m_players, this.m_tables, this.m_winners, this.m_standing, this.m_game_tools];
    for (const part of [this.m_presses, this.m_requests, ...views, this.m_page]) part.destroy();
    CVObject.removeChildLUL(this.m_layerCommon.getLayer());
  }

  private forgetTurnir(): void {
    this.m_tur = null;
    this.m_location = null;
    this.m_state = CVTurnirConst.STATE_OUT_TUR;
    this.m_handler_turnir = CTObject.destroyCVObject(this.m_handler_turnir);
    this.m_header.stop();
  }

  private parseTurnir(tur: CTTurnir, snapshot: CTNode): void {
    const fresh = CTTurnir.parseTurnir(childNode(snapshot, 'tur'));
    const players = childNode(snapshot, 'plrs');
    if (fresh) tur.setCopyParse(fresh);
    this.m_tables.parseTables(snapshot);
    this.m_players.parsePlayers(snapshot);
    tur.m_pl_count = this.m_players.m_player_list.size;
    this.m_page.updateToteAll(players ? readInt(players, 'bets') : 0);
    this.m_players.showSortAndFiltrList();
    this.m_tables.updateAllPlayerOfTables();
  }

  private showTurnir(tur: CTTurnir): void {
    const own = this.m_players.getSelfPlayer();
    this.m_game_tools.clearTools();
    this.m_game_tools.setInTurnir(CTTurnir.getHtmlParams(tur));
    this.m_players.m_list_pl_control.updateRamka(own?.m_wait_users);
    this.m_tables.viewAllTables();
    this.m_page.updateLanguage(tur);
    this.m_page.initTote(tur);
    this.m_layerCommon.addChild(this.m_base_turnir);
    this.updateStateTurnir();
    if (CTTurnir.isEnde(tur.m_state)) this.m_winners.setWinsPlayers(tur);
    if (own && own.m_wait > 0) startWait(this, own, own.m_wait);
  }

  /** Where the tournament asks for it, its players hear only each other. Else a block from before a sign-in ends. */
  private blockChat(tur: CTTurnir): void {
    const isBlocked = tur.m_blchat && tur.m_state === CTTurnir.TURNIR_STATUS_RUN && this.m_players.getSelfPlayer();
    if (isBlocked) CElementsConst.setActiveBlockChat(this.m_players.getActive().map((player) => player.m_id));
    else CElementsConst.setDisableBlockChat();
  }

  /** It is too late for their answers, and they would stand over the game. */
  private closeQuestions(): void {
    this.m_tote.closeWindow();
    this.m_actions.closeQuestion();
  }

  private leaveAfter(seconds: number): void {
    this.m_play.endCall();
    this.closeQuestions();
    this.updateStateTurnir();
    this.m_buttons.startTimerButton(CVTurnirConst.NAME_BUTTON_EXIT, seconds);
  }

  private onReceiveTurnir({ error, context }: CTEvent<CNCommandPack>): void {
    if (!error && this.isInTurnir()) TURNIR_PUSHES.get(context.method)?.(this, context.response ?? new CTNode());
  }

  private onReceiveLobbyTurs({ error, context }: CTEvent<CNCommandPack>): void {
    if (error || !this.isInTurnir() || context.method !== CNConst.METHOD_TABLE_DROP) return;
    onTableDrop(this, context.response ?? new CTNode());
  }
}
