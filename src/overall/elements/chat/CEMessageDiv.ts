import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { isolateAddress, isolateNick } from '../../object/isolateNick';
import { drawChatText } from './drawChatText';

/** One line of a chat. A click on its link gives the pointer's click event with the location block. */
export class CEMessageDiv extends CVObject {
  /** Context: the line's number in the message store, as text. */
  static readonly EVENT_CLICK_TEXT = 'click_text';
  /** Context: the nick. */
  static readonly EVENT_CLICK_NICK = 'click_nick';

  private readonly m_nick_div: HTMLElement;
  private readonly m_message: HTMLElement;
  private m_lidm = 0;
  private m_nick = '';
  /** As it was received. */
  private m_text = '';

  constructor(display: HTMLElement) {
    super();
    this.create(display);
    this.m_nick_div = this.getHtmlObject('eo_nick') ?? createSpan(display, 'vmcl_chat_nick');
    this.m_message = this.getHtmlObject('eo_message') ?? createSpan(display, 'vmcl_chat_text');
    if (this.m_nick_div.className === 'vmcl_chat_nick') display.prepend(this.m_nick_div);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_nick_div, CTEvent.MOUSE_CLICK, this.onNickClick);
    this.unlistenElement(this.m_message, CTEvent.MOUSE_CLICK, this.onItemClick);
    this.removeParentChild();
    super.onDestroy();
  }

  /** 0: the line is not in the message store. */
  getLidm(): number {
    return this.m_lidm;
  }

  /** Colours are 0xRRGGBB. */
  setMessage(
    lidm: number,
    nick: string,
    color_nick: number,
    color_text: number,
    text: string,
    block = '',
    link_text = '',
    time = '',
  ): void {
    this.m_lidm = lidm;
    this.m_nick = nick;
    this.m_text = text;
    this.m_nick_div.textContent = isolateNick(nick) + (time ? ` (${time}):` : ':');
    this.m_nick_div.style.color = cssColor(color_nick);
    this.m_message.style.color = cssColor(color_text);
    this.m_message.replaceChildren(...drawChatText(` ${isolateAddress(text)}`, block, link_text));
    this.listenElement(this.m_nick_div, CTEvent.MOUSE_CLICK, this.onNickClick);
    this.listenElement(this.m_message, CTEvent.MOUSE_CLICK, this.onItemClick);
  }

  /** A line of the club; it takes no clicks. */
  setMessageSystem(lidm: number, name: string, text: string): void {
    this.m_lidm = lidm;
    this.m_text = text;
    this.m_nick_div.textContent = name;
    this.m_message.classList.add('vmcl_chat_system');
    this.m_message.textContent = text;
  }

  /** Covers what a banned player has written. */
  blockUserMess(): void {
    this.m_message.textContent = this.m_text.replace(/\S/gu, '*');
    this.unlistenElement(this.m_message, CTEvent.MOUSE_CLICK, this.onItemClick);
  }

  onNickClick(): void {
    this.tellPress(CEMessageDiv.EVENT_CLICK_NICK, this.m_nick);
  }

  onItemClick(event: Event): void {
    const part = CVObject.isTreeParendNode(event.target as Node, this.m_message);
    const block = part instanceof HTMLElement ? part.dataset.event : undefined;
    const type = block ? CTEvent.MOUSE_CLICK : CEMessageDiv.EVENT_CLICK_TEXT;
    this.tellPress(type, block ?? String(this.m_lidm));
  }

  /** Who selects a text to copy it ends with a press there. */
  private tellPress(type: string, context: string): void {
    if (document.getSelection()?.isCollapsed !== false) this.dispatchEvent(new CTEvent(type, 0, context, null, this));
  }
}

function createSpan(line: HTMLElement, className: string): HTMLElement {
  const span = line.ownerDocument.createElement('span');
  span.className = className;
  line.append(span);
  return span;
}

function cssColor(color: number): string {
  return `#${color.toString(16).padStart(6, '0')}`;
}
