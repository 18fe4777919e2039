import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CNErrors } from '../../network/CNErrors';
import { CElementsConst } from '../CElementsConst';
import { CEWinForm } from './CEWinForm';
import { isEmailForm } from './isEmailForm';

export type TSendConvert = (email: string, password: string, onAnswer: (error: number) => void) => void;

const ADDRESS_TAKEN = 2004;
const NO_ANSWER = [CNErrors.ERROR_NET_IO, 'LOBBY_ERROR_NO_ANSWER'] as const;
const MAIL_ERRORS = new Map<number, string>([
  NO_ANSWER,
  [ADDRESS_TAKEN, CELanguageConst.LOBBY_ERROR_REGISTRATION_UNIQUE_LOGIN],
  [2010, CELanguageConst.FREG_WIN_ERROR_DOMAIN],
  [2011, CELanguageConst.FREG_WIN_ERROR_LIMIT],
]);
const PASS_ERRORS = new Map<number, string>([
  NO_ANSWER,
  [ADDRESS_TAKEN, CELanguageConst.LOBBY_ERROR_REGISTRATION_UNIQUE_LOGIN],
  [2003, CELanguageConst.FREG_WIN_ERROR_PASS],
]);
const text = (key: string): string => CELanguageConst.getLanguageStr(key);

/**
 * Gives a fast account an e-mail address and then a password. "event_ok" carries the address, or the error 1 after
 * Cancel. The window ends by itself.
 */
export class CEFRegConvert extends CEWinForm {
  static readonly DEF_ID_WINDOW_REG_CONVERT = 'vm_dialog_win_freg_convert';
  static readonly STATE_NONE = 0;
  static readonly STATE_BEGIN = 1;
  static readonly STATE_PASS = 2;
  static readonly IDLOCK = ':cfrc,';

  private m_state = CEFRegConvert.STATE_NONE;
  /** A request is under way. */
  private m_lock_login = false;
  private m_fun_send: TSendConvert | null = null;
  private readonly m_email = this.getHtmlObject<HTMLInputElement>('eo_vemail');
  private readonly m_pass = this.getHtmlObject<HTMLInputElement>('eo_vpass');
  private readonly m_panel = this.getHtmlObject('eo_password_panel');

  override onDestroy(): void {
    this.unLock();
    super.onDestroy();
  }

  startInit(): void {
    this.m_state = CEFRegConvert.STATE_BEGIN;
    this.initForm();
    this.labelForm(CELanguageConst.FREG_WIN_NAME);
    this.m_fun_ok = CTEvent.CBind(this, this.onSetOk);
    this.m_fun_cancle = CTEvent.CBind(this, this.onSetCancle);
    this.nameField(this.m_email, text(CELanguageConst.REGISTRATION_EMAIL));
    this.nameField(this.m_pass, text(CELanguageConst.REGISTRATION_PASSWORD));
    this.showStep(CELanguageConst.FREG_WIN_EMAIL_INFO);
  }

  startInsetPas(sendFun: TSendConvert): void {
    this.unLock();
    this.m_state = CEFRegConvert.STATE_PASS;
    this.m_fun_send = sendFun;
    this.m_win_error?.removeParentChild(); // it was about an earlier address
    this.showStep(CELanguageConst.FREG_WIN_PASS_INFO);
    this.m_pass?.focus();
  }

  ansverShowError(error: number): void {
    if (this.isDestroy()) return;
    this.unLock();
    const isMail = this.m_state === CEFRegConvert.STATE_BEGIN;
    if (!isMail && error === 0) {
      this.close();
      return;
    }
    if (isMail) this.m_email?.toggleAttribute('disabled', false);
    const key = (isMail ? MAIL_ERRORS : PASS_ERRORS).get(error);
    this.markField(isMail || error === ADDRESS_TAKEN ? this.m_email : this.m_pass, key ? text(key) : `Error ${error}`);
  }

  lock(): void {
    this.m_lock_login = true;
    CVObject.lock(this.m_display, CEFRegConvert.IDLOCK);
  }

  unLock(): void {
    if (this.m_lock_login) CVObject.unlock(this.m_display, CEFRegConvert.IDLOCK);
    this.m_lock_login = false;
  }

  onSetOk(): void {
    if (this.m_lock_login) return;
    if (this.m_state === CEFRegConvert.STATE_BEGIN) this.sendEmail(this.m_email?.value ?? '');
    else this.sendPassword(this.m_pass?.value ?? '');
  }

  onSetCancle(): void {
    this.eventCast(CElementsConst.EVENT_OK, 1);
    this.close();
  }

  private showStep(key: string): void {
    if (this.m_text) this.m_text.text = text(key);
    CVObject.setVisibleD(this.m_panel, this.m_state === CEFRegConvert.STATE_PASS);
  }

  private sendEmail(email: string): void {
    if (!email) this.refuse(this.m_email, text(CELanguageConst.AUTHORIZATION_ERROR_INPUT_LOGIN));
    else if (!isEmailForm(email)) this.refuse(this.m_email, text(CELanguageConst.REGISTRATION_ERROR_INCORECTED_EMAIL));
    else {
      this.m_email?.toggleAttribute('disabled', true);
      this.lock();
      this.eventCast(CElementsConst.EVENT_OK, 0, email);
    }
  }

  private sendPassword(password: string): void {
    if (!password) this.refuse(this.m_pass, text(CELanguageConst.AUTHORIZATION_ERROR_INPUT_PASSWORD));
    else {
      this.lock();
      this.m_fun_send?.(this.m_email?.value ?? '', password, (error) => this.ansverShowError(error));
    }
  }
}
