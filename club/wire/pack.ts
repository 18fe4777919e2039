import { signature } from './signature';
import { WireError } from './WireError';
import { XmlNode } from './XmlNode';

/** What both sides know once a session is created. */
export interface Keys {
  readonly sid: string;
  readonly key: string;
  readonly hash: string;
}

export interface Pack {
  readonly number: number;
  readonly commands: readonly XmlNode[];
}

const HEADER = /^<pack len="(\d{8})" rox="(\d{8})" hsh="([^"<>&]{8})" val="([0-9A-F]{16})">/;
const HEADER_SIZE = 74;
const END = '</pack>';

/** A number as headers carry it: eight digits, the last ones of a longer number. */
export function eightDigits(value: number): string {
  return String(value).padStart(8, '0').slice(-8);
}

export function writePack(keys: Keys, number: number, commands: string): string {
  const len = eightDigits(HEADER_SIZE + commands.length + END.length);
  const rox = eightDigits(number);
  const val = signature(len, rox, keys.sid, keys.key);
  return `<pack len="${len}" rox="${rox}" hsh="${keys.hash}" val="${val}">${commands}${END}`;
}

/** The hash in a pack's header, by which its session is found; empty when this is no pack. */
export function hashOf(text: string): string {
  return HEADER.exec(text)?.[3] ?? '';
}

/** Reads a pack without its NUL and throws, saying what is wrong, unless everything fits. */
export function readPack(keys: Keys, text: string): Pack {
  const header = HEADER.exec(text);
  if (!header) throw new WireError('no pack header of 74 characters');
  const [, len = '', rox = '', hash, val] = header;
  if (Number(len) !== text.length) throw new WireError(`len ${len} on a pack of ${text.length} characters`);
  if (hash !== keys.hash) throw new WireError('hsh of another session');
  if (val !== signature(len, rox, keys.sid, keys.key)) throw new WireError('val does not match');
  return { number: Number(rox), commands: XmlNode.parse(text).children };
}
