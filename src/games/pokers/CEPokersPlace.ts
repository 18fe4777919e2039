import type { CECardsHand } from '../cards/CECardsHand';
import { nameCard, nameCards } from '../cards/cardNames';
import { dealCards } from '../cards/dealCards';
import type { CECoins } from '../coins/CECoins';
import { CTAnimation } from '../sdk/anim/CTAnimation';
import type { IDealt } from '../sdk/anim/CTAnimationCardsDeal';
import { CTAnimationDelay } from '../sdk/anim/CTAnimationDelay';
import type { CTAnimElement } from '../sdk/anim/CTAnimElement';
import { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import { nameSeat } from '../sdk/tableLines';
import type { CEPokersAvatar } from './CEPokersAvatar';
import { CEPokersSeat } from './CEPokersSeat';
import type { CEPokersTable } from './CEPokersTable';
import { BLACK_ALFA, SEAT } from './CTPokersConst';
import type { CTPokersPlace } from './CTPokersPlace';
import { CHIPS_FLIGHT, chipsFlight } from './chipStacks';
import { describeSeat } from './describePoker';
import { getViewCombs } from './getViewCombs';

const FOLD_ALFA = '0.17';
/** Veil of the cards that only fill up the best five. */
const KICKER_ALFA = 0.3;
/** Milliseconds for which a winning hand is shown before the chips come. */
const COMBO_TIME = 1000;
const LARGE_HAND = 'matrix( 1.8, 0, 0, 1.8, -310, -100)';
const CAPTIONS: Readonly<Record<string, string>> = { allin: 'LABEL_BUTTON_ALLIN', fold: 'LABEL_BUTTON_FOLD' };

/** One seat on the screen of a poker table: the player, the cards, the bet, and the seat's part in the showdown. */
export class CEPokersPlace extends CEPlaceGame {
  static readonly BLACK_ALFA = BLACK_ALFA;
  static readonly getViewCombs = getViewCombs;

  declare readonly m_table_v: CEPokersTable;
  /** Only a view that the table has no seat for lacks it, and that one is closed at once. */
  declare m_place: CTPokersPlace;
  declare m_avatar: CEPokersAvatar;
  m_seat!: CEPokersSeat;
  /** What a seat reads that gets no cards, and what its player hears. */
  protected readonly m_idle: readonly [caption: string, own: string] = ['LABEL_ACTION_WAIT', 'LABEL_OWN_WAIT'];
  // Copies for the showdown, which plays when the seat's logic has forgotten the hand.
  private m_cards: readonly number[] = [];
  private m_made: readonly number[] = [];
  private m_won = 0;
  private m_is_folded = false;
  private m_best5: readonly number[] = [];
  private m_bestC: readonly number[] = [];
  /** What stands written, kept for a change of language: a text key, and codes of combinations. */
  private m_action = '';
  private m_combs: readonly number[] = [];
  /** The chips before the player only wait for their flight to the bank. */
  private m_is_swept = false;
  /** Won coins whose chips are still on the table, and what the seat's balance already holds of them. */
  private m_coming = 0;
  private m_paid = 0;

  get m_hand(): CECardsHand {
    return this.m_seat.m_hand;
  }

  override init(place: CTPlaceGame | null): void {
    const table_v = this.m_table_v;
    this.m_seat = new CEPokersSeat((name) => table_v.getResInTable(name), this.m_pos, table_v.getCore());
    this.m_avatar = this.m_seat.m_avatar;
    super.init(place);
  }

  override onDestroy(): void {
    this.m_seat.destroy();
    super.onDestroy();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.showCaption(this.m_action);
    this.viewCombs(this.m_combs);
  }

  override updatePlace(): void {
    super.updatePlace();
    this.showDiller();
    if (this.isJoin()) this.showPlayer(this.m_place);
    else this.showFree();
  }

  private showPlayer(place: CTPokersPlace): void {
    this.m_seat.setHandOpacity(place.isSelfUID() && place.m_state === SEAT.FOLD ? FOLD_ALFA : '');
    this.setCards(place.m_cards);
    this.showBet();
    this.setBalance(place.m_balance);
    this.viewCombs(place.isSelfUID() ? place.m_combs : []);
    this.showCaption(CAPTIONS[place.m_state]);
    this.updateStatePlace(true);
  }

  private showFree(): void {
    this.m_cards = this.m_made = [];
    this.stopTimer();
    this.setLight(false);
    this.clearRoundEnd();
    this.m_seat.showOut(false);
    this.dropDealt();
  }

  /** Cards that are still on their way to a seat that has given up must not stay there. */
  private dropDealt(): void {
    this.m_table_v.addStep(() => {
      if (!this.m_place.isGame()) this.m_hand.clearCards();
    });
  }

  /** With `update`, the clock of a player who sits out begins to run. Who has come during a hand waits for the next one. */
  updateStatePlace(update = false): void {
    const { m_state, m_table } = this.m_place;
    const isOut = this.isOut();
    this.m_seat.showOut(isOut);
    if (!isOut) this.m_avatar.updateMaxTime();
    else if (update) this.startTimer();
    const [caption, own] = !m_state && m_table.isHandRun() ? this.m_idle : ['', ''];
    if (caption) this.showCaption(caption);
    if (this.m_place.isSelfUID()) this.m_table_v.sayIdle(own);
  }

  /** A free seat can be taken at any time, also during a hand. */
  override enabledSit(_enabled: boolean): void {
    // never locked
  }

  enabledSit_super(enabled: boolean): void {
    super.enabledSit(enabled);
  }

  override startTimer(turn = -1, round = -1, game = -1): void {
    this.m_avatar.showTime(true);
    super.startTimer(this.isOut() ? this.m_place.m_time : turn, round, game);
    this.m_avatar.showAction(false);
    this.showCaption();
  }

  /** The clock of one who sits out shows for how long they still may. */
  override isDue(): boolean {
    return super.isDue() && !this.isOut();
  }

  private isOut(): boolean {
    return this.m_place.m_state === SEAT.OUTGAME;
  }

  override stopTimer(turn = -1, round = -1, game = -1): void {
    this.m_avatar.showTime(false);
    super.stopTimer(turn, round, game);
    this.m_avatar.showAction(true);
  }

  override onCloseOffer(): void {
    this.m_hand.locks();
    this.disableModeMobileHand();
    this.m_table_v.hidenButtons();
  }

  setAction(text = ''): void {
    this.m_avatar.setAction(text);
  }

  protected showCaption(key = ''): void {
    this.m_action = key;
    this.setAction(key && this.m_table_v.getCore().getLanguageStr(key));
  }

  setCards(cards: readonly number[]): void {
    this.m_hand.setCards(cards);
  }

  /** The player marks the cards to give away, as soon as all of them have arrived. */
  setReplaceCards(): void {
    this.addOfferStep(() => {
      this.enableModeMobileHand(this.m_hand.display(), this.m_table_v.getResInTable('eo_table_view'), LARGE_HAND);
      this.m_hand.unlocks(null, false, true);
      this.say(this.m_table_v.getCore().getLanguageStr('LABEL_REPLACE_CHOOSE'), true);
    });
  }

  clearCombs(): void {
    this.viewCombs([]);
  }

  viewCombs(codes: readonly number[]): void {
    this.m_combs = codes;
    this.m_seat.setCombs(getViewCombs(this.m_table_v.getCore(), codes));
  }

  setLight(on = true): void {
    this.m_table_v.setLight(this.m_pos, on);
  }

  setBalance(coins: number): void {
    this.m_avatar.setCoins(coins - this.m_paid);
  }

  getShownBalance(): number {
    return this.m_place.m_balance - this.m_paid;
  }

  /** The seat has won so much. `isPaid`: its balance holds that already, and does not show it before the chips come. */
  awaitWin(coins: number, isPaid: boolean): void {
    this.m_coming = coins;
    this.m_paid = isPaid ? coins : 0;
    this.setBalance(this.m_place.m_balance);
  }

  isAwaitingWin(): boolean {
    return this.m_coming > 0;
  }

  /** The chips have come, or nothing more comes. */
  private endPayout(): void {
    if (!this.isAwaitingWin()) return;
    this.m_coming = this.m_paid = 0;
    if (this.isJoin()) this.setBalance(this.m_place.m_balance);
    this.m_table_v.onPayout();
  }

  showDiller(): void {
    this.m_seat.showDiller(this.isJoin() && this.m_place.m_current);
  }

  getCoins(): CECoins {
    return this.m_seat.m_coins;
  }

  showBet(amount = this.m_place.m_bet): void {
    this.m_is_swept = false;
    this.getCoins().setCoins(amount, this.m_place.chipPrice());
  }

  /** The flight of the seat's chips to the bank, if it has any. `left`: what lies before the player afterwards. */
  sweepBet(left = 0): CTAnimElement[] {
    const amount = this.getCoins().getValue();
    if (amount <= 0 || this.m_is_swept) return [];
    this.m_is_swept = true;
    const onBegin = (): void => {
      // A bet of the next round may have come meanwhile, and that one stays.
      if (this.m_is_swept) this.showBet(left);
    };
    return [chipsFlight(this.m_table_v, { seat: this.m_seat, amount, isToBank: true, onBegin })];
  }

  /** With `add` only the cards that have just come, and nothing when there are none. */
  createObjDealAnim(add = false): IDealt | null {
    const m_cards = add ? this.m_place.m_cards_add : this.m_place.m_cards;
    return add && m_cards.length === 0 ? null : { m_hand: this.m_hand, m_cards };
  }

  getNotes(): string[] {
    const { m_action: action, m_combs: combs } = this;
    const game = this.m_table_v.getCore();
    return describeSeat(this, action && game.getLanguageStr(action), getViewCombs(game, combs));
  }

  /** The caption of what the player has just done, which the others hear too. */
  private showTurn(key: string, amount = 0): void {
    const text = this.m_table_v.getCore().getLanguageStr(key);
    this.showCaption(key);
    this.say(amount > 0 ? `${text} ${amount}` : text);
  }

  animRoundBegin(): void {
    this.showBet();
    this.showCaption();
  }

  animFold(): void {
    this.showTurn('LABEL_BUTTON_FOLD');
    if (this.m_place.isSelfUID()) {
      this.m_seat.setHandOpacity(FOLD_ALFA);
      return;
    }
    this.m_hand.clearCards();
    this.dropDealt();
  }

  animCheck(): void {
    this.showTurn('LABEL_BUTTON_CHECK');
  }

  animBet(): void {
    this.showPaid('LABEL_BUTTON_BET');
  }

  animAllin(): void {
    this.showPaid('LABEL_BUTTON_ALLIN');
  }

  animCall(): void {
    this.showPaid('LABEL_BUTTON_CALL');
  }

  animRaise(): void {
    this.showPaid('LABEL_BUTTON_RAISE');
  }

  private showPaid(caption: string): void {
    this.showBet();
    this.showTurn(caption, this.m_place.m_bet);
  }

  /** `cards`: those that come in exchange. The server exchanges too, for a player whose time is up. */
  animReplace(cards: readonly number[]): void {
    if (!this.isJoin()) return;
    const held = this.m_place.m_cards;
    const kept = held.filter((card) => !cards.includes(card));
    // a hand that is still being dealt gets its cards first
    this.m_table_v.addStep(() => {
      if (!this.m_place.isSelfUID()) this.m_hand.delCards(cards.map(() => 0));
      else if (kept.length < held.length) this.setCards(kept);
    });
    dealCards(this.m_table_v, this.m_table_v.m_middle.m_deck, [{ m_hand: this.m_hand, m_cards: cards }], { add: true });
    this.showTurn('LABEL_ACTION_REPLACE', cards.length);
    this.viewCombs(this.m_place.m_combs);
  }

  animNoReplace(): void {
    this.showTurn('LABEL_ACTION_NOREPLACE');
    this.m_hand.locks();
  }

  clearRoundEnd(): void {
    this.m_seat.clear();
    this.m_seat.setHandOpacity('1');
    this.clearCombs();
    this.showCaption();
    this.endPayout();
  }

  keepHand(): void {
    ({ m_cards: this.m_cards, m_combs: this.m_made, m_win: this.m_won } = this.m_place);
    this.m_is_folded = this.m_place.m_state === SEAT.FOLD;
  }

  /** Those who listen hear the cards that are turned up, what they make, and what it has won. */
  private sayResult(): void {
    if (this.m_is_folded) return;
    const game = this.m_table_v.getCore();
    const shown = this.m_cards.filter((card) => card > 0).map(nameCard);
    const win = this.m_won > 0 ? game.getLanguageStr('LABEL_WIN').replace('{value}', String(this.m_won)) : '';
    const words = [...shown, getViewCombs(game, this.m_made), win].filter(Boolean);
    if (words.length > 0) this.m_table_v.m_words.say(`${nameSeat(this)}: ${words.join(', ')}`);
  }

  /** Turns the cards up and names what they make. */
  showHand(): void {
    this.viewCombs(this.m_made);
    this.sayResult();
    if (this.m_cards.length === 0) return;
    if (!this.m_place.isSelfUID()) this.setCards(this.m_cards);
    if (this.m_cards[0] !== 0) this.m_hand.blackCards(null, false, BLACK_ALFA);
  }

  /** A winner shows the best cards and takes the chips. `time`: the milliseconds that the seat may use for it. */
  animRoundEnd(time: number): void {
    const { m_cards, m_win: amount, m_best5, m_bestC } = this.m_place;
    if (m_cards.length === 0 || amount <= 0) return;
    [this.m_best5, this.m_bestC] = [m_best5, m_bestC];
    const table_v = this.m_table_v;
    const rest = m_cards[0] === 0 ? 0 : Math.max(0, time - COMBO_TIME - CHIPS_FLIGHT);
    const onBegin = (): void => this.beginViewWin(amount);
    const onEnd = (): void => {
      this.showBet(amount);
      this.endPayout();
    };
    const flight = new CTAnimation();
    flight.init([chipsFlight(table_v, { seat: this.m_seat, amount, isToBank: false, onBegin, onEnd })]);
    table_v.addAnimQueue(new CTAnimationDelay(COMBO_TIME, () => this.beginViewCombo()));
    table_v.addAnimQueue(flight);
    table_v.addAnimQueue(new CTAnimationDelay(rest, null, () => this.endViewCombo()));
  }

  /** Those who listen hear the cards that a seat gets in a later round. */
  sayDealt(): void {
    const cards = nameCards(this.m_place.m_cards_add);
    if (cards.length > 0) this.m_table_v.m_words.say(`${nameSeat(this)}: ${cards.join(', ')}`);
  }

  beginViewCombo(): void {
    for (const card of this.m_best5) this.findHolder(card)?.blackCards([card], false, KICKER_ALFA);
    for (const card of this.m_bestC) this.findHolder(card)?.unBlackCards([card]);
  }

  private findHolder(card: number): CECardsHand | null {
    if (this.m_hand.getCards().includes(card)) return this.m_hand;
    return this.m_table_v.getPosCardTable(this.m_table_v.m_finish_cards.indexOf(card));
  }

  endViewCombo(): void {
    this.m_hand.blackCards(null, false, BLACK_ALFA);
    this.m_table_v.m_middle.veilTableCards();
  }

  beginViewWin(amount: number): void {
    const rest = Math.max(0, this.m_table_v.m_middle.m_bank.getValue() - amount);
    this.m_table_v.setBank(rest);
    this.m_table_v.setPot(rest);
  }
}
