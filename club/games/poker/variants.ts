/** What tells one kind of poker from the others. */
export interface Variant {
  /** Cards that each player gets before each round of betting. */
  readonly own: readonly number[];
  /** Cards that the board gets before each round. */
  readonly board: readonly number[];
  /** Positions in a hand, from 0, that everybody sees. */
  readonly open: readonly number[];
  /** So many own cards must be among the best five; 0 allows any mix. */
  readonly ownCount: number;
  readonly limit: 'none' | 'pot' | 'fixed';
  /** Everybody pays a chip and the open cards tell who begins; there are no blinds. */
  readonly hasAnte: boolean;
  /** Cards are exchanged after the first round. */
  readonly hasExchange: boolean;
}

const texas: Variant = {
  own: [2, 0, 0, 0],
  board: [0, 3, 1, 1],
  open: [],
  ownCount: 0,
  limit: 'none',
  hasAnte: false,
  hasExchange: false,
};

export const variants = {
  texas,
  omaha: { ...texas, own: [4, 0, 0, 0], ownCount: 2, limit: 'pot' },
  stud: { ...texas, own: [3, 1, 1, 1, 1], board: [], open: [2, 3, 4, 5], limit: 'fixed', hasAnte: true },
  draw: { ...texas, own: [5, 0], board: [], hasExchange: true },
} as const satisfies Record<string, Variant>;

export const sum = (numbers: readonly number[]): number => numbers.reduce((all, one) => all + one, 0);
