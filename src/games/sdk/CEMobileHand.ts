import { isSecondPress, ONE_SPOT } from '../../overall/elements/windows/secondPress';
import { CTEvent } from '../../overall/events/CTEvent';

/**
 * The own hand on a phone, for as long as it may be played from. A press on the hand enlarges it over the table, a press
 * on the table makes it small again; the presses themselves still reach cards and table. Belongs to a seat's view.
 */
export class CEMobileHand {
  /** The drawing that holds hand and table. */
  private readonly m_drawing: Element | null;
  /** The tap that has just enlarged the hand, and so moved the cards away from under the finger. */
  private m_first: MouseEvent | null = null;

  /** `m_matrix` is the transform of the enlarged hand; `m_onChange` hears whether the hand is large. */
  constructor(
    private readonly m_hand: Element,
    private readonly m_table: Element,
    private readonly m_matrix: string,
    private readonly m_onChange: (isLarge: boolean) => void,
  ) {
    this.m_drawing = m_hand.closest('svg');
    this.m_drawing?.addEventListener(CTEvent.MOUSE_DOWN, this.onNext, true);
    m_hand.addEventListener(CTEvent.MOUSE_DOWN, this.onPress);
  }

  /** Leaves the hand small. */
  destroy(): void {
    this.shrink();
    this.m_drawing?.removeEventListener(CTEvent.MOUSE_DOWN, this.onNext, true);
    this.m_hand.removeEventListener(CTEvent.MOUSE_DOWN, this.onPress);
  }

  enlarge(): void {
    this.m_hand.setAttribute('transform', this.m_matrix);
    this.m_table.addEventListener(CTEvent.MOUSE_DOWN, this.shrink);
    this.m_onChange(true);
  }

  readonly shrink = (): void => {
    this.m_table.removeEventListener(CTEvent.MOUSE_DOWN, this.shrink);
    this.m_hand.setAttribute('transform', '');
    this.m_onChange(false);
  };

  /** On an upright phone the hand has its full size from the start. A press by a key has no `detail`, and no place. */
  private readonly onPress = (event: Event): void => {
    const { width } = this.m_hand.getBoundingClientRect();
    this.enlarge();
    const isGrown = this.m_hand.getBoundingClientRect().width > width;
    if (isGrown && (event as MouseEvent).detail > 0) this.m_first = event as MouseEvent;
  };

  /** The second of two quick taps at one place is meant for the card of the first one, wherever that lies now. */
  private readonly onNext = (event: Event): void => {
    const first = this.m_first;
    this.m_first = null;
    if (!first || event.target === first.target || !isSecondPress(ONE_SPOT)) return;
    event.stopImmediatePropagation();
    event.preventDefault();
    first.target?.dispatchEvent(new MouseEvent(event.type, { bubbles: true, cancelable: true }));
  };
}
