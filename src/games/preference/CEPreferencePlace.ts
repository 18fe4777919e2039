import type { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { CECardChoice } from '../cards/CECardChoice';
import type { ICardEvent } from '../cards/CECardContent';
import { CECardPlace } from '../cards/CECardPlace';
import type { CECardsHand } from '../cards/CECardsHand';
import { playCard, returnCard, showing } from '../cards/cardFlights';
import { cardSpot } from '../cards/cardHands';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CEPreferenceTable } from './CEPreferenceTable';
import { CEPrefSay } from './CEPrefSay';
import type { CTPreferencePlace } from './CTPreferencePlace';
import { CTPreferenceConst as Pref } from './elements/CTPreferenceConst';
import { nameOrder, writeOrder } from './preferenceTexts';
import { standingOrder } from './standingOrder';

/** Milliseconds in which a card flies to the trick. */
const FLIGHT = 200;

/** A seat of a preference table on the screen. In open play the own player picks cards from the partner's hand too. */
export class CEPreferencePlace extends CECardPlace {
  /** The seat's card in the trick. */
  m_card_t!: CECardsHand;
  private m_say!: CEPrefSay;
  /** The mark of the first hand, and the contour of the hand whose card is due. */
  private m_text_info: Element | null = null;
  private m_objpos: Element | null = null;

  override init(place: CTPlaceGame | null): void {
    super.init(place);
    this.m_avatar?.deleteTurnTime();
    const find = (name: string) => this.m_table_v.getResInTable<Element>(`${name}_${this.m_pos}`);
    this.m_hand.setGroup(1);
    this.m_choice = new CECardChoice(this, this.m_hand, this.m_hand.display()?.getAttribute('transform_mob') ?? '');
    this.m_card_t = cardSpot(find('eo_card_h'));
    this.m_say = new CEPrefSay(find('eo_order_set'), find('eo_text_order_txt'), this.getText);
    this.m_text_info = find('eo_text_info');
    this.m_objpos = find('eo_contur_pos');
    for (const mark of [this.m_text_info, this.m_objpos]) CVObject.setDisplayNone(mark);
  }

  override onDestroy(): void {
    for (const part of [this.m_card_t, this.m_say]) part.destroy();
    super.onDestroy();
  }

  override logicPlace(): CTPreferencePlace {
    return this.m_place as CTPreferencePlace;
  }

  viewTable(): CEPreferenceTable {
    return this.m_table_v as CEPreferenceTable;
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.m_say.show();
  }

  override getPlayed(): readonly number[] {
    return this.m_card_t.getCards();
  }

  override getNotes(): string[] {
    const order = nameOrder(standingOrder(this.logicPlace()), this.getText);
    const first = this.logicPlace().m_firsthand ? this.getText('GAMES_PREF_FIRST_HAND') : '';
    return [...[first, order].filter(Boolean), ...super.getNotes()];
  }

  /** The tricks and the mark of the first hand stay as the seat knows them. */
  override clearRound(): void {
    super.clearRound();
    for (const name of ['role', 'aria-label']) this.m_hand.display()?.removeAttribute(name);
    this.m_card_t.clearCards();
    this.setContur(false);
    this.setVisibleOrder(0);
    this.updateFirstHand();
    this.updateScoreRound();
  }

  // ---------- words and numbers ----------

  setContur(show = true): void {
    CVObject.setVisibleD(this.m_objpos, show);
  }

  setVisibleOrder(order: number): void {
    this.m_say.show(order);
  }

  getTextOrder(order: number): string {
    return writeOrder(order, this.getText);
  }

  /** The player has just said so: it stays beside the seat. */
  sayOrder(order: number): void {
    this.setVisibleOrder(order);
    const text = this.getTextOrder(order);
    if (text) this.showSwim(text, false, nameOrder(order, this.getText));
  }

  updateFirstHand(): void {
    CVObject.setVisibleD(this.m_text_info, this.logicPlace().m_firsthand);
  }

  updateScoreRound(): void {
    this.m_score.setRound(this.logicPlace().m_scoreround);
  }

  setScore(score = this.logicPlace().m_score): void {
    this.m_score.setScore(score);
    this.viewTable().m_sheet.setScore(this.m_pos, this.logicPlace(), score);
  }

  // ---------- what moves ----------

  /** Shows the seat as it stands. */
  animReplace(): void {
    const seat = this.logicPlace();
    this.animRoundBegin();
    this.updateHand();
    this.setContur(seat.m_turnhand && seat.logicTable().isPlaying());
    this.setVisibleOrder(standingOrder(seat));
  }

  animRoundBegin(): void {
    this.updateFirstHand();
    this.updateScoreRound();
    this.setScore();
  }

  /** Hands may open now. The seats were read before the state changed, so none has shown its contour yet. */
  animPlayBegin(): void {
    this.animSetHand();
    this.updateFirstHand();
    this.setContur(this.logicPlace().m_turnhand);
  }

  animRoundEnd(): void {
    this.setScore();
  }

  animShowWidow(widow: readonly number[], self: boolean): void {
    this.viewTable().sayTalon(widow);
    this.viewTable().m_talon.animShowWidow(this, widow, self);
    this.animSetHand();
  }

  animPulling(): void {
    const seat = this.logicPlace();
    this.viewTable().m_talon.animPulling(this, seat.m_cards, seat.isSelfUID());
    this.animSetHand();
  }

  animTurnCards(card: number): void {
    this.sayCards([card]);
    playCard(this.m_table_v, this.m_hand, showing(this.m_card_t, [card]), card, FLIGHT);
  }

  /** The hand then shows `cards`. */
  animReturnCard(card: number, cards: readonly number[]): void {
    returnCard(this.m_table_v, this.m_card_t, this.m_hand, card, cards, FLIGHT);
  }

  // ---------- the own turn ----------

  showTurnOffer(): void {
    const table = this.viewTable();
    if (table.logicTable().m_gstate === Pref.GAME_STAT_PULLING) this.addOfferStep(() => table.m_talon.setPulling(this));
  }

  /** Who listens hears that a card of this hand is due, and with the focus on a card whose it is. */
  sayPlayedFor(): void {
    const { m_nick } = this.logicPlace();
    this.m_hand.display()?.setAttribute('role', 'group');
    this.m_hand.display()?.setAttribute('aria-label', m_nick);
    this.m_table_v.m_words.say(this.getText('GAMES_PREF_WORDS_OTHER').replace('{name}', () => m_nick));
  }

  override onCloseOffer(): void {
    this.viewTable().closeControls();
  }

  protected onClickHand({ context }: CTEvent<ICardEvent>): void {
    if (!this.m_choice.press(context.id)) return;
    const table = this.viewTable();
    const { m_gstate } = table.logicTable();
    if (m_gstate === Pref.GAME_STAT_PULLING) table.m_talon.discard(context);
    else if (m_gstate === Pref.GAME_STAT_PLAY) table.playOwnCard(this, context.id);
  }
}
