import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { readInt } from '../../overall/struct/requestNode';
import { CTDomino } from './CTDomino';

/** The numbers of the board's ends. */
export const ENDS = [1, 2, 3, 4];

/** A tile goes to an end, perhaps locked. */
export interface TDominoMove {
  readonly end: number;
  readonly id: number;
  readonly lock: boolean;
}

export const readTiles = (text: string | null | undefined): number[] =>
  CTDomino.arrDiesToIds(CTFunStat.setMas(text, CTFunStat.SET_MAS_STRING));

/** The tiles that an offer allows at each end. "4;14,34" names the half at that end first. */
export function readSets(turn: CTNode): number[][] {
  return ENDS.map((end) => {
    const [first, second] = CTFunStat.setMas(turn.getAttr(`set${end}`), CTFunStat.SET_MAS_STRING, ';');
    return readTiles(second ?? first);
  });
}

/** Null for a pass. */
export function readMove(turn: CTNode): TDominoMove | null {
  const end = ENDS.find((number) => turn.isAttr(`end${number}`));
  if (!end) return null;
  return {
    end,
    id: readTiles(turn.getAttr(`end${end}`))[0] ?? CTDomino.CidNone,
    lock: readInt(turn, `lock${end}`) > 0,
  };
}

export const isSameMove = (a: TDominoMove | null, b: TDominoMove | null): boolean =>
  !!a && !!b && a.end === b.end && a.id === b.id && a.lock === b.lock;
