/*
 * Takes a client's command to the service method that its path names and returns the nodes of the
 * answer. The checks run in a fixed order, and the first that fails throws a `Refusal`: an ended
 * session, a fault set on demand, an unknown method, a wrong channel or address, a session not yet
 * open. `refusalCode` turns whatever was thrown into a number for the client and logs the reason.
 * What arrives is also recorded, with its secrets masked.
 */
import type { Club } from './Club';
import { keepNewest } from './keepNewest';
import { codes, Refusal } from './Refusal';
import type { Session } from './Session';
import { WireError } from './wire/WireError';
import { XmlNode } from './wire/XmlNode';

/** One request of a client, whichever way it came. */
export interface Command {
  readonly channel: 'socket' | 'http';
  readonly address: string;
  readonly path: string;
  readonly content: readonly XmlNode[];
}

/**
 * Stands in when a command has no content, so that a method gets a node to read in any case.
 */
const NOTHING = new XmlNode('nothing');
const SECRETS = new Set(['key', 'password', 'sign', 'akey']);

/** Hands the command to its service. Throws a `Refusal` where the answer is to be an error. */
export function perform(session: Session, command: Command): XmlNode[] {
  const { club } = session;
  const request = command.content[0] ?? NOTHING;
  if (session.hasEnded) throw new Refusal(codes.noSession, 'the session has ended');
  // Recorded before the fault and the method are looked up, so refused and unknown commands show
  // up too; those of an ended session do not.
  remember(club, command.path, command.channel, request);
  const fault = club.faults.refused.get(command.path);
  if (fault !== undefined) throw new Refusal(fault, 'fault on demand');
  // The service keeps its last slash: "/session/create" becomes "/session/" and "create".
  const cut = command.path.lastIndexOf('/') + 1;
  const method = club.service(command.path.slice(0, cut))?.get(command.path.slice(cut));
  if (!method) throw new Refusal(codes.unknownMethod, 'unknown method');
  if (method.channel !== command.channel || method.address !== command.address) {
    throw new Refusal(codes.badRequest, `came by ${command.channel} to "${command.address}"`);
  }
  // These two run on a session that is not open yet; without the exception no client could get
  // past the next check.
  const isBefore = command.path === '/session/create' || command.path === '/session/open';
  if (!session.isOpen && !isBefore) throw new Refusal(codes.badRequest, 'before the session is open');
  return method.reply(session, request);
}

/** Keeps what has arrived, for tests and for the curious. */
export function remember({ arrived }: Club, path: string, channel: string, request: XmlNode): void {
  keepNewest(arrived, { path, channel, request: mask(request).toString() });
}

/** The code for the client; what is wrong goes into the club's log. */
export function refusalCode(session: Session, path: string, error: unknown): number {
  const [code, reason] = explain(error);
  session.club.log(`${session}: ${path} refused with ${code}: ${reason}`);
  return code;
}

/**
 * A `Refusal` keeps its own code, and a `WireError` means a malformed request. Anything else is a
 * failure of the club itself, so its stack is given for the log; the client sees just the code.
 */
function explain(error: unknown): [code: number, reason: string] {
  if (error instanceof Refusal) return [error.code, error.message];
  if (error instanceof WireError) return [codes.badRequest, error.message];
  return [codes.brokenClub, String(error instanceof Error ? error.stack : error)];
}

/**
 * Builds a new tree, because the method still needs the real values of the request. An empty
 * secret stays empty, which shows in the record that none was sent.
 */
function mask(node: XmlNode): XmlNode {
  const values = Object.entries(node.attributes).map(([name, value]) => [
    name,
    SECRETS.has(name) && value ? '***' : value,
  ]);
  return new XmlNode(node.name, Object.fromEntries(values), node.children.map(mask));
}
