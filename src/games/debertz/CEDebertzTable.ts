import { CTBaseConst } from '../../base/CTBaseConst';
import { Button } from '../../overall/elements/controls/Button';
import { CEButtonTimeContent } from '../../overall/elements/controls/CEButtonTimeContent';
import type { TScoreColumn } from '../../overall/elements/tables/CEWinGameScore';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTFunStat } from '../../overall/object/CTFunStat';
import { writeText } from '../../visuals/writePart';
import type { CECardsHand } from '../cards/CECardsHand';
import { CECardTable } from '../cards/CECardTable';
import { CEWinSuit } from '../cards/CEWinSuit';
import { CTCard } from '../cards/CTCard';
import { cardFlight, flyTogether, showing } from '../cards/cardFlights';
import { cardSpot, layTrick } from '../cards/cardHands';
import { nameCard } from '../cards/cardNames';
import { collectTrick } from '../cards/collectTrick';
import { dealCards, resetDeck, turnTrump } from '../cards/dealCards';
import type { CEDebertzPlace } from './CEDebertzPlace';
import { CTDebertzPlace } from './CTDebertzPlace';
import { CTDebertzTable } from './CTDebertzTable';
import { writeHint } from './debertzTexts';

/** Cards of the pack, and of a seat after the first deal and after the second. */
const PACK = 32;
const FIRST_CARDS = 6;
const ALL_CARDS = 9;
// Milliseconds.
const DEAL = { flight: 400, delay: 150, count: 3 };
const TRICK = { pause: 600, time: 300 };
const FRESH_FLIGHT = 300;
/** Seconds after which a player without the seven declines the exchange. */
const DECLINE = 5;

/** The screen of a debertz table: deck, open and fresh card, trumps, and the two questions before the first trick. */
export class CEDebertzTable extends CECardTable<CEDebertzPlace> {
  /** The condition of a table with fines. */
  static readonly CONVENTION_FINE = 'fineb';
  static readonly TEXT_BUTTON_REPLACE7 = 'TEXT_BUTTON_REPLACE7';
  static readonly TEXT_PLAY_PASS = 'TEXT_PLAY_PASS';
  static readonly TEXT_SCORE_BAID = 'TEXT_SCORE_BAID';
  /** "{suit}" is the suit's name. */
  static readonly TEXT_SET_SUIT = 'TEXT_SET_SUIT';
  static readonly TEXT_PLAY_REPLACE7 = 'TEXT_PLAY_REPLACE7';

  private m_turn_replace7!: Button;
  private m_turn_no_replace7!: CEButtonTimeContent;
  private m_hint: Element | null = null;
  private m_select_win!: CEWinSuit;
  /** Where the seven and the open card change places. */
  m_replace_got!: CECardsHand;
  m_hand_fres!: CECardsHand;
  private m_is_fine = false;

  override createParts(): void {
    super.createParts();
    this.m_turn_replace7 = new Button(this.getResInTable('eo_game_replace7'));
    this.m_turn_no_replace7 = new CEButtonTimeContent(this.getResInTable('eo_game_norepl7'));
    this.m_hint = this.getResInTable('eo_text_hint');
    this.m_select_win = new CEWinSuit(
      this.getResInTable('eo_select_win'),
      CEDebertzTable.TEXT_PLAY_PASS,
      this.markAsked,
    );
    if (CTBaseConst.isMobilDevice())
      this.m_select_win.display()?.setAttribute('transform', 'matrix( 1.7, 0, 0, 1.7, 310, 90)');
    this.m_replace_got = cardSpot(this.getResInTable('eo_replace_goto'));
    this.m_hand_fres = cardSpot(this.getResInTable('eo_card_fres'));
    this.m_is_fine =
      CTFunStat.parseIntDef(this.m_table.getConvention().m_object.get(CEDebertzTable.CONVENTION_FINE)) > 0;
    this.listenTo(this.m_turn_replace7, Button.BUTTON_DOWN, this.onReplace);
    this.listenTo(this.m_turn_no_replace7, Button.BUTTON_DOWN, this.onNoReplace);
    this.listenTo(this.m_select_win, CTEvent.EVENT_CLICK, this.onClickOrder);
    this.m_deck.init(PACK, PACK);
    this.hidenButtons();
  }

  override onDestroy(): void {
    const controls = [this.m_turn_replace7, this.m_turn_no_replace7, this.m_select_win];
    const parts = [this.m_replace_got, this.m_hand_fres];
    for (const part of [...controls, ...parts]) part?.destroy();
    super.onDestroy();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.m_select_win.updateLanguage(this.m_base);
    this.m_turn_replace7.label = this.getText(CEDebertzTable.TEXT_BUTTON_REPLACE7);
    this.m_turn_no_replace7.label = this.getText('LOBBY_WINDOW_BUTTON_NO');
    this.updateHint();
  }

  override createColumsScoreGame(): TScoreColumn[] {
    const [name, score] = super.createColumsScoreGame();
    const baid = { code: 'baid', name: this.getText(CEDebertzTable.TEXT_SCORE_BAID) };
    return this.m_is_fine ? [name, baid, score] : [name, score];
  }

  logicTable(): CTDebertzTable {
    return this.m_table as CTDebertzTable;
  }

  override clearRound(): void {
    super.clearRound();
    this.m_deck.setCount(PACK);
    this.m_replace_got.clearCards();
    this.m_hand_fres.clearCards();
    this.updateHint();
    this.closeSelect();
    this.hidenButtons();
  }

  /** Under the deck lies the card whose suit is offered as trumps. */
  protected override describeMiddle(): string[] {
    const { m_card_open, m_card_fres } = this.logicTable();
    return [
      this.describeCard('TEXT_WORDS_OPEN', m_card_open),
      this.describeCard('TEXT_WORDS_FRES', m_card_fres),
      ...super.describeMiddle(),
    ];
  }

  private describeCard(key: string, card: number): string {
    return card > 0 ? this.getText(key).replace('{card}', () => nameCard(card)) : '';
  }

  updateHint(): void {
    const hint = writeHint(this.logicTable(), this.getText);
    writeText(this.m_hint, hint);
  }

  // ---------- what moves ----------

  override animReplace(): void {
    const { m_gstate, m_trump, m_card_open, m_card_fres, m_cards } = this.logicTable();
    const seats = this.logicTable().logicPlaces();
    const isPlay = m_gstate === CTDebertzTable.GAMES_STATE_DRAWING || m_gstate === CTDebertzTable.GAMES_STATE_VOTING;
    const isReplace = m_gstate === CTDebertzTable.GAMES_STATE_REPLACE;
    for (const view of this.joinedPlaces()) view.animReplace();
    resetDeck(this.m_deck, PACK);
    const dealt = isPlay ? ALL_CARDS * seats.length : this.countDealt();
    if (dealt !== null) {
      this.m_deck.setCount(PACK - dealt - 1);
      this.m_deck.setTrump(m_card_open);
    }
    this.setTrumps(isPlay || isReplace ? m_trump : 0);
    this.m_hand_fres.setCards(isPlay || (isReplace && m_card_fres > 0) ? [m_card_fres] : []);
    const spots = seats.map((seat) => seat.viewPlace().m_hand_turn);
    layTrick(spots, isPlay ? m_cards : [], seats.find((seat) => seat.m_turn)?.getId() ?? 1);
    this.updateHint();
  }

  /** The cards in all hands before the first trick; null while nothing is dealt. */
  private countDealt(): number | null {
    const { m_gstate } = this.logicTable();
    const seats = this.logicTable().logicPlaces();
    if (m_gstate === CTDebertzTable.GAMES_STATE_TRUMP) return FIRST_CARDS * seats.length;
    return m_gstate === CTDebertzTable.GAMES_STATE_REPLACE ? seats.flatMap((seat) => seat.m_cards).length : null;
  }

  /** The first deal, and the open card behind it. */
  override animRoundBegin(): void {
    const views = this.joinedPlaces();
    resetDeck(this.m_deck, PACK);
    for (const view of views) view.animRoundBegin();
    const hands = views.map((view) => view.getDealt());
    dealCards(this, this.m_deck, hands, DEAL);
    turnTrump(this, this.m_deck, this.logicTable().m_card_open);
    this.sayDeal();
    this.updateHint();
  }

  /** The second deal, and the fresh card behind it. */
  animAddDealPlaceCards(): void {
    const { m_deal, m_card_fres, m_trump } = this.logicTable();
    if (!m_deal?.length) return;
    this.setTrumps(m_trump);
    this.dealMore(this.joinedPlaces(), m_deal, DEAL);
    const spot = showing(this.m_hand_fres, [m_card_fres]);
    flyTogether(this, () => [cardFlight(this, this.m_deck, spot, [CTCard.CidNone, m_card_fres], FRESH_FLIGHT)]);
    this.sayDealtMore(m_deal);
    this.m_words.say(this.describeCard('TEXT_WORDS_FRES', m_card_fres));
    this.m_words.endTurn(); // who has named trumps may lead too
  }

  /** The trick goes to its taker. Then every seat shows its points: runs count from the first trick on, whoever takes it. */
  animSetBank(): void {
    const taker = this.logicTable().findPlaceBank();
    if (!taker) return;
    const views = this.joinedPlaces();
    const spots = views.map((view) => view.m_hand_turn);
    collectTrick(this, spots, taker.viewPlace().m_score, TRICK);
    for (const view of views) view.animScoreRound();
  }

  override animRoundEnd(): void {
    this.setTrumps(this.logicTable().m_trump);
    this.updateHint();
    this.sayRoundEnd();
  }

  override animGameEnd(): void {
    super.animGameEnd();
    this.updateHint();
  }

  // ---------- trumps and the seven ----------

  visibleSelect(suits: readonly number[]): void {
    this.m_select_win.open(suits);
  }

  closeSelect(): void {
    this.m_select_win.close();
  }

  /** Everybody is asked for the exchange, so that nobody learns who holds the seven. `repl7`: the own seat does. */
  showTurnOffer(repl7: boolean): void {
    this.hidenButtons();
    const own = this.logicTable().getSelfPlace();
    const isAsked = this.logicTable().m_gstate === CTDebertzTable.GAMES_STATE_REPLACE;
    if (!isAsked || !own?.isAction(CTDebertzPlace.STATE_REPLACE)) return;
    this.m_turn_replace7.visible = this.m_turn_no_replace7.visible = this.m_turn_no_replace7.enabled = true;
    this.m_turn_replace7.enabled = repl7;
    if (!repl7 && !own.isOfferAgain()) this.m_turn_no_replace7.startTimer(DECLINE);
  }

  hidenButtons(): void {
    for (const button of [this.m_turn_replace7, this.m_turn_no_replace7]) button.visible = button.enabled = false;
    this.m_turn_no_replace7.startTimer(0);
  }

  /** 0 passes. */
  sendSuit(suit: number): void {
    this.logicTable().getSelfPlace()?.sendAction(CTDebertzPlace.STATE_SUIT, suit);
  }

  private onClickOrder({ context: suit }: CTEvent<number>): void {
    this.sendSuit(suit);
  }

  private onReplace(): void {
    const suit = CTCard.getSuit(this.logicTable().m_card_open);
    this.logicTable()
      .getSelfPlace()
      ?.sendAction(CTDebertzPlace.STATE_REPLACE, CTCard.Cr7 + CTCard.CrCount * (suit - 1));
  }

  private onNoReplace(): void {
    this.logicTable().getSelfPlace()?.sendAction(CTDebertzPlace.STATE_REPLACE, 0);
  }
}
