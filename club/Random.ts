/** Random numbers that are the same for the same seed. */
export class Random {
  constructor(private m_state: number) {}

  /** A whole number from 0 up to, but not including, the limit. */
  below(limit: number): number {
    this.m_state = (this.m_state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this.m_state ^ (this.m_state >>> 15), 1 | this.m_state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return Math.floor((((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32) * limit);
  }

  pick<T>(items: readonly T[]): T {
    return items[this.below(items.length)] as T;
  }

  shuffle<T>(items: readonly T[]): T[] {
    const mixed = [...items];
    for (let last = mixed.length - 1; last > 0; last--) {
      const other = this.below(last + 1);
      [mixed[last], mixed[other]] = [mixed[other] as T, mixed[last] as T];
    }
    return mixed;
  }
}
