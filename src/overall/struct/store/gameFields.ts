import type { CTSharedData } from './CTSharedData';
import { type StoredRecord, toRecord } from './storedRecord';

export type TGameData = Pick<CTSharedData, 'getGameData' | 'saveGameData'>;

/** A record of the game data; an empty one when there is none. */
export function readFields(shared: TGameData, name: string): StoredRecord {
  return toRecord(shared.getGameData(name));
}

/** Several screens keep fields in the same record: the others stay. */
export function saveFields(shared: TGameData, name: string, fields: StoredRecord): void {
  shared.saveGameData(name, { ...readFields(shared, name), ...fields });
}
