import { parseIntDef } from '../../overall/object/parseIntDef';
import type { CTSharedData } from '../../overall/struct/store/CTSharedData';
import { isRecord, type StoredRecord } from '../../overall/struct/store/storedRecord';
import { CVLobbyConst } from '../CVLobbyConst';

/** Which room the player was in last, by game, and whether the room follows the rating. */
export class CTRoomMemory {
  constructor(private readonly m_shared: Pick<CTSharedData, 'getGameData' | 'saveGameData'>) {}

  getRoom(handler: string): number {
    return parseIntDef(String(this.read(CVLobbyConst.NAME_LOBBY_ROOMS_ID)[`${handler}_rid`] ?? 0));
  }

  setRoom(handler: string, room: number): void {
    this.write(CVLobbyConst.NAME_LOBBY_ROOMS_ID, { [`${handler}_rid`]: room });
    this.write(CVLobbyConst.NAME_LOBBY, { cur_rate_room_id: room });
  }

  isAuto(): boolean {
    return this.read(CVLobbyConst.NAME_LOBBY).auto_rate_room === true;
  }

  setAuto(auto: boolean): void {
    this.write(CVLobbyConst.NAME_LOBBY, { auto_rate_room: auto });
  }

  private read(name: string): StoredRecord {
    const record = this.m_shared.getGameData(name);
    return isRecord(record) ? record : {};
  }

  /** Others have fields of their own in the same records. */
  private write(name: string, fields: StoredRecord): void {
    this.m_shared.saveGameData(name, { ...this.read(name), ...fields });
  }
}
