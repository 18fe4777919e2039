import { CTArray } from '../../overall/object/CTArray';
import { Point } from '../../overall/object/Point';
import type { Rectangle } from '../../overall/object/Rectangle';
import { CEHandBase, type TPicked } from '../sdk/anim/CEHandBase';
import { CardElemCont } from './CardElemCont';
import { CECardContent } from './CECardContent';
import { CTCard } from './CTCard';

export type TCardSort = (a: CardElemCont, b: CardElemCont) => number;

const GAP = -1;

/**
 * A row of cards: a player's hand, a pile, a talon. It keeps the table's order. Where an operation takes `ids` and
 * `pos`, it means the cards with these ids, with `pos` the cards at these positions, and without `ids` all cards.
 */
export class CECardsHand extends CEHandBase<CECardContent, CardElemCont> {
  static readonly SORT_UNSORT = 0;
  static readonly SORT_SUIT_TO_RANG = 1;
  static readonly SORT_RANG_TO_SUIT = 2;
  // Letters of ranks and suits, the lowest first.
  static readonly VECTOR_SORT_RANG_BASE = '234567890JQKABR';
  /** The ten stands between king and ace. */
  static readonly VECTOR_SORT_RANG_TYPE2 = '23456789JQK0ABR';
  static readonly VECTOR_SORT_SUIT_BASE = 'PTBCJ';

  private m_typesort = CECardsHand.SORT_RANG_TO_SUIT;
  private m_sortrangs = CECardsHand.VECTOR_SORT_RANG_BASE;
  private m_sortsuits = CECardsHand.VECTOR_SORT_SUIT_BASE;
  private m_sortfun: TCardSort | null = null;
  /** Empty places between two groups. */
  private m_group = 0;

  constructor(
    display: Element | null,
    cards: readonly number[] | null = null,
    size: Point | null = null,
    xy: Point | null = null,
    typeR?: number,
  ) {
    super(display, CTCard.getWidthCard(), CTCard.DEF_HEIGHT);
    this.init(cards, size, xy, typeR);
  }

  static getObjArray(ids: readonly number[]): CardElemCont[] {
    return ids.map((id) => new CardElemCont(id));
  }

  /** `typeR` above 0: from the right edge to the left. `max_visible` above 0: only that many are drawn, the last ones. */
  init(
    cards: readonly number[] | null = null,
    size: Point | null = null,
    xy: Point | null = null,
    typeR?: number,
    max_visible = 0,
  ): void {
    this.m_max_visible = max_visible;
    this.m_typesort = CECardsHand.SORT_RANG_TO_SUIT;
    this.m_sortrangs = CECardsHand.VECTOR_SORT_RANG_BASE;
    this.m_sortsuits = CECardsHand.VECTOR_SORT_SUIT_BASE;
    this.m_sortfun = null;
    this.m_group = 0;
    this.initArea(size, xy, typeR);
    this.showExactly(cards ?? []);
  }

  override clear(): void {
    this.m_typesort = CECardsHand.SORT_UNSORT;
    this.m_sortrangs = '';
    this.m_sortsuits = '';
    this.m_sortfun = null;
    this.m_group = 0;
    super.clear();
  }

  setTypeSort(typesort: number, rang = '', suit = ''): void {
    this.m_typesort = typesort;
    this.m_sortrangs = rang || this.m_sortrangs;
    this.m_sortsuits = suit || this.m_sortsuits;
    this.layAgain();
  }

  setFunSort(fun: TCardSort | null): void {
    this.m_sortfun = fun;
    this.layAgain();
  }

  /** For `setFunSort`: the cards stay as they were given. */
  noSortCards(_a: CardElemCont, _b: CardElemCont): number {
    return 0;
  }

  setGroup(group: number): void {
    this.m_group = group;
    this.layAgain();
  }

  /** The hand shows exactly these cards, all locked. */
  setCards(ids: readonly number[]): void {
    this.setShift(false);
    this.showExactly(ids);
  }

  addCards(ids: readonly number[]): void {
    this.add(ids);
  }

  delCards(ids: readonly number[], pos = false): void {
    this.removeMany(ids, pos);
  }

  /** False when the hand has no such card. */
  delCard(id: number, pos = false): boolean {
    return this.removeOne(id, pos);
  }

  clearCards(): void {
    this.removeAll();
  }

  override takeDealt(ids: readonly number[], add: boolean): void {
    this.setCards(add ? [...this.getCards(), ...ids] : ids);
  }

  /** Sorts the records and gives each its place. */
  calculatePosCards(records: CardElemCont[]): void {
    this.layOut(records);
  }

  updateCards(records: readonly CardElemCont[] | null = null): void {
    this.apply(records);
  }

  /** The places that these cards would have after being added. */
  calculateAddCards(ids: readonly number[]): CardElemCont[] {
    return this.layAdded(ids);
  }

  getRectFirstCard(): Rectangle {
    return this.firstPlace();
  }

  getWidthCard(): number {
    return CTCard.getWidthCard(this.getHeightCard());
  }

  getHeightCard(): number {
    return Math.min(this.m_sizeRect.height, CTCard.DEF_HEIGHT);
  }

  countCards(): number {
    return this.m_list.length;
  }

  getCards(): number[] {
    return this.shownIds();
  }

  getSetCards(): number[] {
    return this.shownIds((card) => card.isSet());
  }

  getObjCard(pos: number): CardElemCont | null {
    return this.m_list[pos] ?? null;
  }

  /** For each id the position of a card of its own, or `CARD_ID_NAN`. */
  getPosCards(ids: readonly number[]): number[] {
    return this.findPositions(ids);
  }

  setShift(fshift: boolean, fset = false, ids: TPicked = null, pos = false): void {
    this.eachCard(ids, pos, (card) => card.setShift(fshift, fset));
    for (const record of this.m_list) record.updateParamObj();
  }

  locks(ids: TPicked = null, pos = false): void {
    this.setShift(false, false, ids, pos);
  }

  /** With `fset`, a press selects the card. */
  unlocks(ids: TPicked = null, pos = false, fset = false): void {
    this.setShift(true, fset, ids, pos);
  }

  locksAndUnBlack(ids: TPicked = null, pos = false): void {
    this.locks(ids, pos);
    this.unBlackCards(ids, pos);
  }

  /** Only the cards that can be played stay bright. */
  unlocksAndBlack(ids: TPicked = null, pos = false, fset = false): void {
    this.blackOthers(ids, pos);
    this.unlocks(ids, pos, fset);
  }

  blackOthers(ids: TPicked, pos = false): void {
    const bright = this.pick(ids, pos);
    for (const record of this.m_list) record.m_obj?.setBlack(!bright.includes(record));
  }

  /** Selects those of the cards that can be selected. */
  setShiftCards(ids: TPicked = null, pos = false): void {
    this.eachCard(ids, pos, (card) => card.aplySet(true));
  }

  /** Points out cards that stay locked. Locking, unlocking or any change of the hand lowers them. */
  raiseCards(ids: readonly number[]): void {
    this.eachCard(ids, false, (card) => card.raise());
  }

  /** These cards can only pass the attack on, and are called so until they are locked or unlocked. */
  namePassing(ids: readonly number[]): void {
    this.eachCard(ids, false, (card) => card.setPassing());
  }

  unsetShiftCards(ids: TPicked = null, pos = false): void {
    this.eachCard(ids, pos, (card) => card.aplySet(false));
  }

  setBlack(black: boolean, alfa = CECardContent.DEF_BLACK, ids: TPicked = null, pos = false): void {
    this.eachCard(ids, pos, (card) => card.setBlack(black, alfa));
  }

  blackCards(ids: TPicked = null, pos = false, alfa = CECardContent.DEF_BLACK): void {
    this.setBlack(true, alfa, ids, pos);
  }

  unBlackCards(ids: TPicked = null, pos = false): void {
    this.setBlack(false, CECardContent.DEF_BLACK, ids, pos);
  }

  protected override pieceSize(): Point {
    return new Point(this.getWidthCard(), this.getHeightCard());
  }

  protected override newRecord(id: number): CardElemCont {
    return new CardElemCont(id);
  }

  protected override newView(record: CardElemCont): CECardContent {
    return new CECardContent(this.document(), record.m_id, this.getHeightCard());
  }

  protected override applyRecord(record: CardElemCont, card: CECardContent): void {
    if (card.getCardId() !== record.m_id) card.cardChange(record.m_id);
    card.updateSetShift(record.m_fshift, record.m_fset, record.m_set);
  }

  protected override readView(record: CardElemCont): void {
    record.updateParamObj();
  }

  protected override layOut(records: CardElemCont[]): void {
    CTArray.sortConstOrder(records, this.m_sortfun ?? this.sortCards.bind(this));
    super.layOut(this.addGaps(records));
  }

  private layAgain(): void {
    this.layOut(this.m_list);
    this.apply();
  }

  private eachCard(ids: TPicked, pos: boolean, act: (card: CECardContent) => void): void {
    for (const { m_obj } of this.pick(ids, pos)) if (m_obj) act(m_obj);
  }

  /** A letter that the order lacks comes first. */
  private sortCards(a: CardElemCont, b: CardElemCont): number {
    if (this.m_typesort === CECardsHand.SORT_UNSORT) return 0;
    const bySuit = this.indexOfSuit(a) - this.indexOfSuit(b);
    const byRank = this.indexOfRank(a) - this.indexOfRank(b);
    return this.m_typesort === CECardsHand.SORT_RANG_TO_SUIT ? byRank || bySuit : bySuit || byRank;
  }

  private indexOfSuit({ m_id }: CardElemCont): number {
    return this.m_sortsuits.indexOf(CTCard.getSuitStr(m_id));
  }

  private indexOfRank({ m_id }: CardElemCont): number {
    return this.m_sortrangs.indexOf(CTCard.getRangStr(m_id));
  }

  private addGaps(records: readonly CardElemCont[]): CardElemCont[] {
    if (this.m_group <= 0) return [...records];
    const groupOf = this.m_typesort === CECardsHand.SORT_RANG_TO_SUIT ? CTCard.getRang : CTCard.getSuit;
    return records.flatMap((record, i) => {
      const isNew = i > 0 && groupOf(record.m_id) !== groupOf(records[i - 1].m_id);
      return isNew ? [...CECardsHand.getObjArray(Array(this.m_group).fill(GAP)), record] : [record];
    });
  }
}
