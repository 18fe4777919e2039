import { CTBaseConst } from '../../base/CTBaseConst';
import { Button } from '../../overall/elements/controls/Button';
import { sayOverWindows } from '../../overall/elements/windows/sayOverWindows';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CVObject } from '../../visuals/CVObject';
import type { CECardsHand } from '../cards/CECardsHand';
import { nameCard } from '../cards/cardNames';
import { dealCards } from '../cards/dealCards';
import { CTAnimation } from '../sdk/anim/CTAnimation';
import { CTAnimationDelay } from '../sdk/anim/CTAnimationDelay';
import type { CTAnimElement } from '../sdk/anim/CTAnimElement';
import { CETableGame } from '../sdk/CETableGame';
import { writeLine } from '../sdk/tableLines';
import { CEPokersActions } from './CEPokersActions';
import { CEPokersMiddle } from './CEPokersMiddle';
import type { CEPokersPlace } from './CEPokersPlace';
import { CEPokersWinHistory } from './CEPokersWinHistory';
import { SEAT, TABLE } from './CTPokersConst';
import type { CTPokersTable } from './CTPokersTable';
import { describePoker } from './describePoker';
import { dealBoard, moveDealer } from './tableFlights';
import { toCoinsStr } from './toCoinsStr';

// Milliseconds: the showdown of all winners together, of one at the most, and the empty table after it.
const SHOWDOWN_TIME = 15000;
const WINNER_TIME = 5000;
const CLEAR_TIME = 700;

/**
 * The screen of a poker table of any kind. It plays what the table's logic tells it of the hand, and holds the player's
 * controls and the window of past hands. A kind of poker names the seat counts for which it has layouts.
 */
export class CEPokersTable extends CETableGame {
  static readonly toCoinsStr = toCoinsStr;

  declare m_table: CTPokersTable;
  declare m_places_v: CEPokersPlace[];
  /** Ascending. Without any, there is a layout for every count. */
  protected readonly m_layouts: readonly number[] = [];
  m_middle!: CEPokersMiddle;
  m_actions!: CEPokersActions;
  private m_b_history: Button | null = null;
  protected m_win_history: CEPokersWinHistory | null = null;
  /** Tells what has become of the player's seat or coins. */
  private m_told: CVObject | null = null;
  /** The table's drawing as nobody has used it. */
  private m_template_table_to_history: Element | null = null;
  /** The board of the hand that is shown down. */
  m_finish_cards: readonly number[] = [];
  /** The text that tells the own player why they get no cards. */
  private m_idle = '';

  override getNameView(count: number): string {
    return `vm_cl_lib_game_table_${this.m_layouts.find((seats) => seats >= count) ?? this.m_layouts.at(-1) ?? count}`;
  }

  override createParts(): void {
    const layout = CVObject.getElementObj(this.m_base.m_sketch, this.getNameView(this.m_table.getPlaceCount()));
    this.m_template_table_to_history = CVObject.getElementObj(layout, 'vmcl_game_poker_table_svg');
    this.m_middle = new CEPokersMiddle((name) => this.getResInTable(name), this.m_base);
    this.m_actions = new CEPokersActions(this);
    this.m_b_history = Button.newButton(this.getResInTable('eo_history_button'));
    if (this.m_b_history) this.listenTo(this.m_b_history, Button.BUTTON_DOWN, this.onHistoryGame);
  }

  /** Also of a table that could not be built. */
  override onDestroy(): void {
    for (const part of [this.m_actions, this.m_b_history, this.m_win_history, this.m_middle]) part?.destroy();
    super.onDestroy();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.m_actions.updateLanguage();
    this.m_middle.setName(this.m_base.getNameGame());
    if (this.m_b_history) this.m_b_history.label = this.m_base.getLanguageStr('LABEL_BUTTON_HISTORY');
    if (!this.m_win_history?.isDestroy()) this.m_win_history?.updateLanguage();
  }

  override describe(): string[] {
    return describePoker(this);
  }

  override onResize(): void {
    super.onResize();
    this.onUpdateHistory(); // its seats change their size too
  }

  /** Shows what the own seat is offered; after a hand, once all winners have their chips. Who sits out may always come back. */
  updateButtons(): void {
    const isOut = this.m_table.getSelfPlace()?.m_state === SEAT.OUTGAME;
    this.hidenButtons();
    if (isOut || !this.isPaying()) this.m_actions.showOffer();
  }

  isPaying(): boolean {
    return this.m_places_v.some((seat) => seat.isAwaitingWin());
  }

  /** One of the winners has been paid. */
  onPayout(): void {
    this.updateButtons();
    this.updateSysButtons();
  }

  hidenButtons(): void {
    this.m_actions.hide();
  }

  setBank(amount = 0): void {
    this.m_middle.m_bank.setCoins(amount, this.m_table.m_chip_pr);
  }

  setPot(amount = 0): void {
    this.m_middle.setPot(amount);
  }

  setLight(pos: number, on = true): void {
    this.m_middle.m_light.show(pos, on);
  }

  hidesLight(): void {
    this.m_middle.m_light.hides();
  }

  getPosCardTable(index: number): CECardsHand | null {
    return this.m_middle.m_table_cards[index] ?? null;
  }

  clearTableCards(): void {
    this.m_middle.clearTableCards();
  }

  showWinErrorMany(): void {
    this.showText('LOBBY_NAME_WINDOW_ERROR', 'MES_ERROR_MONEY');
  }

  /** Tells a player who sits out without having asked for it. `isBack`: who has come back may have asked for it before. */
  showWinOut(hasChips: boolean, isBack: boolean): void {
    const reason = isBack ? 'MES_OUT_STILL' : 'MES_OUT_TIME';
    this.showText('LOBBY_NAME_WINDOW_MESSAGE', hasChips ? reason : 'MES_OUT_CHIPS');
  }

  /** Once, however often the whole state comes. The table may have just opened: words of its own would not be heard yet. */
  sayIdle(key: string): void {
    if (key && key !== this.m_idle) sayOverWindows(this.m_base.getLanguageStr(key), true);
    this.m_idle = key;
  }

  /** The newest takes the place of the one before: a player who comes back gets the whole state twice. */
  private showText(...keys: [name: string, text: string]): void {
    const [name, text, ok] = [...keys, 'LOBBY_WINDOW_BUTTON_OK'].map((key) => this.m_base.getLanguageStr(key));
    this.m_told?.removeParentChild();
    this.m_told = this.showDialogWin(name, text, true, ok);
    this.m_words.call(text);
  }

  // ---------- past hands ----------

  onHistoryGame(): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.closeWinDialog();
    this.m_win_history = CVObject.destroyCVObject(this.m_win_history);
    const element = this.m_base.getHtmlTemlate('vmid_game_win_poker_history');
    if (!element || !this.m_template_table_to_history) return;
    const win = new CEPokersWinHistory(element);
    const table = this.m_table;
    const seats = { own: table.getSelfPlace()?.getId() ?? 0, count: table.getPlaceCount() };
    this.m_win_dialog = this.m_win_history = win;
    this.m_layer_dialog.addChild(element);
    win.initHistory(table.m_history_finish, this.m_base, table.m_chip_pr, this.m_template_table_to_history, seats);
    if (CTBaseConst.isMobilDevice() && CTBaseConst.isReSizeRem()) win.setFullScreenWin();
  }

  onUpdateHistory(): void {
    const win = this.m_win_history;
    if (win?.parent && !win.isDestroy()) win.updateHistory(this.m_table.m_history_finish);
  }

  // ---------- what moves ----------

  private takenSeats(): CEPokersPlace[] {
    return this.m_places_v.filter((seat) => seat.isGame());
  }

  /** Dealers are indexes of seats, -1 for none. Antes go to the bank before the cards come. */
  animRoundBegin(old_dealer: number, dealer: number): void {
    const seats = this.takenSeats();
    this.m_words.forget();
    this.m_words.say(writeLine('GAMES_WORDS_HAND', (this.m_table.getSelfPlace()?.m_cards ?? []).map(nameCard)));
    const antes = seats.flatMap((seat) => {
      const { m_allbet, m_bet } = seat.m_place;
      seat.animRoundBegin();
      if (m_allbet <= m_bet) return [];
      seat.showBet(m_allbet - m_bet);
      return seat.sweepBet(m_bet);
    });
    const [from, to] = [old_dealer, dealer].map((index) => this.m_table.m_places[index]?.m_place_v);
    moveDealer(this, from, to);
    if (antes.length > 0) this.addAnimQueue(this.toBank(antes));
    const hands = seats.map((seat) => seat.createObjDealAnim());
    dealCards(this, this.m_middle.m_deck, hands);
  }

  animCoinsInBank(at_once = false): void {
    const flights = this.toBank(this.takenSeats().flatMap((seat) => seat.sweepBet()));
    if (at_once) this.addAnimAtOnce(flights);
    else this.addAnimQueue(flights);
  }

  /** The bet of a player who leaves goes to the bank at once. A round that ends meanwhile has counted it already. */
  animLeftBet(seat: CEPokersPlace): void {
    const amount = seat.getCoins().getValue();
    const flights = seat.sweepBet();
    if (flights.length === 0) return;
    const round = this.m_table.getRound();
    const animation = new CTAnimation();
    animation.init(flights, null, () => {
      const isSameRound = this.m_table.getGameState() === TABLE.SHOP && this.m_table.getRound() === round;
      if (isSameRound) this.setBank(this.m_middle.m_bank.getValue() + amount);
    });
    this.addAnimAtOnce(animation);
  }

  private toBank(flights: readonly CTAnimElement[]): CTAnimation {
    const bank = this.m_table.m_bank;
    const animation = new CTAnimation();
    animation.init(flights, null, () => this.setBank(bank));
    return animation;
  }

  animAddDealPlaceCards(): void {
    const hands = this.takenSeats().flatMap((seat) => seat.createObjDealAnim(true) ?? []);
    for (const seat of this.takenSeats()) seat.sayDealt();
    this.m_words.endTurn();
    if (hands.length > 0) dealCards(this, this.m_middle.m_deck, hands, { add: true });
  }

  /** `groups`: how many cards come together. */
  animDealTableCards(cards: readonly number[], shown: readonly number[], groups: readonly number[]): void {
    dealBoard(this, cards, shown.length, groups);
  }

  /** Those who listen hear a group of the board when it comes, and can read it when it lies there. */
  sayBoard(cards: readonly number[]): void {
    this.m_words.say(writeLine('GAMES_WORDS_TRICK', cards.map(nameCard)));
    this.m_words.endTurn();
  }

  /** The showdown: all cards are turned up, the winners take their chips one by one, and the table is cleared. */
  animRoundEnd(): void {
    const seats = this.takenSeats();
    const wins = seats.map((seat) => seat.m_place.m_win).filter((win) => win > 0);
    const isContested = seats.filter((seat) => seat.m_place.isGame()).length > 1;
    const time = isContested ? Math.min(WINNER_TIME, Math.trunc(SHOWDOWN_TIME / wins.length)) : 0;
    this.m_finish_cards = this.m_table.m_table_cards;
    for (const seat of this.m_places_v) seat.keepHand();
    this.addStep(() => this.animBeginRes(wins.reduce((sum, win) => sum + win, 0)));
    this.addStep(this.showAllCards);
    for (const seat of seats) seat.animRoundEnd(time);
    this.addAnimQueue(new CTAnimationDelay(CLEAR_TIME, () => this.clearRound()));
  }

  animBeginRes(all_win: number): void {
    this.setBank(all_win);
    this.m_middle.veilTableCards();
  }

  showAllCards(): void {
    for (const seat of this.takenSeats()) seat.showHand();
    this.m_words.updateNow();
  }

  clearRound(): void {
    for (const seat of this.m_places_v) seat.clearRoundEnd();
    this.clearTableCards();
    this.m_middle.m_deck.reset();
    this.setBank();
    this.setPot();
  }
}
