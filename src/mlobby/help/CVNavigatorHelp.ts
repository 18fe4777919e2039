import { CTBaseConst } from '../../base/CTBaseConst';
import { Button } from '../../overall/elements/controls/Button';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CVObject } from '../../visuals/CVObject';
import type { CVLobby } from '../CVLobby';

/** For the styles, on the layer of the bar: the guide is open. */
const GUIDED = 'vmcl_guided';

/** The guide: the slides that the club names, one at a time in a frame. The lobby owns it and starts it again and again. */
export class CVNavigatorHelp extends CVObject {
  /** The player has pressed Close. */
  static readonly EVENT_EXIT_HELP = 'event_exit_help';

  private readonly m_help_url_base: string;
  private readonly m_help_urls: string[];
  private m_cur = 0;
  private m_frame: HTMLIFrameElement | null = null;
  /** Stays in view until the new one has loaded. */
  private m_frame_old: HTMLIFrameElement | null = null;
  private readonly m_pattern: HTMLElement;
  private readonly m_frames: HTMLElement;
  /** What a page says, for those who cannot see it. */
  private readonly m_said: HTMLElement;
  private readonly m_back: Button;
  private readonly m_next: Button;
  private readonly m_close: Button;
  /** Gets the keyboard back, which a button loses while it is disabled. */
  private m_pressed: Button;

  constructor(
    display: Element | null,
    private readonly m_lobby: CVLobby,
  ) {
    super();
    this.create(display);
    [this.m_help_url_base, ...this.m_help_urls] = CTBaseConst.getParametrStr('HELP_FRAME_LIST').split(',');
    this.m_pattern = this.requirePart('eo_frame_template');
    this.m_frames = this.requirePart('eo_frame_div');
    this.m_frames.replaceChildren();
    this.m_said = this.requirePart('eo_page_said');
    this.m_back = this.newButton('eo_button_back', () => this.turn(this.m_back, -1));
    this.m_next = this.newButton('eo_button_next', () => this.turn(this.m_next, 1));
    this.m_close = this.newButton('eo_button_close', this.onClickClose);
    this.m_pressed = this.m_next;
  }

  private newButton(className: string, onPress: () => void): Button {
    const button = new Button(this.requirePart(className));
    this.listenTo(button, Button.BUTTON_DOWN, onPress);
    return button;
  }

  override onDestroy(): void {
    this.closeHelp();
    for (const button of [this.m_back, this.m_next, this.m_close]) button.destroy();
    super.onDestroy();
  }

  start(first = 0): boolean {
    if (!this.m_display) return false;
    CELanguageConst.labelParts(this.m_display);
    this.m_display.setAttribute('aria-label', CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_OPEN_HELP_FRAME));
    this.m_pressed = this.m_next;
    this.openUrlFrame(first);
    if (!this.isActiveHelp()) this.m_lobby.layerModal().addChild(this.m_display);
    this.m_lobby.layerCommon().classList.add(GUIDED);
    return true;
  }

  openUrlFrame(index: number): boolean {
    const name = this.m_help_urls[index];
    if (name === undefined) return false;
    this.m_cur = index;
    this.m_back.visible_d = index > 0;
    this.m_next.visible_d = index < this.m_help_urls.length - 1;
    this.enableTurns(false);
    this.dropFrame(this.m_frame_old);
    this.unlistenElement(this.m_frame, CTEvent.EVENT_LOAD, this.onLoadFrame);
    this.m_frame_old = this.m_frame;
    this.m_frame = this.addFrame(this.addressOf(name));
    return true;
  }

  isActiveHelp(): boolean {
    return !!this.parent;
  }

  closeHelp(): void {
    this.m_cur = 0;
    this.m_said.textContent = '';
    this.removeParentChild();
    this.m_lobby.layerCommon().classList.remove(GUIDED);
    for (const frame of [this.m_frame, this.m_frame_old]) this.dropFrame(frame);
    this.m_frame = null;
    this.m_frame_old = null;
  }

  private addressOf(name: string): string {
    const path = CTBaseConst.pathGet(`${this.m_help_url_base}/${CELanguageConst.getCurLanguage()}/${name}.html`, false);
    const mobile = CTBaseConst.isMobilDevice() && CTBaseConst.isReSizeRem() ? '&mobile=1' : '';
    return `${path}${path.indexOf('?') > 0 ? '&' : '?'}frame=1${mobile}`;
  }

  private addFrame(address: string): HTMLIFrameElement {
    const frame = this.m_pattern.cloneNode(true) as HTMLIFrameElement;
    frame.title = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_OPEN_HELP_FRAME);
    this.listenElement(frame, CTEvent.EVENT_LOAD, this.onLoadFrame);
    frame.src = address;
    CVObject.setVisible(frame, false);
    this.m_frames.append(frame);
    return frame;
  }

  private dropFrame(frame: HTMLIFrameElement | null): void {
    this.unlistenElement(frame, CTEvent.EVENT_LOAD, this.onLoadFrame);
    frame?.remove();
    frame?.removeAttribute('src');
  }

  private enableTurns(enabled: boolean): void {
    this.m_back.enabled = enabled;
    this.m_next.enabled = enabled;
  }

  private turn(button: Button, step: number): void {
    this.m_pressed = button;
    if (button.enabled) this.openUrlFrame(this.m_cur + step);
  }

  private onLoadFrame(): void {
    this.unlistenElement(this.m_frame, CTEvent.EVENT_LOAD, this.onLoadFrame);
    this.enableTurns(true);
    CVObject.setVisible(this.m_frame, true);
    CVObject.setVisible(this.m_frame_old, false);
    // biome-ignore lint/performance/useDomNodeTextContent: what is hidden there is not said
    this.m_said.textContent = this.m_frame?.contentDocument?.body.innerText ?? '';
    const button = [this.m_pressed, this.m_next].find((one) => one.visible_d) ?? this.m_close;
    button.displayHTML()?.focus({ preventScroll: true });
  }

  private onClickClose(): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.closeHelp();
    this.dispatchEvent(new CTEvent(CVNavigatorHelp.EVENT_EXIT_HELP));
  }
}
