import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTSoundConst } from '../../sound/CTSoundConst';
import { CElementsConst } from '../CElementsConst';
import { TextInput } from '../controls/TextInput';
import { isSecondPress } from '../windows/secondPress';
import { CEWinForm } from './CEWinForm';

const PASSWORD_CHAR = /[-.@_+=0-9A-Za-zА-я]/;
const MAX_OLD = 255;
const MAX_NEW = 64;
const ERROR_SIGN = 'WIN_CHANGE_PASS_ERROR_SIGN';

/** Asks for the current password and a new one. Raises "event_ok" with the new one if it differs, and closes itself. */
export class CEWinPassChange extends CEWinForm {
  static readonly DEF_ID_WINDOW_CHANGE_PASS = 'vm_dialog_win_change_pass';

  private m_password = '';
  /** How long the repeat was when a sign was not added to it, -1: none is missing. */
  private m_missing_at = -1;
  private readonly m_old = this.newInput('eo_pass_old_v', MAX_OLD, /./);
  private readonly m_new = this.newInput('eo_pass_new_v', MAX_NEW, PASSWORD_CHAR);
  private readonly m_new2 = this.newInput('eo_pass_new2_v', MAX_NEW, PASSWORD_CHAR);

  override onDestroy(): void {
    this.m_password = '';
    for (const input of [this.m_old, this.m_new, this.m_new2]) input?.destroy();
    super.onDestroy();
  }

  initWinPass(password: string): void {
    this.initForm();
    this.m_password = password;
    this.labelForm(CELanguageConst.WIN_CHANGE_PASS_NAME);
    const current = CELanguageConst.getLanguageStr(CELanguageConst.WIN_CHANGE_PASS_CUR);
    this.nameField(this.m_old?.displayHTML() ?? null, current);
  }

  override onClickOk(): void {
    if (isSecondPress()) return; // a double click has not read what the first one was told
    const [input, key] = this.findFault() ?? [];
    if (key === ERROR_SIGN) this.m_missing_at = -1;
    if (key) {
      this.refuse(input?.displayHTML() ?? null, CELanguageConst.getLanguageStr(key));
      return;
    }
    const password = this.m_new?.text;
    if (password !== this.m_password) this.eventCast(CElementsConst.EVENT_OK, 0, password);
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.close();
  }

  override onClickCancle(event: CTEvent | null = null): void {
    super.onClickCancle(event);
    this.close();
  }

  private findFault(): [TextInput | null, string] | null {
    const { m_old, m_new, m_new2 } = this;
    if (!m_old?.text) return [m_old, CELanguageConst.AUTHORIZATION_ERROR_INPUT_PASSWORD];
    if (m_old.text !== this.m_password) return [m_old, CELanguageConst.WIN_CHANGE_PASS_ERROR_CUR];
    if (!m_new?.text) return [m_new, CELanguageConst.WIN_CHANGE_PASS_ERROR_NEW];
    if (!m_new2?.text) return [m_new2, CELanguageConst.WIN_CHANGE_PASS_ERROR_REP];
    if (m_new.text !== m_new2.text) return [m_new2, CELanguageConst.WIN_CHANGE_PASS_ERROR_REP_NEW];
    // behind the dots nobody sees that a sign is missing
    return this.m_missing_at < 0 ? null : [m_new, ERROR_SIGN];
  }

  protected override onInput(event: Event): void {
    super.onInput(event);
    if ((this.m_new2?.text.length ?? 0) <= this.m_missing_at) this.m_missing_at = -1; // it is being typed anew
  }

  private newInput(className: string, maxChars: number, allowed: RegExp): TextInput | null {
    const input = TextInput.newTextInput(this.getHtmlObject<HTMLInputElement>(className));
    if (input) input.maxChars = maxChars;
    input?.setPatern(allowed);
    const tell = () => {
      if (input && input === this.m_new2) this.m_missing_at = input.text.length;
      CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR_SWIM);
      const text = CELanguageConst.getLanguageStr(ERROR_SIGN);
      // above: below the field lies what is filled in or pressed next
      this.showError(this.m_display, input?.displayHTML() ?? null, text, true, false, 1, -1);
    };
    input?.addEventListener(TextInput.EVENT_REFUSED, CTEvent.CBind(this, tell));
    return input;
  }
}
