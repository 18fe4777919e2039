import { CTBaseConst } from '../../../base/CTBaseConst';
import { CELanguageConst } from '../../language/CELanguageConst';

const MIN_LETTERS = 2;
/** Blanks and signs, of which alone no nick may consist. */
const SIGNS = /[ \\\-_.@+=!,|]/g;
export const NICK_CHAR = /[\\\-.@_+=!,|0-9A-Za-zа-яА-Я]/;
const NICK = new RegExp(`^${NICK_CHAR.source}*$`);

/** How many characters of the text are neither blanks nor signs. */
export function getCountText(text: string): number {
  return text.replace(SIGNS, '').length;
}

/** The first of the club's reserved words that the nick holds, in small letters; empty: none. */
export function findReservedWord(nick: string): string {
  const words = CTBaseConst.getParametrStr('CONST_ADMIN_NICK').toLowerCase().split(',');
  return words.find((word) => word !== '' && nick.toLowerCase().includes(word)) ?? '';
}

/** What is wrong with a new nick, in words for the player; empty: nothing. */
export function checkNick(nick: string): string {
  const text = CELanguageConst.getLanguageStr;
  if (getCountText(nick) < MIN_LETTERS) return text(CELanguageConst.REGISTRATION_ERROR_INPUT_NICK);
  if (!NICK.test(nick)) return 'Incorrect sumbol to nick.';
  const word = findReservedWord(nick);
  return word && tellReservedWord(word);
}

export function tellReservedWord(word: string): string {
  const text = CELanguageConst.getLanguageStr(CELanguageConst.REGISTRATION_ERROR_INPUT_NICK_ADMIN);
  return text.replace('{admin}', () => word);
}
