import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { readInt } from '../../overall/struct/requestNode';
import { isCell } from '../board/boardGrid';

/** What a move gives. */
export const [ATTACK_CHECK, ATTACK_MATE, ATTACK_STALEMATE] = [1, 2, 3];

/** A piece that may move: the server's number of it, its code and its cell. */
export interface TShahmatiStep {
  readonly id: number;
  readonly type: number;
  readonly coord: number;
  /** The plain targets, then the castlings. */
  readonly ends: readonly TShahmatiEnd[];
  /** What a pawn may become. */
  readonly change: readonly TShahmatiChange[] | null;
}

export interface TShahmatiEnd {
  readonly coord: number;
  readonly type: number;
  readonly attack: number;
  /** The cell of a pawn that is taken in passing; -1 is none. */
  readonly del: number;
  /** The way of the rook in a castling. */
  readonly rook_b?: number;
  readonly rook_e?: number;
}

export interface TShahmatiChange {
  readonly type: number;
  readonly attack: number;
}

/** A move that the server reports: the piece's code, its cell, its target, and what it becomes or 0. */
export interface TShahmatiMove {
  readonly code: number;
  readonly begin: number;
  readonly end: TShahmatiEnd;
  readonly change: number;
}

/** Entries between semicolons, each a list of numbers. */
export function readEntries(node: CTNode, name: string): number[][] {
  return CTFunStat.setMas(node.getAttr(name), CTFunStat.SET_MAS_STRING, ';').map((entry) => CTFunStat.setMas(entry));
}

/** One `turn` of an offer. Entries that can't be read are left out one by one. */
export function readStep(turn: CTNode): TShahmatiStep | null {
  const numbers = CTFunStat.setMas(turn.getAttr('id'));
  const [id, type, coord] = numbers;
  if (numbers.length !== 3 || !isCell(coord)) return null;
  const plain = readEntries(turn, 'end').filter((entry) => entry.length >= 3);
  const castlings = ['left', 'right']
    .map((side) => CTFunStat.setMas(turn.getAttr(side)))
    .filter((one) => one.length >= 4);
  const ends = [...plain.map(toEnd), ...castlings.map(toCastling)].filter(isOnBoard);
  const change = readEntries(turn, 'change').flatMap(([type, attack]) =>
    attack === undefined ? [] : { type, attack },
  );
  return { id, type, coord, ends, change: change.length > 0 ? change : null };
}

/** The `turn` of a report. */
export function readReport(turn: CTNode): TShahmatiMove | null {
  const [id, target, rook] = ['id', 'end', 'castle'].map((name) => CTFunStat.setMas(turn.getAttr(name)));
  const [, code, begin] = id;
  const end = { ...toEnd(target), ...(rook.length === 2 && { rook_b: rook[0], rook_e: rook[1] }) };
  return isCell(begin) && isOnBoard(end) ? { code, begin, end, change: readInt(turn, 'change') } : null;
}

function toEnd([coord, type = 0, attack = 0, del = -1]: number[]): TShahmatiEnd {
  return { coord, type, attack, del };
}

function toCastling([coord, rook_b, rook_e, attack]: number[]): TShahmatiEnd {
  return { coord, type: 0, attack, del: -1, rook_b, rook_e };
}

/** Below 0 stands for no taken pawn and no rook. */
function isOnBoard({ coord, del, rook_b = -1, rook_e = -1 }: TShahmatiEnd): boolean {
  return isCell(coord) && [del, rook_b, rook_e].every((cell) => cell < 0 || isCell(cell));
}
