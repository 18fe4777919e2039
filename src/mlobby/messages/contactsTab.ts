import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { CVNavigatorFBList } from './CVNavigatorFBList';

/** The friends or the black list. */
export function createTab(view: CVLobby, pid: string): CVNavigatorFBList | null {
  const tab = new CVNavigatorFBList(pid);
  return tab.initFB(view.newTabDiv(), view, pid === CVLobbyConst.PID_TAB_BLACKS) ? tab : null;
}
