import { CTEvent } from '../../events/CTEvent';
import { CHIconLabel } from '../controls/CHIconLabel';
import { CEUserElement } from '../people/CEUserElement';

/** The partner above a conversation, whose buttons always show. One more of them ends the conversation. */
export class CEUserBlank extends CEUserElement {
  static readonly EID_CLOSE = 'close';

  private readonly m_b_close: CHIconLabel | null;

  constructor(display: Element, uid = '') {
    super(display, uid);
    this.m_b_close = CHIconLabel.newCHIconLabel(this.getHtmlObject('eo_close_user_chat'), CEUserBlank.EID_CLOSE);
    this.m_b_close?.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickButton));
    this.updateLanguageEl();
  }

  override onDestroy(): void {
    this.m_b_close?.destroy();
    super.onDestroy();
  }

  override onItemClick(): void {
    // there is nothing to highlight
  }
}
