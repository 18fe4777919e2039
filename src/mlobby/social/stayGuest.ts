import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { unlistenAnswer } from '../account/lobbyAutoLogin';
import type { CVLobby } from '../CVLobby';
import { showBox } from '../lobbyWindows';

/** The sign-in has come to nothing: the rooms to look at, and the login command for a new try. */
export function stayGuest(view: CVLobby, word = ''): void {
  unlistenAnswer(view);
  view.m_user_tools?.unLock();
  view.m_navigator_game?.loadFirstRoom(view.m_return.getGame());
  if (word) tellFailure(view, word);
}

export function tellFailure(view: CVLobby, key: string): void {
  showBox(view, { name: CELanguageConst.LOBBY_NAME_WINDOW_ERROR, text: CELanguageConst.getLanguageStr(key) });
}
