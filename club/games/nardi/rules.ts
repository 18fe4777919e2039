// How the checkers of both kinds of backgammon move. Each side counts the points that it still has to go, so the rules
// are the same for both colours; `notation.ts` turns these numbers into those of the board.

export const TRAY = 0;
export const BAR = 25;
export const HEAD = 24;
export const HOME = 6;
export const CHECKERS = 15;
/** The length of a row that must not lock all of the opponent's checkers in. */
const ROW = 6;

/** How many checkers a side has at each distance, from the tray to the bar. */
export type Side = readonly number[];

/** The board as one side sees it. */
export interface Board {
  readonly own: Side;
  readonly other: Side;
}

export interface Variant {
  /** Single checkers are hit, the opening dice are played and the stake can be doubled; no head and no row of six. */
  readonly isShort: boolean;
  /** Distance → checkers. */
  readonly start: Readonly<Record<number, number>>;
  /** How far the opponent has to go from the point that is so far from the own tray. */
  readonly facing: (distance: number) => number;
}

export const variants = {
  nardid: { isShort: false, start: { 24: 15 }, facing: (distance) => (distance > 12 ? distance - 12 : distance + 12) },
  nardik: { isShort: true, start: { 24: 2, 13: 5, 8: 3, 6: 5 }, facing: (distance) => 25 - distance },
} as const satisfies Record<string, Variant>;

/** A turn between two of its steps. */
export interface Turn extends Board {
  readonly variant: Variant;
  /** Not played yet, the smaller one first. */
  readonly dice: readonly number[];
  /** How many checkers may still leave the head. */
  readonly heads: number;
}

export interface Move {
  readonly from: number;
  readonly to: number;
  readonly die: number;
  readonly isHit: boolean;
}

export function sideOf(counts: Readonly<Record<number, number>>): Side {
  return Array.from({ length: BAR + 1 }, (_, distance) => counts[distance] ?? 0);
}

export function beginTurn(variant: Variant, { own, other }: Board, [a, b]: readonly [number, number]): Turn {
  // Only before its first turn does a side have all checkers on the head.
  const isWideStart = a === b && [3, 4, 6].includes(a) && own[HEAD] === CHECKERS;
  const heads = variant.isShort ? CHECKERS : isWideStart ? 2 : 1;
  return { variant, own, other, heads, dice: a === b ? [a, a, a, a] : [Math.min(a, b), Math.max(a, b)] };
}

export function makeMove(turn: Turn, { from, to, die, isHit }: Move): Turn {
  const used = turn.dice.indexOf(die);
  return {
    variant: turn.variant,
    own: shift(turn.own, from, to),
    other: isHit ? shift(turn.other, turn.variant.facing(to), BAR) : turn.other,
    dice: turn.dice.filter((_die, i) => i !== used),
    heads: turn.heads - Number(from === HEAD),
  };
}

/** The steps that may be made now: those that begin a longest turn, and of two dice that exclude each other the larger. */
export function movesOf(turn: Turn): Move[] {
  const length = lengthOf(turn);
  const moves = singleMoves(turn).filter((move) => 1 + lengthOf(makeMove(turn, move)) === length);
  if (length > 1) return moves;
  const largest = Math.max(...moves.map(({ die }) => die));
  return moves.filter(({ die }) => die === largest);
}

export function hasWon(side: Side): boolean {
  return side[TRAY] === CHECKERS;
}

/** The sum of the points that a side has to go. */
export function pipsOf(side: Side): number {
  return side.reduce((sum, count, distance) => sum + count * distance, 0);
}

/** The distance of the last checker. */
export function farthestOf(side: Side): number {
  let distance = BAR;
  while (distance > TRAY && !side[distance]) distance--;
  return distance;
}

/** What a round of the short game counts: 2 against an empty tray, 3 when the loser has not even left the winner's home. */
export function pointsAgainst(loser: Side): number {
  if (loser[TRAY]) return 1;
  return farthestOf(loser) > HEAD - HOME ? 3 : 2;
}

function shift(side: Side, from: number, to: number): Side {
  const next = side.slice();
  next[from] = (next[from] ?? 0) - 1;
  next[to] = (next[to] ?? 0) + 1;
  return next;
}

/** How many dice can be played at most. Who bears off the last checker owes no more of them. */
function lengthOf(turn: Turn): number {
  if (turn.dice.length === 0 || hasWon(turn.own)) return turn.dice.length;
  let length = 0;
  for (const move of singleMoves(turn)) {
    length = Math.max(length, 1 + lengthOf(makeMove(turn, move)));
    if (length === turn.dice.length) break;
  }
  return length;
}

/** What each die allows by itself, the last checker first. */
function singleMoves(turn: Turn): Move[] {
  const farthest = farthestOf(turn.own);
  const dice = turn.dice.filter((die, i) => die !== turn.dice[i - 1]);
  const moves: Move[] = [];
  for (let from = farthest; from >= (farthest === BAR ? BAR : 1); from--) {
    if (!turn.own[from] || (from === HEAD && turn.heads === 0)) continue;
    for (const die of dice) {
      const move = from > die ? moveOnBoard(turn, from, die) : bearOff(from, die, farthest);
      if (move) moves.push(move);
    }
  }
  return moves;
}

function bearOff(from: number, die: number, farthest: number): Move | null {
  return farthest <= HOME && (from === die || from === farthest) ? { from, to: TRAY, die, isHit: false } : null;
}

function moveOnBoard(turn: Turn, from: number, die: number): Move | null {
  const to = from - die;
  const opponents = turn.other[turn.variant.facing(to)] ?? 0;
  const isClosed = turn.variant.isShort ? opponents > 1 : opponents > 0 || locksIn(turn, from, to);
  return isClosed ? null : { from, to, die, isHit: opponents === 1 };
}

/** Whether the step leaves six points in a row in front of the opponent's first checker. */
function locksIn({ variant, own, other }: Turn, from: number, to: number): boolean {
  let row = 0;
  for (let distance = TRAY; distance <= HEAD && !other[distance]; distance++) {
    const point = variant.facing(distance);
    const isHeld = distance > TRAY && (point === to || (own[point] ?? 0) > Number(point === from));
    row = isHeld ? row + 1 : 0;
    if (row === ROW) return true;
  }
  return false;
}
