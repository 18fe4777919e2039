import {
  type Board,
  farthestOf,
  HEAD,
  HOME,
  type Move,
  makeMove,
  movesOf,
  pipsOf,
  TRAY,
  type Turn,
  type Variant,
} from './rules';

/** A way to play what is left of a turn. */
export interface Ending {
  readonly moves: readonly Move[];
  readonly board: Board;
}

/** Every position that the turn can end in, each once. */
export function endingsOf(first: Turn): Ending[] {
  const seen = new Set<string>();
  const endings: Ending[] = [];
  const walk = (turn: Turn, moves: readonly Move[]): void => {
    const key = String.fromCharCode(...turn.own, ...turn.other, ...turn.dice);
    if (seen.has(key)) return;
    seen.add(key);
    const next = movesOf(turn);
    if (next.length === 0) endings.push({ moves, board: turn });
    for (const move of next) walk(makeMove(turn, move), [...moves, move]);
  };
  walk(first, []);
  return endings;
}

/** The steps that end the turn in the best position. */
export function chooseMoves(turn: Turn): readonly Move[] {
  const rate = turn.variant.isShort ? rateShort : rateLong;
  const rated = endingsOf(turn).map(({ moves, board }) => ({ moves, value: rate(turn.variant, board) }));
  return rated.reduce((best, ending) => (ending.value > best.value ? ending : best)).moves;
}

export function likesDouble({ own, other }: Board): boolean {
  return pipsOf(own) <= 0.8 * pipsOf(other);
}

export function takesDouble({ own, other }: Board): boolean {
  return pipsOf(other) > 0.75 * pipsOf(own);
}

export function standsWorse({ own, other }: Board): boolean {
  return pipsOf(own) > pipsOf(other);
}

/** Leave the head, spread out, and stand in the opponent's way. */
function rateLong(variant: Variant, board: Board): number {
  const { own } = board;
  let value = 3 * (own[TRAY] ?? 0) - (own[HEAD] ?? 0);
  for (let distance = 1; distance <= HEAD; distance++) {
    const count = own[distance] ?? 0;
    if (count > 0 && distance > HOME) value += 0.6;
    if (count > 3 && distance < HEAD) value -= 0.4 * (count - 3);
  }
  return value + rateBlocks(variant, board);
}

/** A point hinders the more, the more checkers have to pass it and the longer its row is. */
function rateBlocks({ facing }: Variant, { own, other }: Board): number {
  let [value, behind, row] = [0, 0, 0];
  for (let distance = HEAD; distance > TRAY; distance--) {
    row = own[facing(distance)] ? row + 1 : 0;
    value += 0.25 * Math.min(behind, 4) * row;
    behind += other[distance] ?? 0;
  }
  return value;
}

/** Lead the race; while the sides can still meet, hold points and leave no checker alone within reach. */
function rateShort(variant: Variant, board: Board): number {
  const { own, other } = board;
  let value = 0.1 * (pipsOf(other) - pipsOf(own));
  if (farthestOf(own) < variant.facing(farthestOf(other))) return value + (own[TRAY] ?? 0);
  for (let distance = 1; distance <= HEAD; distance++) {
    const count = own[distance] ?? 0;
    if (count > 1) value += worthOf(distance) - 0.2 * Math.max(count - 4, 0);
    if (count === 1) value -= riskOf(variant.facing(distance), board);
  }
  return value;
}

function worthOf(distance: number): number {
  if (distance <= HOME) return 1;
  if (distance <= HOME + 2) return 0.7;
  return distance > HEAD - HOME ? 0.5 : 0.2;
}

/** `way`: how far the single checker has come, which is also how far the opponent has to go from there. */
function riskOf(way: number, { other }: Board): number {
  const threats = other.slice(way + 1, way + 7).filter((count) => count > 0).length;
  return (0.3 * threats * way) / 8;
}
