import type { CTEvent } from '../../overall/events/CTEvent';
import type { ICardEvent } from '../cards/CECardContent';
import { CECardPlace } from '../cards/CECardPlace';
import { CECardsHand } from '../cards/CECardsHand';
import { cardFlight, faceIn, flyTogether, playCard, showing } from '../cards/cardFlights';
import { cardSpot } from '../cards/cardHands';
import { getStringSuit, nameCard } from '../cards/cardNames';
import type { TScoreRow } from '../sdk/CEPlaceGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import { CEDebertzTable } from './CEDebertzTable';
import { CTDebertzPlace } from './CTDebertzPlace';
import { CTDebertzTable } from './CTDebertzTable';
import { getstringCard } from './debertzTexts';

/** Milliseconds in which a card flies to the trick, and each way of the exchange. */
const FLIGHT = 200;
const EXCHANGE = 300;

/** A seat of a debertz table on the screen: hand, played card, points, role and combinations. */
export class CEDebertzPlace extends CECardPlace {
  static readonly TEXT_PLAY_GAME = 'TEXT_PLAY_GAME';
  static readonly TEXT_PLAY_VIST = 'TEXT_PLAY_VIST';
  static readonly TEXT_COMB_BELLA = 'TEXT_COMB_BELLA';
  /** A fifty and a tierce whose height is not told. */
  static readonly TEXT_COMB_BERC = 'TEXT_COMB_BERC';
  static readonly TEXT_COMB_TREC = 'TEXT_COMB_TREC';
  /** The name of the top card follows these directly. */
  static readonly TEXT_COMB_BERC_FROM = 'TEXT_COMB_BERC_FROM';
  static readonly TEXT_COMB_TREC_FROM = 'TEXT_COMB_TREC_FROM';

  /** The seat's card in the trick. */
  m_hand_turn!: CECardsHand;
  protected override readonly m_ranks = CECardsHand.VECTOR_SORT_RANG_TYPE2;
  private m_text_info: Element | null = null;
  private m_text_combs: Element | null = null;
  /** The combinations that those who listen know of. */
  private m_told: readonly string[] = [];

  override init(place: CTPlaceGame | null): void {
    super.init(place);
    const find = (name: string) => this.m_table_v.getResInTable<Element>(`${name}_${this.m_pos}`);
    this.m_hand_turn = cardSpot(find('eo_card_h'));
    this.m_text_info = find('eo_stat');
    this.m_text_combs = find('eo_combs');
  }

  override onDestroy(): void {
    this.m_hand_turn.destroy();
    super.onDestroy();
  }

  override logicPlace(): CTDebertzPlace {
    return this.m_place as CTDebertzPlace;
  }

  viewTable(): CEDebertzTable {
    return this.m_table_v as CEDebertzTable;
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.updateWords();
  }

  override clearRound(): void {
    super.clearRound();
    this.m_hand_turn.clearCards();
    this.updateScoreRound();
    this.m_text_info?.replaceChildren();
    this.m_text_combs?.replaceChildren();
  }

  override getPlayed(): readonly number[] {
    return this.m_hand_turn.getCards();
  }

  override getNotes(): string[] {
    const role = this.m_text_info?.textContent;
    return [...(role ? [role] : []), ...this.describeCombs(), ...super.getNotes()];
  }

  override getObjDataScore(): TScoreRow {
    return { ...super.getObjDataScore(), baid: String(this.logicPlace().m_bd) };
  }

  // ---------- words and numbers ----------

  showFine(text: string): void {
    this.showSwim(text, true);
  }

  showActionSuit(suit: number): void {
    const key = suit > 0 ? CEDebertzTable.TEXT_SET_SUIT : CEDebertzTable.TEXT_PLAY_PASS;
    this.showSwim(this.getText(key).replace('{suit}', getStringSuit(suit, this.getText)));
  }

  showActionReplace7(): void {
    this.showSwim(this.getText(CEDebertzTable.TEXT_PLAY_REPLACE7));
  }

  updateStat(): void {
    const { m_stat } = this.logicPlace();
    const key = m_stat === 'game' ? CEDebertzPlace.TEXT_PLAY_GAME : CEDebertzPlace.TEXT_PLAY_VIST;
    this.m_text_info?.replaceChildren(m_stat === 'game' || m_stat === 'vist' ? this.getText(key) : '');
  }

  setCombs(fifty: readonly number[], tres: readonly number[], bella = false): void {
    const write = (card: number, key: string, from: string): string =>
      card > 0 ? this.getText(from) + getstringCard(card, this.getText) : this.getText(key);
    const words = [
      ...fifty.map((card) => write(card, CEDebertzPlace.TEXT_COMB_BERC, CEDebertzPlace.TEXT_COMB_BERC_FROM)),
      ...tres.map((card) => write(card, CEDebertzPlace.TEXT_COMB_TREC, CEDebertzPlace.TEXT_COMB_TREC_FROM)),
      ...(bella ? [this.getText(CEDebertzPlace.TEXT_COMB_BELLA)] : []),
    ];
    this.m_text_combs?.replaceChildren(words.join(', '));
  }

  /** The same in words: "tierce +20, 10 of clubs". */
  private describeCombs(): string[] {
    const { m_comb_fifty, m_comb_tres, m_bella } = this.logicPlace();
    const write = (key: string) => (card: number) =>
      [this.getText(key), ...(card > 0 ? [nameCard(card)] : [])].join(', ');
    return [
      ...m_comb_fifty.map(write(CEDebertzPlace.TEXT_COMB_BERC)),
      ...m_comb_tres.map(write(CEDebertzPlace.TEXT_COMB_TREC)),
      ...(m_bella ? [this.getText(CEDebertzPlace.TEXT_COMB_BELLA)] : []),
    ];
  }

  /** Those who listen hear what the seat shows for the first time. */
  sayCombs(): void {
    const combs = this.describeCombs();
    const news = combs.filter((one) => !this.m_told.includes(one));
    if (news.length > 0) this.say(news.join(', '), true);
    this.m_told = combs;
  }

  private updateWords(): void {
    const { m_comb_fifty, m_comb_tres, m_bella } = this.logicPlace();
    this.updateStat();
    this.setCombs(m_comb_fifty, m_comb_tres, m_bella);
  }

  updateScoreRound(): void {
    this.m_score.setRound(this.logicPlace().m_vsat, this.logicPlace().m_scoreround);
  }

  // ---------- what moves ----------

  /** Shows the seat as it stands. */
  animReplace(): void {
    this.updateScoreRound();
    this.updateWords();
    this.m_told = this.describeCombs();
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

  /** Behind all that moves, the seat shows the tricks and points that it has now. */
  animScoreRound(): void {
    const { m_vsat, m_scoreround } = this.logicPlace();
    this.m_table_v.addStep(() => this.m_score.setRound(m_vsat, m_scoreround));
  }

  animTurnCards(card: number, bella: boolean): void {
    this.viewTable().setTextInfo(bella ? () => this.getText(CEDebertzPlace.TEXT_COMB_BELLA) : null);
    if (bella) this.animScoreRound();
    this.sayCards([card]);
    playCard(this.m_table_v, this.m_hand, showing(this.m_hand_turn, [card]), card, FLIGHT);
    this.animSetHand();
  }

  /** Called while the table still knows the former open card. */
  animReplace7(seven: number): void {
    const table = this.viewTable();
    const { m_card_open: open } = table.logicTable();
    const spot = table.m_replace_got;
    playCard(table, this.m_hand, showing(spot, [seven]), seven, EXCHANGE, () => this.setNewOpenCard(seven, open));
    flyTogether(table, () => [cardFlight(table, spot, this.m_hand, [open, faceIn(this.m_hand, open)], EXCHANGE)]);
    this.animSetHand();
  }

  private setNewOpenCard(card7: number, card_open: number): void {
    this.viewTable().m_deck.setTrump(card7);
    this.viewTable().m_replace_got.setCards([card_open]);
  }

  // ---------- the own turn ----------

  showTurnOffer(): void {
    const { m_v_turns } = this.logicPlace();
    this.addOfferStep(() => this.unlocksHand(m_v_turns));
  }

  override onCloseOffer(): void {
    this.locksHand();
    this.viewTable().hidenButtons();
    this.viewTable().closeSelect();
  }

  protected override onClickHand({ context: { id } }: CTEvent<ICardEvent>): void {
    const seat = this.logicPlace();
    if (!seat.isSelfUID() || !this.m_choice.press(id)) return;
    if (seat.logicTable().m_gstate === CTDebertzTable.GAMES_STATE_DRAWING)
      seat.sendAction(CTDebertzPlace.STATE_SETCARD, id);
  }
}
