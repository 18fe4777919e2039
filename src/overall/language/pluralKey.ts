const FORMS: Partial<Record<string, Partial<Record<Intl.LDMLPluralRule, string>>>> = {
  ru: { one: '', few: '_2', other: '_2', many: '_5' },
  en: { one: '' },
};
const rules = new Map<string, Intl.PluralRules>();

/** The key of the form that a language uses for a count: the key itself, with "_2" or with "_5". */
export function pluralKey(key: string, count: number, language: string): string {
  const rule = rules.get(language) ?? new Intl.PluralRules(language);
  rules.set(language, rule);
  return key + (FORMS[language]?.[rule.select(count)] ?? '_5');
}
