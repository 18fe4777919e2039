import { CTFunStat } from '../object/CTFunStat';
import { signPacket } from './signPacket';

const HEADER_LENGTH = 74;
const FOOTER = '</pack>';
const NUMBER_LENGTH = 8;

/** What a request is signed with. */
export interface CNSignature {
  sid: string;
  key: string;
  hash: string;
}

export interface CNSigned {
  length: string;
  sequence: string;
  hash: string;
  value: string;
}

/** The four values that head a pack, or an HTTP command. */
export function signData(length: number, sequence: number, { sid, key, hash }: CNSignature): CNSigned {
  const lengthText = numberText(length);
  const sequenceText = numberText(sequence);
  return {
    length: lengthText,
    sequence: sequenceText,
    hash,
    value: signPacket(lengthText, sequenceText, sid, key),
  };
}

/** The whole pack around its command elements. */
export function framePack(commands: string, sequence: number, session: CNSignature): string {
  const head = signData(HEADER_LENGTH + commands.length + FOOTER.length, sequence, session);
  const header = `<pack len="${head.length}" rox="${head.sequence}" hsh="${head.hash}" val="${head.value}">`;
  return header + commands + FOOTER;
}

/** Eight digits; of a longer number the last eight. */
function numberText(value: number): string {
  return CTFunStat.addLenNullStr(String(value), NUMBER_LENGTH).slice(-NUMBER_LENGTH);
}
