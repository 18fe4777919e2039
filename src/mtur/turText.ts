import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CELanguageTurnir } from '../overall/language/CELanguageTurnir';

/** The text of a key with the first of each "{name}" filled in. */
export function turText(key: string, values: Readonly<Record<string, string | number>> = {}): string {
  let text = CELanguageTurnir.getLanguageStr(key);
  for (const [name, value] of Object.entries(values)) text = text.replace(`{${name}}`, () => String(value));
  return text;
}

export function gameName(game: string): string {
  return CELanguageConst.getLanguageStr(game + CELanguageConst.PREFIX_GAMES_NAME);
}

export function htmlBlod(text: string | number): string {
  return `<b>${text}</b>`;
}
