import { CElementsConst } from '../overall/elements/CElementsConst';
import { CEDialogWinBase } from '../overall/elements/windows/CEDialogWinBase';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import type { CVObject } from '../visuals/CVObject';
import type { CVLobby } from './CVLobby';
import type { TWindowTerms } from './CVLobbyWindows';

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

/** A tab would open beneath a modal window, and a blocked or restricted account sees no tabs. */
export function canShowTab(view: CVLobby): boolean {
  return view.layerModal().getLengthChildren() === 0 && view.lobby().getLimit();
}

export function closeWindow(win: CVObject | null): null {
  win?.removeParentChild();
  win?.destroy();
  return null;
}

/** A box on the modal layer. */
export function showBox(view: CVLobby, box: TBox, terms?: TWindowTerms): CEDialogWinBase {
  const win = newBox(view, box);
  view.m_windows.open(win, terms);
  return win;
}

/** Tells by a text key what did not come, and offers to ask for it again; after so many seconds it is asked for by itself. */
export function showFailure(view: CVLobby, key: string, onOk: () => void, seconds = 0): void {
  const { LOBBY_NAME_WINDOW_ERROR: name, LOBBY_WINDOW_CONNECT_REPIAT: ok } = CELanguageConst;
  const cancel = CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL;
  showBox(view, { name, text: CELanguageConst.getLanguageStr(key), ok, cancel, onOk, seconds });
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
