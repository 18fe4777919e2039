import { UNASKED } from '../../overall/elements/windows/unasked';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CTObject } from '../../overall/object/CTObject';
import { CVPlayerKeys } from '../../visuals/CVPlayerKeys';

type TControl = HTMLElement | SVGElement;

/** In preference; a player is held to them. */
const BIDS = '.eo_select_order [role=button]';
/** Cards, tiles, cells, lights and suits; not the seats, nor a score sheet. */
const DRAWN = `svg [role=button]:not(.eo_container_game_avatar_svg *, .eo_button_score, ${BIDS})`;
/** So marks a template what is the only thing left to do where no card can be played, and costs no coins. */
const FREE = '[data-vm_free]:enabled';
/** Where Tab leads first: to the answers to a rival's question, in the order of reading, or to the likeliest move. */
const STOPS = [
  `[${UNASKED}] button`,
  DRAWN,
  BIDS,
  // A game's template marks what is pressed more often than its largest button.
  '[data-vm_usual]:enabled',
  'button.btn-primary:enabled',
];
const CLOSED = ':disabled, svg :not([role])';
/** Milliseconds in which a press was still meant for the card that a rival's move has closed. */
const SURPRISE_TIME = 1000;
const CHANGES = { subtree: true, childList: true, attributeFilter: ['role', 'disabled', 'style'] };

/**
 * Keeps the keyboard at a table, whose controls come and go with every turn: a focus that is lost goes on to the cards,
 * or to what is left to do without any, and rests on the table in between. To other buttons leads only Tab: the next Enter
 * may be meant for something else, and many a button costs coins. It watches only from a key to the next press of the
 * pointer.
 */
export class CETableFocus extends CTObject {
  private readonly m_observer = new MutationObserver(() => this.onChange());
  /** Lies over the table for as long as the player goes by keys; the focus rests on it. */
  private m_rest: HTMLElement | null = null;
  private m_is_waiting = false;
  /** A button that got the focus here and has seen no key since: cards that open later take the focus from it. */
  private m_offered: Element | null = null;
  /** What had the focus when it was closed, without a press: it may open again at once, as when a rival adds a card. */
  private m_closed: Element | null = null;
  /** When the focus went to something else than the drawn button that was closed. */
  private m_moved_at = Number.NEGATIVE_INFINITY;
  /** What a key has pressed last on this table, and the drawn buttons of that moment: a new one, or a new name, is its target. */
  private m_pressed: { control: Element | null; known: ReadonlyMap<Element, string> } | null = null;

  /** `m_whenAtRest` runs a step once nothing moves on the table. `m_getName` says what is heard where the focus rests. */
  constructor(
    private readonly m_layer: HTMLElement,
    private readonly m_whenAtRest: (step: () => void) => void,
    private readonly m_getName: () => string,
  ) {
    super();
    this.listenTo(CVPlayerKeys.m_page, CVPlayerKeys.EVENT_KEY, this.onKey);
    this.listenTo(CVPlayerKeys.m_page, CVPlayerKeys.EVENT_KEYS_END, this.stop);
    // The key that led to this table was pressed before it stood.
    if (CVPlayerKeys.m_page.isUsed()) this.start();
  }

  override onDestroy(): void {
    this.stop();
    super.onDestroy();
  }

  private start(): void {
    if (this.m_rest) return;
    this.m_rest = this.m_layer.ownerDocument.createElement('div');
    this.m_rest.className = 'vmcl_table_rest';
    this.m_rest.tabIndex = -1;
    this.m_rest.setAttribute('aria-label', this.m_getName());
    // The lobby brings the focus here, too.
    this.m_rest.addEventListener('focus', () => this.onChange());
    this.m_layer.prepend(this.m_rest);
    this.m_observer.observe(this.m_layer, CHANGES);
  }

  private stop(): void {
    this.m_offered = this.m_closed = this.m_pressed = null;
    this.m_observer.disconnect();
    this.m_rest?.remove();
    this.m_rest = null;
  }

  /** The focus, unless it is lost, rests on the table, or stands on a part of it that has just gone. */
  private getHeld(): Element | null {
    const { activeElement: active, body } = this.m_layer.ownerDocument;
    if (!active || active === body || active === this.m_rest) return null;
    const isGone = this.m_layer.contains(active) && (!isShown(active) || active.matches(CLOSED));
    return isGone ? null : active;
  }

  private list(selector: string): TControl[] {
    return [...this.m_layer.querySelectorAll<TControl>(selector)].filter(isShown);
  }

  private findNext(): TControl | undefined {
    const held = this.getHeld();
    const drawn = this.list(DRAWN);
    if (!held || held === this.m_offered) {
      return drawn.find((one) => one === this.m_closed) ?? drawn[0] ?? this.list(FREE)[0];
    }
    const pressed = this.m_pressed;
    if (held !== pressed?.control) return undefined;
    return drawn.find((one) => one !== held && pressed.known.get(one) !== nameOf(one));
  }

  private focus(control: TControl | null | undefined): void {
    if (!control) return;
    control.focus({ preventScroll: true, focusVisible: true });
    const isMoved = this.m_closed instanceof SVGElement && control !== this.m_closed;
    this.m_moved_at = isMoved ? performance.now() : Number.NEGATIVE_INFINITY;
    this.m_offered = control instanceof HTMLButtonElement ? control : null;
    this.m_pressed = null;
  }

  /** Only what has to wait rests: each stop of the focus is read aloud. */
  private onChange(): void {
    if (!this.m_is_waiting) {
      this.m_is_waiting = true;
      this.m_whenAtRest(() => {
        this.m_is_waiting = false;
        if (!this.isDestroy() && CVPlayerKeys.m_page.isUsed()) this.focus(this.findNext());
      });
    }
    if (this.getHeld()) return;
    const { activeElement: active } = this.m_layer.ownerDocument;
    if (active !== this.m_rest && active !== this.m_pressed?.control) this.m_closed = active;
    this.focus(this.m_rest);
  }

  private onKey({ context: event }: CTEvent<KeyboardEvent>): void {
    const control = event.target instanceof Element ? event.target : null;
    const isPress = CVPlayerKeys.isPress(event);
    if (!isPress && event.key !== 'Tab') return;
    this.start();
    const isSurprised = performance.now() - this.m_moved_at < SURPRISE_TIME;
    this.m_moved_at = Number.NEGATIVE_INFINITY;
    this.m_offered = this.m_closed = null;
    const isHere = isPress && this.m_layer.contains(control);
    this.m_pressed =
      isHere && !isSurprised ? { control, known: new Map(this.list(DRAWN).map((one) => [one, nameOf(one)])) } : null;
    if (isHere && isSurprised) event.preventDefault();
    if (!isPress && !event.shiftKey && !this.getHeld()) this.enter(event);
  }

  /** Tab from nowhere leads to the move, or on into the table, not through the whole page. */
  private enter(event: Event): void {
    this.focus(STOPS.flatMap((selector) => this.list(selector))[0] ?? this.m_rest);
    if (this.getHeld()) event.preventDefault();
  }
}

function nameOf(part: Element): string {
  return part.getAttribute('aria-label') ?? '';
}

function isShown(part: Element): boolean {
  return part.getClientRects().length > 0 && getComputedStyle(part).visibility === 'visible';
}
