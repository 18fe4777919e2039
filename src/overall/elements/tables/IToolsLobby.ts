import type { CTEventor } from '../../events/CTEventor';
import type { CTTopDayDataAll } from '../../struct/CTTopDayDataAll';

/** What the panels beside rooms and tables ask of the lobby's view. */
export interface IToolsLobby {
  lobby(): CTEventor & {
    readonly user: { readonly isLogin: boolean } | null;
    cacheTopDay(game: string): CTTopDayDataAll | null;
  };
  /** The game that the player looks at or plays; empty: none. */
  getHandlerLocation(): string;
}
