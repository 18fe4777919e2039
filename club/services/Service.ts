import type { Session } from '../Session';
import type { XmlNode } from '../wire/XmlNode';

/** Answers a request with the elements that the client finds in the answer, or throws a `Refusal`. */
export type Reply = (session: Session, request: XmlNode) => XmlNode[];

/** One method of a service path, with the one road on which the client sends it. */
export interface Method {
  readonly channel: 'socket' | 'http';
  readonly address: 'ccs' | 'ccp' | 'ccr';
  readonly reply: Reply;
}

/** Everything that a service path understands, by method name. */
export type Service = ReadonlyMap<string, Method>;

export const bySocket = (reply: Reply): Method => ({ channel: 'socket', address: 'ccs', reply });

/** By socket too, but addressed to the program: account, contacts, things and tops of the day. */
export const byProgram = (reply: Reply): Method => ({ channel: 'socket', address: 'ccp', reply });

export const byHttp = (reply: Reply): Method => ({ channel: 'http', address: 'ccp', reply });
