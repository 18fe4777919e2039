import type { Timers } from '../Timers';

/** A question to several seats. It ends when all have agreed, with the first refusal, or when its time is up. */
export class Vote {
  private readonly m_missing: Set<number>;
  private m_cancel: () => void;

  /** `onEnd` takes the seats that refused or said nothing; none when all agreed. */
  constructor(
    private readonly m_timers: Timers,
    seats: Iterable<number>,
    private readonly m_seconds: number,
    private readonly m_onEnd: (against: readonly number[]) => void,
  ) {
    this.m_missing = new Set(seats);
    this.m_cancel = this.wait();
  }

  /** Its time stands until it is renewed. */
  hold(): void {
    this.m_cancel();
  }

  /** It waits again, for the whole time. */
  renew(): void {
    this.m_cancel();
    this.m_cancel = this.wait();
  }

  /** The seat has not answered yet. */
  waitsFor(seat: number): boolean {
    return this.m_missing.has(seat);
  }

  answer(seat: number, isFor: boolean): void {
    if (!this.m_missing.delete(seat)) return;
    if (!isFor) this.end([seat]);
    else if (this.m_missing.size === 0) this.end([]);
  }

  cancel(): void {
    this.m_missing.clear();
    this.m_cancel();
  }

  private wait(): () => void {
    return this.m_timers.after(this.m_seconds, () => this.end([...this.m_missing]));
  }

  private end(against: readonly number[]): void {
    this.cancel();
    this.m_onEnd(against);
  }
}
