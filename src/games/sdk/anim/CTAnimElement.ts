import { CTAnimationCore } from './CTAnimationCore';
import type { CTAnimData } from './CTAnimData';
import { moveLine, moveLineSize } from './moveLine';

export type TAnimCall = () => void;
/** Draws the element as it stands after so many milliseconds. */
export type TMotion = (elapsed: number, element: CTAnimElement) => void;

/** One timed part of an animation. */
export class CTAnimElement {
  static readonly STAT_NONE = 0;
  static readonly STAT_INIT = 1;
  static readonly STAT_RUN = 2;
  static readonly STAT_END = 3;

  m_stat = CTAnimElement.STAT_NONE;
  m_id = 0;
  m_time_start = 0;
  /** Milliseconds of one run. */
  m_time_run = 0;
  /** Number of runs; 0 and 1 play once. */
  m_loop = 0;
  m_cur_loop = 0;
  /** Each run goes back the way of the one before. */
  m_floop_reverse = false;
  m_data: CTAnimData | null = null;
  m_funState: TMotion | null = null;
  m_funBegin: TAnimCall | null = null;
  m_funEnd: TAnimCall | null = null;

  /** The motion of an object that keeps its size. */
  static onMoveLine(elapsed: number, element: CTAnimElement): void {
    moveLine(elapsed, element);
  }

  /** The motion of an object that grows or shrinks on its way. */
  static onMoveLineSize(elapsed: number, element: CTAnimElement): void {
    moveLineSize(elapsed, element);
  }

  clear(): void {
    this.init(0, null, 0);
    this.m_stat = CTAnimElement.STAT_NONE;
    this.m_time_start = 0;
    this.m_loop = 0;
    this.m_cur_loop = 0;
    this.m_floop_reverse = false;
  }

  init(
    id: number,
    data: CTAnimData | null,
    duration: number,
    motion: TMotion | null = null,
    funBegin: TAnimCall | null = null,
    funEnd: TAnimCall | null = null,
  ): boolean {
    this.m_id = id;
    this.m_data = data;
    this.m_time_run = duration;
    this.m_funState = motion;
    this.m_funBegin = funBegin;
    this.m_funEnd = funEnd;
    this.m_stat = CTAnimElement.STAT_INIT;
    return true;
  }

  getStat(): number {
    return this.m_stat;
  }

  getData(): CTAnimData | null {
    return this.m_data;
  }

  getTimeStart(): number {
    return this.m_time_start;
  }

  /** How much of the way is done after so many milliseconds, from 0 to 1. */
  getProgress(elapsed: number): number {
    return this.m_time_run > 0 ? Math.min(elapsed / this.m_time_run, 1) : 1;
  }

  /** One step; true while the element runs. */
  run(time: number): boolean {
    if (this.m_stat === CTAnimElement.STAT_INIT) this.start(time);
    if (this.m_stat !== CTAnimElement.STAT_RUN) return false;
    // a frame's time may lie just before the press that started the element
    const elapsed = Math.min(Math.max(time - this.m_time_start, 0), this.m_time_run);
    this.m_funState?.(elapsed, this);
    return elapsed < this.m_time_run || this.repeat(time) || this.end(time);
  }

  /** Draws the last frame and ends. */
  stop(): boolean {
    const time = CTAnimationCore.now();
    if (this.m_stat === CTAnimElement.STAT_INIT) this.start(time - this.m_time_run);
    if (this.m_stat !== CTAnimElement.STAT_RUN) return true;
    this.m_funState?.(this.m_time_run, this);
    this.end(time);
    return true;
  }

  start(time: number): void {
    if (this.m_stat !== CTAnimElement.STAT_INIT) return;
    this.m_funBegin?.();
    this.m_time_start = time;
    this.m_stat = CTAnimElement.STAT_RUN;
    this.onStart();
  }

  /** Always false: the element runs no more. */
  end(_time: number): boolean {
    this.m_stat = CTAnimElement.STAT_END;
    this.onEnd();
    this.m_funEnd?.();
    return false;
  }

  /** The page is laid out anew, as when a phone is turned: what flies finds the place where it will land again. */
  aim(): void {
    if (this.m_stat === CTAnimElement.STAT_RUN) this.onAim();
  }

  /** After a failure: nothing of the element runs any more, and its sprite leaves the layer. */
  drop(): void {
    this.m_stat = CTAnimElement.STAT_END;
  }

  protected onStart(): void {
    // for flights
  }

  protected onAim(): void {
    // for flights
  }

  protected onEnd(): void {
    // for flights
  }

  private repeat(time: number): boolean {
    this.m_cur_loop++;
    if (this.m_loop <= this.m_cur_loop) return false;
    if (this.m_floop_reverse) this.m_data?.loopReverse();
    this.m_time_start = time;
    return true;
  }
}
