import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CEHeldLine } from './CEHeldLine';
import { UNASKED } from './unasked';

const TEXT_FIELD = 'textarea, input:not([type=checkbox], [type=radio], [type=button], [type=file], [type=range])';
const MAIN_BUTTON = '.vm_eo_ok_view';

/** Where the keyboard goes when a dialog of a layer opens, and where it returns to when the dialog closes. */
export class CEDialogFocus {
  private m_stack: { dialog: Element; from: Element | null }[] = [];
  /** What the player was writing when a dialog of the layer came by itself. */
  private m_line: CEHeldLine | null = null;
  private m_caret: Range | null = null;

  constructor(private readonly m_layer: Element) {}

  /** Call before the dialog takes its place: after that, the page has forgotten where the focus was. */
  remember(dialog: Element): void {
    const left = this.leave(dialog);
    const selection = this.m_layer.ownerDocument.getSelection();
    this.m_caret = selection?.rangeCount ? selection.getRangeAt(0).cloneRange() : null;
    // A layer that is off the page has no part in where the focus is.
    const active = this.m_layer.isConnected ? this.getActive() : null;
    this.m_stack.push({ dialog, from: active && !dialog.contains(active) ? active : left });
  }

  /** Moves the focus into the dialog, unless the player is writing where the dialog locks nothing. */
  enter(dialog: Element): void {
    if (!dialog.hasAttribute('tabindex')) dialog.setAttribute('tabindex', '-1');
    const active = this.getActive();
    const isWriting = !!active?.matches(`${TEXT_FIELD}, [contenteditable]`);
    if (dialog.contains(active) || (isWriting && !CVObject.islock(active))) return;
    if (isWriting) this.holdLine(active as HTMLElement);
    const isBusy = isWriting || this.m_line?.isWriting() || dialog.hasAttribute(UNASKED);
    const parts = isBusy ? [] : [TEXT_FIELD, MAIN_BUTTON].flatMap((one) => [...dialog.querySelectorAll(one)]);
    [...parts, dialog].find((part) => this.focus(part));
  }

  /** Call after a dialog has gone. */
  restore(): void {
    const from = this.leave();
    if (!this.getActive()) this.goBack(from);
    if (this.getActive() === this.m_line?.m_field) this.m_line?.goOn();
    else if (this.m_layer.lastElementChild) return;
    else this.m_line?.end();
    this.m_line = null;
  }

  private goBack(from: Element | null): void {
    // The buttons of a row hide while it has no focus.
    if (!this.focus(from) && this.focus(from?.closest('[tabindex="0"]') ?? null)) this.focus(from);
    const top = this.m_layer.lastElementChild;
    if (top && !this.getActive()) this.enter(top);
  }

  private holdLine(field: HTMLElement): void {
    this.m_line?.end();
    this.m_line = new CEHeldLine(this.m_layer, field, this.m_caret, () => this.onLookUp());
  }

  /** Enter and Space answer the dialog from now on, as if the player had not been writing. */
  private onLookUp(): void {
    const top = this.m_layer.lastElementChild;
    const isWaiting = top !== null && top === this.getActive() && !top.hasAttribute(UNASKED);
    if (isWaiting) this.focus(top.querySelector(MAIN_BUTTON));
  }

  /** Forgets the dialogs that have gone, and one that comes anew; gives the place from before the first of them. */
  private leave(dialog: Element | null = null): Element | null {
    const gone = this.m_stack.filter((one) => one.dialog === dialog || one.dialog.parentNode !== this.m_layer);
    this.m_stack = this.m_stack.filter((one) => !gone.includes(one));
    // A dialog that was opened from one of them returns to where that one would have.
    for (const { dialog: old, from } of [...gone].reverse()) {
      for (const one of this.m_stack) if (old.contains(one.from)) one.from = from;
    }
    return gone[0]?.from ?? null;
  }

  private getActive(): Element | null {
    const { activeElement, body } = this.m_layer.ownerDocument;
    return activeElement === body ? null : activeElement;
  }

  /**
   * What is hidden or disabled does not take the focus. On a touch device a field would call up the keyboard: it
   * does so only for a line that was written on below the dialog, with a keyboard of the player's own.
   */
  private focus(element: Element | null): boolean {
    if (!(element instanceof HTMLElement || element instanceof SVGElement)) return false;
    const isTyped = element === this.m_line?.m_field && this.m_line.hasKeys();
    if (CTBaseConst.isMobilDevice() && element.matches(TEXT_FIELD) && !isTyped) return false;
    element.focus({ preventScroll: true });
    return this.getActive() === element;
  }
}
