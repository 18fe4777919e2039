import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CECardContent, ICardEvent } from '../cards/CECardContent';
import { CECardsHand } from '../cards/CECardsHand';
import { CTAnimation } from '../sdk/anim/CTAnimation';
import { CTAnimationCard } from '../sdk/anim/CTAnimationCard';
import type { IDealt } from '../sdk/anim/CTAnimationCardsDeal';
import type { IFlightTarget } from '../sdk/anim/IFlight';
import { CEPlaceGame } from '../sdk/CEPlaceGame';
import { CTConstGames } from '../sdk/CTConstGames';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import { CEDurakTable } from './CEDurakTable';
import { CTDurakOffer } from './CTDurakOffer';
import type { CTDurakPlace } from './CTDurakPlace';
import { getStringCard } from './getStringCard';
import { takeTrick } from './takeTrick';
import { trickPlace } from './trickPlace';

/** Milliseconds in which a card flies between hand and table. */
const FLIGHT = 300;
/** Seconds after which a player who has nothing to add ends adding. */
const END_ADD = 10;
/** Where and how large the own hand stands on a phone after a tap. */
const LARGE_HAND = 'matrix( 1.8, 0, 0, 1.8, -310, -90)';
/** Without the first tap of two. */
const NO_CARD = -1;

/**
 * A seat of a durak table on the screen: the hand, what its cards can do, and their ways to the table. Where a press
 * plays at once, it does; on a phone the first tap only chooses the card. A card with several uses lights its targets.
 */
export class CEDurakPlace extends CEPlaceGame {
  m_hand!: CECardsHand;
  /** Presses here make the enlarged hand small again. */
  private m_table_view: Element | null = null;
  /** The card of the first of two taps. */
  private m_set_card = NO_CARD;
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
    this.m_table_view = this.m_table_v.getResInTable('eo_table_view');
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
    this.m_set_card = NO_CARD;
    this.disableModeMobileHand();
    this.locksHand();
    this.viewTable().m_beats.clearSvet();
  }

  // ---------- what the cards can do ----------

  locksHand(ids: number[] | null = null, pos = false): void {
    CTBaseConst.logDEB('locksHand', `ids = '${CTFunStat.printArray(ids)}' pos=${pos}`)();
    this.m_hand.locksAndUnBlack(ids, pos);
  }

  unlocksHand(ids: number[] | null = null, pos = false, fset = false): void {
    const isTwoTaps = !this.isSettingsHandOneClick();
    const isSelectable = fset || isTwoTaps;
    if (this.isSettingsResizeHandAndOneClick())
      this.enableModeMobileHand(this.m_hand.display(), this.m_table_view, LARGE_HAND);
    CTBaseConst.logDEB('unlocksHand', `ids = '${CTFunStat.printArray(ids)}' pos=${pos} fset=${isSelectable}`)();
    this.m_hand.unlocks(ids, pos, isSelectable);
    this.m_hand.unBlackCards(ids, pos);
    this.m_set_card = NO_CARD;
  }

  /** What was dealt or flies when the offer comes is in the hand before its cards can be pressed. */
  showTurnOffer(): void {
    this.readAllGlobalSettings();
    const place = this.logicPlace();
    if (!place) return;
    if (place.isState(CTDurakOffer.STATE_SET)) {
      this.locksHand();
      this.addOfferStep(() => this.unlocksOnly(place.m_sets));
    }
    if (place.isState(CTDurakOffer.STATE_ADD)) this.showAdds();
    if (place.isState(CTDurakOffer.STATE_BEAT | CTDurakOffer.STATE_MOVE))
      this.addOfferStep(() => this.unlocksDefence(place));
  }

  /** A card that was chosen before is not any more, nor are its targets. */
  private unlocksDefence(place: CTDurakPlace): void {
    this.viewTable().m_beats.clearSvet();
    this.unlocksOnly(this.getDefenceCards(place), true);
  }

  private getDefenceCards(place: CTDurakPlace): number[] {
    const cards = place.isState(CTDurakOffer.STATE_BEAT) ? place.m_cardbeats : [];
    return [...new Set([...cards, ...(place.isState(CTDurakOffer.STATE_MOVE) ? place.m_moves : [])])];
  }

  /** Only these cards are bright and can be pressed. */
  private unlocksOnly(cards: number[], fset = false): void {
    this.locksHand();
    this.m_hand.blackCards();
    if (cards.length > 0) this.unlocksHand(cards, false, fset);
  }

  showAdds(): void {
    const place = this.logicPlace();
    const button = this.viewTable().m_b_endadd;
    if (!place) return;
    this.unlocksOnly(place.getFreeAdds());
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
    if (!this.isSettingsHandOneClick() && id !== this.m_set_card) {
      this.chooseCard(id);
      if (this.getTargets(id).length < 2) return;
    }
    if (place.isState(CTDurakOffer.STATE_SET)) this.playSet(place, id);
    else if (place.isState(CTDurakOffer.STATE_ADD) && place.m_adds.includes(id)) this.playAdd(place, id, isDouble);
    else this.playDefence(place, id, card);
  }

  /** The first of two taps. */
  private chooseCard(id: number): void {
    this.m_set_card = id;
    this.m_hand.unsetShiftCards();
    this.m_hand.setShiftCards([id]);
    this.viewTable().m_beats.clearSvet();
    this.showTargets(id);
  }

  private playSet(place: CTDurakPlace, id: number): void {
    this.endTurn();
    place.sendSet(id);
    if (place.isState(CTDurakOffer.STATE_ADD) && place.m_adds.length > 0) this.unlocksHand(place.m_adds);
    this.showAddBeats(id, id);
  }

  /** The other cards that can be added stay open. After a double click one of them lies where the played card was. */
  private playAdd(place: CTDurakPlace, id: number, isDouble: boolean): void {
    if (isDouble && this.isSettingsHandOneClick()) return;
    this.m_set_card = NO_CARD;
    this.disableModeMobileHand();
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
    this.unlocksOnly([id], true);
    this.m_hand.setShiftCards([id]);
  }

  // ---------- cards on their way ----------

  /** A card attacks: it leaves the hand as `cardb` and lies on the table as `carde`. */
  showAddBeats(cardb: number, carde: number): void {
    this.flyToTrick(cardb, carde, this.viewTable().logicTable().m_table_cards1.length, true);
  }

  /** A card beats the attack card `card`. */
  showBeatBeats(cardb: number, carde: number, card: number): void {
    this.flyToTrick(cardb, carde, this.viewTable().logicTable().m_table_cards1.indexOf(card), false);
  }

  private flyToTrick(cardb: number, carde: number, pair: number, isAttack: boolean): void {
    const table = this.viewTable();
    const trick: IFlightTarget = {
      getLanding: () => trickPlace(table.m_beats, table.m_beats.getCoord(pair, isAttack, true)),
      flyIn: () => table.m_beats.addCard(carde, isAttack, pair),
    };
    const begin = (): void => table.startSoundStr('lib_card_go');
    const end = (): void => table.startSoundStr('lib_card_table');
    table.addAnimQueue(new CTAnimationCard(table.getLayerAnim(), this.m_hand, trick, carde, FLIGHT, cardb, begin, end));
  }

  /** A card that has flown to the table comes back to the hand, which shows these cards. */
  returnCard(card: number, cards: readonly number[]): void {
    this.viewTable().addStep(() => {
      this.viewTable().m_beats.delCard(card);
      this.m_hand.setCards(cards);
    });
  }

  /** The seat takes the trick. */
  animDefence(): void {
    const place = this.logicPlace();
    if (!place) return;
    const table = this.viewTable();
    const { m_table_cards1, m_table_cards2 } = table.logicTable();
    const trick = [...m_table_cards1, ...m_table_cards2];
    const received = place.m_cards_add;
    const take = new CTAnimation();
    const begin = (): void => {
      for (const flight of takeTrick(table, this.m_hand, received, trick)) take.addElement(flight);
      table.animClearCards();
    };
    table.animLook();
    this.m_cards = place.m_cards;
    take.init(null, begin, () => this.m_hand.setCards(this.m_cards));
    table.addAnimQueue(take);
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

  showActionBeat(card: number): void {
    this.showAction(CEDurakTable.MESSAGE_ACTION_BEAT_CARD, card);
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

  private showAction(key: string, card = 0): void {
    if (!this.isShowAction()) return;
    const name = card > 0 ? this.getStringCard(card) : '';
    this.showSwim(this.getText(key).replace('{card}', () => name));
  }

  getStringCard(card: number): string {
    return getStringCard(card, (key) => this.getText(key));
  }

  private getText(key: string): string {
    return this.m_table_v.getCore().getLanguageStr(key);
  }
}
