import { CTConventionData } from '../../overall/convention/CTConventionData';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { requestNode } from '../../overall/struct/requestNode';
import type { CETableGame } from './CETableGame';
import { EVENT_PLACE_JOIN } from './CETableNames';
import type { CTBaseGame } from './CTBaseGame';
import { CTConstGames } from './CTConstGames';
import { CTOwnSeat } from './CTOwnSeat';
import { CTOwnTurns } from './CTOwnTurns';
import type { CTPlaceGame } from './CTPlaceGame';
import type { CTSentTurn } from './CTSentTurn';
import { CTTableConst } from './CTTableConst';
import type { ITableHooks } from './gameHooks';
import { readRates, type TRateMap } from './gameResults';
import * as context from './tableContext';
import * as games from './tableGames';
import { COMMANDS, MESSAGES } from './tableMethods';
import * as rounds from './tableRounds';
import * as seats from './tableSeats';
import { hasState, withoutState, withState } from './tableState';
import * as votes from './tableVotes';

/** How often a player may ask the others: per game, and per pause between rounds. */
const MAX_SURRENDER = 3;
const MAX_DRAW = 3;
const MAX_FINISH = 1;

/**
 * The logic of a table: follows the protocol from the offer of a game to its result, round by round and turn by turn.
 * It holds the state and lists all that a game may call or override; a longer operation names the module behind it.
 * Every `send…` gives the request id, or -1 when nothing could be sent. Views only show what they are told.
 */
export class CTTableGame extends CTTableConst implements ITableHooks {
  static readonly circleLen = seats.circleLen;

  m_state = 0;
  /** The word before its latest change. */
  m_stateOld = 0;
  m_places: CTPlaceGame[] = [];
  readonly m_convention = new CTConventionData();
  m_watcher = false;
  /** Made when the first answer has come. */
  m_table_v!: CETableGame;
  /** Server commands and answers by method. */
  readonly m_cmd = new Map<string, (data: CTNode) => void>();
  readonly m_msg = new Map<string, (data: CTNode, error: number, id: number) => void>();
  m_count_surrender = 0;
  m_count_draw = 0;
  m_count_finish = 0;
  /** Seats whose players are to take a turn, and the ids of these players. */
  m_turnOfferPlaces: CTPlaceGame[] = [];
  m_turnOffer: number[] = [];
  /** The tournament match is over. */
  protected m_end_sparing = false;
  /** Changes of ratings that wait for the end of the match. */
  protected m_rupd: TRateMap | null = null;
  private readonly m_own_seat = new CTOwnSeat(this);
  private readonly m_own_turns = new CTOwnTurns(this);

  constructor(readonly m_base: CTBaseGame) {
    super();
    this.commands();
    this.messages();
  }

  /** Builds the table from the server's first answer. False when that answer lacks a part. */
  init(answer: CTNode, sketch: Element): boolean {
    this.m_count_draw = this.m_count_surrender = 0;
    this.m_end_sparing = false;
    return context.buildTable(this, answer, sketch);
  }

  closeGame(): void {
    this.m_table_v?.removeEventListener(EVENT_PLACE_JOIN, CTEvent.CBind(this, this.onPlaceJoin));
    this.m_table_v?.closeGame();
    this.clearState();
  }

  updateLanguage(): void {
    this.m_table_v?.updateLanguage();
  }

  onResize(): void {
    this.m_table_v?.onResize();
  }

  getCore(): CTBaseGame {
    return this.m_base;
  }

  getConvention(): CTConventionData {
    return this.m_convention;
  }

  getTableV(): CETableGame {
    return this.m_table_v;
  }

  getBet(): number {
    return CTFunStat.parseIntDef(this.m_convention.m_object.get(CTConventionData.NAME_BET));
  }

  /** Whether the player may leave without being asked. */
  isExit(): boolean {
    const free = [CTTableGame.STATE_JOIN, CTTableGame.STATE_GAME_END, CTTableGame.STATE_GAME_BEGIN];
    return !this.m_state || free.some((state) => this.isState(state)) || this.m_watcher || this.isGameExit();
  }

  /** Whether leaving a running game is free. */
  isGameExit(): boolean {
    return !this.getSelfPlace();
  }

  /** The tournament match is over. */
  isEndSparing(): boolean {
    return this.m_end_sparing;
  }

  // ---------- the state word ----------

  getState(): number {
    return this.m_state;
  }

  setState(state: number): void {
    this.m_stateOld = this.m_state;
    this.m_state = state;
  }

  addState(state: number): void {
    this.setState(withState(this.m_state, state));
  }

  delState(state: number): void {
    this.setState(withoutState(this.m_state, state));
  }

  isState(state: number): boolean {
    return hasState(this.m_state, state);
  }

  clearState(): void {
    this.m_state = 0;
  }

  isGameRun(): boolean {
    return this.isState(CTTableGame.STATE_GAME_RUN);
  }

  // ---------- to and from the server ----------

  protected commands(): void {
    for (const [method, name] of COMMANDS) this.m_cmd.set(method, (data) => this[name](data));
  }

  protected messages(): void {
    for (const [method, name] of MESSAGES) this.m_msg.set(method, (data, error, id) => this[name](data, error, id));
    this.m_msg.set(CTConstGames.METHOD_TURN_MAKE, (data, error, id) => this.m_own_turns.onAnswer(data, error, id));
  }

  /** A game's own command; replaces a handler of the same name. */
  addComand(method: string, handler: (data: CTNode) => void): void {
    this.m_cmd.set(method, handler);
  }

  /** False for a method that the table doesn't know. */
  onCmd(method: string, data: CTNode): boolean {
    const handler = this.m_cmd.get(method);
    handler?.(data);
    if (handler) this.m_table_v.updateSysButtons();
    return !!handler;
  }

  onMsg(method: string, data: CTNode, error = 0, id = 0): boolean {
    const handler = this.m_msg.get(method);
    handler?.(data, error, id);
    if (handler) this.m_table_v.updateSysButtons();
    return !!handler;
  }

  sendCmd(method: string, node: CTNode): number {
    const id = this.m_base.sendToServer(method, node);
    this.m_table_v.updateSysButtons();
    return id;
  }

  private sendUser(method: string): number {
    return this.sendCmd(method, requestNode('user', { id: this.m_base.getUID() }));
  }

  // ---------- the whole state ----------

  sendGameReady(): number {
    return this.sendUser(CTConstGames.METHOD_GAME_READY);
  }

  receiveMsgGameReady(data: CTNode): void {
    this.parsingContext(data);
  }

  parseAtrTable(table: CTNode): void {
    this.m_convention.parseTable(table);
  }

  parseOptions(params: CTNode): void {
    context.parseOptions(this.m_convention, params);
  }

  /** A game that needs its own parameters calls this first. */
  parseConvention(convention: CTNode): void {
    context.parseConvention(this.m_convention, convention);
  }

  parsingContext(answer: CTNode): void {
    context.parsingContext(this, answer);
  }

  parseGame(game: CTNode): void {
    this.parseServerState(game.getAttr('state'));
    this.onParseGame(game);
  }

  parseServerState(text: string): void {
    context.parseServerState(this, text);
  }

  parseUsers(users: CTNode): void {
    for (const user of users.getNodes('user') ?? []) this.onReceiveUserContext(user);
  }

  onReceiveUserContext(user: CTNode): void {
    context.parseUser(this, user);
  }

  // ---------- seats ----------

  getPlaceCount(): number {
    return this.m_places.length;
  }

  getPlace(index: number): CTPlaceGame | null {
    return this.m_places[index] ?? null;
  }

  /** The seat of the own player; none for a watcher. */
  getSelfPlace(): CTPlaceGame | null {
    if (this.m_watcher) return null;
    const uid = this.m_base.getUID();
    return this.m_places.find((seat) => seat.m_uid === uid) ?? null;
  }

  isWatcher(): boolean {
    return this.m_watcher;
  }

  isPlayer(): boolean {
    return !this.m_watcher;
  }

  /** Finds out whether the own player watches, and the seat to draw in front; -1 when nothing is to be rotated. */
  findRotation(users: CTNode): number {
    return seats.findRotation(this, users);
  }

  /** Draws this seat in front and the others round the table after it. False when nothing changes. */
  rotationPlaces(index: number): boolean {
    return seats.rotationPlaces(this, index);
  }

  userJoinToPlace(user: CTNode, seat: CTPlaceGame): void {
    seats.userJoinToPlace(user, seat);
  }

  userLeavePlace(_user: CTNode, seat: CTPlaceGame): void {
    seat.userLeave();
  }

  addPlaces(data: CTNode): void {
    seats.addPlaces(this, data);
  }

  delPlaces(user: CTNode): void {
    seats.delPlaces(this, user);
  }

  updatePlace(index: number): void {
    seats.updatePlace(this, index);
  }

  updatePlacesV(): void {
    for (const i of this.m_places.keys()) this.updatePlace(i);
  }

  receiveCmdTableUpdate(data: CTNode): void {
    seats.receiveUpdate(this, data);
  }

  onPlaceJoin(event: CTEvent<number>): void {
    this.m_own_seat.choose(event.context);
  }

  /** Asks for a seat, counted from 1; -1 is any. */
  sendWatcherToPlayer(place: number): number {
    return this.m_own_seat.request(place);
  }

  receiveMsgWatcherToPlayer(data: CTNode, error: number): void {
    this.m_own_seat.onTaken(data, error);
  }

  sendPlayerToWatcher(): number {
    return this.sendUser('pr_to_wr');
  }

  receiveMsgPlayerToWatcher(data: CTNode, error: number): void {
    this.m_own_seat.onLeft(data, error);
  }

  // ---------- a game, from its offer to its result ----------

  receiveCmdGameOffer(_data: CTNode): void {
    games.receiveOffer(this);
  }

  receiveCmdGameAccept(data: CTNode): void {
    games.receiveAccept(this, data);
  }

  receiveCmdGameDecline(data: CTNode): void {
    games.receiveDecline(this, data);
  }

  sendGameAccept(): number {
    games.showGameRate(this, false);
    this.addState(CTTableGame.STATE_ACCEPT);
    return this.sendUser('gaccept');
  }

  /** A tournament game can't be declined. */
  sendGameDecline(): number {
    if (this.m_base.isTurnir()) return -1;
    games.showGameRate(this, false);
    this.addState(CTTableGame.STATE_DECLINE);
    return this.sendUser('gdecline');
  }

  receiveMsgGameDecline(_data: CTNode, error: number): void {
    if (!error) this.setState(CTTableGame.STATE_NONE);
  }

  receiveCmdGameBegin(data: CTNode): void {
    this.setState(CTTableGame.STATE_GAME_RUN);
    this.m_count_surrender = this.m_count_draw = 0;
    this.m_end_sparing = false;
    games.showBegin(this);
    this.onReceiveGameBegin(data);
  }

  receiveCmdGameEnd(data: CTNode): void {
    games.endGame(this);
    this.onReceiveGameEnd(data);
    const rates = readRates(data);
    this.m_rupd = this.m_base.isTurnir() ? rates : null;
    games.tellResult(this, data, rates);
  }

  /** The end of a tournament match. */
  receiveCmdSparingEnd(data: CTNode): void {
    if (!this.m_base.isTurnir()) return;
    games.showSparingResult(this, data, this.m_rupd ?? new Map());
    this.m_rupd = null;
    this.m_end_sparing = true;
  }

  // ---------- rounds and turns ----------

  receiveCmdRoundOffer(data: CTNode): void {
    rounds.offerRound(this);
    this.onReceiveRoundOffer(data);
  }

  sendRoundAccept(): number {
    this.addState(CTTableGame.STATE_ACCEPT);
    return this.sendUser('rd_accept');
  }

  sendRoundDecline(): number {
    this.addState(CTTableGame.STATE_DECLINE);
    return this.sendUser('rd_decline');
  }

  receiveCmdRoundBegin(data: CTNode): void {
    rounds.beginRound(this, data);
  }

  receiveCmdTurnOffer(data: CTNode): void {
    rounds.offerTurn(this, data);
  }

  receiveCmdTurnMake(data: CTNode): void {
    rounds.makeTurn(this, data);
  }

  receiveCmdRoundEnd(data: CTNode): void {
    rounds.endRound(this, data);
  }

  updateTurnOfferUsers(): void {
    this.m_turnOffer = [...new Set(this.m_turnOfferPlaces.map((seat) => seat.m_uid))];
  }

  /** Called by the seat, which adds what is needed to take the turn back. */
  sendTurnMake(turn: CTNode, sent: CTSentTurn | null = null): number {
    return this.m_own_turns.send(turn, sent);
  }

  /** While `receiveMsgTurnMake` runs: the turn was refused, and its offer is still the player's to answer. */
  isTurnRefused(): boolean {
    return !!this.getRefusedPlace();
  }

  /** The seat that had sent the refused turn: a player may have several. */
  getRefusedPlace(): CTPlaceGame | null {
    return this.m_own_turns.getRefusedPlace();
  }

  /**
   * The answer to a turn; error 1001 with id -1 when it could not be sent. The player has been told of a refusal, and
   * the seat's clocks run on. A game puts its picture back before it calls this one, which shows the offer again.
   */
  receiveMsgTurnMake(_data: CTNode, _error: number, _id: number): void {
    this.getRefusedPlace()?.repeatTurnOffer();
  }

  // ---------- giving up, a draw, an early finish ----------

  isSendSurrenderRequest(): boolean {
    return this.m_count_surrender < MAX_SURRENDER;
  }

  sendSurrenderRequest(): number {
    const id = this.sendUser('sr_request');
    if (id > 0) this.m_count_surrender++;
    return id;
  }

  sendSurrenderAccept(): number {
    return this.sendUser('sr_accept');
  }

  sendSurrenderDecline(): number {
    return this.sendUser('sr_decline');
  }

  receiveCmdSurrenderRequest(data: CTNode): void {
    if (this.isGameRun()) votes.receiveRequest(this, 'surrender', data);
  }

  receiveCmdSurrenderDecline(data: CTNode): void {
    votes.receiveDecline(this, 'surrender', data);
  }

  receiveMsgSurrenderRequest(_data: CTNode, error: number): void {
    votes.showError(this, error);
  }

  isSendDrawRequest(): boolean {
    return this.m_count_draw < MAX_DRAW;
  }

  sendDrawRequest(): number {
    const id = this.sendUser('dw_request');
    if (id > 0) this.m_count_draw++;
    return id;
  }

  sendDrawAccept(): number {
    return this.sendUser('dw_accept');
  }

  sendDrawDecline(): number {
    return this.sendUser('dw_decline');
  }

  receiveCmdDrawRequest(data: CTNode): void {
    if (this.isGameRun()) votes.receiveRequest(this, 'draw', data);
  }

  receiveCmdDrawDecline(data: CTNode): void {
    votes.receiveDecline(this, 'draw', data);
  }

  receiveMsgDrawRequest(_data: CTNode, error: number): void {
    votes.showError(this, error);
  }

  isSendFinishRequest(): boolean {
    return this.m_count_finish < MAX_FINISH;
  }

  sendFinishRequest(): number {
    const id = this.sendUser('fsh_request');
    if (id > 0) this.m_count_finish++;
    return id;
  }

  sendFinishAccept(): number {
    return this.sendUser('fsh_accept');
  }

  sendFinishDecline(): number {
    return this.sendUser('fsh_decline');
  }

  receiveCmdFinishRequest(data: CTNode): void {
    votes.receiveRequest(this, 'finish', data);
  }

  receiveCmdFinishDecline(data: CTNode): void {
    votes.receiveDecline(this, 'finish', data);
  }

  receiveMsgFinishRequest(_data: CTNode, error: number): void {
    votes.showError(this, error);
  }

  receiveMsgFinishAccept(_data: CTNode, error: number): void {
    votes.showError(this, error);
  }

  // ---------- a game's hooks; `gameHooks.ts` tells when each is called ----------

  onParseGame(_game: CTNode): void {
    // a game's own
  }

  onCommitGame(_game: CTNode): void {
    // a game's own
  }

  onReceiveGameBegin(_data: CTNode): void {
    // a game's own
  }

  onReceiveRoundOffer(_data: CTNode): void {
    // a game's own
  }

  onClearRoundBegin(_data: CTNode): void {
    // a game's own
  }

  onReceiveRoundBegin(_data: CTNode): void {
    // a game's own
  }

  tableTurnOffer(_data: CTNode): void {
    // a game's own
  }

  onTableTurnMake(_data: CTNode, _places: number[]): void {
    // a game's own
  }

  onReceiveRoundEnd(_data: CTNode): void {
    // a game's own
  }

  onReceiveGameEnd(_data: CTNode): void {
    // a game's own
  }

  // ---------- messages that only confirm: what follows comes with the server's next command ----------

  receiveCmdRoundAccept(_data: CTNode): void {
    // another player is ready for the next round
  }

  receiveCmdRoundDecline(_data: CTNode): void {
    // another player is not
  }

  receiveCmdSurrenderAccept(_data: CTNode): void {
    // the game ends when all have agreed
  }

  receiveCmdDrawAccept(_data: CTNode): void {
    // the same
  }

  receiveCmdFinishAccept(_data: CTNode): void {
    // the same
  }

  receiveMsgGameAccept(_data: CTNode, _error: number, _id: number): void {
    // "gbegin" follows
  }

  receiveMsgRoundAccept(_data: CTNode, _error: number, _id: number): void {
    // "rd_begin" follows
  }

  receiveMsgRoundDecline(_data: CTNode, _error: number, _id: number): void {
    // nothing to do
  }

  receiveMsgSurrenderAccept(_data: CTNode, _error: number, _id: number): void {
    // nothing to do
  }

  receiveMsgSurrenderDecline(_data: CTNode, _error: number, _id: number): void {
    // nothing to do
  }

  receiveMsgDrawAccept(_data: CTNode, _error: number, _id: number): void {
    // nothing to do
  }

  receiveMsgDrawDecline(_data: CTNode, _error: number, _id: number): void {
    // nothing to do
  }

  receiveMsgFinishDecline(_data: CTNode, _error: number, _id: number): void {
    // nothing to do
  }
}
