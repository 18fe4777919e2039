import { CTConventionData } from '../../overall/convention/CTConventionData';
import { CTFunStat } from '../../overall/object/CTFunStat';
import { CTNode } from '../../overall/object/CTNode';
import { childNode } from '../../overall/struct/requestNode';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import { CTConstGames } from '../sdk/CTConstGames';
import { CTTableGame } from '../sdk/CTTableGame';
import { eachPlace } from '../sdk/tableSeats';
import type { CEPokersTable } from './CEPokersTable';
import { TABLE } from './CTPokersConst';
import type { CTPokersPlace } from './CTPokersPlace';
import { optInt, optList, optText, usersOf } from './readAttrs';

/** A finished hand: the time of day, and the message that ended it. */
export interface TFinishedHand {
  readonly date: string;
  readonly node: CTNode;
}

const MAX_HISTORY = 50;

/**
 * The logic of a poker table of any kind. It follows the server's "change_state" from hand to hand, has the view show
 * each change and keeps the last hands. It knows no rule of the game. Amounts are coins.
 */
export class CTPokersTable extends CTTableGame {
  static readonly STATE_NOGAME = TABLE.NOGAME;
  static readonly STATE_BEGIN = TABLE.BEGIN;
  static readonly STATE_SHOP = TABLE.SHOP;
  static readonly STATE_REPLACE = TABLE.REPLACE;
  static readonly STATE_FINISH = TABLE.FINISH;

  declare m_places: CTPokersPlace[];
  declare m_table_v: CEPokersTable;
  m_stat: string = TABLE.NOGAME;
  /** The round of betting, from 1. Every `…_old` is the value before the last message. */
  m_round = 0;
  m_round_old = 0;
  m_bank = 0;
  m_bank_old = 0;
  m_pot = 0;
  m_table_cards: number[] = [];
  m_table_cards_old: number[] = [];
  /** How many cards the board gets with each round. */
  readonly m_round_cards = [0, 3, 1, 1];
  /** Index of the seat with the dealer button, -1 for none. */
  m_dealer = -1;
  m_chip_pr = 1;
  /** The newest first. */
  m_history_finish: TFinishedHand[] = [];
  m_timerbegin = 0;
  m_timerfinish = 0;
  m_count_cards = 0;
  /** What players who have left had put into this hand. */
  m_left_bets = 0;
  /** Which of the two things that happen once a hand the table has shown, for as long as its state lasts. */
  private m_shown: 'deal' | 'showdown' | null = null;

  constructor(base: CTBaseGame) {
    super(base);
    this.addComand('change_state', (data) => this.onChangeState(data));
  }

  clearGame(): void {
    this.m_stat = TABLE.NOGAME;
    this.m_round = this.m_timerbegin = this.m_timerfinish = this.m_count_cards = 0;
    this.m_dealer = -1;
    this.m_shown = null;
    this.clearRound();
  }

  clearRound(): void {
    this.m_bank = this.m_bank_old = this.m_pot = this.m_left_bets = 0;
    this.m_table_cards = [];
    this.m_table_cards_old = [];
    for (const seat of this.m_places) seat.clearRound();
  }

  getGameState(): string {
    return this.m_stat;
  }

  getRound(): number {
    return this.m_round;
  }

  /** Players bet, or exchange cards. */
  isHandRun(): boolean {
    return this.m_stat === TABLE.SHOP || this.m_stat === TABLE.REPLACE;
  }

  override getSelfPlace(): CTPokersPlace | null {
    return super.getSelfPlace() as CTPokersPlace | null;
  }

  override isGameExit(): boolean {
    return !this.getSelfPlace()?.isInHand();
  }

  override parseConvention(convention: CTNode): void {
    super.parseConvention(convention);
    this.m_chip_pr = Math.max(1, CTFunStat.parseIntDef(this.m_convention.m_object.get(CTConventionData.NAME_CHPR)));
  }

  /** What still moves belongs to the picture that this state replaces. */
  override onParseGame(game: CTNode): void {
    this.m_table_v.stopAnimQueue();
    this.m_table_v.stopAnimAtOnce();
    this.m_table_v.clearRound();
    this.clearGame();
    this.parsingGame(game);
  }

  override onCommitGame(_game: CTNode): void {
    this.mapState();
    this.m_shown = this.findShown();
    if (this.isHandRun()) {
      this.m_left_bets = Math.max(0, this.m_pot - this.sumBets());
      this.m_table_cards_old = [...this.m_table_cards];
      this.m_table_v.setBank(this.m_bank);
      this.m_table_v.setPot(this.m_pot);
      for (const [i, card] of this.m_table_cards.entries()) this.m_table_v.getPosCardTable(i)?.setCards([card]);
    } else if (this.m_stat === TABLE.FINISH) {
      this.clearRound();
      this.m_table_v.clearRound();
    }
  }

  parsingGame(game: CTNode): void {
    const pokers = childNode(game, 'pokers');
    if (!pokers) return;
    this.m_round_old = this.m_round;
    this.m_bank_old = this.m_bank;
    this.m_table_cards_old = this.m_table_cards;
    this.m_stat = optText(pokers, 'state') ?? this.m_stat;
    this.m_round = optInt(pokers, 'round') ?? this.m_round;
    this.m_bank = optInt(pokers, 'bank') ?? this.m_bank;
    this.m_pot = optInt(pokers, 'pot') ?? this.m_pot;
    this.m_count_cards = optInt(pokers, 'count_cards') ?? this.m_count_cards;
    this.m_table_cards = optList(pokers, 'table_cards') ?? this.m_table_cards;
    this.m_timerbegin = optInt(pokers, 'timerbegin') ?? this.m_timerbegin;
    this.m_timerfinish = optInt(pokers, 'timerfinish') ?? this.m_timerfinish;
  }

  onChangeState(data: CTNode): void {
    if (data.getNodeCount() === 0) return;
    const game = childNode(data, 'game');
    if (game) this.parsingGame(game);
    // The last showdown ends by clearing the table, so it must be over before anything of the new hand is drawn.
    if (this.isDue('deal')) this.m_table_v.stopAnimQueue();
    for (const seat of this.m_places) seat.m_cards_add = [];
    this.readUsers(usersOf(data));
    const isFinished = this.isDue('showdown');
    this.commitChangeState();
    if (isFinished) this.addToHistory(data);
  }

  protected readUsers(users: readonly CTNode[]): void {
    for (const user of users) this.userChangeState(user);
  }

  userChangeState(user: CTNode): void {
    eachPlace(this, [user], (_user, place, seat) => (seat as CTPokersPlace).receiveChangeState(user, place));
  }

  commitChangeState(): void {
    this.mapState();
    if (this.isHandRun()) this.showRound();
    if (this.isDue('deal')) this.openHand();
    if (this.isDue('showdown')) this.showDown();
    if (this.m_stat === TABLE.FINISH) this.finishHand();
    this.m_shown = this.findShown();
    this.m_table_v.updateButtons();
  }

  /** Over a showdown the pot stands until the winners take it. */
  override onTableTurnMake(_data: CTNode, _places: number[]): void {
    if (!this.m_table_v.isPaying()) this.m_table_v.setPot(this.isHandRun() ? this.sumBets() + this.m_left_bets : 0);
  }

  /** Whatever is shown of the finished hand works on copies from here on. */
  protected finishHand(): void {
    this.clearRound();
  }

  private mapState(): void {
    if (this.m_stat === TABLE.NOGAME) this.setState(CTTableGame.STATE_JOIN);
    else if (this.m_stat === TABLE.BEGIN) this.setState(CTTableGame.STATE_GAME_BEGIN);
    else this.addState(CTTableGame.STATE_GAME_RUN);
  }

  private findShown(): 'deal' | 'showdown' | null {
    if (this.m_stat === TABLE.FINISH) return 'showdown';
    if (this.m_round !== 1 || !this.isHandRun()) return null;
    return this.m_stat === TABLE.SHOP ? 'deal' : this.m_shown;
  }

  /** The present message brings this step, and it has not been shown yet. */
  isDue(step: 'deal' | 'showdown'): boolean {
    return this.m_shown !== step && this.findShown() === step;
  }

  private sumBets(): number {
    return this.m_places.reduce((sum, seat) => sum + seat.m_allbet, 0);
  }

  /** Nobody reads there how a hand ends that is still being shown down. */
  private addToHistory(data: CTNode): void {
    const node = new CTNode(data.getXMLNode()?.cloneNode(true));
    const hand = { date: new Date().toLocaleTimeString(), node };
    this.m_table_v.addStep(() => {
      this.m_history_finish = [hand, ...this.m_history_finish].slice(0, MAX_HISTORY);
      this.m_table_v.onUpdateHistory();
    });
  }

  private showRound(): void {
    const isNewRound = this.m_round_old < this.m_round && this.m_round > 1;
    this.dealBoard();
    if (isNewRound || this.m_stat === TABLE.REPLACE) this.m_table_v.animCoinsInBank();
    if (this.m_stat === TABLE.SHOP && !this.isDue('deal')) this.m_table_v.animAddDealPlaceCards();
    this.m_table_v.setPot(this.m_pot);
  }

  private dealBoard(): void {
    if (this.m_table_cards.length <= this.m_table_cards_old.length) return;
    this.m_table_v.animDealTableCards(this.m_table_cards, this.m_table_cards_old, this.m_round_cards);
    this.m_table_cards_old = this.m_table_cards;
  }

  private openHand(): void {
    const dealer = this.m_places.findLastIndex((seat) => seat.isGame() && seat.m_current);
    this.m_left_bets = 0;
    this.m_table_v.animRoundBegin(this.m_dealer, dealer);
    this.m_dealer = dealer;
    this.callPlayer();
  }

  private showDown(): void {
    this.m_table_v.hidesLight();
    this.m_table_v.setPot(this.m_pot);
    if (this.m_bank_old < this.m_bank) this.m_table_v.animCoinsInBank();
    this.m_table_v.animAddDealPlaceCards();
    this.dealBoard();
    this.m_table_v.animRoundEnd();
    this.callPlayer();
  }

  private callPlayer(): void {
    if (this.isPlayer()) this.m_base.sendGameEvents(CTConstGames.SELECT_GAME_OFFER);
  }
}
