import { CTBaseConst } from '../../base/CTBaseConst';
import { Button } from '../../overall/elements/controls/Button';
import { CEButtonTimeContent } from '../../overall/elements/controls/CEButtonTimeContent';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVPlayerKeys } from '../../visuals/CVPlayerKeys';
import type { CECardsHand } from '../cards/CECardsHand';
import { CECardTable } from '../cards/CECardTable';
import { CEWinSuit } from '../cards/CEWinSuit';
import { CTCard } from '../cards/CTCard';
import { cardFlight, flyTogether, showing } from '../cards/cardFlights';
import { cardSpot } from '../cards/cardHands';
import { getStringSuit, nameCard } from '../cards/cardNames';
import { dealCards } from '../cards/dealCards';
import { writeCount, writeLine } from '../sdk/tableLines';
import type { CEStoodnoPlace } from './CEStoodnoPlace';
import { CTStoodnoPlace } from './CTStoodnoPlace';
import type { CTStoodnoTable } from './CTStoodnoTable';
import { flyReshuffle } from './flyReshuffle';
import { DEAL, FLIGHT, MAX_COUNT_DECK } from './stoodnoConst';

/** So many cards of the pile are drawn. */
const PILE_SHOWN = 3;
/** Seconds after which a player who has nothing to lay skips the turn. */
const AUTO_SKIP = 3;

/** The screen of a table of 101: deck and pile, the skip button, and the choice of a suit for a queen. */
export class CEStoodnoTable extends CECardTable<CEStoodnoPlace> {
  static readonly TEXT_INFO_TORG = CEWinSuit.TEXT_INFO_TORG;
  static readonly TEXT_BUTTON_SKIP = 'TEXT_BUTTON_SKIP';
  static readonly MAX_COUNT_DECK = MAX_COUNT_DECK;

  /** The pile. */
  m_hand_table!: CECardsHand;
  private m_turn_pass!: CEButtonTimeContent;
  private m_select_suit!: CEWinSuit;
  /** The queen that waits for her suit, or 0. */
  private m_id_gueen = CTCard.CidNone;

  override createParts(): void {
    super.createParts();
    this.m_turn_pass = new CEButtonTimeContent(this.getResInTable('eo_pass'));
    this.m_select_suit = new CEWinSuit(
      this.getResInTable('eo_select_win'),
      'LOBBY_WINDOW_BUTTON_CANCEL',
      this.markAsked,
    );
    if (CTBaseConst.isMobilDevice())
      this.m_select_suit.display()?.setAttribute('transform', 'matrix( 1.6, 0, 0, 1.6, 310, 80)');
    this.m_hand_table = cardSpot(this.getResInTable('eo_card_table'), PILE_SHOWN);
    this.listenTo(this.m_turn_pass, Button.BUTTON_DOWN, this.onPlTurnPass);
    this.listenTo(this.m_select_suit, CTEvent.EVENT_CLICK, this.onClickOrder);
    this.listenElement(this.m_select_suit.display(), CTEvent.EVENT_KEYDOWN, this.onKeySelect);
    this.hidenButtons();
    this.m_deck.setCount(MAX_COUNT_DECK);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_select_suit?.display(), CTEvent.EVENT_KEYDOWN, this.onKeySelect);
    for (const part of [this.m_turn_pass, this.m_select_suit, this.m_hand_table]) part?.destroy();
    super.onDestroy();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.m_select_suit.updateLanguage(this.m_base);
    this.m_turn_pass.label = this.getText(CEStoodnoTable.TEXT_BUTTON_SKIP);
  }

  logicTable(): CTStoodnoTable {
    return this.m_table as CTStoodnoTable;
  }

  /** The sign shows the suit that a queen has asked for. */
  override describeSign(suit: number): string {
    const name = getStringSuit(suit, this.getText);
    return suit > 0 ? this.getText('TEXT_WORDS_SUIT').replace('{suit}', () => name) : '';
  }

  /** Of the pile only the top card counts. */
  protected override describeTrick(): string {
    return writeLine('GAMES_WORDS_TRICK', this.logicTable().m_cards.slice(-1).map(nameCard));
  }

  protected override describeDeck(): string {
    return this.logicTable().m_cards.length > 0 ? writeCount('GAMES_WORDS_DECK', this.m_deck.getCount()) : '';
  }

  override clearGame(): void {
    this.clearRound();
    for (const view of this.joinedPlaces()) view.m_score.clear();
  }

  override clearRound(): void {
    super.clearRound();
    this.m_hand_table.clearCards();
    this.m_deck.setCount(MAX_COUNT_DECK);
  }

  // ---------- what moves ----------

  override animReplace(): void {
    const { m_cards, m_count_deck, m_trump } = this.logicTable();
    for (const view of this.joinedPlaces()) view.animReplace();
    this.m_deck.setCount(m_count_deck);
    this.setTrumps(m_trump);
    this.m_hand_table.setCards(m_cards);
  }

  /** The deal, and behind it the card that opens the pile. */
  override animRoundBegin(): void {
    const { m_cards, m_count_deck } = this.logicTable();
    const views = this.joinedPlaces();
    for (const view of views) view.animRoundBegin();
    const hands = views.map((view) => view.getDealt());
    dealCards(this, this.m_deck, hands, DEAL);
    this.sayDeal();
    const top = m_cards.at(-1);
    if (top === undefined) return;
    const pile = showing(this.m_hand_table, m_cards);
    const build = () => [cardFlight(this, this.m_deck, pile, [CTCard.CidNone, top], FLIGHT)];
    flyTogether(this, build, () => this.m_deck.setCount(m_count_deck));
  }

  /** Called when the logic's pile has only its top card left. */
  animReshuffle(count: number): void {
    flyReshuffle(this, this.m_hand_table, this.m_deck, count, this.logicTable().m_cards[0]);
  }

  override animRoundEnd(): void {
    const { m_trump } = this.logicTable();
    this.addStep(() => this.setTrumps(m_trump));
    this.sayRoundEnd();
  }

  // ---------- the own turn ----------

  /** Without `time` no countdown begins. */
  showTurnOffer(time = true): void {
    this.hidenButtons();
    const own = this.logicTable().getSelfPlace();
    if (!own?.isAction(CTStoodnoPlace.ACTION_SKIP)) return;
    this.m_turn_pass.visible = this.m_turn_pass.enabled = true;
    if (time && own.m_v_turns.length === 0) this.m_turn_pass.startTimer(AUTO_SKIP);
  }

  hidenButtons(): void {
    this.m_turn_pass.visible = this.m_turn_pass.enabled = false;
    this.m_turn_pass.startTimer(0);
  }

  visibleSelect(queen: number): void {
    this.m_id_gueen = queen;
    this.m_select_suit.open();
    // who goes by keys hears the question when the focus comes to its answers
    if (!CVPlayerKeys.m_page.isUsed()) this.m_words.say(this.getText(CEStoodnoTable.TEXT_INFO_TORG));
  }

  closeSelect(): void {
    this.m_id_gueen = CTCard.CidNone;
    this.m_select_suit.close();
  }

  sendSuit(suit: number): void {
    if (this.m_id_gueen > 0) this.logicTable().getSelfPlace()?.sendCard(this.m_id_gueen, suit);
  }

  private onPlTurnPass(): void {
    const own = this.logicTable().getSelfPlace();
    if (own?.isAction(CTStoodnoPlace.ACTION_SKIP)) own.sendSkip();
  }

  private onClickOrder({ context: suit }: CTEvent<number>): void {
    if (suit > 0) this.sendSuit(suit);
    else this.onClickPass();
  }

  private onKeySelect({ key }: KeyboardEvent): void {
    if (key === 'Escape') this.onClickPass();
  }

  /** The player takes the queen back. */
  private onClickPass(): void {
    const own = this.logicTable().getSelfPlace();
    this.closeSelect();
    own?.viewPlace().unlocksHand(own.m_v_turns);
  }
}
