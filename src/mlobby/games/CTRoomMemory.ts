import { parseIntDef } from '../../overall/object/parseIntDef';
import { readFields, saveFields, type TGameData } from '../../overall/struct/store/gameFields';
import { CVLobbyConst } from '../CVLobbyConst';

/** Which room the player was in last, by game, and whether the room follows the rating. */
export class CTRoomMemory {
  constructor(private readonly m_shared: TGameData) {}

  getRoom(handler: string): number {
    return parseIntDef(String(readFields(this.m_shared, CVLobbyConst.NAME_LOBBY_ROOMS_ID)[`${handler}_rid`] ?? 0));
  }

  setRoom(handler: string, room: number): void {
    saveFields(this.m_shared, CVLobbyConst.NAME_LOBBY_ROOMS_ID, { [`${handler}_rid`]: room });
    saveFields(this.m_shared, CVLobbyConst.NAME_LOBBY, { cur_rate_room_id: room });
  }

  isAuto(): boolean {
    return readFields(this.m_shared, CVLobbyConst.NAME_LOBBY).auto_rate_room === true;
  }

  setAuto(auto: boolean): void {
    saveFields(this.m_shared, CVLobbyConst.NAME_LOBBY, { auto_rate_room: auto });
  }
}
