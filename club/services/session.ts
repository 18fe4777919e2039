import { createHash } from 'node:crypto';
import protocol from '../../protocol.json';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { el, type XmlNode } from '../wire/XmlNode';
import { byHttp, byProgram, type Service } from './Service';

const PROGRAM = createHash('md5').update(protocol.program).digest('hex');

/** How long a client may take to hang up, in ms. */
const GOODBYE = 2000;

export const session: Service = new Map([
  ['create', { channel: 'http', address: 'ccr', reply: create }],
  ['open', byProgram(open)],
  ['close', byHttp(close)],
]);

function create({ sid, key, hash }: Session): XmlNode[] {
  return [el('session', { sid, key, hsh: hash })];
}

function open(session: Session, request: XmlNode): XmlNode[] {
  session.checkKeys(request);
  if (request.get('mdid') !== PROGRAM) throw new Refusal(codes.badRequest, 'mdid of another program');
  if (!/^\d+$/.test(request.get('project'))) throw new Refusal(codes.badRequest, 'project is no number');
  session.open();
  return session.club.options.handsAtOpen ? [el('ok', {}, session.club.halls.list())] : [];
}

function close(session: Session, request: XmlNode): XmlNode[] {
  session.checkKeys(request);
  if (request.get('hsh') !== session.hash) throw new Refusal(codes.badRequest, 'hsh of another session');
  // The client hangs up once it has the answer, which takes another road than the news of a cut connection.
  setTimeout(() => session.end('closed by the client'), GOODBYE).unref();
  return [];
}
