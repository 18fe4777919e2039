import type { IncomingHttpHeaders } from 'node:http';
import protocol from '../protocol.json';
import type { Club } from './Club';
import { perform, refusalCode } from './perform';
import { codes } from './Refusal';
import { Session } from './Session';
import { eightDigits } from './wire/pack';
import { signature } from './wire/signature';
import { WireError } from './wire/WireError';
import { el, XmlNode } from './wire/XmlNode';

/** Answers a command that came over HTTP: the text of the reply, or null where a fault wants none. */
export function receivePost(club: Club, headers: IncomingHttpHeaders, body: string, ip: string): string | null {
  const path = String(headers['x-codecmdpath']);
  const isNew = headers['x-codepackhsh'] === protocol.hash;
  const session = isNew ? new Session(club, ip) : club.findSession(String(headers['x-codepackhsh']));
  if (!session) {
    club.log(`${path} for a session that is gone`);
    return refuse(codes.noSession);
  }
  try {
    const content = readBody(isNew ? protocol : session, headers, body);
    session.order.command('http', Number(headers['x-codecmdid']));
    if (isNew && path !== '/session/create') throw new WireError('no session yet');
    if (club.faults.unanswered.has(path)) return null;
    if (club.faults.garbled.has(path)) return 'Gateway on fire';
    const address = String(headers['x-codecmd']);
    const answer = el('ok', {}, ...perform(session, { channel: 'http', address, path, content }));
    if (isNew) session.begin();
    return answer.toString();
  } catch (error) {
    return refuse(refusalCode(session, path, error));
  }
}

function refuse(code: number): string {
  return el('error', { code, id: code }).toString();
}

function readBody(keys: { sid: string; key: string }, headers: IncomingHttpHeaders, body: string): readonly XmlNode[] {
  const len = String(headers['x-codepacklen']);
  const rox = String(headers['x-codepackrox']);
  if (len !== eightDigits(body.length)) throw new WireError(`x-codepacklen ${len} on ${body.length} characters`);
  if (rox !== eightDigits(Number(headers['x-codecmdid']))) throw new WireError('x-codepackrox is not the command id');
  if (headers['x-codepackval'] !== signature(len, rox, keys.sid, keys.key))
    throw new WireError('x-codepackval does not match');
  const data = XmlNode.parse(body);
  if (data.name !== 'data') throw new WireError(`the body is <${data.name}>`);
  return data.children;
}
