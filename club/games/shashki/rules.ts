import { type Cell, type Color, DIAGONAL, linesOf, other, rowOf, WHITE } from '../board/cells';
import { type Chips, cellsOf, facing, isOf, kingOf } from '../board/chips';

/** Russian draughts. Giveaway draughts moves the same way. */
export interface Draughts {
  readonly chips: Chips;
  readonly turn: Color;
  /** The positions since the last capture or move of a man, this one last. */
  readonly since: readonly string[];
}

export interface Move {
  /** Where the piece starts, and every cell on which it lands. */
  readonly cells: readonly Cell[];
  readonly taken: readonly Cell[];
}

/** Half-moves of kings without a capture that make a draw. */
const QUIET_LIMIT = 30;
const LINES = linesOf(DIAGONAL);

export const START = facing([40, 42, 44, 46, 49, 51, 53, 55, 56, 58, 60, 62]);
export const keyOf = (chips: Chips, turn: Color): string => `${turn}${chips.join('')}`;
export const begin = (chips = START, turn: Color = WHITE): Draughts => ({ chips, turn, since: [keyOf(chips, turn)] });

const crowns = (cell: Cell, color: Color): boolean => rowOf(cell) === (color === WHITE ? 0 : 7);

/** Whole moves. Who can take has to. */
export function movesOf(chips: Chips, turn: Color): Move[] {
  const own = cellsOf(chips, turn);
  const captures = own.flatMap((cell) => goOn(chips, turn, { cells: [cell], taken: [] }, chips[cell] !== turn));
  return captures.length > 0 ? captures : own.flatMap((cell) => stepsOf(chips, turn, cell));
}

function stepsOf(chips: Chips, turn: Color, from: Cell): Move[] {
  const isKing = chips[from] !== turn;
  const ends = LINES[from].flatMap((line) => {
    const isForward = line[0] < from === (turn === WHITE);
    const free = freeCells(line, 0, (cell) => !chips[cell]);
    return isKing ? free : isForward ? free.slice(0, 1) : [];
  });
  return ends.map((to) => ({ cells: [from, to], taken: [] }));
}

function freeCells(line: readonly Cell[], start: number, isFree: (cell: Cell) => boolean): Cell[] {
  let end = start;
  while (end < line.length && isFree(line[end])) end++;
  return line.slice(start, end);
}

/** The captures that continue a begun one. Taken pieces still stand; the cell where the move began is free. */
function goOn(chips: Chips, turn: Color, { cells, taken }: Move, isKing: boolean): Move[] {
  const isFree = (cell: Cell): boolean => !chips[cell] || cell === cells[0];
  return LINES[cells[cells.length - 1]].flatMap((line) => {
    const at = isKing ? freeCells(line, 0, isFree).length : 0;
    const prey = line[at];
    if (!isOf(chips[prey], other(turn)) || taken.includes(prey)) return [];
    const stops = freeCells(line, at + 1, isFree).slice(0, isKing ? 7 : 1);
    const jumps = stops.map((cell) => ({ cells: [...cells, cell], taken: [...taken, prey] }));
    const longer = jumps.flatMap((jump, i) => goOn(chips, turn, jump, isKing || crowns(stops[i], turn)));
    return longer.length > 0 ? longer : jumps;
  });
}

export function after(chips: Chips, turn: Color, { cells, taken }: Move): Chips {
  const next = [...chips];
  for (const cell of [cells[0], ...taken]) next[cell] = 0;
  next[cells[cells.length - 1]] = cells.some((cell) => crowns(cell, turn)) ? kingOf(turn) : chips[cells[0]];
  return next;
}

export function play({ chips, turn, since }: Draughts, move: Move): Draughts {
  const next = begin(after(chips, turn, move), other(turn));
  const isQuiet = move.taken.length === 0 && chips[move.cells[0]] === kingOf(turn);
  return isQuiet ? { ...next, since: [...since, ...next.since] } : next;
}

/** The side that is to move and cannot loses, or wins in giveaway draughts. 0 is a draw; null while the game goes on. */
export function winnerOf({ chips, turn, since }: Draughts, isGiveaway: boolean): Color | 0 | null {
  if (movesOf(chips, turn).length === 0) return isGiveaway ? turn : other(turn);
  return isRepeated({ since }) || since.length > QUIET_LIMIT ? 0 : null;
}

/** The position is there for the third time. */
export function isRepeated({ since }: Pick<Draughts, 'since'>): boolean {
  return since.filter((key) => key === since.at(-1)).length >= 3;
}
