import { CTEvent } from '../../events/CTEvent';
import { CTTimer } from '../../events/CTTimer';
import { CTTimerEvent } from '../../events/CTTimerEvent';

/** Milliseconds a lock lasts. */
const LOCK = 20_000;
/** Milliseconds from a window's first message after which the next message ends the run, opens a window, is a pause. */
const RUN_END = 15_000;
const WINDOW = 11_000;
const PAUSE = 50_000;
/** Messages after the first of a window, and messages in a run: one more locks. */
const MAX_WINDOW = 3;
const MAX_RUN = 20;
/** Every third lock without a pause lasts twice as long. */
const LONG_LOCK = 3;

/** Keeps the player from flooding the chats: one lock for all of them. Its times are the page's, which nobody sets back. */
export class CTChatFlood {
  private readonly m_timer = new CTTimer(LOCK);
  private m_window_start = Number.NEGATIVE_INFINITY;
  private m_count_chat = 0;
  private m_count_chat2 = 0;
  private m_count_chat_err = 0;
  private m_lock_chat = false;
  /** When the lock ends. */
  private m_lock_end = 0;

  constructor() {
    this.m_timer.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerLock));
  }

  /** Asked before each message: false refuses it. */
  sendChatMess(): boolean {
    if (this.m_lock_chat) return false;
    const now = performance.now();
    const passed = now - this.m_window_start;
    this.m_count_chat2 = passed >= RUN_END ? 0 : this.m_count_chat2 + 1;
    if (this.m_count_chat2 > MAX_RUN) {
      this.m_window_start = now;
      this.lock();
    } else if (passed > WINDOW) {
      this.m_window_start = now;
      this.m_count_chat = 0;
      if (passed > PAUSE) this.m_count_chat_err = 0;
    } else if (++this.m_count_chat > MAX_WINDOW) this.lock();
    return !this.m_lock_chat;
  }

  /** Seconds until messages pass again. */
  getLockSeconds(): number {
    return this.m_lock_chat ? Math.max(1, Math.ceil((this.m_lock_end - performance.now()) / 1000)) : 0;
  }

  onTimerLock(): void {
    this.m_timer.stop();
    if (this.m_count_chat_err >= LONG_LOCK) {
      this.m_count_chat_err = 0;
      this.restartTimer();
      return;
    }
    this.m_lock_chat = false;
    this.m_count_chat2 = 0;
  }

  private lock(): void {
    this.m_lock_chat = true;
    this.m_count_chat_err++;
    this.m_lock_end = performance.now() + LOCK * (this.m_count_chat_err >= LONG_LOCK ? 2 : 1);
    this.restartTimer();
  }

  private restartTimer(): void {
    this.m_timer.reset();
    this.m_timer.start();
  }
}
