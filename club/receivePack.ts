import { perform, refusalCode, remember } from './perform';
import { Silence } from './Refusal';
import type { Session } from './Session';
import { readPack } from './wire/pack';
import { WireError } from './wire/WireError';
import { el, type XmlNode } from './wire/XmlNode';

const ANSWERS: Record<string, string> = { ccs: 'msc', ccp: 'mpc' };

/** Checks one frame of the client and answers its commands in order. Throws when the client breaks the protocol. */
export function receivePack(session: Session, frame: string): void {
  if (frame.indexOf('\0') !== frame.length - 1) throw new WireError('a frame is not one pack ended by one NUL');
  const pack = readPack(session, frame.slice(0, -1));
  session.order.pack(pack.number);
  if (pack.commands.length === 0) throw new WireError('a pack without commands');
  for (const command of pack.commands) receiveCommand(session, command);
}

function receiveCommand(session: Session, command: XmlNode): void {
  const name = ANSWERS[command.name];
  const path = command.get('path');
  if (!name) throw new WireError(`a command to "${command.name}"`);
  session.order.command('socket', command.int('id'));
  if (session.club.faults.unanswered.has(path)) return;
  if (path === '/lobby/pong') receivePong(session, command);
  else session.line?.answer(() => answer(session, name, command));
}

/** The only command without an answer. */
function receivePong(session: Session, command: XmlNode): void {
  remember(session.club, '/lobby/pong', 'socket', command);
  session.pong(command.child('timer')?.int('value') ?? 0);
}

function answer(session: Session, name: string, command: XmlNode): XmlNode | null {
  const id = command.int('id');
  const path = command.get('path');
  try {
    const request = { channel: 'socket', address: command.name, path, content: command.children } as const;
    return el(name, { id }, ...perform(session, request));
  } catch (error) {
    if (error instanceof Silence) return null;
    const code = refusalCode(session, path, error);
    return el(name, { id }, el('error', { code, id: code }));
  }
}
