/** Long work in steps, between which the page may draw and take input. The steps run in the order of their coming. */
export class CTSteps {
  /** Null stands for a pause. */
  private m_steps: ((() => void) | null)[] = [];
  private m_timer: ReturnType<typeof setTimeout> | null = null;

  /** Runs at once unless steps are waiting. */
  run(step: () => void): void {
    if (this.m_timer === null) step();
    else this.m_steps.push(step);
  }

  /** What comes after this runs in a later task. */
  pause(): void {
    if (this.m_timer === null) this.m_timer = setTimeout(() => this.resume());
    else this.m_steps.push(null);
  }

  /** The waiting steps never run. */
  clear(): void {
    if (this.m_timer !== null) clearTimeout(this.m_timer);
    this.m_timer = null;
    this.m_steps = [];
  }

  private resume(): void {
    this.m_timer = null;
    for (const step of this.m_steps.splice(0)) {
      if (step) this.run(step);
      else this.pause();
    }
  }
}
