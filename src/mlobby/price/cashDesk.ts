import type { CVLobby } from '../CVLobby';
import { CVNavigatorCash } from './CVNavigatorCash';
import { newCashWindow } from './newCashWindow';

export function createTab(view: CVLobby, pid: string): CVNavigatorCash | null {
  const tab = new CVNavigatorCash(pid);
  return tab.initCash(view.newTabDiv(), view) ? tab : null;
}

/** The cash desk over whatever is shown, for the player or for somebody else. */
export function openCashWindow(view: CVLobby, nick_to: string, uid_to: number): void {
  const win = newCashWindow(view, nick_to, uid_to, true);
  if (!win) return;
  view.m_windows.open(win);
  win.initPrice();
}
