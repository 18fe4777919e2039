import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CVLobby } from '../CVLobby';
import type { TBox } from '../lobbyWindows';
import { CTTableEntries } from './CTTableEntries';

/**
 * What a box says of a table that could not be opened, and what its button does: `again`, unless the game's files have
 * failed to come before. Then only a new page is sure to find them: the club may have been updated, and some browsers
 * never ask twice for code that failed.
 */
export function gameFailure(view: CVLobby, error: number, again?: () => void): Pick<TBox, 'text' | 'ok' | 'onOk'> {
  if (error === CTTableEntries.ERROR_NO_FILES_AGAIN) {
    const text = CELanguageConst.getLanguageStr('LOBBY_ERROR_LOAD_GAME_AGAIN');
    return { text, ok: 'LOBBY_WINDOW_BUTTON_RELOAD', onOk: () => view.lobby().allReloadClient() };
  }
  const text = CELanguageConst.getLanguageStr('LOBBY_ERROR_LOAD_GAME');
  return { text: error > 0 ? `${text} ${error}` : text, onOk: again };
}
