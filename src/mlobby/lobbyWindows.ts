import { CElementsConst } from '../overall/elements/CElementsConst';
import { CEDialogWinBase } from '../overall/elements/windows/CEDialogWinBase';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import type { CVObject } from '../visuals/CVObject';
import type { CVLobby } from './CVLobby';

/** A message box. Titles and labels are text keys; without a label for it there is no Cancel button. */
export interface TBox {
  readonly text: string;
  readonly name?: string;
  readonly ok?: string;
  readonly cancel?: string;
  readonly onOk?: () => void;
  readonly onCancel?: () => void;
  /** After so many seconds OK acts by itself. */
  readonly seconds?: number;
  /** The text is markup of the client's own. */
  readonly html?: boolean;
}

/** Ends a window with the session at the latest, also when its layer was emptied before. */
export function keepWindow(view: CVLobby, win: CVObject): void {
  view.m_windows.add(win);
  win.addEventListener(
    CTEvent.EVENT_DESTROY,
    CTEvent.CBind(view, () => view.m_windows.delete(win)),
  );
}

/** Puts a window on the modal layer. */
export function openWindow(view: CVLobby, win: CVObject): void {
  keepWindow(view, win);
  const element = win.display();
  if (element) view.layerModal().addChild(element);
}

/** For a window that comes by itself: it waits beneath the question that the lobby is asking. */
export function openBeneathQuestion(view: CVLobby, win: CVObject): void {
  keepWindow(view, win);
  const layer = view.layerModal();
  const question = view.m_cur_dialog?.display();
  const place = question ? [...layer.getLayer().children].indexOf(question) : -1;
  const element = win.display();
  if (element) layer.addChildAt(element, place);
}

/** A tab would open beneath a modal window, and a blocked or restricted account sees no tabs. */
export function canShowTab(view: CVLobby): boolean {
  return view.layerModal().getLengthChildren() === 0 && view.lobby().getLimit();
}

export function closeWindow(win: CVObject | null): null {
  win?.removeParentChild();
  win?.destroy();
  return null;
}

export function closeWindows(view: CVLobby): void {
  for (const win of [...view.m_windows]) closeWindow(win);
}

/** A box on the modal layer. */
export function showBox(view: CVLobby, box: TBox): CEDialogWinBase {
  const win = newBox(view, box);
  openWindow(view, win);
  return win;
}

/** Tells by a text key what did not come, and offers to ask for it again. */
export function showFailure(view: CVLobby, key: string, onOk: () => void): void {
  const { LOBBY_NAME_WINDOW_ERROR: name, LOBBY_WINDOW_CONNECT_REPIAT: ok } = CELanguageConst;
  const cancel = CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL;
  showBox(view, { name, text: CELanguageConst.getLanguageStr(key), ok, cancel, onOk });
}

/** A box that closes by itself when a button is pressed; it is on no layer yet. */
export function newBox(view: CVLobby, box: TBox): CEDialogWinBase {
  const { name = CELanguageConst.LOBBY_NAME_WINDOW_MESSAGE, ok = CELanguageConst.LOBBY_WINDOW_BUTTON_OK } = box;
  const [title, label, cancel] = [name, ok, box.cancel ?? ''].map((key) => CELanguageConst.getLanguageStr(key));
  const onOk = CTEvent.CBind(view, () => box.onOk?.());
  const onCancel = CTEvent.CBind(view, () => box.onCancel?.());
  const win = new CEDialogWinBase(view.load(CElementsConst.VM_DIALOG_WIN_BASE));
  win.initBase(title, box.text, !box.cancel, label, cancel, box.seconds ?? 0, 0, true, onOk, onCancel, box.html);
  return win;
}
