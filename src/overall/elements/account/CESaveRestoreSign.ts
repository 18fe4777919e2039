import { CELanguageConst } from '../../language/CELanguageConst';
import { CTSoundConst } from '../../sound/CTSoundConst';
import { CElementsConst } from '../CElementsConst';
import { CEWinForm } from './CEWinForm';

const SIGN_LENGTH = 32;

const text = (key: string): string => CELanguageConst.getLanguageStr(key);

/**
 * Shows the sign key of a fast account to its owner, or takes one to bring an account back. The latter ends in
 * "event_ok": with the key as context, or with error 1 and none when the player gives up.
 */
export class CESaveRestoreSign extends CEWinForm {
  static readonly DEF_ID_WINDOW_RESTORE_SIGN = 'vm_dialog_win_save_sign';

  /** The name of the application's backup, which the window itself never touches. */
  m_namefile = '';
  private readonly m_sign = this.getHtmlObject<HTMLInputElement>('eo_sign');
  private m_save = false;

  startInit(sign: string, save: boolean, namefile: string): void {
    this.m_save = save;
    this.m_namefile = namefile;
    if (save) this.initSave();
    else this.initRestore();
    if (!this.m_sign) return;
    Object.assign(this.m_sign, { maxLength: SIGN_LENGTH, value: sign, readOnly: save });
    this.nameField(this.m_sign, text(CELanguageConst.REGISTRATION_MOBIL_RESTORE_KEY));
  }

  showErrorSign(err: string): void {
    this.markField(this.m_sign, err);
  }

  override onClickOk(): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    if (this.m_save) return;
    const sign = this.m_sign?.value ?? '';
    if (sign.length === SIGN_LENGTH) this.end(0, sign);
    else this.showErrorSign(text(CELanguageConst.REGISTRATION_MOBIL_LEN_KEY));
  }

  override onClickCancle(): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.end(1, null);
  }

  private initSave(): void {
    const { LOBBY_NAME_WINDOW_MESSAGE, REGISTRATION_MOBIL_SAVE_INFO, PROVODNIK_B_CLOSE } = CELanguageConst;
    const [name, info, close] = [LOBBY_NAME_WINDOW_MESSAGE, REGISTRATION_MOBIL_SAVE_INFO, PROVODNIK_B_CLOSE].map(text);
    this.initBase(name, info, true, close, '', 0, 0, true);
  }

  private initRestore(): void {
    this.initForm();
    this.labelForm(CELanguageConst.REGISTRATION_MOBIL_RESTORE_KEY);
    if (this.m_text) this.m_text.text = text(CELanguageConst.REGISTRATION_MOBIL_RESTORE_INFO);
  }

  private end(error: number, sign: string | null): void {
    this.removeParentChild();
    this.eventCast(CElementsConst.EVENT_OK, error, sign);
  }
}
