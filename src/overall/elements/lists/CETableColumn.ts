import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CElementsConst } from '../CElementsConst';
import { CETableRow } from '../tables/CETableRow';
import { CTTableOrder, type TRowView } from '../tables/CTTableOrder';
import { CTTableRow } from '../tables/CTTableRow';
import { CEComboList } from './CEComboList';

/** Rows that are built above and below those in view, so that fast scrolling meets no gap. */
const SPARE_ROWS = 12;
/** Rows that are built while the list has no size. */
const BLIND_ROWS = 24;
/** Milliseconds for which rows in view keep their places after each order and after the last move of the pointer. */
const TIME_STEADY = 2000;
/** The same for fingers, which come without a sign. */
const TIME_STEADY_TOUCH = 10_000;

const FORWARDED = [
  CElementsConst.EVENT_TABLE_PLAY,
  CElementsConst.EVENT_TABLE_VIEW,
  CElementsConst.EVENT_TABLE_INFO,
] as const;

class CETableRows extends CEComboList<CETableRow> {
  override getNewElement(): CETableRow | null {
    const old = super.getNewElement();
    const template = old ? null : this.getTemplateEl();
    return template ? new CETableRow(template) : old;
  }
}

/**
 * A scrolling column of tables. Only the rows in view and some around them stand on the page, so a room may have
 * thousands of tables. Changes are drawn once a frame, and no row moves while the pointer is over the list.
 */
export class CETableColumn extends CVObject {
  private readonly m_tables = new Map<string, CTTableRow>();
  private readonly m_order = new CTTableOrder();
  private readonly m_rows: CETableRows;
  private readonly m_box: HTMLElement;
  private readonly m_resize = new ResizeObserver(() => this.onResize());
  /** Pixels of one row; 0: not known yet. */
  private m_height = 0;
  private m_selected = '';
  private m_frame = 0;
  /** The order has to be looked at. */
  private m_sort = false;
  private m_timer: ReturnType<typeof setTimeout> | undefined;
  /** The pointer is over the list. */
  private m_pointer = false;
  private m_steady = CTBaseConst.isMobilDevice() ? TIME_STEADY_TOUCH : TIME_STEADY;
  /** When the pointer last did something. */
  private m_active = 0;
  private m_arranged = 0;

  constructor(display: HTMLElement, template: Element) {
    super();
    this.create(display);
    this.m_box = display.ownerDocument.createElement('div');
    CVObject.appendChildLUL(display, this.m_box);
    this.m_rows = new CETableRows(this.m_box, true, template);
    this.m_rows.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickRow));
    display.style.overflowAnchor = 'none'; // the column keeps its place itself
    display.tabIndex = -1;
    this.listenElement(display, CTEvent.EVENT_SCROLL, this.askFrame);
    this.listenElement(display, 'pointerenter', this.onPointerIn);
    this.listenElement(display, 'pointerleave', this.onPointerOut);
    this.listenElement(document, 'pointermove', this.onPointer);
    this.listenElement(document, 'pointerdown', this.onPointer);
    this.m_resize.observe(display);
  }

  override onDestroy(): void {
    this.m_resize.disconnect();
    cancelAnimationFrame(this.m_frame);
    clearTimeout(this.m_timer);
    this.unlistenElement(this.m_display, CTEvent.EVENT_SCROLL, this.askFrame);
    this.unlistenElement(this.m_display, 'pointerenter', this.onPointerIn);
    this.unlistenElement(this.m_display, 'pointerleave', this.onPointerOut);
    this.unlistenElement(document, 'pointermove', this.onPointer);
    this.unlistenElement(document, 'pointerdown', this.onPointer);
    this.m_rows.destroy();
    super.onDestroy();
  }

  isEmpty(): boolean {
    for (const row of this.m_tables.values()) if (!row.m_gone) return false;
    return true;
  }

  getTable(id: string): CTTableRow | null {
    const row = this.m_tables.get(id);
    return row && !row.m_gone ? row : null;
  }

  /** Adds a table or changes it. */
  setTable(id: string, fields: Partial<CTTableRow>): void {
    const known = this.m_tables.get(id);
    const row = known ?? new CTTableRow(id);
    const before = known?.m_gone ? -1 : known?.getRank();
    Object.assign(row, fields, { m_gone: false });
    this.m_tables.set(id, row);
    if (row.getRank() === before) this.askFrame();
    else this.askOrder();
  }

  /** The row stays as a shadow while somebody may be about to press it. */
  delTable(id: string): void {
    const row = this.m_tables.get(id);
    if (!row) return;
    row.m_gone = true;
    this.askOrder();
  }

  clearTables(): void {
    this.m_tables.clear();
    this.m_order.clear();
    this.m_rows.removeAll();
    this.m_selected = '';
    this.m_arranged = 0;
    if (this.m_display) this.m_display.scrollTop = 0;
    this.render();
  }

  /** An empty id takes the selection away. */
  select(id: string): void {
    this.m_selected = id;
    for (const row of this.m_rows.getListElements()) drawSelection(row, id);
  }

  updateLanguage(): void {
    this.m_rows.updateLanguage();
  }

  /** Draws what has changed; comes by itself with the next frame. */
  render(): void {
    cancelAnimationFrame(this.m_frame);
    this.m_frame = 0;
    const scroll = this.m_display;
    if (!scroll) return;
    const moved = this.m_sort ? this.arrange() : 0;
    const top = Math.max(0, scroll.scrollTop + moved * this.m_height);
    const from = Math.max(0, this.getView(top).m_from - SPARE_ROWS);
    const to = Math.min(this.m_order.rows.length, this.getView(top).m_to + SPARE_ROWS);
    this.showRows(this.m_order.rows.slice(from, to));
    if (!this.m_height && this.measureRow()) this.askFrame();
    this.m_box.style.paddingTop = `${from * this.m_height}px`;
    this.m_box.style.paddingBottom = `${(this.m_order.rows.length - to) * this.m_height}px`;
    if (moved) scroll.scrollTop = top;
  }

  /** False while there is no row to measure. */
  private measureRow(): boolean {
    this.m_height = this.m_rows.getItem(0)?.displayHTML()?.getBoundingClientRect().height ?? 0;
    return this.m_height > 0;
  }

  private readonly askFrame = (): void => {
    this.m_frame ||= requestAnimationFrame(() => this.render());
  };

  private getView(top = this.m_display?.scrollTop ?? 0): TRowView {
    const height = this.m_display?.clientHeight ?? 0;
    if (!this.m_height || !height) return { m_from: 0, m_to: BLIND_ROWS };
    return { m_from: Math.floor(top / this.m_height), m_to: Math.ceil((top + height) / this.m_height) };
  }

  /** Gives by how many places the rows in view have moved within the list. */
  private arrange(): number {
    const view = this.getView();
    const isHeld = this.m_order.rows.length > 0 && (view.m_from > 0 || this.isHeld());
    const moved = isHeld ? this.m_order.arrangeAround(this.m_tables, view) : 0;
    if (!isHeld) this.m_order.arrange(this.m_tables);
    if (!isHeld) this.m_arranged = performance.now();
    clearTimeout(this.m_timer);
    if (isHeld) this.m_timer = setTimeout(() => this.askOrder(), TIME_STEADY);
    this.m_sort = false;
    this.forgetGone();
    return moved;
  }

  private askOrder(): void {
    this.m_sort = true;
    this.askFrame();
  }

  private isHeld(): boolean {
    const now = performance.now();
    const isSteady = now - Math.max(this.m_arranged, this.m_active) < this.m_steady;
    return this.m_pointer || isSteady || !!this.m_box.querySelector(':focus-visible');
  }

  private forgetGone(): void {
    const shown = new Set(this.m_order.rows);
    for (const row of this.m_tables.values()) if (row.m_gone && !shown.has(row)) this.m_tables.delete(row.m_id);
  }

  private showRows(rows: readonly CTTableRow[]): void {
    const wanted = new Set(rows);
    for (const item of [...this.m_rows.getListElements()]) {
      if (!wanted.has(item.getData() as CTTableRow)) this.takeOut(item);
    }
    for (const [index, row] of rows.entries()) this.showRow(row, index);
  }

  private showRow(row: CTTableRow, index: number): void {
    const current = this.m_rows.getItem(index);
    if (current?.getData() === row) {
      current.draw();
      return;
    }
    const known = this.m_rows.getItemEid(row.m_id);
    const item = known ?? this.m_rows.getNewElement();
    if (!item) return;
    if (known) this.m_rows.deleteItemEid(row.m_id, false);
    else for (const type of FORWARDED) item.addEventListener(type, CTEvent.CBind(this, this.dispatchEvent));
    item.initData(row.m_id, row);
    drawSelection(item, this.m_selected);
    this.m_rows.insertItemElAppend(item, index, row.m_id, row);
  }

  /** The focus goes to the column, so that the keys go on scrolling. */
  private takeOut(item: CETableRow): void {
    const hadFocus = item.display()?.contains(this.document().activeElement);
    this.m_rows.deleteItemEid(item.getEid());
    if (hadFocus) this.displayHTML()?.focus({ preventScroll: true });
  }

  private onClickRow(event: CTEvent<string>): void {
    this.dispatchEvent(event);
  }

  private onResize(): void {
    this.measureRow();
    this.askFrame();
  }

  private onPointerIn(): void {
    this.m_pointer = true;
  }

  private onPointerOut(): void {
    this.m_pointer = false;
  }

  /** Whoever moves the pointer may be on the way to a row. */
  private onPointer(event: PointerEvent): void {
    this.m_active = performance.now();
    this.m_steady = event.pointerType === 'mouse' ? TIME_STEADY : TIME_STEADY_TOUCH;
  }
}

function drawSelection(row: CETableRow, selected: string): void {
  const isSelected = selected !== '' && row.isEid(selected);
  if (isSelected === row.isSelect()) return;
  if (isSelected) row.setSelect();
  else row.unSelect();
}
