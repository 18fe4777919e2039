import { CELanguageConst } from '../overall/language/CELanguageConst';

/** For a refusal that has no words of its own; the number is for the club's support. */
export function refusedText(error: number): string {
  return `${CELanguageConst.getLanguageStr('LOBBY_ERROR_REFUSED')} Error: ${error}`;
}
