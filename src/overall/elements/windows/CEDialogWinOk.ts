import { CVObject } from '../../../visuals/CVObject';
import { CTEvent, type TListener } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTSoundConst } from '../../sound/CTSoundConst';
import { CElementsConst } from '../CElementsConst';
import { Button } from '../controls/Button';
import { TextField } from '../controls/TextField';
import { runAction } from '../runAction';
import { CEMoveElement } from './CEMoveElement';

/**
 * The base of every window: title, OK and close, full screen and minimise. A window only collects and shows; its owner
 * is told by the callback or, without one, by "event_ok", and then acts.
 */
export class CEDialogWinOk extends CEMoveElement {
  /** The player wants the window out of the way; the context tells whether it is full screen. */
  static readonly EVENT_WIN_MIN = 'event_win_min';
  static readonly INIT_OBJ_NAME = 'vm_eo_name_view';
  static readonly INIT_OBJ_OK = 'vm_eo_ok_view';
  static readonly INIT_OBJ_CLOSE = 'vm_eo_close_view';
  static readonly INIT_OBJ_ALL_WIN = 'eo_obj_window';
  static readonly INIT_OBJ_SCREEN = 'vm_eo_window_screen';
  static readonly INIT_OBJ_WIN_MIN = 'vm_eo_window_min';
  private static readonly CLASS_FULL_SCREEN = 'window_all_screen';
  private static m_count = 0;

  protected m_name: TextField | null = null;
  protected m_ok: Button | null = null;
  protected m_close: Button | null = null;
  protected m_screen: Button | null = null;
  protected m_win_min: Button | null = null;
  protected m_text_ok = '';
  protected m_fun_ok: TListener | null = null;
  /** Handed to `m_fun_ok`; null: it is called without an argument. */
  protected m_fun_data: unknown = null;
  /** The window leaves the page and is destroyed after its action. */
  protected m_auto_remov = false;
  private m_f_screen = false;
  /** The frame's style attribute from before full screen. */
  private m_style_old = '';
  private m_add_buttons: Button[] = [];

  setNullWinOk(): void {
    this.m_name = null;
    this.m_ok = null;
    this.m_close = null;
    this.m_screen = null;
    this.m_win_min = null;
    this.m_text_ok = '';
    this.m_fun_ok = null;
    this.m_fun_data = null;
    this.m_auto_remov = false;
    this.m_f_screen = false;
    this.m_style_old = '';
    this.m_add_buttons = [];
  }

  override clear(): void {
    for (const part of [this.m_ok, this.m_close, this.m_screen, this.m_win_min, this.m_name]) part?.destroy();
    if (this.m_auto_remov) this.removeParentChild();
    for (const button of this.m_add_buttons) {
      button.removeParentChild();
      button.destroy();
    }
    this.setNullWinOk();
    super.clear();
  }

  initOK(name = '', text_ok = 'ok', auto_remov = false, fun_ok: TListener | null = null): void {
    this.init();
    this.initParts();
    this.m_text_ok = text_ok;
    this.m_auto_remov = auto_remov;
    this.m_fun_ok = fun_ok;
    if (this.m_name) this.m_name.text = name;
    if (this.m_ok) this.m_ok.label = text_ok;
    if (this.m_win_min) this.m_win_min.visible = false;
    for (const button of [this.m_ok, this.m_close]) this.listenPress(button, this.onMouseClick);
    this.listenPress(this.m_screen, this.onScreenClick);
  }

  private initParts(): void {
    const frame = this.getFrame();
    this.m_name = TextField.newTextField(this.getHtmlObject(CEDialogWinOk.INIT_OBJ_NAME));
    this.m_ok = this.newPart(this.m_ok, this.m_display, CEDialogWinOk.INIT_OBJ_OK);
    this.m_close = this.newPart(this.m_close, this.m_display, CEDialogWinOk.INIT_OBJ_CLOSE);
    this.m_screen = this.newPart(this.m_screen, frame, CEDialogWinOk.INIT_OBJ_SCREEN);
    this.m_win_min = this.newPart(this.m_win_min, frame, CEDialogWinOk.INIT_OBJ_WIN_MIN);
    if (!this.m_display) return;
    CELanguageConst.labelParts(this.m_display);
    this.announce('aria-labelledby', this.m_name?.display());
  }

  /** Screen readers say these parts when the window opens. */
  protected announce(relation: 'aria-labelledby' | 'aria-describedby', ...parts: (Element | null | undefined)[]): void {
    const elements = parts.flatMap((part) => part ?? []);
    for (const element of elements) element.id ||= `vmid_win_part_${++CEDialogWinOk.m_count}`;
    if (elements.length > 0) this.m_display?.setAttribute(relation, elements.map(({ id }) => id).join(' '));
  }

  /** A set-up may run again on the same window, which may have been taken apart by the first. */
  protected newPart(old: Button | null, root: Element | null, className: string): Button | null {
    const element = CVObject.getHtmlObj(root, className) ?? old?.display();
    old?.destroy();
    return Button.newButton(element);
  }

  protected listenPress(button: Button | null, method: (event: CTEvent) => void): void {
    button?.addEventListener(Button.BUTTON_DOWN, CTEvent.CBind(this, method));
  }

  /** Sets what is given. */
  updateLanguage(name: string | null = null, text_ok: string | null = null): void {
    if (name !== null && this.m_name) this.m_name.text = name;
    if (text_ok === null) return;
    this.m_text_ok = text_ok;
    if (this.m_ok) this.m_ok.label = text_ok;
  }

  /** Shows the minimise button; `EVENT_WIN_MIN` tells of its presses. */
  initWinMin(): void {
    if (!this.m_win_min) return;
    this.listenPress(this.m_win_min, this.onWinMinClick);
    this.m_win_min.visible = true;
  }

  emulateClickClose(): void {
    if (!this.isDestroy() && !this.m_close?.isDestroy()) this.m_close?.emulateClick();
  }

  onMouseClick(event: CTEvent): void {
    if (event.target === this.m_ok) CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.runOk(this.m_fun_data);
    this.removeAfterAction();
  }

  /** The callback or the event, never both. */
  protected runOk(data: unknown = null): void {
    if (this.m_fun_ok) runAction(this.m_fun_ok, data);
    else this.dispatchEvent(new CTEvent(CElementsConst.EVENT_OK));
  }

  protected removeAfterAction(): void {
    if (!this.m_auto_remov || !this.removeParentChild()) return;
    this.destroy();
  }

  setDataFun(data: unknown): void {
    this.m_fun_data = data;
  }

  onWinMinClick(): void {
    this.dispatchEvent(new CTEvent(CEDialogWinOk.EVENT_WIN_MIN, 0, this.m_f_screen, null, this));
  }

  onScreenClick(): void {
    if (this.m_f_screen) this.unSetFullScreenWin();
    else this.setFullScreenWin();
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_SCREEN, 0, this.m_f_screen, null, this));
  }

  isFullScreenWin(): boolean {
    return this.m_f_screen;
  }

  setFullScreenWin(): void {
    const frame = this.getFrame();
    if (this.m_f_screen || !frame) return;
    this.setMove(false);
    this.onResize();
    this.m_style_old = frame.getAttribute('style') ?? '';
    frame.removeAttribute('style');
    frame.classList.add(CEDialogWinOk.CLASS_FULL_SCREEN);
    this.setFullScreenStyle('default', 'absolute');
    this.m_f_screen = true;
  }

  unSetFullScreenWin(): void {
    if (!this.m_f_screen) return;
    const frame = this.getFrame();
    this.setMove(true);
    if (this.m_style_old) frame?.setAttribute('style', this.m_style_old);
    this.m_style_old = '';
    frame?.classList.remove(CEDialogWinOk.CLASS_FULL_SCREEN);
    this.setFullScreenStyle('', '');
    this.m_f_screen = false;
  }

  private setFullScreenStyle(cursor: string, position: string): void {
    if (this.m_obj) this.m_obj.style.cursor = cursor;
    this.displayHTML()?.style.setProperty('position', position);
  }

  /** A button left of OK; the last one added stands leftmost. A plain element runs `fun` when it is pressed. */
  addLeftButton(obj: Element | Button | null, fun: TListener | null = null): void {
    if (!obj || !this.m_ok) return;
    const button = obj instanceof Button ? obj : new Button(obj);
    if (fun && button !== obj) button.addEventListener(Button.BUTTON_DOWN, fun);
    CVObject.appendBeforeLUL(this.m_ok.parent, button.display());
    this.m_add_buttons.push(button);
  }

  protected getFrame(): HTMLElement | null {
    return this.getHtmlObject(CEDialogWinOk.INIT_OBJ_ALL_WIN);
  }
}
