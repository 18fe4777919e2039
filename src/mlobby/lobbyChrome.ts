import { CTBaseConst } from '../base/CTBaseConst';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CTEvent, type TListener } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CVObject } from '../visuals/CVObject';
import type { TLoginData } from './account/TLoginData';
import { CTLobbyConst } from './CTLobbyConst';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { isUpright } from './isUpright';
import { onEscape } from './lobbyHelp';
import { canShowTab } from './lobbyWindows';

const SUPPORT_KEYS = ['E', 'e', 'У', 'у'];

/** The start-up is over: builds the bars and menus and waits for the session. */
export function onLoadLobby(view: CVLobby): void {
  view.delProgress();
  const common = view.layerCommon();
  CVObject.setVisible(common, true);
  CVObject.setVisibleD(common, true);
  CELanguageConst.labelParts(common);
  view.m_bars.begin();
  view.lobby().addEventListeners(...lobbyListeners(view));
  for (const type of [CVLobbyConst.EVENT_FULLSCREENCHANGE, CVLobbyConst.EVENT_FULLSCREENERROR]) {
    view.document().addEventListener(type, view.onFullScreen);
  }
  view.setUdateSettings();
  if (CTBaseConst.isReSizeRem()) {
    view.onResizeWindow();
    window.addEventListener(CTEvent.EVENT_RESIZE, view.onResizeWindow);
  }
  view.m_connection.showWait();
}

function lobbyListeners(view: CVLobby): (string | TListener)[] {
  const error = CTEvent.CBind(view, view.onVisibleLobbyError);
  const { EVENT_NOCONNECT, EVENT_DISCONNECT, EVENT_LOBBYDROP, EVENT_LOBBYTIMEOUT } = CTLobbyConst;
  const noConnect = CTEvent.CBind(view, view.onVisibleNoConnect);
  return [EVENT_NOCONNECT, noConnect, EVENT_DISCONNECT, error, EVENT_LOBBYDROP, error, EVENT_LOBBYTIMEOUT, error];
}

/** Ends the session. The data signs the player in again once the next one is open, unless they have signed out. */
export function clearView(view: CVLobby, data: TLoginData | null): void {
  const { isOut } = view.m_sign_out;
  view.m_kept.take(data);
  view.m_parts.endSession();
  if (isOut) view.m_parts.forget();
}

/** The device is turned; the size of the window says nothing while its keyboard is open. */
export function onResizeWindow(view: CVLobby): void {
  const vertical = isUpright();
  CTBaseConst.MOBILE_VERTICAL = vertical;
  view.m_navigator_tabs?.updateMobileVertical(vertical);
  for (const tab of view.getTabs()) tab.updateMobileVertical?.(vertical);
}

export function onResizeMenu(view: CVLobby): void {
  view.m_navigator_game?.onSetResize();
}

export function onKeyDownStage(view: CVLobby, event: KeyboardEvent): void {
  const { key, shiftKey, ctrlKey } = event;
  if (ctrlKey && shiftKey && SUPPORT_KEYS.includes(key)) {
    CTBaseConst.logDEB(` key:${key} shif = ${shiftKey} ctrl = ${ctrlKey}`)();
    view.onSendSupport();
  } else if (key === 'F1' && view.m_navigator_game) {
    if (canShowTab(view)) view.setActiveHelp();
    event.stopPropagation();
    event.preventDefault();
  } else if (key === 'Escape') onEscape(view, event);
}

/** The page keeps its one lobby; a test ends it. */
export function destroyLobby(view: CVLobby): void {
  const page = view.document();
  for (const type of [CVLobbyConst.EVENT_FULLSCREENCHANGE, CVLobbyConst.EVENT_FULLSCREENERROR]) {
    page.removeEventListener(type, view.onFullScreen);
  }
  CElementsConst.m_global_events.listenersClear();
  clearView(view, null);
  view.m_parts.forget();
  view.lobby().removeEventListeners(...lobbyListeners(view));
  view.lobby().removeEventListener(CTLobbyConst.EVENT_LOADTHINGS, CTEvent.CBind(view, view.onLoadThings));
  CELanguageConst.removeEventListener(
    CELanguageConst.EVENT_LANGUAGE_UPDATE,
    CTEvent.CBind(view, view.onLanguageUpdate),
  );
  page.removeEventListener(CTEvent.EVENT_KEYDOWN, view.onKeyDownStage);
  window.removeEventListener(CTEvent.EVENT_RESIZE, view.onResizeWindow);
  view.m_parts.destroy();
}
