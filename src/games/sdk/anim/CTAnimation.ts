import { CTAnimationCore } from './CTAnimationCore';
import { CTAnimElement, type TAnimCall } from './CTAnimElement';

/** A group of timed elements, which start together, one after another or at fixed intervals. */
export class CTAnimation {
  static readonly STYLE_ALL = 0;
  static readonly STYLE_LINE = 1;
  static readonly STYLE_TIME = 2;

  m_objects: CTAnimElement[] = [];
  m_funBegin: TAnimCall | null = null;
  m_funEnd: TAnimCall | null = null;
  m_style = CTAnimation.STYLE_ALL;
  /** Milliseconds between two starts, with `STYLE_TIME`. */
  m_wait = 0;
  m_stat = CTAnimElement.STAT_NONE;
  m_time_old = 0;
  /** The shortest time between two steps, milliseconds. */
  m_time_delta = 20;

  clear(): void {
    this.m_objects = [];
    this.m_funBegin = null;
    this.m_funEnd = null;
    this.m_style = CTAnimation.STYLE_ALL;
    this.m_wait = 0;
    this.m_stat = CTAnimElement.STAT_NONE;
    this.m_time_old = 0;
    this.m_time_delta = 20;
  }

  init(
    objects: readonly CTAnimElement[] | null = null,
    funBegin: TAnimCall | null = null,
    funEnd: TAnimCall | null = null,
  ): void {
    this.clear();
    this.m_funBegin = funBegin;
    this.m_funEnd = funEnd;
    for (const element of objects ?? []) this.addElement(element);
    this.m_stat = CTAnimElement.STAT_INIT;
  }

  setDelta(milliseconds: number): void {
    this.m_time_delta = milliseconds;
  }

  addElement(element: CTAnimElement): void {
    this.m_objects.push(element);
  }

  /** Whether the element at that place may start now. */
  isStart(index: number, time: number): boolean {
    if (this.m_objects[index]?.getStat() !== CTAnimElement.STAT_INIT) return false;
    if (this.m_style === CTAnimation.STYLE_ALL || index === 0) return true;
    const before = this.m_objects[index - 1];
    if (this.m_style === CTAnimation.STYLE_LINE) return before.getStat() === CTAnimElement.STAT_END;
    return before.getStat() >= CTAnimElement.STAT_RUN && time - before.getTimeStart() >= this.m_wait;
  }

  /** One step; true while the animation runs. */
  run(time: number): boolean {
    if (this.m_stat === CTAnimElement.STAT_INIT) this.start(time);
    if (this.m_stat !== CTAnimElement.STAT_RUN) return false;
    if (this.m_time_old + this.m_time_delta > time) return true;
    this.m_time_old = time;
    if (this.runElements(time)) return true;
    this.end(time);
    return false;
  }

  /** Brings everything to its end at once, in order. */
  stop(): void {
    const time = CTAnimationCore.now();
    if (this.m_stat === CTAnimElement.STAT_INIT) this.start(time);
    if (this.m_stat !== CTAnimElement.STAT_RUN) return;
    for (const element of this.m_objects) element.stop();
    this.end(time);
  }

  start(_time: number): void {
    this.m_stat = CTAnimElement.STAT_RUN;
    this.m_funBegin?.();
    this.onStart();
  }

  end(_time: number): void {
    this.m_time_old = 0;
    this.m_stat = CTAnimElement.STAT_END;
    this.onEnd();
    this.m_funEnd?.();
  }

  /** See `CTAnimElement.aim`. */
  aim(): void {
    for (const element of this.m_objects) element.aim();
  }

  /** After a failure: nothing of the animation runs any more, and its sprites leave the layer. */
  drop(): void {
    this.m_stat = CTAnimElement.STAT_END;
    for (const element of this.m_objects) element.drop();
  }

  protected onStart(): void {
    // for deals
  }

  protected onEnd(): void {
    // for deals
  }

  protected runElements(time: number): boolean {
    let running = false;
    for (let i = 0; i < this.m_objects.length; i++) {
      const element = this.m_objects[i];
      if (element.getStat() === CTAnimElement.STAT_INIT && !this.isStart(i, time)) running = true;
      else if (element.run(time)) running = true;
    }
    return running;
  }
}
