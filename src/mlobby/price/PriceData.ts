/** An offer for money. */
export class PriceData {
  static readonly CODE_COINS = 'coins';

  m_id = 0;
  /** "coins", or the status that is sold. */
  m_code = '';
  /** Coins, or days of the status. */
  m_value = 0;
  /** In the money of the platform. */
  m_price = 0;
  /** Only for accounts that are limited to the cash desk. */
  m_limit = false;
  /** What a store asks in place of `m_price`. */
  m_store: { readonly price: string; readonly currency: string } | null = null;
}
