import { CEWinInputData } from '../../overall/elements/windows/CEWinInputData';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CVLobby } from '../CVLobby';

const MAX_KEY = 64;

/** Asks for the password of a table. Cancelled, it asks for nothing more. `failed`: the one before was wrong. */
export function showKeyWindow(view: CVLobby, onKey: (key: string) => void, failed = false): void {
  const root = view.load(CEWinInputData.DEF_ID_WINDOW_INPUT_DATA);
  if (!root) return;
  const text = (key: string): string => CELanguageConst.getLanguageStr(key);
  const window = new CEWinInputData(root);
  const info = failed ? CELanguageConst.LOBBY_ERROR_JOIN_GAME_FAILED_PASS : CELanguageConst.LOBBY_INFO_LOCK_TABLE;
  window.initInput(
    text(CELanguageConst.LOBBY_NAME_WIN_INPUT_LOCK_TABLE),
    text(info),
    false,
    text(CELanguageConst.LOBBY_WINDOW_BUTTON_OK),
    text(CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL),
    true,
    CTEvent.CBind(null, (key: string) => onKey(key.trim())), // a phone's keyboard puts a blank after a word
    CTEvent.CBind(null, () => undefined),
  );
  window.setInputData(
    text(CELanguageConst.LOBBY_CONVENTION_NAME_PASS),
    '',
    text(CELanguageConst.LOBBY_TEXT_INPUT_PASS),
    MAX_KEY,
  );
  view.m_windows.open(window);
}
