import type { CTEvent } from '../../overall/events/CTEvent';
import type { ICardEvent } from '../cards/CECardContent';
import { CECardPlace } from '../cards/CECardPlace';
import { CECardsHand } from '../cards/CECardsHand';
import { moveCards } from '../cards/cardFlights';
import { nameCards } from '../cards/cardNames';
import type { CEBkozelTable } from './CEBkozelTable';
import { CTBkozelPlace } from './CTBkozelPlace';

/** Milliseconds in which a play flies to the table. */
const FLIGHT = 500;
/** Seconds after which a complete choice plays itself; longer when the last click has pushed another card out. */
const AUTO_TURN = 1;
const AUTO_TURN_CHANGED = 2;

/** A seat of a Bura table on the screen. The own one keeps the raised cards to what the offer allows. */
export class CEBkozelPlace extends CECardPlace {
  protected override readonly m_ranks = CECardsHand.VECTOR_SORT_RANG_TYPE2;

  override logicPlace(): CTBkozelPlace {
    return this.m_place as CTBkozelPlace;
  }

  viewTable(): CEBkozelTable {
    return this.m_table_v as CEBkozelTable;
  }

  override clearRound(): void {
    super.clearRound();
    this.m_score.setRound(0);
  }

  updateScoreRound(): void {
    this.m_score.setRound(this.logicPlace().m_vsat, this.logicPlace().m_scoreround);
  }

  // ---------- what moves ----------

  /** Shows the seat as it stands. */
  animReplace(): void {
    this.updateScoreRound();
    this.updateHand();
    if (this.logicPlace().logicTable().isGameRun()) this.updateScore();
  }

  animRoundBegin(): void {
    this.updateScoreRound();
    this.updateScore();
  }

  animRoundEnd(): void {
    this.updateScore();
  }

  /** `cards` leave the hand and land as `faces`. Of a trick only the best play so far is bright. */
  animTurnCards(cards: readonly number[], isBeating: boolean, code: number, faces: readonly number[]): void {
    const table = this.viewTable();
    const index = table.logicTable().m_cur_hand;
    const spot = table.getHendTurn(index);
    const comb = table.getLabelComb(code);
    this.say([...(comb ? [this.getText(comb)] : []), ...nameCards(faces)].join(', '));
    table.addStep(() => {
      spot.clearCards();
      if (isBeating) table.blackCardsTable(index);
      if (code > 0) table.showComb(code);
      if (cards.length > 0) table.startSoundStr('lib_card_go');
    });
    moveCards(table, this.m_hand, spot, cards, faces, FLIGHT, () => spot.setBlack(!isBeating));
  }

  // ---------- the own turn ----------

  showTurnOffer(): void {
    if (this.logicPlace().isChoosing()) this.addOfferStep(this.unlocksHand);
  }

  override unlocksHand(): void {
    this.m_choice.open(null, true);
    this.m_choice.allowLarge();
    this.setHandMax();
    // not before the cards, or the focus would stop at the button on its way to them
    this.viewTable().showChoice(this.logicPlace().findPlay(this.m_hand.getSetCards()).length > 0, 0);
  }

  override onCloseOffer(): void {
    this.locksHand();
    this.viewTable().hidenButtons();
  }

  /** The hand has already raised or lowered the card. */
  protected override onClickHand({ context: { id } }: CTEvent<ICardEvent>): void {
    const seat = this.logicPlace();
    if (!seat.isSelfUID() || !seat.isChoosing()) return;
    const seconds = seat.m_state === CTBkozelPlace.STATE_TURN ? this.fitLead(id) : this.fitAnswer(id);
    this.viewTable().showChoice(seat.findPlay(this.m_hand.getSetCards()).length > 0, seconds);
  }

  /** Lowers the cards that cannot be led with this one. Gives the seconds of the countdown, 0 for none. */
  private fitLead(card: number): number {
    const chosen = this.m_hand.getSetCards();
    if (!chosen.includes(card)) return 0;
    const group = this.logicPlace().m_v_turns.find((cards) => cards.length > 1 && cards.includes(card));
    const strangers = chosen.filter((id) => id !== card && !group?.includes(id));
    this.m_hand.unsetShiftCards(strangers);
    return !group || (strangers.length === 0 && chosen.length === group.length) ? AUTO_TURN : 0;
  }

  /** Lowers the cards that are too many, from the left. Gives the seconds as `fitLead` does. */
  private fitAnswer(card: number): number {
    const chosen = this.m_hand.getSetCards();
    const spare = chosen.length - this.logicPlace().m_ctadd;
    if (spare < 0 || chosen.length === 0) return 0;
    this.m_hand.unsetShiftCards(chosen.filter((id) => id !== card).slice(0, spare));
    return spare > 0 ? AUTO_TURN_CHANGED : AUTO_TURN;
  }
}
