import { CTBaseConst } from '../../base/CTBaseConst';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTDieLayout } from './CTDieLayout';
import { CTDomino } from './CTDomino';
import { ENDS } from './dominoTurns';

interface TBranch {
  /** The half of the centre at which it begins. */
  readonly start: string;
  readonly ids: readonly number[];
  readonly lock: boolean;
}

/** Lays the board that a `game` node describes, from the centre outwards. Null when it describes none. */
export function readBoard(game: CTNode, fv4: boolean): { layout: CTDieLayout; count: number } | null {
  const all = childNode(game, 'players')?.getNodes('board_end') ?? [];
  const records = all.filter((record) => ENDS.includes(readInt(record, 'type')));
  if (records.length === 0) return null;
  const branches = ENDS.map((end) => readBranch(records.findLast((record) => readInt(record, 'type') === end)));
  const cross = records.findLast((record) => record.isAttr('cross'))?.getAttr('cross');
  const layout = new CTDieLayout(fv4);
  layTile(layout, 1, CTDomino.convertDieToID(cross ?? branches[0].start + branches[1].start), false);
  layBranches(layout, branches);
  return { layout, count: branches.reduce((count, { ids }) => count + ids.length, 1) };
}

/** "3,3,5,5,6": the centre's half, then two halves for each tile. */
function readBranch(record: CTNode | undefined): TBranch {
  const [start = '', ...halves] = CTFunStat.setMas(record?.getAttr('die'), CTFunStat.SET_MAS_STRING);
  const pairs = Array.from({ length: halves.length >> 1 }, (_, i) => halves[2 * i] + halves[2 * i + 1]);
  return { start, ids: CTDomino.arrDiesToIds(pairs), lock: !!record && readInt(record, 'lock') > 0 };
}

/** The branches take turns. One whose tile does not fit ends there. */
function layBranches(layout: CTDieLayout, branches: readonly TBranch[]): void {
  let growing = ENDS;
  for (let i = 0; growing.length > 0; i++) {
    growing = growing.filter((end) => {
      const { ids, lock } = branches[end - 1];
      return i < ids.length && layTile(layout, end, ids[i], lock && i === ids.length - 1);
    });
  }
}

function layTile(layout: CTDieLayout, end: number, id: number, lock: boolean): boolean {
  const place = layout.getPositions(id)[end - 1];
  if (place) layout.add(end, place, lock);
  else CTBaseConst.logDEB('readBoard', `No place for tile ${id} at end ${end}`)();
  return !!place;
}
