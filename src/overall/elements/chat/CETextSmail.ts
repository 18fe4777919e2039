import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { PRESSES } from '../windows/secondPress';
import { CEMessageDiv } from './CEMessageDiv';

/** Pixels by which the text may stand above its end and still follow new lines. */
const TOLERANCE = 2;
/** Milliseconds after its last move in which the pointer may be on its way to a name or a line. */
const AIM_TIME = 400;
/** Milliseconds in which a press was still meant for what a new line has moved away. */
const SURPRISE_TIME = 400;

const AIMS = ['pointermove', 'pointerdown'];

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
  /** The frame that will scroll to the end; 0: none. */
  private m_frame = 0;
  private readonly m_resize = new ResizeObserver(() => this.onResize());
  /** The size at which `m_at_end` was noted. */
  private m_size = '';
  private m_at_end = true;
  private m_aimed_at = Number.NEGATIVE_INFINITY;
  private m_moved_at = Number.NEGATIVE_INFINITY;

  constructor(display: Element | null) {
    super();
    this.create(display);
    this.listenElement(display, 'scroll', this.onScroll);
    for (const type of AIMS) this.listenElement(display, type, this.onAim);
    for (const type of PRESSES) display?.addEventListener(type, this.createBind(this.onPress), true);
    if (display) this.m_resize.observe(display);
  }

  override onDestroy(): void {
    this.m_resize.disconnect();
    this.unlistenElement(this.m_display, 'scroll', this.onScroll);
    for (const type of AIMS) this.unlistenElement(this.m_display, type, this.onAim);
    for (const type of PRESSES) this.m_display?.removeEventListener(type, this.createBind(this.onPress), true);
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
    this.stopScroll();
    for (const line of this.m_lines.splice(0)) line.destroy();
  }

  setMaxScroll(): void {
    this.stopScroll();
    this.m_at_end = true;
    if (this.m_display) this.m_display.scrollTop = this.m_display.scrollHeight;
  }

  private createLine(className: string): CEMessageDiv {
    const element = this.document().createElement('div');
    element.className = className;
    return new CEMessageDiv(element);
  }

  /** Lines that come in one frame are measured and scrolled once: a fast chat must not slow the game beside it. */
  private addLine(line: CEMessageDiv): void {
    const element = line.display();
    if (!this.m_display || !element) return;
    const follows = this.m_frame !== 0 || this.isEnd(this.m_display);
    this.m_display.append(element);
    this.m_lines.push(line);
    if (this.m_lines.length > CETextSmail.MAX_LINES) this.dropFirst(this.m_display, follows && !this.isAimed());
    if (follows && !this.m_frame) this.follow();
  }

  /** Scrolls to the end, but moves no line away under a hand that is about to press it. */
  private follow(): void {
    this.m_frame = requestAnimationFrame(() => {
      if (this.isAimed()) this.follow();
      else {
        this.setMaxScroll();
        this.m_moved_at = performance.now(); // a short text stands at the lower edge, and moves as well
      }
    });
  }

  private isAimed(): boolean {
    return performance.now() - this.m_aimed_at < AIM_TIME;
  }

  private onAim(): void {
    this.m_aimed_at = performance.now();
  }

  /** A key has no count, and presses what has the focus. */
  private onPress(event: MouseEvent): void {
    if (!event.detail || performance.now() - this.m_moved_at > SURPRISE_TIME) return;
    event.preventDefault();
    event.stopPropagation();
  }

  private isEnd({ scrollTop, clientHeight, scrollHeight }: Element): boolean {
    return scrollTop + clientHeight >= scrollHeight - TOLERANCE;
  }

  /** What a player reads further up stays where it is while the lines above it go. */
  private dropFirst(display: Element, follows: boolean): void {
    const height = follows ? 0 : display.scrollHeight;
    this.m_lines.shift()?.destroy();
    if (!follows) display.scrollTop -= height - display.scrollHeight;
  }

  private stopScroll(): void {
    cancelAnimationFrame(this.m_frame);
    this.m_frame = 0;
  }

  private getSize(): string {
    return `${this.m_display?.clientWidth}x${this.m_display?.clientHeight}`;
  }

  /** A change of size scrolls too, and that is not the player's wish. */
  private onScroll(): void {
    if (this.m_display && this.m_size === this.getSize())
      this.m_at_end = this.m_frame !== 0 || this.isEnd(this.m_display);
  }

  /** A turned phone or its keyboard must not hide the last lines: the text would follow no new one either. */
  private onResize(): void {
    this.m_size = this.getSize();
    if (this.m_at_end) this.setMaxScroll();
  }
}
