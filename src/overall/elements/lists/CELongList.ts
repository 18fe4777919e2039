import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CEFrameTurns } from './CEFrameTurns';
import type { CEListElement } from './CEListElement';
import { CERowKeys } from './CERowKeys';

/** Rows that are built above and below those in view, so that fast scrolling meets no gap. */
const SPARE_ROWS = 12;
/** Rows that are built while the list has no size. */
const BLIND_ROWS = 24;
/** With more new rows in view than this, a list that shares its frames leaves those around them to its next turn. */
const FEW_ROWS = 4;

/** The names of a box's measures along the way in which a list scrolls. */
const DOWN = {
  scroll: 'scrollTop',
  client: 'clientHeight',
  start: 'top',
  size: 'height',
  before: 'paddingTop',
  after: 'paddingBottom',
} as const;
const ACROSS = {
  scroll: 'scrollLeft',
  client: 'clientWidth',
  start: 'left',
  size: 'width',
  before: 'paddingLeft',
  after: 'paddingRight',
} as const;

/** The rows that the player has before their eyes, from the first to behind the last. */
export interface TRowView {
  m_from: number;
  m_to: number;
}

/** What the rows of a list are. */
export interface TLongRows<D> {
  /** Unique within the list. */
  getKey(data: D): string;
  /** A row draws in `initData` (key, data), again at every redraw, and serves for other data later. */
  newRow(): CEListElement;
  /** The rows' events that the list passes on beside "click". */
  readonly events?: readonly string[];
}

/**
 * A scrolling list of which only the rows in view and some around them stand on the page, so it may have thousands.
 * All rows are equally high, without margins; only the selected one may grow. Changes are drawn once a frame. The list
 * reports clicks with the row's key, and its owner selects. Where the styles make the rows' box a flex row, the list
 * scrolls sideways, and what is said of heights holds for widths.
 */
export class CELongList<D> extends CVObject {
  protected readonly m_box: HTMLElement;
  private readonly m_keys: CERowKeys;
  private m_data: readonly D[] = [];
  /** The rows on the page by key, in their order, and those that wait for their next use. */
  private m_shown = new Map<string, CEListElement>();
  private readonly m_spare: CEListElement[] = [];
  private readonly m_resize = new ResizeObserver(() => this.onResize());
  /** Pixels of one row; 0: not known yet. */
  private m_height = 0;
  /** Pixels by which the selected row is higher. */
  private m_growth = 0;
  private m_way: typeof DOWN | typeof ACROSS = DOWN;
  private m_selected = '';
  private m_turns = new CEFrameTurns();
  private m_is_sharing = false;
  private readonly m_draw = (): void => this.render();

  /** `display` is the element that scrolls; the rows come after what stands in it. */
  constructor(
    display: HTMLElement,
    private readonly m_rows: TLongRows<D>,
  ) {
    super();
    this.create(display);
    this.m_box = display.ownerDocument.createElement('div');
    CVObject.appendChildLUL(display, this.m_box);
    display.style.overflowAnchor = 'none'; // the list keeps its place itself
    display.tabIndex = -1;
    this.m_keys = new CERowKeys(display, () => this.getShown().map((row) => row.displayHTML()));
    this.listenElement(display, CTEvent.EVENT_SCROLL, this.redraw);
    this.m_resize.observe(display);
  }

  override onDestroy(): void {
    this.m_resize.disconnect();
    this.m_keys.destroy();
    this.m_turns.cancel(this.m_draw);
    this.unlistenElement(this.m_display, CTEvent.EVENT_SCROLL, this.redraw);
    for (const row of [...this.m_shown.values(), ...this.m_spare]) row.destroy();
    this.m_box.remove();
    super.onDestroy();
  }

  /** Lists that change all at once take turns at drawing, do less in each turn, and have no rows off the page. */
  shareFrames(turns: CEFrameTurns): void {
    this.m_turns = turns;
    this.m_is_sharing = true;
  }

  /** In the order in which they stand. Scroll position and selection stay. */
  setRows(data: readonly D[]): void {
    this.m_data = data;
    this.redraw();
  }

  /** Empties the list at once, and forgets scroll position and selection. */
  clearRows(): void {
    this.m_data = [];
    this.m_selected = '';
    if (this.m_display) this.m_display[this.m_way.scroll] = 0;
    this.render();
  }

  /** An empty key takes the selection away. */
  select(key: string): void {
    this.m_selected = key;
    this.m_growth = 0;
    for (const [one, row] of this.m_shown) drawSelection(row, one === key);
    this.redraw();
  }

  /** Empty: none. */
  getSelected(): string {
    return this.m_selected;
  }

  updateLanguage(): void {
    for (const row of [...this.m_shown.values(), ...this.m_spare]) row.updateLanguageEl();
    this.redraw();
  }

  /** The data of some rows has changed. */
  redraw(): void {
    if (!this.isDestroy()) this.m_turns.ask(this.m_draw);
  }

  /** Draws what has changed; comes by itself with the next frame. */
  render(): void {
    const scroll = this.m_display;
    if (!scroll) return;
    const moved = this.arrange();
    this.m_turns.cancel(this.m_draw);
    const top = Math.max(0, scroll[this.m_way.scroll] + moved * this.m_height);
    const view = this.getView(top);
    const spare = this.countSpare(view);
    const to = Math.min(this.m_data.length, view.m_to + spare);
    // a list that has become shorter still shows its end
    const from = Math.max(0, Math.min(view.m_from, to - (view.m_to - view.m_from)) - spare);
    this.showRows(this.m_data.slice(from, to));
    if (!this.m_height && this.measureRow()) this.redraw();
    if (!spare && to > 0) this.redraw();
    this.padRows(from, to);
    if (moved) scroll[this.m_way.scroll] = top;
  }

  /** A hook before each drawing: may set the rows, and gives by how many places those in view have moved by that. */
  protected arrange(): number {
    return 0;
  }

  /** The rows that stand on the page. */
  protected getShown(): CEListElement[] {
    return [...this.m_shown.values()];
  }

  protected getView(scrolled = this.m_display?.[this.m_way.scroll] ?? 0): TRowView {
    const height = this.m_display?.[this.m_way.client] ?? 0;
    if (!this.m_height || !height) return { m_from: 0, m_to: this.countBlind() };
    const top = Math.max(0, scrolled - this.getOffset());
    return { m_from: Math.floor(top / this.m_height), m_to: Math.ceil((top + height) / this.m_height) };
  }

  private countBlind(): number {
    if (!this.m_is_sharing) return BLIND_ROWS;
    return this.m_display?.isConnected ? BLIND_ROWS / 3 : 0;
  }

  private countSpare({ m_from, m_to }: TRowView): number {
    if (!this.m_is_sharing) return SPARE_ROWS;
    const fresh = this.m_data.slice(m_from, m_to).filter((data) => !this.m_shown.has(this.m_rows.getKey(data)));
    return m_to > 0 && fresh.length <= FEW_ROWS ? SPARE_ROWS / 2 : 0;
  }

  /** Pixels of what scrolls above the first row. */
  private getOffset(): number {
    const scroll = this.m_display;
    if (!scroll || !this.m_box.previousElementSibling) return 0;
    const [box, whole] = [this.m_box, scroll].map((part) => part.getBoundingClientRect()[this.m_way.start]);
    return box - whole + scroll[this.m_way.scroll];
  }

  private indexOf(key: string): number {
    return this.m_data.findIndex((data) => this.m_rows.getKey(data) === key);
  }

  /** False while there is no row to measure. */
  private measureRow(): boolean {
    const way = getComputedStyle(this.m_box).display === 'flex' ? ACROSS : DOWN;
    if (way !== this.m_way) this.m_box.style.padding = '';
    this.m_way = way;
    this.m_height = this.getHeight(this.getShown().find((row) => !row.isSelect()));
    return this.m_height > 0;
  }

  private getHeight(row: CEListElement | undefined): number {
    return row?.display()?.getBoundingClientRect()[this.m_way.size] ?? 0;
  }

  /** The rows that are not on the page keep their room. */
  private padRows(from: number, to: number): void {
    const selected = this.m_shown.get(this.m_selected);
    if (selected && this.m_height) this.m_growth = Math.max(0, this.getHeight(selected) - this.m_height);
    const index = this.m_growth && !selected ? this.indexOf(this.m_selected) : -1;
    const [above, below] = [index >= 0 && index < from, index >= to].map((isThere) => (isThere ? this.m_growth : 0));
    this.m_box.style[this.m_way.before] = `${from * this.m_height + above}px`;
    this.m_box.style[this.m_way.after] = `${(this.m_data.length - to) * this.m_height + below}px`;
  }

  /** A row that stays keeps its element, and with it the focus and a press that has begun. */
  private showRows(rows: readonly D[]): void {
    const wanted = new Map(rows.map((data) => [this.m_rows.getKey(data), data]));
    const before = this.m_shown;
    for (const [key, row] of before) if (!wanted.has(key)) this.takeOut(row);
    this.m_shown = new Map();
    let next = this.m_box.firstElementChild;
    for (const [key, data] of wanted) {
      const row = before.get(key) ?? this.takeRow();
      this.m_shown.set(key, row);
      row.initData(key, data);
      drawSelection(row, key === this.m_selected);
      next = this.place(row, next);
    }
  }

  /** Gives the element before which the following row belongs. */
  private place(row: CEListElement, next: Element | null): Element | null {
    const element = row.displayHTML();
    if (!element) return next;
    if (element.contains(this.document().activeElement)) this.clearWay(element, next);
    else if (element !== next) return this.insertRow(element, next);
    return element.nextElementSibling;
  }

  private insertRow(element: HTMLElement, next: Element | null): Element | null {
    if (next instanceof HTMLElement) CVObject.beforeLUL(next, element);
    else CVObject.appendChildLUL(this.m_box, element);
    return next;
  }

  /** A row with the focus would lose it by moving, so those from `next` up to it go behind it. */
  private clearWay(element: HTMLElement, next: Element | null): void {
    for (let row = next; row && row !== element; ) {
      const after = row.nextElementSibling;
      CVObject.appendChildLUL(this.m_box, row);
      row = after;
    }
  }

  private takeRow(): CEListElement {
    const row = this.m_spare.pop() ?? this.m_rows.newRow();
    const pass = CTEvent.CBind(this, this.dispatchEvent);
    for (const type of [CTEvent.EVENT_CLICK, ...(this.m_rows.events ?? [])]) row.addEventListener(type, pass);
    return row;
  }

  /** The focus goes to the list, so that the keys go on scrolling. */
  private takeOut(row: CEListElement): void {
    const hadFocus = row.display()?.contains(this.document().activeElement);
    row.removeParentChild();
    row.clearReuse();
    this.m_spare.push(row);
    if (hadFocus) this.displayHTML()?.focus({ preventScroll: true });
  }

  private onResize(): void {
    this.measureRow();
    this.redraw();
  }
}

function drawSelection(row: CEListElement, isSelected: boolean): void {
  if (isSelected === row.isSelect()) return;
  if (isSelected) row.setSelect();
  else row.unSelect();
}
