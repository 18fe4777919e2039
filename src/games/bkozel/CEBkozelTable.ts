import { CTBaseConst } from '../../base/CTBaseConst';
import { Button } from '../../overall/elements/controls/Button';
import { CEButtonTimeContent } from '../../overall/elements/controls/CEButtonTimeContent';
import { CECheckBox } from '../../overall/elements/controls/CECheckBox';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import type { CECardsHand } from '../cards/CECardsHand';
import { CECardTable } from '../cards/CECardTable';
import { CTCard } from '../cards/CTCard';
import { cardSpot } from '../cards/cardHands';
import { nameCards } from '../cards/cardNames';
import { collectTrick } from '../cards/collectTrick';
import { dealCards } from '../cards/dealCards';
import { nameSeat, writeCount, writeLine } from '../sdk/tableLines';
import { PACK } from './bkozelConst';
import type { CEBkozelPlace } from './CEBkozelPlace';
import { CTBkozelTable } from './CTBkozelTable';

// Milliseconds.
const DEAL = { flight: 400, delay: 150 };
const TRICK = { pause: 600, time: 300 };

/** The screen of a Bura table: the plays of the trick in their order, and the buttons that answer an offer. */
export class CEBkozelTable extends CECardTable<CEBkozelPlace> {
  static readonly TEXT_COMBO_BURA = 'TEXT_COMBO_BURA';
  static readonly TEXT_COMBO_MOLODKA = 'TEXT_COMBO_MOLODKA';
  static readonly TEXT_COMBO_4END = 'TEXT_COMBO_4END';
  static readonly TEXT_COMBO_MOSCOW = 'TEXT_COMBO_MOSCOW';
  static readonly TEXT_AUTO_TURN = 'TEXT_AUTO_TURN';
  static readonly TEXT_BUTTON_TURN = 'TEXT_BUTTON_TURN';
  /** The key of the check box in what the browser remembers of this game. */
  static readonly MEM_AUTO_TURN = 'bkozel_auto_turn';

  private static readonly COMBS = new Map([
    [CTBkozelTable.GAMES_COMB_BURA, CEBkozelTable.TEXT_COMBO_BURA],
    [CTBkozelTable.GAMES_COMB_MOLODKA, CEBkozelTable.TEXT_COMBO_MOLODKA],
    [CTBkozelTable.GAMES_COMB_4END, CEBkozelTable.TEXT_COMBO_4END],
    [CTBkozelTable.GAMES_COMB_MOSCOW, CEBkozelTable.TEXT_COMBO_MOSCOW],
  ]);

  private m_player_turn!: CEButtonTimeContent;
  private m_player_comb!: Button;
  private m_is_auto_turn: CECheckBox | null = null;
  private m_v_hands: CECardsHand[] = [];
  /** The combination that is named on the button. */
  private m_cur_comb = CTBkozelTable.GAMES_COMB_NONE;

  override createParts(): void {
    super.createParts();
    this.m_player_turn = new CEButtonTimeContent(this.getResInTable('eo_player_turn'));
    this.m_player_comb = new Button(this.getResInTable('eo_player_comb'));
    this.m_v_hands = this.m_places_v.map((_view, i) => cardSpot(this.getResInTable(`eo_card_h_${i}`)));
    this.listenTo(this.m_player_turn, Button.BUTTON_DOWN, this.onPlTurn);
    this.listenTo(this.m_player_comb, Button.BUTTON_DOWN, this.onPlComb);
    this.createAutoTurn();
    this.hidenButtons();
    this.m_deck.setCount(PACK);
  }

  private createAutoTurn(): void {
    this.m_is_auto_turn = CECheckBox.newCheckBox(this.getResInTable('oe_auto_turn'));
    if (!this.m_is_auto_turn) return;
    const kept = new Map(Object.entries(this.m_base.getSharedGame() ?? {}));
    this.m_is_auto_turn.checked = kept.get(CEBkozelTable.MEM_AUTO_TURN) !== false;
    this.listenTo(this.m_is_auto_turn, CTEvent.EVENT_CHANGE, this.selectAutoTurn);
  }

  override onDestroy(): void {
    for (const part of [this.m_player_turn, this.m_player_comb, this.m_is_auto_turn, ...this.m_v_hands])
      part?.destroy();
    super.onDestroy();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.writeName();
    if (this.m_is_auto_turn) this.m_is_auto_turn.label = this.getText(CEBkozelTable.TEXT_AUTO_TURN);
    this.m_player_turn.label = this.getText(CEBkozelTable.TEXT_BUTTON_TURN);
    this.setLabelComb(this.m_cur_comb);
  }

  logicTable(): CTBkozelTable {
    return this.m_table as CTBkozelTable;
  }

  override clearGame(): void {
    this.clearRound();
    this.clearCardsTable();
  }

  override clearRound(): void {
    super.clearRound();
    this.m_deck.setCount(PACK);
    this.m_cur_comb = CTBkozelTable.GAMES_COMB_NONE;
  }

  // ---------- the trick ----------

  /** The place of the trick's play with this number. */
  getHendTurn(index: number): CECardsHand {
    return this.m_v_hands[index] ?? this.m_v_hands[0];
  }

  /** Play by play; the last one that lies open beats the others. Those who have played sit before the one who is due. */
  protected override describeTrick(): string {
    const plays = this.m_v_hands.map((spot) => nameCards(spot.getCards()).join(' + ')).filter(Boolean);
    const due = this.viewPlaces().findIndex((view) => view.isTimer());
    const players = due < 0 || plays.length === 0 ? [] : this.joinedPlaces(due).slice(-plays.length);
    const name = (play: string, i: number): string => (players[i] ? `${nameSeat(players[i])} – ${play}` : play);
    return writeLine('GAMES_WORDS_TRICK', plays.map(name));
  }

  protected override describeDeck(): string {
    return this.logicTable().m_trump > 0 ? writeCount('GAMES_WORDS_DECK', this.m_deck.getCount()) : '';
  }

  /** Dims so many plays, from the first on. */
  blackCardsTable(count: number): void {
    for (const spot of this.m_v_hands.slice(0, count)) spot.blackCards();
  }

  clearCardsTable(): void {
    for (const spot of this.m_v_hands) spot.clearCards();
    this.showComb(CTBkozelTable.GAMES_COMB_NONE);
  }

  /** The key of a combination's name; empty for any other code. */
  getLabelComb(code: number): string {
    return CEBkozelTable.COMBS.get(code) ?? '';
  }

  /** Names the combination that leads the trick. */
  showComb(code: number): void {
    const key = this.getLabelComb(code);
    this.setTextInfo(key ? () => this.getText(key) : null);
  }

  // ---------- what moves ----------

  /** Shows the table as it stands. The last play that lies face up is the best. */
  override animReplace(): void {
    const { m_cards, m_count_deck, m_trump, m_tcomb } = this.logicTable();
    const best = m_cards.map((cards) => cards[0] !== CTCard.CidNone).lastIndexOf(true);
    for (const view of this.joinedPlaces()) view.animReplace();
    this.m_deck.setCount(m_count_deck);
    this.setTrumps(m_trump);
    this.clearCardsTable();
    this.showComb(m_tcomb);
    for (const [i, cards] of m_cards.entries()) {
      this.getHendTurn(i).setCards(cards);
      this.getHendTurn(i).setBlack(i !== best);
    }
    CVObject.setVisibleD(this.m_is_auto_turn?.display(), this.m_table.isPlayer());
  }

  override animRoundBegin(): void {
    const views = this.joinedPlaces();
    for (const view of views) view.animRoundBegin();
    const hands = views.map((view) => view.getDealt());
    const left = Math.min(this.logicTable().m_count_deck, PACK - hands.flatMap((hand) => hand.m_cards).length);
    dealCards(this, this.m_deck, hands, { ...DEAL, onEnd: () => this.m_deck.setCount(left) });
    this.setTrumps(this.logicTable().m_trump);
    this.sayDeal();
  }

  /** All draw as many cards as the own seat, the taker first. */
  animAddDealPlaceCards(): void {
    const { m_deal } = this.logicTable();
    if (!m_deal?.length) return;
    const views = this.joinedPlaces(this.logicTable().findPlaceBank()?.viewPlace().getPos() ?? 0);
    this.dealMore(views, m_deal, DEAL);
    this.addStep(() => this.sayDealtMore(m_deal)); // the trick's taker is told first
  }

  /** The trick goes to its taker. */
  animSetBank(): void {
    const taker = this.logicTable().findPlaceBank()?.viewPlace();
    if (!taker) return;
    const { m_vsat, m_scoreround } = taker.logicPlace(); // the end of the game clears them at once
    const onBegin = (): void => this.clearCardsTable();
    const onEnd = (): void => taker.m_score.setRound(m_vsat, m_scoreround);
    collectTrick(this, this.m_v_hands, taker.m_score, { ...TRICK, onBegin, onEnd });
  }

  override animRoundEnd(): void {
    this.setTrumps(this.logicTable().m_trump);
    this.sayRoundEnd();
  }

  // ---------- the own turn ----------

  showTurnOffer(): void {
    this.hidenButtons();
    const own = this.logicTable().getSelfPlace();
    if (!own) return;
    this.m_player_turn.visible = own.isChoosing();
    this.m_player_comb.visible_d = this.m_player_comb.enabled = own.m_tcomb > 0;
    this.setLabelComb(own.m_tcomb);
    this.sayComb(own.m_tcomb);
  }

  /** The focus goes to the cards, past the button that has appeared. */
  private sayComb(code: number): void {
    const key = this.getLabelComb(code);
    if (key) this.m_words.say(this.getText('TEXT_WORDS_COMBO').replace('{value}', () => this.getText(key)));
  }

  /** After a click on a card: whether the choice can be played, and in how many seconds it plays itself (0: never). */
  showChoice(isPlayable: boolean, seconds: number): void {
    this.m_player_turn.enabled = isPlayable;
    this.m_player_turn.startTimer(isPlayable && this.isAutoTurn() ? seconds : 0);
  }

  /** The turn button keeps its room, so that it never appears under a finger that is on its way to the check box. */
  hidenButtons(): void {
    this.m_player_turn.visible = this.m_player_turn.enabled = false;
    this.m_player_comb.visible_d = this.m_player_comb.enabled = false;
    this.m_player_turn.startTimer(0);
  }

  setLabelComb(code: number): void {
    const key = this.getLabelComb(code);
    if (!key) return;
    this.m_cur_comb = code;
    this.m_player_comb.label = this.getText(key);
  }

  isAutoTurn(): boolean {
    return this.m_is_auto_turn?.checked ?? true;
  }

  private selectAutoTurn(): void {
    this.m_base.saveSharedGame({ [CEBkozelTable.MEM_AUTO_TURN]: this.isAutoTurn() });
    if (!this.isAutoTurn()) this.m_player_turn.startTimer(0);
  }

  private onPlTurn(): void {
    const own = this.logicTable().getSelfPlace();
    const cards = own?.findPlay(own.viewPlace().m_hand.getSetCards()) ?? [];
    if (CTBaseConst.DEBUG) CTBaseConst.logDEB('onPlTurn', `state ${own?.m_state}, ${cards.length} cards`)();
    if (cards.length > 0) own?.sendCards(cards);
  }

  private onPlComb(): void {
    const own = this.logicTable().getSelfPlace();
    if (own?.isOfferOpen() && own.m_tcomb > 0) own.sendCards(own.m_comb, own.m_tcomb);
  }
}
