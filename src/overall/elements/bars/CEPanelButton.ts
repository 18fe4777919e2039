import { CHIconLMC } from './CHIconLMC';

/** A button or tab of the top bar. Its clicks carry its pid. */
export class CEPanelButton extends CHIconLMC {
  static readonly NAME_ACTIONS = 'cl_actions';

  constructor(
    element: Element,
    private readonly m_pid: string,
  ) {
    super(element);
    this.setEid(m_pid);
  }

  getPid(): string {
    return this.m_pid;
  }

  isPid(pid: string): boolean {
    return this.m_pid === pid;
  }

  /** The tab that is shown has nothing new to count. */
  setActive(active: boolean): void {
    this.getElement().setAttribute('aria-current', String(active));
    if (active) {
      this.setSelect();
      this.clearMetka();
    } else this.unSelect();
  }

  /** Beside it stands the close control, whose click must not open the tab. */
  protected override findElement(): HTMLElement | null {
    return this.getHtmlObject(CEPanelButton.NAME_ACTIONS) ?? super.findElement();
  }
}
