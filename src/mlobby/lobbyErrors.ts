import { CElementsConst } from '../overall/elements/CElementsConst';
import { CEDialogWinBase } from '../overall/elements/windows/CEDialogWinBase';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CTSoundConst } from '../overall/sound/CTSoundConst';
import { CVObject } from '../visuals/CVObject';
import { CEDialogWinRetry } from './CEDialogWinRetry';
import { CTLobbyConst } from './CTLobbyConst';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';

/** Seconds after which the first box tries again by itself; each further box waits longer. */
const RETRY = 25;
const RETRY_MORE = 10;
/** Seconds after which a lost session is restarted by itself. */
const RESTART = 3;

interface TErrorBox {
  readonly text: string;
  readonly seconds: number;
  readonly recover: () => void;
}

/** The session could not be opened: offers another attempt. */
export function onVisibleNoConnect(view: CVLobby): void {
  CVObject.removeChildLUL(view.m_wait_dialog);
  if (view.m_count_coonect === 0) CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
  openBox(view, CElementsConst.VM_DIALOG_WIN_RECONNECT, CELanguageConst.LOBBY_WINDOW_CONNECT_REPIAT, {
    text: CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_ERROR_CONNECT_WINDOW_TEXT),
    seconds: RETRY + RETRY_MORE * view.m_count_coonect,
    recover: view.onUserClickConnect,
  });
  view.m_count_coonect++;
}

export function onUserClickConnect(view: CVLobby): void {
  closeBox(view);
  showWait(view);
  view.dispatchEvent(new CTEvent(CVLobbyConst.EVENT_CLICK_RECONNECT));
}

/** The session is lost, or must not go on: one box over everything else. */
export function onVisibleLobbyError(view: CVLobby, event: CTEvent): void {
  const box = describe(view, event);
  if (!box) return;
  if (view.m_state !== CVLobbyConst.STATE_LV_ERROR) CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
  view.layerModal().clearDialogs();
  view.m_state = CVLobbyConst.STATE_LV_ERROR;
  view.closeHelp();
  openBox(view, CElementsConst.VM_DIALOG_WIN_BASE, CELanguageConst.LOBBY_WINDOW_BUTTON_OK, box);
}

export function onUserClickAllReconnect(view: CVLobby): void {
  closeBox(view);
  // nobody listens while the session is sound, and nothing would take the wait box away
  if (view.isListType(CVLobbyConst.EVENT_CLICK_ALLRECONNECT)) showWait(view);
  view.dispatchEvent(new CTEvent(CVLobbyConst.EVENT_CLICK_ALLRECONNECT));
}

export function onUserClickReload(view: CVLobby): void {
  closeBox(view);
  view.dispatchEvent(new CTEvent(CVLobbyConst.EVENT_CLICK_ALLRELOAD));
}

/** Covers the lobby while the session opens. */
export function showWait(view: CVLobby): void {
  if (view.m_wait_dialog) view.layerModal().addChild(view.m_wait_dialog);
}

function describe(view: CVLobby, event: CTEvent): TErrorBox | null {
  const text = (key: string): string => CELanguageConst.getLanguageStr(key);
  switch (event.type) {
    case CTLobbyConst.EVENT_LOBBYDROP: {
      const told = text(CELanguageConst.LOBBY_ERROR_LOBBYDROP_WINDOW_TEXT);
      return { text: told, seconds: 0, recover: view.onUserClickAllReconnect };
    }
    case CTLobbyConst.EVENT_DISCONNECT: {
      const told = text(CELanguageConst.LOBBY_ERROR_DISCONNECT_WINDOW_TEXT);
      return { text: told, seconds: RESTART, recover: view.onUserClickAllReconnect };
    }
    case CTLobbyConst.EVENT_LOBBYTIMEOUT: {
      const told = text(CELanguageConst.LOBBY_ERROR_LOBBYTIMEOUT_WINDOW_TEXT);
      return { text: told, seconds: 0, recover: view.onUserClickReload };
    }
    case CVLobbyConst.EVENT_DUBLICATE_CLIENT15: {
      const told = text(CVLobbyConst.LANGUAGE_CODE_BLOCK_ACCAUNTS);
      return { text: told, seconds: 0, recover: view.onUserClickReload };
    }
    default:
      return null;
  }
}

function openBox(view: CVLobby, template: string, button: string, { text, seconds, recover }: TErrorBox): void {
  const dialog = new (seconds ? CEDialogWinRetry : CEDialogWinBase)(view.load(template));
  const name = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_NAME_WINDOW_ERROR);
  const ok = CELanguageConst.getLanguageStr(button);
  dialog.initBase(name, text, true, ok, '', seconds, 0, false, CTEvent.CBind(view, recover));
  closeBox(view);
  view.m_cur_dialog = dialog;
  const box = dialog.display();
  if (box) view.layerModal().addChild(box);
}

function closeBox(view: CVLobby): void {
  view.m_cur_dialog?.removeParentChild();
  view.m_cur_dialog = CVObject.destroyCVObject(view.m_cur_dialog);
}
