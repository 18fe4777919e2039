import { CTEvent, type TListener } from '../../../overall/events/CTEvent';
import { CTEventor } from '../../../overall/events/CTEventor';
import type { CTAnimation } from './CTAnimation';
import { CTAnimationCore } from './CTAnimationCore';

/**
 * Plays its animations one after another. Its owner stops it before it destroys what the animations touch. An
 * animation that fails is taken out, so that the game behind it goes on.
 */
export class CTAnimQueue extends CTEventor {
  /** The queue has nothing left to play. */
  static readonly EVENT_QUEUE_END = 'event_queue_end';

  protected readonly m_arr: CTAnimation[] = [];
  private readonly m_aid = CTAnimationCore.createAID();
  private m_failure: { error: unknown } | null = null;

  static addEventFrame(listener: TListener): void {
    CTAnimationCore.addEventFrame(listener);
  }

  static delEventFrame(listener: TListener): void {
    CTAnimationCore.delEventFrame(listener);
  }

  get aid(): number {
    return this.m_aid;
  }

  isAnim(): boolean {
    return this.m_arr.length > 0;
  }

  /** An idle queue makes the first step before this returns. */
  push(animation: CTAnimation): void {
    const idle = !this.isAnim();
    this.m_arr.push(animation);
    if (!idle) return;
    if (CTAnimationCore.isHidden()) this.stop();
    else this.run(CTAnimationCore.now());
  }

  /** Brings every animation to its end at once, in order, also those that are pushed meanwhile. */
  stop(): void {
    while (this.m_arr.length > 0) {
      const animation = this.m_arr[0];
      this.finish(animation);
      this.remove(animation);
    }
    this.end();
    this.showFailure();
  }

  run(time: number): void {
    CTAnimationCore.requestAFrame(this);
    if (!this.isAnim()) this.end();
    while (this.isAnim()) {
      const head = this.m_arr[0];
      if (this.step(head, time)) break;
      this.remove(head, true);
    }
    this.showFailure();
  }

  /** See `CTAnimElement.aim`. */
  aim(): void {
    for (const animation of this.m_arr) animation.aim();
  }

  end(): void {
    CTAnimationCore.cancelAFrame(this);
    this.dispatchEvent(new CTEvent(CTAnimQueue.EVENT_QUEUE_END, 0, null, null, this));
  }

  /** One step of one animation; true while it runs. */
  protected step(animation: CTAnimation, time: number): boolean {
    try {
      return animation.run(time);
    } catch (error) {
      this.onFailure(animation, error);
      return false;
    }
  }

  /** A callback may have stopped the queue: then the animation is gone, and the queue has ended already. */
  protected remove(animation: CTAnimation, endEmpty = false): void {
    const index = this.m_arr.indexOf(animation);
    if (index < 0) return;
    this.m_arr.splice(index, 1);
    if (endEmpty && !this.isAnim()) this.end();
  }

  /** In debug mode a failure is raised once the step is done. */
  protected showFailure(): void {
    const failure = this.m_failure;
    this.m_failure = null;
    if (failure && !CTEvent.FSET_TRY_CATCH) throw failure.error;
  }

  private finish(animation: CTAnimation): void {
    try {
      animation.stop();
    } catch (error) {
      this.onFailure(animation, error);
    }
  }

  private onFailure(animation: CTAnimation, error: unknown): void {
    CTEvent.logFailure(`Error animation ${animation.constructor.name}`, error);
    this.m_failure ??= { error };
    animation.drop();
  }
}
