import { CTEvent } from '../../events/CTEvent';
import { CTTimerEvent } from '../../events/CTTimerEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CElementsConst } from '../CElementsConst';
import { CEDialogWinBase } from '../windows/CEDialogWinBase';

/** A message with the time that is left until free coins come. */
export class CEWinRefund extends CEDialogWinBase {
  private m_time: HTMLElement | null = null;
  /** When the countdown ends, on the clock of `performance`. */
  private m_deadline = 0;

  initRef(text: string): void {
    const name = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_NAME_WINDOW_MESSAGE);
    const ok = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_WINDOW_BUTTON_OK);
    this.initBase(name, '', true, ok, '', 0, 0, true);
    const page = this.document();
    const message = createBlock(page, 'eod_text', text);
    this.m_time = createBlock(page, 'eod_time_refund', '');
    this.m_time.style.fontWeight = 'bold';
    this.getHtmlObject(CEDialogWinBase.INIT_OBJ_TEXT)?.replaceChildren(message, page.createElement('hr'), this.m_time);
  }

  override onDestroy(): void {
    this.unlistenTimer();
    super.onDestroy();
  }

  startTimer(seconds: number, _coins = 0): void {
    if (seconds <= 0) return;
    this.m_deadline = performance.now() + seconds * 1000;
    this.showTime(seconds);
    CElementsConst.m_global_timer.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerRefund));
  }

  stopTimer(): void {
    this.unlistenTimer();
    if (this.m_time) this.m_time.textContent = '';
  }

  /** The window only informs: nobody is told that it closes. */
  protected override runOk(): void {
    this.unlistenTimer();
  }

  private unlistenTimer(): void {
    CElementsConst.m_global_timer.removeEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerRefund));
  }

  /** Ticks come late in a hidden tab, so the time is read from the clock. */
  private onTimerRefund(): void {
    const left = Math.max(0, Math.round((this.m_deadline - performance.now()) / 1000));
    this.showTime(left);
    if (left === 0) this.unlistenTimer();
  }

  private showTime(seconds: number): void {
    if (this.m_time) this.m_time.textContent = CElementsConst.getTimeStr(seconds);
  }
}

function createBlock(page: Document, className: string, text: string): HTMLElement {
  const block = page.createElement('div');
  block.className = className;
  block.style.textAlign = 'center';
  block.textContent = text;
  return block;
}
