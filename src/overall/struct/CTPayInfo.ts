/** One payment: when, in which currency, for how much and what it bought. */
export class CTPayInfo {
  m_data: Date | null = null;
  /** Currency code in upper case. */
  m_currency = '';
  m_gid = 0;
  /** Price in the local currency, in whole units with hundredths. */
  m_local = 0;
  /** Price in US dollars, in whole units with hundredths. */
  m_usd = 0;
  /** What was bought: coins, or days of a status. */
  m_pay = 0;

  clear(): void {
    this.m_data = null;
    this.m_currency = '';
    this.m_gid = 0;
    this.m_local = 0;
    this.m_usd = 0;
    this.m_pay = 0;
  }
}
