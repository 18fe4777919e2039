import type { CVLobby } from '../CVLobby';
import { CVNavigatorTops } from './CVNavigatorTops';

export function createTab(view: CVLobby): CVNavigatorTops | null {
  const tab = new CVNavigatorTops();
  return tab.init(view.newTabDiv(), view) ? tab : null;
}
