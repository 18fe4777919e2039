import { CTBaseConst } from '../../base/CTBaseConst';
import { CTNode } from '../../overall/object/CTNode';
import { readInt } from '../../overall/struct/requestNode';
import { CTStatusPrice } from './CTStatusPrice';
import { PriceData } from './PriceData';

export const PATH_PRICE = '/config/pay/products.xml';
export const PATH_PRICE_VK = '/config/pay/products_vk.xml';
export const PATH_PRICE_ML = '/config/pay/products_ml.xml';
export const PATH_PRICE_OK = PATH_PRICE_ML;
export const PATH_PRICE_FB = '/config/pay/products_fb.xml';
export const PATH_PRICE_GOOGLE = '/mobile/google/products.xml';
export const PATH_PRICE_YANDEX = 'config/pay/products_ya.xml';

/** What a price file holds, in its order. */
export interface TPrices {
  readonly offers: readonly PriceData[];
  readonly statuses: readonly CTStatusPrice[];
}

/** Each platform has prices of its own. */
export function getPricePath(): string {
  if (CTBaseConst.isGooglePlay()) return PATH_PRICE_GOOGLE;
  if (CTBaseConst.isAppYandex()) return PATH_PRICE_YANDEX;
  if (CTBaseConst.isSocialsVK()) return PATH_PRICE_VK;
  if (CTBaseConst.isSocialsML()) return PATH_PRICE_ML;
  if (CTBaseConst.isSocialsOK()) return PATH_PRICE_OK;
  return CTBaseConst.isSocialsFB() ? PATH_PRICE_FB : PATH_PRICE;
}

/** Null for a text without any price. */
export function readPrices(text: string): TPrices | null {
  const root = new CTNode(text);
  const list = (path: string): CTNode[] => root.getNodes(path) ?? [];
  const paid = list('pay.status.price').map((node) => readOffer(node, node.getAttr('status'), 'durations'));
  const coins = list('pay.coins.price').map((node) => readOffer(node, PriceData.CODE_COINS, 'value'));
  const offers = [...paid.filter(({ m_code }) => m_code === 'club' || m_code === 'vip'), ...coins];
  const statuses = list('status.price').map((node) => readStatusPrice(node));
  return offers.length || statuses.length ? { offers, statuses } : null;
}

/** The price file and the club's answer name the term differently. */
export function readStatusPrice(node: CTNode, term = 'durations'): CTStatusPrice {
  const price = new CTStatusPrice();
  price.m_id = readInt(node, 'id');
  price.m_status = node.getAttr('status');
  price.m_duratin = readInt(node, term);
  price.m_price = readInt(node, 'price');
  return price;
}

export function boolSortPrice(a: { m_price: number }, b: { m_price: number }): number {
  return Math.sign(a.m_price - b.m_price);
}

function readOffer(node: CTNode, code: string, value: string): PriceData {
  const offer = new PriceData();
  offer.m_id = readInt(node, 'id');
  offer.m_code = code;
  offer.m_value = readInt(node, value);
  offer.m_price = readInt(node, 'price');
  offer.m_limit = readInt(node, 'limit') > 0;
  return offer;
}
