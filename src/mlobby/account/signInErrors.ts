import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTUser } from '../../overall/struct/user/CTUser';
import type { CVLobby } from '../CVLobby';
import { showBox } from '../lobbyWindows';

/** The club itself has said no; any other error means that it could not be asked. */
export function isRefusal(error: number): boolean {
  return error === CTUser.ERROR_AUTHORIZATION || error === CTUser.ERROR_AUTHORIZATION_BLOCK;
}

export function showAuthorizationError(view: CVLobby, error: number): void {
  if (error === 0) return;
  CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
  if (error === CTUser.ERROR_AUTHORIZATION_BLOCK) {
    showBlocked(view);
    return;
  }
  const { LOBBY_ERROR_AUTHORIZATION, LOBBY_ERROR_AUTHORIZATION_NO_ANSWER } = CELanguageConst;
  // who comes through a network has typed neither login nor password
  const refusal = CTBaseConst.isSocialsLogin() ? 'AUTHOR_FRAME_REFUSED' : LOBBY_ERROR_AUTHORIZATION;
  const text = CELanguageConst.getLanguageStr(isRefusal(error) ? refusal : LOBBY_ERROR_AUTHORIZATION_NO_ANSWER);
  showBox(view, { name: CELanguageConst.LOBBY_NAME_WINDOW_ERROR, text });
}

/** A blocked account can only write to the club. Box and blur last until the session ends. */
export function showBlocked(view: CVLobby): void {
  const [name, text, report] = [
    CELanguageConst.LOBBY_NAME_WINDOW_ERROR,
    CELanguageConst.LOBBY_ERROR_AUTHORIZATION_BLOCK,
    CELanguageConst.LOBBY_MESSAGE_REPORT,
  ].map((key) => CELanguageConst.getLanguageStr(key));
  const win = new CEDialogWinBase(view.load(CElementsConst.VM_DIALOG_WIN_BASE));
  win.initBase(name, text, true, report, '', 0, 0, false, CTEvent.CBind(view, view.onSendSupport));
  view.m_windows.open(win);
  const { style } = view.layerCommon();
  style.filter = 'blur(10px)';
  const clear = (): void => {
    style.filter = '';
  };
  win.addEventListener(CTEvent.EVENT_DESTROY, CTEvent.CBind(view, clear));
}
