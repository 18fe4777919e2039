import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { el, type XmlNode } from '../wire/XmlNode';
import { type Tariff, writePayment } from './Payment';

/** The last payment of a tariff and the offer that is open for it. */
export function lastPayment({ player }: Session, request: XmlNode): XmlNode[] {
  const type = request.get('type');
  if (!/^[fwg]$/.test(type)) throw new Refusal(codes.badRequest, `tariff "${type}"`);
  const children: XmlNode[] = [];
  const offer = player.offers.get(type as Tariff);
  const last = player.payments.get(type as Tariff);
  if (offer) {
    const dtm = Math.floor((Date.now() - offer.date.getTime()) / 1000);
    const written = writePayment('pay', offer);
    children.push(el('pay', { dtm, ...written.attributes }));
  }
  if (last) children.push(writePayment('lok', last));
  return [el('pays', { type }, ...children)];
}
