/** Drawings that are too much for one frame together: each gets a frame of its own, in the order of asking. */
export class CEFrameTurns {
  private readonly m_waiting = new Set<() => void>();
  private m_frame = 0;

  /** A drawing that waits already keeps its place. */
  ask(draw: () => void): void {
    this.m_waiting.add(draw);
    this.askFrame();
  }

  cancel(draw: () => void): void {
    this.m_waiting.delete(draw);
  }

  private askFrame(): void {
    if (this.m_waiting.size > 0) this.m_frame ||= requestAnimationFrame(() => this.onFrame());
  }

  private onFrame(): void {
    const [draw] = this.m_waiting;
    this.m_waiting.delete(draw);
    this.m_frame = 0;
    this.askFrame();
    draw?.();
  }
}
