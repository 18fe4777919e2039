/*
 * Picks a move by rating the position each one leaves, looking one move ahead and never at the
 * other hands.
 */
import { fits, lay, type Move } from './line';
import { type Domino, handOf, movesOf } from './rules';
import { halvesOf, hasHalf, isDouble, pointsOf } from './tiles';

/** Gets rid of points and doubles, and keeps a hand that can go on. Null when nothing fits. */
export function chooseMove(game: Domino): Move | null {
  const rated = movesOf(game).map((move) => ({ move, worth: rate(game, move) }));
  return rated.sort((a, b) => b.worth - a.worth)[0]?.move ?? null;
}

function rate(game: Domino, move: Move): number {
  const line = lay(game.line, move, game.variant.hasCross) ?? game.line;
  const left = handOf(game, game.turn).filter((tile) => tile !== move.tile);
  const fitting = left.filter((tile) => fits(line, tile)).length;
  const numbers = new Set(left.flatMap(halvesOf)).size;
  const needsEnd = left.some((tile) => hasHalf(tile, halvesOf(move.tile)[0]));
  // Locking closes an end, so it costs 6 while another tile in the hand has the double's half;
  // otherwise it earns 3.
  const lock = needsEnd ? -6 : 3;
  return pointsOf(move.tile) + (isDouble(move.tile) ? 3 : 0) + 2 * fitting + numbers + (move.isLocked ? lock : 0);
}
