import { CTEvent, type TListener } from './CTEvent';
import { CTEventor } from './CTEventor';

/** The tick that comes with every display frame; its context is the frame's time. It runs only while somebody listens. */
export class CTFrameLoop {
  private static readonly m_eventor = new CTEventor();
  /** 0 while the loop stands still. */
  private static m_request = 0;

  /** With `first`, the listener is called before all others. */
  static addEventFrame(listener: TListener, first = false): void {
    CTFrameLoop.m_eventor.addEventListener(CTEvent.EVENT_FRAME, listener, !first);
    if (!CTFrameLoop.m_request) CTFrameLoop.m_request = requestAnimationFrame(CTFrameLoop.run);
  }

  static delEventFrame(listener: TListener, first = false): void {
    CTFrameLoop.m_eventor.removeEventListener(CTEvent.EVENT_FRAME, listener, !first);
    if (CTFrameLoop.isRun()) return;
    cancelAnimationFrame(CTFrameLoop.m_request);
    CTFrameLoop.m_request = 0;
  }

  static isRun(): boolean {
    return CTFrameLoop.isListened() || CTFrameLoop.isListened(true);
  }

  static isListened(first = false): boolean {
    return CTFrameLoop.m_eventor.isListType(CTEvent.EVENT_FRAME, !first);
  }

  /** Asks for the next frame first, so that a listener that throws doesn't end the loop. */
  private static run(time: number): void {
    CTFrameLoop.m_request = requestAnimationFrame(CTFrameLoop.run);
    CTFrameLoop.m_eventor.dispatchEvent(new CTEvent(CTEvent.EVENT_FRAME, 0, time));
  }
}
