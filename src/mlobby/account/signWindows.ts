import { CTAndroidAPI } from '../../android/CTAndroidAPI';
import { CESaveRestoreSign } from '../../overall/elements/account/CESaveRestoreSign';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { askApplication, storeSign } from './lobbySign';

const BACKUP_FILE = 'signkey_bak.vmsk';

/**
 * The sign key is the only way into the new account, so every step runs, whichever fails. A game for which the player has
 * registered begins when they have read it.
 */
export function keepNewSign(view: CVLobby, sign: string): void {
  storeSign(view, sign);
  askApplication(() => CTAndroidAPI.saveBackupRegSign(sign));
  openSignWindow(view, sign, true, CVLobbyConst.WIN_QUESTION);
  view.authorizationMobil(sign, true);
}

/** The device has an account already, and the application has lost its key. */
export function offerRestore(view: CVLobby, sign = askApplication(CTAndroidAPI.readBackupRegSign)): CESaveRestoreSign {
  const win = openSignWindow(view, sign ?? '', false, CVLobbyConst.WIN_RESTORE_KEY);
  win.addEventListener(
    CElementsConst.EVENT_OK,
    CTEvent.CBind(view, (event: CTEvent<string | null>) => onRestoreLogin(view, event.context)),
  );
  return win;
}

function openSignWindow(view: CVLobby, sign: string, save: boolean, name?: string): CESaveRestoreSign {
  const win = new CESaveRestoreSign(view.load(CESaveRestoreSign.DEF_ID_WINDOW_RESTORE_SIGN));
  win.startInit(sign, save, BACKUP_FILE);
  view.m_windows.open(win, { name });
  return win;
}

/** A mistyped key does not stay in the place of the one before, and can be corrected. */
function onRestoreLogin(view: CVLobby, sign: string | null): void {
  view.m_windows.close(CVLobbyConst.WIN_RESTORE_KEY);
  if (!sign) return;
  const before = view.readCurSign();
  storeSign(view, sign);
  view.authorizationMobil(sign, false, () => {
    if (before) storeSign(view, before);
    else view.deleteAhorizationMobil();
    offerRestore(view, sign).showErrorSign(
      CELanguageConst.getLanguageStr(CELanguageConst.REGISTRATION_MOBIL_WRONG_KEY),
    );
  });
}
