import type { CTConventionData } from '../../overall/convention/CTConventionData';
import { Button } from '../../overall/elements/controls/Button';
import { CEButtonTimeContent } from '../../overall/elements/controls/CEButtonTimeContent';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { CEBeatsCards } from '../cards/CEBeatsCards';
import { CECardsDeck } from '../cards/CECardsDeck';
import { CELight } from '../cards/CELight';
import { CTAnimation } from '../sdk/anim/CTAnimation';
import { CTAnimationCardsDeal, type IDealt } from '../sdk/anim/CTAnimationCardsDeal';
import { CETableGame } from '../sdk/CETableGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import type { CEDurakPlace } from './CEDurakPlace';
import { CTDurakOffer } from './CTDurakOffer';
import type { CTDurakPlace } from './CTDurakPlace';
import type { CTDurakTable } from './CTDurakTable';
import { turnOver } from './turnOver';

/** Cards of the pack. */
const PACK = 36;
/** Milliseconds for which the last card of a trick can be seen. */
const LOOK = 500;

/** The screen of a durak table: deck, trick, lamps at the seats, and the buttons that take the trick or end adding. */
export class CEDurakTable extends CETableGame {
  static readonly LABEL_BUTTON_ENDADD = 'LABEL_BUTTON_ENDADD';
  static readonly LABEL_BUTTON_TAKE = 'LABEL_BUTTON_TAKE';
  static readonly MESSAGE_NOPLACE_ADDS = 'MESSAGE_NOPLACE_ADDS';
  // What players say with their turns; "{card}" is the card's name.
  static readonly MESSAGE_ACTION_SET_CARD = 'MESSAGE_ACTION_SET_CARD';
  static readonly MESSAGE_ACTION_ADD_CARD = 'MESSAGE_ACTION_ADD_CARD';
  static readonly MESSAGE_ACTION_MOVE_CARD = 'MESSAGE_ACTION_MOVE_CARD';
  static readonly MESSAGE_ACTION_BEAT_CARD = 'MESSAGE_ACTION_BEAT_CARD';
  static readonly MESSAGE_ACTION_TAKE = 'MESSAGE_ACTION_TAKE';
  static readonly MESSAGE_ACTION_NOADD_CARD = 'MESSAGE_ACTION_NOADD_CARD';

  m_deck!: CECardsDeck;
  /** The lamps of the seats that the game waits for: of attackers, and of the defender. */
  m_light!: CELight;
  m_beats!: CEBeatsCards;
  m_b_endadd!: CEButtonTimeContent;
  m_b_take!: CEButtonTimeContent;
  m_light_color!: CELight;
  m_table_svg: SVGGraphicsElement | null = null;
  private m_game_text: Element | null = null;

  logicTable(): CTDurakTable {
    return this.m_table as CTDurakTable;
  }

  viewPlace(i: number): CEDurakPlace {
    return this.m_places_v[i] as CEDurakPlace;
  }

  override init(
    table: CTTableGame,
    sketch: Element,
    places: readonly CTPlaceGame[],
    convention: CTConventionData,
    update = true,
  ): void {
    super.init(table, sketch, places, convention, false);
    this.m_deck = new CECardsDeck(this.getResInTable('eo_deck'));
    this.m_light = new CELight(this.getResInTable('eo_light'));
    this.m_beats = new CEBeatsCards(this.getResInTable('eo_beats'));
    this.m_b_endadd = new CEButtonTimeContent(this.getResInTable('eo_endadd'));
    this.m_b_take = new CEButtonTimeContent(this.getResInTable('eo_take'));
    this.m_light_color = new CELight(this.getResInTable('eo_light_color'));
    this.m_table_svg = this.getResInTable<SVGGraphicsElement>('eo_table_view');
    this.m_game_text = CVObject.getElementObj<Element>(this.m_table_svg, 'eo_text_name');
    if (this.m_game_text) this.m_game_text.textContent = '';
    this.listenTo(this.m_b_endadd, Button.BUTTON_DOWN, this.onEndAdd);
    this.listenTo(this.m_b_take, Button.BUTTON_DOWN, this.onTake);
    this.listenTo(this.m_beats, CEBeatsCards.EVENT_MOUSE_CLICK, this.onClikSvet);
    this.m_deck.init(PACK, PACK);
    this.hidenButtons();
    if (update) this.updateLanguage();
  }

  override onDestroy(): void {
    const parts = [this.m_deck, this.m_light, this.m_beats, this.m_b_endadd, this.m_b_take, this.m_light_color];
    for (const part of parts) part?.destroy();
    super.onDestroy();
  }

  /** There are layouts for two, three and four seats. */
  override getNameView(count: number): string {
    return `vm_cl_lib_game_table_${Math.min(Math.max(count, 2), 4)}`;
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.m_b_endadd.label = this.m_base.getLanguageStr(CEDurakTable.LABEL_BUTTON_ENDADD);
    this.m_b_take.label = this.m_base.getLanguageStr(CEDurakTable.LABEL_BUTTON_TAKE);
    if (this.m_game_text) this.m_game_text.textContent = this.m_base.getNameGame();
  }

  // ---------- buttons and lights ----------

  hidenButtons(): void {
    for (const button of [this.m_b_endadd, this.m_b_take]) button.visible = button.enabled = false;
  }

  /** Shows the button that belongs to what the own seat may do. */
  updateButtons(): void {
    this.hidenButtons();
    const own = this.getOwnPlace();
    const isAdd = own?.isState(CTDurakOffer.STATE_ADD);
    const isBeat = own?.isState(CTDurakOffer.STATE_BEAT);
    const button = isAdd ? this.m_b_endadd : this.m_b_take;
    if (isAdd || isBeat) button.visible = button.enabled = true;
  }

  private getOwnPlace(): CTDurakPlace | null {
    return this.m_table.getSelfPlace() as CTDurakPlace | null;
  }

  onEndAdd(): void {
    this.makeTurn(['add', 0]);
  }

  onTake(): void {
    this.makeTurn(['beat', 0]);
  }

  /** A light is pressed: it says what the selected card does. */
  onClikSvet({ context: attack }: CTEvent<number>): void {
    const cards = this.getOwnPlace()?.viewPlace().m_hand.getSetCards() ?? [];
    if (cards.length !== 1) return;
    if (attack > 0) this.makeTurn(['beat', cards[0]], ['beatcard', attack]);
    else if (attack === -1) this.makeTurn(['move', cards[0]]);
  }

  /** The turn is made as a whole: there is nothing more to do at the table. */
  makeTurn(...values: (readonly [name: string, value: number])[]): void {
    this.getOwnPlace()?.sendTurnMake(values);
  }

  setLight(pos: number, on = true): void {
    this.m_light.show(pos, on);
  }

  setLightColor(pos: number, on = true): void {
    this.m_light_color.show(pos, on);
  }

  hidesLight(): void {
    this.m_beats.clearSvet();
    this.m_light.hides();
    this.m_light_color.hides();
  }

  // ---------- the trick and the deck ----------

  /** Nothing of the game before moves on in the new one. */
  clearGame(): void {
    this.stopAnimQueue();
    this.clearRound();
  }

  clearRound(): void {
    this.clearTableCards();
    for (const view of this.joinedPlaces()) view.clearRound();
  }

  clearTableCards(): void {
    this.m_beats.clearCards();
  }

  /** The seats at which somebody sits, in the order in which they are drawn. */
  protected joinedPlaces(): CEDurakPlace[] {
    return (this.m_places_v as CEDurakPlace[]).filter((view) => view.isGame());
  }

  /** Shows the table as it stands. What still moves belongs to the time before. */
  animReplace(): void {
    const { m_table_cards1, m_table_cards2, m_deckc, m_trump } = this.logicTable();
    this.stopAnimQueue();
    this.clearTableCards();
    this.m_beats.setCards(m_table_cards1, m_table_cards2);
    if (m_deckc >= PACK) return;
    if (m_trump) this.m_deck.setTrump(m_trump);
    this.m_deck.setCount(m_deckc);
  }

  animRoundBegin(): void {
    const deal = this.createDeal(this.joinedPlaces());
    this.resetDeck();
    this.addAnimQueue(deal);
    this.addTrump();
    this.addStep(this.showAddsAgain);
  }

  protected resetDeck(): void {
    this.m_deck.delTrump();
    this.m_deck.setCount(PACK);
  }

  protected addTrump(): void {
    const turn = this.m_deck.getAnimTrump(this.logicTable().m_trump);
    if (turn) this.addAnimQueue(turn);
  }

  protected createDeal(places: readonly CEDurakPlace[], add = false, onCard: (() => void) | null = null): CTAnimation {
    const hands = places.map((view) => view.createObjDealAnim(add)).filter((hand): hand is IDealt => !!hand);
    const deal = new CTAnimationCardsDeal();
    const { DEF_TIME_FLIGHT, DEF_TIME_DELAY } = CTAnimationCardsDeal;
    deal.initDeal(this.getLayerAnim(), hands, this.m_deck, add, DEF_TIME_FLIGHT, DEF_TIME_DELAY, 1, onCard);
    return deal;
  }

  /** The hands are filled up after a trick, that of the attacker first. */
  animTurnCommit(): void {
    this.hidesLight();
    this.hidenButtons();
    const places = this.joinedPlaces();
    const first = Math.max(
      places.findIndex((view) => view.logicPlace()?.m_attack_old),
      0,
    );
    const order = [...places.slice(first), ...places.slice(0, first)];
    this.addAnimQueue(this.createDeal(order, true, () => this.startSoundStr('lib_card_go_deck')));
    this.addStep(this.updateDeck);
    this.addStep(this.showAddsAgain);
  }

  private updateDeck(): void {
    this.m_deck.setCount(this.logicTable().m_deckc);
  }

  /** A deal redraws the hands; an offer to add cards may have come while it ran. */
  private showAddsAgain(): void {
    if (this.m_b_endadd.enabled) this.getOwnPlace()?.viewPlace().showAdds();
  }

  animCardsOtBet(): void {
    this.animLook();
    this.animTurnOver();
  }

  /** Where a card is still on its way, the players see it on the table before the trick goes. */
  animLook(): void {
    if (this.m_anim_queue.isAnim()) this.addPause(LOOK);
  }

  /** The beaten cards turn over and are gone. */
  protected animTurnOver(): void {
    const turn = new CTAnimation();
    turn.init(null, () => {
      for (const element of turnOver(this.getLayerAnim(), this.m_beats)) turn.addElement(element);
      this.animClearCards();
    });
    this.addAnimQueue(turn);
  }

  animClearCards(): void {
    this.soundAllBets();
    this.clearTableCards();
  }

  /** The trick leaves the table, and nobody takes it. */
  animClearTable(): void {
    this.addStep(this.clearTableCards);
  }

  soundAllBets(): void {
    this.startSoundStr('lib_card_bets');
  }

  animRoundEnd(): void {
    this.addStep(this.hidesLight);
    this.addStep(this.hidenButtons);
  }

  animGameEnd(): void {
    this.animRoundEnd();
    this.addStep(this.clearTableCards);
  }

  /** An added card has found no room. This says more than the notice of a refused turn, whose place it takes. */
  showErrorAdd(): void {
    this.getOwnPlace()?.viewPlace().hideSwim();
    this.showMsg(this.m_base.getLanguageStr(CEDurakTable.MESSAGE_NOPLACE_ADDS));
  }
}
