/** Reads a leading whole number: "12abc" gives 12; without any digit the default. */
export function parseIntDef(value: unknown, def = 0, radix = 10): number {
  const number = Number.parseInt(String(value ?? ''), radix);
  return Number.isNaN(number) ? def : number;
}
