/**
 * Names of other sites that players advertise. Each string is one letter with its Latin and Cyrillic look-alikes;
 * a "?" before it marks a letter that may be missing.
 */
const BANNED_NAMES = [
  ['kк', 'oо', 'zз', 'yуы', 'rрp', 'lл', 'aа', 'nн', 'dд'],
  ['cсkк', 'aа', 'rрp', 'dд', 'oо', 'pп', 'oо', 'lл', '?iи', 'sс'],
];

const SEPARATORS = '([^a-z0-9а-яё]*)';

const PATTERNS = BANNED_NAMES.map((letters) => ({
  find: new RegExp(letters.map(letterPattern).join(SEPARATORS), 'giu'),
  // One star for each letter, what stood between them stays.
  mask: letters.map((_, i) => (i ? `$${i}*` : '*')).join(''),
}));

function letterPattern(letter: string): string {
  return letter.startsWith('?') ? `[${letter.slice(1)}]*` : `[${letter}]+`;
}

/** The text with every banned name masked. */
export function maskBannedNames(text: string): string {
  return PATTERNS.reduce((left, { find, mask }) => left.replace(find, mask), text);
}
