import type { CTBaseGame } from '../sdk/CTBaseGame';

/** The text keys of the combinations by their codes. A high card, 0, has no name. */
const NAMES = new Map([
  [1, 'LANG_COMBS_CARD_ROYALFLUSH'],
  [2, 'LANG_COMBS_CARD_STRAIGHTFLUSH'],
  [3, 'LANG_COMBS_CARD_FOUROFAKIND'],
  [4, 'LANG_COMBS_CARD_FULLHOUS'],
  [5, 'LANG_COMBS_CARD_FLUSH'],
  [6, 'LANG_COMBS_CARD_STRAIGHT'],
  [7, 'LANG_COMBS_CARD_THREEOFAKIND'],
  [8, 'LANG_COMBS_CARD_TWOPAIR'],
  [9, 'LANG_COMBS_CARD_ONEPAIR'],
]);

export function getViewCombs(base: CTBaseGame, codes: readonly number[]): string {
  const keys = codes.flatMap((code) => NAMES.get(code) ?? []);
  return keys.map((key) => base.getLanguageStr(key)).join(',');
}
