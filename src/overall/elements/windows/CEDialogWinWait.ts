import { TextField } from '../controls/TextField';
import { CEMoveWinAlfa } from './CEMoveWinAlfa';

/** A table's box that waits for the other players. It has no buttons: the table takes it away. */
export class CEDialogWinWait extends CEMoveWinAlfa {
  static readonly m_init_obj_name = 'vm_eo_name_view';
  static readonly m_init_obj_text = 'vm_eo_text_view';

  private m_name: TextField | null = null;
  private m_text: TextField | null = null;

  initWait(name = '', text = ''): void {
    this.m_name = TextField.newTextField(this.getHtmlObject(CEDialogWinWait.m_init_obj_name));
    this.m_text = TextField.newTextField(this.getHtmlObject(CEDialogWinWait.m_init_obj_text));
    if (this.m_name) this.m_name.text = name;
    if (this.m_text) this.m_text.text = text;
    this.m_display?.setAttribute('aria-label', [name, text].filter(Boolean).join('. '));
  }

  override onDestroy(): void {
    this.m_name?.destroy();
    this.m_text?.destroy();
    super.onDestroy();
  }
}
