/** Steps that wait for their time. They end with the club and never keep the process alive. */
export class Timers {
  private readonly m_waiting = new Set<NodeJS.Timeout>();
  private m_isClosed = false;

  constructor(
    /** Length of a second in ms. */
    readonly second: number,
    private readonly m_onFault: (fault: unknown) => void,
  ) {}

  /** Runs the step after so many seconds, unless the returned function is called before. */
  after(seconds: number, step: () => void): () => void {
    if (this.m_isClosed) return () => undefined;
    const timer = setTimeout(() => {
      this.m_waiting.delete(timer);
      this.run(step);
    }, seconds * this.second).unref();
    this.m_waiting.add(timer);
    return () => {
      clearTimeout(timer);
      this.m_waiting.delete(timer);
    };
  }

  close(): void {
    this.m_isClosed = true;
    for (const timer of this.m_waiting) clearTimeout(timer);
    this.m_waiting.clear();
  }

  private run(step: () => void): void {
    try {
      step();
    } catch (fault) {
      this.m_onFault(fault);
    }
  }
}
