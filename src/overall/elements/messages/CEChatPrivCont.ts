import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CElementsConst } from '../CElementsConst';
import { CEChatInput } from '../chat/CEChatInput';
import { CEMessageDiv } from '../chat/CEMessageDiv';
import { CETextSmail } from '../chat/CETextSmail';
import { CEUserBlank } from './CEUserBlank';

/**
 * One private conversation: the partner, the text and the line to write in. It passes on the wish to send and the
 * presses on the partner, with itself as target.
 */
export class CEChatPrivCont extends CVObject {
  /** The context of a "click" on the link to a place; the target is a `TLinkTarget`. */
  static readonly EID_GOTO_LINK = 'goto_link';

  readonly m_input_chat: CEChatInput;
  readonly m_text_message: CETextSmail;
  readonly m_user: CEUserBlank;
  private m_data = new CTUserInfo();

  constructor(display: HTMLElement) {
    super();
    this.create(display);
    const [input, user] = ['eo_chat_input', 'eo_select_user'].map((part) => this.getHtmlObject(part));
    if (!input || !user) throw new Error('The conversation lacks its input or its partner');
    this.m_input_chat = new CEChatInput(input);
    this.m_text_message = new CETextSmail(this.getHtmlObject('eo_chat_text'));
    this.m_user = new CEUserBlank(user);
    this.listenTo(this.m_input_chat, CElementsConst.EVENT_SEND_MESSAGE, this.passOn);
    this.listenTo(this.m_user, CTEvent.EVENT_CLICK, this.passOn);
    for (const type of [CEMessageDiv.EVENT_CLICK_NICK, CEMessageDiv.EVENT_CLICK_TEXT, CTEvent.MOUSE_CLICK]) {
      this.listenTo(this.m_text_message, type, this.onClickText);
    }
  }

  override onDestroy(): void {
    for (const part of [this.m_input_chat, this.m_text_message, this.m_user]) part.destroy();
    this.removeParentChild();
    super.onDestroy();
  }

  updateLanguage(): void {
    this.m_user.updateLanguageEl();
    this.m_input_chat.updateLanguage();
  }

  /** The record is shared with the conversation's row. */
  setUserData(data: CTUserInfo): void {
    this.m_data = data;
    this.m_user.setObj(data);
  }

  getData(): CTUserInfo {
    return this.m_data;
  }

  setMaxScroll(): void {
    this.m_text_message.setMaxScroll();
  }

  private passOn({ type, context }: CTEvent<string>): void {
    this.dispatchEvent(new CTEvent(type, 0, context, null, this));
  }

  private onClickText({ type, context }: CTEvent<string>): void {
    if (!context) return;
    if (type === CEMessageDiv.EVENT_CLICK_NICK) this.m_input_chat.onSetMessageToPlayer(context);
    else if (type === CEMessageDiv.EVENT_CLICK_TEXT) CElementsConst.showWinMessageInfo(context);
    else {
      const link: TLinkTarget = { m_url: context };
      this.dispatchEvent(new CTEvent(CTEvent.EVENT_CLICK, 0, CEChatPrivCont.EID_GOTO_LINK, null, link));
    }
  }
}

export interface TLinkTarget {
  readonly m_url: string;
}
