import type { Debertz } from './rules';

const GOAL = 501;
const BAITS_TO_FINE = 3;

/** How a seat stands in the game. */
export interface Standing {
  readonly score: number;
  readonly baits: number;
  /** The fines of the round that has just ended. */
  readonly isFinedForBaits?: boolean;
  readonly isFinedForNoTrick?: boolean;
}

type Played = Pick<Debertz, 'points' | 'tricks' | 'maker'>;

/** How the seats stand after a round; `fine` 0 plays without fines. */
export function settle(before: readonly Standing[], { points, tricks, maker }: Played, fine: number): Standing[] {
  const own = points[maker] ?? 0;
  const best = Math.max(...points.filter((_points, seat) => seat !== maker));
  const heirs = own > best ? [] : [...points.keys()].filter((seat) => seat !== maker && points[seat] === best);
  return before.map((standing, seat) => {
    const isBait = seat === maker && heirs.length > 0;
    const written = isBait ? 0 : (points[seat] ?? 0) + (heirs.includes(seat) ? Math.floor(own / heirs.length) : 0);
    const baits = standing.baits + Number(isBait);
    const isFinedForBaits = fine > 0 && isBait && baits % BAITS_TO_FINE === 0;
    const isFinedForNoTrick = fine > 0 && tricks[seat] === 0;
    const score = standing.score + written - fine * (Number(isFinedForBaits) + Number(isFinedForNoTrick));
    return { score, baits, isFinedForBaits, isFinedForNoTrick };
  });
}

/** The seat that has won the game; -1 while it goes on. */
export function winnerOf(scores: readonly number[]): number {
  const best = Math.max(...scores);
  return best >= GOAL && scores.indexOf(best) === scores.lastIndexOf(best) ? scores.indexOf(best) : -1;
}
