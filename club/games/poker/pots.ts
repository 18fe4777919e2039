import { sum } from './variants';

/** What a player has put in during the hand, and the value of the cards; null after a fold. */
export interface Stake {
  readonly allbet: number;
  readonly value: number | null;
}

/** How much of each stake nobody has matched. A player who has folded gets nothing back. */
export function unmatched(stakes: readonly Stake[]): number[] {
  return stakes.map((stake) => {
    const others = stakes.filter((other) => other !== stake).map(({ allbet }) => allbet);
    return stake.value === null ? 0 : Math.max(0, stake.allbet - Math.max(0, ...others));
  });
}

/** What each player wins of the pot and the side pots. Stakes come in the order of play, from the dealer's left. */
export function shareOut(stakes: readonly Stake[], chip: number): number[] {
  const wins = stakes.map(() => 0);
  const inPlay = stakes.filter(({ value }) => value !== null);
  const levels = [...new Set(inPlay.map(({ allbet }) => allbet))].sort((one, other) => one - other);
  let paid = 0;
  for (const level of levels) {
    const cap = level === levels.at(-1) ? Number.POSITIVE_INFINITY : level;
    const chips = (sum(stakes.map(({ allbet }) => Math.min(allbet, cap))) - paid) / chip;
    const rivals = inPlay.filter(({ allbet }) => allbet >= level);
    const best = Math.max(...rivals.map(({ value }) => value ?? 0));
    const winners = rivals.filter(({ value }) => value === best);
    winners.forEach((winner, turn) => {
      const odd = Number(turn < chips % winners.length);
      wins[stakes.indexOf(winner)] += (Math.floor(chips / winners.length) + odd) * chip;
    });
    paid += chips * chip;
  }
  return wins;
}
