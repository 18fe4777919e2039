/*
 * Builds the friends tab in a new div of the lobby, or gives null when its list cannot be set up.
 */
import type { CVLobby } from '../CVLobby';
import { CVNavigatorPanelFriends } from './CVNavigatorPanelFriends';

/** The friends from a social network. */
export function createTab(view: CVLobby, pid: string): CVNavigatorPanelFriends | null {
  const tab = new CVNavigatorPanelFriends(pid);
  return tab.initSocFriends(view.newTabDiv(), view) ? tab : null;
}
