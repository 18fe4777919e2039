import { CVObject } from './CVObject';

/** The base of the lobby's tabs. The lobby owns them and finds them by their panel id. */
export class CVNavigator extends CVObject {
  private readonly m_pid: string;

  constructor(pid = '') {
    super();
    this.m_pid = pid;
  }

  getPid(): string {
    return this.m_pid;
  }

  onActiveWindow(): void {
    // a hook: called each time this tab becomes the current one
  }

  onSetResize(): void {
    // a hook: called when the lobby's menu or the window changes its size
  }
}
