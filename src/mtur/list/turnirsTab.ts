import type { CVLobby } from '../../mlobby/CVLobby';
import { CVNavigatorTurnirs } from './CVNavigatorTurnirs';

export function createTab(view: CVLobby): CVNavigatorTurnirs {
  const tab = new CVNavigatorTurnirs(view.newTabDiv(), view);
  view.m_turnirs.attach(tab);
  return tab;
}
