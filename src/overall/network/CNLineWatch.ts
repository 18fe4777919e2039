import { CTTimer } from '../events/CTTimer';
import { CTTimerEvent } from '../events/CTTimerEvent';
import { CTObject } from '../object/CTObject';

/** Milliseconds that the server may take for an answer. */
const TIME_ANSWER = 5000;

/**
 * Tells its session when the line to the server has died. That can happen unheard: in a phone whose owner looks at
 * another application, or when its network changes. So whoever comes back to the page, or has sent something and hears
 * nothing, asks the server for a word, and once more over HTTP, which has a line of its own. While that gets no reply
 * either, the network or the server is slow, and is waited for: else a club that pauses would lose everybody at once.
 */
export class CNLineWatch extends CTObject {
  private readonly m_pings: CTTimer;
  /** When the server was last heard or began to open, by the clock: timers stand still while the device sleeps. */
  private m_silent_since = 0;
  /** Runs from a request until the server is heard. */
  private m_doubt: ReturnType<typeof setTimeout> | undefined;

  /** A ping has to come within `delay` ms. `m_ask` asks both ways, and calls back when HTTP has replied or given up. */
  constructor(
    delay: number,
    private readonly m_ask: (onReply: () => void) => void,
    private readonly m_onDead: () => void,
  ) {
    super();
    this.m_pings = new CTTimer(delay);
    this.listenTo(this.m_pings, CTTimerEvent.TIMER, this.end);
    document.addEventListener('visibilitychange', this.onShown);
  }

  override onDestroy(): void {
    document.removeEventListener('visibilitychange', this.onShown);
    this.stop();
    super.onDestroy();
  }

  expectPing(): void {
    this.m_pings.reset();
    this.m_pings.start();
    this.m_silent_since = Date.now();
  }

  expectAnswer(): void {
    if (!this.m_doubt) this.doubt(() => this.ask());
  }

  hear(): void {
    this.m_silent_since = Date.now();
    clearTimeout(this.m_doubt);
    this.m_doubt = undefined;
  }

  stop(): void {
    this.m_pings.reset();
    this.hear();
  }

  private ask(): void {
    const asked = Date.now();
    this.m_ask(() => {
      if (this.m_silent_since < asked) this.doubt(() => this.end());
    });
  }

  /** Unless the server is heard in time. */
  private doubt(onSilence: () => void): void {
    clearTimeout(this.m_doubt);
    this.m_doubt = setTimeout(onSilence, TIME_ANSWER);
  }

  /** After a long sleep the line is dead for certain. */
  private readonly onShown = (): void => {
    if (document.hidden || !this.m_pings.running) return;
    if (Date.now() - this.m_silent_since >= this.m_pings.delay) this.end();
    else this.ask();
  };

  private end(): void {
    this.stop();
    this.m_onDead();
  }
}
