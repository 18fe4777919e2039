import { CELanguageConst } from '../../../overall/language/CELanguageConst';
import type { CVObject } from '../../../visuals/CVObject';
import type { CVLobby } from '../../CVLobby';
import { closeWindow, showBox } from '../../lobbyWindows';

const { getLanguageStr, LOBBY_WINDOW_BUTTON_OK: OK, LOBBY_WINDOW_BUTTON_CANCEL: CANCEL } = CELanguageConst;

/** The box that stands while a platform takes the money; a pay channel holds one. */
export class CTPayWait {
  private m_box: CVObject | null = null;

  constructor(
    private readonly m_view: CVLobby,
    /** The player has closed the box. */
    private readonly m_on_close: () => void,
  ) {}

  /** `button` is the text key of its only button. */
  show(button: string = OK): void {
    const text = getLanguageStr(CELanguageConst.LOBBY_CASH_WIN_WAIT_TEXT)
      .replace('{ok}', button === OK ? getLanguageStr(OK) : '$&')
      .replace('{cancel}', getLanguageStr(CANCEL));
    const name = CELanguageConst.LOBBY_CASH_WIN_WAIT_NAME;
    this.close();
    this.m_box = showBox(this.m_view, { name, text, ok: button, onOk: this.m_on_close });
  }

  /** The store has the money, and keeps the purchase until the club has credited it. That may turn out in a game. */
  tellUnconfirmed(): void {
    this.close();
    this.m_view.m_money_news.tell(getLanguageStr('CASH_TEXT_PAY_UNCONFIRMED'));
  }

  close(): void {
    this.m_box = closeWindow(this.m_box);
  }
}
