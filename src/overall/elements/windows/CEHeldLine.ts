import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { TEXT_FIELD } from '../../../visuals/textField';
import { CTEvent } from '../../events/CTEvent';

/** Milliseconds without a key after which somebody has looked up from the keyboard. */
const LOOKING_UP = 1000;
/** Marks the line. */
const HELD = 'data-vm_held';

/**
 * A line whose writer a dialog has interrupted. It stays open to the keyboard until they look up, that of the chat until it
 * is sent, and a letter that is pressed later on the dialog leads back to it. Belongs to the focus of the dialog's layer.
 */
export class CEHeldLine {
  /** Runs out when the writer looks up. */
  private m_timer = 0;
  private m_caret: Range | null = null;

  /** The line was locked in this very task: the browser has not taken the focus from it yet. */
  constructor(
    readonly m_field: HTMLElement,
    private readonly m_on_look_up: () => void,
  ) {
    m_field.setAttribute(HELD, '');
    document.addEventListener(CTEvent.EVENT_KEYDOWN, this.onKey, true);
    this.writeOn();
  }

  /** Where the player is writing, or was when a dialog came. */
  static findWritten(): Element | null {
    const { activeElement: active } = document;
    return active?.matches(TEXT_FIELD) ? active : document.querySelector(`[${HELD}]`);
  }

  end(): void {
    clearTimeout(this.m_timer);
    this.m_field.removeAttribute(HELD);
    document.removeEventListener(CTEvent.EVENT_KEYDOWN, this.onKey, true);
    this.setOpen(false);
  }

  /** Gives the line the focus again, with its caret, which not every browser remembers. */
  focus(): void {
    this.m_field.focus({ preventScroll: true });
    if (!this.m_caret || !this.m_field.contains(this.m_caret.startContainer)) return;
    document.getSelection()?.removeAllRanges();
    document.getSelection()?.addRange(this.m_caret);
  }

  /** Each part of what is locked is inert by itself: of all of it only the line is open. */
  private setOpen(isOpen: boolean): void {
    for (let part: HTMLElement | null = this.m_field; part; part = part.parentElement)
      if (CVObject.islock(part)) part.inert = !isOpen;
  }

  /** Only the chat's line is, beside a dialog; on a phone the dialog covers it, and the keyboard the dialog. */
  private isInSight(): boolean {
    return this.m_field.isContentEditable && !CTBaseConst.isMobilDevice();
  }

  private writeOn(): void {
    this.setOpen(true);
    clearTimeout(this.m_timer);
    this.m_timer = window.setTimeout(() => this.lookUp(), LOOKING_UP);
  }

  private lookUp(): void {
    const selection = document.getSelection();
    this.m_caret = selection?.rangeCount ? selection.getRangeAt(0).cloneRange() : null;
    if (this.isInSight() && this.m_field.hasChildNodes()) return;
    this.setOpen(false);
    this.m_on_look_up();
  }

  private readonly onKey = (event: KeyboardEvent): void => {
    const { target, key } = event;
    if (target === this.m_field) {
      this.writeOn();
      // nothing is sent unseen
      if (key !== 'Enter' || target instanceof HTMLTextAreaElement || this.isInSight()) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    } else if (isLetter(event) && !(target as Element).matches(`${TEXT_FIELD}, select`)) {
      this.writeOn();
      this.focus();
    }
  };
}

function isLetter({ key, ctrlKey, altKey, metaKey }: KeyboardEvent): boolean {
  const isShortcut = metaKey || ctrlKey !== altKey; // both together are AltGr, which writes letters
  return key.length === 1 && key !== ' ' && !isShortcut;
}
