import { parseIntDef } from './parseIntDef';

/** Positions of day, month and year among the fields of a date, from 0. */
export type TDateOrder = readonly [day: number, month: number, year: number];

/** Local midnight; days and months out of a month's or year's range roll over. */
export function readDate(text: string | null | undefined, sep: string, order: TDateOrder): Date | null {
  const fields = (text ?? '').split(sep);
  if (fields.length < 3) return null;
  const [day, month, year] = order.map((position) => parseIntDef(fields[position]));
  if (month > 12 || day > 31) return null;
  return new Date(year < 100 ? year + 2000 : year, month - 1, day);
}

export function readDateTime(
  text: string | null | undefined,
  sep: string,
  dateTimeSep: string,
  order: TDateOrder,
): Date | null {
  const [dateText, timeText] = (text ?? '').split(dateTimeSep);
  const date = readDate(dateText, sep, order);
  if (date && timeText !== undefined) {
    const [hour, minute, second] = timeText.split(':');
    date.setHours(parseIntDef(hour), parseIntDef(minute), parseIntDef(second), 0);
  }
  return date;
}

/** Fills the first of each token that occurs. */
export function writeTokens(format: string, tokens: Record<string, string>): string {
  return Object.entries(tokens).reduce((text, [token, value]) => text.replace(token, value), format);
}

export function two(value: number): string {
  return String(value).padStart(2, '0');
}
