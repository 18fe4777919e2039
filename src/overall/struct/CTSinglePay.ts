import { CTPayInfo } from './CTPayInfo';

/** A one-time offer that a payment opened for a few hours. */
export class CTSinglePay extends CTPayInfo {
  /** Milliseconds left; 0: no offer. */
  m_time = 0;
  /** Clock time in milliseconds at which `m_time` was last brought up to date. */
  m_start = 0;

  override clear(): void {
    super.clear();
    this.m_time = 0;
    this.m_start = 0;
  }

  /** Whole seconds left. */
  getTime(): number {
    return Math.round(this.m_time / 1000);
  }
}
