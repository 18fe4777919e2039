/*
 * Locks and unlocks one element under an id that belongs to this layer alone, so other owners'
 * locks on the same nodes survive. Children go in and out through moveLocked and takeOutLocked,
 * which keep their locks in step with their place.
 */
import { CVObject } from './CVObject';
import { moveLocked, takeOutLocked } from './moveLocked';

/** A plain layer: all that stands in it can be locked at once, what comes later included. */
export class CVLayer {
  private static M_ID_LOCK = 1;

  /**
   * The colon and comma frame the number, so :v1, is not found inside :v10,.
   */
  private readonly m_id_lock = `:v${CVLayer.M_ID_LOCK++},`;
  private m_lock = false;

  constructor(private readonly m_obj: HTMLElement) {}

  setLock(): void {
    if (!this.m_lock) CVObject.lock(this.m_obj, this.m_id_lock);
    this.m_lock = true;
  }

  setUnLock(): void {
    if (this.m_lock) CVObject.unlock(this.m_obj, this.m_id_lock);
    this.m_lock = false;
  }

  isLock(): boolean {
    return this.m_lock;
  }

  getLayer(): HTMLElement {
    return this.m_obj;
  }

  addChild<N extends Node>(child: N): N {
    moveLocked(this.m_obj, child);
    return child;
  }

  removeChildLUL<N extends Node>(child: N): N {
    if (child.parentNode === this.m_obj) takeOutLocked(child);
    return child;
  }

  appendBeforeLUL(child: Node): void {
    // A child that already stands first is not moved again.
    if (this.m_obj.firstChild !== child) moveLocked(this.m_obj, child, this.m_obj.firstChild);
  }
}
