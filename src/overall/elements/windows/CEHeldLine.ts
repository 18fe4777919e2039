import { CTEvent } from '../../events/CTEvent';

/** Milliseconds without a key after which somebody has looked up from the keyboard. */
const LOOKING_UP = 1000;
/** What takes letters of its own in a dialog. */
const FORM = 'input, textarea, select, [contenteditable]';
const KEYS = [CTEvent.EVENT_KEYDOWN, 'keyup'];
/** What keys without a letter do in the line. */
const EDITS = new Map<string, (field: HTMLElement) => unknown>([
  ['Backspace', ({ ownerDocument: page }) => page.execCommand('delete')],
  ['Delete', ({ ownerDocument: page }) => page.execCommand('forwardDelete')],
  ['ArrowLeft', (field) => moveCaret(field, -1)],
  ['ArrowRight', (field) => moveCaret(field, 1)],
  ['Home', (field) => moveToEdge(field, 'backward')],
  ['End', (field) => moveToEdge(field, 'forward')],
  // a line of the chat is not sent unseen
  [
    'Enter',
    (field) => field instanceof HTMLTextAreaElement && field.ownerDocument.execCommand('insertText', false, '\n'),
  ],
]);

/**
 * A line whose writer a dialog has interrupted. Who writes on without looking presses nothing in the dialog, and finds
 * every letter in the line when it is free again. Belongs to the focus of the dialog's layer.
 */
export class CEHeldLine {
  private m_keys: string[] = [];
  /** Runs out when the player has looked up. */
  private m_timer = 0;
  /** The key that is down belongs to the line. */
  private m_is_taken = false;

  /** `caret` is where the player was writing, asked before the line was locked. */
  constructor(
    private readonly m_layer: Element,
    readonly m_field: HTMLElement,
    private readonly m_caret: Range | null,
    private readonly m_on_look_up: () => void,
  ) {
    for (const type of KEYS) m_layer.addEventListener(type, this.onKey, true);
    this.wait();
  }

  /** The player has not looked up yet. */
  isWriting(): boolean {
    return this.m_timer !== 0;
  }

  /** Something was typed that the line does not show yet. */
  hasKeys(): boolean {
    return this.m_keys.length > 0;
  }

  end(): void {
    clearTimeout(this.m_timer);
    for (const type of KEYS) this.m_layer.removeEventListener(type, this.onKey, true);
  }

  /** The line has the focus again, for which not every browser remembers the caret. */
  goOn(): void {
    this.end();
    const { ownerDocument: page } = this.m_field;
    if (this.m_caret && this.m_field.contains(this.m_caret.startContainer)) {
      page.getSelection()?.removeAllRanges();
      page.getSelection()?.addRange(this.m_caret);
    }
    for (const key of this.m_keys) {
      const edit = EDITS.get(key);
      if (edit) edit(this.m_field);
      else page.execCommand('insertText', false, key);
    }
  }

  private wait(): void {
    clearTimeout(this.m_timer);
    this.m_timer = window.setTimeout(() => {
      this.m_timer = 0;
      this.m_on_look_up();
    }, LOOKING_UP);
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
    if (isShortcut || !(isLetter || (isWriting && EDITS.has(key)))) return false;
    this.wait();
    this.m_keys.push(key);
    return true;
  }
}

function moveCaret(field: HTMLElement, step: number): void {
  if (field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement) {
    const place = Math.max(0, (field.selectionStart ?? 0) + step);
    field.setSelectionRange(place, place);
  } else field.ownerDocument.getSelection()?.modify('move', step < 0 ? 'backward' : 'forward', 'character');
}

/** To the begin or the end of the caret's line. */
function moveToEdge(field: HTMLElement, direction: 'backward' | 'forward'): void {
  if (field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement) {
    const caret = field.selectionStart ?? 0;
    const before = field.value.slice(0, caret).split('\n').at(-1) ?? '';
    const [after = ''] = field.value.slice(caret).split('\n');
    const place = direction === 'backward' ? caret - before.length : caret + after.length;
    field.setSelectionRange(place, place);
  } else field.ownerDocument.getSelection()?.modify('move', direction, 'lineboundary');
}
