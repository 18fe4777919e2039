import { CTEvent } from '../overall/events/CTEvent';
import { CTObject } from '../overall/object/CTObject';

/** A table says by itself where its keyboard goes; this is where the focus rests on it. */
const TABLE = '.vm_cl_layer_game_window > [tabindex]';
const TABS = '#VM_lobby_tabs_container';

/**
 * Gives the keyboard a place again when the lobby has taken away the page or window that it stood on. That is often long
 * after the key, so it remembers whether the player goes by keys; for a pointer it does nothing.
 */
export class CVLobbyFocus extends CTObject {
  private m_is_by_keys = false;

  /** The last key went to something over the tabs: a window, a notice, a menu. */
  private m_is_over = false;
  private m_timer = 0;

  /** `m_getHome` gives the place for a focus that a window has left behind. */
  constructor(private readonly m_getHome: () => Element | null | undefined) {
    super();
    document.addEventListener('keyup', this.onKeyUp, true);
    document.addEventListener(CTEvent.EVENT_KEYDOWN, this.onKey, true);
    document.addEventListener('pointerdown', this.stop, true);
    // Inside a network's frame the lobby would take the focus back from the page around it.
    window.addEventListener('blur', this.stop);
  }

  override onDestroy(): void {
    window.clearTimeout(this.m_timer);
    document.removeEventListener('keyup', this.onKeyUp, true);
    document.removeEventListener(CTEvent.EVENT_KEYDOWN, this.onKey, true);
    document.removeEventListener('pointerdown', this.stop, true);
    window.removeEventListener('blur', this.stop);
    super.onDestroy();
  }

  /** A focus that is lost goes on at the table that is shown, else at the first button within `place` that takes it. */
  keep(place: Element | null | undefined): void {
    if (!this.m_is_by_keys) return;
    const stops = [document.querySelector<HTMLElement>(TABLE), ...(place?.querySelectorAll('button') ?? [])];
    for (const stop of stops) if (isLost()) stop?.focus({ preventScroll: true });
  }

  private readonly stop = (): void => {
    this.m_is_by_keys = false;
  };

  private readonly onKey = (event: Event): void => {
    const { key, target } = event as KeyboardEvent;
    const isPress = (key === 'Enter' || key === ' ') && target instanceof HTMLButtonElement;
    if (isPress || key === 'Tab') this.m_is_by_keys = true;
    this.m_is_over = key !== 'Tab' && target instanceof Element && target !== document.body && !target.closest(TABS);
  };

  /** The space bar presses only after this event. */
  private readonly onKeyUp = (): void => {
    window.clearTimeout(this.m_timer);
    if (this.m_is_over) this.m_timer = window.setTimeout(() => this.keep(this.m_getHome()));
  };
}

/** A part that was hidden just now still counts as the active one. */
function isLost(): boolean {
  const active = document.activeElement;
  return !active || active === document.body || active.getClientRects().length === 0;
}
