import { CTEvent, type TListener } from '../../events/CTEvent';
import { CTTimer } from '../../events/CTTimer';
import { CTTimerEvent } from '../../events/CTTimerEvent';
import { secondsGone } from '../../events/secondsGone';
import { CTSoundConst } from '../../sound/CTSoundConst';
import { CElementsConst } from '../CElementsConst';
import type { Button } from '../controls/Button';
import { nameCountdown } from '../controls/nameCountdown';
import { TextField } from '../controls/TextField';
import { runAction } from '../runAction';
import { CEDialogWinOk } from './CEDialogWinOk';
import { enterMeaning } from './windowKeys';

/**
 * The message box: a text, OK and Cancel, each with a countdown if wanted, at whose end the button acts by itself. The
 * context of "event_cancle" is true for a press on Close.
 */
export class CEDialogWinBase extends CEDialogWinOk {
  static readonly INIT_OBJ_DOC = CEDialogWinOk.INIT_OBJ_ALL_WIN;
  static readonly INIT_OBJ_TEXT = 'vm_eo_text_view';
  static readonly INIT_OBJ_CANCLE = 'vm_eo_cancel_view';

  /** The clock of both countdowns. */
  private readonly m_timer = new CTTimer(1000);
  private m_start = 0;
  /** Seconds that had gone at the last tick. */
  private m_gone = 0;
  protected m_text: TextField | null = null;
  protected m_cancel: Button | null = null;
  protected m_fun_cancle: TListener | null = null;
  /** Countdowns in seconds; 0 = none. */
  private m_time_ok = 0;
  private m_time_cancle = 0;
  protected m_text_cancle = '';

  setNullWinBase(): void {
    this.m_text = null;
    this.m_cancel = null;
    this.m_fun_cancle = null;
    this.m_time_ok = 0;
    this.m_time_cancle = 0;
    this.m_text_cancle = '';
  }

  override clear(): void {
    this.unlistenElement(this.m_display, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    this.m_cancel?.destroy();
    this.m_text?.destroy();
    this.m_timer.reset();
    this.m_timer.removeEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimer));
    this.setNullWinBase();
    super.clear();
  }

  /** A large box for a longer text with markup, one button, closing by itself. */
  initAsWinText(
    name = '',
    text = '',
    text_ok = 'ok',
    html = true,
    one_ok = true,
    auto_remov = true,
    fun_ok: TListener | null = null,
    fun_cancle: TListener | null = null,
    text_cancle = 'cancle',
  ): void {
    this.initBase(name, text, one_ok, text_ok, text_cancle, 0, 0, auto_remov, fun_ok, fun_cancle, html);
    this.getFrame()?.classList.add('cl_win_sizebig');
  }

  initBase(
    name = '',
    text = '',
    one_ok = false,
    text_ok = 'ok',
    text_cancle = 'cancle',
    time_ok = 0,
    time_cancle = 0,
    auto_remov = false,
    fun_ok: TListener | null = null,
    fun_cancle: TListener | null = null,
    html = false,
  ): void {
    this.initOK(name, text_ok, auto_remov, fun_ok);
    this.m_text = TextField.newTextField(this.getHtmlObject(CEDialogWinBase.INIT_OBJ_TEXT));
    this.m_cancel = this.newPart(this.m_cancel, this.m_display, CEDialogWinBase.INIT_OBJ_CANCLE);
    this.setText(text, html);
    this.announce('aria-describedby', this.m_text?.display());
    this.m_text_cancle = text_cancle;
    this.m_fun_cancle = fun_cancle;
    this.listenPress(this.m_cancel, this.onMouseClick);
    this.listenElement(this.m_display, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    if (one_ok) this.m_cancel?.removeParentChild();
    this.startCountdowns(time_ok, one_ok ? 0 : time_cancle);
  }

  private setText(text: string, html: boolean): void {
    if (!this.m_text) return;
    if (html) this.m_text.htmlText = text;
    else this.m_text.text = text;
  }

  private startCountdowns(time_ok: number, time_cancle: number): void {
    this.m_time_ok = time_ok;
    this.m_time_cancle = time_cancle;
    this.m_gone = 0;
    this.m_start = performance.now();
    this.m_timer.reset();
    this.m_timer.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimer));
    if (time_ok || time_cancle) this.m_timer.start();
    this.onUpdateLabelOk();
    this.onUpdateLabelCancle();
  }

  /** The label with the seconds that are left. */
  getText(label: string, timer: number): string {
    const left = timer && timer - secondsGone(this.m_timer, this.m_start);
    return left > 0 ? `${label} (${left})` : label;
  }

  /** A button acts, or has acted, by itself. */
  isTimeUp(): boolean {
    return [this.m_time_ok, this.m_time_cancle].some((time) => time > 0 && this.m_gone >= time);
  }

  onUpdateLabelOk(): void {
    setCountdown(this.m_ok, this.m_text_ok, this.getText(this.m_text_ok, this.m_time_ok));
  }

  onUpdateLabelCancle(): void {
    setCountdown(this.m_cancel, this.m_text_cancle, this.getText(this.m_text_cancle, this.m_time_cancle));
  }

  onTimer(): void {
    const before = this.m_gone;
    const gone = secondsGone(this.m_timer, this.m_start);
    this.m_gone = gone;
    if (gone >= this.m_time_ok && gone >= this.m_time_cancle) this.m_timer.stop();
    const isOver = (time: number): boolean => before < time && time <= gone;
    const steps = [() => this.countOk(isOver), () => this.countCancle(isOver)];
    // A tab that was hidden may reach both at once: the one that was due first goes first.
    if (this.m_time_cancle < this.m_time_ok) steps.reverse();
    for (const step of steps) step();
  }

  private countOk(isOver: (time: number) => boolean): void {
    if (!this.m_time_ok) return;
    this.onUpdateLabelOk();
    if (!isOver(this.m_time_ok) || !this.parent) return;
    this.runOk();
    this.clearAfterCountdown();
  }

  private countCancle(isOver: (time: number) => boolean): void {
    if (!this.m_time_cancle || !this.m_cancel) return;
    this.onUpdateLabelCancle();
    if (!isOver(this.m_time_cancle) || !this.parent) return;
    this.runCancle();
    this.clearAfterCountdown();
  }

  /** The owner still holds the window and releases it. */
  private clearAfterCountdown(): void {
    if (this.m_auto_remov && this.removeParentChild()) this.clear();
  }

  onClickOk(_event: CTEvent | null = null): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.runOk(this.m_fun_data);
  }

  onClickCancle(event: CTEvent | null = null): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.runCancle(event?.target === this.m_close);
  }

  private runCancle(isClosed = false): void {
    if (this.m_fun_cancle) runAction(this.m_fun_cancle);
    else this.dispatchEvent(new CTEvent(CElementsConst.EVENT_CANCLE, 0, isClosed));
  }

  /** Close means Cancel, or OK in a box that has only that. */
  override onMouseClick(event: CTEvent): void {
    const isSingle = !!this.m_cancel && !this.m_cancel.parent;
    if (event.target === this.m_ok || (event.target === this.m_close && isSingle)) this.onClickOk(event);
    else this.onClickCancle(event);
    this.removeAfterAction();
  }

  private onKeyDown(event: KeyboardEvent): void {
    const meaning = enterMeaning(event);
    if (!meaning || !this.m_ok) return;
    event.preventDefault();
    if (meaning === 'focus') (this.m_cancel?.parent ? this.m_cancel : this.m_ok).displayHTML()?.focus();
    else if (this.m_ok.enabled) this.m_ok.emulateClick();
  }
}

/** `text` is the label, with the seconds while they count. */
function setCountdown(button: Button | null, label: string, text: string): void {
  if (!button) return;
  button.label = text;
  const element = button.displayHTML();
  if (element) nameCountdown(element, text !== label);
}
