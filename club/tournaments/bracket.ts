/** The step of the qualifying stage, and the finish of who goes out in it. */
export const QUALIFYING = 100;

export interface Stage {
  /** Its number of tables, or `QUALIFYING`. */
  readonly step: number;
  readonly isQualifying: boolean;
  /** Seats, table by table. Who has a table alone goes on without a match. */
  readonly seats: readonly number[];
}

/** All stages of a tournament, down to the final. */
export function layOut(players: number, seats: number): Stage[] {
  const tables = Math.ceil(players / seats);
  const isQualifying = seats === 2 && roundUp(players) !== players;
  const stage = { step: isQualifying ? QUALIFYING : tables, isQualifying, seats: spread(players, tables) };
  return tables > 1 ? [stage, ...layOut(isQualifying ? roundUp(tables) : tables, seats)] : [stage];
}

/** The lowest of 1, 2, 4, 8 … that is not below the number. */
function roundUp(number: number): number {
  return 2 ** Math.ceil(Math.log2(number));
}

/** Players go round the tables, one to each. */
function spread(players: number, tables: number): number[] {
  return Array.from({ length: tables }, (_none, index) => Math.ceil((players - index) / tables));
}
