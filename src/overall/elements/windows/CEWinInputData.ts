import type { CTEvent, TListener } from '../../events/CTEvent';
import { CEDialogWinBase } from './CEDialogWinBase';

/** Asks for one line of text, such as the password of a table. OK hands it to the callback. */
export class CEWinInputData extends CEDialogWinBase {
  static readonly DEF_ID_WINDOW_INPUT_DATA = 'vm_dialog_win_input_data';

  private readonly m_input: HTMLInputElement | null;
  /** What the set-up chose; OK on an empty field only suspends it. */
  private m_auto_remov_set = false;

  constructor(display: Element) {
    super(display);
    this.m_input = this.getHtmlObject<HTMLInputElement>('eo_email_input');
  }

  initInput(
    name = '',
    text = '',
    one_ok = false,
    text_ok = 'ok',
    text_cancle = 'cancle',
    auto_remov = false,
    fun_ok: TListener | null = null,
    fun_cancle: TListener | null = null,
  ): void {
    this.initBase(name, text, one_ok, text_ok, text_cancle, 0, 0, auto_remov, fun_ok, fun_cancle);
    this.m_auto_remov_set = auto_remov;
  }

  updateLanguageInput(
    name: string,
    text: string,
    name_v: string | null,
    place_holder: string,
    t_ok: string,
    t_cancel: string,
  ): void {
    this.updateLanguage(name, t_ok);
    if (this.m_text) this.m_text.text = text;
    this.m_text_cancle = t_cancel;
    this.onUpdateLabelCancle();
    this.setInputTexts(name_v, place_holder);
  }

  setInputData(name: string | null, data: string, place_holder: string, max_len = 64): void {
    this.setInputTexts(name, place_holder);
    if (!this.m_input) return;
    this.m_input.maxLength = max_len;
    if (data) this.m_input.value = data;
  }

  private setInputTexts(name: string | null, place_holder: string): void {
    if (this.m_input) this.m_input.placeholder = place_holder;
    const label = this.getHtmlObject('eo_input_name');
    if (label && name !== null) label.textContent = name;
  }

  override onClickCancle(event: CTEvent | null = null): void {
    this.m_auto_remov = this.m_auto_remov_set;
    super.onClickCancle(event);
  }

  /** An empty field keeps the window open. */
  override onClickOk(event: CTEvent | null = null): void {
    const value = this.m_input?.value ?? '';
    this.m_auto_remov = this.m_auto_remov_set && value !== '';
    if (value) {
      this.setDataFun(value);
      super.onClickOk(event);
    } else if (this.m_input?.placeholder) {
      this.showError(this.m_display, this.m_input, this.m_input.placeholder);
    }
  }
}
