import { CVNavigatorBase } from '../overall/elements/bars/CVNavigatorBase';
import type { CVObject } from '../visuals/CVObject';
import { CVLobbyConst } from './CVLobbyConst';

/** Groups of the side menu whose tabs are there, in the order in which they start. */
export const OFFERED_PANELS: readonly string[] = [
  CVLobbyConst.PID_TAB_CHAT,
  CVLobbyConst.PID_TAB_CASH,
  CVLobbyConst.PID_TAB_LICENSE,
];

/** Screens that the cabinet leads to; its buttons for one that is not there are hidden. */
export const OFFERED_SCREENS = {
  cash: true,

  messages: true,
};

export function hideAbsentInCabinet(win: CVObject): void {
  const find = (selector: string): HTMLElement[] => [...(win.display()?.querySelectorAll<HTMLElement>(selector) ?? [])];
  const { cash, messages } = OFFERED_SCREENS;
  const forCash = cash ? [] : find('.eo_open_market, .eo_open_pay, .eo_b_market, .eo_pay_ansver');
  for (const button of [...forCash, ...(messages ? [] : find('.eo_private_chat'))]) button.style.display = 'none';
  for (const status of find('button.eo_status_val')) status.toggleAttribute('disabled', !cash);
}

/** What has no tab or window yet is not shown at all. */
const ABSENT_BUTTONS = [CVLobbyConst.PID_TAB_TURNIRS, CVNavigatorBase.PID_B_HELP_ACT];

export function hideAbsent(bar: CVNavigatorBase): void {
  for (const pid of ABSENT_BUTTONS) bar.setAbsent(pid);
}
