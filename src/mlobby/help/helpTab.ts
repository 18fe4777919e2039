import { CTBaseConst } from '../../base/CTBaseConst';
import type { CVLobby } from '../CVLobby';
import { CVNavigatorHelpHTML } from './CVNavigatorHelpHTML';

export function createTab(view: CVLobby): CVNavigatorHelpHTML | null {
  const tab = new CVNavigatorHelpHTML();
  const openGuide = CTBaseConst.isHelpFrame() ? view.openHelpNavigator : null;
  return tab.initHelpHTML(view.newTabDiv(), view, openGuide) ? tab : null;
}
