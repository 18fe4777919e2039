import type { Timers } from '../Timers';

/** A question to several seats. It ends when all have agreed, with the first refusal, or when its time is up. */
export class Vote {
  private readonly m_missing: Set<number>;
  private readonly m_cancel: () => void;

  /** `onEnd` takes the seats that refused or said nothing; none when all agreed. */
  constructor(
    timers: Timers,
    seats: Iterable<number>,
    seconds: number,
    private readonly m_onEnd: (against: readonly number[]) => void,
  ) {
    this.m_missing = new Set(seats);
    this.m_cancel = timers.after(seconds, () => this.end([...this.m_missing]));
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

  private end(against: readonly number[]): void {
    this.cancel();
    this.m_onEnd(against);
  }
}
