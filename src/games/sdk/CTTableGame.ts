import { CTConventionData } from '../../overall/convention/CTConventionData';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import type { CETableGame } from './CETableGame';
import { EVENT_PLACE_JOIN } from './CETableNames';
import type { CTBaseGame } from './CTBaseGame';
import { CTConstGames } from './CTConstGames';
import type { CTPlaceGame } from './CTPlaceGame';
import { CTTableState } from './CTTableState';
import { CTTableVotes } from './CTTableVotes';
import { findContext } from './findContext';
import type { ITableHooks } from './gameHooks';
import { isNextGame, readGameRows, readRates, readSparingRows, type TRateMap } from './gameResults';
import { COMMANDS, MESSAGES } from './tableMethods';

/** The blocked address of another player at the table. */
const ERROR_DOUBLE_IP = 9001028;

/**
 * The logic of a table: follows the protocol from the offer of a game to its result, round by round and turn by turn.
 * A game derives from it and overrides the hooks, which do nothing here. Views only show what they are told.
 */
export class CTTableGame extends CTTableVotes implements ITableHooks {
  /** Server commands and answers by method. */
  readonly m_cmd = new Map<string, (data: CTNode) => void>();
  readonly m_msg = new Map<string, (data: CTNode, error: number, id: number) => void>();
  /** The tournament match is over. */
  protected m_end_sparing = false;
  /** Changes of ratings that wait for the end of the match. */
  protected m_rupd: TRateMap | null = null;
  /** Seats whose players are to take a turn, and the ids of these players. */
  m_turnOfferPlaces: CTPlaceGame[] = [];
  m_turnOffer: number[] = [];

  constructor(base: CTBaseGame) {
    super(base);
    this.commands();
    this.messages();
  }

  protected commands(): void {
    for (const [method, name] of COMMANDS) this.m_cmd.set(method, (data) => this[name](data));
  }

  protected messages(): void {
    for (const [method, name] of MESSAGES) this.m_msg.set(method, (data, error, id) => this[name](data, error, id));
    this.m_msg.set(CTConstGames.METHOD_TURN_MAKE, (data, error, id) => this.onAnswerTurn(data, error, id));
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

  /** Builds the table from the server's first answer. False when that answer lacks a part. */
  init(answer: CTNode, sketch: Element): boolean {
    this.m_count_draw = this.m_count_surrender = 0;
    this.m_end_sparing = false;
    const context = findContext(answer, (searched) => this.m_base.fatalError(searched.toString()));
    if (!context) return false;
    this.parseAtrTable(context.table);
    this.parseOptions(context.params);
    this.parseConvention(context.convention);
    this.createSeats(sketch);
    const self = this.findRotation(context.users);
    this.eachPlace(context.users.getNodes('user'), (user, _place, seat) => this.userJoinToPlace(user, seat));
    if (self > 0) this.rotationPlaces(self);
    this.parsingContext(answer);
    this.m_table_v.updateSysButtons();
    return true;
  }

  private createSeats(sketch: Element): void {
    const count = CTFunStat.parseIntDef(this.m_convention.m_object.get(CTConventionData.NAME_PLACES));
    this.m_table_v = this.m_base.newTableE() as CETableGame;
    this.m_table_v.addEventListener(EVENT_PLACE_JOIN, CTEvent.CBind(this, this.onPlaceJoin));
    this.m_places = Array.from({ length: count }, (_, i) => this.m_base.newPlaceT(i, this) as CTPlaceGame);
    this.m_table_v.init(this, sketch, this.m_places, this.m_convention);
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

  /** Whether the player may leave without being asked. */
  isExit(): boolean {
    const free = [CTTableState.STATE_JOIN, CTTableState.STATE_GAME_END, CTTableState.STATE_GAME_BEGIN];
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

  // ---------- taking and leaving a seat ----------

  onPlaceJoin(event: CTEvent<number>): void {
    if (!this.m_base.isLogin()) {
      this.m_base.sendBeginAuthor();
      return;
    }
    if (!this.m_base.isRatingRoom() || this.isState(CTTableState.STATE_SEND_JOIN) || !this.m_watcher) return;
    this.sendWatcherToPlayer(event.context > 0 ? event.context : -1);
  }

  receiveCmdTableUpdate(data: CTNode): void {
    for (const action of data.getChildren() ?? []) {
      const user = childNode(action, 'user');
      if (!user) continue;
      // The own seat comes with the answer to the request for it.
      const isSelf = readInt(user, 'uid') === this.m_base.getUID();
      if (action.isName('pl_add') && !isSelf) this.addPlaces(action);
      if (!action.isName('pl_del')) continue;
      this.delPlaces(user);
      if (!this.isGameRun() && !isSelf) this.addState(CTTableState.STATE_JOIN);
    }
  }

  receiveMsgWatcherToPlayer(data: CTNode, error: number): void {
    if (error) {
      this.cancelJoin();
      if (error === ERROR_DOUBLE_IP) this.m_table_v.showWinDoibleIP(error);
      else this.showError(error);
      return;
    }
    if (data.isNode('dublip')) this.m_table_v.showWinDoibleIP(0);
    this.setState(CTTableState.STATE_JOIN);
    this.m_watcher = false;
    this.addPlaces(data);
    this.sendGameReady();
  }

  receiveMsgPlayerToWatcher(data: CTNode, error: number): void {
    if (error) return;
    this.setState(CTTableState.STATE_JOIN);
    this.m_watcher = true;
    this.addPlaces(data);
    this.parsingContext(data);
  }

  receiveMsgGameReady(data: CTNode): void {
    this.parsingContext(data);
  }

  // ---------- a new game ----------

  /** After a game a button offers the next one, and watchers have nothing to answer. */
  receiveCmdGameOffer(_data: CTNode): void {
    this.addState(CTTableState.STATE_OFFER);
    if (this.isState(CTTableState.STATE_GAME_END)) return;
    this.addState(CTTableState.STATE_GAME_BEGIN);
    if (this.m_watcher) return;
    const accept = CTEvent.CBind(this, this.sendGameAccept);
    this.m_table_v.showGameOfferWin(accept, CTEvent.CBind(this, this.sendGameDecline));
    this.showGameRate(true);
    this.m_base.sendGameEvents(CTConstGames.SELECT_GAME_OFFER);
  }

  /** After a game the own player is asked once, when the first of the others wants another one. */
  receiveCmdGameAccept(data: CTNode): void {
    const isOffered = this.isState(CTTableState.STATE_GAME_END | CTTableState.STATE_OFFER);
    if (this.m_watcher || !isOffered || this.isState(CTTableState.STATE_IN_QUESTION)) return;
    this.addState(CTTableState.STATE_IN_QUESTION);
    if (this.m_base.isTurnir()) return;
    const accept = CTEvent.CBind(this, this.sendGameAccept);
    this.m_table_v.showGameAcceptWin(data, accept, CTEvent.CBind(this, this.sendGameDecline));
    this.m_base.sendGameEvents(CTConstGames.SELECT_GAME_OFFER);
  }

  /** The own refusal is only an echo, unless the server has given it for a player whose time was up. */
  receiveCmdGameDecline(data: CTNode): void {
    const isSelf = readInt(childNode(data, 'user') ?? data, 'uid') === this.m_base.getUID();
    if (isSelf && !this.isState(CTTableState.STATE_OFFER)) return;
    this.showGameRate(false);
    this.setState(CTTableState.STATE_JOIN);
    this.m_table_v.closeWinDialog();
  }

  receiveMsgGameDecline(_data: CTNode, error: number): void {
    if (!error) this.setState(CTTableState.STATE_NONE);
  }

  receiveCmdGameBegin(data: CTNode): void {
    this.setState(CTTableState.STATE_GAME_RUN);
    this.m_count_surrender = this.m_count_draw = 0;
    this.m_end_sparing = false;
    this.m_table_v.dropGameEnd();
    this.m_table_v.closeRequestWin();
    for (const seat of this.m_places) seat.getPlaceV().enabledSit(false);
    this.m_table_v.onGameBegin();
    this.onReceiveGameBegin(data);
  }

  onReceiveGameBegin(_data: CTNode): void {
    // a game's own
  }

  // ---------- rounds and turns ----------

  receiveCmdRoundOffer(data: CTNode): void {
    this.offerRound();
    this.onReceiveRoundOffer(data);
  }

  onReceiveRoundOffer(_data: CTNode): void {
    // a game's own
  }

  receiveCmdRoundBegin(data: CTNode): void {
    this.setState(CTTableState.STATE_GAME_RUN | CTTableState.STATE_ROUND_RUN);
    this.m_table_v.closeRequestWin();
    this.clearTurnOffers();
    this.onClearRoundBegin(data);
    this.eachPlace(listUsers(data), (user, place, seat) => {
      if (!isHeldBy(seat, user)) return false;
      seat.timerSet(place);
      seat.receiveRoundBegin(user, place);
    });
    this.onReceiveRoundBegin(data);
  }

  /** The seats have not read the new round yet. */
  onClearRoundBegin(_data: CTNode): void {
    // a game's own
  }

  onReceiveRoundBegin(_data: CTNode): void {
    // a game's own
  }

  receiveCmdTurnOffer(data: CTNode): void {
    const users = listUsers(data);
    if (!users) return;
    this.eachPlace(users, (user, place, seat) => {
      if (!isHeldBy(seat, user)) return false;
      seat.beginOffer(user, place);
      const isTaken = seat.receiveTurnOffer(user, place);
      if (isTaken && !this.m_turnOfferPlaces.includes(seat)) this.m_turnOfferPlaces.push(seat);
    });
    this.updateTurnOfferUsers();
    const isSelf = this.m_turnOffer.includes(this.m_base.getUID());
    if (isSelf) this.addState(CTTableState.STATE_TURN_OFFER);
    if (!isSelf || this.m_turnOffer.length > 1) this.addState(CTTableState.STATE_OPPONENT_TURN_OFFER);
    this.tableTurnOffer(data);
  }

  tableTurnOffer(_data: CTNode): void {
    // a game's own
  }

  updateTurnOfferUsers(): void {
    this.m_turnOffer = [...new Set(this.m_turnOfferPlaces.map((seat) => seat.m_uid))];
  }

  /** All seats read their turns before any of them acts. */
  receiveCmdTurnMake(data: CTNode): void {
    const users = data.getChildren();
    const places: number[] = [];
    this.eachPlace(users, (user, place, seat) => seat.parseTurnMake(user, place));
    this.eachPlace(users, (user, place, seat) => {
      places.push(seat.getId());
      this.seatTurnMake(user, place, seat);
    });
    this.onTableTurnMake(data, places);
  }

  private seatTurnMake(user: CTNode, place: CTNode, seat: CTPlaceGame): void {
    if (place.isNode('turn') && !seat.keepsOffer(place)) seat.endOffer();
    seat.receiveTurnMake(user, place);
    if (readInt(user, 'uid') === this.m_base.getUID()) {
      this.delState(CTTableState.STATE_TURN_OFFER);
      this.addState(CTTableState.STATE_TURN_MAKE);
    } else {
      this.addState(CTTableState.STATE_OPPONENT_TURN_MAKE);
    }
    this.m_turnOfferPlaces = this.m_turnOfferPlaces.filter((other) => other !== seat);
    this.updateTurnOfferUsers();
  }

  /** `places`: indexes of the seats that took a turn, in the order of the message. */
  onTableTurnMake(_data: CTNode, _places: number[]): void {
    // a game's own
  }

  receiveCmdRoundEnd(data: CTNode): void {
    this.delState(CTTableState.STATE_MASK_TURN | CTTableState.STATE_OFFER);
    this.addState(CTTableState.STATE_ROUND_END);
    this.m_table_v.closeRequestWin();
    for (const seat of this.m_places) seat.getPlaceV().stopTimer();
    this.clearTurnOffers();
    this.m_count_finish = 0;
    this.eachPlace(listUsers(data), (user, place, seat) => {
      if (!isHeldBy(seat, user)) return false;
      seat.receiveRoundEnd(user, place);
    });
    this.onReceiveRoundEnd(data);
  }

  onReceiveRoundEnd(_data: CTNode): void {
    // a game's own
  }

  private clearTurnOffers(): void {
    this.m_turnOfferPlaces = [];
    this.m_turnOffer = [];
    for (const seat of this.m_places) seat.endOffer();
  }

  // ---------- results ----------

  receiveCmdGameEnd(data: CTNode): void {
    const isTurnir = this.m_base.isTurnir();
    this.setState(CTTableState.STATE_GAME_END);
    this.m_table_v.closeRequestWin();
    this.clearTurnOffers();
    for (const seat of this.m_places) {
      seat.getPlaceV().stopTimer();
      if (!isTurnir) seat.getPlaceV().enabledSit(true);
      seat.receiveGameEnd();
    }
    this.onReceiveGameEnd(data);
    const rates = readRates(data);
    this.m_rupd = isTurnir ? rates : null;
    if (!isTurnir || isNextGame(data)) this.m_table_v.showGameEnd(readGameRows(data, rates, isTurnir));
    this.m_base.sendEndGame();
    this.m_base.sendGameEvents(CTConstGames.SELECT_GAME_END);
  }

  onReceiveGameEnd(_data: CTNode): void {
    // a game's own
  }

  /** The end of a tournament match. */
  receiveCmdSparingEnd(data: CTNode): void {
    if (!this.m_base.isTurnir()) return;
    const rate = childNode(data, 'plrs')?.getAttr('rate');
    const rows = readSparingRows(data, this.m_rupd ?? new Map());
    this.m_table_v.showGameEnd(rows, rate ? CTFunStat.parseIntDef(rate) + 1 : 1);
    this.m_rupd = null;
    this.m_end_sparing = true;
  }
}

/** The players whom a message lists, in a list of their own or directly. */
function listUsers(data: CTNode): CTNode[] | null {
  return (childNode(data, 'users') ?? data).getNodes('user');
}

function isHeldBy(seat: CTPlaceGame, user: CTNode): boolean {
  return seat.m_uid === readInt(user, 'uid');
}
