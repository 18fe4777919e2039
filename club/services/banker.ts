import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { scramble } from '../wire/scramble';
import { el, type XmlNode } from '../wire/XmlNode';
import { bySocket, type Service } from './Service';

/** Play coins. */
export const bankerfun: Service = new Map([['balance_get', bySocket(own((session) => writeBalance(session)))]]);

/** Real money: the practice club has none. */
export const banker: Service = new Map([['balance_get', bySocket(own((session) => writeBalance(session, 0)))]]);

/** A balance that only this session can read. */
export function writeBalance(session: Session, amount = session.player.coins): XmlNode {
  const balance = scramble(String(amount), session.key);
  return el('user', { balance, b2: balance });
}

function own(reply: (session: Session) => XmlNode) {
  return (session: Session, request: XmlNode): XmlNode[] => {
    if (request.int('id') !== session.player.uid) throw new Refusal(codes.badRequest, 'the balance of another member');
    return [reply(session)];
  };
}
