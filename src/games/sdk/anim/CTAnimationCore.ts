import { CTEvent, type TListener } from '../../../overall/events/CTEvent';
import { CTFrameLoop } from '../../../overall/events/CTFrameLoop';

/** Milliseconds. A network's frame that gets no display frame for two such pauses is scrolled away. */
const PAUSE = 500;

/** What the driver needs of a queue. */
export interface IAnimQueue {
  readonly aid: number;
  run(time: number): void;
  stop(): void;
}

/**
 * Steps every animation of the client, once a display frame. It knows the queues that have work and owns none of
 * them. A hidden page gets no frames, nor does a network's frame that is scrolled away, yet games wait for the ends of
 * their animations: so nothing stays busy there.
 */
export class CTAnimationCore {
  private static readonly m_arr = new Map<number, IAnimQueue>();
  private static m_last_aid = 1;
  private static m_timer: ReturnType<typeof setInterval> | undefined;
  /** Since the last display frame. */
  private static m_pauses = 0;

  static createAID(): number {
    CTAnimationCore.m_last_aid++;
    return CTAnimationCore.m_last_aid;
  }

  /** Milliseconds on the clock of the frames. */
  static now(): number {
    return performance.now();
  }

  static isHidden(): boolean {
    return document.hidden;
  }

  static isEmptyAnim(): boolean {
    return CTAnimationCore.m_arr.size === 0;
  }

  static isEmptyFun(): boolean {
    return !CTFrameLoop.isListened();
  }

  static isEmpty(): boolean {
    return CTAnimationCore.isEmptyAnim() && CTAnimationCore.isEmptyFun();
  }

  static requestAFrame(queue: IAnimQueue): void {
    const idle = CTAnimationCore.isEmptyAnim();
    CTAnimationCore.m_arr.set(queue.aid, queue);
    if (!idle) return;
    CTFrameLoop.addEventFrame(onFrame, true);
    document.addEventListener('visibilitychange', CTAnimationCore.onVisibility);
    CTAnimationCore.m_pauses = 0;
    if (isInNetwork())
      CTAnimationCore.m_timer = setInterval(() => ++CTAnimationCore.m_pauses > 1 && CTAnimationCore.stop(), PAUSE);
  }

  static cancelAFrame(queue: IAnimQueue): void {
    if (CTAnimationCore.m_arr.delete(queue.aid)) CTAnimationCore.endIdle();
  }

  /** The listener is called after the queues have made their step; the context is the frame's time. */
  static addEventFrame(listener: TListener): void {
    CTFrameLoop.addEventFrame(listener);
  }

  static delEventFrame(listener: TListener): void {
    CTFrameLoop.delEventFrame(listener);
  }

  /** One step of every busy queue, in the order in which the queues were created. */
  static run(time: number): void {
    CTAnimationCore.m_pauses = 0;
    for (const queue of CTAnimationCore.busyQueues()) {
      if (CTAnimationCore.m_arr.has(queue.aid)) queue.run(time);
    }
  }

  private static busyQueues(): IAnimQueue[] {
    return [...CTAnimationCore.m_arr.values()].sort((a, b) => a.aid - b.aid);
  }

  private static endIdle(): void {
    if (!CTAnimationCore.isEmptyAnim()) return;
    CTFrameLoop.delEventFrame(onFrame, true);
    document.removeEventListener('visibilitychange', CTAnimationCore.onVisibility);
    clearInterval(CTAnimationCore.m_timer);
  }

  private static onVisibility(): void {
    if (CTAnimationCore.isHidden()) CTAnimationCore.stop();
  }

  private static stop(): void {
    for (const queue of CTAnimationCore.busyQueues()) {
      if (CTAnimationCore.m_arr.has(queue.aid)) queue.stop();
    }
  }
}

/** The page around this one is of another origin, and tells nothing of itself. */
function isInNetwork(): boolean {
  return window !== window.top && !window.frameElement;
}

const onFrame = CTEvent.CBind(null, (event: CTEvent<number>) => CTAnimationCore.run(event.context));
