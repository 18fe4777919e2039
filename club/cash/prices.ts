import { readFileSync } from 'node:fs';
import { XmlNode } from '../wire/XmlNode';

/** The club sells by the same list that the web site shows. */
const FILE = new URL('../../site/config/pay/products.xml', import.meta.url);
const LIST = XmlNode.parse(readFileSync(FILE, 'utf8').replace(/<!--.*?-->/gs, ''));

export type PaidStatus = 'club' | 'vip';

export interface Price {
  readonly id: number;
  /** Null: coins are sold. */
  readonly status: PaidStatus | null;
  /** Coins, or days of the status. */
  readonly amount: number;
  /** Roubles, or coins for a status that is sold for coins. */
  readonly price: number;
}

export const pricesInMoney = [...read(LIST.child('pay')?.child('coins')), ...read(LIST.child('pay')?.child('status'))];
export const pricesInCoins = read(LIST.child('status'));

function read(block: XmlNode | undefined): Price[] {
  return (block?.children ?? []).map((node) => {
    const status = (['club', 'vip'] as const).find((one) => one === node.get('status')) ?? null;
    return { id: node.int('id'), status, amount: node.int(status ? 'durations' : 'value'), price: node.int('price') };
  });
}
