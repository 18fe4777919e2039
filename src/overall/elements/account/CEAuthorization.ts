import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CElementsConst } from '../CElementsConst';
import { Button } from '../controls/Button';
import { CESwimUot } from '../windows/CESwimUot';
import { canRegister } from './canRegister';

const CLASS_WRONG = 'vmcl_wrong';
const PATTERN_LOGIN = '[A-Za-z0-9\\-.@_]+';
const PATTERN_PASSWORD = '[0-9A-Za-zА-ЯЁа-яё]+';

/** Context of `EVENT_CLICK_ENTER`. */
export interface TLoginFields {
  login: string;
  password: string;
}

/** The fields for login and password, with the ways to a new account and to a forgotten password that the club has. */
export class CEAuthorization extends CVObject {
  /** Enter was pressed in the password's field, and both fields are filled. */
  static readonly EVENT_CLICK_ENTER = 'event_click_enter';

  private m_login: HTMLInputElement | null = null;
  private m_password: HTMLInputElement | null = null;
  private m_forgot: Button | null = null;
  private m_create: Button | null = null;
  private m_win_error: CESwimUot | null = null;

  constructor(display: Element) {
    super();
    this.create(display);
  }

  initAut(): void {
    this.m_login = this.getHtmlObject<HTMLInputElement>('vm_eo_login');
    this.m_password = this.getHtmlObject<HTMLInputElement>('vm_eo_password');
    this.m_win_error = new CESwimUot(this.document());
    this.m_win_error.setOpaque();
    this.m_forgot = this.newLink('vm_eo_forgot_view', CElementsConst.EVENT_LOGIN_FORGOT);
    this.m_create = this.newLink('vm_eo_create_view', CElementsConst.EVENT_LOGIN_CREATE);
    CVObject.setVisibleD(this.m_forgot?.display(), CTBaseConst.getParametrStr('URL_SCRIPT_FORGOTPASS') !== '');
    CVObject.setVisibleD(this.m_create?.display(), canRegister());
    for (const field of [this.m_login, this.m_password]) {
      this.listenElement(field, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
      this.listenElement(field, CTEvent.EVENT_INPUT, this.onInput);
    }
  }

  override onDestroy(): void {
    for (const field of [this.m_login, this.m_password]) {
      this.unlistenElement(field, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
      this.unlistenElement(field, CTEvent.EVENT_INPUT, this.onInput);
    }
    for (const part of [this.m_forgot, this.m_create, this.m_win_error]) part?.destroy();
    super.onDestroy();
  }

  updateLanguage(forgot: string, create: string, text_login: string, text_password: string): void {
    if (this.m_forgot) this.m_forgot.label = forgot;
    if (this.m_create) this.m_create.label = create;
    this.labelField(this.m_login, 'vm_eo_text_login', text_login, PATTERN_LOGIN);
    this.labelField(this.m_password, 'vm_eo_text_password', text_password, PATTERN_PASSWORD);
  }

  /** Sets what is given. */
  setLP(login: string | null = null, password: string | null = null): void {
    if (this.m_login && login !== null) this.m_login.value = login;
    if (this.m_password && password !== null) this.m_password.value = password;
  }

  /** Without the blank that a phone's keyboard puts after a word. */
  getLogin(): string {
    return this.m_login?.value.trim().toLowerCase() ?? '';
  }

  getPassword(): string {
    return this.m_password?.value ?? '';
  }

  /** Shows beside the field for the login, or for the password, what is wrong with it. */
  showError(layer: Element | null, login: boolean, text: string): void {
    const field = login ? this.m_login : this.m_password;
    field?.classList.add(CLASS_WRONG);
    this.m_win_error?.showError(layer, field, text, true, false, 1, 1);
  }

  private labelField(field: HTMLInputElement | null, className: string, text: string, pattern: string): void {
    const label = this.getHtmlObject(className);
    if (label) label.textContent = text;
    if (!field) return;
    field.placeholder = text;
    field.pattern = pattern; // only marks the field; the club decides
  }

  private newLink(className: string, type: string): Button | null {
    const link = Button.newButton(this.getHtmlObject(className));
    link?.addEventListener(
      Button.BUTTON_DOWN,
      CTEvent.CBind(this, () => this.eventCast(type)),
    );
    return link;
  }

  private onInput(event: Event): void {
    const field = event.target as HTMLInputElement;
    field.classList.remove(CLASS_WRONG);
    this.m_win_error?.removeParentChild();
    // a password copied from a mail may bring the blank beside it
    if (event instanceof InputEvent && event.inputType === 'insertFromPaste') field.value = field.value.trim();
  }

  /** The window around would take any Enter for its OK. */
  private onKeyDown(event: KeyboardEvent): void {
    if (event.key !== 'Enter' || event.isComposing) return;
    event.preventDefault();
    const fields: TLoginFields = { login: this.getLogin(), password: this.getPassword() };
    if (event.target !== this.m_password || event.repeat || !fields.login || !fields.password) return;
    this.eventCast(CEAuthorization.EVENT_CLICK_ENTER, 0, fields);
  }
}
