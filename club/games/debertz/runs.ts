import { type Card, rankOf, suitOf } from '../cards';

/** Three or more cards of one suit in a row. */
export interface Run {
  readonly top: Card;
  readonly length: number;
}

export const isFifty = (run: Run): boolean => run.length > 3;

export const pointsOfRuns = (runs: readonly Run[]): number =>
  runs.reduce((sum, run) => sum + (isFifty(run) ? 50 : 20), 0);

/** The pack begins at the seven, so neighbouring ids are always of one suit. */
export function runsOf(hand: readonly Card[]): Run[] {
  const lengthFrom = (card: Card): number => (hand.includes(card) ? 1 + lengthFrom(card - 1) : 0);
  const tops = hand.filter((card) => !hand.includes(card + 1));
  return tops.map((top) => ({ top, length: lengthFrom(top) })).filter(({ length }) => length >= 3);
}

/** The seat whose runs count; -1 when nobody has one. Of equal runs the one nearer to the first seat is better. */
export function seatOfBestRun(runs: readonly (readonly Run[])[], trump: number, first: number): number {
  const all = runs.flatMap((own, seat) => own.map((run) => ({ ...run, seat })));
  const isTrump = (card: Card): number => Number(suitOf(card) === trump);
  const distance = (seat: number): number => (seat - first + runs.length) % runs.length;
  const [best] = all.sort(
    (a, b) =>
      b.length - a.length ||
      rankOf(b.top) - rankOf(a.top) ||
      isTrump(b.top) - isTrump(a.top) ||
      distance(a.seat) - distance(b.seat),
  );
  return best?.seat ?? -1;
}
