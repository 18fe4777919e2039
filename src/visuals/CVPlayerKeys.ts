import { CTEvent, type TListener } from '../overall/events/CTEvent';
import { CTEventor } from '../overall/events/CTEventor';
import { isListened } from '../overall/events/isListened';
import { TEXT_FIELD } from './textField';

/**
 * Knows whether the player goes by keys: from Tab, or a key that presses a card or piece, to the next press of the pointer;
 * an Enter in a window may be all that somebody with a mouse has to do with the keys. One for the page. It watches only
 * while somebody listens to it.
 */
export class CVPlayerKeys extends CTEventor {
  /** A key comes down and nothing has acted on it yet. The context is the browser's own event. */
  static readonly EVENT_KEY = 'player_key';
  static readonly EVENT_KEYS_END = 'player_keys_end';

  static readonly m_page = new CVPlayerKeys();

  private m_is_watching = false;
  private m_is_used = false;
  /** The pointer has pressed last, and may have left the focus on a card or piece. */
  private m_is_pointed = false;

  /** Enter and the space bar on what Tab leads to, unless the player writes with them, or has written in a line that is gone. */
  static isPress({ key, target }: KeyboardEvent): boolean {
    const isControl = (target instanceof HTMLElement || target instanceof SVGElement) && target.tabIndex >= 0;
    return (key === 'Enter' || key === ' ') && isControl && !target.matches(TEXT_FIELD);
  }

  isUsed(): boolean {
    return this.m_is_used;
  }

  override addEventListener(type: string, record: TListener, useCapture = false): void {
    super.addEventListener(type, record, useCapture);
    if (this.m_is_watching) return;
    this.m_is_watching = true;
    document.addEventListener(CTEvent.EVENT_KEYDOWN, this.onKey, true);
    document.addEventListener('pointerdown', this.onPointer, true);
    // Inside a network's frame the focus would be taken back from the page around it.
    window.addEventListener(CTEvent.EVENT_BLUR, this.end);
  }

  override removeEventListener(type: string, record: TListener, useCapture = false): void {
    super.removeEventListener(type, record, useCapture);
    if (isListened(this)) return;
    this.m_is_watching = this.m_is_used = false;
    document.removeEventListener(CTEvent.EVENT_KEYDOWN, this.onKey, true);
    document.removeEventListener('pointerdown', this.onPointer, true);
    window.removeEventListener(CTEvent.EVENT_BLUR, this.end);
  }

  private readonly onKey = (event: KeyboardEvent): void => {
    if (!event.key) return; // the browser has filled a field in
    if (!event.ctrlKey && !event.altKey && !event.metaKey) showFocus();
    const isMove = CVPlayerKeys.isPress(event) && event.target instanceof SVGElement;
    if (isMove && this.m_is_pointed) {
      event.preventDefault(); // a blank after the mouse plays no piece
      return;
    }
    if (isMove || event.key === 'Tab') this.m_is_used = true;
    if (this.m_is_used || event.key.startsWith('Arrow')) this.m_is_pointed = false;
    this.dispatchEvent(new CTEvent(CVPlayerKeys.EVENT_KEY, 0, event, null, this));
  };

  private readonly onPointer = (): void => {
    this.m_is_pointed = true;
    this.end();
  };

  private readonly end = (): void => {
    this.m_is_used = false;
    this.dispatchEvent(new CTEvent(CVPlayerKeys.EVENT_KEYS_END, 0, null, null, this));
  };
}

/**
 * Firefox leaves a part that the pointer has pressed without a ring, and what gets the focus from it, until Tab comes. A
 * choice that is open would close.
 */
function showFocus(): void {
  const { activeElement: active, body } = document;
  const isSeen = active === body || active?.matches(':focus-visible, select');
  if (!isSeen && (active instanceof HTMLElement || active instanceof SVGElement)) {
    active.blur(); // what has the focus already keeps its look
    active.focus({ preventScroll: true, focusVisible: true });
  }
}
