import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { TScoreColumn } from '../../overall/elements/tables/CEWinGameScore';
import type { CTEvent } from '../../overall/events/CTEvent';
import type { CECardsHand } from '../cards/CECardsHand';
import { CECardTable } from '../cards/CECardTable';
import { CTCard } from '../cards/CTCard';
import { turnOver } from '../cards/cardFlights';
import { cardSpot, layTrick } from '../cards/cardHands';
import { collectTrick } from '../cards/collectTrick';
import { dealCards, resetDeck } from '../cards/dealCards';
import { nameSeat } from '../sdk/tableLines';
import { askBet, writeAnswer } from './askBet';
import { CESelectWindow } from './CESelectWindow';
import { CETextLine, type TWords, writeWords } from './CETextLine';
import type { CEThousandPlace } from './CEThousandPlace';
import * as Const from './CTThousandConst';
import type { CTThousandTable } from './CTThousandTable';

const PACK = 24;
// Milliseconds.
const DEAL = { flight: 400, delay: 150, count: 1 };
const TRICK = { pause: 600, time: 300 };
const TURNING = 300;

const STATE_TEXTS = new Map([
  [Const.GAMES_STATE_TORG, 'GAMES_TH_S_TORG'],
  [Const.GAMES_STATE_TALON, 'GAMES_TH_S_PULLING'],
  [Const.GAMES_STATE_SETBET, 'GAMES_TH_S_ORDER'],
  [Const.GAMES_STATE_REDEAL, 'GAMES_TH_S_REDEAL'],
  [Const.GAMES_STATE_PLAY, 'GAMES_TH_S_PLAY'],
]);
const SUIT_WORDS = new Map<number, string>([
  [CTCard.CsPika, 'GAMES_TH_SETM_PIK'],
  [CTCard.CsTrefa, 'GAMES_TH_SETM_TREF'],
  [CTCard.CsBubna, 'GAMES_TH_SETM_BUB'],
  [CTCard.CsCherva, 'GAMES_TH_SETM_CHERV'],
]);

/** The screen of a thousand table: deck, talons, trumps, the lines that say how the deal stands, and the bet window. */
export class CEThousandTable extends CECardTable<CEThousandPlace> {
  m_hand_widow!: CECardsHand;
  m_hand_widow2!: CECardsHand;
  private m_select_win!: CESelectWindow;
  private m_text_st!: CETextLine;
  private m_text_mes!: CETextLine;
  private m_txt_golden!: CETextLine;
  /** What the table says of the seats that are outlined. */
  private m_message: string | null = null;
  /** Names the seat for which the player chooses a card. */
  private m_hint!: CETextLine;

  override createParts(): void {
    super.createParts();
    const line = (name: string): CETextLine => new CETextLine(this.getResInTable(name), this.m_base);
    this.m_hand_widow = cardSpot(this.getResInTable('eo_widow'));
    this.m_hand_widow2 = cardSpot(this.getResInTable('eo_widow2'));
    this.m_select_win = new CESelectWindow(this.getResInTable('eo_select_win'), this.m_base);
    this.m_text_st = line('eo_text_state');
    this.m_text_mes = line('eo_message');
    this.m_txt_golden = line('eo_txt_golden');
    this.m_hint = line('eo_text_hint');
    for (const view of this.viewPlaces()) view.initExchange(this.m_hand_widow);
    this.listenTo(this.m_select_win, CElementsConst.EVENT_OK, this.onClickSelect);
    if (CTBaseConst.isMobilDevice()) this.m_select_win.setMobile();
    this.m_deck.init(PACK, PACK);
  }

  override onDestroy(): void {
    for (const part of [this.m_hand_widow, this.m_hand_widow2, this.m_select_win]) part?.destroy();
    super.onDestroy();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.writeName();
    for (const part of [...this.lines(), this.m_select_win]) part.updateLanguage();
  }

  override createColumsScoreGame(): TScoreColumn[] {
    return [
      ...super.createColumsScoreGame(),
      { code: 'palki', name: this.getText('GAMES_TH_PALKA') },
      { code: 'bochki', name: this.getText('GAMES_TH_BOCHKI') },
    ];
  }

  protected override describeMiddle(): string[] {
    const talon = [...this.m_hand_widow.getCards(), ...this.m_hand_widow2.getCards()];
    return [this.describeTalon(talon), ...super.describeMiddle()];
  }

  logicTable(): CTThousandTable {
    return this.m_table as CTThousandTable;
  }

  private lines(): CETextLine[] {
    return [this.m_text_st, this.m_text_mes, this.m_txt_golden, this.m_hint];
  }

  override clearRound(): void {
    super.clearRound();
    resetDeck(this.m_deck, PACK);
    this.clearMiddle();
  }

  private clearMiddle(): void {
    for (const line of this.lines()) line.show(null);
    this.setTrumps();
    this.m_hand_widow.clearCards();
    this.m_hand_widow2.clearCards();
    this.closeSelect();
  }

  // ---------- signs and words ----------

  setTextState(state: string | null): void {
    const key = STATE_TEXTS.get(state ?? '');
    this.m_text_st.show(key ? [key] : null);
  }

  /** Those who listen hear whose seat is outlined. */
  setMessage(key: string | null, seat: CEThousandPlace | null = null): void {
    if (key !== this.m_message) for (const view of this.viewPlaces()) view.endMessage();
    this.m_message = key;
    this.m_text_mes.show(key ? [key] : null);
    if (key) this.m_words.say(`${seat ? `${nameSeat(seat)}: ` : ''}${this.getText(key)}`);
  }

  /** The marriage of aces has no suit. */
  override setTrumps(suit = 0, ace = false): void {
    super.setTrumps(suit);
    this.setMariage(suit, ace);
  }

  setMariage(suit = 0, ace = false): void {
    const word = SUIT_WORDS.get(suit) ?? (ace && 'GAMES_TH_SETM_ACE');
    this.setTextInfo(word ? () => writeWords(['GAMES_TH_SETMARIAGE', this.getText(word)], this.m_base) : null);
  }

  /** Takes the place of the marriage once the last trick has gone. */
  animNote(words: TWords): void {
    this.addStep(() => this.setTextInfo(() => writeWords(words, this.m_base)));
  }

  setGoldenKon(show = false): void {
    this.m_txt_golden.show(show ? ['GAMES_TH_GKON'] : null);
  }

  setHint(words: TWords | null): void {
    this.m_hint.show(words);
  }

  // ---------- what moves ----------

  override animReplace(): void {
    const table = this.logicTable();
    for (const view of this.viewPlaces()) view.animReplace();
    this.clearMiddle();
    if (!STATE_TEXTS.has(table.m_gstate)) return;
    resetDeck(this.m_deck, 0);
    this.m_hand_widow2.setCards(table.m_widow2);
    this.setGoldenKon(table.m_gkon);
    this.setTextState(table.m_gstate);
    if (table.m_gstate === Const.GAMES_STATE_TORG) this.m_hand_widow.setCards(table.m_widow);
    if (table.m_gstate !== Const.GAMES_STATE_PLAY) return;
    const seats = table.logicPlaces();
    const spots = seats.map((seat) => seat.viewPlace().m_card_t);
    layTrick(spots, table.m_cards, seats.find((seat) => seat.m_turn)?.getId() ?? 0);
    this.setTrumps(table.m_trump);
  }

  /** The deal begins behind the dealer and ends with the talons. */
  override animRoundBegin(): void {
    const table = this.logicTable();
    if (table.m_bochka) this.setMessage('GAMES_TH_PLAYBOCH');
    this.setGoldenKon(table.m_gkon);
    this.setTextState(table.m_gstate);
    const dealer = this.joinedPlaces(0).findLast((view) => view.logicPlace().m_diller);
    const views = this.joinedPlaces((dealer?.getPos() ?? 0) + 1);
    for (const view of views) view.animRoundBegin();
    const hands = views.map((view) => view.getDealt());
    const talons = table.isPair() ? [this.m_hand_widow, this.m_hand_widow2] : [this.m_hand_widow];
    const backs: number[] = Array(table.isPair() ? 2 : 3).fill(CTCard.CidNone);
    dealCards(this, this.m_deck, [...hands, ...talons.map((m_hand) => ({ m_hand, m_cards: backs }))], DEAL);
    this.sayDeal();
  }

  /** The trick goes to its taker; with `end` the second talon goes along. */
  animSetBank(end = false): void {
    const taker = this.logicTable().findPlaceBank()?.viewPlace();
    this.addStep(() => this.setMariage());
    if (!taker) return;
    const spots = this.viewPlaces().map((view) => view.m_card_t);
    collectTrick(this, end ? [...spots, this.m_hand_widow2] : spots, taker.m_score, TRICK);
    taker.animScoreRound();
  }

  animOpenWidow2(): void {
    this.sayTalon(this.logicTable().m_widow2);
    turnOver(this, this.m_hand_widow2, this.logicTable().m_widow2, TURNING);
  }

  override animRoundEnd(): void {
    this.setGoldenKon(this.logicTable().m_gkon);
    this.setTextState(null);
    this.sayRoundEnd();
  }

  /** For the player the pause is over, though others may still look at the result. */
  override onGameContinue(): void {
    super.onGameContinue();
    this.setMessage(null);
  }

  // ---------- the bet window ----------

  showTurnOffer(): void {
    const own = this.logicTable().getSelfPlace();
    if (own && askBet(this.m_select_win, own)) own.viewPlace().addOfferStep(() => this.visibleSelect());
  }

  visibleSelect(): void {
    this.m_select_win.visible_d = true;
  }

  closeSelect(): void {
    this.m_select_win.visible_d = false;
  }

  private onClickSelect({ context: value }: CTEvent<number>): void {
    const own = this.logicTable().getSelfPlace();
    if (own?.isOfferOpen()) own.sendAnswer(writeAnswer(this.logicTable().m_gstate, value));
  }
}
