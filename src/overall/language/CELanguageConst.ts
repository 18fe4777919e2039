import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent, type TListener } from '../events/CTEvent';
import { CTEventor } from '../events/CTEventor';
import type { CTNode } from '../object/CTNode';
import { CTCacheHtmlTemlates } from '../template/CTCacheHtmlTemlates';
import { keyClass } from './keyClass';
import { accountKeys } from './keys/accountKeys';
import { cabinetKeys } from './keys/cabinetKeys';
import { cashKeys } from './keys/cashKeys';
import { commentKeys } from './keys/commentKeys';
import { gameKeys } from './keys/gameKeys';
import { guideKeys } from './keys/guideKeys';
import { lobbyKeys } from './keys/lobbyKeys';
import { getPartsOffPage, keepLabelled } from './labelledParts';
import { labelParts } from './labelParts';
import { setPageTitle } from './pageTitle';
import { pluralKey } from './pluralKey';
import { readEntry, type TextEntry, type TextTable, textNodes } from './TextTable';

/** A row of a list to choose from: stored value `m_code`, shown text `label`. */
export interface LanguageChoice<C = string> {
  m_name: string;
  m_code: C;
  label: string;
}

const MONTHS = 'январь февраль март апрель май июнь июль август сентябрь октябрь ноябрь декабрь'.split(' ');

/** The table of all texts, the current language, the countries and the club's rules. Texts are named by key. */
export class CELanguageConst extends keyClass(
  lobbyKeys,
  accountKeys,
  guideKeys,
  cabinetKeys,
  gameKeys,
  commentKeys,
  cashKeys,
) {
  /** The language was chosen, also when it is the same again; context: its code. */
  static readonly EVENT_LANGUAGE_UPDATE = 'event_language_update';
  static readonly LANGUAGE_CODE_RU = 'ru';
  static readonly LANGUAGE_CODE_EN = 'en';
  static readonly LANGUAGE_NAME_RU = 'Русский';
  static readonly LANGUAGE_NAME_EN = 'English';
  static readonly CHARS_ALFA_EN_UP = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ';
  static readonly CHARS_ALFA_EN_DOWN = 'abcdefghijklmnopqrstuvwxyz';
  static readonly CHARS_ALFA_RU_UP = 'АБВГДЕЁЖЗИЙКЛМНОПРСТУФХЦЧШЩЪЫЬЭЮЯ';
  static readonly CHARS_ALFA_RU_DOWN = 'абвгдеёжзийклмнопрстуфхцчшщъыьэюя';
  static readonly CHARS_NUMBER = '0123456789';
  static readonly PERIOD_CODE_MINUT_TIME = 'minute';
  static readonly PERIOD_CODE_HOUR_TIME = 'hour';
  static readonly PERIOD_CODE_DAY_TIME = 'day';
  static readonly PERIOD_CODE_WEEK_TIME = 'week';
  static readonly PERIOD_CODE_MONTH_TIME = 'month';
  static readonly PERIOD_CODE_YEAR_TIME = 'year';

  // Parts of keys that are formed at run time. These stand behind a code ...
  static readonly PREFIX_GAMES_NAME = '_prefix_game_name';
  static readonly PREFIX_TOPS_NAME = '_prefix_tops_name';
  static readonly PREFIX_TITLE_NAME = '_prefix_title_name';
  static readonly PREFIX_STATUS = '_prefix_status';
  static readonly PREFIX_CONVENTION = '_prefix_convention';
  static readonly PREFIX_CONVENTION_GAME = '_conv_';
  // ... and these before it.
  static readonly PREFIX_COUNTRY = 'country_';
  static readonly PREFIX_CURRENCY_NAME = 'prefix_currency_name_';
  static readonly PREFIX_TIME_NAME = 'prefix_time_name_';
  static readonly PREFIX_PAY_SYS_NAME = 'prefix_pay_sys_name_';
  static readonly PREFIX_PAY_SYS_INFO = 'prefix_pay_sys_info_';
  static readonly PREFIX_NAVIGATOR = 'prf_navigator_';
  static readonly PREFIX_NAVIGATOR_OPEN = 'prf_navigator_open';
  static readonly PREFIX_NAVIGATOR_CLOSE = 'prf_navigator_close';

  static readonly m_languages: TextTable = new Map();
  static m_type_language = 'ru';
  static readonly m_eventor = new CTEventor();
  /** Language code → rules of the club. */
  static readonly m_license_rules_lang = new Map<string, string>();
  static readonly m_contries_lang: TextTable = new Map();
  static m_contries_code: TextEntry[] = [];
  static readonly m_contries_code2 = new Map<string, TextEntry>();

  static {
    CTCacheHtmlTemlates.onCopy = (copy) => CELanguageConst.labelParts(copy);
  }

  /** Adds the texts of a file; a key that is there already is replaced with all its languages. */
  static parsingLanguage(root: CTNode | null, table: TextTable = CELanguageConst.m_languages): void {
    for (const node of textNodes(root)) table.set(node.getAttr('id'), readEntry(node));
  }

  static parsingCountries(root: CTNode | null): void {
    CELanguageConst.m_contries_code = [];
    for (const node of textNodes(root)) {
      const country = readEntry(node);
      const code2 = country.get('code2');
      CELanguageConst.m_contries_lang.set(node.getAttr('id'), country);
      if (code2) CELanguageConst.m_contries_code2.set(code2, country);
      CELanguageConst.m_contries_code.push(country);
    }
  }

  static addLicenseStr(language: string, text: string): void {
    CELanguageConst.m_license_rules_lang.set(language, text);
  }

  /** The text of a key, empty when there is none. */
  static getLanguageStr(key: string, table: TextTable | null = null, language: string | null = null): string {
    const entry = (table ?? CELanguageConst.m_languages).get(key);
    return entry?.get(language || CELanguageConst.m_type_language) ?? '';
  }

  /** The form of a text that fits a count. */
  static getCaseName(key: string, count = 1): string {
    return CELanguageConst.getLanguageStr(pluralKey(key, count, CELanguageConst.m_type_language));
  }

  static getTimePeriodName(period: string, count = 1): string {
    return CELanguageConst.getCaseName(CELanguageConst.PREFIX_TIME_NAME + period, count);
  }

  static getCurrencyName(code: string): string {
    return CELanguageConst.getLanguageStr(CELanguageConst.PREFIX_CURRENCY_NAME + code) || code;
  }

  static getStatusName(code: string): string {
    return CELanguageConst.getLanguageStr(code + CELanguageConst.PREFIX_STATUS);
  }

  /** Texts that carry markup write "{:" and ":}" for its brackets. */
  static convertTextToHtml(text: string): string {
    return text.replaceAll('{:', '<').replaceAll(':}', '>');
  }

  /** The subjects of messages to support, in the order in which they are offered. */
  static getMesTypes(): string[] {
    return [
      CELanguageConst.MESSAGE_TYPE_ERROR_PRICE,
      CELanguageConst.MESSAGE_TYPE_ERROR_DISPL,
      CELanguageConst.MESSAGE_TYPE_ERROR,
      CELanguageConst.MESSAGE_TYPE_UNBLOCK,
      CELanguageConst.MESSAGE_TYPE_BADPLAYER,
      CELanguageConst.MESSAGE_TYPE_OFFER,
    ];
  }

  static getMesText(type: string): string {
    const index = CELanguageConst.getMesTypes().indexOf(type);
    return index < 0 ? type : `${index + 1} ${CELanguageConst.getLanguageStr(type)}`;
  }

  /** The name of a month, 1 to 12. */
  static getMontStr(month: number): string {
    return CELanguageConst.getLanguageStr(`data_mont_prefix_${month}`) || (MONTHS[month - 1] ?? '');
  }

  static getMontArr(): string[] {
    return MONTHS.map((_, index) => CELanguageConst.getMontStr(index + 1));
  }

  static getStrDate(date: Date | null, format = 'dd mm yyyy'): string {
    if (!date) return '';
    return format
      .replace('dd', String(date.getDate()))
      .replace('mm', () => CELanguageConst.getMontStr(date.getMonth() + 1))
      .replace('yyyy', String(date.getFullYear()));
  }

  static getGenders(): LanguageChoice<number>[] {
    const man = CELanguageConst.getGenderName(1);
    const woman = CELanguageConst.getGenderName(2);
    return [
      { m_name: '---', m_code: 0, label: '---' },
      { m_name: man, m_code: 1, label: man },
      { m_name: woman, m_code: 2, label: woman },
    ];
  }

  static getGenderName(code: number): string {
    if (code === 1) return CELanguageConst.getLanguageStr(CELanguageConst.REGISTRATION_SEX_MAN);
    if (code === 2) return CELanguageConst.getLanguageStr(CELanguageConst.REGISTRATION_SEX_VUMAN);
    return '----';
  }

  static getLangArr(): LanguageChoice[] {
    return [CELanguageConst.LANGUAGE_CODE_RU, CELanguageConst.LANGUAGE_CODE_EN].map((code) => {
      const name = CELanguageConst.getLangName(code);
      return { m_name: name, m_code: code, label: name };
    });
  }

  static getLangName(code: string): string {
    if (code === CELanguageConst.LANGUAGE_CODE_RU) return CELanguageConst.LANGUAGE_NAME_RU;
    if (code === CELanguageConst.LANGUAGE_CODE_EN) return CELanguageConst.LANGUAGE_NAME_EN;
    return code;
  }

  static getCountries(): LanguageChoice[] {
    return CELanguageConst.m_contries_code.map((country) => {
      const name = country.get(CELanguageConst.m_type_language) ?? '';
      return { m_name: name, m_code: country.get('code') ?? '', label: name };
    });
  }

  /** The name of a country by its three letters, or by its two letters; "000" is no country. */
  static getNameCountry(code: string, code2 = false): string {
    const country = code2 ? CELanguageConst.m_contries_code2.get(code) : null;
    if (code2 && !country) return code;
    const code3 = country ? (country.get('code') ?? '') : code;
    const key = CELanguageConst.PREFIX_COUNTRY + (code3 === '000' ? '' : code3);
    return CELanguageConst.getLanguageStr(key, CELanguageConst.m_contries_lang);
  }

  static getLicenseStr(language = ''): string {
    return CELanguageConst.m_license_rules_lang.get(language || CELanguageConst.m_type_language) ?? '';
  }

  static getCurLanguage(): string {
    return CELanguageConst.m_type_language;
  }

  /** Chooses the language and tells all screens; false for a language that has no texts. */
  static setCurLanguage(code: string): boolean {
    if (!CELanguageConst.getLangArr().some((language) => language.m_code === code)) {
      console.error(`Error set code = ${code}`);
      return false;
    }
    CELanguageConst.m_type_language = code;
    document.documentElement.setAttribute('lang', code === CELanguageConst.LANGUAGE_CODE_EN ? 'en-EN' : 'ru-RU');
    CELanguageConst.updateTitleAndDesc();
    for (const root of [document, ...getPartsOffPage()]) labelParts(root, CELanguageConst.getLanguageStr);
    CELanguageConst.m_eventor.dispatchEvent(new CTEvent(CELanguageConst.EVENT_LANGUAGE_UPDATE, 0, code));
    return true;
  }

  /** Writes the texts that markup names by key. They follow a change of language by themselves, also off the page. */
  static labelParts(root: ParentNode): void {
    labelParts(root, CELanguageConst.getLanguageStr);
    keepLabelled(root);
  }

  /** A build for one game has a title and a description of its own. */
  static updateTitleAndDesc(): void {
    const game = CTBaseConst.getParametrStr('ID_TYPE_GAME');
    const suffix = game ? `_${game}` : '';
    setPageTitle(
      CELanguageConst.getLanguageStr(CELanguageConst.BASE_TITLE_PORTAL + suffix),
      CELanguageConst.getLanguageStr(CELanguageConst.BASE_DESCRIPTION_PORTAL + suffix),
    );
  }

  static addEventListener(type: string, record: TListener): void {
    CELanguageConst.m_eventor.addEventListener(type, record);
  }

  static removeEventListener(type: string, record: TListener): void {
    CELanguageConst.m_eventor.removeEventListener(type, record);
  }
}
