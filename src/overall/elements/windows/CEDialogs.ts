import { CVObject } from '../../../visuals/CVObject';
import { moveLocked } from '../../../visuals/moveLocked';
import { CTEvent } from '../../events/CTEvent';
import { CTEventor } from '../../events/CTEventor';
import { CTFunStat } from '../../object/CTFunStat';
import type { Rectangle } from '../../object/Rectangle';
import { CEDialogFocus } from './CEDialogFocus';
import { dropStrayPress, hearKey, hearPointer, PRESSES } from './secondPress';
import { guardUnasked } from './unasked';
import { closeTopDialog, MODAL_LAYER, pressOnce } from './windowKeys';

/**
 * The modal layer: a stack of dialogs of which only the top one takes input. Its owner hears when the first dialog
 * comes and when the last one goes, and locks what lies beneath in between. Dialogs may leave by themselves.
 */
export class CEDialogs extends CTEventor {
  static readonly EVENT_NOEPTY_DIALOG = 'event_noempty_dialog';
  static readonly EVENT_EPTY_DIALOG = 'event_empty_dialog';
  /** A dialog has come or gone. */
  static readonly EVENT_CHANGE_DIALOG = 'event_change_dialog';
  private static M_ID_LOCK = 1;

  private readonly m_id_lock = `:d${CEDialogs.M_ID_LOCK++},`;
  private readonly m_observer = new MutationObserver((changes) => this.onMutationCallback(changes));
  private readonly m_focus: CEDialogFocus;
  /** An area that the owner may keep here; the layer does not read it. */
  m_rect: Rectangle | null = null;

  constructor(private readonly m_obj: HTMLElement) {
    super();
    this.m_focus = new CEDialogFocus(m_obj);
    m_obj.setAttribute(MODAL_LAYER, '');
    // The page hears these functions once, however many layers there are.
    document.addEventListener('keydown', closeTopDialog);
    document.addEventListener('keydown', guardUnasked, true);
    document.addEventListener('keydown', pressOnce, true);
    document.addEventListener('keydown', hearKey, true);
    document.addEventListener('pointerdown', hearPointer, true);
    for (const type of PRESSES) document.addEventListener(type, dropStrayPress, true);
  }

  static onEventBreak(event: Event): void {
    event.stopImmediatePropagation();
  }

  observerStart(): void {
    this.m_observer.observe(this.m_obj, { childList: true });
  }

  observerStop(): void {
    this.m_observer.disconnect();
  }

  getLayer(): HTMLElement {
    return this.m_obj;
  }

  setRect(rect: Rectangle | null = null): void {
    this.m_rect = rect;
  }

  initRect(): boolean {
    if (this.m_obj.parentElement) this.m_rect = CTFunStat.generateRectMove(this.m_obj.parentElement);
    return false;
  }

  getZIndex(): number {
    return CTFunStat.parseIntDef(this.m_obj.style.zIndex, 0);
  }

  /** Shows a dialog on top of the others. */
  addChild<E extends Element>(child: E): E {
    this.addChildAt(child, this.getLengthChildren());
    return child;
  }

  getLengthChildren(): number {
    return this.m_obj.children.length;
  }

  addChildAt<E extends Element>(child: E, index: number): E | null {
    let isPlaced = false;
    this.change(() => {
      this.m_focus.remember(child);
      moveLocked(this.m_obj, child, this.getNext(child, index));
      isPlaced = true;
      this.lockBelow(child);
      if (child === this.getTop()) this.m_focus.enter(child);
    });
    return isPlaced ? child : null;
  }

  private lockBelow(child: Element): void {
    const top = this.getTop();
    if (this.getLengthChildren() === 1) this.dispatchEvent(new CTEvent(CEDialogs.EVENT_NOEPTY_DIALOG));
    else CVObject.lock(child === top ? child.previousElementSibling : child, this.m_id_lock);
    if (child !== top) CVObject.unlock(top, this.m_id_lock);
    this.dispatchEvent(new CTEvent(CEDialogs.EVENT_CHANGE_DIALOG));
  }

  /** Moves a dialog of this layer. */
  setChildIndex(child: Element, index: number): void {
    this.reorder(() => this.m_obj.insertBefore(child, this.getNext(child, index)));
  }

  swapChildren(child1: Element, child2: Element): void {
    this.reorder(() => {
      const mark = this.m_obj.ownerDocument.createComment('');
      child1.replaceWith(mark);
      child2.replaceWith(child1);
      mark.replaceWith(child2);
    });
  }

  swapChildrenAt(index1: number, index2: number): void {
    const { children } = this.m_obj;
    if (children.length > 1) this.swapChildren(children[index1], children[index2]);
  }

  onMutationCallback(changes: readonly MutationRecord[]): void {
    const removals = changes.filter((change) => change.removedNodes.length > 0);
    for (const _ of removals) this.activateTop();
    if (removals.length) this.m_focus.restore();
  }

  removedDialog(child: Element): void {
    if (!this.getTop()) return;
    this.change(() => {
      CVObject.unlock(child, this.m_id_lock);
      this.m_obj.removeChild(child);
      this.activateTop();
      this.m_focus.restore();
    });
  }

  /**
   * Empties the layer without an event: what lies beneath stays locked for the dialog that follows. The dialog in which
   * the player is writing may stay as well.
   */
  clearDialogs(written: Element | null = null): void {
    this.observerStop();
    this.m_focus.forget();
    for (const dialog of [...this.m_obj.children]) {
      if (dialog.contains(written)) continue;
      CVObject.unlock(dialog, this.m_id_lock);
      dialog.remove();
    }
  }

  private getTop(): Element | null {
    return this.m_obj.lastElementChild;
  }

  private activateTop(): void {
    const top = this.getTop();
    if (top) CVObject.unlock(top, this.m_id_lock);
    else this.dispatchEvent(new CTEvent(CEDialogs.EVENT_EPTY_DIALOG));
    this.dispatchEvent(new CTEvent(CEDialogs.EVENT_CHANGE_DIALOG));
  }

  /** The dialog in front of which a child goes to an index; outside the stack that is the top. */
  private getNext(child: Element, index: number): Element | null {
    const next = this.m_obj.children[index] ?? null;
    return next === child ? child.nextElementSibling : next;
  }

  private reorder(step: () => void): void {
    if (!this.getTop()) return;
    this.change(() => {
      CVObject.lock(this.getTop(), this.m_id_lock);
      step();
      CVObject.unlock(this.getTop(), this.m_id_lock);
    });
  }

  /** The layer's own changes are not reported to it; one that fails is logged. */
  private change(step: () => void): void {
    this.observerStop();
    try {
      step();
    } catch (error) {
      CTEvent.logFailure('CEDialogs', error);
    }
    this.observerStart();
  }
}
