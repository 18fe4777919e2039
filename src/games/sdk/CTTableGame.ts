import { CTConventionData } from '../../overall/convention/CTConventionData';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { requestNode } from '../../overall/struct/requestNode';
import type { CETableGame } from './CETableGame';
import { EVENT_PLACE_JOIN } from './CETableNames';
import type { CTBaseGame } from './CTBaseGame';
import { CTConstGames } from './CTConstGames';
import { CTOwnTurns } from './CTOwnTurns';
import type { CTPlaceGame } from './CTPlaceGame';
import { CTSeatChange } from './CTSeatChange';
import type { CTSentTurn } from './CTSentTurn';
import { CTTableConst } from './CTTableConst';
import { CTTableVotes } from './CTTableVotes';
import type { ITableHooks } from './gameHooks';
import { readRates, type TRateMap } from './gameResults';
import * as context from './tableContext';
import * as games from './tableGames';
import { COMMANDS, MESSAGES } from './tableMethods';
import * as rounds from './tableRounds';
import * as seats from './tableSeats';
import { hasState, withoutState, withState } from './tableState';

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
  /** Seats whose players are to take a turn, and the ids of these players. */
  m_turnOfferPlaces: CTPlaceGame[] = [];
  m_turnOffer: number[] = [];
  /** What the server has told last is that the own player does not want the offered game, or has not answered. */
  m_declined = false;
  /** The tournament match is over. */
  protected m_end_sparing = false;
  /** Changes of ratings that wait for the end of the match. */
  protected m_rupd: TRateMap | null = null;
  private readonly m_seat_change = new CTSeatChange(this);
  private readonly m_own_turns = new CTOwnTurns(this);
  readonly m_votes = new CTTableVotes(this);

  constructor(readonly m_base: CTBaseGame) {
    super();
    this.commands();
    this.messages();
  }

  /** Builds the table from the server's first answer. False when that answer lacks a part. */
  init(answer: CTNode, sketch: Element): boolean {
    this.m_votes.beginGame();
    this.m_end_sparing = false;
    return context.buildTable(this, answer, sketch);
  }

  closeGame(): void {
    this.m_table_v?.removeEventListener(EVENT_PLACE_JOIN, CTEvent.CBind(this, this.onPlaceJoin));
    this.m_table_v?.closeGame();
    this.clearState();
  }

  readonly updateLanguage = (): void => this.m_table_v?.updateLanguage();
  readonly onResize = (): void => this.m_table_v?.onResize();
  readonly getCore = (): CTBaseGame => this.m_base;
  readonly getConvention = (): CTConventionData => this.m_convention;
  readonly getTableV = (): CETableGame => this.m_table_v;
  readonly getBet = (): number => CTFunStat.parseIntDef(this.m_convention.m_object.get(CTConventionData.NAME_BET));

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
  readonly isEndSparing = (): boolean => this.m_end_sparing;

  // ---------- the state word ----------

  readonly getState = (): number => this.m_state;

  setState(state: number): void {
    this.m_stateOld = this.m_state;
    this.m_state = state;
  }

  readonly addState = (state: number): void => this.setState(withState(this.m_state, state));
  readonly delState = (state: number): void => this.setState(withoutState(this.m_state, state));
  readonly isState = (state: number): boolean => hasState(this.m_state, state);

  clearState(): void {
    this.m_state = 0;
  }

  readonly isGameRun = (): boolean => this.isState(CTTableGame.STATE_GAME_RUN);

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
    this.m_declined = false;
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

  /** A request that only says who asks. */
  readonly sendUser = (method: string): number =>
    this.sendCmd(method, requestNode('user', { id: this.m_base.getUID() }));

  /** Tells the player that the server has refused a request. */
  showError(error: number): void {
    if (error) this.m_table_v.showGameErrorWin(`Erorr: ${error}`);
  }

  // ---------- the whole state ----------

  readonly sendGameReady = (): number => this.sendUser(CTConstGames.METHOD_GAME_READY);
  readonly receiveMsgGameReady = (data: CTNode): void => this.parsingContext(data);
  readonly parseAtrTable = (table: CTNode): void => this.m_convention.parseTable(table);
  readonly parseOptions = (params: CTNode): void => context.parseOptions(this.m_convention, params);

  /** A game that needs its own parameters calls this first. */
  parseConvention(convention: CTNode): void {
    context.parseConvention(this.m_convention, convention);
  }

  readonly parsingContext = (answer: CTNode): void => context.parsingContext(this, answer);

  parseGame(game: CTNode): void {
    this.parseServerState(game.getAttr('state'));
    this.onParseGame(game);
  }

  readonly parseServerState = (text: string): void => context.parseServerState(this, text);

  parseUsers(users: CTNode): void {
    for (const user of users.getNodes('user') ?? []) this.onReceiveUserContext(user);
  }

  readonly onReceiveUserContext = (user: CTNode): void => context.parseUser(this, user);

  // ---------- seats ----------

  readonly getPlaceCount = (): number => this.m_places.length;
  readonly getPlace = (index: number): CTPlaceGame | null => this.m_places[index] ?? null;

  /** The seat of the own player; none for a watcher. */
  getSelfPlace(): CTPlaceGame | null {
    if (this.m_watcher) return null;
    const uid = this.m_base.getUID();
    return this.m_places.find((seat) => seat.m_uid === uid) ?? null;
  }

  readonly isWatcher = (): boolean => this.m_watcher;
  readonly isPlayer = (): boolean => !this.m_watcher;

  /** Finds out whether the own player watches, and the seat to draw in front; -1 when nothing is to be rotated. */
  readonly findRotation = (users: CTNode): number => seats.findRotation(this, users);
  /** Draws this seat in front and the others round the table after it. False when nothing changes. */
  readonly rotationPlaces = (index: number): boolean => seats.rotationPlaces(this, index);
  readonly userJoinToPlace = (user: CTNode, seat: CTPlaceGame): void => seats.userJoinToPlace(user, seat);
  readonly userLeavePlace = (_user: CTNode, seat: CTPlaceGame): void => seat.userLeave();
  readonly addPlaces = (data: CTNode): void => seats.addPlaces(this, data);
  readonly delPlaces = (user: CTNode): void => seats.delPlaces(this, user);
  readonly updatePlace = (index: number): void => seats.updatePlace(this, index);

  updatePlacesV(): void {
    for (const i of this.m_places.keys()) this.updatePlace(i);
  }

  readonly receiveCmdTableUpdate = (data: CTNode): void => seats.receiveUpdate(this, data);
  readonly onPlaceJoin = (event: CTEvent<number>): void => this.m_seat_change.choose(event.context);
  /** Asks for a seat, counted from 1; -1 is any. */
  readonly sendWatcherToPlayer = (place: number): number => this.m_seat_change.request(place);
  readonly receiveMsgWatcherToPlayer = (data: CTNode, error: number): void => this.m_seat_change.onTaken(data, error);
  readonly sendPlayerToWatcher = (): number => this.sendUser('pr_to_wr');
  readonly receiveMsgPlayerToWatcher = (data: CTNode, error: number): void => this.m_seat_change.onLeft(data, error);

  // ---------- a game, from its offer to its result ----------

  readonly receiveCmdGameOffer = (_data: CTNode): void => games.receiveOffer(this);
  readonly receiveCmdGameAccept = (data: CTNode): void => games.receiveAccept(this, data);
  readonly receiveCmdGameDecline = (data: CTNode): void => games.receiveDecline(this, data);

  /** A seat that is taken now is taken for a game that its player has not agreed to. */
  hasDeclined(): boolean {
    return this.m_declined;
  }

  sendGameAccept(): number {
    games.showGameRate(this, false);
    this.addState(CTTableGame.STATE_ACCEPT);
    this.m_base.leadToTable();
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
    this.m_votes.beginGame();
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

  readonly receiveCmdRoundBegin = (data: CTNode): void => rounds.beginRound(this, data);
  readonly receiveCmdTurnOffer = (data: CTNode): void => rounds.offerTurn(this, data);
  readonly receiveCmdTurnMake = (data: CTNode): void => rounds.makeTurn(this, data);
  readonly receiveCmdRoundEnd = (data: CTNode): void => rounds.endRound(this, data);

  updateTurnOfferUsers(): void {
    this.m_turnOffer = [...new Set(this.m_turnOfferPlaces.map((seat) => seat.m_uid))];
  }

  /** Called by the seat, which adds what is needed to take the turn back. */
  readonly sendTurnMake = (turn: CTNode, sent: CTSentTurn | null = null): number => this.m_own_turns.send(turn, sent);
  readonly isTurnSending = (): boolean => this.m_own_turns.isSending();
  /** While `receiveMsgTurnMake` runs: the turn was refused, and its offer is still the player's to answer. */
  readonly isTurnRefused = (): boolean => !!this.getRefusedPlace();
  /** The seat that had sent the refused turn: a player may have several. */
  readonly getRefusedPlace = (): CTPlaceGame | null => this.m_own_turns.getRefusedPlace();

  /**
   * The answer to a turn; error 1001 with id -1 when it could not be sent. The player has been told of a refusal, and
   * the seat's clocks run on. A game puts its picture back before it calls this one, which shows the offer again.
   */
  receiveMsgTurnMake(_data: CTNode, _error: number, _id: number): void {
    this.getRefusedPlace()?.repeatTurnOffer();
  }

  // ---------- giving up, a draw, an early finish ----------

  readonly isSendSurrenderRequest = (): boolean => this.m_votes.canAsk('surrender');
  readonly sendSurrenderRequest = (): number => this.m_votes.ask('surrender');
  readonly sendSurrenderAccept = (): number => this.sendUser('sr_accept');
  readonly sendSurrenderDecline = (): number => this.sendUser('sr_decline');
  readonly receiveCmdSurrenderRequest = (data: CTNode): void => this.m_votes.receiveRequest('surrender', data);
  readonly receiveCmdSurrenderDecline = (data: CTNode): void => this.m_votes.receiveDecline('surrender', data);
  readonly receiveMsgSurrenderRequest = (_data: CTNode, error: number): void => this.showError(error);

  readonly isSendDrawRequest = (): boolean => this.m_votes.canAsk('draw');
  readonly sendDrawRequest = (): number => this.m_votes.ask('draw');
  readonly sendDrawAccept = (): number => this.sendUser('dw_accept');
  readonly sendDrawDecline = (): number => this.sendUser('dw_decline');
  readonly receiveCmdDrawRequest = (data: CTNode): void => this.m_votes.receiveRequest('draw', data);
  readonly receiveCmdDrawDecline = (data: CTNode): void => this.m_votes.receiveDecline('draw', data);
  readonly receiveMsgDrawRequest = (_data: CTNode, error: number): void => this.showError(error);

  readonly isSendFinishRequest = (): boolean => this.m_votes.canAsk('finish');
  readonly sendFinishRequest = (): number => this.m_votes.ask('finish');
  readonly sendFinishAccept = (): number => this.sendUser('fsh_accept');
  readonly sendFinishDecline = (): number => this.sendUser('fsh_decline');
  readonly receiveCmdFinishRequest = (data: CTNode): void => this.m_votes.receiveRequest('finish', data);
  readonly receiveCmdFinishDecline = (data: CTNode): void => this.m_votes.receiveDecline('finish', data);
  /** Of two who ask at once one is refused, and answers the other. */
  readonly receiveMsgFinishRequest = (_data: CTNode, error: number): void =>
    this.showError(this.m_votes.isOpen ? 0 : error);
  readonly receiveMsgFinishAccept = (_data: CTNode, error: number): void => this.showError(error);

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

  readonly receiveCmdRoundAccept = (_data: CTNode): void => undefined;
  readonly receiveCmdRoundDecline = (_data: CTNode): void => undefined;
  readonly receiveCmdSurrenderAccept = (_data: CTNode): void => undefined;
  readonly receiveCmdDrawAccept = (_data: CTNode): void => undefined;
  readonly receiveCmdFinishAccept = (_data: CTNode): void => undefined;
  readonly receiveMsgGameAccept = (_data: CTNode, _error: number, _id: number): void => undefined;
  readonly receiveMsgRoundAccept = (_data: CTNode, _error: number, _id: number): void => undefined;
  readonly receiveMsgRoundDecline = (_data: CTNode, _error: number, _id: number): void => undefined;
  readonly receiveMsgSurrenderAccept = (_data: CTNode, _error: number, _id: number): void => undefined;
  readonly receiveMsgSurrenderDecline = (_data: CTNode, _error: number, _id: number): void => undefined;
  readonly receiveMsgDrawAccept = (_data: CTNode, _error: number, _id: number): void => undefined;
  readonly receiveMsgDrawDecline = (_data: CTNode, _error: number, _id: number): void => undefined;
  readonly receiveMsgFinishDecline = (_data: CTNode, _error: number, _id: number): void => undefined;
}
