import type { CTConvParam } from '../../convention/CTConvParam';
import { CTArray } from '../../object/CTArray';
import type { CTRoomData } from './CTRoomData';

/** Rooms that ask for the same rating. */
export interface TRateGroup {
  m_rate: number;
  /** Room numbers. */
  m_rooms: number[];
}

/** One game of the club: its rooms and what can be agreed on at its tables. */
export class CTHandlerData {
  /** The server's number. */
  m_id = 0;
  readonly m_rooms: CTRoomData[] = [];
  readonly m_convention: CTConvParam[] = [];
  /** Lowest rate first. */
  m_ratestruct: TRateGroup[] = [];
  /** The list of tables stays open for a player who sits at a table. */
  m_fseetables = false;

  constructor(readonly m_name: string) {}

  findRoom(id: number): CTRoomData | null {
    return this.m_rooms.find((room) => room.m_id === id) ?? null;
  }

  generateStructRate(): void {
    const rooms = [...this.m_rooms];
    CTArray.sortConstOrder(rooms, (a, b) => a.m_rate - b.m_rate);
    this.m_ratestruct = [];
    for (const room of rooms) {
      const last = this.m_ratestruct.at(-1);
      if (last?.m_rate === room.m_rate) last.m_rooms.push(room.m_id);
      else this.m_ratestruct.push({ m_rate: room.m_rate, m_rooms: [room.m_id] });
    }
  }

  /** The rating that a room asks for. */
  getRateRoom(room: number): number {
    return this.m_ratestruct.find((group) => group.m_rooms.includes(room))?.m_rate ?? 0;
  }

  /** Which group of rooms suits a rating, from 1 on. */
  getTypeOfRate(rating: number): number {
    return this.findGroup(rating) + 1;
  }

  /** The first room that suits a rating, or 0. */
  getRoomOfRate(rating: number): number {
    return this.m_ratestruct[this.findGroup(rating)]?.m_rooms[0] ?? 0;
  }

  private findGroup(rating: number): number {
    const above = this.m_ratestruct.findIndex((group, index) => index > 0 && group.m_rate > rating);
    return (above < 0 ? Math.max(this.m_ratestruct.length, 1) : above) - 1;
  }
}
