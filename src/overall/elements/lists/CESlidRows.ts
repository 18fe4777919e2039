import { CVObject } from '../../../visuals/CVObject';
import { PRESSES } from '../windows/secondPress';
import type { CEListElement, TEid } from './CEListElement';

/** Milliseconds in which a press was still meant for the row that stood there before. */
const SURPRISE_TIME = 400;

interface TOrder {
  readonly end: number;
  readonly keys: readonly TEid[];
  /** By how many places the view has gone with its rows since then. */
  moved: number;
}

/**
 * Keeps a hand from rows that have changed places by themselves: a press that was on its way to a row meets no other one
 * that stands there now. Rows under which the player has scrolled take it, and so does one that stands where none was.
 */
export class CESlidRows extends CVObject {
  /** How the rows stood in the last moment, the oldest order first. */
  private m_before: TOrder[] = [];
  private m_keys: readonly TEid[] = [];

  constructor(
    list: Element,
    private readonly m_getRows: () => Iterable<CEListElement>,
  ) {
    super();
    this.create(list);
    for (const type of PRESSES) list.addEventListener(type, this.createBind(this.onPress), true);
  }

  override onDestroy(): void {
    for (const type of PRESSES) this.m_display?.removeEventListener(type, this.createBind(this.onPress), true);
    super.onDestroy();
  }

  /** Call when the rows stand in a new order; with the keys of all when not all are on the page. */
  note(keys: readonly TEid[] = Array.from(this.m_getRows(), (row) => row.getEid()), moved = 0): void {
    const now = performance.now();
    const fresh = this.m_before.filter(({ end }) => now - end < SURPRISE_TIME);
    this.m_before = [...fresh, { end: now, keys: this.m_keys, moved: 0 }];
    for (const order of this.m_before) order.moved += moved;
    this.m_keys = keys;
  }

  /** The list shows something else, for which the player has asked. */
  forget(): void {
    this.m_before = [];
    this.m_keys = [];
  }

  private onPress(event: MouseEvent): void {
    const now = performance.now();
    const before = this.m_before.find(({ end }) => now - end < SURPRISE_TIME);
    if (!before || event.detail === 0) return; // a key presses what has the focus
    const row = [...this.m_getRows()].find((one) => one.display()?.contains(event.target as Node));
    const meant = row && before.keys[this.m_keys.findIndex((key) => row.isEid(key)) - before.moved];
    if (meant === undefined || row?.isEid(meant)) return;
    event.preventDefault();
    event.stopPropagation();
  }
}
