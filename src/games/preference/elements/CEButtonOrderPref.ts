import { CElementsConst } from '../../../overall/elements/CElementsConst';
import { CTEvent } from '../../../overall/events/CTEvent';
import { CEButtonOrder } from '../../cards/CEButtonOrder';
import { suitOfIcon } from './bids';

/** A button of the grid of bids. Its press ("event_ok") carries its code. */
export class CEButtonOrderPref extends CEButtonOrder {
  private m_number = 0;

  static newCEButtonOrderPref(display: Element | null): CEButtonOrderPref | null {
    return display && new CEButtonOrderPref(display);
  }

  setNumber(code: number): void {
    this.m_number = code;
  }

  /** Takes an icon of `TBid`. */
  override setMasti(type = 0): void {
    super.setMasti(suitOfIcon(type));
    this.m_type = type;
  }

  override onItemClick(_event: Event): void {
    this.dispatchEvent(new CTEvent(CElementsConst.EVENT_OK, 0, this.m_number, null, this));
  }
}
