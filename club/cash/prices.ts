import { readFileSync } from 'node:fs';
import { XmlNode } from '../wire/XmlNode';

/** The club sells by the same list that the web site shows; the platforms' lists have the same ids. */
const LIST = readFile('products.xml');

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

export const pricesInMoney = readMoney(LIST);
export const pricesInYandex = readMoney(readFile('products_ya.xml'));
export const pricesInCoins = read(LIST.child('status'));

function readFile(name: string): XmlNode {
  const text = readFileSync(new URL(`../../site/config/pay/${name}`, import.meta.url), 'utf8');
  return XmlNode.parse(text.replace(/<!--.*?-->/gs, ''));
}

function readMoney(list: XmlNode): Price[] {
  return ['coins', 'status'].flatMap((block) => read(list.child('pay')?.child(block)));
}

function read(block: XmlNode | undefined): Price[] {
  return (block?.children ?? []).map((node) => {
    const status = (['club', 'vip'] as const).find((one) => one === node.get('status')) ?? null;
    return { id: node.int('id'), status, amount: node.int(status ? 'durations' : 'value'), price: node.int('price') };
  });
}
