import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { readTab, writeTab } from '../../overall/struct/store/tabStore';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { newBox } from '../lobbyWindows';

const NAME = 'vm_own_seat';

/**
 * Whether the player sits at a table of the rooms. The browser's tab knows it also after a reload, so that who comes
 * back too late reads that the seat is gone.
 */
export class CTOwnSeat {
  /** The session is over, and with it the game, which is none of the player's doing. */
  private m_is_away = false;

  constructor(private readonly m_view: CVLobby) {}

  note(isTaken: boolean): void {
    if (isTaken) this.m_is_away = false;
    if (!this.m_is_away) writeTab(NAME, isTaken ? this.m_view.lobby().uid : '');
  }

  endSession(): void {
    this.m_is_away = true;
  }

  forget(): void {
    writeTab(NAME, '');
  }

  /** The player is signed in, and the club has kept their seat or not. */
  comeBack(isKept: boolean): void {
    const isLost = !isKept && readTab(NAME) !== '' && readTab(NAME) === this.m_view.lobby().user?.m_id;
    this.m_is_away = false;
    if (!isKept) writeTab(NAME, '');
    if (!isLost) return;
    const text = CELanguageConst.getLanguageStr('LOBBY_GAME_SEAT_LOST');
    this.m_view.m_windows.openUnasked(newBox(this.m_view, { text }), { name: CVLobbyConst.WIN_SEAT_LOST });
  }
}
