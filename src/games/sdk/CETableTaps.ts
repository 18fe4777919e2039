import { CTBaseConst } from '../../base/CTBaseConst';
import { CTObject } from '../../overall/object/CTObject';
import { TEXT_FIELD } from '../../visuals/textField';

const POINTERS = ['pointerdown', 'pointermove', 'pointercancel', 'click'];
/** Px round its middle from which a part takes a tap that nothing else takes: a finger is wider than a point of backgammon. */
const REACH = 18;
const PRESSES = ['mousemove', 'mousedown', 'mouseup', 'click', 'dblclick'];

/** Where a finger came down. */
interface TFinger {
  readonly clientX: number;
  readonly clientY: number;
  readonly part: Element | null;
}

/**
 * Browsers move a tap to the nearest part that takes presses, as much as a finger's width. In a table's drawing that is
 * another cell, card or tile, so there a tap goes to the part under the finger. Only a part that is smaller than a finger
 * keeps what comes down close beside it. Belongs to the table's view.
 */
export class CETableTaps extends CTObject {
  /** None while a mouse is in use, nor after the tap: a press without a finger, such as a screen reader's, stays where it is. */
  private m_finger: TFinger | null = null;
  private readonly m_page: Document;

  constructor(private readonly m_layer: HTMLElement) {
    super();
    this.m_page = m_layer.ownerDocument;
    for (const type of POINTERS) this.m_page.addEventListener(type, this.onPointer, true);
    for (const type of PRESSES) m_layer.addEventListener(type, this.onPress, true);
  }

  override onDestroy(): void {
    for (const type of POINTERS) this.m_page.removeEventListener(type, this.onPointer, true);
    for (const type of PRESSES) this.m_layer.removeEventListener(type, this.onPress, true);
    super.onDestroy();
  }

  private readonly onPointer = (event: Event): void => {
    const { type, pointerType, clientX, clientY } = event as PointerEvent;
    if (type === 'click') this.endTap();
    else if (pointerType !== 'touch' || type === 'pointercancel') this.m_finger = null;
    else if (type === 'pointerdown')
      this.m_finger = { clientX, clientY, part: this.m_page.elementFromPoint(clientX, clientY) };
  };

  /** A double click follows at once, and the next finger may come before the timer. */
  private endTap(): void {
    const finger = this.m_finger;
    setTimeout(() => {
      if (this.m_finger === finger) this.m_finger = null;
    });
  }

  /** Who writes in the chat and makes a move writes on. A phone's own keyboard goes, for it covers the cards. */
  private keepLine(event: Event): void {
    const isWriting = !CTBaseConst.isMobilDevice() && this.m_page.activeElement?.matches(TEXT_FIELD);
    if (isWriting && !(event.target instanceof HTMLSelectElement)) event.preventDefault();
  }

  /** The browser's own event ends here: it would also take the focus to the wrong part. */
  private readonly onPress = (event: Event): void => {
    const { m_finger: finger } = this;
    if (event.type === 'mousedown') this.keepLine(event);
    if (!finger || !event.isTrusted || !(event.target instanceof SVGElement) || event.target === finger.part) return;
    if (!finger.part?.closest('[role=button]') && isSmallAndNear(event.target, finger)) return;
    event.stopImmediatePropagation();
    event.preventDefault();
    const { clientX, clientY } = finger;
    const { detail } = event as MouseEvent;
    finger.part?.dispatchEvent(
      new MouseEvent(event.type, { bubbles: true, cancelable: true, clientX, clientY, detail }),
    );
  };
}

function isSmallAndNear(part: Element, { clientX, clientY }: TFinger): boolean {
  const { x, y, width, height } = part.getBoundingClientRect();
  if (Math.min(width, height) >= 2 * REACH) return false;
  const isAcross = Math.abs(clientX - x - width / 2) <= Math.max(REACH, width / 2);
  const isDown = Math.abs(clientY - y - height / 2) <= Math.max(REACH, height / 2);
  return isAcross && isDown;
}
