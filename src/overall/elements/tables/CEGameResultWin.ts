import { CTEvent, type TListener } from '../../events/CTEvent';
import { CTSoundConst } from '../../sound/CTSoundConst';
import { CElementsConst } from '../CElementsConst';
import { Button } from '../controls/Button';
import { runAction } from '../runAction';
import { CEDialogWinBase } from '../windows/CEDialogWinBase';

/** The result of a game. The table that opened it keeps it and may fill it again. */
export class CEGameResultWin extends CEDialogWinBase {
  /** The rows as one sentence. */
  m_words = '';
  private readonly m_post_b: Button | null;
  private readonly m_table: HTMLElement | null;
  private m_post_fun: TListener | null = null;
  private m_post_data: unknown = null;

  constructor(display: Element) {
    super(display);
    this.m_post_b = Button.newButton(this.getHtmlObject('eo_publish_post'));
    this.listenPress(this.m_post_b, this.onPostClick);
    this.m_table = this.getHtmlObject('eo_result_table');
    this.m_table?.replaceChildren();
  }

  /** `table_rows` are ready rows. With `fun_post` the window offers to publish `post`. */
  initResult(
    name: string,
    text: string,
    text_ok: string,
    table_rows: readonly Element[],
    fun_post: TListener | null = null,
    name_btn = '',
    post: unknown = null,
  ): void {
    this.initBase(name, text, true, text_ok, '', 0, 0, true);
    this.m_table?.replaceChildren(...table_rows);
    this.m_post_fun = fun_post;
    this.m_post_data = post;
    if (!this.m_post_b) return;
    this.m_post_b.visible = !!fun_post;
    this.m_post_b.label = name_btn;
  }

  override onDestroy(): void {
    this.m_post_b?.destroy();
    super.onDestroy();
  }

  /** Any press takes the window away; it is not destroyed. */
  override onMouseClick(): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.dispatchEvent(new CTEvent(CElementsConst.EVENT_OK));
    this.removeParentChild();
  }

  onPostClick(): void {
    if (this.m_post_fun) runAction(this.m_post_fun, this.m_post_data);
    this.onMouseClick();
  }
}
