import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { TEXT_FIELD } from '../../../visuals/textField';
import { CEHeldLine } from './CEHeldLine';
import { UNASKED } from './unasked';

/** Of a window that only tells something. Where there is something to refuse, the next Enter must not agree to it. */
export const MAIN_BUTTON = '.vm_eo_ok_view:not(.vm_eo_cancel_view ~ *)';

/** Where the keyboard goes when a dialog of a layer opens, and where it returns to when the dialog closes. */
export class CEDialogFocus {
  private m_stack: { dialog: Element; from: Element | null }[] = [];
  /** What the player was writing when a dialog of the layer came by itself. */
  private m_line: CEHeldLine | null = null;

  constructor(private readonly m_layer: Element) {}

  /** The places from before the dialogs of now are no more to return to. */
  forget(): void {
    this.m_stack = [];
  }

  /** Call before the dialog takes its place: after that, the page has forgotten where the focus was. */
  remember(dialog: Element): void {
    const left = this.leave(dialog);
    // A layer that is off the page has no part in where the focus is.
    const active = this.m_layer.isConnected ? this.getActive() : null;
    this.m_stack.push({ dialog, from: active && !dialog.contains(active) ? active : left });
  }

  /**
   * Moves the focus into the dialog, but for who is writing: not before they look up, or not at all if nothing locks them.
   * Then it is also left to who is asked unexpectedly.
   */
  enter(dialog: Element): void {
    if (!dialog.hasAttribute('tabindex')) dialog.setAttribute('tabindex', '-1');
    const active = this.getActive();
    const isFree = active && !CVObject.islock(active);
    if (dialog.contains(active) || (isFree && dialog.hasAttribute(UNASKED))) return;
    // what the player has opened interrupts nobody
    if (!active?.matches(TEXT_FIELD) || window.event instanceof UIEvent) this.moveInto(dialog);
    else if (CVObject.islock(active)) {
      this.m_line?.end();
      this.m_line = new CEHeldLine(active as HTMLElement, () => this.onLookUp());
    }
  }

  /** Call after a dialog has gone. */
  restore(): void {
    const from = this.leave();
    if (!this.getActive()) this.goBack(from);
    if (this.m_layer.lastElementChild && CVObject.islock(this.m_line?.m_field)) return;
    this.m_line?.end();
    this.m_line = null;
  }

  private goBack(from: Element | null): void {
    // The buttons of a row hide while it has no focus.
    if (!this.focus(from) && this.focus(from?.closest('[tabindex="0"]') ?? null)) this.focus(from);
    const top = this.m_layer.lastElementChild;
    if (top && !this.getActive()) this.enter(top);
  }

  private onLookUp(): void {
    const top = this.m_layer.lastElementChild;
    if (top && !top.contains(this.getActive())) this.focus(top);
  }

  /**
   * To the first field that is empty: in one that is filled, Enter presses OK. Else to what there is to choose, or to
   * Cancel, but for a window in which it would drop what was typed.
   */
  private moveInto(dialog: Element): void {
    const findAll = (selector: string) => [...dialog.querySelectorAll<HTMLInputElement>(selector)];
    const fields = findAll(TEXT_FIELD);
    const cancel = fields.length > 0 ? [] : findAll('.vm_eo_cancel_view');
    const parts = [...fields.filter(({ value }) => !value), ...findAll(MAIN_BUTTON), ...findAll('select'), ...cancel];
    [...(dialog.hasAttribute(UNASKED) ? [] : parts), dialog].find((part) => this.focus(part));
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

  /** What is hidden or disabled does not take the focus, nor a field on a touch device: it would call up the keyboard or list. */
  private focus(element: Element | null): boolean {
    if (!(element instanceof HTMLElement || element instanceof SVGElement)) return false;
    if (CTBaseConst.isMobilDevice() && element.matches(`${TEXT_FIELD}, select`)) return false;
    if (element === this.m_line?.m_field) this.m_line.focus();
    else element.focus({ preventScroll: true });
    return this.getActive() === element;
  }
}
