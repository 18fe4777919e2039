import { CVObject } from '../../../visuals/CVObject';
import { findByArrow } from '../../../visuals/findByArrow';
import { CTEvent } from '../../events/CTEvent';

const STOP = 'button, [tabindex="0"]';

/**
 * The keys of a list that may be long: arrows go from row to row, in a grid from cell to cell, and Tab leaves it after
 * the buttons of one row.
 */
export class CERowKeys extends CVObject {
  /** The rows that a Tab is passing over. */
  private m_passed: HTMLElement[] = [];

  /** `m_getRows` gives those on the page, in their order. */
  constructor(
    list: Element | null,
    private readonly m_getRows: () => readonly (HTMLElement | null)[],
  ) {
    super();
    this.create(list);
    this.listenElement(list, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_display, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    super.onDestroy();
  }

  /** The browser looks for the next stop right after the event, so the rows are out of its way only for that moment. */
  private pass(rows: HTMLElement[]): void {
    for (const row of this.m_passed) row.inert = false;
    for (const row of rows) row.inert = true;
    this.m_passed = rows;
    if (rows.length) setTimeout(() => this.pass([]));
  }

  private onKeyDown(event: KeyboardEvent): void {
    this.pass([]);
    const part = event.target as HTMLElement;
    const rows = this.m_getRows().filter((row) => row !== null);
    const index = rows.findIndex((row) => row.contains(part));
    if (index < 0) return;
    if (event.key === 'Tab') this.pass(rows.filter((row) => row !== rows[index]));
    const ahead = findByArrow(rows, rows[index], event.key);
    if (!ahead) return;
    event.preventDefault();
    ahead.find((row) => enter(row, part))?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }
}

/** Focuses the row's part that is `like` the one left. The row itself comes first, since that brings out its buttons. */
function enter(row: HTMLElement, like: HTMLElement): boolean {
  const stops = [row, ...row.querySelectorAll<HTMLElement>(STOP)].filter((one) => one.matches(STOP));
  const same = stops.find((one) => one.classList[0] === like.classList[0]);
  for (const stop of [stops[0], same]) stop?.focus({ preventScroll: true });
  return row.contains(row.ownerDocument.activeElement);
}
