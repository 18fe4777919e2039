import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import { CTEvent } from '../../overall/events/CTEvent';

/** A row of the choice of payment systems. */
export class CEPaySystem extends CHIconLabel {
  /** The pointer comes and goes; context: the system's type. */
  static readonly EVENT_ENTER = 'mouseenter';
  static readonly EVENT_LEAVE = 'mouseleave';

  constructor(element: Element, type: string) {
    super(element, type);
    this.listenElement(element, CEPaySystem.EVENT_ENTER, this.onPointer);
    this.listenElement(element, CEPaySystem.EVENT_LEAVE, this.onPointer);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_display, CEPaySystem.EVENT_ENTER, this.onPointer);
    this.unlistenElement(this.m_display, CEPaySystem.EVENT_LEAVE, this.onPointer);
    super.onDestroy();
  }

  private onPointer(event: Event): void {
    this.dispatchEvent(new CTEvent(event.type, 0, this.getEid(), null, this));
  }
}
