import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTEvent } from '../../events/CTEvent';
import { CElementsConst } from '../CElementsConst';
import { CELongList, type TRowView } from '../lists/CELongList';
import { CETableRow } from './CETableRow';
import { CTTableOrder } from './CTTableOrder';
import { CTTableRow } from './CTTableRow';

/** Milliseconds for which rows in view keep their places after each order and after the last move of the pointer. */
const TIME_STEADY = 2000;
/** The same where a hand may press without another sign: a finger, a pointer over the list, a key, one who has scrolled. */
const TIME_STEADY_HAND = 10_000;

const FORWARDED = [
  CElementsConst.EVENT_TABLE_PLAY,
  CElementsConst.EVENT_TABLE_VIEW,
  CElementsConst.EVENT_TABLE_INFO,
] as const;

/** A scrolling column of tables in their order. Rows hold still for a hand that is about to press. */
export class CETableColumn extends CELongList<CTTableRow> {
  private readonly m_tables = new Map<string, CTTableRow>();
  private readonly m_order = new CTTableOrder();
  /** The order has to be looked at. */
  private m_sort = false;
  /** It was asked for out of sight, where no hand is about to press. */
  private m_unseen = false;
  private m_timer: ReturnType<typeof setTimeout> | undefined;
  /** The pointer is over the list. */
  private m_pointer = false;
  private m_steady = CTBaseConst.isMobilDevice() ? TIME_STEADY_HAND : TIME_STEADY;
  /** When the player last moved the pointer, pressed a key in the list or scrolled it. */
  private m_active = 0;
  private m_arranged = 0;

  constructor(display: HTMLElement, template: Element) {
    super(display, {
      getKey: (row) => row.m_id,
      newRow: () => new CETableRow(template.cloneNode(true) as Element),
      events: FORWARDED,
    });
    this.listenElement(display, 'pointerenter', this.onPointerIn);
    this.listenElement(display, 'pointerleave', this.onPointerOut);
    this.listenElement(display, 'keyup', this.onActive); // Tab comes up where it has led
    this.listenElement(display, CTEvent.EVENT_SCROLL, this.onActive);
    this.listenElement(document, 'pointermove', this.onPointer);
    this.listenElement(document, 'pointerdown', this.onPointer);
  }

  override onDestroy(): void {
    clearTimeout(this.m_timer);
    this.unlistenElement(this.m_display, 'pointerenter', this.onPointerIn);
    this.unlistenElement(this.m_display, 'pointerleave', this.onPointerOut);
    this.unlistenElement(this.m_display, 'keyup', this.onActive);
    this.unlistenElement(this.m_display, CTEvent.EVENT_SCROLL, this.onActive);
    this.unlistenElement(document, 'pointermove', this.onPointer);
    this.unlistenElement(document, 'pointerdown', this.onPointer);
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
    if (row.getRank() === before) this.redraw();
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
    if (this.m_tables.size === 0) return; // emptying the rows makes the browser lay the page out
    this.m_tables.clear();
    this.m_order.clear();
    this.m_arranged = 0;
    this.clearRows();
  }

  protected override arrange(): number {
    if (!this.m_sort) return 0;
    this.m_sort = false;
    const view = this.getView();
    const isHeld = !this.m_unseen && this.m_order.rows.length > 0 && this.isHeld(view);
    this.m_unseen = false;
    const moved = isHeld ? this.m_order.arrangeAround(this.m_tables, view) : this.arrangeAll(view);
    clearTimeout(this.m_timer);
    if (isHeld) this.m_timer = setTimeout(() => this.askOrder(), TIME_STEADY);
    this.forgetGone();
    this.setRows(this.m_order.rows);
    return moved;
  }

  /** The view goes with the table that has the keyboard's focus, else with the rows that the player has scrolled to. */
  private arrangeAll(view: TRowView): number {
    this.m_arranged = performance.now();
    const focused = this.getFocused();
    const scrolledTo = view.m_from > 0 ? this.m_order.rows.slice(view.m_from, view.m_to) : [];
    return this.m_order.arrange(this.m_tables, focused ? [focused] : scrolledTo);
  }

  private askOrder(): void {
    this.m_sort = true;
    this.m_unseen ||= document.hidden || !this.m_display?.isConnected;
    this.redraw();
  }

  private isHeld(view: TRowView): boolean {
    const isHand = this.m_pointer || view.m_from > 0 || this.getFocused() !== null;
    const quiet = performance.now() - Math.max(this.m_arranged, this.m_active);
    return quiet < (isHand ? TIME_STEADY_HAND : this.m_steady);
  }

  private getFocused(): CTTableRow | null {
    const focus = this.m_box.querySelector(':focus-visible');
    const data =
      focus &&
      this.getShown()
        .find((row) => row.display()?.contains(focus))
        ?.getData();
    return data instanceof CTTableRow ? data : null;
  }

  private forgetGone(): void {
    const shown = new Set(this.m_order.rows);
    for (const row of this.m_tables.values()) if (row.m_gone && !shown.has(row)) this.m_tables.delete(row.m_id);
  }

  private onPointerIn(): void {
    this.m_pointer = true;
  }

  private onPointerOut(): void {
    this.m_pointer = false;
  }

  private onActive(): void {
    this.m_active = performance.now();
  }

  /** Whoever moves the pointer may be on the way to a row. */
  private onPointer(event: PointerEvent): void {
    this.onActive();
    this.m_steady = event.pointerType === 'mouse' ? TIME_STEADY : TIME_STEADY_HAND;
  }
}
