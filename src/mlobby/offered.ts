import { CVNavigatorBase } from '../overall/elements/bars/CVNavigatorBase';
import { CVLobbyConst } from './CVLobbyConst';

/** Groups of the side menu whose tabs are there, in the order in which they start. */
export const OFFERED_PANELS: readonly string[] = [
  CVLobbyConst.PID_TAB_CHAT,
  CVLobbyConst.PID_TAB_TURNIRS,
  CVLobbyConst.PID_TAB_CHEMPIONS,
  CVLobbyConst.PID_TAB_CASH,
  CVLobbyConst.PID_TAB_LICENSE,
];

/** What has no tab or window yet is not shown at all. */
const ABSENT_BUTTONS = [CVNavigatorBase.PID_B_HELP_ACT];

export function hideAbsent(bar: CVNavigatorBase): void {
  for (const pid of ABSENT_BUTTONS) bar.setAbsent(pid);
}
