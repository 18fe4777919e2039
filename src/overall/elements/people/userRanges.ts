import { CTFunStat } from '../../object/CTFunStat';

/** A range of user ids, both ends included. */
export interface TUserRange {
  m_min: number;
  m_max: number;
}

/** Reads "7,100-200": ids and ranges; reversed ends are swapped, what is no id adds nothing. */
export function parseUserRanges(text: string): TUserRange[] {
  return text
    .split(',')
    .map((part) => {
      const [first = 0, second = first] = part.split('-').map((piece) => CTFunStat.parseIntDef(piece, 0));
      return { m_min: Math.min(first, second), m_max: Math.max(first, second) };
    })
    .filter(({ m_min, m_max }) => m_min >= 0 && m_max > 0);
}
