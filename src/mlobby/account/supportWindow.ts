import { CTBaseConst } from '../../base/CTBaseConst';
import { CEWinSendMessage, type TLetter } from '../../overall/elements/account/CEWinSendMessage';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { canShowTab } from '../lobbyWindows';

const PID = CVLobbyConst.PID_TAB_SEND_SP;

/** `forget` is for a letter that has arrived. */
type TSend = (letter: TLetter, forget: () => void) => void;

/** Opens the window for a letter, or brings the open one back. */
export function openSupport(view: CVLobby, send: TSend): void {
  const old = view.m_windows.find<CEWinSendMessage>(CVLobbyConst.WIN_LETTER);
  if (old && view.getNavigator(PID) && canShowTab(view)) {
    view.setActiveTab(PID);
    return;
  }
  if (old?.parent === view.layerModal().getLayer()) return;
  const win = createWindow(view, send);
  const terms = { name: CVLobbyConst.WIN_LETTER };
  if (!canShowTab(view)) view.m_windows.open(win, terms);
  else {
    view.m_windows.keep(win, terms);
    view.setNewNavigatorWin(PID, win, CTBaseConst.isReSizeRem());
  }
}

function createWindow(view: CVLobby, send: TSend): CEWinSendMessage {
  const user = view.lobby().user;
  const win = new CEWinSendMessage(view.load(CEWinSendMessage.DEF_ID_WINDOW_SEND_SP));
  win.initMes(CELanguageConst.getMesTypes(), user?.isLogin ? user.m_email : '');
  const letter = view.m_forms.take<TLetter>(PID);
  if (letter) win.setLetter(letter);
  view.m_forms.watch(win, {
    id: PID,
    getTyped: () => (win.getLetter().m_str ? win.getLetter() : null),
    reopen: () => view.onSendSupport(),
    isOpen: true,
    isPlain: true,
  });
  const onSend = (event: CTEvent<TLetter>): void => {
    const forget = view.m_forms.putAway(PID);
    close(view);
    send(event.context, forget);
  };
  const onCancel = (event: CTEvent<boolean>): void => {
    if (!event.context) view.m_forms.drop(win);
    close(view);
  };
  win.addEventListeners(
    CElementsConst.EVENT_OK,
    CTEvent.CBind(view, onSend),
    CElementsConst.EVENT_CANCLE,
    CTEvent.CBind(view, onCancel),
  );
  return win;
}

function close(view: CVLobby): void {
  view.m_windows.close(CVLobbyConst.WIN_LETTER);
}
