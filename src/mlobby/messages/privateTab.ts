import type { CVLobby } from '../CVLobby';
import { CVNavigatorPrivatMes } from './CVNavigatorPrivatMes';

/** A guest has no conversations. */
export function createTab(view: CVLobby): CVNavigatorPrivatMes | null {
  const { session, user } = view.lobby();
  const tab = new CVNavigatorPrivatMes();
  return session && user?.isLogin && tab.initPrivMes(view.newTabDiv(), view, session) ? tab : null;
}
