import { CTEvent } from '../../events/CTEvent';
import { CTEventor } from '../../events/CTEventor';
import type { CTTopDayDataAll } from '../../struct/CTTopDayDataAll';
import type { IToolsLobby } from './IToolsLobby';

/** For tests of the panels: a lobby with the game and the top of the day that the test gives it. */
export class ToolsLobby extends CTEventor implements IToolsLobby {
  readonly user = { isLogin: true };
  game = 'durak';
  record: CTTopDayDataAll | null = null;

  lobby(): this {
    return this;
  }

  cacheTopDay(game: string): CTTopDayDataAll | null {
    return this.record?.m_gid === game ? this.record : null;
  }

  getHandlerLocation(): string {
    return this.game;
  }

  /** The server has answered. */
  tell(record: CTTopDayDataAll): void {
    this.dispatchEvent(new CTEvent('event_reciver_topday', 0, record));
  }
}
