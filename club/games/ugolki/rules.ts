import { BLACK, type Cell, type Color, linesOf, other, STRAIGHT, WHITE } from '../board/cells';
import { type Chips, cellsOf, facing } from '../board/chips';

/** Moves of each side after which it must have left its house and its half, and after which the game ends. 0 is none. */
export type Limits = Readonly<Record<'house' | 'half' | 'ends', number>>;

export interface Corners {
  readonly chips: Chips;
  readonly turn: Color;
  /** White's house; black's lies opposite. */
  readonly house: readonly Cell[];
  readonly limits: Limits;
  /** Moves that black has made, and white at least. */
  readonly made: number;
}

/** White's houses by the table's `config`. */
export const HOUSES: Readonly<Record<string, readonly Cell[]>> = {
  1: [40, 41, 42, 48, 49, 50, 56, 57, 58],
  2: [40, 41, 42, 43, 48, 49, 50, 51, 56, 57, 58, 59],
  3: [32, 40, 41, 48, 49, 50, 56, 57, 58, 59],
};
const LINES = linesOf(STRAIGHT, 2);

export function begin(config: string, limits: Limits): Corners {
  return { chips: facing(HOUSES[config]), turn: WHITE, house: HOUSES[config], limits, made: 0 };
}

/** A cell as white would see it in the place of this colour. */
export const seenBy = (color: Color, cell: Cell): Cell => (color === WHITE ? cell : 63 - cell);

/** The shortest way to every cell that a piece can reach, without the cell on which it stands: steps, then jumps. */
export function routesOf(chips: Chips, from: Cell): Cell[][] {
  const steps = LINES[from].filter(([next]) => !chips[next]).map(([next]) => [next]);
  const jumps = new Map<Cell, Cell[]>([[from, []]]);
  for (const [cell, route] of jumps) {
    for (const [over, to] of LINES[cell]) {
      if (chips[over] && chips[to] === 0 && !jumps.has(to)) jumps.set(to, [...route, to]);
    }
  }
  return [...steps, ...[...jumps.values()].slice(1)];
}

/** Each move as its cells, the first one included. */
export function movesOf(chips: Chips, turn: Color): Cell[][] {
  return cellsOf(chips, turn).flatMap((from) => routesOf(chips, from).map((route) => [from, ...route]));
}

export function after(chips: Chips, move: readonly Cell[]): Chips {
  return move.length > 1 ? chips.with(move[0], 0).with(move[move.length - 1], chips[move[0]]) : chips;
}

/** A move without cells is that of a side that cannot move. */
export function play(game: Corners, move: readonly Cell[]): Corners {
  const made = game.made + Number(game.turn === BLACK);
  return { ...game, chips: after(game.chips, move), turn: other(game.turn), made };
}

/** The moves that the side on turn still has for a limit, this one included; -1 after it. */
export function movesLeft({ limits, made }: Corners, limit: keyof Limits): number {
  return limits[limit] > made ? limits[limit] - made : -1;
}

/** The pieces of a side that would break a limit now. */
export function countLate({ chips, house }: Corners, color: Color, limit: 'house' | 'half'): number {
  const cells = cellsOf(chips, color).map((cell) => seenBy(color, cell));
  return cells.filter((cell) => (limit === 'house' ? house.includes(cell) : cell >= 32)).length;
}

function countArrived({ chips, house }: Corners, color: Color): number {
  return cellsOf(chips, color).filter((cell) => house.includes(seenBy(other(color), cell))).length;
}

/** Everything is decided after black's move, when both have made equally many. 0 is a draw; null while it goes on. */
export function winnerOf(game: Corners): Color | 0 | null {
  if (game.turn === BLACK || game.made === 0) return null;
  const limit = endingLimit(game);
  if (limit === 'ends') return better(countArrived(game, WHITE), countArrived(game, BLACK));
  if (limit) return better(Number(isLate(game, BLACK, limit)), Number(isLate(game, WHITE, limit)));
  return isIn(game, WHITE) || isIn(game, BLACK) ? better(Number(isIn(game, WHITE)), Number(isIn(game, BLACK))) : null;
}

/** The limit that ends the game after black's move. None does when a side has brought all its pieces in. */
export function endingLimit(game: Corners): 'house' | 'half' | 'ends' | undefined {
  if (isIn(game, WHITE) || isIn(game, BLACK)) return undefined;
  const broken = (['house', 'half'] as const).find((limit) => isLate(game, WHITE, limit) || isLate(game, BLACK, limit));
  return broken ?? (game.made === game.limits.ends ? 'ends' : undefined);
}

const isIn = (game: Corners, color: Color): boolean => countArrived(game, color) === cellsOf(game.chips, color).length;

const isLate = (game: Corners, color: Color, limit: 'house' | 'half'): boolean =>
  game.limits[limit] === game.made && countLate(game, color, limit) > 0;

const better = (white: number, black: number): Color | 0 => (white === black ? 0 : white > black ? WHITE : BLACK);
