import type { Random } from '../../Random';
import { type Cell, type Color, distance, other } from '../board/cells';
import { type Chips, cellsOf } from '../board/chips';
import { after, type Corners, countLate, movesLeft, movesOf, seenBy } from './rules';

/** The far corner of white. */
const CORNER = 7;
const REPEATED = 5;
const LATE = 20;

/** How far a side still has to go. */
export function costOf({ house }: Corners, chips: Chips, color: Color): number {
  const goal = house.map((cell) => seenBy(other(color), cell));
  const free = goal.filter((cell) => !chips[cell]);
  return cellsOf(chips, color).reduce((sum, cell) => {
    const far = distance(seenBy(color, cell), CORNER);
    const nearest = Math.min(...(free.length > 0 ? free : goal).map((target) => distance(cell, target)));
    return sum + far + far ** 2 / 20 + (goal.includes(cell) ? 0 : 1 + nearest);
  }, 0);
}

/** `seen`: the positions that were there before, their chips joined. */
export function chooseMove(game: Corners, seen: ReadonlySet<string>, random: Random): Cell[] {
  const { turn } = game;
  const pressing = (['house', 'half'] as const).filter((limit) => {
    const left = movesLeft(game, limit);
    return left > 0 && left <= 1 + 2 * countLate(game, turn, limit);
  });
  const cost = (chips: Chips): number =>
    pressing.reduce((sum, limit) => sum + LATE * countLate({ ...game, chips }, turn, limit), costOf(game, chips, turn));
  let [best, least]: [Cell[], number] = [[], Number.POSITIVE_INFINITY];
  for (const move of random.shuffle(movesOf(game.chips, turn))) {
    const chips = after(game.chips, move);
    // Standing still counts among the next moves: else the move that ends the game would look worse than one before it.
    const next = Math.min(cost(chips), ...movesOf(chips, turn).map((second) => cost(after(chips, second))));
    const value = 0.3 * cost(chips) + 0.7 * next + (seen.has(chips.join('')) ? REPEATED : 0);
    if (value < least) [best, least] = [move, value];
  }
  return best;
}
