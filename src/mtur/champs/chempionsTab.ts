/*
 * Builds the championships tab in a fresh tab element of the lobby.
 */
import type { CVLobby } from '../../mlobby/CVLobby';
import { CVNavigatorChempions } from './CVNavigatorChempions';

export function createTab(view: CVLobby): CVNavigatorChempions {
  return new CVNavigatorChempions(view.newTabDiv(), view);
}
