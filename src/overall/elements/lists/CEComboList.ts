import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import type { CEListElement, TEid } from './CEListElement';
import { CERowGroups } from './CERowGroups';
import { CERowKeys } from './CERowKeys';
import { findPlace, sortItems, type TSortItems } from './findPlace';

/**
 * A list of items in display order. An owning list keeps up to 100 of the items taken out of it and hands them out
 * again; a list that doesn't own its items leaves them on the page. It reports clicks, and its owner selects.
 */
export class CEComboList<T extends CEListElement = CEListElement> extends CVObject {
  static readonly DEF_MAX_CASH = 100;

  private readonly m_self: boolean;
  private readonly m_template: Element | null;
  protected readonly m_groups: CERowGroups;
  private m_keys: CERowKeys | null = null;
  private m_items: T[] = [];
  private m_cash: T[] = [];
  private m_select = -1;
  /** The order that all items were placed by; null: they came in some other way. */
  private m_sorted: TSortItems<never> | null = null;

  constructor(container: Element, self = true, template: Element | null = null) {
    super();
    this.create(container);
    this.m_self = self;
    this.m_groups = new CERowGroups(container, () => this.onRowsSeen());
    this.m_template = template ?? takeTemplate(container);
  }

  /** Puts every new item first. */
  static sortFunBefore(): number {
    return 1;
  }

  override onDestroy(): void {
    this.clear();
    if (this.m_self) {
      for (const item of this.m_items) this.dropItem(item);
      this.clearCash();
    }
    this.m_items = [];
    this.m_groups.destroy();
    this.m_keys?.destroy();
    super.onDestroy();
  }

  /** For a list with too many rows to pass with Tab. */
  walkByArrows(): void {
    this.m_keys ??= new CERowKeys(this.m_display, () => this.m_items.map((item) => item.displayHTML()));
  }

  /** Forgets the selection; the looks stay. */
  clear(): void {
    this.m_select = -1;
  }

  clearCash(): void {
    for (const item of this.m_cash.splice(0)) item.destroy();
  }

  isEmpty(): boolean {
    return this.m_items.length === 0;
  }

  updateLanguage(): void {
    for (const item of this.m_items) item.updateLanguageEl();
  }

  /** A copy of the template; without `deep` an empty one. */
  getTemplateEl(deep = true): HTMLElement | null {
    return (this.m_template?.cloneNode(deep) as HTMLElement | undefined) ?? null;
  }

  /** Overridden to build an item when none is kept for reuse. Reused items have no listeners left. */
  getNewElement(): T | null {
    return this.m_cash.pop() ?? null;
  }

  addItem(eid: TEid, data: unknown, sort: TSortItems<T> | null = null): number {
    const item = this.getNewElement();
    return item ? this.addItemEx(eid, data, item, sort) : -1;
  }

  addItemEl(item: T, eid: TEid, data: unknown = null, sort: TSortItems<T> | null = null): number {
    return this.addItemEx(eid, data, item, sort);
  }

  addItemElAppend(item: T, eid: TEid, data: unknown = null, sort: TSortItems<T> | null = null): number {
    return this.addItemAppendChild(this.addItemEx(eid, data, item, sort), item);
  }

  /** For an item that already has its eid and data. */
  insertItemElAppend(item: T, position: number, eid: TEid, data: unknown = null): number {
    return this.addItemAppendChild(this.addItemEx(eid, data, item, null, position, true), item);
  }

  /** Takes the item into the list, but not its node into the page. Gives its index, or -1 when it refuses the data. */
  addItemEx(
    eid: TEid,
    data: unknown,
    item: T,
    sort: TSortItems<T> | null = null,
    position = -1,
    initialised = false,
  ): number {
    if (!initialised && !item.initData(eid, data)) return -1;
    item.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickElement));
    if (this.isEmpty()) this.m_sorted = sort;
    const sorted = sort !== null && sort === this.m_sorted;
    const given = position >= 0 && position < this.m_items.length ? position : this.m_items.length;
    const index = sort ? findPlace(this.m_items, item, sort, sorted) : given;
    if (!sorted) this.m_sorted = null;
    this.m_items.splice(index, 0, item);
    if (this.m_select >= index) this.m_select++;
    return index;
  }

  /** Fills an empty list with items that have their eid and data: they are sorted once, and placed one after another. */
  addItemsSorted(items: readonly T[], sort: TSortItems<T>): void {
    for (const item of sortItems(items, sort)) this.appendItem(item);
    this.m_sorted = sort;
  }

  /** An item has changed: in a sorted list it goes to where it belongs now, and so the list stays sorted. */
  resortItem(item: T): void {
    const sort = this.m_sorted as TSortItems<T> | null;
    const index = this.m_items.indexOf(item);
    const [before, after] = [this.getItem(index - 1), this.getItem(index + 1)];
    if (!sort || index < 0 || ((!before || sort(before, item) >= 0) && (!after || sort(item, after) >= 0))) return;
    const selected = this.getSelect();
    this.m_items.splice(index, 1);
    const place = findPlace(this.m_items, item, sort, true);
    this.m_items.splice(place, 0, item);
    this.m_select = selected ? this.m_items.indexOf(selected) : -1;
    this.addItemAppendChild(place, item);
  }

  private appendItem(item: T): void {
    item.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickElement));
    this.addItemAppendChild(this.m_items.push(item) - 1, item);
  }

  /** Places the node of the item at that index. */
  addItemAppendChild(index: number, item: T): number {
    const next = this.getItem(index + 1)?.displayHTML() ?? null;
    const node = item.displayHTML();
    if (index >= 0 && node) this.m_groups.place(node, next, this.m_items.length);
    return index;
  }

  getItem(index: number): T | null {
    return this.m_items[index] ?? null;
  }

  getItemIndEid(eid: TEid): number {
    return this.m_items.findIndex((item) => item.isEid(eid));
  }

  getItemEid(eid: TEid): T | null {
    return this.getItem(this.getItemIndEid(eid));
  }

  /** The list's own array. */
  getListElements(): T[] {
    return this.m_items;
  }

  selectInd(index: number): void {
    const item = this.getItem(index);
    if (!item || index === this.m_select) return;
    this.unSelects();
    this.m_select = index;
    item.setSelect();
  }

  selectEid(eid: TEid): void {
    this.selectInd(this.getItemIndEid(eid));
  }

  unSelectInd(index: number): void {
    if (this.m_select === index) this.m_select = -1;
    this.getItem(index)?.unSelect();
  }

  unSelectEid(eid: TEid): void {
    this.unSelectInd(this.getItemIndEid(eid));
  }

  unSelects(): void {
    this.getSelect()?.unSelect();
    this.m_select = -1;
  }

  getSelectIndex(): number {
    return this.isEmpty() ? -1 : this.m_select;
  }

  getSelect(): T | null {
    return this.getItem(this.m_select);
  }

  getSelects(): T[] {
    const item = this.getSelect();
    return item ? [item] : [];
  }

  /** Without `destroy` the item comes out as it is, its node in its place, so that the owner can move it. */
  deleteItemInd(index: number, destroy = true): boolean {
    const item = this.getItem(index);
    if (!item) return false;
    if (this.m_select === index) this.m_select = -1;
    else if (this.m_select > index) this.m_select--;
    this.m_items.splice(index, 1);
    item.removeEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickElement));
    if (destroy) this.destroyElement(item);
    return true;
  }

  deleteItemEid(eid: TEid, destroy = true): boolean {
    return this.deleteItemInd(this.getItemIndEid(eid), destroy);
  }

  removeAll(): void {
    const items = this.m_items;
    this.m_items = [];
    this.m_select = -1;
    for (const item of items) this.dropItem(item);
  }

  swapIndItem(i: number, j: number): boolean {
    const [a, b] = [this.getItem(Math.min(i, j)), this.getItem(Math.max(i, j))];
    if (!a || !b) return false;
    if (a === b) return true;
    swapNodes(a.displayHTML(), b.displayHTML(), this.getItem(Math.max(i, j) + 1)?.displayHTML() ?? null);
    [this.m_items[i], this.m_items[j]] = [this.m_items[j], this.m_items[i]];
    if (this.m_select === i) this.m_select = j;
    else if (this.m_select === j) this.m_select = i;
    this.m_sorted = null;
    return true;
  }

  /** Keeps an item that has left an owning list for reuse, or ends it. */
  destroyElement(item: T): void {
    if (!this.m_self) return;
    const place = item.displayHTML()?.parentElement ?? null;
    item.removeParentChild();
    this.m_groups.update(place);
    if (this.m_cash.length >= CEComboList.DEF_MAX_CASH) {
      item.destroy();
      return;
    }
    item.clearReuse();
    this.m_cash.push(item);
  }

  /** Overridden to finish rows of a long list that come near the view. */
  protected onRowsSeen(): void {
    // rows are whole from the start here
  }

  protected onClickElement(event: CTEvent): void {
    this.dispatchEvent(event);
  }

  /** An item that is reused or destroyed loses its listeners and data there. */
  private dropItem(item: T): void {
    if (this.m_self) {
      this.destroyElement(item);
      return;
    }
    item.removeEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickElement));
    item.clearAll();
  }
}

/** Takes the sample row out of the page and gives the copy that rows are made from. */
function takeTemplate(container: Element): Element | null {
  const sample = CVObject.getHtmlObj(container, 'eo_template');
  const template = sample?.cloneNode(true) as Element | undefined;
  sample?.remove();
  template?.classList.remove('eo_template');
  return template ?? null;
}

/** `next` is the node after b, or null when b is the last. */
function swapNodes(a: HTMLElement | null, b: HTMLElement | null, next: HTMLElement | null): void {
  const parent = b?.parentNode;
  if (!a || !b) return;
  CVObject.beforeLUL(a, b);
  if (next) CVObject.beforeLUL(next, a);
  else CVObject.appendChildLUL(parent, a);
}
