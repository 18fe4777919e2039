import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTSoundConst } from '../../sound/CTSoundConst';
import { CElementsConst } from '../CElementsConst';
import { Button } from '../controls/Button';
import { CEDialogWinBase } from '../windows/CEDialogWinBase';
import { CEAuthorization } from './CEAuthorization';
import { canRegister } from './canRegister';

/** Context of "event_ok". */
export interface TSignIn {
  /** In lower case. */
  m_login: string;
  m_pass: string;
}

const CLASS_WIDE = 'vmcl_win_wide';

/** Code, part of the template, whether the club takes the network's players, tooltip. */
const NETWORKS: readonly [code: string, part: string, isOffered: () => boolean, title: string][] = [
  [CTBaseConst.SOCIAL_LOGIN_VK, 'eo_aut_login_vk', CTBaseConst.isRegVK, CELanguageConst.AUTHOR_SOC_COMMENT_VK],
  [CTBaseConst.SOCIAL_LOGIN_ML, 'eo_aut_login_ml', CTBaseConst.isRegML, CELanguageConst.AUTHOR_SOC_COMMENT_ML],
  [CTBaseConst.SOCIAL_LOGIN_FB, 'eo_aut_login_fb', CTBaseConst.isRegFB, CELanguageConst.AUTHOR_SOC_COMMENT_FB],
];

/** The sign-in window: by login and password, through a social network, or as a new player of the application. */
export class CEWinAuthorization extends CEDialogWinBase {
  static readonly DEF_ID_WINDOW_AUTHOR = CElementsConst.VM_DIALOG_WIN_AUTHORIZATION;
  static readonly LOCK_ID_AUT = ':aut,';
  static readonly FASTREG_USER = 'FASTREG_USER';

  private m_aut: CEAuthorization | null = null;
  private m_save: HTMLInputElement | null = null;
  private m_networks: Button[] = [];
  private m_fastreg: Button | null = null;
  private m_lock = false;

  /** A button for a network whose players the club takes; any other one can be seen but not pressed. */
  static initButtonSoc(element: Element | null, enabled: boolean, onClick: () => void): Button | null {
    const button = Button.newButton(element);
    if (!button) return null;
    element?.classList.toggle('vmcl_aut_soc_act', enabled);
    element?.classList.toggle('vmcl_aut_soc_dis', !enabled);
    button.enabled = enabled;
    if (enabled) button.addEventListener(Button.BUTTON_DOWN, CTEvent.CBind(null, onClick));
    return button;
  }

  /** `canReturn`: this device has a key to an account that the application made. */
  initAuth(canReturn = false): void {
    this.initBase();
    const block = this.getHtmlObject('vm_eo_aut_block');
    this.m_aut = block && new CEAuthorization(block);
    this.m_aut?.initAut();
    this.m_aut?.addEventListeners(
      CEAuthorization.EVENT_CLICK_ENTER,
      CTEvent.CBind(this, this.onClickOk),
      CElementsConst.EVENT_LOGIN_CREATE,
      CTEvent.CBind(this, this.onClickLink),
      CElementsConst.EVENT_LOGIN_FORGOT,
      CTEvent.CBind(this, this.onClickLink),
    );
    this.m_save = this.getHtmlObject<HTMLInputElement>('eo_save_val');
    this.m_networks = NETWORKS.flatMap(([code, part, isOffered]) => {
      const click = () => this.startOther(code);
      return CEWinAuthorization.initButtonSoc(this.getHtmlObject(part), isOffered(), click) ?? [];
    });
    const isApp = CTBaseConst.isPlatformAndroidApp();
    if (isApp) this.initFastReg();
    if (isApp ? !canReturn && !canRegister(true) : !NETWORKS.some(([, , isOffered]) => isOffered()))
      this.hideOtherWays();
  }

  override clear(): void {
    for (const part of [this.m_aut, this.m_fastreg, ...(this.m_networks ?? [])]) part?.destroy();
    this.m_aut = null;
    this.m_fastreg = null;
    this.m_networks = [];
    super.clear();
  }

  updateLanguageAut(forgot: string, create: string, text_login: string, text_password: string): void {
    const text = (key: string): string => CELanguageConst.getLanguageStr(key);
    this.updateLanguage(text(CELanguageConst.AUTHORIZATION_TITLE), text(CELanguageConst.LOBBY_WINDOW_BUTTON_OK));
    this.m_text_cancle = text(CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL);
    this.onUpdateLabelCancle();
    this.m_aut?.updateLanguage(forgot, create, text_login, text_password);
    this.setPartText('vm_eo_text_social', text(CELanguageConst.AUTHOR_BLOCK_SOCIAL));
    this.setPartText('vm_eo_text_velmora', text(CELanguageConst.AUTHOR_BLOCK_VELMORA));
    this.setPartText('eo_save_lab', text(CELanguageConst.WIN_LK_SAVE));
    for (const [, part, , title] of NETWORKS) this.getHtmlObject(part)?.setAttribute('title', text(title));
    if (this.m_fastreg) this.m_fastreg.label = text(CELanguageConst.REGISTRATION_MOBIL_WIN_NAME);
  }

  setLP(login: string | null = null, password: string | null = null): void {
    this.m_aut?.setLP(login, password);
  }

  setSave(save: boolean): void {
    if (this.m_save) this.m_save.checked = save;
  }

  getSave(): boolean {
    return this.m_save?.checked ?? false;
  }

  /** A request is under way. */
  lock(): void {
    this.setLock(true);
    for (const part of this.getLockParts()) CVObject.lock(part, CEWinAuthorization.LOCK_ID_AUT);
  }

  unLock(): void {
    this.setLock(false);
    for (const part of this.getLockParts()) CVObject.unlock(part, CEWinAuthorization.LOCK_ID_AUT);
  }

  override onClickOk(): void {
    if (this.m_lock || !this.m_aut) return;
    const fields: TSignIn = { m_login: this.m_aut.getLogin(), m_pass: this.m_aut.getPassword() };
    if (!fields.m_login) this.refuse(true, CELanguageConst.AUTHORIZATION_ERROR_INPUT_LOGIN);
    else if (!fields.m_pass) this.refuse(false, CELanguageConst.AUTHORIZATION_ERROR_INPUT_PASSWORD);
    else {
      CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
      this.eventCast(CElementsConst.EVENT_OK, 0, fields);
    }
  }

  override onClickCancle(): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.eventCast(CElementsConst.EVENT_CANCLE);
  }

  private onClickLink(event: CTEvent): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_CLICK_LINK);
    this.eventCast(event.type);
  }

  /** The application has a registration of its own in place of the networks. */
  private initFastReg(): void {
    for (const part of ['vm_eo_text_social', 'vm_eo_aut_social']) CVObject.setVisibleD(this.getHtmlObject(part), false);
    CVObject.setVisibleD(this.getHtmlObject('vm_eo_fastreg'), true);
    this.m_fastreg = Button.newButton(this.getHtmlObject('vm_eo_fastreg_button'));
    const start = () => this.startOther(CEWinAuthorization.FASTREG_USER);
    this.m_fastreg?.addEventListener(Button.BUTTON_DOWN, CTEvent.CBind(this, start));
  }

  /** Login and password alone need no wide window. */
  private hideOtherWays(): void {
    CVObject.setDisplayNone(this.getHtmlObject('vmcl_aut_other'));
    this.getHtmlObject(CLASS_WIDE)?.classList.remove(CLASS_WIDE);
  }

  private startOther(code: string): void {
    CElementsConst.funSocialUserLogin(code);
    this.removeParentChild();
  }

  private refuse(login: boolean, key: string): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR_SWIM);
    this.m_aut?.showError(this.m_display, login, CELanguageConst.getLanguageStr(key));
  }

  private setPartText(className: string, text: string): void {
    const part = this.getHtmlObject(className);
    if (part) part.textContent = text;
  }

  private setLock(lock: boolean): void {
    this.m_lock = lock;
    this.m_ok?.display()?.classList.toggle('vmcl_busy', lock);
  }

  private getLockParts(): (Element | null | undefined)[] {
    return [this.m_aut?.display(), this.m_ok?.display(), this.m_cancel?.display()];
  }
}
