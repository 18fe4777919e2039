import { pricesInCoins } from '../cash/prices';
import { addStatusDays, changeCoins } from '../members/changes';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { el, type XmlNode } from '../wire/XmlNode';
import { byHttp, type Service } from './Service';

export const cash: Service = new Map([['payst', byHttp(buyStatus)]]);

/** A status for coins, on the terms of the price list only. */
function buyStatus({ player }: Session, request: XmlNode): XmlNode[] {
  const [status, count, price] = [request.get('status'), request.int('count'), request.int('price')];
  const offer = pricesInCoins.find((one) => one.status === status && one.amount === count && one.price === price);
  if (!offer?.status) throw new Refusal(codes.badRequest, 'not in the price list');
  if (status === 'club' && player.status === 'vip') throw new Refusal(codes.badRequest, 'a lower status');
  if (price > player.coins) throw new Refusal(codes.fewCoins, 'too few coins');
  changeCoins(player, player.coins - price);
  addStatusDays(player, offer.status, count);
  return [el('pay', { status, count, price })];
}
