import { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import type { TReply } from './clubScripts';

/** The answer is none that the client understands. */
export const ERROR_ANSWER = 1;
const MIN_SIGN = 2;

/** What came of a registration: 0 or why not, and after a fast one the account's sign key. */
export interface TRegistered {
  readonly error: number;
  readonly sign: string;
}

/** The answer of the registration script. */
export function readFullAnswer({ error, text }: TReply): TRegistered {
  const content = new CTNode(`<answer>${text.replace(/^\s*<\?xml[^>]*>/, '')}</answer>`);
  return { error: readError(error, content.isInit() ? content : null, 'id'), sign: '' };
}

/** The answer to "fastreg". */
export function readFastAnswer(error: number, content: CTNode | null): TRegistered {
  const sign = (content && childNode(content, 'ok.user')?.getAttr('sign')) ?? '';
  return { error: readError(error, content, 'code') || (sign.length < MIN_SIGN ? ERROR_ANSWER : 0), sign };
}

function readError(error: number, content: CTNode | null, attribute: string): number {
  const refusal = content && childNode(content, 'error');
  if (refusal) return readInt(refusal, attribute) || ERROR_ANSWER;
  return error || (content?.isNode('ok') ? 0 : ERROR_ANSWER);
}
