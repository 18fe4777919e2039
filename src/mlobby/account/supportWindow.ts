import { CTBaseConst } from '../../base/CTBaseConst';
import { CEWinSendMessage, type TLetter } from '../../overall/elements/account/CEWinSendMessage';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { canShowTab, closeWindow, openWindow } from '../lobbyWindows';

const PID = CVLobbyConst.PID_TAB_SEND_SP;

/** Opens the window for a letter, or brings the open one back. */
export function openSupport(view: CVLobby, send: (letter: TLetter) => void): void {
  const old = view.m_win_message;
  if (old && view.getNavigator(PID) && canShowTab(view)) {
    view.setActiveTab(PID);
    return;
  }
  if (old?.parent === view.layerModal().getLayer()) return;
  onCancleMessage(view);
  const win = createWindow(view, send);
  view.m_win_message = win;
  if (canShowTab(view)) view.setNewNavigatorWin(PID, win, CTBaseConst.isReSizeRem());
  else openWindow(view, win);
}

function createWindow(view: CVLobby, send: (letter: TLetter) => void): CEWinSendMessage {
  const user = view.lobby().user;
  const win = new CEWinSendMessage(view.load(CEWinSendMessage.DEF_ID_WINDOW_SEND_SP));
  win.initMes(CELanguageConst.getMesTypes(), user?.isLogin ? user.m_email : '');
  if (view.m_return.m_letter) win.setLetter(view.m_return.m_letter);
  const onSend = (event: CTEvent<TLetter>): void => {
    onCancleMessage(view);
    send(event.context);
  };
  win.addEventListeners(
    CElementsConst.EVENT_OK,
    CTEvent.CBind(view, onSend),
    CElementsConst.EVENT_CANCLE,
    CTEvent.CBind(view, () => onCancleMessage(view)),
  );
  return win;
}

function onCancleMessage(view: CVLobby): void {
  const win = view.m_win_message;
  view.m_win_message = null; // its tab presses Close as it goes
  closeWindow(win);
}
