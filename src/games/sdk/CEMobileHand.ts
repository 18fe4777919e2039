import { CTEvent } from '../../overall/events/CTEvent';

/**
 * The own hand on a phone, for as long as it may be played from. A press on the hand enlarges it over the table, a press
 * on the table makes it small again; the presses themselves still reach cards and table. Belongs to a seat's view.
 */
export class CEMobileHand {
  /** `m_matrix` is the transform of the enlarged hand; `m_onChange` hears whether the hand is large. */
  constructor(
    private readonly m_hand: Element,
    private readonly m_table: Element,
    private readonly m_matrix: string,
    private readonly m_onChange: (isLarge: boolean) => void,
  ) {
    m_hand.addEventListener(CTEvent.MOUSE_DOWN, this.enlarge);
  }

  /** Leaves the hand small. */
  destroy(): void {
    this.shrink();
    this.m_hand.removeEventListener(CTEvent.MOUSE_DOWN, this.enlarge);
  }

  readonly enlarge = (): void => {
    this.m_hand.setAttribute('transform', this.m_matrix);
    this.m_table.addEventListener(CTEvent.MOUSE_DOWN, this.shrink);
    this.m_onChange(true);
  };

  readonly shrink = (): void => {
    this.m_table.removeEventListener(CTEvent.MOUSE_DOWN, this.shrink);
    this.m_hand.setAttribute('transform', '');
    this.m_onChange(false);
  };
}
