import { CTEvent } from '../../events/CTEvent';
import { CTTimer } from '../../events/CTTimer';
import { CTTimerEvent } from '../../events/CTTimerEvent';
import { secondsGone } from '../../events/secondsGone';
import { Button } from './Button';
import { nameCountdown } from './nameCountdown';

/** A button that counts seconds down in its label and presses itself when they are over. */
export class CEButtonTimeContent extends Button {
  private readonly m_timer = new CTTimer(1000);
  /** Whole seconds; 0 = no countdown. */
  private m_length = 0;
  /** The clock's reading when the countdown began. */
  private m_start = 0;

  constructor(element: Element | null) {
    super(element);
    this.m_timer.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimer));
  }

  static newButtonTime(element: Element | null | undefined): CEButtonTimeContent | null {
    return element ? new CEButtonTimeContent(element) : null;
  }

  override onDestroy(): void {
    this.m_timer.stop();
    super.onDestroy();
  }

  override get label(): string | null {
    return super.label;
  }

  override set label(label: string) {
    super.label = label;
    this.updateName();
  }

  /** 0 or less ends a countdown. */
  startTimer(seconds: number): void {
    this.m_timer.reset();
    this.m_length = Math.max(Math.ceil(seconds), 0);
    this.m_start = performance.now();
    if (this.m_length > 0) this.m_timer.start();
    this.updateName();
  }

  isTimer(): boolean {
    return this.m_timer.running;
  }

  protected override onMouseEvent(event: Event): void {
    this.m_timer.reset();
    this.updateName();
    super.onMouseEvent(event);
  }

  private updateName(): void {
    if (!this.m_display) return;
    const left = this.m_timer.running ? this.m_length - secondsGone(this.m_timer, this.m_start) : 0;
    const name = this.label ?? '';
    this.m_display.textContent = left > 0 ? `${name} (${left})` : name;
    nameCountdown(this.m_display, left > 0);
  }

  private onTimer(): void {
    const over = secondsGone(this.m_timer, this.m_start) >= this.m_length;
    if (over) this.m_timer.stop();
    this.updateName();
    if (over && this.enabled && this.visible) this.emulateClick();
  }
}
