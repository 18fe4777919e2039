import { type Domino, isOver, winnerOf } from './rules';
import { pointsOf, type Tile } from './tiles';

/** Who has so many points has lost. */
export const LIMIT = 101;
/** What the empty tile counts when it is left alone in a hand. */
const LONE_BLANK = 10;

function pointsLeft(hand: readonly Tile[]): number {
  return hand.join() === '00' ? LONE_BLANK : hand.reduce((sum, tile) => sum + pointsOf(tile), 0);
}

const isSameSide = ({ isTeam }: Domino, a: number, b: number): boolean => (isTeam ? a % 2 === b % 2 : a === b);

/** For each seat, the points in the hands of its side. */
function pointsOfSides(game: Domino): number[] {
  const points = game.hands.map(pointsLeft);
  return points.map((_own, seat) => points.reduce((sum, one, i) => sum + (isSameSide(game, seat, i) ? one : 0), 0));
}

/** The seats whose side writes nothing: it is out, or has the fewest points of a blocked round. */
function bestSeats(game: Domino): number[] {
  const [winner, points] = [winnerOf(game), pointsOfSides(game)];
  const isBest = (seat: number) =>
    winner >= 0 ? isSameSide(game, seat, winner) : points[seat] === Math.min(...points);
  return [...points.keys()].filter(isBest);
}

/** With what the round has added, once it is over. */
export function scoresOf(game: Domino): readonly number[] {
  if (!isOver(game)) return game.scores;
  const best = bestSeats(game);
  return pointsOfSides(game).map((points, seat) => {
    const before = game.scores[seat] ?? 0;
    return best.includes(seat) || (before === 0 && points < game.variant.firstEntry) ? before : before + points;
  });
}

/** Who opens the round after this one. */
export function nextLeader(game: Domino): number {
  if (winnerOf(game) >= 0) return winnerOf(game);
  const points = game.hands.map(pointsLeft);
  return bestSeats(game).sort((a, b) => (points[a] ?? 0) - (points[b] ?? 0))[0] ?? 0;
}
