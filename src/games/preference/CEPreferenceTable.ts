/*
 * Draws a preference table from the logic table's fields and carries the own player's answers back
 * to it. Reports arrive as calls that animate cards between deck, seats, talon and trick, while
 * animReplace and clearRound drop what is pending and set a position at once. An own offer goes
 * through showTurnOffer to openControls, which picks the bid grid, the question window or a hand
 * by the state. Presses leave through answer or playOwnCard to sendChoice. A pressed card flies
 * before the server confirms it, so m_flown remembers how to take it back.
 */
import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { writeText } from '../../visuals/writePart';
import type { CECardsHand } from '../cards/CECardsHand';
import { CECardTable } from '../cards/CECardTable';
import { CTCard } from '../cards/CTCard';
import { cardSpot, layTrick } from '../cards/cardHands';
import { nameCard } from '../cards/cardNames';
import { collectTrick } from '../cards/collectTrick';
import { dealCards, resetDeck, roundFrom } from '../cards/dealCards';
import { CONFIRM_DRAW, type TBox } from '../sdk/tableBoxes';
import { nameSeat } from '../sdk/tableLines';
import type { CEPreferencePlace } from './CEPreferencePlace';
import { CEPrefSheet } from './CEPrefSheet';
import { CEPrefTalon } from './CEPrefTalon';
import { CESelectWindow } from './CESelectWindow';
import type { CTPreferencePlace } from './CTPreferencePlace';
import type { CTPreferenceTable } from './CTPreferenceTable';
import { CESelectOrder } from './elements/CESelectOrder';
import { CTPreferenceConst as Pref } from './elements/CTPreferenceConst';
import { CAPTIONS, nameOrder, QUESTIONS } from './preferenceTexts';

/** The button lies where "Pass" does in the bidding, and costs three tricks. */
const CONFIRM_EXIT: TBox = {
  ...CONFIRM_DRAW,
  name: 'GAMES_PREF_ORDER_BES3',
  text: 'GAMES_PREF_ORDER_BES3_TEXT',
  yes: 'GAMES_PREF_ORDER_BES3',
};
/**
 * Three hands of ten and a talon of two use up the pack: 3 * 10 + 2 = 32.
 */
const DECK = 32;
/** Two cards at a time; milliseconds from one card to the next. */
const DEAL = { count: 2, delay: 200 };
/** Milliseconds for which a full trick lies, and those of its flight. */
const TRICK = { pause: 400, time: 300 };
/** The seat on the left, and the class of a question that leaves its open hand in view. */
const LEFT = 1;
const BESIDE_HAND = 'vmcl_ask_beside';
/**
 * The order is that of the buttons. Texts are written by position, so an answer that is not on
 * offer leaves a gap instead of moving the others up.
 */
const WHIST_ANSWERS = [Pref.GAME_ORDER_VIST, Pref.GAME_ORDER_HALF_VIST, Pref.GAME_ORDER_PASS];

/** A card that has flown at the player's press and that the server has not reported yet. */
interface TFlown {
  readonly seat: CEPreferencePlace;
  readonly card: number;
  /** The hand before. */
  readonly cards: readonly number[];
}

/** A preference table on the screen: deck, talon, caption, score sheet, and the controls of the own offer. */
export class CEPreferenceTable extends CECardTable<CEPreferencePlace> {
  m_hand_widow!: CECardsHand;
  m_talon!: CEPrefTalon;
  m_sheet!: CEPrefSheet;
  private m_select_order!: CESelectOrder;
  private m_select_win!: CESelectWindow;
  /** Holds the grid of bids while it is shown. */
  private m_table_base_svg: Element | null = null;
  private m_text_st: Element | null = null;
  /**
   * Holds one card at most: playOwnCard sets it, and a matching report, a return to the hand or
   * settle empties it.
   */
  private m_flown: TFlown | null = null;
  override getNameView(): string {
    return 'vm_cl_lib_game_table';
  }

  /**
   * The order matters: the talon is built on m_hand_widow, and clearGame comes last because it
   * goes through closeControls and clearRound, which use the talon, the grid and the question
   * window.
   */
  override createParts(): void {
    super.createParts();
    this.m_sheet = new CEPrefSheet(this);
    this.m_table_base_svg = this.getResInTable('vmcl_game_preference_table_svg');
    this.m_hand_widow = cardSpot(this.getResInTable('eo_widow'));
    this.m_talon = new CEPrefTalon(this, this.m_hand_widow);
    this.m_text_st = this.getResInTable('eo_text_state');
    this.createControls();
    this.clearGame();
  }

  private createControls(): void {
    const grid = this.getResInTable<Element>('eo_select_order');
    // A point (x, y) of the grid lands at (1.75x, 1.75y + 143), so (100, 40) goes to (175, 213).
    if (CTBaseConst.isMobilDevice()) grid?.setAttribute('transform', 'matrix( 1.75, 0, 0, 1.75, 0, 143)');
    // getText is handed over without its object, here and in updateLanguage, so it has to stay
    // usable without a receiver.
    this.m_select_order = new CESelectOrder(grid, (code) => nameOrder(code, this.getText));
    this.m_select_win = new CESelectWindow(this.getResInTable('eo_select_win'));
    this.listenTo(this.m_select_order, CElementsConst.EVENT_OK, this.onClickOrder);
    this.listenTo(this.m_select_win, CElementsConst.EVENT_OK, this.onClickSelect);
  }

  override onDestroy(): void {
    const { m_sheet, m_talon, m_hand_widow, m_select_order, m_select_win } = this;
    // The fields are undefined until createParts has run, hence the optional call.
    for (const part of [m_sheet, m_talon, m_hand_widow, m_select_order, m_select_win]) part?.destroy();
    super.onDestroy();
  }

  logicTable(): CTPreferenceTable {
    return this.m_table as CTPreferenceTable;
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.writeName();
    const { getText } = this;
    this.m_select_order.updateLanguage(
      getText('GAMES_PREF_ORDER_BK'),
      getText('GAMES_PREF_ORDER_BP'),
      getText('GAMES_PREF_ORDER_PASS'),
      getText('GAMES_PREF_ORDER_MISER'),
      getText('GAMES_PREF_ORDER_MISER_BP'),
      getText('GAMES_PREF_ORDER_BES3'),
    );
    // Question and caption depend on the state, so both are written again from the current
    // m_gstate and not from the text on the screen.
    this.writeQuestion();
    this.setTextState(this.logicTable().m_gstate);
    this.m_sheet.updateLanguage(this.logicTable().m_maxbullet);
  }

  protected override describeMiddle(): string[] {
    return [this.describeTalon(this.m_hand_widow.getCards()), ...super.describeMiddle()];
  }

  /** 0 hides the caption. */
  setTextState(state: number): void {
    const key = CAPTIONS[state];
    // A state that has no entry in CAPTIONS gets an empty text but keeps the element visible.
    writeText(this.m_text_st, key ? this.getText(key) : '');
    CVObject.setVisibleD(this.m_text_st, state !== 0);
  }

  override clearGame(): void {
    this.clearRound();
    for (const seat of this.viewPlaces()) seat.setScore();
  }

  override clearRound(): void {
    // Comes first, since a step still in the queue could otherwise lay cards down again after the
    // clearing.
    this.settle();
    super.clearRound();
    resetDeck(this.m_deck, DECK);
    this.m_hand_widow.clearCards();
    this.setTextState(0);
  }

  /** Nothing of what was goes on moving or waits for an answer. */
  private settle(): void {
    this.stopAnimQueue();
    this.closeControls();
    // Forgotten and not returned to the hand: both callers go on to clear or replace what lies on
    // the table.
    this.m_flown = null;
  }

  // ---------- what moves ----------

  /** Shows the deal as it stands. */
  override animReplace(): void {
    const table = this.logicTable();
    const seats = table.logicPlaces();
    this.settle();
    for (const seat of this.viewPlaces()) seat.animReplace();
    // A state above 0 means that the cards are out, so the deck is shown empty; in state 0 it
    // holds the full pack.
    resetDeck(this.m_deck, table.m_gstate > 0 ? 0 : DECK);
    this.m_hand_widow.setCards(table.m_gstate === Pref.GAME_STAT_PULLING ? [] : table.m_widow);
    const spots = seats.map((seat) => seat.viewPlace().m_card_t);
    // m_turnhand and not m_turn, because the card may be due from a hand that another player
    // plays. 0 stands for no seat.
    const due = seats.find((seat) => seat.m_turnhand)?.getId() ?? 0;
    layTrick(spots, table.isPlaying() ? table.m_cards : [], due);
    this.setTextState(table.m_gstate);
  }

  override animRoundBegin(): void {
    const seats = this.joinedPlaces(0);
    for (const seat of seats) seat.animRoundBegin();
    // Without a marked seat this is -1, and roundFrom receives it as it is.
    const first = seats.findLastIndex((seat) => seat.logicPlace().m_firsthand);
    const hands = roundFrom(seats, first).map((seat) => seat.getDealt());
    dealCards(this, this.m_deck, hands, DEAL);
    // The talon is dealt as a single hand in a second call, after the seats and without the pace
    // of DEAL.
    dealCards(this, this.m_deck, [{ m_hand: this.m_hand_widow, m_cards: this.logicTable().m_widow }]);
    this.sayDeal();
    this.setTextState(this.logicTable().m_gstate);
  }

  /** Every offer of a trick that is played to the talon tells its card once more. */
  animOpenWidow(): void {
    // Taken when the step is queued, not when it runs: the table may have put another list into
    // m_widow by then, as gatherTrick does with an empty one.
    const { m_widow } = this.logicTable();
    this.addStep(() => {
      const known = this.m_hand_widow.getCards();
      // With 7 on the table, a repeated [7] is not announced, while [7, 12] is. An empty list is
      // not announced either, but still clears the talon below.
      if (m_widow.some((card) => !known.includes(card))) this.sayTalon(m_widow);
      this.m_hand_widow.setCards(m_widow);
    });
  }

  /** `seat` holds the card. One that the own player has flown already stays; another one goes back first. */
  animReportedCard(seat: CEPreferencePlace | null, card: number, isOwnTurn: boolean): void {
    if (isOwnTurn)
      this.m_words.endTurn(); // the next card may be due from the other hand
    else if (seat?.logicPlace().isSelfUID()) this.m_words.say(`${nameSeat(seat)}: ${nameCard(card)}`);
    // If 12 has flown and 12 is reported, the card stays where it lies and is merely no longer
    // pending. If 15 is reported instead, 12 returns to the hand and 15 flies. Another player's
    // turn leaves m_flown alone, as the own card may still be waiting for its report.
    if (isOwnTurn && this.m_flown?.card === card) this.m_flown = null;
    else {
      if (isOwnTurn) this.returnOwnCard();
      seat?.animTurnCards(card);
    }
    seat?.animSetHand();
  }

  animSetBank(): void {
    const taker = this.logicTable().findPlaceBank();
    if (!taker) return;
    // The number of tricks is read now because onEnd runs after the flight, when m_scoreround may
    // already count a later trick.
    const [counter, tricks] = [taker.viewPlace().m_score, taker.m_scoreround];
    const spots = this.viewPlaces().map((seat) => seat.m_card_t);
    collectTrick(this, spots, counter, { ...TRICK, onEnd: () => counter.setRound(tricks) });
  }

  override animRoundEnd(): void {
    this.clearRound();
    this.sayRoundEnd();
  }

  override animGameEnd(): void {
    this.clearRound();
  }

  // ---------- the own turn ----------

  /** An offer that comes once more, as after a refusal, begins with its card back in the hand. */
  showTurnOffer(): void {
    const table = this.logicTable();
    const self = table.getSelfPlace();
    // A viewer without a seat of their own gets no controls.
    if (!self) return;
    this.returnOwnCard();
    this.setTextState(table.m_gstate);
    // The state is read when the step runs, so the controls fit the table as it is at that moment.
    self.viewPlace().addOfferStep(() => this.openControls(self, table.m_gstate));
  }

  /** Nothing can be pressed for the offer any more. */
  closeControls(): void {
    // Also runs when nothing is open, as in clearGame at the end of createParts, so these calls
    // have to bear being repeated.
    this.m_talon.close();
    for (const seat of this.viewPlaces()) seat.locksHand();
    this.m_select_order.removeParentChild();
    this.markAsked(false);
    CVObject.setDisplayNone(this.m_select_win.display());
  }

  playOwnCard(seat: CEPreferencePlace, card: number): void {
    // Recorded before the card leaves, because returnOwnCard needs the hand as it was with the
    // card still in it.
    this.m_flown = { seat, card, cards: seat.m_hand.getCards() };
    seat.animTurnCards(card);
    this.logicTable().sendChoice(card);
  }

  private returnOwnCard(): void {
    // Does nothing without a pending card. Emptying m_flown afterwards keeps a second call, from a
    // new offer or a differing report, from returning the same card twice.
    this.m_flown?.seat.animReturnCard(this.m_flown.card, this.m_flown.cards);
    this.m_flown = null;
  }

  private openControls(self: CTPreferencePlace, state: number): void {
    const choices = self.m_variant ?? [];
    if (state === Pref.GAME_STAT_HAGGLE || state === Pref.GAME_STAT_ORDER) this.visibleOrder1(self, state);
    else if (state === Pref.GAME_STAT_SELECT || state === Pref.GAME_STAT_OP_CL) this.visibleSelect([1, 2]);
    else if (state === Pref.GAME_STAT_WHIST) {
      // An offer of whist and pass gives [whist, NaN, pass], which hides the middle button. With
      // no m_variant the three buttons are hidden.
      this.visibleSelect(WHIST_ANSWERS.map((code) => (choices.includes(code) ? code : Number.NaN)));
    } else if (state === Pref.GAME_STAT_PLAY) {
      // When the offer is for the other hand, the cards of the seat that passed are unlocked,
      // though the choices come from the own seat's offer.
      const hand = self.m_other ? this.logicTable().findPlacePass() : self;
      hand?.viewPlace().unlocksHand(choices);
      if (self.m_other) hand?.viewPlace().sayPlayedFor();
    }
  }

  private visibleOrder1({ m_minorder, m_lockmin }: CTPreferencePlace, state: number): void {
    const isBidding = state === Pref.GAME_STAT_HAGGLE;
    // The limits are set before the grid is put into the drawing, so it does not appear with those
    // of an earlier offer.
    this.m_select_order.setMinOrder(m_minorder, m_lockmin, isBidding, this.logicTable().m_exitnot3);
    CVObject.appendChildLUL(this.m_table_base_svg, this.m_select_order.display());
    this.markAsked(true);
  }

  private visibleSelect(codes: readonly number[]): void {
    // One known card is enough to count the left hand as open; an empty hand or one of CidNone
    // cards does not move the window aside.
    const isOpen = this.viewPlace(LEFT)
      .m_hand.getCards()
      .some((card) => card !== CTCard.CidNone);
    this.m_select_win.display()?.classList.toggle(BESIDE_HAND, isOpen);
    this.m_select_win.setData(...codes);
    this.writeQuestion();
    CVObject.setVisibleD(this.m_select_win.display(), true);
  }

  private writeQuestion(): void {
    // The first entry is the question and the rest are the answers in button order. A state
    // without an entry yields empty texts.
    const [text = '', ...answers] = QUESTIONS[this.logicTable().m_gstate]?.map(this.getText) ?? [];
    this.m_select_win.updateLanguage(text, ...answers);
  }

  private onClickOrder({ context }: CTEvent<number>): void {
    const { m_gstate } = this.logicTable();
    // The state is judged as it was at the press, but answer asks whether the offer is open when
    // send runs, which may be after the confirmation.
    const send = (): void =>
      this.answer(context, m_gstate === Pref.GAME_STAT_HAGGLE || m_gstate === Pref.GAME_STAT_ORDER);
    const own = this.logicTable().getSelfPlace();
    if (own && context === Pref.GAME_NO_3_CARDS_PASS) this.confirm(CONFIRM_EXIT, own.whileOfferOpen(send));
    else send();
  }

  private onClickSelect({ context }: CTEvent<number>): void {
    // The keys of QUESTIONS are the states that have a question; a press in another state sends
    // nothing and closes the controls.
    this.answer(context, this.logicTable().m_gstate in QUESTIONS);
  }

  private answer(code: number, fitsState: boolean): void {
    const table = this.logicTable();
    // Without an own seat or an open offer the press is dropped. After a choice is sent, the
    // controls are not closed here.
    if (fitsState && table.getSelfPlace()?.isOfferOpen()) table.sendChoice(code);
    else this.closeControls();
  }

  override onScoreGame(): void {
    this.m_sheet.onClickScore();
  }
}
