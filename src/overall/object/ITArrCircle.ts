/** A ring of fixed capacity: when it is full, a new entry takes the place of the oldest. */
export class ITArrCircle<T> {
  private m_arr: T[] = [];
  private m_max_len: number;
  /** Where the next entry goes; in a full ring the oldest entry. */
  private m_cur = 0;

  constructor(capacity: number) {
    this.m_max_len = capacity;
  }

  get length(): number {
    return this.m_arr.length;
  }

  add(value: T): void {
    if (this.m_max_len <= 0) return;
    if (this.m_cur >= this.m_max_len) this.m_cur = 0;
    this.m_arr[this.m_cur++] = value;
  }

  /** By age: 0 is the oldest, length - 1 the newest. */
  itemInd(i: number): T | null {
    return this.m_arr[(this.m_cur + i) % this.m_arr.length] ?? null;
  }

  /** Keeps the newest entries. */
  initSize(capacity: number): void {
    if (capacity === this.m_max_len) return;
    const byAge = this.m_arr.map((_, i) => this.itemInd(i) as T);
    this.m_arr = byAge.slice(Math.max(0, byAge.length - capacity));
    this.m_max_len = capacity;
    this.m_cur = this.m_arr.length;
  }
}
