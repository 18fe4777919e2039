import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { readFields, saveFields } from '../../overall/struct/store/gameFields';
import { HIDDEN_YEAR } from '../../overall/struct/user/CTUserUpdate';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';

// How the profiles of the social networks become the club's, inside their frames and on the web site alike.

const { CHARS_NUMBER, CHARS_ALFA_EN_UP, CHARS_ALFA_EN_DOWN, CHARS_ALFA_RU_UP, CHARS_ALFA_RU_DOWN } = CELanguageConst;
const NAME_SIGNS = `${CHARS_NUMBER}${CHARS_ALFA_EN_UP}${CHARS_ALFA_EN_DOWN}${CHARS_ALFA_RU_UP}${CHARS_ALFA_RU_DOWN}-._!,=@:|`;

/** A name without the signs that no nick may hold. */
export function delSymbolsNick(name: string | null): string {
  return CElementsConst.delSymbols(name, NAME_SIGNS);
}

/** Year-month-day from "day.month.year", or with the separator "-" from "year-month-day"; empty when it is no date. */
export function readBirthday(date: string, separator: '.' | '-' = '.'): string {
  const parts = date.split(separator).map((part) => parseIntDef(part));
  if (parts.length < 2) return '';
  const [day, month, year = HIDDEN_YEAR] = separator === '-' ? parts.slice(0, 3).reverse() : parts;
  return day <= 31 && month <= 12 && year >= HIDDEN_YEAR ? `${year}-${month}-${day}` : '';
}

/** VK counts 1 for women and 2 for men, the club the other way round. */
export function readGenderVK(sex: string): string {
  const value = parseIntDef(sex);
  return String(value === 1 || value === 2 ? 3 - value : value);
}

/** The language for a locale such as "uk_UA"; `other` for those that are neither Russian's neighbours nor English. */
export function languageOf(locale: string, other: string = CELanguageConst.LANGUAGE_CODE_EN): string {
  if (/ru_|uk_|be_/.test(locale)) return CELanguageConst.LANGUAGE_CODE_RU;
  return locale.includes('en_') ? CELanguageConst.LANGUAGE_CODE_EN : other;
}

/** Writes the client in the network's language, unless the player has chosen one here. Gives the one that counts. */
export function followLanguage(view: CVLobby, language: string): string {
  const shared = view.lobby().getShared();
  const { m_language_value } = readFields(shared, CVLobbyConst.NAME_LOBBY);
  if (!m_language_value) {
    CELanguageConst.setCurLanguage(language);
    saveFields(shared, CVLobbyConst.NAME_LOBBY, { m_language_value }); // the lobby has taken it for a choice
  }
  return CELanguageConst.getCurLanguage();
}

/** Empty while the club has not configured where the pictures lie. */
export function facebookPicture(id: string): string {
  const base = CTBaseConst.getParametrStr('URL_PICTURES_FB');
  return base && `${base}${id}/picture`;
}
