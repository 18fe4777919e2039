import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEventor } from '../../overall/events/CTEventor';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, requestNode } from '../../overall/struct/requestNode';
import type { CEPlaceGame } from './CEPlaceGame';
import { CTConstGames } from './CTConstGames';
import { CTSentTurn } from './CTSentTurn';
import { CTTableConst } from './CTTableConst';
import type { CTTableGame } from './CTTableGame';
import type { IPlaceHooks } from './gameHooks';

/** Seconds left on the clocks of a seat; -1 keeps a clock as it is. */
export interface TPlaceTime {
  /** Turn, round and game. */
  readonly ttm: number;
  readonly rtm: number;
  readonly gtm: number;
}

/** The attributes of a turn in their order, such as `[['beat', 12], ['beatcard', 5]]`. */
export type TTurnValues = readonly (readonly [name: string, value: string | number | null | undefined])[];

/**
 * One seat of a table: who sits there and what the server tells of them. The table logic hands it its part of every
 * message; a game reads what is its own in the `on…` hooks. The own seat also sends the player's turns.
 */
export class CTPlaceGame extends CTEventor implements IPlaceHooks {
  /** The seat's view, paired by the table view before any hook runs. It changes when the seats are rotated. */
  m_place_v!: CEPlaceGame;
  /** 0 while the seat is free. */
  m_uid = 0;
  m_nick = '';
  m_icon = '';
  m_status = '';
  m_things = '';
  m_team: number;
  protected m_gscore = 0;
  /** The player's rating in this game. */
  m_grate = 0;
  /** The clocks as the server last told them. */
  m_timePl: TPlaceTime | null = null;

  /** The last offer, until it has ended. */
  private m_offer: readonly [user: CTNode, place: CTNode] | null = null;
  /** Changes with every offer and when one is over. */
  private m_offer_id = 0;
  private m_offer_again = false;
  /** Stands for the offer while it waits for the player's answer; after a refusal it is another one. */
  private m_opening: object | null = null;

  /** Seats are counted from 0 here and from 1 in the protocol. */
  constructor(
    readonly m_id: number,
    readonly m_table: CTTableGame,
  ) {
    super();
    this.m_team = m_id;
  }

  init(place_v: CEPlaceGame): void {
    this.setPlaceV(place_v);
  }

  setPlaceV(place_v: CEPlaceGame): void {
    this.m_place_v = place_v;
  }

  getPlaceV(): CEPlaceGame {
    return this.m_place_v;
  }

  getTable(): CTTableGame {
    return this.m_table;
  }

  setGScore(score: number): void {
    this.m_gscore = score;
  }

  getGScore(): number {
    return this.m_gscore;
  }

  parseTime(timer: CTNode): TPlaceTime {
    const read = (name: string): number => (timer.isAttr(name) ? CTFunStat.parseIntDef(timer.getAttr(name)) : -1);
    return { ttm: read('turntime'), rtm: read('roundtime'), gtm: read('gametime') };
  }

  /** Starts the clocks, from the times that the node brings or else from where they stand. */
  timerStart(place: CTNode): void {
    const time = this.readTimer(place);
    if (time) this.m_place_v.startTimer(time.ttm, time.rtm, time.gtm);
    else this.m_place_v.startTimer();
  }

  /** Sets the clocks without starting or stopping them. */
  timerSet(place: CTNode): void {
    const time = this.readTimer(place);
    if (time) this.m_place_v.setTimes(time.ttm, time.rtm, time.gtm);
  }

  timerStop(place: CTNode): void {
    const time = this.readTimer(place);
    if (time) this.m_place_v.stopTimer(time.ttm, time.rtm, time.gtm);
    else this.m_place_v.stopTimer();
  }

  private readTimer(place: CTNode): TPlaceTime | null {
    const timer = childNode(place, 'timer');
    if (!timer) return null;
    this.m_timePl = this.parseTime(timer);
    return this.m_timePl;
  }

  receiveRoundBegin(user: CTNode, place: CTNode): boolean {
    return this.onReceiveRoundBegin(user, place);
  }

  /** Nobody reads the result. */
  onReceiveRoundBegin(_user: CTNode, _place: CTNode): boolean {
    return true;
  }

  /** True when the seat takes the offer. */
  receiveTurnOffer(user: CTNode, place: CTNode): boolean {
    this.timerStart(place);
    if (this.isSelfUID()) {
      this.m_place_v.readAllGlobalSettings();
      this.m_table.getCore().sendGameEvents(CTConstGames.SELECT_TURN_OFFER);
    }
    return this.onReceiveTurnOffer(user, place);
  }

  onReceiveTurnOffer(_user: CTNode, _place: CTNode): boolean {
    return true;
  }

  /**
   * Shows the open offer once more, as after a refused turn: its hook runs again, with `isOfferAgain` true.
   * False when no offer is open.
   */
  repeatTurnOffer(): boolean {
    if (!this.m_offer) return false;
    this.reopenOffer();
    this.m_offer_again = true;
    try {
      return this.onReceiveTurnOffer(...this.m_offer);
    } finally {
      this.m_offer_again = false;
    }
  }

  /** An offer that is shown once more starts no countdown and presses nothing by itself. */
  isOfferAgain(): boolean {
    return this.m_offer_again;
  }

  /** Another number means that the former offer is over. */
  getOfferId(): number {
    return this.m_offer_id;
  }

  /** Called by the table logic before the seat reads the offer, which a game may do in its own way. */
  beginOffer(user: CTNode, place: CTNode): void {
    if (!this.bringsOffer(place)) return;
    this.endOffer();
    this.m_offer = [user, place];
    this.m_opening = {};
  }

  /** Whether an offer waits for this seat's answer. */
  isOfferOpen(): boolean {
    return !!this.m_opening;
  }

  /** The step, but only for as long as the present offer is neither answered nor over. */
  whileOfferOpen(step: () => void): () => void {
    const opening = this.m_opening;
    return () => {
      if (opening && opening === this.m_opening) step();
    };
  }

  /** The answer was refused. */
  reopenOffer(): void {
    if (this.m_offer) this.m_opening ??= {};
  }

  private closeOffer(): void {
    if (!this.m_opening) return;
    this.m_opening = null;
    if (this.isSelfUID()) this.m_place_v.onCloseOffer();
  }

  /** Called by the table logic when the turn is reported, and when the round or the game is over. */
  endOffer(): void {
    const wasOwn = !!this.m_offer && this.isSelfUID();
    this.m_offer = null;
    this.m_offer_id++;
    this.closeOffer();
    if (wasOwn) this.onEndOffer();
  }

  onEndOffer(): void {
    // a game's own
  }

  bringsOffer(place: CTNode): boolean {
    return place.isNode('turn');
  }

  keepsOffer(_place: CTNode): boolean {
    return false;
  }

  /**
   * Sends the player's turn, stops the seat's clocks and closes the offer; with `more` that stays open for a further
   * message. Gives the request id, or -1 when it could not be sent.
   */
  sendTurnMake(values: TTurnValues, more = false): number {
    const turn = requestNode('turn');
    for (const [name, value] of values) turn.addAttr(name, value);
    turn.addAttr('place', this.m_id + 1);
    const sent = new CTSentTurn(this);
    this.m_place_v.stopTimer();
    this.m_place_v.hideSwim();
    if (!more) this.closeOffer();
    return this.m_table.sendTurnMake(turn, sent);
  }

  /** First pass over the turns of a message: all seats read theirs before any of them acts. */
  parseTurnMake(user: CTNode, place: CTNode): void {
    this.onParseTurnMake(user, place);
  }

  onParseTurnMake(_user: CTNode, _place: CTNode): void {
    // a game's own
  }

  receiveTurnMake(user: CTNode, place: CTNode): void {
    if (place.isNode('turn')) this.timerStop(place);
    this.onReceiveTurnMake(user, place);
  }

  onReceiveTurnMake(_user: CTNode, _place: CTNode): void {
    // a game's own
  }

  /** Takes the whole state of the seat. */
  receiveContext(user: CTNode, place: CTNode): void {
    this.onReceiveContext(user, place);
  }

  onReceiveContext(_user: CTNode, _place: CTNode): void {
    // a game's own
  }

  receiveRoundEnd(user: CTNode, place: CTNode): void {
    this.onReceiveRoundEnd(user, place);
  }

  onReceiveRoundEnd(_user: CTNode, _place: CTNode): void {
    // a game's own
  }

  receiveGameEnd(): void {
    this.onReceiveGameEnd();
  }

  onReceiveGameEnd(): void {
    // a game's own
  }

  isFree(): boolean {
    return this.m_uid <= 0;
  }

  /** Whether the own player sits here. */
  isSelfUID(): boolean {
    return !this.m_table.isWatcher() && this.m_uid > 0 && this.m_uid === this.m_table.getCore().getUID();
  }

  getId(): number {
    return this.m_id;
  }

  getUID(): number {
    return this.m_uid;
  }

  getTeam(): number {
    return this.m_team;
  }

  onUserJoin(_uid: number): void {
    // a game's own
  }

  /** The table logic has set nick, icon, status and things. */
  userJoin(uid: number): void {
    this.m_uid = uid;
    this.m_grate = CElementsConst.getCacheUsers()?.isInfoGame(String(uid))?.m_grating ?? 0;
    this.m_gscore = 0;
    this.m_place_v.updatePlace();
    this.onUserJoin(uid);
  }

  /** Forgets what the seat holds of a game. */
  clearGame(): void {
    // a game's own
  }

  onUserLeave(): void {
    this.clearGame();
  }

  userLeave(): void {
    this.endOffer();
    this.m_uid = this.m_gscore = this.m_grate = 0;
    this.m_place_v.updatePlace();
    const isOpen = !this.m_table.isState(CTTableConst.STATE_GAME_RUN) && !this.m_table.getCore().isTurnir();
    this.m_place_v.enabledSit(isOpen);
    this.onUserLeave();
  }
}
