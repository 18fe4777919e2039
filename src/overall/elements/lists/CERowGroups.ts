import { CVObject } from '../../../visuals/CVObject';

/** Rows of a group; one that grows to the double is parted. */
const SIZE = 50;

/**
 * The rows of a long list stand in groups on the page: the browser lays out and draws only the groups near the view.
 * The rows of a short list stand in its container.
 */
export class CERowGroups {
  /** From so many rows on a list is long. */
  static readonly LONG = 200;

  /** Groups that have lost or won rows. */
  private readonly m_changed = new Set<HTMLElement>();
  /** Groups that have been near the view. */
  private readonly m_seen = new WeakSet<Element>();
  private readonly m_observer = new IntersectionObserver((entries) => this.onView(entries));
  /** Pixels of one row; 0: not known yet. */
  private m_height = 0;

  /** `m_on_seen` hears that rows have come near the view for the first time. */
  constructor(
    private readonly m_container: Element,
    private readonly m_on_seen: () => void,
  ) {}

  destroy(): void {
    this.m_observer.disconnect();
  }

  /** A row that nobody can have seen yet. */
  isUnseen(row: Element | null): boolean {
    const group = row?.parentElement ?? null;
    return this.isGroup(group) && group !== this.m_container.firstElementChild && !this.m_seen.has(group);
  }

  /** Puts a row before another one or to the end. `length` counts the rows of the list. */
  place(row: HTMLElement, next: HTMLElement | null, length: number): void {
    const from = row.parentElement;
    if (next) CVObject.beforeLUL(next, row);
    else CVObject.appendChildLUL(this.getEnd(), row);
    if (length % CERowGroups.LONG === 0 && this.holdsRowsOnly(length)) this.build();
    this.update(row.parentElement);
    if (from !== row.parentElement) this.update(from);
  }

  /** To be told of a place that a row has left. */
  update(place: Element | null): void {
    if (!this.isGroup(place)) return;
    const count = place.childElementCount;
    if (count === 0) {
      place.remove();
      return;
    }
    if (count >= 2 * SIZE) this.addGroup([...place.children].slice(SIZE), place.nextSibling);
    if (this.m_changed.size === 0) queueMicrotask(() => this.writeHeights());
    this.m_changed.add(place);
  }

  private isGroup(place: Element | null): place is HTMLElement {
    return place?.className === 'vmcl_row_group' && place.parentNode === this.m_container;
  }

  private holdsRowsOnly(length: number): boolean {
    const { childElementCount, firstElementChild } = this.m_container;
    return childElementCount === length && !this.isGroup(firstElementChild);
  }

  private getEnd(): Element {
    const last = this.m_container.lastElementChild;
    if (!this.isGroup(last)) return this.m_container;
    return last.childElementCount < SIZE ? last : this.addGroup([], null);
  }

  private build(): void {
    const rows = [...this.m_container.children];
    for (let from = 0; from < rows.length; from += SIZE) this.addGroup(rows.slice(from, from + SIZE), null);
  }

  /** The group takes on the locks of the container; its rows have them already. */
  private addGroup(rows: Element[], next: Node | null): HTMLElement {
    const page = this.m_container.ownerDocument;
    const group = page.createElement('div');
    const focused = page.activeElement;
    group.className = 'vmcl_row_group';
    CVObject.setLULforAppend(this.m_container, group);
    this.m_container.insertBefore(group, next);
    if (group.previousElementSibling && this.m_seen.has(group.previousElementSibling)) this.m_seen.add(group);
    this.m_observer.observe(group);
    group.append(...rows);
    if (focused instanceof HTMLElement && group.contains(focused)) focused.focus({ preventScroll: true });
    if (rows.length > 0) this.update(group);
    return group;
  }

  /** The groups beside those in view count as well, so that scrolling meets no gap. */
  private onView(entries: readonly IntersectionObserverEntry[]): void {
    const shown = entries.filter(({ isIntersecting }) => isIntersecting).map(({ target }) => target);
    const near = shown.flatMap((group) => [group.previousElementSibling, group, group.nextElementSibling]);
    const unseen = near.filter((group) => this.isGroup(group)).filter((group) => !this.m_seen.has(group));
    for (const group of unseen) this.m_seen.add(group);
    if (unseen.length > 0) this.m_on_seen();
  }

  /** For the browser, which does not measure the groups out of view. */
  private writeHeights(): void {
    this.m_height ||= this.m_container.querySelector<HTMLElement>('.vmcl_row_group > *')?.offsetHeight ?? 0;
    for (const group of this.m_changed) {
      group.style.containIntrinsicHeight = this.m_height ? `auto ${this.m_height * group.childElementCount}px` : '';
    }
    this.m_changed.clear();
  }
}
