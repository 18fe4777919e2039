import type { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { CECardChoice } from '../cards/CECardChoice';
import type { ICardEvent } from '../cards/CECardContent';
import { CECardPlace } from '../cards/CECardPlace';
import { CECardsHand } from '../cards/CECardsHand';
import { playCard, returnCard, showing } from '../cards/cardFlights';
import { cardSpot } from '../cards/cardHands';
import { nameCard } from '../cards/cardNames';
import type { IFlightTarget } from '../sdk/anim/IFlight';
import type { TScoreRow } from '../sdk/CEPlaceGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import { CETalonExchange } from './CETalonExchange';
import type { CEThousandTable } from './CEThousandTable';
import { GAMES_STATE_PLAY, GAMES_STATE_TALON, NO_ORDER } from './CTThousandConst';
import type { CTThousandPlace } from './CTThousandPlace';

/** Milliseconds in which a card flies to the trick: a reported one, and one that the player has pressed. */
const FLIGHT = 200;
const OWN_FLIGHT = 400;

/** A seat of a thousand table on the screen: hand, played card, bid, points, and the signs of dealer and barrel. */
export class CEThousandPlace extends CECardPlace {
  protected override readonly m_ranks = CECardsHand.VECTOR_SORT_RANG_TYPE2;
  protected override readonly m_large = CECardChoice.LARGE;
  /** The seat's card in the trick. */
  m_card_t!: CECardsHand;
  private m_exchange!: CETalonExchange;
  private m_text_info: Element | null = null;
  private m_text_order: Element | null = null;
  /** The outline of a seat that the table's message is about. */
  private m_objpos: Element | null = null;
  private m_eo_bochka: Element | null = null;
  private m_cur_order = NO_ORDER;
  /** The card that the player has played and the server has not reported yet, and the hand that held it. */
  private m_flown: { readonly card: number; readonly hand: readonly number[] } | null = null;

  override init(place: CTPlaceGame | null): void {
    super.init(place);
    const find = (name: string) => this.m_table_v.getResInTable<Element>(`${name}_${this.m_pos}`);
    this.m_hand.setGroup(1);
    this.m_card_t = cardSpot(find('eo_card_h'));
    this.m_text_info = find('eo_text_info');
    this.m_text_order = find('eo_text_order_txt');
    this.m_objpos = find('eo_contur_pos');
    this.m_eo_bochka = find('eo_bochka');
  }

  /** The table makes its talon after its seats. */
  initExchange(widow: CECardsHand): void {
    this.m_exchange = new CETalonExchange(this, this.m_choice, widow);
  }

  override onDestroy(): void {
    for (const part of [this.m_exchange, this.m_card_t]) part?.destroy();
    super.onDestroy();
  }

  override logicPlace(): CTThousandPlace {
    return this.m_place as CTThousandPlace;
  }

  viewTable(): CEThousandTable {
    return this.m_table_v as CEThousandTable;
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.setVisibleOrder(this.m_cur_order);
  }

  override onGameBegin(): void {
    if (this.isGame()) this.m_score.setScore(0);
  }

  override getObjDataScore(): TScoreRow {
    const { m_palki, m_cboch } = this.logicPlace();
    return { ...super.getObjDataScore(), palki: String(m_palki), bochki: String(m_cboch) };
  }

  override getPlayed(): readonly number[] {
    return this.m_card_t.getCards();
  }

  override getNotes(): string[] {
    const { m_diller, m_bochka } = this.logicPlace();
    const signs = [m_diller && 'GAMES_TH_DILLER', m_bochka && 'GAMES_TH_ON_BOCH'].filter((key) => key !== false);
    const order = this.m_cur_order > 0 ? `${this.getText('GAMES_TH_S_ORDER')} ` : '';
    const words = [...signs.map(this.getText), order + (this.m_text_order?.textContent ?? '')];
    return [...words.filter(Boolean), ...super.getNotes()];
  }

  override clearRound(): void {
    super.clearRound();
    this.m_flown = null;
    this.m_exchange.clear();
    this.m_card_t.clearCards();
    this.m_score.setRound(0);
    this.setVisibleOrder(NO_ORDER);
    for (const sign of [this.m_text_info, this.m_objpos, this.m_eo_bochka]) CVObject.setVisibleD(sign, false);
  }

  // ---------- signs and numbers ----------

  setVisibleOrder(order: number): void {
    this.m_cur_order = order;
    const text = order === 0 ? this.getText('GAMES_TH_PASS') : String(order);
    this.m_text_order?.replaceChildren(order < 0 ? '' : text);
  }

  /** A bid that the player has just made. */
  showBid(order: number, bid: number): void {
    this.setVisibleOrder(order);
    this.say(bid > 0 ? String(bid) : this.getText('GAMES_TH_PASS'));
  }

  private updateSigns(): void {
    const { m_diller, m_bochka, m_order, m_vsat, m_scoreround } = this.logicPlace();
    CVObject.setVisibleD(this.m_text_info, m_diller);
    CVObject.setVisibleD(this.m_eo_bochka, m_bochka);
    this.setVisibleOrder(m_order);
    this.m_score.setRound(m_vsat, m_scoreround);
  }

  /** The table's message, with this seat outlined. */
  private announce(key: string): void {
    this.viewTable().setMessage(key, this);
    CVObject.setVisibleD(this.m_objpos, true);
  }

  endMessage(): void {
    CVObject.setVisibleD(this.m_objpos, false);
  }

  // ---------- what the server reports ----------

  /** Shows the seat as it stands. */
  animReplace(): void {
    this.clearRound();
    if (!this.isGame()) return;
    this.updateSigns();
    this.updateHand();
    if (this.logicPlace().logicTable().isGameRun()) this.updateScore();
  }

  animRoundBegin(): void {
    this.updateSigns();
    this.updateScore();
  }

  animShowWidow(widow: readonly number[], self: boolean): void {
    this.viewTable().sayTalon(widow);
    this.m_exchange.animShowWidow(widow, self);
  }

  animPulling(c1: number, c2: number): void {
    this.m_exchange.animPulling(c1, c2);
  }

  /** Where a passed card lands. In the own hand it stands out until the first turn. */
  getReceiver(): IFlightTarget {
    const { m_cards } = this.logicPlace();
    const isOwn = this.logicPlace().isSelfUID();
    const flyIn = (card: number): void => {
      this.m_hand.setCards(m_cards);
      if (!isOwn) return;
      this.m_hand.raiseCards([card]);
      this.say(
        this.getText('GAMES_TH_RECEIVED').replace('{value}', () => nameCard(card)),
        true,
      );
    };
    return { getLanding: (card) => this.m_hand.getLanding(card), flyIn };
  }

  animRedeal(): void {
    this.viewTable().closeSelect();
    this.announce('GAMES_TH_REDEAL');
  }

  animWrite(): void {
    this.announce('GAMES_TH_WRITE');
  }

  /** The card that the player has played here flies no second time. */
  animTurnCards(card: number): void {
    if (this.m_flown?.card !== card) {
      this.takeBack();
      this.sayCards([card]);
      playCard(this.m_table_v, this.m_hand, showing(this.m_card_t, [card]), card, FLIGHT);
    }
    this.m_flown = null;
    this.animSetHand();
  }

  /** Shown when the card that declares it has landed. */
  animMarriage(suit: number, ace: boolean): void {
    this.m_table_v.addStep(() => this.viewTable().setTrumps(suit, ace));
    this.animScoreRound();
  }

  /** Behind all that moves, the seat shows the tricks and points that it has now. */
  animScoreRound(): void {
    const { m_vsat, m_scoreround } = this.logicPlace();
    this.m_table_v.addStep(() => this.m_score.setRound(m_vsat, m_scoreround));
  }

  /** `redeal`: a hand to show to all. `cboch`: the seat's barrels before. */
  animRoundEnd(redeal: readonly number[] | null, cboch: number): void {
    const seat = this.logicPlace();
    this.updateScore();
    CVObject.setVisibleD(this.m_eo_bochka, seat.m_bochka);
    if (redeal) this.animSetHand(redeal);
    if (seat.m_cboch > cboch || seat.m_two_boch) this.announce('GAMES_TH_UPBOCH');
    if (!seat.isSelfUID()) return;
    if (seat.m_samosval) this.viewTable().animNote(['GAMES_SET_SAMOSVAL']);
    if (seat.m_s_3palks > 0) this.viewTable().animNote(['GAMES_SET_3_PALKS', seat.m_s_3palks]);
  }

  // ---------- the own turn ----------

  showTurnOffer(): void {
    if (this.logicPlace().logicTable().m_gstate !== GAMES_STATE_TALON) return;
    this.addOfferStep(() => this.m_exchange.setPulling());
  }

  animPlayTurn(cards: readonly number[]): void {
    this.addOfferStep(() => this.m_choice.open(cards));
  }

  override onCloseOffer(): void {
    this.m_exchange.close();
    this.locksHand();
    this.viewTable().closeSelect();
  }

  /** Cards that the player has moved return to the hand: the server has not taken that turn. */
  takeBack(): void {
    const flown = this.m_flown;
    this.m_flown = null;
    if (flown) returnCard(this.m_table_v, this.m_card_t, this.m_hand, flown.card, flown.hand, FLIGHT);
    this.m_exchange.takeBack();
  }

  protected override onClickHand({ context: { id, isDouble } }: CTEvent<ICardEvent>): void {
    const seat = this.logicPlace();
    if (!seat.isSelfUID() || !this.m_choice.press(id)) return;
    const state = seat.logicTable().m_gstate;
    // the second half of a double click meets the card that has moved up
    const isSlip = isDouble && this.isSettingsHandOneClick();
    if (state === GAMES_STATE_TALON && !isSlip) this.m_exchange.putAside(id);
    if (state !== GAMES_STATE_PLAY) return;
    this.m_flown = { card: id, hand: seat.m_cards };
    seat.sendAnswer(['card', id]);
    playCard(this.m_table_v, this.m_hand, showing(this.m_card_t, [id]), id, OWN_FLIGHT);
  }
}
