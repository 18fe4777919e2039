import { parseIntDef } from '../../object/parseIntDef';

/** The year of a birthday of which only day and month are known. */
export const NO_YEAR = 1900;
/** What is saved when there is no birthday. */
const NO_BIRTHDAY = '1899-00-00';
const LEAP_YEAR = 2000;

/** `month` counts from 0. */
export interface TBirthday {
  readonly day: number;
  readonly month: number;
  readonly year: number;
}

/** A day or month out of range rolls over. Null: no birthday. */
export function readBirthday(text: string): TBirthday | null {
  const parts = text.split('-').map((part) => parseIntDef(part, 0));
  const [year, month, day] = parts;
  if (parts.length !== 3 || year < NO_YEAR) return null;
  const date = new Date(Date.UTC(withLeapDay(year), month - 1, day));
  const rolled = date.getUTCFullYear() - withLeapDay(year);
  return Number.isNaN(rolled) ? null : { day: date.getUTCDate(), month: date.getUTCMonth(), year: year + rolled };
}

export function writeBirthday(date: TBirthday | null): string {
  return date ? `${date.year}-${date.month + 1}-${date.day}` : NO_BIRTHDAY;
}

/** Whether that month has that day. */
export function isRealDay({ day, month, year }: TBirthday): boolean {
  return new Date(Date.UTC(withLeapDay(year), month, day)).getUTCDate() === day;
}

/** Who does not tell the year may be born on 29 February. */
function withLeapDay(year: number): number {
  return year === NO_YEAR ? LEAP_YEAR : year;
}
