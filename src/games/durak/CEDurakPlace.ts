import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import { pairTarget, takeTrick } from '../cards/beatsFlights';
import { CECardChoice } from '../cards/CECardChoice';
import type { CECardContent, ICardEvent } from '../cards/CECardContent';
import { CECardsHand } from '../cards/CECardsHand';
import { flyTogether, playCard, returnCard } from '../cards/cardFlights';
import { getStringCard, OBJECT } from '../cards/cardNames';
import type { IDealt } from '../sdk/anim/CTAnimationCardsDeal';
import type { CTAnimElementCard } from '../sdk/anim/CTAnimElementCard';
import { CEPlaceGame } from '../sdk/CEPlaceGame';
import { CTConstGames } from '../sdk/CTConstGames';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import { CEDurakTable } from './CEDurakTable';
import { CTDurakPlace } from './CTDurakPlace';

/** Milliseconds in which a card flies between hand and table. */
const FLIGHT = 300;
/** Seconds after which a player who has nothing to add ends adding. */
const END_ADD = 10;

/**
 * A seat of a durak table on the screen: the hand, what its cards can do, and their ways to the table. Where a press
 * plays at once, it does; on a phone the first tap only chooses the card. A card with several uses lights its targets.
 */
export class CEDurakPlace extends CEPlaceGame {
  m_hand!: CECardsHand;
  private m_choice!: CECardChoice;
  /** The hand with a trick that is on its way to it. */
  private m_cards: readonly number[] = [];

  logicPlace(): CTDurakPlace | null {
    return this.m_place as CTDurakPlace | null;
  }

  viewTable(): CEDurakTable {
    return this.m_table_v as CEDurakTable;
  }

  override init(place: CTPlaceGame | null): void {
    super.init(place);
    this.m_hand = new CECardsHand(this.m_table_v.getResInTable(`eo_hand_${this.m_pos}`));
    this.listenTo(this.m_hand, CElementsConst.EVENT_OK, this.onClickHand);
    this.listenTo(this.m_hand, CTConstGames.EVENT_MOUSE_IN, this.onMouseCard);
    this.listenTo(this.m_hand, CTConstGames.EVENT_MOUSE_OUT, this.onMouseCard);
    this.m_choice = new CECardChoice(this, this.m_hand);
  }

  override onDestroy(): void {
    this.m_hand.destroy();
    super.onDestroy();
  }

  override updatePlace(): void {
    super.updatePlace();
    if (this.isGame()) {
      this.animReplace();
      return;
    }
    this.stopTimer();
    this.clearRound();
  }

  clearGame(): void {
    this.clearRound();
  }

  clearRound(): void {
    this.m_hand.clearCards();
    this.setLight(false);
    this.setLightColor(false);
  }

  setLight(on = true): void {
    this.viewTable().setLight(this.m_pos, on);
  }

  setLightColor(on = true): void {
    this.viewTable().setLightColor(this.m_pos, on);
  }

  animReplace(): void {
    this.m_hand.setCards(this.logicPlace()?.m_cards ?? []);
  }

  animRoundBegin(): void {
    // the table deals
  }

  animRoundEnd(): void {
    this.locksHand();
  }

  override onCloseOffer(): void {
    this.endTurn();
    this.viewTable().hidenButtons();
  }

  /** Whatever the seat was offered, it is over. */
  endTurn(): void {
    this.locksHand();
    this.viewTable().m_beats.clearSvet();
  }

  // ---------- what the cards can do ----------

  locksHand(ids: number[] | null = null): void {
    CTBaseConst.logDEB('locksHand', `ids = '${ids ?? ''}'`)();
    this.m_choice.close(ids);
  }

  unlocksHand(ids: number[] | null = null): void {
    CTBaseConst.logDEB('unlocksHand', `ids = '${ids ?? ''}'`)();
    this.m_choice.unlock(ids);
  }

  /** What was dealt or flies when the offer comes is in the hand before its cards can be pressed. */
  showTurnOffer(): void {
    this.readAllGlobalSettings();
    const place = this.logicPlace();
    if (!place) return;
    if (place.isState(CTDurakPlace.STATE_SET)) {
      this.locksHand();
      this.addOfferStep(() => this.m_choice.open(place.m_sets));
    }
    if (place.isState(CTDurakPlace.STATE_ADD)) this.showAdds();
    if (place.isState(CTDurakPlace.STATE_BEAT | CTDurakPlace.STATE_MOVE))
      this.addOfferStep(() => this.unlocksDefence(place));
  }

  /** A card that was chosen before is not any more, nor are its targets. */
  private unlocksDefence(place: CTDurakPlace): void {
    this.viewTable().m_beats.clearSvet();
    const cards = this.getDefenceCards(place);
    this.m_choice.open(cards, true);
    this.m_hand.namePassing(cards.filter((id) => place.isMove(id) && !place.getBeatsCards(id)));
  }

  private getDefenceCards(place: CTDurakPlace): number[] {
    const cards = place.isState(CTDurakPlace.STATE_BEAT) ? place.m_cardbeats : [];
    return [...new Set([...cards, ...(place.isState(CTDurakPlace.STATE_MOVE) ? place.m_moves : [])])];
  }

  showAdds(): void {
    const place = this.logicPlace();
    const button = this.viewTable().m_b_endadd;
    if (!place) return;
    this.m_choice.open(place.getFreeAdds());
    if (place.m_adds.length > 0) button.startTimer(0);
    else if (place.m_timer && !place.isOfferAgain() && !button.isTimer()) button.startTimer(END_ADD);
  }

  // ---------- the player's hand ----------

  /** A selected card keeps its lights. */
  onMouseCard({ type, context: { id, card } }: CTEvent<ICardEvent>): void {
    if (type === CTConstGames.EVENT_MOUSE_IN) this.showTargets(id);
    else if (!card.isSet()) this.viewTable().m_beats.unsetSvets(this.getTargets(id));
  }

  private showTargets(id: number): void {
    this.viewTable().m_beats.setSvets(this.getTargets(id));
  }

  /** The attack cards that the card beats, and -1 when it can pass the attack on. */
  private getTargets(id: number): number[] {
    const place = this.logicPlace();
    return [...(place?.getBeatsCards(id) ?? []), ...(place?.isMove(id) ? [-1] : [])];
  }

  onClickHand({ context: { id, card, isDouble } }: CTEvent<ICardEvent>): void {
    const place = this.logicPlace();
    if (!place?.isSelfUID()) return;
    if (!this.m_choice.press(id)) {
      this.viewTable().m_beats.clearSvet();
      this.showTargets(id);
      if (this.getTargets(id).length < 2) return;
    }
    if (place.isState(CTDurakPlace.STATE_SET)) this.playSet(place, id);
    else if (place.isState(CTDurakPlace.STATE_ADD) && place.m_adds.includes(id)) this.playAdd(place, id, isDouble);
    else this.playDefence(place, id, card);
  }

  private playSet(place: CTDurakPlace, id: number): void {
    this.endTurn();
    place.sendSet(id);
    if (place.isState(CTDurakPlace.STATE_ADD) && place.m_adds.length > 0) this.unlocksHand(place.m_adds);
    this.showAddBeats(id);
  }

  /** The other cards that can be added stay open. After a double click one of them lies where the played card was. */
  private playAdd(place: CTDurakPlace, id: number, isDouble: boolean): void {
    if (isDouble && this.isSettingsHandOneClick()) return;
    this.locksHand([id]);
    place.sendAdd(id);
  }

  private playDefence(place: CTDurakPlace, id: number, card: CECardContent): void {
    const targets = this.getTargets(id);
    if (targets.length > 1) this.chooseTarget(place, id, card);
    else if (targets[0] === -1) this.viewTable().makeTurn(['move', id]);
    else if (targets.length === 1) this.viewTable().makeTurn(['beat', id], ['beatcard', targets[0]]);
  }

  /** The press has selected the card, so a light is pressed next; or it has taken the choice back. */
  private chooseTarget(place: CTDurakPlace, id: number, card: CECardContent): void {
    const isOneClick = this.isSettingsHandOneClick();
    if (!card.isSet()) {
      if (isOneClick) this.unlocksDefence(place);
      else this.viewTable().m_beats.clearSvet();
      return;
    }
    this.showTargets(id);
    if (!isOneClick) return;
    this.m_choice.open([id], true);
    this.m_hand.setShiftCards([id]);
  }

  // ---------- cards on their way ----------

  /** A card attacks. */
  showAddBeats(card: number): void {
    this.flyToTrick(card, this.viewTable().logicTable().m_table_cards1.length, true);
  }

  showBeatBeats(card: number, attack: number): void {
    this.flyToTrick(card, this.viewTable().logicTable().m_table_cards1.indexOf(attack), false);
  }

  private flyToTrick(card: number, pair: number, isAttack: boolean): void {
    const table = this.viewTable();
    playCard(table, this.m_hand, pairTarget(table.m_beats, pair, isAttack), card, FLIGHT);
  }

  /** A card that has flown to the table comes back to the hand, which shows these cards. */
  returnCard(card: number, cards: readonly number[]): void {
    returnCard(this.viewTable(), this.viewTable().m_beats, this.m_hand, card, cards, FLIGHT);
  }

  /** The seat takes the trick. */
  animDefence(): void {
    const place = this.logicPlace();
    if (!place) return;
    const table = this.viewTable();
    const { m_table_cards1, m_table_cards2 } = table.logicTable();
    const trick = [...m_table_cards1, ...m_table_cards2];
    const received = place.m_cards_add;
    const take = (): CTAnimElementCard[] => {
      const flights = takeTrick(table, table.m_beats, this.m_hand, received, trick, FLIGHT);
      table.animClearCards();
      return flights;
    };
    table.animLook();
    this.m_cards = place.m_cards;
    flyTogether(table, take, () => this.m_hand.setCards(this.m_cards));
  }

  createObjDealAnim(add = false): IDealt | null {
    const place = this.logicPlace();
    if (!place || (add && place.m_cards_add.length === 0)) return null;
    return { m_hand: this.m_hand, m_cards: add ? place.m_cards_add : place.m_cards };
  }

  // ---------- what the player says ----------

  showActionSet(card: number): void {
    this.showAction(CEDurakTable.MESSAGE_ACTION_SET_CARD, card);
  }

  showActionAdd(card: number): void {
    this.showAction(CEDurakTable.MESSAGE_ACTION_ADD_CARD, card);
  }

  showActionMove(card: number): void {
    this.showAction(CEDurakTable.MESSAGE_ACTION_MOVE_CARD, card);
  }

  showActionBeat(card: number, attack: number): void {
    this.showAction(CEDurakTable.MESSAGE_ACTION_BEAT_CARD, card, attack);
  }

  showActionEndAdd(): void {
    this.showAction(CEDurakTable.MESSAGE_ACTION_NOADD_CARD);
  }

  showActionTake(): void {
    this.showSwim(this.getText(CEDurakTable.MESSAGE_ACTION_TAKE));
  }

  /** On a small screen the notices would cover the cards. */
  isShowAction(): boolean {
    return !(CTBaseConst.isMobilDevice() && CTBaseConst.isReSizeRem());
  }

  /** With an attack "{card}" stands for that one, and "{own}" for the card that beats it. */
  private showAction(key: string, card = 0, attack = 0): void {
    const name = card > 0 ? this.getStringCard(card) : '';
    const beaten = attack > 0 ? getStringCard(attack, (part) => this.getText(part), OBJECT) : '';
    const text = this.getText(key)
      .replace('{card}', () => beaten || name)
      .replace('{own}', () => name);
    if (this.isShowAction()) this.showSwim(text);
    else this.say(text);
  }

  getStringCard(card: number): string {
    return getStringCard(card, (key) => this.getText(key));
  }

  private getText(key: string): string {
    return this.m_table_v.getCore().getLanguageStr(key);
  }
}
