import type { CTEvent } from '../../overall/events/CTEvent';
import type { ICardEvent } from '../cards/CECardContent';
import { CECardPlace } from '../cards/CECardPlace';
import { CTCard } from '../cards/CTCard';
import { playCard, showing } from '../cards/cardFlights';
import { getStringSuit, nameCard, nameCards } from '../cards/cardNames';
import { dealCards } from '../cards/dealCards';
import type { CEStoodnoTable } from './CEStoodnoTable';
import { CTStoodnoPlace } from './CTStoodnoPlace';
import { withoutCards } from './planDraw';
import { DEAL, FLIGHT } from './stoodnoConst';

/** A seat of a table of 101 on the screen: the cards that it lays and draws, and its notices. */
export class CEStoodnoPlace extends CECardPlace {
  static readonly TEXT_INFO_101 = 'TEXT_INFO_101';
  /** "{suit}" is the suit of the queen, "{count}" what she takes off the score. */
  static readonly TEXT_INFO_SUBS = 'TEXT_INFO_SUBS';

  override logicPlace(): CTStoodnoPlace {
    return this.m_place as CTStoodnoPlace;
  }

  viewTable(): CEStoodnoTable {
    return this.m_table_v as CEStoodnoTable;
  }

  /** The seat had exactly 101. */
  showStruck(): void {
    this.showSwim(this.getText(CEStoodnoPlace.TEXT_INFO_101), true);
  }

  /** The seat has gone out with this queen. */
  showBonus(card: number, count: number): void {
    const suit = getStringSuit(CTCard.getSuit(card), this.getText);
    const text = this.getText(CEStoodnoPlace.TEXT_INFO_SUBS);
    this.showSwim(text.replace('{suit}', suit).replace('{count}', String(count)), true);
  }

  saySkip(): void {
    this.say(this.getText('TEXT_WORDS_SKIP'));
  }

  /** What is left in the hand has counted. */
  override getResult(): string[] {
    return [...nameCards(this.m_hand.getCards()), ...super.getResult()];
  }

  // ---------- what moves ----------

  /** Shows the seat as it stands. */
  animReplace(): void {
    this.updateHand();
    if (this.logicPlace().logicTable().isGameRun()) this.updateScore();
  }

  animRoundBegin(): void {
    this.updateScore();
  }

  /** Called when the card lies on the logic's pile. */
  animTurnCards(card: number, suit: number): void {
    const table = this.viewTable();
    const { m_cards, m_cards_add } = this.logicPlace();
    const named = table.describeSign(suit);
    this.say([nameCard(card), ...(named ? [named] : [])].join('. '));
    table.m_words.endTurn();
    playCard(table, this.m_hand, showing(table.m_hand_table, table.logicTable().m_cards), card, FLIGHT);
    this.animSetHand(withoutCards(m_cards, m_cards_add));
    table.addStep(() => table.setTrumps(suit));
  }

  animAddDealCards(): void {
    const { m_cards, m_cards_add } = this.logicPlace();
    if (m_cards_add.length === 0) return;
    this.sayDrawn(m_cards_add);
    const { first, second, reshuffled } = this.logicPlace().logicTable().takeDraw(m_cards_add);
    this.animDraw(first, withoutCards(m_cards, second));
    if (reshuffled > 0) this.viewTable().animReshuffle(reshuffled);
    this.animDraw(second, m_cards);
  }

  private animDraw(drawn: readonly number[], hand: readonly number[]): void {
    if (drawn.length === 0) return;
    const table = this.viewTable();
    dealCards(table, table.m_deck, [{ m_hand: this.m_hand, m_cards: drawn }], { ...DEAL, add: true });
    this.animSetHand(hand);
  }

  /** The hand is shown to all. */
  animRoundEnd(): void {
    this.updateScore();
    this.animSetHand();
  }

  // ---------- the own turn ----------

  showTurnOffer(): void {
    const seat = this.logicPlace();
    if (seat.isAction(CTStoodnoPlace.ACTION_SETCARD)) this.addOfferStep(() => this.unlocksHand(seat.m_v_turns));
  }

  override unlocksHand(ids: readonly number[] | null = null): void {
    this.m_choice.open(ids);
    this.setHandMax();
  }

  override onCloseOffer(): void {
    this.locksHand();
    this.viewTable().hidenButtons();
    this.viewTable().closeSelect();
  }

  /** A queen asks for her suit at the first tap: that window can still be cancelled. */
  protected override onClickHand({ context: { id } }: CTEvent<ICardEvent>): void {
    if (!this.logicPlace().isSelfUID()) return;
    if (CTCard.getRang(id) === CTCard.CrQueen) {
      this.locksHand();
      this.m_hand.blackCards([id]);
      this.viewTable().visibleSelect(id);
    } else if (this.m_choice.press(id)) this.logicPlace().sendCard(id);
  }
}
