import { el, type XmlNode } from '../wire/XmlNode';
import { writeDate } from './dates';

/** Coins, club status or VIP status. */
export type Tariff = 'f' | 'w' | 'g';

export interface Payment {
  readonly date: Date;
  readonly currency: string;
  /** Price in hundredths of the currency. */
  readonly price: number;
  /** Coins, or days of a status. */
  readonly amount: number;
}

export function writePayment(name: string, payment: Payment): XmlNode {
  const { date, currency, price, amount } = payment;
  return el(name, { dat: writeDate(date), cur: currency, gid: 1, loc: price, usd: price, pay: amount });
}
