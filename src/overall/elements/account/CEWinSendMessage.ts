import { CTBaseConst } from '../../../base/CTBaseConst';
import { CELanguageConst } from '../../language/CELanguageConst';
import { ComboBox } from '../controls/ComboBox';
import { CEWinForm } from './CEWinForm';
import { isEmailForm } from './isEmailForm';

const MAX_MESSAGE = 5024;

const text = (key: string): string => CELanguageConst.getLanguageStr(key);

/** Context of "event_ok". */
export interface TLetter {
  /** The text key of what it is about. */
  m_type: string;
  m_str: string;
  /** Where the answer is to go. */
  m_email: string;
}

/** A letter to the club's support. */
export class CEWinSendMessage extends CEWinForm {
  static readonly DEF_ID_WINDOW_SEND_SP = 'vm_dialog_win_send_sp';

  private readonly m_email = this.getHtmlObject<HTMLInputElement>('eo_email_v');
  private readonly m_message = this.getHtmlObject<HTMLTextAreaElement>('eo_message_v');
  private readonly m_types = ComboBox.newComboBox(this.getHtmlObject<HTMLSelectElement>('eo_type_mes_v'));

  initMes(types: readonly string[], email: string): void {
    this.initForm();
    this.m_message?.setAttribute('maxlength', String(MAX_MESSAGE));
    this.m_types?.initComboBox();
    for (const type of types) this.m_types?.addItem(text(type), type);
    this.setLetter({ m_type: types[0], m_str: '', m_email: email });
    this.updateLanguage();
    if (CTBaseConst.isReSizeRem()) this.setFullScreenWin();
  }

  override onDestroy(): void {
    this.m_types?.destroy();
    super.onDestroy();
  }

  setLetter({ m_type, m_str, m_email }: TLetter): void {
    this.m_types?.setSelectedItem(m_type);
    if (this.m_message) this.m_message.value = m_str;
    if (this.m_email) this.m_email.value = m_email;
  }

  getLetter(): TLetter {
    const type = this.m_types?.selectedItem ?? this.m_types?.getItemAt(0);
    const [m_email, m_str] = [this.m_email?.value ?? '', this.m_message?.value ?? ''];
    return { m_type: String(type?.getData() ?? ''), m_str, m_email };
  }

  override updateLanguage(): void {
    this.labelForm(CELanguageConst.MESSAGE_NAME_WIN, CELanguageConst.LOBBY_GAME_TOOLS_SEND);
    if (this.m_text) this.m_text.text = text(CELanguageConst.TEXT_INFO_SUPPORT_WIN);
    if (this.m_display) CELanguageConst.labelParts(this.m_display);
    this.nameField(this.m_message, text(CELanguageConst.NAME_FIELD_SUPPORT_MESSAGE_INPUT));
    for (const item of this.m_types?.dataProvider ?? []) item.label = text(String(item.getData()));
  }

  /** Inside a social network support answers through the network, so no address is needed. */
  override onClickOk(): void {
    const letter = this.getLetter();
    const { m_email, m_str } = letter;
    const { REGISTRATION_ERROR_INPUT_EMAIL, REGISTRATION_ERROR_INCORECTED_EMAIL } = CELanguageConst;
    if (!m_email && !CTBaseConst.isSocials()) this.refuse(this.m_email, text(REGISTRATION_ERROR_INPUT_EMAIL));
    else if (m_email && !isEmailForm(m_email)) this.refuse(this.m_email, text(REGISTRATION_ERROR_INCORECTED_EMAIL));
    else if (!m_str) this.refuse(this.m_message, text(CELanguageConst.NAME_FIELD_SUPPORT_MESSAGE_INPUT));
    else this.submit(letter);
  }
}
