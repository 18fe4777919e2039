import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNErrors } from '../../overall/network/CNErrors';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTRequests } from '../../overall/struct/CTRequests';
import type { CVLobby } from '../CVLobby';
import { showBox } from '../lobbyWindows';

/** Text keys by error code. The same code means something else for each kind of request. */
type TErrorTexts = ReadonlyMap<number, string>;

export const UPLOAD_SIZE = 1;
export const UPLOAD_CONNECT = 3;
export const UPLOAD_FORMAT = 5;

/** A save without an answer may have arrived, and with it a new password: a second try settles that. */
export const SAVE_ERRORS: TErrorTexts = new Map([
  [CNErrors.ERROR_NET_IO, 'LOBBY_ERROR_NO_ANSWER'],
  [2003, CELanguageConst.LOBBY_ERROR_REGISTRATION_UNIQUE_NICK],
  [2005, CELanguageConst.LOBBY_ERROR_COUNT_CHANGE_NICK],
]);

export const UPLOAD_ERRORS: TErrorTexts = new Map([
  [UPLOAD_SIZE, CELanguageConst.LOBBY_ERROR_LOAD_IMG_SIZE],
  [UPLOAD_CONNECT, CELanguageConst.LOBBY_ERROR_LOAD_IMG_CONNECT],
  [UPLOAD_FORMAT, CELanguageConst.LOBBY_ERROR_LOAD_IMG_FORMAT],
]);

export const DELETE_ERRORS: TErrorTexts = new Map([[CTRequests.ERROR_SILENCE, 'LOBBY_ERROR_NO_ANSWER']]);

export function showCabinetError(view: CVLobby, error: number, texts: TErrorTexts): void {
  const key = texts.get(error);
  CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
  const text = key ? CELanguageConst.getLanguageStr(key) : `Error: ${error}`;
  showBox(view, { name: CELanguageConst.LOBBY_NAME_WINDOW_ERROR, text });
}
