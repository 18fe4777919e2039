import type { CVLobby } from './CVLobby';
import { notOffered } from './notOffered';

export function openHelloHelpNavigator(_view: CVLobby): void {
  notOffered('openHelloHelpNavigator');
}

export function openHelpNavigator(_view: CVLobby): void {
  notOffered('openHelpNavigator');
}

export function setActiveHelp(_view: CVLobby): void {
  notOffered('setActiveHelp');
}

/** Closes the guide; false when it is not open. */
export function closeHelp(_view: CVLobby): boolean {
  return false;
}

export function onExitHelp(_view: CVLobby): void {
  notOffered('onExitHelp');
}

export function openWinNewVersion(_view: CVLobby): void {
  notOffered('openWinNewVersion');
}
