import { MAIN_BUTTON } from '../overall/elements/windows/CEDialogFocus';
import { MODAL_LAYER } from '../overall/elements/windows/windowKeys';
import { CTEvent } from '../overall/events/CTEvent';
import { CTObject } from '../overall/object/CTObject';
import { CVPlayerKeys } from '../visuals/CVPlayerKeys';

const QUESTION = `.vm_cl_layer_game_window > [${MODAL_LAYER}] > :last-child`;
/** Where the focus rests on a table, which knows by itself where it goes from there, or else in the window over it. */
const TABLE = ['.vmcl_table_rest', `${QUESTION} ${MAIN_BUTTON}`, QUESTION];
const TABS = '#VM_lobby_tabs_container';

/**
 * Gives the keyboard a place again when the lobby has taken away the page or window that it stood on, often long after
 * the key. For a player who goes by the pointer it only gives up an old place.
 */
export class CVLobbyFocus extends CTObject {
  /** The last key went to something over the tabs: a window, a notice, a menu. */
  private m_is_over = false;
  private m_timer = 0;

  /** `m_getHome` gives the place for a focus that a window has left behind. */
  constructor(private readonly m_getHome: () => Element | null | undefined) {
    super();
    document.addEventListener('keyup', this.onKeyUp, true);
    document.addEventListener(CTEvent.MOUSE_DOWN, this.onMouseDown, true);
    this.listenTo(CVPlayerKeys.m_page, CVPlayerKeys.EVENT_KEY, this.onKey);
  }

  override onDestroy(): void {
    window.clearTimeout(this.m_timer);
    document.removeEventListener('keyup', this.onKeyUp, true);
    document.removeEventListener(CTEvent.MOUSE_DOWN, this.onMouseDown, true);
    super.onDestroy();
  }

  /** A focus that is lost goes on at the table that is shown, else at the first button within `place` that takes it. */
  keep(place: Element | null | undefined): void {
    if (!CVPlayerKeys.m_page.isUsed() || !isLost() || enterTable()) return;
    for (const button of place?.querySelectorAll('button') ?? []) if (isLost()) button.focus({ preventScroll: true });
  }

  /** The same when a tab is shown: from its button the focus goes on to the table there. */
  keepInTab(button: Element | null | undefined): void {
    if (CVPlayerKeys.m_page.isUsed() && !enterTable()) this.keep(button);
  }

  private onKey({ context: { key, target } }: CTEvent<KeyboardEvent>): void {
    this.m_is_over = key !== 'Tab' && target instanceof Element && target !== document.body && !target.closest(TABS);
  }

  /** The space bar presses only after this event. */
  private readonly onKeyUp = (): void => {
    window.clearTimeout(this.m_timer);
    if (this.m_is_over) this.m_timer = window.setTimeout(() => this.keep(this.m_getHome()));
  };

  /**
   * On a touch screen a press acts before the browser moves the focus. A window that opens then would give it back to a
   * button pressed long ago, and the next Enter would press that one.
   */
  private readonly onMouseDown = ({ target }: Event): void => {
    const active = document.activeElement;
    const isLate = CTEvent.MOUSE_CLICK === CTEvent.MOUSE_DOWN;
    if (!isLate || !(active instanceof HTMLButtonElement) || active.contains(target as Node)) return;
    const button = target instanceof Element ? target.closest('button') : null;
    if (button) button.focus({ preventScroll: true });
    else active.blur();
  };
}

/** False when no table is shown, or something of the lobby covers it. */
function enterTable(): boolean {
  const before = document.activeElement;
  return TABLE.some((selector) => {
    document.querySelector<HTMLElement>(selector)?.focus({ preventScroll: true });
    return document.activeElement !== before;
  });
}

/** A part that was hidden just now still counts as the active one. */
function isLost(): boolean {
  const active = document.activeElement;
  return !active || active === document.body || active.getClientRects().length === 0;
}
