import type { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CEWinForm } from './CEWinForm';
import { isEmailForm } from './isEmailForm';

const MAX_TEXT = 64;

/** Context of "event_ok". */
export interface TReminder {
  /** The text is an e-mail address, not a login. */
  m_mail: boolean;
  m_text: string;
}

/** Asks whose password was forgotten. */
export class CEWinRememberPass extends CEWinForm {
  static readonly DEF_ID_WINDOW_REMEMBER_PASS = 'vm_dialog_win_input_data';

  private readonly m_input = this.getHtmlObject<HTMLInputElement>('eo_email_input');

  initRemember(): void {
    this.initForm();
    const attributes = { maxlength: MAX_TEXT, inputmode: 'email', autocomplete: 'username' };
    for (const [name, value] of Object.entries(attributes)) this.m_input?.setAttribute(name, String(value));
  }

  /** `text` is markup. */
  updateLanguagePass(text: string, placeholder: string): void {
    this.labelForm(CELanguageConst.WIN_FORGOT_PASS_NAME);
    this.nameField(this.m_input, placeholder);
    if (this.m_text) this.m_text.htmlText = text;
  }

  override onClickOk(): void {
    const m_text = this.m_input?.value.trim() ?? '';
    const result: TReminder = { m_mail: m_text.includes('@'), m_text };
    const refuse = (key: string) => this.refuse(this.m_input, CELanguageConst.getLanguageStr(key));
    if (!m_text) refuse(CELanguageConst.WIN_FORGOT_PASS_ERROR_LOGIN);
    else if (result.m_mail && !isEmailForm(m_text)) refuse(CELanguageConst.REGISTRATION_ERROR_INCORECTED_EMAIL);
    else {
      this.submit(result);
      this.removeParentChild();
    }
  }

  override onClickCancle(event: CTEvent | null = null): void {
    super.onClickCancle(event);
    this.removeParentChild();
  }
}
