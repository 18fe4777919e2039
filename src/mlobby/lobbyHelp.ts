import { CTBaseConst } from '../base/CTBaseConst';
import { CTDemand } from '../overall/object/CTDemand';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import type { CVNavigatorHelp } from './help/CVNavigatorHelp';
import type { CVNavigatorHelpHTML } from './help/CVNavigatorHelpHTML';

const GUIDE = new CTDemand(() => import('./help/CVNavigatorHelp'));
const NAME = 'guide';

/** A club without slides has no guide. */
export function openHelpNavigator(view: CVLobby): void {
  if (!CTBaseConst.isHelpFrame()) return;
  view.openScreen(GUIDE, ({ CVNavigatorHelp: Guide }) => {
    // the connection may have been lost while the code was on its way
    if (view.m_state === CVLobbyConst.STATE_LV_ERROR) return;
    if (!findGuide(view)) {
      view.m_windows.keep(new Guide(view.load('vm_temlate_help_win_farme'), view), { name: NAME });
    }
    findGuide(view)?.start();
  });
}

/** Closes the guide; false when it is not open. */
export function closeHelp(view: CVLobby): boolean {
  const guide = findGuide(view);
  const isOpen = guide?.isActiveHelp() ?? false;
  guide?.closeHelp();
  return isOpen;
}

/** Escape closes the guide, or else the help window that floats; a window above them comes first. */
export function onEscape(view: CVLobby, event: KeyboardEvent): void {
  const top = view.layerModal().getLayer().lastElementChild;
  const tab = view.getNavigator(CVLobbyConst.PID_TAB_HELP) as CVNavigatorHelpHTML | null;
  if (event.defaultPrevented || event.repeat) return;
  if (top && top === findGuide(view)?.display()) closeHelp(view);
  else if (!top && tab?.isActiveWindow() && tab !== view.m_cur_navigator) tab.closeHelpHTML();
  else return;
  event.preventDefault();
}

function findGuide(view: CVLobby): CVNavigatorHelp | null {
  return view.m_windows.find(NAME);
}
