/**
 * Reads the text of a position, "hands: 6s 7s / Ah Kh; turn: 2", into its fields. A field that the game does not know
 * is an error, one that is not given is missing in the record.
 */
export function readFields<Name extends string>(text: string, names: readonly Name[]): Partial<Record<Name, string>> {
  const fields: Partial<Record<Name, string>> = {};
  for (const field of text.split(';').filter((one) => one.trim())) {
    const [, word, value = ''] = /^\s*(\w*)\s*[:=]?(.*)$/s.exec(field) ?? [];
    const name = names.find((one) => one === word);
    if (!name) throw new Error(`"${field.trim()}" is none of ${names.join(', ')}`);
    fields[name] = value.trim();
  }
  return fields;
}

/** A field with one part for each seat, parted by "/". */
export function readBySeat(text: string, seats: number): string[] {
  const parts = text.split('/').map((part) => part.trim());
  if (parts.length !== seats) throw new Error(`"${text}" has not ${seats} parts`);
  return parts;
}

/** Seats count from 1 in a position, as on the screen; this gives the seat from 0. */
export function readSeat(text: string, seats: number): number {
  const seat = Number(text) - 1;
  if (!Number.isInteger(seat) || seat < 0 || seat >= seats) throw new Error(`"${text}" is no seat from 1 to ${seats}`);
  return seat;
}

/** A whole number for each seat: "880 / 0 / -120". */
export function readScores(text: string, seats: number): number[] {
  return readBySeat(text, seats).map((part) => {
    if (!/^-?\d+$/.test(part)) throw new Error(`"${part}" is no whole number`);
    return Number(part);
  });
}
