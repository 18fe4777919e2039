import { CTEvent } from '../../../overall/events/CTEvent';
import { CEButtonOrder } from '../../cards/CEButtonOrder';
import { suitOfIcon } from './bids';

/** The sign of a seat's bid: drawn like a button, but only there to be read. */
export class CEPrefOrder extends CEButtonOrder {
  constructor(display: Element | null) {
    super(display);
    this.unlistenElement(display, CTEvent.MOUSE_CLICK, this.onItemClick);
  }

  /** So the keyboard never stops here. */
  override isEnable(): boolean {
    return false;
  }

  /** Takes an icon of `TBid`. */
  override setMasti(type = 0): void {
    super.setMasti(suitOfIcon(type));
  }
}
