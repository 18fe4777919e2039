import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CEMessageDiv } from './CEMessageDiv';

/** Pixels by which the text may stand above its end and still follow new lines. */
const TOLERANCE = 2;

/** What somebody has said. Without nick and status it was the club. */
export interface TSaid {
  readonly nick: string;
  readonly status: string;
  /** 0xRRGGBB. */
  readonly color: number;
  readonly text: string;
}

/** The last lines of a chat. It passes on the clicks of its lines, with the line as target. */
export class CETextSmail extends CVObject {
  static readonly MAX_LINES = 25;

  private readonly m_lines: CEMessageDiv[] = [];
  /** The text is about to scroll to its end. */
  private m_follows = false;
  private readonly m_resize = new ResizeObserver(() => this.onResize());
  /** The size at which `m_at_end` was noted. */
  private m_size = '';
  private m_at_end = true;

  constructor(display: Element | null) {
    super();
    this.create(display);
    this.listenElement(display, 'scroll', this.onScroll);
    if (display) this.m_resize.observe(display);
  }

  override onDestroy(): void {
    this.m_resize.disconnect();
    this.unlistenElement(this.m_display, 'scroll', this.onScroll);
    this.clear();
    super.onDestroy();
  }

  /** A line in the colours of its writer. `block`: the place that it links to, which reads `link_text`. */
  addChatLine(lidm: number, { nick, status, color, text }: TSaid, block = '', link_text = ''): void {
    const [colorNick, colorText] = [CTUserInfo.getColorNick(status, color), CTUserInfo.getColorText(status, color)];
    if (nick || status) this.addMessage(lidm, nick, colorNick, colorText, text, block, link_text);
    else this.addMessageSystem(lidm, '', text);
  }

  /** For the arguments see `setMessage` of `CEMessageDiv`. */
  addMessage(...message: Parameters<CEMessageDiv['setMessage']>): void {
    const line = this.createLine('vmcl_chat_div');
    line.setMessage(...message);
    const pass = CTEvent.CBind(this, this.dispatchEvent);
    line.addEventListeners(CEMessageDiv.EVENT_CLICK_NICK, pass, CEMessageDiv.EVENT_CLICK_TEXT, pass);
    line.addEventListener(CTEvent.MOUSE_CLICK, pass);
    this.addLine(line);
  }

  addMessageSystem(lidm: number, name: string, text: string): void {
    const line = this.createLine('vmcl_chat_div_system');
    line.setMessageSystem(lidm, name, text);
    this.addLine(line);
  }

  /** Covers the lines with these numbers. */
  blockUserMess(lidms: readonly number[]): void {
    const blocked = new Set(lidms);
    for (const line of this.m_lines) if (blocked.has(line.getLidm())) line.blockUserMess();
  }

  clear(): void {
    for (const line of this.m_lines.splice(0)) line.destroy();
  }

  setMaxScroll(): void {
    this.m_follows = false;
    this.m_at_end = true;
    if (this.m_display) this.m_display.scrollTop = this.m_display.scrollHeight;
  }

  private createLine(className: string): CEMessageDiv {
    const element = this.document().createElement('div');
    element.className = className;
    return new CEMessageDiv(element);
  }

  /** Lines that come together are measured and scrolled once, before the reader can scroll away from them. */
  private addLine(line: CEMessageDiv): void {
    const element = line.display();
    if (!this.m_display || !element) return;
    if (!this.m_follows && this.isEnd(this.m_display)) {
      this.m_follows = true;
      queueMicrotask(() => this.setMaxScroll());
    }
    this.m_display.append(element);
    this.m_lines.push(line);
    if (this.m_lines.length > CETextSmail.MAX_LINES) this.dropFirst(this.m_display);
  }

  private isEnd({ scrollTop, clientHeight, scrollHeight }: Element): boolean {
    return scrollTop + clientHeight >= scrollHeight - TOLERANCE;
  }

  /** What a player reads further up stays where it is while the lines above it go. */
  private dropFirst(display: Element): void {
    const height = this.m_follows ? 0 : display.scrollHeight;
    this.m_lines.shift()?.destroy();
    if (!this.m_follows) display.scrollTop -= height - display.scrollHeight;
  }

  private getSize(): string {
    return `${this.m_display?.clientWidth}x${this.m_display?.clientHeight}`;
  }

  /** A change of size scrolls too, and that is not the player's wish. */
  private onScroll(): void {
    if (this.m_display && this.m_size === this.getSize()) this.m_at_end = this.isEnd(this.m_display);
  }

  /** A turned phone or its keyboard must not hide the last lines: the text would follow no new one either. */
  private onResize(): void {
    this.m_size = this.getSize();
    if (this.m_at_end) this.setMaxScroll();
  }
}
