/*
 * Gives each animation in the queue its step in the same frame.
 */
import { CTAnimationCore } from './CTAnimationCore';
import { CTAnimQueue } from './CTAnimQueue';

/** Plays all its animations side by side. */
export class CTAnimAtOnce extends CTAnimQueue {
  override run(time: number): void {
    CTAnimationCore.requestAFrame(this);
    if (!this.isAnim()) this.end();
    let index = 0;
    while (index < this.m_arr.length) {
      const animation = this.m_arr[index];
      // After a removal the next animation has moved to this index, so the index must not advance.
      if (this.step(animation, time)) index++;
      else this.remove(animation, true);
    }
    this.showFailure();
  }
}
