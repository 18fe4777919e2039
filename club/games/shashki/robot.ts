import type { Random } from '../../Random';
import { CELLS, type Color, other, rowOf, WHITE } from '../board/cells';
import { type Chips, isOf } from '../board/chips';
import { after, type Draughts, keyOf, type Move, movesOf } from './rules';

/** Half-moves that the robot looks ahead, and further while there is something to take. */
const DEPTH = 5;
const WON = 10_000;
const REPEATED = 30;

/** What the pieces of a side are worth more than the other's. */
export function lead(chips: Chips, color: Color): number {
  return CELLS.reduce((sum, cell) => {
    const chip = chips[cell];
    if (!chip) return sum;
    const worth = chip > 2 ? 300 : 100 + 3 * (chip === WHITE ? 7 - rowOf(cell) : rowOf(cell));
    return isOf(chip, color) ? sum + worth : sum - worth;
  }, 0);
}

/** `sign` is -1 in giveaway draughts. Pauses after each move that it has weighed, and gives its choice last. */
export function* chooseMove(
  { chips, turn, since }: Draughts,
  sign: number,
  random: Random,
): Generator<Move | undefined> {
  const moves = random.shuffle(movesOf(chips, turn));
  let [best, most] = [moves[0], Number.NEGATIVE_INFINITY];
  for (const move of moves.length > 1 ? moves : []) {
    const next = after(chips, turn, move);
    const penalty = since.includes(keyOf(next, other(turn))) ? REPEATED : 0;
    const value = -rate(next, other(turn), sign, DEPTH - 1, -2 * WON, -most - penalty) - penalty;
    if (value > most) [best, most] = [move, value];
    yield;
  }
  yield best;
}

/** For the side that is to move; an end that comes sooner counts more. */
function rate(chips: Chips, turn: Color, sign: number, depth: number, least: number, most: number): number {
  const moves = movesOf(chips, turn);
  if (moves.length === 0) return -sign * (WON + depth);
  if (depth <= 0 && moves[0].taken.length === 0) return sign * lead(chips, turn);
  let best = least;
  for (const move of moves) {
    best = Math.max(best, -rate(after(chips, turn, move), other(turn), sign, depth - 1, -most, -best));
    if (best >= most) break;
  }
  return best;
}
