import { CTEvent } from '../../events/CTEvent';

/** Milliseconds without a key after which somebody has looked up from the keyboard. */
const LOOKING_UP = 1000;
/** What takes letters of its own in a dialog. */
const FORM = 'input, textarea, select, [contenteditable]';
const KEYS = [CTEvent.EVENT_KEYDOWN, 'keyup'];

/**
 * A line whose writer a dialog has interrupted. Who writes on without looking presses nothing in the dialog, and finds
 * every letter in the line when it is free again. Belongs to the focus of the dialog's layer.
 */
export class CEHeldLine {
  private readonly m_caret: Range | null;
  private m_typed = '';
  private m_last = performance.now();
  /** The key that is down belongs to the line. */
  private m_is_taken = false;

  constructor(
    private readonly m_layer: Element,
    readonly m_field: HTMLElement,
  ) {
    const selection = m_field.ownerDocument.getSelection();
    const isInside = selection?.rangeCount && m_field.contains(selection.focusNode);
    this.m_caret = isInside ? selection.getRangeAt(0).cloneRange() : null;
    for (const type of KEYS) m_layer.addEventListener(type, this.onKey, true);
  }

  /** The player has not looked up yet. */
  isWriting(): boolean {
    return performance.now() - this.m_last < LOOKING_UP;
  }

  end(): void {
    for (const type of KEYS) this.m_layer.removeEventListener(type, this.onKey, true);
  }

  /** The line has the focus again, for which not every browser remembers the caret. */
  goOn(): void {
    this.end();
    const { ownerDocument: page } = this.m_field;
    if (this.m_caret) {
      page.getSelection()?.removeAllRanges();
      page.getSelection()?.addRange(this.m_caret);
    }
    if (this.m_typed) page.execCommand('insertText', false, this.m_typed);
  }

  private readonly onKey = (event: Event): void => {
    const isForm = event.target instanceof Element && event.target.matches(FORM);
    if (!(event instanceof KeyboardEvent) || isForm) return;
    if (event.type === CTEvent.EVENT_KEYDOWN) this.m_is_taken = this.take(event);
    if (!this.m_is_taken) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };

  /** False for a key that is meant for the dialog. */
  private take({ key, ctrlKey, altKey, metaKey }: KeyboardEvent): boolean {
    const isWriting = this.isWriting();
    const isLetter = key.length === 1 && (key !== ' ' || isWriting);
    const isShortcut = metaKey || ctrlKey !== altKey; // both together are AltGr, which writes letters
    if (isShortcut || !(isLetter || (isWriting && (key === 'Enter' || key === 'Backspace')))) return false;
    this.m_last = performance.now();
    if (isLetter) this.m_typed += key;
    else if (key === 'Backspace') this.m_typed = this.m_typed.slice(0, -1);
    return true;
  }
}
