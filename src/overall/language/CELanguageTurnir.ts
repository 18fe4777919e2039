import type { CTNode } from '../object/CTNode';
import { CELanguageConst } from './CELanguageConst';
import { keyClass } from './keyClass';
import { tournamentKeys } from './keys/tournamentKeys';
import type { TextTable } from './TextTable';

/** The text keys of tournaments. The texts themselves stand in the main table. */
export class CELanguageTurnir extends keyClass(tournamentKeys) {
  static readonly m_languages: TextTable = new Map();

  static initLanguage(root: CTNode | null): void {
    CELanguageConst.parsingLanguage(root, CELanguageTurnir.m_languages);
  }

  /** The text of a key; with a table, such as a tournament's names, from that table alone. */
  static getLanguageStr(key: string, table: TextTable | null = null): string {
    if (table) return CELanguageConst.getLanguageStr(key, table);
    return CELanguageConst.getLanguageStr(key, CELanguageTurnir.m_languages) || CELanguageConst.getLanguageStr(key);
  }
}
