import { CTBaseConst } from '../base/CTBaseConst';
import { CTDemand } from '../overall/object/CTDemand';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import type { CVNavigatorHelpHTML } from './help/CVNavigatorHelpHTML';
import { closeWindow } from './lobbyWindows';

const GUIDE = new CTDemand(() => import('./help/CVNavigatorHelp'));

/** A club without slides has no guide. */
export function openHelpNavigator(view: CVLobby): void {
  if (!CTBaseConst.isHelpFrame()) return;
  view.openScreen(GUIDE, ({ CVNavigatorHelp: Guide }) => {
    // the connection may have been lost while the code was on its way
    if (view.m_state === CVLobbyConst.STATE_LV_ERROR) return;
    view.m_navigator_help ??= new Guide(view.load('vm_temlate_help_win_farme'), view);
    view.m_navigator_help.start();
  });
}

/** Closes the guide; false when it is not open. */
export function closeHelp(view: CVLobby): boolean {
  const isOpen = view.m_navigator_help?.isActiveHelp() ?? false;
  view.m_navigator_help?.closeHelp();
  return isOpen;
}

/** Escape closes the guide, or else the help window that floats; a window above them comes first. */
export function onEscape(view: CVLobby, event: KeyboardEvent): void {
  const top = view.layerModal().getLayer().lastElementChild;
  const tab = view.getNavigator(CVLobbyConst.PID_TAB_HELP) as CVNavigatorHelpHTML | null;
  if (event.defaultPrevented || event.repeat) return;
  if (top && top === view.m_navigator_help?.display()) closeHelp(view);
  else if (!top && tab?.isActiveWindow() && tab !== view.m_cur_navigator) tab.closeHelpHTML();
  else return;
  event.preventDefault();
}

export function destroyHelp(view: CVLobby): void {
  view.m_navigator_help = closeWindow(view.m_navigator_help);
  view.m_win_hello = closeWindow(view.m_win_hello);
  view.m_win_new_version = closeWindow(view.m_win_new_version);
}
