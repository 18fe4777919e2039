import { parseIntDef } from '../../object/parseIntDef';

const MAX_METKA = 20;
const MANY = '...';

/** The number that a counter's text stands for; of "many", the least. */
export function readMetka(text: string): number {
  return text === MANY ? MAX_METKA + 1 : parseIntDef(text, 0);
}

/** The text of a counter that counts one more. */
export function countMetka(text: string): string {
  const count = readMetka(text) + 1;
  return count > MAX_METKA ? MANY : String(count);
}
