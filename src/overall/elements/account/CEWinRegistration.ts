import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTSoundConst } from '../../sound/CTSoundConst';
import type { Button } from '../controls/Button';
import { CEWinForm } from './CEWinForm';
import { checkNick, getCountText } from './checkNick';
import { isEmailForm } from './isEmailForm';

const MAX_EMAIL = 64;
const MAX_NICK = 32;
const MAX_CODE = 5;
const CODE = /[A-Za-z0-9]{5}/;

const text = (key: string): string => CELanguageConst.getLanguageStr(key);

/** Context of "event_ok". */
export interface TRegistration {
  /** The e-mail address in lower case; the fast form has none. */
  login?: string;
  nick: string;
  /** In capitals. */
  code: string;
  /** The name of the picture that showed the code. */
  hash: string;
}

/** The form of a new player: with an e-mail address, or in the Android application the fast one without. */
export class CEWinRegistration extends CEWinForm {
  static readonly DEF_ID_WINDOW_REGISTRATION = 'vm_dialog_win_registration';
  static readonly DEF_ID_WINDOW_FAST_REGISTRATION = 'vm_dialog_win_fastregistration';
  static readonly LOCK_ID_REG = ':reg,';
  static readonly EVENT_SHOW_LICENSE = 'event_show_license';
  /** The player asks for another picture. */
  static readonly EVENT_NEW_CODE = 'event_new_code';

  private readonly m_email = this.getHtmlObject<HTMLInputElement>('eo_email_input');
  private readonly m_nick = this.getHtmlObject<HTMLInputElement>('eo_nick_input');
  private readonly m_code = this.getHtmlObject<HTMLInputElement>('eo_code_input');
  private readonly m_picture = this.getHtmlObject<HTMLImageElement>('eo_code_img');
  private readonly m_agree = this.getHtmlObject<HTMLInputElement>('eo_check_license');
  private m_license: Button | null = null;
  private m_new_code: Button | null = null;
  private m_fast = false;
  private m_lock = false;
  private m_hash = '';

  initRegistr(fastreg = false): void {
    this.initForm();
    this.m_fast = fastreg;
    this.m_license = this.newPart(this.m_license, this.m_display, 'eo_link_license');
    this.m_new_code = this.newPart(this.m_new_code, this.m_display, 'eo_code_new');
    this.listenPress(this.m_license, this.onClickLicense);
    this.listenPress(this.m_new_code, this.onClickPicture);
    this.listenElement(this.m_picture, CTEvent.EVENT_ERROR, this.showNoCode);
    this.m_email?.setAttribute('maxlength', String(MAX_EMAIL));
    this.m_nick?.setAttribute('maxlength', String(MAX_NICK));
    this.m_code?.setAttribute('maxlength', String(MAX_CODE));
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_picture, CTEvent.EVENT_ERROR, this.showNoCode);
    this.m_license?.destroy();
    this.m_new_code?.destroy();
    super.onDestroy();
  }

  updateLanguageReg(email: string, nick: string, license: string, license_yes: string, code: string): void {
    this.labelForm(this.m_fast ? CELanguageConst.REGISTRATION_MOBIL_WIN_NAME : CELanguageConst.REGISTRATION_TITLE);
    this.nameField(this.m_email, email);
    this.nameField(this.m_nick, nick);
    this.nameField(this.m_code, code);
    if (this.m_license) this.m_license.label = license;
    this.getHtmlObject('eo_label_license')?.replaceChildren(license_yes);
    this.m_agree?.setAttribute('aria-label', `${license_yes} ${license}`);
    this.getHtmlObject('vm_eo_text_info')?.replaceChildren(text(CELanguageConst.REGISTRATION_MOBIL_INFO));
  }

  isFastReg(): boolean {
    return this.m_fast;
  }

  getCountText(txt: string): number {
    return getCountText(txt);
  }

  setCode(url: string, hash: string): void {
    this.m_picture?.setAttribute('src', url);
    this.m_hash = hash;
    if (this.m_code) this.m_code.value = '';
  }

  /** No picture has come, and the last one may be spent. The player may be typing in another field. */
  showNoCode(): void {
    this.m_picture?.removeAttribute('src');
    this.showError(this.m_display, this.m_code, text(CELanguageConst.LOBBY_ERROR_REGISTRATION_CODE), false);
  }

  showErrorCode(err: string): void {
    this.markField(this.m_code, err);
  }

  showErrorEmail(err: string): void {
    this.markField(this.m_email, err);
  }

  showErrorNick(err: string): void {
    this.markField(this.m_nick, err);
  }

  /** A request is under way. */
  lock(): void {
    this.setLock(true);
    CVObject.lock(this.m_display, CEWinRegistration.LOCK_ID_REG);
  }

  unLock(): void {
    this.setLock(false);
    CVObject.unlock(this.m_display, CEWinRegistration.LOCK_ID_REG);
  }

  onClickLicense(): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_CLICK_LINK);
    this.eventCast(CEWinRegistration.EVENT_SHOW_LICENSE);
  }

  override onClickOk(): void {
    if (this.m_lock) return;
    const [email, nick, code] = [this.m_email, this.m_nick, this.m_code].map(
      (field) => field?.value.normalize().trim() ?? '',
    );
    const faults: [field: HTMLElement | null, fault: string][] = [
      [this.m_email, this.m_fast ? '' : checkEmail(email)],
      [this.m_nick, checkNick(nick)],
      [this.m_code, checkCode(code)],
    ];
    const first = faults.find(([, fault]) => fault !== '');
    const form: TRegistration = { nick, code: code.toUpperCase(), hash: this.m_hash };
    if (first) this.refuse(...first);
    else if (!this.m_agree?.checked) this.askToAgree();
    else this.submit(this.m_fast ? form : { login: email.toLowerCase(), ...form });
  }

  private askToAgree(): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR_SWIM);
    const notice = text(CELanguageConst.REGISTRATION_ERROR_INPUT_LICENSE);
    this.m_agree?.setAttribute('aria-invalid', 'true');
    this.m_agree?.scrollIntoView({ block: 'nearest' });
    this.showError(this.m_display, this.m_agree, notice, false, false, -1, -1);
  }

  private setLock(lock: boolean): void {
    this.m_lock = lock;
    this.m_ok?.display()?.classList.toggle('vmcl_busy', lock);
  }

  private onClickPicture(): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_CLICK_LINK);
    this.m_win_error?.removeParentChild(); // it may have asked for this press
    this.eventCast(CEWinRegistration.EVENT_NEW_CODE);
  }
}

function checkEmail(email: string): string {
  if (!email) return text(CELanguageConst.AUTHORIZATION_ERROR_INPUT_LOGIN);
  return isEmailForm(email) ? '' : text(CELanguageConst.REGISTRATION_ERROR_INCORECTED_EMAIL);
}

function checkCode(code: string): string {
  if (!code) return text(CELanguageConst.REGISTRATION_ERROR_INPUT_CODE);
  return CODE.test(code) ? '' : text(CELanguageConst.REGISTRATION_ERROR_INCORECTED_CODE);
}
