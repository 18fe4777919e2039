import type { Move } from 'chess.js';
import { lead, WORTH } from './lead';
import { keyOf } from './pieces';
import { QuickBoard, type QuickMove } from './QuickBoard';

const MATE = 100_000;
/** Half-moves: how far the robot has looked before it names a move, how far in any case, and how far at most. */
const [FIRST_DEPTH, SURE_DEPTH, MOST_DEPTH] = [2, 3, 8];
/** Positions that one move may cost beyond the sure depth, since other tables wait meanwhile. The search ends there. */
const EFFORT = 20_000;

interface Candidate {
  readonly move: Move;
  readonly board: QuickBoard;
  /** Leads to a position that was there before. */
  readonly isRepeated: boolean;
}

/**
 * Looks deeper and deeper. Gives its best move after each depth, and nothing after each move that it has weighed.
 * `seen`: the keys of the positions that the game has had.
 */
export function* chooseMove(moves: readonly Move[], seen: ReadonlySet<string>): Generator<Move | undefined> {
  const candidates = moves.map(
    (move): Candidate => ({ move, board: new QuickBoard(move.after), isRepeated: seen.has(keyOf(move.after)) }),
  );
  const search = new Search();
  for (let depth = 1; depth <= MOST_DEPTH && candidates.length > 1; depth++) {
    const value = yield* putBestFirst(candidates, search, depth);
    if (value === null || Math.abs(value) >= MATE) break;
    if (depth >= FIRST_DEPTH) yield candidates[0].move;
  }
  yield candidates[0].move;
}

/** Gives the best value, or null when the search is spent. The former best is weighed first, so even then none is lost. */
function* putBestFirst(candidates: Candidate[], search: Search, depth: number): Generator<undefined, number | null> {
  let most = -2 * MATE;
  for (const [i, { board, isRepeated }] of [...candidates].entries()) {
    search.left = depth > SURE_DEPTH ? EFFORT : Number.POSITIVE_INFINITY;
    const value = isRepeated ? 0 : -search.rate(board, depth - 1, -2 * MATE, -most);
    if (search.left < 0) return null;
    if (value > most) candidates.unshift(...candidates.splice(i, 1));
    most = Math.max(most, value);
    yield;
  }
  return most;
}

/** Alpha-beta. Values are those of the side to move; a mate that comes sooner counts more. */
class Search {
  /** Positions that it may still look at; below 0 its values mean nothing. */
  left = 0;
  /** By the depth that was left: the move that last refuted another. */
  private readonly m_refuting: QuickMove[] = [];

  rate(board: QuickBoard, depth: number, least: number, most: number): number {
    if (--this.left < 0) return most;
    const isChecked = board.isChecked(board.turn);
    // Beyond its depth it follows captures only, and the first ways out of check.
    const isFull = depth > 0 || (isChecked && depth > -2);
    let best = isFull ? least : Math.max(least, lead(board));
    if (best >= most) return best;
    let canMove = !isFull;
    for (const move of this.order(board, board.moves(isFull), depth)) {
      const value = board.try(move, () => -this.rate(board, depth - 1, -most, -best));
      if (value === null) continue;
      canMove = true;
      best = Math.max(best, value);
      if (best < most) continue;
      if (depth > 0) this.m_refuting[depth] = move;
      break;
    }
    if (canMove) return best;
    return isChecked ? -MATE - MOST_DEPTH - depth : 0;
  }

  /** The greatest prey first, taken by the least piece. */
  private order({ cells }: QuickBoard, moves: QuickMove[], depth: number): QuickMove[] {
    const promise = (move: QuickMove): number => {
      const prey = WORTH[cells[move >> 6] % 10];
      return prey ? prey - (cells[move & 63] % 10) : Number(depth > 0 && move === this.m_refuting[depth]);
    };
    return moves.sort((a, b) => promise(b) - promise(a));
  }
}
