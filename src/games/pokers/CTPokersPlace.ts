import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTBaseGame } from '../sdk/CTBaseGame';
import { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CEPokersPlace } from './CEPokersPlace';
import { ACTION, SEAT, TABLE } from './CTPokersConst';
import type { CTPokersTable } from './CTPokersTable';
import { optInt, optList, optText } from './readAttrs';

/** The turns that are only shown, each with the operation of the seat's view that does it. */
const SHOWN = new Map([
  [ACTION.FOLD, 'animFold'],
  [ACTION.CHECK, 'animCheck'],
  [ACTION.BET, 'animBet'],
  [ACTION.ALLIN, 'animAllin'],
  [ACTION.CALL, 'animCall'],
  [ACTION.RAISE, 'animRaise'],
  [ACTION.NO_REPLACE_C, 'animNoReplace'],
] as const satisfies readonly (readonly [string, keyof CEPokersPlace])[]);

/**
 * One seat at a poker table as the server reports it: coins, bets and cards, and for the own seat what it is offered.
 * It agrees to the next hand by itself. Amounts are coins.
 */
export class CTPokersPlace extends CTPlaceGame {
  static readonly STATE_GAME = SEAT.GAME;
  static readonly STATE_ALLIN = SEAT.ALLIN;
  static readonly STATE_FOLD = SEAT.FOLD;
  static readonly STATE_OUTGAME = SEAT.OUTGAME;
  static readonly ACTION_FOLD = ACTION.FOLD;
  static readonly ACTION_CHECK = ACTION.CHECK;
  static readonly ACTION_BET = ACTION.BET;
  static readonly ACTION_ALLIN = ACTION.ALLIN;
  static readonly ACTION_CALL = ACTION.CALL;
  static readonly ACTION_RAISE = ACTION.RAISE;
  static readonly ACTION_IN_WAIT = ACTION.IN_WAIT;
  static readonly ACTION_OUT_WAIT = ACTION.OUT_WAIT;
  static readonly ACTION_ADD_COINS = ACTION.ADD_COINS;
  static readonly ACTION_RESET_COINS = ACTION.RESET_COINS;
  static readonly ACTION_GAME_NEW = ACTION.GAME_NEW;
  static readonly ACTION_CONTINUE = ACTION.CONTINUE;
  static readonly ACTION_REPLACE_CARD = ACTION.REPLACE_CARD;
  static readonly ACTION_NO_REPLACE_C = ACTION.NO_REPLACE_C;

  declare readonly m_table: CTPokersTable;
  declare m_place_v: CEPokersPlace;
  m_state = '';
  m_balance = 0;
  /** Seconds for which the player may still sit out. */
  m_time = 0;
  m_win = 0;
  /** Put in during the whole hand, and during this round. */
  m_allbet = 0;
  m_bet = 0;
  m_turn = false;
  /** The seat has the dealer button. */
  m_current = false;
  m_cards: number[] = [];
  /** The cards that the last change of state has brought. */
  m_cards_add: number[] = [];
  m_combs: number[] = [];
  /** The best five cards, and those of them that make the combination. */
  m_best5: number[] = [];
  m_bestC: number[] = [];

  // The offer, of the own seat only. Without a list, any amount between the limits may be bet.
  m_actions: string[] = [];
  m_call = 0;
  m_min_bet = 0;
  m_max_bet = 0;
  m_max_raise = 0;
  m_percent = 0;
  m_arr_raise: number[] | null = null;
  m_arr_bet: number[] | null = null;
  /** The player has asked to sit out. */
  m_asked_out = false;

  override clearGame(): void {
    this.m_state = '';
    this.m_balance = 0;
    this.clearRound();
  }

  clearRound(): void {
    this.m_win = this.m_allbet = this.m_bet = 0;
    this.m_turn = this.m_current = false;
    [this.m_cards, this.m_cards_add, this.m_combs, this.m_best5, this.m_bestC] = [[], [], [], [], []];
    this.endOffer();
    this.clearTurn();
  }

  clearTurn(): void {
    this.m_actions = [];
    this.m_call = this.m_min_bet = this.m_max_bet = this.m_max_raise = this.m_percent = 0;
    this.m_arr_raise = this.m_arr_bet = null;
    this.m_asked_out = false;
  }

  chipPrice(): number {
    return this.m_table.m_chip_pr;
  }

  /** Whether the seat holds cards that can win, or did when the hand ended. */
  isGame(): boolean {
    return !this.isFree() && (this.m_state === SEAT.GAME || this.m_state === SEAT.ALLIN);
  }

  isInHand(): boolean {
    return this.isGame() && this.m_table.isHandRun();
  }

  parseGame(place: CTNode): void {
    const game = childNode(place, 'game');
    if (!game) return;
    const before = this.m_state;
    this.m_state = optText(game, 'stat') ?? before;
    this.m_win = optInt(game, 'win') ?? this.m_win;
    this.m_balance = optInt(game, 'balance') ?? this.m_balance;
    this.m_allbet = optInt(game, 'allbet') ?? this.m_allbet;
    this.m_bet = optInt(game, 'bet') ?? this.m_bet;
    this.m_turn = readInt(game, 'turn') > 0;
    this.m_current = readInt(game, 'current') > 0;
    if (game.isAttr('balance')) this.m_place_v.setBalance(this.m_balance);
    if (this.m_state !== before) this.m_place_v.updateStatePlace();
    if (this.m_state === SEAT.OUTGAME && game.isAttr('time')) {
      this.m_time = readInt(game, 'time');
      this.m_place_v.startTimer();
    } else if (before === SEAT.OUTGAME && this.m_state !== before) this.m_place_v.stopTimer();
  }

  parseCards(place: CTNode): void {
    const cards = childNode(place, 'cards');
    if (!cards) return;
    this.m_cards = optList(cards, 'deal') ?? this.m_cards;
    this.m_combs = optList(cards, 'combs') ?? this.m_combs;
    this.m_best5 = optList(cards, 'b5') ?? this.m_best5;
    this.m_bestC = optList(cards, 'bc') ?? this.m_bestC;
  }

  private parsePlace(place: CTNode): void {
    this.parseGame(place);
    this.parseCards(place);
  }

  /** Only a turn within a hand has a clock. A seat that is all in still exchanges cards. */
  override receiveTurnOffer(user: CTNode, place: CTNode): boolean {
    this.parsePlace(place);
    if (!this.isInHand() || (this.m_state === SEAT.ALLIN && this.m_table.m_stat !== TABLE.REPLACE))
      return this.onReceiveTurnOffer(user, place);
    this.m_place_v.setLight(this.m_turn);
    return super.receiveTurnOffer(user, place);
  }

  override onReceiveTurnOffer(_user: CTNode, place: CTNode): boolean {
    const turn = childNode(place, 'turn');
    if (!turn || !this.isSelfUID()) return !!turn;
    this.m_actions = CTFunStat.setMas(turn.getAttr('actions'), CTFunStat.SET_MAS_STRING);
    this.m_call = readInt(turn, 'call');
    this.m_min_bet = readInt(turn, 'min_bet');
    this.m_max_bet = readInt(turn, 'max_bet');
    this.m_max_raise = readInt(turn, 'max_raise');
    this.m_percent = readInt(turn, 'percent');
    this.m_arr_raise = optList(turn, 'raise');
    this.m_arr_bet = optList(turn, 'bet');
    this.commitTurnOffer();
    return true;
  }

  commitTurnOffer(): void {
    const view = this.m_table.m_table_v;
    for (const action of this.m_actions) {
      if (action === ACTION.GAME_NEW) this.offerNewGame();
      if (action === ACTION.CONTINUE && !this.isOfferAgain()) view.addStep(() => this.sendContinueTurnOffer());
      if (action !== ACTION.REPLACE_CARD) continue;
      if (this.isOfferAgain()) this.m_place_v.setCards(this.m_cards);
      this.m_place_v.setReplaceCards();
    }
    view.updateButtons();
  }

  protected offerNewGame(): void {
    if (!this.isOfferAgain()) this.sendTurnMake([['action', ACTION.GAME_NEW]], true);
  }

  /** A queue also comes to its end when the player leaves; then there is nothing to answer. */
  sendContinueTurnOffer(): void {
    const isThere = this.isSelfUID() && this.m_table.getCore().m_stat === CTBaseGame.STATE_GAME_IN;
    if (isThere && this.m_state !== SEAT.OUTGAME) this.sendTurnMake([['action', ACTION.CONTINUE]], true);
  }

  receiveChangeState(_user: CTNode, place: CTNode): boolean {
    const held = this.m_cards.length;
    const owned = this.m_balance;
    this.parsePlace(place);
    const isPaid = this.m_balance - owned >= this.m_win;
    if (this.m_table.isDue('showdown')) this.m_place_v.awaitWin(this.m_win, isPaid);
    this.m_cards_add = this.m_cards.slice(held);
    if (this.m_table.isHandRun()) this.showTurn(this.m_turn);
    else if (this.m_table.m_stat === TABLE.FINISH && this.m_state !== SEAT.OUTGAME) this.m_place_v.stopTimer();
    return true;
  }

  private showTurn(isLit: boolean): void {
    this.m_place_v.setLight(isLit);
    if (this.isSelfUID()) this.m_place_v.viewCombs(this.m_combs);
  }

  override receiveTurnMake(user: CTNode, place: CTNode): void {
    if (this.m_table.isHandRun()) this.m_place_v.stopTimer();
    this.onReceiveTurnMake(user, place);
  }

  override onReceiveTurnMake(_user: CTNode, place: CTNode): void {
    this.parsePlace(place);
    if (this.m_table.isHandRun()) this.showTurn(false);
    if (this.isSelfUID()) this.m_table.m_table_v.hidenButtons();
    const turn = childNode(place, 'turn');
    if (!turn) return;
    if (this.isSelfUID() && turn.isAttr('errm')) this.m_table.m_table_v.showWinErrorMany();
    this.showAction(turn, place);
    this.clearTurn();
  }

  private showAction(turn: CTNode, place: CTNode): void {
    const action = turn.getAttr('action');
    const view = this.m_place_v;
    for (const [shown, operation] of SHOWN) if (shown === action) view[operation]();
    if (action === ACTION.IN_WAIT) {
      this.m_state = SEAT.OUTGAME;
      view.updateStatePlace(true);
      this.tellOut();
    } else if (action === ACTION.OUT_WAIT) {
      if (this.m_state === SEAT.OUTGAME) this.m_state = '';
      view.updateStatePlace();
      this.timerStop(place);
    } else if (action === ACTION.REPLACE_CARD) {
      this.m_combs = optList(turn, 'combs') ?? [];
      view.animReplace(optList(turn, 'cards') ?? []);
    }
  }

  /** Who has not asked for it learns why, also after a lost connection. */
  private tellOut(isBack = false): void {
    if (this.isSelfUID() && !this.m_asked_out) this.m_table.m_table_v.showWinOut(this.m_balance > 0, isBack);
  }

  override receiveContext(_user: CTNode, place: CTNode): void {
    this.parsePlace(place);
    if (this.m_state === SEAT.OUTGAME) this.tellOut(true);
    const isTurn = this.m_turn && this.m_state === SEAT.GAME && this.m_table.isHandRun();
    if (isTurn) this.timerStart(place);
    else this.timerStop(place);
    this.m_place_v.setLight(isTurn);
    if (this.m_current) this.m_table.m_dealer = this.m_id;
  }

  /** What the player has put into the hand stays in it. */
  override userLeave(): void {
    this.m_table.m_left_bets += this.m_allbet;
    if (this.m_table.isHandRun()) this.m_table.m_table_v.animLeftBet(this.m_place_v);
    super.userLeave();
  }
}
